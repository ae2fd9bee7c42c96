#include "realm/affairs/governing/ministers_work.hpp"

#include <fmt/format.h>

#include <cmath>

#include "base/lists.hpp"
#include "realm/affairs/actions/new_facility.hpp"
#include "realm/affairs/trade/market.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/city/production.hpp"
#include "realm/world/city/region.hpp"
#include "realm/world/city/transfer.hpp"
#include "realm/world/city/value_names.hpp"
#include "realm/world/goods/codes.hpp"
#include "realm/world/goods/lines.hpp"
#include "realm/world/goods/prices.hpp"
#include "realm/world/goods/speciality.hpp"
#include "realm/world/goods/stocks.hpp"
#include "realm/world/offices/ministers.hpp"
#include "store/story.hpp"

namespace {

// What a minister has done in a city, as he reports it after his signature; "" for nothing.
using Deed = std::string;

// ---- values

Deed raise(City city, CityValue value, std::string_view word, double amount) {
  const double before = (*city).*value;
  city.edit().*value += std::ceil(amount);
  const double gain = (*city).*value - before;
  return gain > 0 ? fmt::format("使{}的{}增加{}。", city.Name(), word, gain) : "";
}

Deed raiseWalls(City city, double power) { return raise(city, &CityRow::ChengFang, "城防值", power); }
Deed raiseLivelihood(City city, double power) { return raise(city, &CityRow::MinSheng, "民生", power); }
Deed raiseLoyalty(City city, double power) { return raise(city, &CityRow::MinZhong, "民忠", power); }
Deed raiseMedicine(City city, double power) { return raise(city, &CityRow::YiXue, "医学文明", getMathSQRT(power)); }

Deed settlePeople(City city, double power) {
  const double before = city->People;
  city.People(before + std::ceil(power * city.story().random.range(0.5, 1.5)));
  return city->People > before ? fmt::format("使{}的人口增加{}。", city.Name(), city->People - before) : "";
}

Deed tendLandmark(City site, double power) {
  const CityValueName drawn = site.story().random.pick(getGovernanceNames());
  return raise(site, drawn.value, std::string(drawn.label) + "值", power);
}

// ---- goods

Deed boost(City city, double power, Id style, std::string_view what) {
  const double rate = getMathSQRT(power) * 0.005;
  double total = 0;
  for (const auto& [good, count] : getCitySpeciality2Style(city, {style}))
    total += growStock(city, good, std::ceil(count * rate));
  return total > 0 ? fmt::format("让【{}】{}总共增加了{}件。", city.Name(), what, total) : "";
}

Deed boostArms(City city, double power) { return boost(city, power, goodsStyle::weapons, "各种武器"); }

template <const Id& style> Deed boostStyle(City city, double power) {
  const std::string& name = city.story().reference.city_speciality_style[style].Name;
  return boost(city, power, style, "各种" + name + "生产");
}

Deed clearGlut(City city, double) {
  constexpr double glutRatio = 10;
  if (isAnyLook(city, {Look::town, Look::village})) return "";
  const double produceValue = getCityProduceValue(city);
  bool hasMoved = false;
  for (const auto& [good, count] : Stock(getCityStore(city))) {
    const double half = std::floor(count / 2);
    if (half <= 0 || !(getSpecialitySell2Standard2(city, good, count, produceValue) > glutRatio)) continue;
    setCityStore2Name(city, good, -half);
    setCitySpeciality2Name(city, good, half);
    hasMoved = true;
  }
  return hasMoved ? "将" + city.Name() + "的【积压】商品的一半移回本地官仓，以稳定物价。" : "";
}

Deed supply(City city, std::string_view kind) {
  return stockMarket(city) ? fmt::format("将{}{}的市场上安排了商品。", kind, city.Name()) : "";
}

Deed supplyTown(City city, double) { return supply(city, "城镇"); }
// Villagers buy nothing, but the trading house takes it off their hands.
Deed supplyVillage(City city, double) { return getTownsBuyer(city) ? supply(city, "村落") : ""; }
Deed supplyPort(City city, double) { return supply(city, "港口"); }
Deed supplyPass(City city, double) { return supply(city, "关口"); }

std::vector<Id> getOverflowingGoods(City city) {
  return filtered(getCitySpeciality(city).names(), [&](Id name) {
    if (getRoomInStock(city, name) > 0) return false;
    const Speciality good = getSpeciality(city.story(), name);
    return good && good->StyleID != goodsStyle::weapons;
  });
}

Deed releaseOverflow(City city, double) {
  constexpr double lot = 1000;
  const std::vector<Id> goods = getOverflowingGoods(city);
  for (Id good : goods) {
    setCitySpeciality2Name(city, good, -lot);
    setCityStore2Name(city, good, lot);
  }
  return goods.empty() ? "" : "将" + city.Name() + "有库存超过极限的非武器商品，拨出1000份上架到本地市场。";
}

Deed offerOverflow(City city, double) {
  const std::vector<Id> goods = getOverflowingGoods(city);
  for (Id good : goods) setNewSpeciality2Business(city, good);
  return goods.empty() ? "" : "将" + city.Name() + "有库存超过极限的非武器商品，设置为可以销售。";
}

// ---- money

constexpr double myriad = 10000;

// `wealth` counts in myriads. Towns and villages never grow rich, as they hand on all they hold each month, just after
// the minister has looked: he takes whatever he finds.
template <int wealth, int perPower> Deed leadRichToCapital(City place, double power) {
  const City capital = getCapital2Area(place);
  if (place->extra.money <= wealth * myriad || capital == place || capital->InfluenceID != place->InfluenceID)
    return "";
  if (transfer(place.edit().extra.money, capital.edit().extra.money, std::floor(getMathSQRT(power) * perPower)) <= 0)
    return "";
  const std::string who = wealth > 0 ? fmt::format("财富超过{}万的", wealth) : "";
  return fmt::format("将{}的{}城镇富人，引导到区域主城消费。", place.Name(), who);
}

Deed leadRichToCountry(City capital, double power) {
  if (capital->extra.money <= 1000 * myriad || !isCapital2Area(capital)) return "";
  const std::vector<City> places = filtered(getCity2Area(capital), [&](City place) {
    return place->InfluenceID == capital->InfluenceID &&
           (isFoundedCity(place) || isAnyLook(place, {Look::town, Look::village, Look::pass, Look::port}));
  });
  const double sum = std::min<double>(capital->extra.money, std::floor(power * myriad));
  const double share = std::floor(ratio(sum, static_cast<double>(places.size())));
  if (share <= 0) return "";
  for (City place : places) transfer(capital.edit().extra.money, place.edit().extra.money, share);
  return "将" + capital.Name() + "的财富超过1000万的主城富人，引导到区域内的村镇港关消费。";
}

template <Deed (*carryOut)(City, double)> Deed inNewCity(City city, double power) {
  return isFoundedCity(city) ? carryOut(city, power) : "";
}

// ---- the timetable

bool early(Date date) { return date.isFstRoundOfMonth(); }
bool mid(Date date) { return date.isSecRoundOfMonth(); }
bool late(Date date) { return date.isThirdRoundOfMonth(); }
bool seasonal(Date date) { return date.isFstRoundOfSeason(); }
bool midEven(Date date) { return mid(date) && date.month() % 2 == 0; }
bool midOdd(Date date) { return mid(date) && date.month() % 2 == 1; }

namespace command = ministerCommand;

struct Duty {
  MinisterCommand command;
  bool (*isDue)(Date);
  std::optional<Look> where;  // none: in every place
  Deed (*carryOut)(City, double power);
};

// clang-format off
constexpr Duty duties[] = {
    {command::repairWalls,        early,    Look::mainCity,    raiseWalls},
    {command::forgeArms,          late,     {},                boostArms},
    {command::raiseLivelihood,    early,    Look::mainCity,    raiseLivelihood},
    {command::attractSettlers,    mid,      Look::mainCity,    settlePeople},
    {command::calmPeople,         late,     Look::mainCity,    raiseLoyalty},
    {command::foundClinics,       seasonal, Look::mainCity,    raiseMedicine},
    {command::fosterPainting,     late,     {},                boostStyle<goodsStyle::paintings>},
    {command::tendLandmarks,      seasonal, Look::landmark,    tendLandmark},
    {command::moreOre,            early,    {},                boostStyle<goodsStyle::ore>},
    {command::moreCrafts,         early,    {},                boostStyle<goodsStyle::crafts>},
    {command::moreClothing,       early,    {},                boostStyle<goodsStyle::clothing>},
    {command::moreJewels,         early,    {},                boostStyle<goodsStyle::jewels>},
    {command::moreWeapons,        early,    {},                boostStyle<goodsStyle::weapons>},
    {command::moreElixirs,        early,    {},                boostStyle<goodsStyle::medicine>},
    {command::moreStaples,        mid,      {},                boostStyle<goodsStyle::staples>},
    {command::moreIncense,        mid,      {},                boostStyle<goodsStyle::incense>},
    {command::moreDelicacies,     mid,      {},                boostStyle<goodsStyle::delicacies>},
    {command::moreDrink,          mid,      {},                boostStyle<goodsStyle::drink>},
    {command::clearGlut,          seasonal, Look::mainCity,    clearGlut},
    {command::supplyTowns,        midEven,  Look::plainCity,   inNewCity<supplyTown>},
    {command::supplyVillages,     midEven,  Look::village,     supplyVillage},
    {command::supplyPorts,        midEven,  Look::port,        supplyPort},
    {command::supplyPasses,       midEven,  Look::pass,        supplyPass},
    {command::offerOverflow,      midOdd,   Look::mainCity,    offerOverflow},
    {command::releaseOverflow,    midOdd,   Look::mainCity,    releaseOverflow},  // after which no store is full
    {command::drawFromTowns,      mid,      Look::town,        leadRichToCapital<0, 10000>},
    {command::drawFromTowns,      mid,      Look::plainCity,   inNewCity<leadRichToCapital<600, 10000>>},
    {command::drawFromVillages,   mid,      Look::village,     leadRichToCapital<0, 6000>},
    {command::drawFromPorts,      mid,      Look::port,        leadRichToCapital<500, 8000>},
    {command::spreadFromCapitals, late,     {},                leadRichToCountry}};
// clang-format on

}  // namespace

void refreshInfluenceAssistantEffect(City city) {
  if (!isCity2Player(city)) return;
  const Influence faction = city.influence();
  const Date date = city.story().date();
  for (const Duty& duty : duties) {
    if (!duty.isDue(date) || (duty.where && !city.isMatchCityLook(*duty.where))) continue;
    const auto minister = getActingMinister(faction, duty.command);
    if (!minister) continue;
    if (const Deed deed = duty.carryOut(city, minister->power); !deed.empty()) minister->report(deed);
  }
}
