#include "realm/affairs/battle/storming.hpp"

#include "base/lists.hpp"
#include "base/numbers.hpp"
#include "realm/affairs/battle/casualties.hpp"
#include "realm/affairs/battle/conquest.hpp"
#include "realm/affairs/battle/dispatches.hpp"
#include "realm/affairs/battle/learning.hpp"
#include "realm/affairs/battle/merit.hpp"
#include "realm/affairs/diplomacy/submission.hpp"
#include "realm/affairs/governing/founding.hpp"
#include "realm/affairs/soldiering/dismissal.hpp"
#include "realm/affairs/soldiering/pay.hpp"
#include "realm/world/army/army.hpp"
#include "realm/world/army/codes.hpp"
#include "realm/world/army/combat.hpp"
#include "realm/world/army/orders.hpp"
#include "realm/world/army/troops.hpp"
#include "realm/world/city/codes.hpp"
#include "realm/world/city/combat.hpp"
#include "realm/world/city/garrison.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/common/note_topics.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/officer/history.hpp"
#include "realm/world/ways/routes.hpp"
#include "store/story.hpp"

namespace {

constexpr double shareOfWounded = 0.68;
constexpr double breachedBelow = 100;  // through weaker walls the blows reach the town

// Rams, catapults, towers, sappers and elephants.
constexpr Id siegeStyles[] = {"B004"_id, "B005"_id, "B006"_id, "B007"_id, "B022"_id, "B041"_id, "B049"_id};

double countSiegeTroops(Army army) {
  double men = 0;
  eachUnit(army, [&](const ArmyStyleRow& style, double count) { men += contains(siegeStyles, style.ID) ? count : 0; });
  return men;
}

double sturdinessOf(City city) {
  const Hero commander = getCommander(city);
  const double command = commander ? 1 + commander.Control() * 0.02 + commander.Intelligence() * 0.01 : 0;
  const double site = city.isMatchCityLook(Look::port) ? 6 : city.isMatchCityLook(Look::pass) ? 20 : 0;
  return 1 + city->JianZhu * 0.02 + city->GongYi * 0.005 + city->JunShi * 0.02 + city->WuQi * 0.01 +
         city->ChengFang * 0.01 + city->MinZhong * 0.002 + command + site + (city->JianZhu > 500 ? 5 : 0);
}

// Returns the men for whom the garrison was too small.
double thinGarrison(City city, double men) {
  const double lost = std::min<double>(men, city->ArmyCount);
  const double wounded = std::floor(lost * shareOfWounded);
  city.ArmyCount(city->ArmyCount - lost);
  city.edit().HurtSoldier += wounded;
  setArmyPrice2Dead(city, lost - wounded);
  addBattleResult(city, &BattleResult::be_kill, lost);
  return men - lost;
}

// Returns how many of the men the armies within have lost.
double thinArmiesWithin(City city, Army attacker, double men) {
  double left = men;
  for (Army defender : getCityArmy2Battle(city)) {
    const double lost = std::min(getArmyCount(defender), left);
    if (left > 0) setAttackDamage(defender, attacker, lost);
    left -= lost;
  }
  return men - left;
}

void batterWalls(City city, Army army) {
  const bool isBreached = city->ChengFang < breachedBelow;
  const double damage = isBreached ? getTownDamage(city, army) : getWallDamage(city, army);
  city.edit().ChengFang -= damage;
  if (!isBreached) return;
  for (CityValue value : governanceValues)
    if (value != &CityRow::ChengFang && value != &CityRow::ShengYu) city.edit().*value -= damage;
}

// Bandits take only what they have set out for.
bool canTake(Army army, City city) {
  if (hasJustFallen(city)) return false;
  if (isTheifArmy(army)) return army->AttackCity == city->ID;
  return army->InfluenceID != city->InfluenceID;
}

void recordFall(City city, Army army) {
  announceBattleNews(army, city, inYellow(city.Name()) + "被" + inGreen(army->Name) + "攻陷。", city.point(),
                     city.isMatchCityLook(Look::mainCity) ? noteTopic::conquest : 0);
  setCityBeSurrenderToCredit(city);
  setArmyAnnihiationToCredit(army);
  army.edit().extra.annihilation_city += 1;
  addConquest(army, city);
  for (const PostHolder& holder : getPostHolders(army)) {
    setHistory2AnnihiationCity(holder.hero, 1);
    setHistory2City(holder.hero, city->LookID);
    setHistory(holder.hero, city.story().round(),
               "作为【" + army->Name + "】" + holder.of("主帅", "副将", "参谋") + "攻陷【" + city.Name() + "】",
               LifeEvent::cityTaken);
    practiseFormation(army, holder, city);
  }
}

// Those who only fought their way through go on to where they were sent.
bool resumesJourney(Army army) {
  const City goal = army.story().cities[army->TargetCity];
  return !isMilitary(army) && goal && goal->InfluenceID == army->InfluenceID &&
         setMovePath(army, findPath2(army.story(), army.point(), goal.point()));
}

void turnToNextGoal(Army army, City taken) {
  forgetGoal(army, taken->ID);
  if (!army->extra.attack_city.empty()) attackNext(army, army->extra.attack_city);
  else if (isEnterableCity(taken) && !resumesJourney(army)) followOrder(army, {ArmyOrder::march, taken->ID});
}

void fall(City city, Army army) {
  const bool isBandits = isTheifArmy(army);
  const Influence sponsor = isBandits ? city.story().influences[army->extra.volunteer_influence] : Influence();
  const Id loser = city->InfluenceID;
  recordFall(city, army);
  setCitySurrender(city, army);
  if (sponsor) setSurrender(city.influence(), sponsor, getSeatOrAnyCity(sponsor)->ID);
  if (army && !isBandits && army->AttackCity == city->ID) turnToNextGoal(army, city);
  if (isDestory(city)) setCityDestory(city, loser);
}

}  // namespace

double getWallDamage(City city, Army army) {
  const double attack = isOnWater(army) ? getCityAttack2Navy(army) : getCityAttack(army);
  const double resistance = std::max(1.0, 1000 - getMathSQRT(countSiegeTroops(army)) + getMathSQRT(city->ArmyCount));
  return std::ceil(getMathSQRT(attack) * 100 / resistance / sturdinessOf(city));
}

double getTownDamage(City city, Army army) { return std::floor(getWallDamage(city, army) / 6); }

void setAttackDamage(City city, Army army, double men) {
  if (!city || !army || men < 0 || (city.influence() && city->InfluenceID == army->InfluenceID)) return;
  city.edit().EventID = cityEvent::war;
  city.influence().edit().extra.city_beattacked = 1;
  const double creditedAlready = thinArmiesWithin(city, army, thinGarrison(city, men));
  if (!army) return;
  batterWalls(city, army);
  setCityDeathToCredit(city, men);
  creditKills(army, men - creditedAlready);

  if (getArmyCount2Defense(city) > 0) return;
  if (isLordlessRaid(army, city) && !army.Leader()) setArmyDismiss(army);
  else if (canTake(army, city)) fall(city, army);
}
