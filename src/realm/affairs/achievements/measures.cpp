#include "realm/affairs/achievements/measures.hpp"

#include <algorithm>
#include <cmath>

#include "base/id_list.hpp"
#include "base/lists.hpp"
#include "realm/affairs/actions/great_wall.hpp"
#include "realm/world/army/troops.hpp"
#include "realm/world/city/attached.hpp"
#include "realm/world/city/census.hpp"
#include "realm/world/city/harvest.hpp"
#include "realm/world/city/level.hpp"
#include "realm/world/city/region.hpp"
#include "realm/world/city/statistics.hpp"
#include "realm/world/common/game_rules.hpp"
#include "realm/world/faction/codes.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/names.hpp"
#include "realm/world/faction/relations.hpp"
#include "realm/world/faction/scores.hpp"
#include "realm/world/officer/clan.hpp"
#include "store/factions.hpp"
#include "store/story.hpp"

namespace {

constexpr Id liangzhou = "A8"_id;

double lengthOf(const auto& list) { return static_cast<double>(list.size()); }

void measureArmy(FactionMeasures& all, Army army) {
  const double men = getArmyCount(army);
  all.armycount += men;
  all.annihilation += army->extra.annihilation;
  all.annihilation_city += army->extra.annihilation_city;
  if (army->BoatStyle) all.armyboat.add(army->BoatStyle, men);
  for (std::size_t slot = 0; slot < army->ArmyStyle.size(); ++slot)
    if (army->ArmyStyle[slot]) all.armycount_style.add(army->ArmyStyle[slot], army->ArmyCount[slot]);
}

void measureStanding(FactionMeasures& all) {
  static const std::vector<Id> thirteenRegions = splitIds("A1,A2,A3,A4,A5,A6,A7,A8,A9,A10,A11,A12,A13");
  const Influence faction = all.faction;
  for (Influence other : getAllInfluence2Show(faction.story())) {
    if (other == faction) continue;
    all.league_count += isLeague2Influence(faction, other->ID);
    all.foreign_attached_count += other->CultureID != faction->CultureID && isAttached2Influence(other, faction->ID);
  }
  all.capitulations = faction.story().config->rules.capitulations;
  all.peace_days = faction->extra.city_peace_days;
  all.item_count = lengthOf(getInfluenceItem(faction));
  all.offical_count = lengthOf(getInfluenceHero(faction));
  if (const Hero ruler = faction.Leader()) all.family = getHero2Family(ruler, faction->ID);
  removeFirst(all.family, faction.Leader());
  all.family_count = lengthOf(all.family);
  all.area = getWholeArea(faction);
  all.whole_areas = sumOf(thirteenRegions, [&](Id region) { return contains(all.area, region); });
}

void measureCity(FactionMeasures& all, City city) {
  const double harvests = getCityRipe(city);
  all.food_produce += getCityPerFoodWithoutTax(city) * harvests;
  all.food_tax += getCityPerFood(city) * harvests;
  all.armycount += city->ArmyCount;
  all.people += city->People;
  all.people_max = std::max<double>(all.people_max, city->People);
  all.capital_count += city->LevelID == cityLevel::capital && !isAttachedCity(city);  // its buildings share its level
  all.make_coin += city->extra.make_coin;
  if (getCityAreaID(city) == liangzhou) all.boom_liangzhou += getBoom(city);
  if (city->extra.city_engineering) all.engineering.push_back(city->extra.city_engineering);
  all.ship_count += lengthOf(city->extra.trade_ship);
  if (city.isMatchCityLook(Look::tradeShipPort))
    all.ship_gain += sumOf(city->extra.trade_ship, [](const TradeLine& line) { return line.income - line.expenses; });
}

void measureYear(FactionMeasures& all, City city, const CityYear& year) {
  const double economy = year.fu + year.us + year.tv + year.bm + year.tr;
  all.tax_add += year.tv;
  all.use_spend += year.us;
  all.economy += economy;
  if (contains(ARRAY_CITY_GREATWALL, city->ID)) all.economy_greatwall += economy;
}

void measureGrowth(FactionMeasures& all, City city, const CityYear& before) {
  if (before.a <= 0) return;  // only dealings were noted that year, not how the city stood
  all.area_add += city->Area - before.a;
  all.boom_add += getBoom(city) - before.bo;
  if (city->CultureID != cultureCode::heartland) return;
  all.people_add += city->People + sumOf(getCountedPlaces(city), [](City place) { return place->People; }) - before.p;
}

// By a tier's own ID, or else by what stands before its number.
constexpr std::pair<std::string_view, double FactionMeasures::*> amounts[] = {
    {"Wall_5", &FactionMeasures::economy_greatwall},
    {"River_West_5", &FactionMeasures::boom_liangzhou},
    {"Ship_1", &FactionMeasures::ship_count},
    {"Hiway_1", &FactionMeasures::way_count},
    {"Food_Harvest", &FactionMeasures::food_produce},
    {"Food_Levy", &FactionMeasures::food_tax},
    {"Area_Add", &FactionMeasures::area_add},
    {"Tax_Income", &FactionMeasures::tax_add},
    {"Market_Income", &FactionMeasures::use_spend},
    {"Market_Boom", &FactionMeasures::boom_add},
    {"Staff", &FactionMeasures::offical_count},
    {"City_Population", &FactionMeasures::people_max},
    {"City_L10", &FactionMeasures::capital_count},
    {"Alliance", &FactionMeasures::league_count},
    {"Items", &FactionMeasures::item_count},
    {"Granary", &FactionMeasures::city_food_days},
    {"Peace_Day", &FactionMeasures::peace_days},
    {"Capitulate", &FactionMeasures::capitulations},
    {"Engineering", &FactionMeasures::engineering_count},
    {"Area", &FactionMeasures::whole_areas},
    {"Vassal", &FactionMeasures::foreign_attached_count},
    {"Ship", &FactionMeasures::ship_gain},
    {"Coinage", &FactionMeasures::make_coin},
    {"Army", &FactionMeasures::armycount},
    {"Citizen", &FactionMeasures::people_add},
    {"Fealty", &FactionMeasures::family_count},
};

bool hasReached(const FactionMeasures& measures, Id rankOrWork) {
  const int asked = getInfluenceLevel(rankOrWork);
  if (asked < 1) return contains(measures.engineering, rankOrWork);
  const int held = getInfluenceLevel(measures.faction->StyleID);
  return held >= 1 && held <= asked;
}

}  // namespace

