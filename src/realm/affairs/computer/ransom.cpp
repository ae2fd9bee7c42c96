#include "realm/affairs/computer/ransom.hpp"

#include <fmt/format.h>

#include "base/number_text.hpp"
#include "realm/affairs/life/allegiance.hpp"
#include "realm/world/common/ledgers.hpp"
#include "realm/world/common/questions.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/officer/attributes.hpp"
#include "realm/world/officer/codes.hpp"
#include "realm/world/officer/dialogue.hpp"
#include "realm/world/officer/identity.hpp"
#include "store/story.hpp"

namespace {

constexpr double moneyKept = 100000;  // a lord offers nothing that would leave him less

double getRansom(Hero prisoner) {
  const double worth = std::ceil(std::pow(10 * getHeroTotal(prisoner), 1.5) + 10 * prisoner->Credit);
  const double ransom = std::min(std::floor(prisoner.influence()->Money / 2), worth);
  return prisoner->extra.personality == heroPersonality::rash ? std::ceil(ransom * 1.2) : ransom;
}

// Whoever has hundreds of officers and prisoners can't know them all by name.
std::string describeWorth(Hero prisoner) {
  return fmt::format("此人统帅{}，武艺{}，智谋{}，学识{}。", prisoner.Control(), prisoner.Power(),
                     prisoner.Intelligence(), prisoner.Knowledge());
}

struct RansomOffer {
  Id prisoner, lord, city;
  double money;

  void operator()(StoryInfo& story, bool yes) const {
    if (yes) release(story);
    else addOnce(story.player().edit().extra.refused_hero, prisoner);
    addReply(story, news::Alert{.content = yes ? "吾如其所愿！" : "汝等异想天开！",
                                .hero = story.player()->LeaderID,
                                .situation = yes ? situation::grantsRansom : situation::refusesRequest});
  }

  // With nobody left to receive him he walks free for nothing.
  void release(StoryInfo& story) const {
    const Hero hero = story.heroes[prisoner];
    if (!isLive(hero) || !isPrisoner(hero)) return;
    const Influence payer = story.influences[lord];
    const City home = story.cities[city];
    if (!payer || home.influence() != payer || hero.influence() != payer) return setSimpleHero(hero);
    const double paid = std::min<double>(money, payer->Money);
    setMoney(payer, -paid);
    settleMoney(story.player(), moneyAccount::diplomacy, paid, {.name = hero.FullName(), .note = "赎金"});
    returnToService(hero, payer, home);
  }
};

}  // namespace

void takeBackPrisoner(Influence faction) {
  if (!isInfluence2Player(faction)) return;
  const Hero prisoner = faction.story().random.pickCentred(filtered(getInfluencePrisoner(faction), [&](Hero captive) {
    return !contains(faction->extra.refused_hero, captive->ID);
  }));
  const Influence lord = prisoner.influence();
  const City home = lord && lord != faction ? getInfluenceTargetCity(lord) : City();
  if (!home) return;
  const double ransom = getRansom(prisoner);
  if (lord->Money - moneyKept <= ransom) return;
  addInformation(faction.story(),
                 news::Proposal{lord->ID,
                                "主公，" + lord->InfluenceName + "的使者来访，以赎金" + numberText(ransom) +
                                    "恳求带回" + prisoner.FullName() + "，是否执行？\n" + describeWorth(prisoner),
                                RansomOffer{prisoner->ID, lord->ID, home->ID, ransom}, prisoner->ID});
}
