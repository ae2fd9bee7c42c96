#include "screens/map/information_chain.hpp"

#include "realm/officer/dialogue.hpp"
#include "realm/turn/unattended.hpp"
#include "screens/dialogs/event_popup.hpp"
#include "screens/global/messages.hpp"
#include "screens/global/music.hpp"
#include "screens/to_come.hpp"
#include "store/news.hpp"
#include "store/story.hpp"

namespace {

// A matter whose window is still to come: the player learns what has happened, and what was done in his name.
struct Matter {
  std::string_view window;
  std::string happened, done;
  Hero speaker;
};

// None when those whom it concerns are no more.
std::optional<Matter> matterOf(const StoryInfo& story, const Information& record) {
  const Hero hero = story.heroes[record.hero];
  const Army army = story.armies[record.army];
  switch (record.type) {
    case Information::envoyMission: {
      const Influence host = story.influences[record.target_influence];
      if (!hero) return {};
      return Matter{"出使", fmt::format("主公，臣奉命出使{}，今已抵达。", host->InfluenceName), "臣先行返回复命。",
                    hero};
    }
    case Information::naming:
      if (!hero) return {};
      return Matter{"取名", fmt::format("恭喜主公，{}喜得麟儿。", hero.Father().FullName()),
                    fmt::format("已取名【{}】。", hero.FullName())};
    case Information::duelChallenge: {
      const Army challenged = story.armies[record.target_army];
      if (!army || !challenged) return {};
      return Matter{"单挑", fmt::format("{}对我方{}发起单挑。", army->Name, challenged->Name), "我方未予应战。"};
    }
    case Information::badge:
      if (!army) return {};
      return Matter{"部队勋章", fmt::format("主公，我方部队【{}】获得了【{}】。", army->Name,
                                            story.reference.army_badge[record.subject].Name)};
    case Information::harmSite: {
      const std::string& site = story.reference.eliminate_harm[record.subject].Name;
      if (!army) return {};
      return Matter{"单挑", fmt::format("我方探索队【{}】遭到【{}】攻击后逃跑，被逼解散。", army->Name, site), "",
                    hero};
    }
    case Information::leagueOffer:
    case Information::surrenderOffer:
    case Information::vassalOffer: return Matter{"接见来使", record.content, "臣已代为婉拒。"};
    case Information::alert:
    case Information::confirm:
    case Information::event: break;
  }
  return {};
}

void settleMatter(StoryInfo& story, const Information& record, std::function<void()> closed) {
  const std::optional<Matter> matter = matterOf(story, record);
  if (!matter) return closed();
  const auto settle = [&story, record, closed] {
    answerUnattended(story, record);
    closed();
  };
  addInformationWin({.content = fmt::format("{}\n{}{}", matter->happened, getNotYetText(matter->window), matter->done),
                     .hero = matter->speaker,
                     .action = settle});
}

}  // namespace

void showInformation(StoryInfo& story, const Information& record, std::function<void()> closed, double delay) {
  if (record.type > Information::event) return settleMatter(story, record, std::move(closed));
  if (record.content.empty()) return closed();
  if (record.type == Information::event) return openEvent(record, std::move(closed), delay);
  if (!record.sound.empty()) setGameVoiceByURL(record.sound);
  const Hero speaker = getSpeaker(story, record.hero);
  if (record.type == Information::alert)
    return addInformationWin({Message::alert, record.content, record.html, speaker, closed});
  addInformationWin({Message::confirm, record.content, false, speaker, closed, closed});
}
