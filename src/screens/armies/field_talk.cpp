#include "screens/armies/field_talk.hpp"

#include "toolkit/global/announcement.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/officers/speech.hpp"

namespace {

void say(const Saying& saying) {
  if (saying.situation) getHeroFeedback(saying.speaker, saying.situation, saying.text);
  else if (!saying.text.empty()) addInformationWin({.content = saying.text, .hero = saying.speaker});
}

}  // namespace

// Who has just said yes sees the army obey, and need not tap its reply away.
void giveFieldOrder(const FieldOrder& order, PlayedGame game, std::function<void()> given) {
  if (!order.give) return say(order.refusal);
  const auto give = [order, game, given = std::move(given)] {
    order.give();
    game.changed();
    if (order.question.text.empty() || order.reply.situation || order.reply.text.empty()) say(order.reply);
    else announce(order.reply.text);
    if (given) given();
  };
  const auto& [question, speaker, situation] = order.question;
  if (question.empty()) give();
  else addInformationWin({.type = Message::confirm, .content = question, .hero = speaker, .action = give});
}
