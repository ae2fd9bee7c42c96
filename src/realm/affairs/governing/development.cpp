#include "realm/affairs/governing/development.hpp"

#include <cmath>
#include <stdexcept>

#include "base/lists.hpp"
#include "realm/affairs/governing/conscription.hpp"
#include "realm/affairs/governing/recruiting.hpp"
#include "realm/affairs/governing/winning_over.hpp"
#include "realm/world/city/codes.hpp"
#include "realm/world/city/garrison.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/city/public_work.hpp"
#include "realm/world/city/residents.hpp"
#include "realm/world/city/statistics.hpp"
#include "realm/world/common/ledgers.hpp"
#include "realm/world/officer/codes.hpp"
#include "realm/world/officer/history.hpp"
#include "realm/world/officer/skills.hpp"
#include "store/story.hpp"

namespace {

using enum Attribute;
namespace skill = heroSkill;

// clang-format off
constexpr Sector sectors[] = {
    {&CityRow::MinZhong,  "民忠值", intelligence, intelligence, skill::medicine,      skill::benevolence,   OfficeSlot::loyalty,     HeroRecord::loyalty},
    {&CityRow::MinSheng,  "民生值", control,      control,      skill::craftsmanship, skill::rally,         OfficeSlot::livelihood,  HeroRecord::livelihood},
    {&CityRow::ZhiAn,     "治安值", power,        power,        skill::assault,       skill::winHearts,     OfficeSlot::order,       HeroRecord::order},
    {&CityRow::NongYe,    "农业值", knowledge,    intelligence, skill::farming,       skill::craftsmanship, OfficeSlot::agriculture, HeroRecord::agriculture},
    {&CityRow::GongYe,    "工业值", intelligence, intelligence, skill::craftsmanship, skill::exploration,   OfficeSlot::industry,    HeroRecord::industry},
    {&CityRow::ShangYe,   "商业值", knowledge,    knowledge,    skill::trade,         skill::benevolence,   OfficeSlot::commerce,    HeroRecord::commerce},
    {&CityRow::ChengFang, "城防值", control,      control,      skill::craftsmanship, skill::breach,        OfficeSlot::walls,       HeroRecord::walls}};
// clang-format on

struct Policy {
  Id code;
  std::vector<CityValue> values;
  std::vector<Attribute> attributes;  // that its work trains; the first wins a tie
  bool ends;                          // with its values full, the governor turns to everything
};

const Policy* findPolicy(Id code) {
  using C = CityRow;
  static const Policy policies[] = {
      {cityPolicy::production, {&C::NongYe, &C::GongYe, &C::ShangYe}, {intelligence, knowledge}, true},
      {cityPolicy::welfare, {&C::MinZhong, &C::MinSheng, &C::ZhiAn}, {intelligence, control, power}, true},
      {cityPolicy::defence, {&C::MinZhong, &C::ChengFang, &C::ZhiAn}, {intelligence, control, power}, true},
      {cityPolicy::recruiting, {&C::MinZhong, &C::ChengFang}, {intelligence, control}, false},
      {cityPolicy::everything,
       {&C::NongYe, &C::GongYe, &C::ShangYe, &C::MinZhong, &C::MinSheng, &C::ZhiAn, &C::ChengFang},
       {intelligence, control, power, knowledge},
       false}};
  const auto found = std::ranges::find(policies, code, &Policy::code);
  return found == std::end(policies) ? nullptr : found;
}

bool isOpen(City city, CityValue value) { return (*city).*value < Property::high; }

std::vector<CityValue> getOpenValues(City city, const Policy& policy) {
  return filtered(policy.values, [&](CityValue value) { return isOpen(city, value); });
}

std::vector<Sector> getOpenSectors(City city) {
  return filtered(sectors, [&](const Sector& sector) { return isOpen(city, sector.value); });
}

Attribute getBestAttribute(Hero hero, const Policy& policy) {
  return std::ranges::max(policy.attributes, {}, [&](Attribute attribute) { return getAttribute(hero, attribute); });
}

// What the officials are paid this round, and how hard they work for it.
struct Pay {
  double efficiency, perOfficial;
};
constexpr std::array<Pay, 4> pays{{{1, 5}, {1, 60}, {0.5, 10}, {0.25, 5}}};

std::vector<Hero> engageIdleOfficials(City city) {
  const auto idle = filtered(getCityHero2Offical(city), [](Hero hero) { return hero->isAction == 0; });
  for (Hero hero : idle) hero.edit().isAction = 1;
  return city.story().random.randomSort(idle);
}

// What the faction spends in a city ends in that city's treasury.
void spendIn(City city, const MoneyAccount& account, double money) {
  city.edit().extra.money += settleMoney(city.influence(), account, money, {.city = city->ID});
}

void recruit(City city, Hero governor, double luck) {
  if (city->extra.recruit_soldier > 0 || city->NormalSoldier <= 0) return;
  const double price = getPricePerRecruit(governor);
  double men = std::min(getMostRecruits(city, governor), MAX_ARMYCOUNT - city->ArmyCount);
  double cost = std::ceil(men * price);
  if (const double money = city.influence()->Money; money < cost) {
    cost = money;
    men = std::min(men, std::floor(cost / std::max(1.0, price)));
  }
  spendIn(city, moneyAccount::autoSoldier, cost);
  enlistRecruits(city, governor, men, luck);
}

void developByPolicy(City city, const Policy& policy, const std::vector<Hero>& officials, double luck, Pay pay) {
  const std::vector<CityValue> open = getOpenValues(city, policy);
  const double hands = static_cast<double>(officials.size());
  const double cost = pay.perOfficial * hands;
  if (open.empty() || city.influence()->Money < cost) return;
  spendIn(city, moneyAccount::cityDevelopment, cost);
  setCityData2Value(city, &CityYear::bm, cost);

  Random& random = city.story().random;
  const Hero governor = city.Leader();
  const double helpers = hands / static_cast<double>(open.size()) * random.range(0.5, 0.8);
  const double share = policy.code == cityPolicy::recruiting ? std::floor(helpers) : std::ceil(helpers);
  const double pace = policy.code == cityPolicy::everything ? luck : 0.5;
  for (CityValue value : open) {
    const Sector& sector = getSector(value);
    const double base = getDevelopmentBase(governor, sector) * pay.efficiency;
    const double gain = developSector(city, sector, std::ceil(base * pace * (1 + share)));
    for (Hero official : officials) setRecord(official, sector.record, 1, std::ceil(gain / hands));
  }

  const double experience = getWorkExperience(getAttribute(governor, getBestAttribute(governor, policy)), luck);
  const double merit = drawWorkMerit(random);
  for (Hero official : officials) {
    official.edit().Credit += merit;
    addHeroExp(official, getBestAttribute(official, policy), experience);
  }
}

void recruitForComputer(City city, Hero governor) {
  if (!governor || city->NormalSoldier <= 0 || !hasRoomForConscripts(city)) return;
  city.edit().NormalSoldier -= addToGarrison(city, getMostRecruits(city, governor));
  rewardWork(governor, control, drawWorkLuck(city.story().random));
}

}  // namespace

