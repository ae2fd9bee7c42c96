#include "realm/affairs/news/harm_sites.hpp"

#include "base/text.hpp"
#include "realm/affairs/soldiering/dismissal.hpp"
#include "realm/world/common/game_rules.hpp"
#include "realm/world/common/questions.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/goods/stocks.hpp"
#include "realm/world/item/item.hpp"
#include "realm/world/officer/health.hpp"
#include "realm/world/officer/roster.hpp"
#include "store/kinds.hpp"
#include "store/story.hpp"

namespace {

constexpr int victoryPicture = 188, defeatPicture = 189;

struct HarmFoe : Extra {
  std::string name, thumb;
  double power = 0, control = 0, knowledge = 0, intelligence = 0, morale = 100;
  Id solo_id;
  static void fields(Fields& f) {
    using Self = HarmFoe;
    F(name), F(thumb), F(power), F(control), F(knowledge), F(intelligence), F(morale), F(solo_id);
  }
};

struct HarmGround : Extra {
  int scene = 1;
  static void fields(Fields& f) { f("scene", &HarmGround::scene); }
};

struct HarmSpoils : Extra {
  std::vector<Id> item;
  Stock speciality_add;
  static void fields(Fields& f) {
    using Self = HarmSpoils;
    F(item), F(speciality_add);
  }
};

const HarmRow& siteOf(const StoryInfo& story, const news::HarmSite& met) {
  return story.reference.eliminate_harm[met.eliminate_id];
}

std::string takeSpoils(Influence faction, const HarmSpoils& spoils) {
  if (!faction) return "";
  std::vector<std::string> taken;
  for (Id id : spoils.item) {
    const Item item = faction.story().items[id];
    if (!item || item.holder()) continue;
    discoverItem(item, faction);
    taken.push_back(item->Name);
  }
  if (const City city = getInfluenceTargetCity(faction))
    for (const auto& [good, count] : spoils.speciality_add) {
      setCitySpeciality2Name(city, good, count);
      taken.push_back(fmt::format("{}{}份", good.text(), count));
    }
  return taken.empty() ? "" : "收获" + join(taken, "、") + "。";
}

void subdue(Hero hero, Army army, const HarmRow& site) {
  StoryInfo& story = hero.story();
  const std::string harvest = takeSpoils(hero.influence(), decode<HarmSpoils>(site.Effect));
  setEliminateHarm(story, site.ID, hero.FullName(), story.round());
  addReply(story,
           news::Event{"为民除害",
                       fmt::format("主公，我方探索队【{}】成功降服【{}】收获丰富。{}", army->Name, site.Name, harvest),
                       victoryPicture});
}

void beBeaten(Hero hero, Army army, const HarmRow& site) {
  const std::string told = fmt::format("主公，我方探索队【{}】不敌【{}】，【{}】重伤逃跑，队伍被逼解散。", army->Name,
                                       site.Name, hero.FullName());
  if (hero->StatusID != HeroStatus::dying) setHeroStatus(hero, HeroStatus::badlyHurt);
  setArmyDismiss(army);
  addReply(hero.story(), news::Event{"为民除害", told, defeatPicture});
}

}  // namespace

void fleeHarmSite(StoryInfo& story, const news::HarmSite& met) {
  const Army army = story.armies[met.army];
  const std::string told =
      fmt::format("我方探索队【{}】遭到【{}】攻击后逃跑，被逼解散。", army->Name, siteOf(story, met).Name);
  setArmyDismiss(army);
  addReply(story, news::Alert{told});
}

HarmFight beginHarmFight(StoryInfo& story, const news::HarmSite& met) {
  const HarmRow& site = siteOf(story, met);
  const auto foe = decode<HarmFoe>(site.Property);
  HeroRow row = newHeroRow(story);
  row.Name = foe.name;
  row.basePower = foe.power;
  row.baseControl = foe.control;
  row.baseKnowledge = foe.knowledge;
  row.baseIntelligence = foe.intelligence;
  row.SoloID = foe.solo_id;
  Hero(&row).ThumbPath(Id(foe.thumb));
  return {addHero(std::move(row), true), foe.morale, decode<HarmGround>(site.Condition).scene};
}

void settleHarmFight(StoryInfo& story, const news::HarmSite& met, Hero foe, DuelOutcome outcome) {
  story.heroes.remove(foe);
  const Hero hero = story.heroes[met.hero];
  if (!hero) return;
  if (outcome == DuelOutcome::won) subdue(hero, story.armies[met.army], siteOf(story, met));
  if (outcome == DuelOutcome::lost) beBeaten(hero, story.armies[met.army], siteOf(story, met));
}
