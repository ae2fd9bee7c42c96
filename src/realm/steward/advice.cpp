/*
 * Gathers what troubles a faction into a list of Advice, with what is wrong, how to mend it and
 * why that must wait. getAdvice runs the add functions one after another on one shared vector;
 * some of them search it for earlier entries, so their order matters. Once the list is complete,
 * whyWaits fills in the obstacles and the list is sorted, what can be done now before what must
 * wait. getBriefAdvice shortens that result by merging entries of the same kind. Nothing here
 * gives an order; order objects are built just to ask whether they would be refused.
 */
#include "realm/steward/advice.hpp"

#include <fmt/format.h>

#include "base/list_text.hpp"
#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "realm/achievements/rewards.hpp"
#include "realm/actions/corruption.hpp"
#include "realm/actions/process.hpp"
#include "realm/actions/sedition.hpp"
#include "realm/actions/styles.hpp"
#include "realm/army/army.hpp"
#include "realm/army/codes.hpp"
#include "realm/army/orders.hpp"
#include "realm/army/reach.hpp"
#include "realm/army/status.hpp"
#include "realm/army/troops.hpp"
#include "realm/battle/forecast.hpp"
#include "realm/battle/targets.hpp"
#include "realm/city/arrivals.hpp"
#include "realm/city/combat.hpp"
#include "realm/city/garrison.hpp"
#include "realm/city/granary.hpp"
#include "realm/city/harvest.hpp"
#include "realm/city/place.hpp"
#include "realm/city/residents.hpp"
#include "realm/city/value_names.hpp"
#include "realm/computer/mutiny.hpp"
#include "realm/computer/unrest.hpp"
#include "realm/court/sittings.hpp"
#include "realm/diplomacy/relations.hpp"
#include "realm/faction/faction.hpp"
#include "realm/faction/food.hpp"
#include "realm/faction/food_forecast.hpp"
#include "realm/faction/forecast.hpp"
#include "realm/governing/city_events.hpp"
#include "realm/officer/identity.hpp"
#include "realm/officer/whereabouts.hpp"
#include "realm/orders/administration.hpp"
#include "realm/orders/caravan_orders.hpp"
#include "realm/orders/favours.hpp"
#include "realm/orders/garrison_orders.hpp"
#include "realm/orders/marching.hpp"
#include "realm/orders/markets.hpp"
#include "realm/orders/officials.hpp"
#include "realm/orders/recruiting.hpp"
#include "realm/steward/ministers.hpp"
#include "realm/ways/nearest.hpp"
#include "realm/works/upkeep.hpp"
#include "store/actions.hpp"
#include "store/story.hpp"