const Sector& getSector(CityValue value) {
  const auto found = std::ranges::find(sectors, value, &Sector::value);
  if (found == std::end(sectors)) throw std::invalid_argument("no official works on this value");
  return *found;
}

bool isFullyGoverned(City city) {
  return std::ranges::none_of(sectors, [&](const Sector& sector) { return isOpen(city, sector.value); });
}

double getDevelopmentBase(Hero officer, const Sector& sector) {
  constexpr double tellingLevel = 5;
  const auto masters = [&](Id gift) { return isHaveSkill(officer, gift) >= tellingLevel ? 1 : 0; };
  const double talent = std::max(getAttribute(officer, sector.attribute), getAttribute(officer, sector.second));
  const double method = 0.08 + 0.04 * masters(sector.firstSkill) + 0.03 * masters(sector.secondSkill);
  return talent * method * (1 + getMathSQRT(officer->Credit) / 100);
}

double developSector(City city, const Sector& sector, double gain) {
  gain += drawOfficeBonus(city, sector.office, gain, sector.word);
  city.edit().*sector.value += gain;
  for (City place : city.story().attachedCities.view(city->ID))
    place.edit().*sector.value += std::ceil(gain * city.story().random.range(0.7, 1.1));
  return gain;
}

void cityDevelopmentAction(City city) {
  const Policy* policy = findPolicy(city->DevelopmentID);
  const Hero governor = city.Leader();
  if (!policy || !governor || city.influence()->Money <= 0) return;
  const std::vector<Hero> officials = engageIdleOfficials(city);
  if (officials.empty()) return;

  const double luck = drawWorkLuck(city.story().random);
  const Pay pay = city.story().random.pickCentred(pays);
  if (policy->ends && getOpenValues(city, *policy).empty()) {
    city.edit().DevelopmentID = cityPolicy::everything;
    policy = findPolicy(cityPolicy::everything);
  }
  if (policy->code == cityPolicy::recruiting) recruit(city, governor, luck);
  if (isFullyGoverned(city)) winOverStrangers(city, officials);
  else developByPolicy(city, *policy, officials, luck, pay);
}

void cityDevelopmentAction2(City place) {
  if (!place.influence()) return;
  for (const Sector& sector : getOpenSectors(place)) {
    const double gain = std::ceil(place.story().random.range(10, 30));
    place.edit().*sector.value += gain + drawOfficeBonus(place, sector.office, gain, sector.word, "", "增加了");
  }
}

void cityDevelopmentAction3(City city) {
  if (!city.influence()) return;
  const Hero governor = city.Leader();
  recruitForComputer(city, governor);
  const std::vector<Sector> open = getOpenSectors(city);
  if (open.empty()) return;
  const double handsEach = (countOfficials(city).all + 1) / static_cast<double>(open.size());
  for (const Sector& sector : open) {
    const double gain = std::ceil(city.story().random.range(10, 20) + 5 * handsEach);
    city.edit().*sector.value += gain;
    if (governor) setRecord(governor, sector.record, 1, gain);
  }
}

void refreshCityDevelopment(City city) {
  constexpr double safeGarrison = 10000, safeWalls = 500;
  if (!city.isMatchCityLook(Look::mainCity) || !isCity2Computer(city)) return;
  city.edit().DevelopmentID = city->ArmyCount < safeGarrison ? cityPolicy::recruiting
                              : city->ChengFang < safeWalls  ? cityPolicy::defence
                                                             : cityPolicy::everything;
}
