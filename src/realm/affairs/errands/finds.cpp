#include "realm/affairs/errands/finds.hpp"

#include "base/number_text.hpp"
#include "realm/world/city/attached.hpp"
#include "realm/world/city/region.hpp"
#include "realm/world/city/value_names.hpp"
#include "realm/world/common/ledgers.hpp"
#include "realm/world/common/reports.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/goods/codes.hpp"
#include "realm/world/goods/lines.hpp"
#include "realm/world/goods/stocks.hpp"
#include "realm/world/item/codes.hpp"
#include "realm/world/item/item.hpp"
#include "realm/world/item/search.hpp"
#include "realm/world/officer/character.hpp"
#include "realm/world/officer/codes.hpp"
#include "realm/world/officer/history.hpp"
#include "realm/world/officer/offices.hpp"
#include "realm/world/officer/skills.hpp"
#include "realm/world/officer/whereabouts.hpp"
#include "store/items.hpp"
#include "store/story.hpp"

namespace {

constexpr double meritOfAFind = 500;
constexpr Id likesMaps = "L5"_id, likesCinnabar = "L12"_id;

// Who has an eye for which kind of treasure.
const std::pair<Id, std::vector<Id>> connoisseurs[] = {
    {itemStyle::weapon, {"L8"_id}}, {itemStyle::armour, {"L9"_id}},
    {itemStyle::mount, {"L10"_id}}, {itemStyle::instrument, {"L2"_id, "L4"_id}},
    {itemStyle::book, {"L3"_id}},   {itemStyle::seal, {"L5"_id, "L11"_id, "L1"_id, "L12"_id, "L13"_id}},
};

// By the number of the liking.
using namespace goodsStyle;
constexpr std::array<Id, 2> soughtStyles[] = {
    {clothing, crafts},  {talent, medicine},  {books, paintings},   {books, weapons},    {paintings, crafts},
    {drink, delicacies}, {clothing, talent},  {weapons, ore},       {weapons, clothing}, {staples, clothing},
    {crafts, jewels},    {ore, jewels},       {incense, medicine},  {incense, drink},    {clothing, incense},
    {ore, crafts},       {incense, clothing}, {staples, delicacies}};

std::string nameOf(Hero hero) { return inYellow("【" + hero.FullName() + "】"); }
double witsOf(Hero hero) { return hero.Knowledge() + hero.Intelligence(); }
bool mentions(const std::string& text, std::string_view word) { return text.find(word) != text.npos; }

double getTasteBonus(Hero hero, Item item) {
  const auto fits = [&](const auto& eye) {
    return eye.first == item->StyleID && contains(eye.second, hero->extra.like);
  };
  return std::ranges::any_of(connoisseurs, fits) ? getMathSQRT(witsOf(hero)) : 0;
}

double getNameBonus(Hero hero, Item item) {
  const Id liking = hero->extra.like;
  const bool knowsIt = mentions(item->Name, "玺") ? liking == likesCinnabar && mentions(getLike(hero), "丹")
                                                  : mentions(item->Name, "图") && liking == likesMaps;
  return knowsIt ? 0.2 * witsOf(hero) : 0;
}

double getHomeBonus(Hero hero, City city) {
  const City home = getCity2Place(hero);
  if (!home) return 0;
  if (home == city) return 0.17 * witsOf(hero);
  if (home->AreaID == city->AreaID) return 0.15 * witsOf(hero);
  return getCityAreaID(home) == getCityAreaID(city) ? 0.1 * witsOf(hero) : 0;
}

double getOfficeBonus(Hero hero, Item item) {
  return item->extra.offical && isHaveOffical(hero, item->extra.offical) ? 100 : 0;
}

void bringIn(Hero hero, Item item) {
  discoverItem(item, hero.influence());
  setRecord(hero, HeroRecord::treasuresFound, 0, 1);
  hero.edit().Credit += meritOfAFind;
}

std::vector<Speciality> getWares(City facility) {
  std::vector<Speciality> goods = getCitySpeciality2Produce(facility);
  for (Speciality stopped : getCitySpeciality2StopProduce(facility)) goods.push_back(stopped);
  return goods;
}

}  // namespace

