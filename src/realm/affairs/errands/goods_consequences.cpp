// Encounters that offer a bargain in goods or land. A no changes nothing.
#include "base/text.hpp"
#include "realm/affairs/errands/occasion.hpp"
#include "realm/affairs/map/fog.hpp"
#include "realm/world/common/ledgers.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/resources.hpp"
#include "realm/world/goods/codes.hpp"
#include "realm/world/goods/lines.hpp"
#include "realm/world/goods/stocks.hpp"
#include "store/cities.hpp"
#include "store/items.hpp"
#include "store/story.hpp"

namespace {

// Of each of these goods, a share of what the faction has. Nothing is taken yet.
Stock drawShares(const Occasion& on, std::initializer_list<const char*> goods, double least, double most) {
  Stock drawn;
  for (const char* name : goods)
    if (const double total = getInfluenceResource2Name(on.faction, Id(name)); total > 0)
      drawn.add(Id(name), std::ceil(total * on.hero.story().random.range(least, most)));
  return drawn;
}

// Takes such shares for the good of a city, and returns how much that was.
double spend(const Occasion& on, City city, std::initializer_list<const char*> goods, double least, double most) {
  if (!city) return 0;
  const Stock drawn = drawShares(on, goods, least, most);
  useInfluenceResource2Names(on.faction, drawn);
  return countPieces(drawn);
}

// Takes the goods when each of the places gets something of their worth; returns what each gets.
double shareOut(const Occasion& on, const Stock& goods, double worth, const std::vector<City>& places) {
  const double each = std::floor(ratio(countPieces(goods) * worth, static_cast<double>(places.size())));
  if (each > 0) useInfluenceResource2Names(on.faction, goods);
  return each;
}

Id drawOre(Random& random) {
  constexpr std::pair<double, const char*> ores[] = {
      {0.97, "玉矿石"}, {0.92, "金矿石"}, {0.84, "银矿石"}, {0.69, "铜矿石"}, {0.39, "铁矿石"}};
  const double luck = random.unit();
  for (const auto& [above, ore] : ores)
    if (luck > above) return Id(ore);
  return Id("矿砂");
}

void prospect(Occasion& on) {
  const City city = on.someCity();
  if (!city || !on.faction) return;
  const double paid = on.pay(city, 80000);
  const Id ore = drawOre(city.story().random);
  setNewSpeciality2City(city, ore);
  on.note = fmt::format("（花费金钱{}两，{}增加特产【{}】）", paid, city.Name(), ore.text());
}

void followOldMap(Occasion& on) {
  StoryInfo& story = on.hero.story();
  const auto isForeign = [&](City site) { return site->InfluenceID != on.hero->InfluenceID; };
  const City site = story.random.pick(filtered(getAllCity(story, Look::landmark), isForeign));
  if (!site) return;
  clearMaskByCityItem(site);
  on.note = "（" + site.Name() + "附近迷雾已清除）";
}

void hireWorkers(Occasion& on) {
  const std::vector<City> places = getInfluenceCity(on.faction, Look::facility);
  const double each = shareOut(on, drawShares(on, {"小麦", "稻米", "高粱"}, 0.1, 0.3), 1, places);
  if (each <= 0) return;
  for (City place : places) place.People(place->People + each);
  on.note = fmt::format("（势力内共{}个设施，每个设施增加工人{}人）", places.size(), each);
}

void makeHay(Occasion& on) {
  const City city = on.someCity();
  const double hay = 10 * spend(on, city, {"铁锄", "铁镐", "铁铲", "镰刀"}, 0.2, 0.5);
  if (hay <= 0) return;
  setCitySpeciality2Name(city, Id("牧草"), hay);
  on.note = fmt::format("（{}增加牧草{}份）", city.Name(), hay);
}

void digDeeper(Occasion& on) {
  const std::vector<City> mines = getInfluenceCity(on.faction, Look::mine);
  const double each = shareOut(on, drawShares(on, {"铁锄", "铁镐", "铁铲"}, 0.1, 0.2), 100, mines);
  if (each <= 0) return;
  for (City mine : mines) mine.edit().Area += each;
  on.note = fmt::format("（势力内共{}个设施，每个设施增加面积{}）", mines.size(), each);
}

void receiveGifts(Occasion& on, Id style) {
  constexpr std::size_t kinds = 3;
  constexpr double amount = 500;
  StoryInfo& story = on.hero.story();
  const City city = on.someCity();
  auto goods = story.random.randomSort(getCitySpeciality2Style(story, {style}));
  if (!city || goods.empty()) return;
  goods.resize(std::min(kinds, goods.size()));
  std::vector<std::string> names;
  for (const SpecialityRow* good : goods) {
    setCitySpeciality2Name(city, good->Name, amount);
    names.push_back(good->Name.text());
  }
  on.note = fmt::format("（{}，增加特产{}各{}份）", city.Name(), join(names, "、"), amount);
}

// The merchant is paid in full even by a lord who has less.
void buyGrain(Occasion& on) {
  constexpr double grain = 30000;
  const City city = on.someCity();
  if (!city || !on.faction) return;
  const double cost = std::ceil(grain / (std::max<double>(1, on.faction->FoodPrice) * 2));
  settleMoney(on.faction, moneyAccount::field2Rob, cost);
  city.edit().extra.money += cost;
  settleFood(on.faction, foodAccount::business, grain);
  on.note = fmt::format("（势力增加军粮{}石，花费金钱{}两）", grain, cost);
}

void lendOxen(Occasion& on) {
  const City city = on.someCity();
  const double oxen = spend(on, city, {"耕牛"}, 0.1, 0.2);
  if (oxen <= 0) return;
  const double land = oxen * 200, skill = std::ceil(std::sqrt(oxen));
  city.edit().Area += land;
  city.edit().NongGeng += skill;
  on.note = fmt::format("（势力消耗耕牛{}份，{}面积增加{}，农耕增加{}）", oxen, city.Name(), land, skill);
}

std::string improveFields(City city, double effort) {
  const double gain = std::ceil(std::sqrt(effort));
  city.edit().NongYe += gain;
  city.edit().NongGeng += gain;
  return fmt::format("{0}农业增加{1}，农耕增加{1}", city.Name(), gain);
}

void spreadSulphur(Occasion& on) {
  const City city = on.someCity();
  const double sulphur = spend(on, city, {"硫磺"}, 0.1, 0.2);
  if (sulphur > 0) on.note = fmt::format("（势力消耗硫磺{}份，{}）", sulphur, improveFields(city, sulphur));
}

void sendFarmStudents(Occasion& on) {
  constexpr double herbs = 30;
  StoryInfo& story = on.hero.story();
  const City city = on.someCity();
  const double students = spend(on, city, {"农生"}, 0.01, 0.01);
  if (students <= 0) return;
  const std::string improved = improveFields(city, 2 * students);
  const auto* herb = story.random.pick(getCitySpeciality2Style(story, {goodsStyle::incense, goodsStyle::medicine}));
  if (!herb) return;
  setCitySpeciality2Name(city, herb->Name, herbs);
  on.note = fmt::format("（势力消耗农生{}份，{}，增加特产【{}】{}份）", students, improved, herb->Name.text(), herbs);
}

constexpr Consequences consequences[] = {
    {"E30"_id, prospect},
    {"E31"_id, followOldMap},
    {"E32"_id, hireWorkers},
    {"E33"_id, makeHay},
    {"E34"_id, digDeeper},
    {"E35"_id, [](Occasion& on) { receiveGifts(on, goodsStyle::staples); }},
    {"E36"_id, buyGrain},
    {"E37"_id, lendOxen},
    {"E38"_id, spreadSulphur},
    {"E39"_id, sendFarmStudents},
    {"E40"_id, [](Occasion& on) { receiveGifts(on, goodsStyle::ore); }},
};

}  // namespace

std::span<const Consequences> getGoodsConsequences() { return consequences; }
