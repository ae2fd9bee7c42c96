#include "realm/affairs/events/city_titles.hpp"

#include <cmath>

#include "realm/affairs/events/title_rewards.hpp"
#include "realm/affairs/governing/ancestral_halls.hpp"
#include "realm/affairs/governing/development.hpp"
#include "realm/affairs/governing/growth.hpp"
#include "realm/affairs/trade/trading_house.hpp"
#include "realm/world/city/granary.hpp"
#include "realm/world/city/harvest.hpp"
#include "realm/world/city/level.hpp"
#include "realm/world/city/production.hpp"
#include "realm/world/city/region.hpp"
#include "realm/world/city/residents.hpp"
#include "realm/world/city/statistics.hpp"
#include "realm/world/common/questions.hpp"
#include "realm/world/common/reports.hpp"
#include "realm/world/goods/codes.hpp"
#include "realm/world/goods/stocks.hpp"
#include "store/cities.hpp"
#include "store/story.hpp"

namespace {

constexpr std::size_t mostTitles = 5;

// ---- bars

using C = CityRow;

template <int bar, CityValue... values> bool exceeds(City city) { return (((*city).*values) + ...) > bar; }

bool isSplendid(City city) {
  return getValue2Level(city) >= 6 && exceeds<3000, &C::KaiHua, &C::ShangYe, &C::GongYe, &C::ShengYu>(city);
}

bool isMercantile(City city) {
  return getValue2Level(city) >= 5 && exceeds<2000, &C::KaiHua, &C::HangHai, &C::ShangYe, &C::ShengYu>(city);
}

bool isCosmopolitan(City city) {
  return getValue2Level(city) >= 4 && getMathSQRT(getBoom(city)) + city->KaiHua + city->HangHai + city->ShangYe > 2000;
}

template <int people> bool isWellRunBelow(City city) { return city->People < people && isFullyGoverned(city); }

// ---- measures

double countGoods(City city, const char* first, const char* second) {
  return getCitySpecialityCount2Name(city, Id(first)) + getCitySpecialityCount2Name(city, Id(second));
}

template <const Id& style> double stockOf(City city) { return getCitySpecialityCount2Style(city, {style}); }

double yearlyYield(City city) { return getCityPerFoodWithoutTax(city) * getCityRipe(city); }
double soldiers(City city) { return city->ArmyCount + city->NormalSoldier; }
double adepts(City city) { return countGoods(city, "术士", "方士"); }
double performers(City city) { return countGoods(city, "乐师", "歌姬"); }
double engineers(City city) { return countGoods(city, "墨家", "兵家"); }
double money(City city) { return city->extra.money; }
double grain(City city) { return city->extra.food; }
double prosperityPerHead(City city) { return ratio(getBoom(city), city->People); }
double halls(City city) { return static_cast<double>(getAncestralHalls(city).size()); }

double lastYearsTrade(City city) {
  const int year = city.story().date().year();
  return getCityData2Value(city, year == 1 ? -1 : year - 1, &CityYear::fu);
}

// Of those that pass its bar, the city with the greatest measure wins.
struct Contest {
  CityTitle title;
  bool (*passes)(City);
  double (*measure)(City);
};

// clang-format off
constexpr Contest contests[] = {
    {CityTitle::farming,      exceeds<1500, &C::NongGeng, &C::NongYe>,             yearlyYield},
    {CityTitle::herding,      exceeds<1200, &C::XuMu, &C::JunShi>,                 yearlyYield},
    {CityTitle::crafts,       exceeds<1500, &C::GongYi, &C::GongYe>,               getCityProduceValue},
    {CityTitle::war,          exceeds<1500, &C::JunShi, &C::ChengFang>,            soldiers},
    {CityTitle::weapons,      exceeds<1500, &C::WuQi, &C::GongYe>,                 stockOf<goodsStyle::weapons>},
    {CityTitle::arts,         exceeds<1500, &C::YiShu, &C::GongYe>,                stockOf<goodsStyle::crafts>},
    {CityTitle::architecture, exceeds<1500, &C::JianZhu, &C::ChengFang>,           stockOf<goodsStyle::ore>},
    {CityTitle::learning,     exceeds<1500, &C::XueShu, &C::MinZhong>,             stockOf<goodsStyle::books>},
    {CityTitle::faith,        exceeds<1500, &C::ZongJiao, &C::MinZhong>,           adepts},
    {CityTitle::openness,     exceeds<1200, &C::KaiHua, &C::ShengYu>,              getCityHeroCount2Culture},
    {CityTitle::seafaring,    exceeds<1500, &C::HangHai, &C::ShangYe>,             money},
    {CityTitle::medicine,     exceeds<1500, &C::YiXue, &C::MinSheng>,              getCityHeroAge2Avg},
    {CityTitle::splendour,    isSplendid,                                          prosperityPerHead},
    {CityTitle::commerce,     isMercantile,                                        lastYearsTrade},
    {CityTitle::foreignTrade, isCosmopolitan,                                      getCityTradingTotalMoney},
    {CityTitle::fertility,    exceeds<1500, &C::YiXue, &C::MinSheng>,              getBirths},
    {CityTitle::music,        exceeds<1500, &C::YiShu, &C::ShangYe>,               performers},
    {CityTitle::lineage,      exceeds<1500, &C::ZongJiao, &C::MinZhong>,           halls},
    {CityTitle::order,        isFullyGoverned,                                     getCityFoodDays},
    {CityTitle::plenty,       isFullyGoverned,                                     grain},
    {CityTitle::fortress,     exceeds<2000, &C::WuQi, &C::JianZhu, &C::ChengFang>, engineers},
    {CityTitle::rising,       isWellRunBelow<200000>,                              grain},
    {CityTitle::revival,      isWellRunBelow<300000>,                              getBoom},
    {CityTitle::wealth,       isFullyGoverned,                                     money}};
// clang-format on

struct Entry {
  City city;
  double measure;
};

std::vector<Entry> rank(const std::vector<City>& cities, const Contest& contest) {
  std::vector<Entry> entries;
  for (City city : cities) {
    if (hasTitle(city, contest.title) || !contest.passes(city)) continue;
    if (const double measure = contest.measure(city); measure > 0) entries.push_back({city, measure});
  }
  std::ranges::stable_sort(entries, std::greater(), &Entry::measure);
  return entries;
}

void award(City city, CityTitle title) {
  const int number = static_cast<int>(title);
  city.edit().extra.city_title.push_back(number);
  rewardTitle(city, title);
  const std::string& name = city.story().reference.city_title[Id(std::to_string(number))].Name;
  addMutingInfo(city.influence(), {city.Name() + "获得称号【" + name + "】。", noteTopic::cityRank, city.point()});
}

}  // namespace

void doCityTitle(StoryInfo& story) {
  if (!story.date().isThirdRoundOfYear()) return;
  const std::vector<City> cities = getAllCity(story, Look::city);
  std::vector<std::vector<Entry>> rankings;  // all before any reward, which would sway the later ones
  for (const Contest& contest : contests) rankings.push_back(rank(cities, contest));
  for (City city : cities) city.edit().extra.city_title.clear();

  bool isAnyGiven = false;
  for (std::size_t i = 0; i < rankings.size(); ++i) {
    const auto winner = std::ranges::find_if(
        rankings[i], [](const Entry& entry) { return entry.city->extra.city_title.size() < mostTitles; });
    if (winner == rankings[i].end()) continue;
    award(winner->city, contests[i].title);
    isAnyGiven = true;
  }
  if (isAnyGiven) addInformation(story, news::CityTitles{});
}