namespace {

constexpr const char* nobodyAtHand = "城中官员本旬皆有差遣";
constexpr const char* notWhileHungry = "军粮将尽，出征耗粮更多";

// An empty text means that nothing stands in the way; the other functions here that give reasons
// keep to the same convention.
std::string whyNoGrainDeal(Influence faction) { return isGrainMarketClosed(faction) ? "本旬粮市已闭" : ""; }

// In the field: it neither walks nor fights. Who only camps to take heart goes on by himself.
bool standsIdle(Army army) {
  if (!isOnMap(army) || isChaos(army)) return false;
  const StoryInfo& story = army.story();
  const ArmyOrder order = getOrder(army);
  // A camp is idle only under a plain order to wait. Any other errand counts as being busy.
  if (army->ArmyType == armyType::camp) return order.kind == ArmyOrder::wait;
  if (army->ArmyType != armyType::battle) return false;
  // The goal is a number whose meaning hangs on the order: an army for a pursuit, a city
  // otherwise. When it is zero the point found here does not matter, because the test below
  // settles on the missing goal first.
  const MapPoint goal =
      order.kind == ArmyOrder::pursue ? story.armies[order.goal].point() : story.cities[order.goal].point();
  // An army with no way left is still busy if its goal is within range. With a range of 3, a goal
  // at distance 3 is being fought and one at distance 5 leaves the army idle.
  return order.way.empty() && (!order.goal || distance(army.point(), goal) > getArmyAttackRange2(army));
}

// A lost fight is not enough: the army must also fall within the days of one round, or there is
// still time to act next round.
bool fallsThisRound(Army army) {
  const FightForecast fight = forecastFight(army);
  return fight.isLost() && fight.own.falls <= daysPerRound;
}

// Who is on his way home has done what he can.
void addDoomedArmies(std::vector<Advice>& all, Influence faction) {
  for (Army army : getInfluenceArmy(faction)) {
    const bool isLeaving = isOneOf(getOrder(army).kind, {ArmyOrder::march, ArmyOrder::retreat});
    if (army->ArmyType == armyType::battle && isOnMap(army) && !isLeaving && fallsThisRound(army))
      all.push_back({.kind = Advice::doomedArmy,
                     .trouble = fmt::format("尚有{}，恐在本旬之内覆没", doNumber(getArmyCount(army), "人")),
                     .remedy = "快速撤退，或改道回城",
                     .army = army});
  }
}

// Who sets out again by himself needs no reminder.
void addIdleArmies(std::vector<Advice>& all, Influence faction) {
  for (Army army : getInfluenceArmy(faction)) {
    if (!standsIdle(army)) continue;
    // The nearest main city serves just to tell the player where the army stands; it need not
    // belong to the faction.
    const City near = getNearestCity(army.story(), army.point(), {Look::mainCity});
    all.push_back({.kind = Advice::strayArmies,
                   .trouble = fmt::format("{}人在{}附近{}", getArmyCount(army), near.Name(),
                                          army->ArmyType == armyType::camp ? describeErrand(army) : "待命"),
                   .remedy = "下令进军，或召回城中",
                   .army = army});
  }
  const std::vector<City> cities = getInfluenceCity(faction);
  // Worked out once for all cities, since advice to move to the border makes sense only if the
  // faction has one.
  const bool hasBorder = std::ranges::any_of(cities, isOnBorder);
  for (City city : cities) {
    const std::vector<Army> idle = getArmiesForCampaign(city);
    if (idle.empty()) continue;
    const std::string who = nameArmies(idle);
    // A city gets one entry at most from this chain. A prize within reach comes before the
    // reminder that the armies stand ready, and armies far from the border are mentioned only if
    // the city can spare some of them.
    if (const auto prize = findEasyPrize(city)) {
      const City foe = city.story().cities[prize->goal.city];
      // A city without a ruler gives an empty lord, so every use of it below is guarded. Taking
      // such a city needs no warning about war, while a lord who is not yet a foe does.
      const Influence lord = foe.influence();
      all.push_back(
          {.kind = Advice::easyPrize,
           .city = city,
           .trouble = fmt::format("{}可取{}的{}，胜算占优", who, lord ? lord->InfluenceName : "无主", foe.Name()),
           .remedy = !lord || isFoe(faction, lord->ID) ? "出征" : "出征，两家尚无战事"});
    } else if (isOnBorder(city)) {
      all.push_back({.kind = Advice::readyArmies, .city = city, .trouble = who + "待命", .remedy = "出征，或留此镇守"});
    } else if (hasBorder && !getArmiesToSpare(city).empty()) {
      all.push_back({.kind = Advice::idleArmies,
                     .city = city,
                     .trouble = who + "远离边境，无所事事",
                     .remedy = "调往边境，或出征"});
    }
  }
}

struct Siege {
  City city;
  std::vector<Army> foes = {};
  FightForecast forecast = {};
};

// The ruler's own seat before all, then cities, then whatever falls or is reached first.
std::vector<Siege> findSieges(Influence faction) {
  std::vector<Siege> sieges;
  for (Army army : faction.story().armies.all()) {
    // The empty City stands for armies that don't matter here: those off the map and the faction's
    // own.
    const City goal = isOnMap(army) && army.influence() != faction ? getPlaceUnderAttack(army, faction) : City();
    if (!goal) continue;
    // Armies with the same goal share one siege, so three armies against two cities give two
    // entries. A siege is created only together with its first army, which is why addInvasions may
    // use foes.front() unchecked.
    const auto known = std::ranges::find(sieges, goal, &Siege::city);
    (known == sieges.end() ? sieges.emplace_back(Siege{goal}) : *known).foes.push_back(army);
  }
  // Forecast after the grouping, once for each city instead of once for each army.
  for (Siege& siege : sieges) siege.forecast = forecastSiege(siege.city);
  // False sorts before true, hence the negated tests: the seat yields false in first place and so
  // leads. Ties keep the order in which the armies were found.
  std::ranges::stable_sort(sieges, {}, [seat = getCapital(faction)](const Siege& siege) {
    const auto& [city, foes, forecast] = siege;
    return std::tuple(city != seat, !city.isMatchCityLook(Look::mainCity), forecast.own.lasts(), forecast.begins);
  });
  return sieges;
}

// What numbers alone don't tell.
const char* whyBeaten(const FightForecast& siege) {
  // The message already gives the men on both sides, so a defeat by numbers needs no further word,
  // nor does a siege that is not lost.
  if (!siege.isLost() || siege.cause() == FightForecast::numbers) return "";
  return siege.cause() == FightForecast::hunger ? "，粮尽将溃" : "，难当其锋";
}

void addInvasions(std::vector<Advice>& all, Influence faction) {
  constexpr int aSeason = roundsPerSeason * daysPerRound;
  const City seat = getCapital(faction);
  for (const auto& [city, foes, siege] : findSieges(faction)) {
    const Influence lord = foes.front().influence();
    const bool isAlone = std::ranges::all_of(foes, [lord](Army foe) { return foe.influence() == lord; });
    const bool isNear = siege.begins <= aSeason;
    // Odds of 1.5 are a threat to the seat, being under 2, but a mere raid on another city, where
    // the bar is 1. The seat is desperate below 1 / 2, so at odds of 0.4 but not at 0.6.
    const double caution = city == seat ? 2 : 1;  // with the seat all may be lost
    const bool isThreat = isNear && siege.odds() < caution;
    // A lord is required because the desperate remedy includes submitting to him, and armies
    // without a ruler offer nobody to submit to.
    const bool isDesperate = isThreat && city == seat && lord && siege.odds() < 1 / caution;
    // Rounded down so that the player is not promised more time than there is: walls that last
    // 12.7 days read as 12. It stays empty if the city holds out or lasts beyond a season.
    const std::string inTime =
        siege.isLost() && siege.own.lasts() <= aSeason ? fmt::format("{}天内", std::floor(siege.own.lasts())) : "";
    all.push_back({.kind = isThreat ? Advice::invasion : Advice::raid,
                   .city = city,
                   .trouble = fmt::format("{}{}来犯{}，守军{}{}", lord ? lord->InfluenceName : foes.front()->Name,
                                          isAlone ? "" : "等", doNumber(siege.foe.men, "人"),
                                          doNumber(siege.own.men, "人"), whyBeaten(siege)),
                   .remedy = isDesperate ? "遣军救援，增兵修城，或修好称臣"
                             : isThreat  ? inTime + "遣军救援，或增兵修城"
                             : isNear    ? "守军可敌，留意其援兵"
                                         : fmt::format("约{}天后才到，从容备战", siege.begins)});
  }
}

void addFoodTroubles(std::vector<Advice>& all, Influence faction) {
  // A famine within a season is starvation, a later one armyFood. getAdvice takes either as a sign
  // that the army is hungry, which then holds back other remedies.
  if (const FoodForecast food = forecastFood(faction); food.isFamineNear()) {
    constexpr int season = roundsPerSeason * daysPerRound;
    all.push_back(
        {.kind = food.days <= season ? Advice::starvation : Advice::armyFood,
         .trouble = food.days > 0 ? fmt::format("军粮只够{}天，粮尽则全军溃散", food.days) : "军粮已尽，本旬便有人溃散",
         .remedy = canBuyLackingFood(faction) ? "买粮，或裁减兵员" : "召回部队，裁减兵员"});
  }
  // Independent of the forecast above. With 1200 in store and room for 1000, the entry speaks of
  // 200.
  if (const double excess = faction->Food - getInfluenceFoodCapacity(faction); excess > 0)
    all.push_back({.kind = Advice::fullGranary,
                   .trouble = "仓满，年底将弃" + doNumber(excess) + "石",
                   .remedy = "卖粮，赠与邻国，或增建粮仓"});
}

void addEmptyTreasury(std::vector<Advice>& all, Influence faction) {
  constexpr double monthsOfWarning = 12;
  const double loss = -getMonthsBalance(faction);
  // Leaving when there is no loss also protects the division below. With a loss of 100 a month,
  // 1200 in the treasury gives no warning, while 1150 is reported as 11 months.
  if (loss <= 0 || faction->Money >= monthsOfWarning * loss) return;
  // Less than one month's loss rounds down to 0, which the text words as under a month instead of
  // printing a zero.
  const double months = std::floor(faction->Money / loss);
  all.push_back({.kind = Advice::money,
                 .trouble = fmt::format("每月亏空{}，存钱{}", doNumber(loss, "两"),
                                        months > 0 ? fmt::format("只够{}个月", months) : "不足一月"),
                 .remedy = "减工钱，加税，或停产滞销之物"});
}

// Comes after the invasions: a city that is under attack is not told of its empty walls as well.
void addCityTroubles(std::vector<Advice>& all, Influence faction) {
  const auto add = [&all](Advice::Kind kind, City city, std::string trouble, std::string remedy) {
    all.push_back({.kind = kind, .city = city, .trouble = std::move(trouble), .remedy = std::move(remedy)});
  };
  std::vector<City> hungriestFirst = getInfluenceCity(faction, Look::mainCity);
  // The final sort in getAdvice is stable, so this order survives among entries of the same kind
  // that can equally be acted on. When they are merged, the hungriest city is the one still named.
  std::ranges::stable_sort(hungriestFirst, {}, getCityFoodDays);
  for (City city : hungriestFirst) {
    const bool isExposed = isOnBorder(city) || city == getCapital(faction);
    // Matches an entry of whatever kind for this city, so a raid that the garrison can handle
    // silences the warning too. Undefended is tested first in the loop, before the city's other
    // troubles could hide it.
    if (isExposed && getArmyCount2Defense(city) <= 0 && std::ranges::find(all, city, &Advice::city) == all.end())
      add(Advice::undefended, city, "城中无兵驻守", "输送兵力，或留军镇守");
    // A well governed city gets over it by itself.
    if (const CityValue harmed = getHarmedValue(city);
        getCityEventValue(city) < 0 && (*city).*harmed < Property::high / 2)
      add(Advice::calamity, city, "正逢" + getCityEvent(city), std::string("遣官恢复") + getValueName(harmed));
    if (isShortOfGrain(city)) {
      // Zero days left means that the people are already without food, so the time until the
      // harvest is left out.
      const double days = getCityFoodDays(city);
      add(Advice::hunger, city,
          days > 0 ? fmt::format("存粮只够{}天，收获还有{}天", days, getNextHarvestDays(city)) : "百姓已经断粮",
          "把军粮卖给百姓");
    }
    // A governor's journey already under way for this city counts as filling the post, so the
    // player is not asked to appoint another.
    if (!city.Leader() && getCityActions(city, {actionStyle::governorJourney}).empty())
      add(Advice::noGovernor, city, "无人主政", "任命太守");
    // An empty list is worth a word only if there are goods that could be suggested for it.
    if (city->extra.business_speciality.empty() && !CityTradeList::suggested(city).goods.empty())
      add(Advice::nothingOnSale, city, "无货在售", "列出贸易清单");
  }
}

// How the player gets it, and why that must wait.
struct Supply {
  std::string remedy, waits = "";
};
// The remedy is shown by addStoppedWorks and the obstacle is asked for later by whyWaits, so both
// come from one place and can't disagree. An empty obstacle means that the player can act at once.
Supply findSupply(City city) {
  switch (findWorkShortage(city).kind) {
    case WorkShortage::overseer: return {"指派监造", CityEngineering{city}.overseers().empty() ? nobodyAtHand : ""};
    case WorkShortage::money: return {"开源节流，或终止工程"};
    case WorkShortage::food: return {"买粮，或终止工程", whyNoGrainDeal(city.influence())};
    case WorkShortage::reserves:
      // With automatic recruiting already switched on, the player has done his part and what
      // remains is to wait.
      return {"令太守自动征兵", city->extra.auto_soldier > 0 ? "太守季初征兵，足数即复工" : ""};
    // Purchases need a governor, so his absence is named first; after that, a purchase already
    // running is the reason to wait.
    case WorkShortage::goods:
      return {"令太守自动采购", !city.Leader()                              ? "须先有太守，才能采购"
                                : !CityAutoBusiness{city}.running().empty() ? "太守正在采购"
                                                                            : ""};
    // Other shortages have no remedy the player could order, so the first text stays empty and the
    // second tells him to wait.
    default: return {"", "待人口滋长，自会复工"};
  }
}

void addStoppedWorks(std::vector<Advice>& all, Influence faction) {
  for (Action work : getAction2Style(faction.story(), actionStyle::engineering)) {
    const City city = cityOfFaction(faction.story(), work->city, faction->ID);
    // A city that is not the faction's comes back empty and is treated like one without a
    // shortage. This keeps the works of other rulers out of the list.
    const std::string shortage = city ? getWorkShortage(city) : "";
    if (!shortage.empty())
      all.push_back({.kind = Advice::stoppedWork,
                     .city = city,
                     .trouble = "工程停工，缺" + shortage,
                     .remedy = findSupply(city).remedy});
  }
}

void addDisloyalty(std::vector<Advice>& all, Influence faction) {
  constexpr double lowLoyalty = 60;
  const std::vector<Malcontent> malcontents = getMalcontents(faction);
  // Who could seize a city is listed as a mutiny with that city's name; without one he may merely
  // resign, which ranks as disloyalty.
  for (const Malcontent& one : malcontents)
    all.push_back({.kind = one.city ? Advice::mutiny : Advice::disloyalty,
                   .hero = one.hero,
                   .trouble = one.city ? fmt::format("心怀异志，恐据{}自立", one.city.Name()) : "去意已萌，恐将辞官",
                   .remedy = "赏赐，或授以官职"});
  // The second pass catches officers whose loyalty is under 60: 59 is listed, 60 is not. The ruler
  // is left out, and so is anyone named above, who would otherwise appear twice.
  for (Hero hero : getFreeOfficers(faction))
    if (hero->Honor < lowLoyalty && !isLeader2Influence(hero) &&
        std::ranges::find(malcontents, hero, &Malcontent::hero) == malcontents.end())
      all.push_back({.kind = Advice::disloyalty,
                     .hero = hero,
                     .trouble = fmt::format("忠诚只有{}", double(hero->Honor)),
                     .remedy = "赏赐，或授以官职"});
}

void addCrimes(std::vector<Advice>& all, Influence faction) {
  // One entry for each accusation, not for each man.
  for (Action accusation : getExposedCases(faction))
    all.push_back({.kind = Advice::crime,
                   .hero = faction.story().heroes[accusation->hero],
                   .trouble = "【" + getCrime(accusation) + "】证据确凿",
                   .remedy = "议政，命群臣检举"});
}

// While he can still be won before he begins to plot: once he does, the counsellor hears of it round by round.
void addPretender(std::vector<Advice>& all, Influence faction) {
  if (!isTimeBeforePlots(faction.story().date())) return;
  const Pretender pretender = getPretender(faction);
  if (!pretender.hero || !isTemptingRealm(faction)) return;
  // A pretender may have no grievance at all; the message then speaks of his ambition instead of
  // starting with an empty list.
  const std::string grievances = listText(pretender.grievances, [](Grievance one) { return nameOf(one); });
  all.push_back({.kind = Advice::ambition,
                 .hero = pretender.hero,
                 .trouble = (grievances.empty() ? "素有称霸之志" : grievances) + "，恐煽动众将",
                 .remedy = "宴请亲近，或授以官职"});
}

void addPlotters(std::vector<Advice>& all, Influence faction) {
  // Whoever already has an entry, be it for disloyalty, a crime or as pretender, is not listed
  // again. This function must therefore run after those that add them.
  for (const auto& [hero, isInstigator] : getKnownPlotters(faction))
    if (std::ranges::find(all, hero, &Advice::hero) == all.end())
      all.push_back({.kind = Advice::ambition,
                     .hero = hero,
                     .trouble = isInstigator ? "暗结众将，图谋自立" : "与人密谋，恐将叛变",
                     .remedy = "宴请赏赐，或更易其人"});
}

void addVacantMinistries(std::vector<Advice>& all, Influence faction) {
  const std::vector<Ministry> vacant = getVacantMinistries(faction);
  // Who has fewer men needs them elsewhere.
  if (vacant.empty() || getMinisterCandidates(faction, vacant.front()).size() < vacant.size()) return;
  all.push_back({.kind = Advice::ministers,
                 .trouble = fmt::format("{}职空缺，其事无人掌管", vacant.size()),
                 .remedy = "委任大臣"});
}

// Whether the men on their way there will be a match for those who attack it.
bool isHelpComing(City city) {
  // Other kinds of arrival add nothing to the sum, since they bring no fighters.
  const double help = sumOf(getArrivals(city), [](const Arrival& one) {
    return one.kind == Arriving::soldiers || one.kind == Arriving::armies ? one.count : 0;
  });
  // The first test matters when the city lacks nobody: zero arrivals would then pass the second
  // one and be reported as help on its way.
  return help > 0 && help >= getMenLacking(city);
}

// The armies that could come are asked last: their ways take time to find.
bool canBeHelped(City city) {
  // One source of help is enough: recruiting on the spot, a helper, rescuers or a relief. The
  // search stops at the first that is found.
  return ArmyRecruit{city}.whyNotHere().empty() || findHelper(city) || !findRescuers(city).empty() || findRelief(city);
}

std::string whyNoReward(Hero hero) {
  HeroReward reward{getCity2Position(hero), hero};
  if (reward.city.influence() != hero.influence()) return "此人不在我方城中";
  // The order needs an amount before it can be judged, so one is filled in here; nothing is paid.
  reward.money = reward.moneyFor(1);
  // Asked before the order itself so that this common case gets its own reason. Whatever else the
  // order objects to is summed up in one general phrase.
  if (hero->isAction > 0) return "此人本旬已受赏，或有差遣";
  return whyRefused(reward).empty() ? "" : "眼下无法行赏";
}

// The first step of the remedy, as the order itself would refuse it.
std::string whyWaits(const Advice& advice, Influence faction, bool isArmyHungry) {
  // Kinds without a case of their own have no known obstacle and count as ready to be acted on.
  switch (advice.kind) {
    case Advice::invasion:
    case Advice::undefended:
      // The order of these tests decides which reason is shown. A city that nobody can enter comes
      // first, as neither men on the way nor new ones would get in; then help already coming,
      // which spares the costly search in canBeHelped.
      if (!isEnterableCity(advice.city)) return "援兵无法入驻，宜出兵击退";
      if (isHelpComing(advice.city)) return "援兵已在途中";
      if (canBeHelped(advice.city)) return "";
      return advice.kind == Advice::invasion ? "援兵不足，或赶不及" : "本旬已无兵可调";
    case Advice::hunger:
      // The remedy is to sell army grain to the people, which a hungry army can't spare. Otherwise
      // the deal depends on the market, just as for a full granary, hence the fallthrough.
      if (isArmyHungry) return "军粮亦将告罄，无从接济";
      [[fallthrough]];
    case Advice::fullGranary: return whyNoGrainDeal(faction);
    case Advice::calamity: return getGovernorAndIdle(advice.city).empty() ? nobodyAtHand : "";
    case Advice::mutiny:
    case Advice::ambition:
    case Advice::disloyalty: return whyNoReward(advice.hero);
    case Advice::easyPrize:
    case Advice::readyArmies: return isArmyHungry ? notWhileHungry : "";
    case Advice::idleArmies:
      if (isArmyHungry) return notWhileHungry;
      // Tried with this city alone, so that one without a way to the border doesn't hold back the
      // others.
      return MarchToBorder{faction, {advice.city}}.why().empty() ? "" : "往边境无路，或路程太远";
    case Advice::crime: {
      const City seat = getCapital(faction);
      // Three things must come together: a seat, a meeting that would not be refused there, and a
      // ruler who has not yet acted. The seat is tested first because the other checks rely on it.
      const bool canMeet = seat && whyNoMeeting(seat).empty() && faction.Leader()->isAction <= 0;
      return canMeet ? "" : "须待上旬，君臣同城议政";
    }
    case Advice::noGovernor: return CityLeader{advice.city}.candidates().empty() ? "暂无合适的人选" : "";
    case Advice::stoppedWork: return findSupply(advice.city).waits;
    default: return "";
  }
}

// What may be said of several at once, the least pressing first.
constexpr std::pair<Advice::Kind, const char*> sharedTroubles[] = {
    {Advice::readyArmies, "屯军待命边境"}, {Advice::idleArmies, "屯军远离边境"},  {Advice::strayArmies, "在野外待命"},
    {Advice::raid, "来犯之敌尚不足惧"},    {Advice::easyPrize, "邻敌空虚可取"},   {Advice::stoppedWork, "工程停工"},
    {Advice::nothingOnSale, "无货在售"},   {Advice::noGovernor, "无人主政"},      {Advice::crime, "罪证确凿"},
    {Advice::ambition, "密谋叛变"},        {Advice::disloyalty, "人心不附"},      {Advice::hunger, "百姓存粮将尽"},
    {Advice::calamity, "正逢灾变"},        {Advice::mutiny, "恐将据城自立"},      {Advice::undefended, "城中无兵驻守"},
    {Advice::doomedArmy, "恐在本旬覆没"},  {Advice::invasion, "守军不敌来犯之敌"}};

}  // namespace