ErrandYield searchForTreasure(Hero hero, City city) {
  if (!city) return {};
  Random& random = hero.story().random;
  const double search = getSuccess2Item(hero, random.unit()) - getHomeBonus(hero, city);
  ErrandYield yield;
  for (Item item : random.randomSort(getHiddenTreasures(city))) {
    const double shortfall = search + getItemProbability(item, random.unit()) - getTasteBonus(hero, item) -
                             getNameBonus(hero, item) - getOfficeBonus(hero, item);
    if (shortfall < 0) {
      bringIn(hero, item);
      yield.lines.push_back(nameOf(hero) + "不负所托，寻得宝物" + inGreen("“ " + item->Name + " ”") + "！");
      yield.treasure = item;
      break;
    }
    yield.lines.push_back(nameOf(hero) + "距离找到宝物" + inGreen("【" + item->Name + "】") + "还需要" +
                          inRed(numberText(std::ceil(shortfall))) + "能力值。");
  }
  return yield;
}

double findGold(Hero hero) {
  if (!hero.influence()) return 0;
  const double gold = std::ceil(hero.Knowledge() * hero.story().random.range(1.3, 2.5));
  settleMoney(hero.influence(), moneyAccount::event, gold);
  setRecord(hero, HeroRecord::goldFound, 0, gold);
  return gold;
}

std::vector<City> getErrandFacilities(City city) {
  if (!city) return {};
  return filtered(getAttachedCity(city), [](City place) { return !place.isMatchCityLook(Look::emptyPlot); });
}

std::vector<City> getWorkshops(City city) {
  return filtered(getErrandFacilities(city), [](City facility) { return !getWares(facility).empty(); });
}

ErrandYield extortGoods(Hero hero, City city) {
  Random& random = hero.story().random;
  const City facility = random.pickCentred(getWorkshops(city));
  if (!facility) return {};
  const std::vector<Speciality> goods = getWares(facility);
  const Id good = random.pickCentred(goods)->Name;
  const double amount = random.randomNumber(10, 30);
  const double fled = std::ceil(facility->People * random.range(0.01, 0.03));
  setCitySpeciality2Name(facility, good, amount);
  facility.People(facility->People - fled);
  return {{fmt::format("{0}搜刮了本城的【{1}】，获得{2}，但【{1}】工人减少了{3}人。", nameOf(hero), facility.Name(),
                       inGreen(fmt::format("{}件【{}】", amount, good.text())), inRed(numberText(fled)))}};
}

ErrandYield visitFacility(Hero hero, City city) {
  const City facility = hero.story().random.pickCentred(getErrandFacilities(city));
  if (!facility) return {};
  Random& random = hero.story().random;
  const double gain = std::ceil(getMathSQRT(witsOf(hero)) * random.range(0.5, 1));
  const auto values = getCultureNames();
  const std::size_t kind = random.index(values.size() + 1);
  const bool isPeople = kind == values.size();
  if (isPeople) facility.People(facility->People + gain);
  else facility.edit().*values[kind].value += gain;
  return {{fmt::format("{0}巡访了本城的【{1}】，在其帮助下使【{1}】的{2}增加了{3}{4}。", nameOf(hero), facility.Name(),
                       isPeople ? "人口" : values[kind].label + std::string("值"), inRed(numberText(gain)),
                       isPeople ? "人" : "")}};
}

std::vector<Id> getSoughtStyles(Hero hero) {
  const int number = hero->extra.like.number();
  if (number < 1 || number > std::ssize(soughtStyles)) return {};
  return {soughtStyles[number - 1].begin(), soughtStyles[number - 1].end()};
}

double getSoughtAmount(Hero hero) {
  return 1 + std::ceil(getMathSQRT(hero.Knowledge()) + isHaveSkill(hero, heroSkill::exploration));
}

ErrandYield searchForGoods(Hero hero, City city) {
  const std::vector<Id> styles = getSoughtStyles(hero);
  if (styles.empty()) return {};
  const City place = city ? city : getSeatOrAnyCity(hero.influence());
  const SpecialityRow* good = hero.story().random.pickCentred(getCitySpeciality2Style(hero.story(), styles));
  if (!place || !good) return {};
  setCitySpeciality2Name(place, good->Name, getSoughtAmount(hero));
  return {{fmt::format("{}巡访了【{}】，在其帮助下搜寻到{}{}份。", nameOf(hero), place.Name(),
                       inRed("【" + good->Name.text() + "】"), getSoughtAmount(hero))}};
}