FactionMeasures measureFaction(Influence faction) {
  constexpr double dailyRation = 0.01;
  const StoryInfo& story = faction.story();
  FactionMeasures all;
  all.faction = faction;
  for (Army army : getInfluenceArmy(faction)) measureArmy(all, army);
  measureStanding(all);
  if (isGreatWall(story)) all.engineering.push_back(greatWallCode);
  all.way_count = lengthOf(story.config->rules.express_way);

  const int year = story.date().year();
  double food = 0;
  for (City city : getInfluenceCity(faction)) {
    food += city->extra.food;
    measureCity(all, city);
    if (const CityYear* record = getCityData(city, year)) measureYear(all, city, *record);
    if (const CityYear* record = getCityData(city, year == 1 ? -1 : year - 1)) measureGrowth(all, city, *record);
  }
  all.city_food_days = std::ceil(food / (std::max(1.0, all.people) * dailyRation));
  all.engineering_count = lengthOf(all.engineering);
  return all;
}

std::optional<double> getTierMeasure(const FactionMeasures& measures, const AchievementTier& tier) {
  if (const Id code = tier.code()) return hasReached(measures, code) ? 1 : 0;
  const std::string id = tier.id.text();
  for (const auto& [name, amount] : amounts)
    if (name == id || name == id.substr(0, id.rfind('_'))) return std::max(0.0, measures.*amount);
  return {};
}
