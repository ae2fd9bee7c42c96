#include <fmt/format.h>

#include "base/lists.hpp"
#include "base/text.hpp"
#include "realm/throne/steward/duties.hpp"
#include "realm/world/faction/relations.hpp"
#include "realm/world/faction/resources.hpp"
#include "realm/world/goods/codes.hpp"
#include "realm/world/goods/lines.hpp"
#include "realm/world/goods/speciality.hpp"
#include "realm/world/goods/stocks.hpp"
#include "store/cities.hpp"
#include "store/story.hpp"

namespace duty {
namespace {

constexpr std::string_view groceries = "食盐,茶叶,绿茶,白茶,黄茶,砂糖";
constexpr std::string_view elixirs =
    "风寒丹,伤寒丹,培元丹,离殒丹,结续丹,七星丹,五虎丹,灵紫丹,血莲丹,回气丹,冰心丹,生骨丹,元阳丹,化形丹,归元丹,醒神丹,"
    "还元丹,返命丹,增气丹,补气丹,黄龙丹,真元丹,回元丹,升元丹,凝火丹,赤血丹,五灵丹,迷离丹,落霞丹,紫丹砂,神丹经,甘草丹,"
    "玲珑丹,玉华丹,招魂丹,烈阳丹,凤凰丹,正阳丹,风云丹,引气丹,聚气丹,玄元丹,大补丸,碧髓丸,五行丸,金乌丸";

// What does not divide is lost on the way.
void shareOut(const Desk& desk, Id good) {
  const double held = getInfluenceResource2Name(desk.faction, good);
  const double share = std::floor(ratio(held, double(desk.cities.size())));
  if (share <= 0) return;
  setInfluenceResource2Name(desk.faction, good, -held);
  for (City city : desk.cities) setCitySpeciality2Name(city, good, share);
  desk.report(fmt::format("安排将全国【{}】平均分到每个城市。", good.text()));
}

// Gives the city that makes it from now on.
City beginMaking(const Desk& desk, Id good) {
  const City maker = desk.random().pickCentred(desk.cities);
  setNewSpeciality2City(maker, good);
  return maker;
}

struct Import {
  MinisterCommand command;
  Id style;
};

// He goes through the cities of foreign allies until each of his commands has found something, and brings home all that
// he meets on the way.
void importFromAllies(const Desk& desk, std::initializer_list<Import> imports) {
  if (desk.cities.empty()) return;
  const StoryInfo& story = desk.faction.story();
  std::vector<Id> styles;
  for (const Import& one : imports)
    if (desk.has(one.command)) styles.push_back(one.style);
  const auto isForeignAlly = [&](City city) {
    const Influence lord = city.influence();
    return lord && lord->CultureID != desk.faction->CultureID && isLeague2Influence(desk.faction, lord->ID);
  };
  std::vector<Id> missing = styles;
  for (City source : desk.random().randomSort(filtered(getAllCity(story, Look::mainCity), isForeignAlly)))
    for (Speciality good : getSpecialities(story, getCitySpeciality2Style(source, styles).names())) {
      desk.report(fmt::format("从【{} · {}】引进了【{} · {}】到我方的【{}】生产。", source.influence()->InfluenceName,
                              source.Name(), getStyleName(story, good), good->Name.text(),
                              beginMaking(desk, good->Name).Name()));
      removeFirst(missing, good->StyleID);
      if (missing.empty()) return;
    }
}

// Those of its trade list, or what it makes: the list is empty since it has changed hands.
std::vector<Speciality> getGoodsOnShow(City place) {
  const std::vector<Speciality> offered = getCitySpeciality2Business(place);
  return offered.empty() ? getSpecialities(place.story(), place->extra.city_speciality) : offered;
}

void adoptFrom(const Desk& desk, Look look, std::string_view kind) {
  const auto sources = filtered(desk.places, [look](City place) { return place.isMatchCityLook(look); });
  const City source = desk.random().pickCentred(sources);
  const Speciality good = desk.random().pickCentred(getGoodsOnShow(source));
  if (!good || desk.cities.empty()) return;
  desk.report(
      fmt::format("从{}引进了【{}】到【{}】生产。", kind, good->Name.text(), beginMaking(desk, good->Name).Name()));
}

// Each rich city's market gets one lot of one good.
template <class Test> void shelve(const Desk& desk, double myriads, std::string_view kind, double lot, Test isOfKind) {
  const std::vector<City> markets = desk.richerThan(myriads * 10000);
  if (markets.empty()) return;
  Stock pool, sent;
  for (const auto& [good, count] : getInfluenceResource(desk.faction))
    if (isOfKind(good)) pool.add(good, count);
  for (City city : markets) {
    if (pool.empty()) break;
    const Id good = pool.begin()->first;
    const double amount = std::min(lot, pool.count(good));
    setCityStore2Name(city, good, amount);
    pool.add(good, -amount);
    sent.add(good, amount);
  }
  useInfluenceResource2Names(desk.faction, sent);
  desk.report(fmt::format("在财富超过{}万的城市，上架【{}】类商品。", myriads, kind));
}

auto namedIn(std::string_view list) {
  return [names = split(list)](Id good) { return contains(names, good.text()); };
}

}  // namespace

void shareAbacuses(const Desk& desk) { shareOut(desk, Id("算盘")); }
void shareOxen(const Desk& desk) { shareOut(desk, Id("耕牛")); }

void improveSoil(const Desk& desk) {
  std::vector<City> cities = desk.random().randomSort(desk.cities);
  cities.resize(std::min(cities.size(), std::size_t(desk.power())));
  for (City city : cities) city.edit().extra.earth += desk.random().chance(0.5) ? 0.2 : 0.1;
  if (!cities.empty()) desk.report(fmt::format("将下辖的{}个城镇的土地肥力增加了一到两成。", cities.size()));
}

void importCrafts(const Desk& desk) {
  importFromAllies(desk, {{ministerCommand::importCrafts, goodsStyle::crafts},
                          {ministerCommand::importClothing, goodsStyle::clothing}});
}
void importFare(const Desk& desk) {
  importFromAllies(desk, {{ministerCommand::importDelicacies, goodsStyle::delicacies},
                          {ministerCommand::importDrink, goodsStyle::drink}});
}

void adoptFromMarkets(const Desk& desk) { adoptFrom(desk, Look::borderMarket, "互市"); }
void adoptFromLandmarks(const Desk& desk) { adoptFrom(desk, Look::landmark, "名胜"); }

void shelveJewels(const Desk& desk) {
  shelve(desk, 500, "珍宝", std::ceil(desk.root()),
         [&](Id good) { return getSpeciality(desk.faction.story(), good)->StyleID == goodsStyle::jewels; });
}
void shelveGroceries(const Desk& desk) { shelve(desk, 300, "盐茶糖", desk.power(), namedIn(groceries)); }
void shelveElixirs(const Desk& desk) { shelve(desk, 800, "丹药", std::ceil(desk.root()), namedIn(elixirs)); }

}  // namespace duty
