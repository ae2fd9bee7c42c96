#include "screens/map/information_chain.hpp"

#include "realm/actions/journeys.hpp"
#include "realm/officer/dialogue.hpp"
#include "screens/dialogs/event_popup.hpp"
#include "screens/global/messages.hpp"
#include "store/story.hpp"

void showInformation(StoryInfo& story, const Information& record, std::function<void()> closed, double delay) {
  if (record.content.empty()) return closed();
  const Hero speaker = getSpeaker(story, record.hero);
  switch (record.type) {
    case Information::event: return openEvent(record, closed, delay);
    case Information::alert: return addInformationWin({Message::alert, record.content, record.html, speaker, closed});
    case Information::confirm:
      return addInformationWin({Message::confirm, record.content, false, speaker, closed, closed});
    case Information::envoyMission: recallTraveller(speaker, record.city); return closed();  // no audience is held yet
    default: return closed();
  }
}