// The add functions run first, then the obstacles are found, then the list is sorted. addInvasions
// must stay ahead of addCityTroubles, and addPlotters behind the others that name officers.
std::vector<Advice> getAdvice(Influence faction) {
  std::vector<Advice> all;
  addInvasions(all, faction);
  addDoomedArmies(all, faction);
  addFoodTroubles(all, faction);
  addEmptyTreasury(all, faction);
  addCityTroubles(all, faction);
  addStoppedWorks(all, faction);
  addIdleArmies(all, faction);
  addDisloyalty(all, faction);
  addCrimes(all, faction);
  addPretender(all, faction);
  addPlotters(all, faction);
  addVacantMinistries(all, faction);
  if (const std::size_t rewards = getClaimableTiers(faction.story()).size(); rewards > 0)
    all.push_back({.kind = Advice::rewards, .trouble = fmt::format("{}项奖赏待领", rewards), .remedy = "领取奖赏"});
  // Can be answered only now that the list is complete. The reasons to wait depend on it, for
  // instance by holding back campaigns while food runs out.
  const bool isArmyHungry = std::ranges::any_of(all, [](const Advice& one) {
    return isOneOf(one.kind, {Advice::starvation, Advice::armyFood});
  });
  for (Advice& advice : all) advice.waits = whyWaits(advice, faction, isArmyHungry);
  // False sorts before true, so entries without an obstacle lead, and within each half the order
  // of the kinds in Advice::Kind decides. Being stable, the sort keeps what the add functions
  // arranged, such as the seat ahead of other sieges.
  std::ranges::stable_sort(all, {}, [](const Advice& one) { return std::pair(!one.waits.empty(), one.kind); });
  return all;
}

