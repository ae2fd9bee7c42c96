#include "realm/affairs/achievements/conditions.hpp"

#include <algorithm>

#include "base/lists.hpp"
#include "realm/affairs/achievements/terms.hpp"
#include "realm/world/common/achievements.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/names.hpp"
#include "realm/world/officer/attributes.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/kin.hpp"
#include "realm/world/officer/offices.hpp"
#include "realm/world/officer/salary.hpp"
#include "realm/world/officer/skills.hpp"
#include "realm/world/officer/whereabouts.hpp"
#include "store/cities.hpp"
#include "store/officers.hpp"
#include "store/story.hpp"

namespace {

using Milestones = std::vector<Milestone>;

// One key of a condition, put to one faction.
struct Asking {
  const FactionMeasures& has;
  Influence faction;
  const StoryInfo& story;
  JsonIn value;
  std::string label;
};

Milestone whether(std::string name, bool holds) { return {std::move(name), holds ? 1.0 : 0.0}; }

// A milestone for each code of the list for which `make` gives one.
Milestones eachListed(const Asking& ask, const std::function<std::optional<Milestone>(Id)>& make) {
  Milestones all;
  for (Id id : idsOf(ask.value))
    if (const auto one = make(id)) all.push_back(*one);
  return all;
}

// The same for the officers that an object names, where they exist.
Milestones eachOfficer(const Asking& ask, const std::function<std::optional<Milestone>(Hero, JsonIn)>& make) {
  Milestones all;
  for (std::size_t i = 0; ask.value.kind() == JsonIn::object && i < ask.value.size(); ++i)
    if (const Hero hero = ask.story.heroes[Id(ask.value.name(i))])
      if (const auto one = make(hero, ask.value[i])) all.push_back(*one);
  return all;
}

// And for an object of names and numbers.
Milestones eachCounted(const Asking& ask, const std::function<Milestone(Id)>& count) {
  Milestones all;
  for (std::size_t i = 0; ask.value.kind() == JsonIn::object && i < ask.value.size(); ++i) {
    all.push_back(count(Id(ask.value.name(i))));
    all.back().need = ask.value[i].asNumber();
  }
  return all;
}

Milestones amount(const Asking& ask, double have) { return {{ask.label, have, std::max(1.0, ask.value.asNumber())}}; }
template <double FactionMeasures::*measure> Milestones measured(const Asking& ask) {
  return amount(ask, ask.has.*measure);
}
Milestones treasury(const Asking& ask) { return amount(ask, ask.faction->Money); }
Milestones granary(const Asking& ask) { return amount(ask, ask.faction->Food); }

// ---- land and works

std::string nameOfTier(const StoryInfo& story, Id id) {
  for (const StoryAchievementRow& entry : story.reference.story_achievement)
    for (const StoryTier& tier : entry.content)
      if (tier.id == id) return tier.name;
  return id.text();
}

Milestones earlierTiers(const Asking& ask) {
  return eachListed(
      ask, [&](Id id) { return whether(nameOfTier(ask.story, id), getAchievement2Name(ask.story, id.text()) >= 1); });
}

Milestones regions(const Asking& ask) {
  return eachListed(ask, [&](Id id) {
    Milestone region = whether(ask.story.reference.area[id].Area, contains(ask.has.area, id));
    for (const Area2Row* district : getAllCityArea2Area(ask.story, id))
      if (const City capital = ask.story.cities[district->Capital]; capital && capital.influence() != ask.faction)
        region.lacking.push_back(capital.Name());
    return region;
  });
}

Milestones cities(const Asking& ask) {
  return eachListed(ask, [&](Id id) -> std::optional<Milestone> {
    const City city = ask.story.cities[id];
    if (!city) return {};
    return whether(city.Name(), city->InfluenceID == ask.faction->ID);
  });
}

Milestones works(const Asking& ask) {
  return eachListed(ask, [&](Id id) {
    return whether(ask.story.reference.city_engineering[id].Name, contains(ask.has.engineering, id));
  });
}

Milestones treasures(const Asking& ask) {
  return eachListed(ask, [&](Id id) -> std::optional<Milestone> {
    const Item item = ask.story.items[id];
    if (!item) return {};
    return whether(item->Name, item->InfluenceID == ask.faction->ID);
  });
}

// ---- thrones and factions

Hero heldEmperor(const Asking& ask) {
  const Hero king = getKing(ask.faction);
  return isPastKing(king) ? king : Hero();
}

Milestones emperorsSeat(const Asking& ask) {
  const Hero king = heldEmperor(ask);
  const Id seat = idOf(ask.value);
  if (!king) return {};
  return {whether(ask.label + ask.story.cities[seat].Name(), king->Position == seat)};
}

Milestones emperorsKeeper(const Asking& ask) {
  const Id keeper = idOf(ask.value);
  if (!keeper) return {whether("不奉天子", !heldEmperor(ask))};
  const Hero king = getKing(ask.faction);
  return {whether(ask.label, king && getCity2Position(king)->InfluenceID == keeper)};
}

Milestones empressesFamily(const Asking& ask) {
  const Hero empress = ask.story.heroes[heldEmperor(ask)->extra.past_king->king_queen[0]];
  const std::string surname(ask.value.asText());
  return {whether(ask.label + surname, !surname.empty() && empress->FamilyName == surname)};
}

Milestones noEmperor(const Asking& ask) {
  const bool isOneLeft = std::ranges::any_of(getAllHero2Identity(ask.story, HeroIdentity::pastKing), isLive);
  return {whether(ask.label, ask.value.asNumber() > 0 && !isOneLeft)};
}

template <int lowest> Milestones rank(const Asking& ask) {
  const int level = getInfluenceLevel(ask.story.influences[idOf(ask.value)]->StyleID);
  return {whether(ask.label, level >= 1 && level <= lowest)};
}

Milestones ownName(const Asking& ask) {
  const std::string name(ask.value.asText());
  return {whether(ask.label + name, ask.faction->InfluenceName == name)};
}

// One that has ended has left no name.
Milestones endedFactions(const Asking& ask) {
  return eachListed(ask, [&](Id id) {
    const Influence rival = ask.story.influences[id];
    return whether(rival ? ask.label + rival->InfluenceName : "", !rival);
  });
}

// ---- officers

// Who is no more cannot be won, and does not bar the way.
Milestones kinsmen(const Asking& ask) {
  return eachListed(ask, [&](Id id) {
    const Hero hero = ask.story.heroes[id];
    return whether(hero.FullName(), !isLive(hero) || contains(ask.has.family, hero));
  });
}

Milestones servants(const Asking& ask) {
  return eachListed(ask, [&](Id id) -> std::optional<Milestone> {
    const Hero hero = ask.story.heroes[id];
    if (!hero) return {};
    return whether(hero.FullName(), hero->InfluenceID == ask.faction->ID);
  });
}

Milestones deadOfficers(const Asking& ask) {
  return eachListed(ask, [&](Id id) {
    const Hero hero = ask.story.heroes[id];
    return whether(hero ? ask.label + hero.FullName() : "", !isLive(hero));
  });
}

double powerOf(Hero hero) { return hero.Power(); }
double skillsOf(Hero hero) { return static_cast<double>(getHeroSkill(hero).size()); }
double formationsOf(Hero hero) { return static_cast<double>(hero->extra.formation.size()); }

template <double (*measure)(Hero)> Milestones prowess(const Asking& ask) {
  return eachOfficer(ask, [&](Hero hero, JsonIn need) {
    return Milestone{hero.FullName() + ask.label, measure(hero), need.asNumber()};
  });
}

Milestones offices(const Asking& ask) {
  return eachOfficer(ask, [&](Hero hero, JsonIn office) {
    return whether(hero.FullName() + ask.label + getOfficalName2(hero, idOf(office)),
                   isHaveOffical(hero, idOf(office)));
  });
}

Milestones marriages(const Asking& ask) {
  return eachOfficer(ask, [&](Hero husband, JsonIn bride) -> std::optional<Milestone> {
    const Hero wife = ask.story.heroes[idOf(bride)];
    if (!wife) return {};
    return whether(husband.FullName() + ask.label + wife.FullName(), isCouple(husband, wife));
  });
}

// ---- surnames and troops

Milestones bySurname(const Asking& ask, const std::vector<Hero>& among, double (*measure)(Hero)) {
  return eachCounted(ask, [&](Id id) {
    const std::string surname = id.text();
    return Milestone{surname + ask.label,
                     sumOf(among, [&](Hero hero) { return hero->FamilyName == surname ? measure(hero) : 0; })};
  });
}

std::vector<Hero> livingServants(const Asking& ask) {
  return filtered(getInfluenceHero(ask.story, ask.faction->ID), isLive);
}

double head(Hero) { return 1; }
double commandOf(Hero hero) { return hero->ArmyCount; }
Milestones namesakes(const Asking& ask) { return bySurname(ask, filtered(getAllHero(ask.story), isLive), head); }
Milestones kinByName(const Asking& ask) { return bySurname(ask, ask.has.family, head); }
Milestones payByName(const Asking& ask) { return bySurname(ask, livingServants(ask), getTotalIncome); }
Milestones commandsByName(const Asking& ask) { return bySurname(ask, livingServants(ask), commandOf); }

Milestones troops(const Asking& ask) {
  return eachCounted(ask, [&](Id id) {
    return Milestone{ask.story.reference.army_style[id].Style, ask.has.armycount_style.count(id)};
  });
}

Milestones boats(const Asking& ask) {
  return eachCounted(ask, [&](Id id) {
    return Milestone{ask.story.reference.army_boat[id].Boat, ask.has.armyboat.count(id)};
  });
}

// ---- the keys

enum class Scoring {
  gate,     // all or nothing; when the last gate of a condition fails, nothing else counts
  partly,   // the mean of its milestones
  ifAsked,  // the same, but without a milestone the key is passed over
  open,     // may exceed 100, and so make up for another key
};

constexpr struct {
  const char* name;
  Scoring scoring;
  Milestones (*milestones)(const Asking&);
  const char* label = "";
} keys[] = {
    {"pre_achievement", Scoring::gate, earlierTiers},
    {"area", Scoring::gate, regions},
    {"city", Scoring::gate, cities},
    {"engineering", Scoring::gate, works},
    {"capital", Scoring::ifAsked, emperorsSeat, "天子居"},
    {"own_emperor", Scoring::partly, emperorsKeeper, "奉迎天子"},
    {"is_S1", Scoring::partly, rank<1>, "即皇帝位"},
    {"is_S2", Scoring::partly, rank<2>, "位至霸王"},
    {"influence_name", Scoring::partly, ownName, "国号"},
    {"allegiance", Scoring::partly, kinsmen},
    {"allegiance_count", Scoring::partly, measured<&FactionMeasures::family_count>, "族人"},
    {"power", Scoring::partly, prowess<powerOf>, "武艺"},
    {"skill", Scoring::partly, prowess<skillsOf>, "技能"},
    {"formation", Scoring::partly, prowess<formationsOf>, "阵型"},
    {"offical", Scoring::partly, offices, "任"},
    {"enemy_die", Scoring::partly, measured<&FactionMeasures::annihilation>, "歼敌"},
    {"city_siege", Scoring::partly, measured<&FactionMeasures::annihilation_city>, "克城"},
    {"ability", Scoring::partly, prowess<getHeroTotal>, "四维"},
    {"influence_die", Scoring::partly, endedFactions, "灭"},
    {"hero_die", Scoring::partly, deadOfficers, "除"},
    {"couple", Scoring::partly, marriages, "娶"},
    {"hero_group", Scoring::partly, servants},
    {"armycount", Scoring::partly, measured<&FactionMeasures::armycount>, "兵力"},
    {"get_item", Scoring::partly, treasures},
    {"have_items", Scoring::partly, measured<&FactionMeasures::item_count>, "宝物"},
    {"army_style_count", Scoring::partly, troops},
    {"no_emperor", Scoring::partly, noEmperor, "世无废帝"},
    {"big_family", Scoring::partly, namesakes, "姓人物"},
    {"family_name", Scoring::partly, kinByName, "姓族人"},
    {"queen_familyname", Scoring::partly, empressesFamily, "皇后姓"},
    {"family_income", Scoring::partly, payByName, "姓俸禄"},
    {"army_familyname", Scoring::partly, commandsByName, "姓带兵"},
    {"amry_boat", Scoring::partly, boats},
    {"all_money", Scoring::open, treasury, "金钱"},
    {"all_food", Scoring::open, granary, "粮食"},
    {"people_food_day", Scoring::open, measured<&FactionMeasures::city_food_days>, "存粮日数"},
    {"all_people", Scoring::open, measured<&FactionMeasures::people>, "人口"},
};

double scoreOf(Scoring scoring, const Milestones& milestones) {
  if (scoring == Scoring::gate) return std::ranges::all_of(milestones, &Milestone::isMet) ? 100 : 0;
  return roundHalfUp(100 * meanOf(milestones, [&](const Milestone& one) {
                       const double share = one.need > 0 ? one.have / one.need : 0;
                       return scoring == Scoring::open ? share : std::min(1.0, share);
                     }));
}

}  // namespace

Verdict judgeCondition(const FactionMeasures& measures, const Json& condition) {
  Verdict verdict;
  double sum = 0, counted = 0;
  bool isOpen = true;
  readJson(condition.text, [&](JsonIn asked) {
    for (const auto& key : keys) {
      const std::optional<JsonIn> value = findKey(asked, key.name);
      if (!value) continue;
      const Milestones milestones =
          key.milestones({measures, measures.faction, measures.faction.story(), *value, key.label});
      if (key.scoring == Scoring::ifAsked && milestones.empty()) continue;
      const double score = scoreOf(key.scoring, milestones);
      if (key.scoring == Scoring::gate) isOpen = score > 0;
      sum += score;
      counted += 1;
      verdict.milestones.insert(verdict.milestones.end(), milestones.begin(), milestones.end());
    }
  });
  if (isOpen) verdict.percent = std::clamp(roundHalfUp(ratio(sum, counted)), 0.0, 100.0);
  return verdict;
}