// Merges kind by kind until the list fits. With 15 entries, four of them readyArmies, that kind
// shrinks to one entry with three others, and 12 remain. The result can still be longer than the
// limit, since single entries and kinds missing from sharedTroubles are never merged.
std::vector<Advice> getBriefAdvice(Influence faction) {
  constexpr std::size_t mostLines = 12;
  std::vector<Advice> all = getAdvice(faction);
  for (const auto& [kind, trouble] : sharedTroubles) {
    // Checked before every kind, so the more pressing ones, which come later in the table, keep
    // their details if merging the lesser ones was enough.
    if (all.size() <= mostLines) break;
    const auto isAlike = [kind = kind](const Advice& one) { return one.kind == kind; };
    const auto count = std::ranges::count_if(all, isAlike);
    if (count < 2) continue;
    // The list is sorted, so the first of a kind can be acted on if any of them can. It keeps its
    // own city, officer, army and remedy; just the trouble is reworded to suit them all.
    const auto first = std::ranges::find_if(all, isAlike);
    first->others = static_cast<int>(count) - 1;
    first->trouble = trouble;
    // Starts behind the entry that was kept, so that one stays in place and the rest of the list
    // keeps its order.
    all.erase(std::remove_if(first + 1, all.end(), isAlike), all.end());
  }
  return all;
}
