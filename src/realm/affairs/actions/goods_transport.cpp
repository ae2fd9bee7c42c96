#include "realm/affairs/actions/goods_transport.hpp"

#include <algorithm>
#include <cmath>

#include "realm/affairs/actions/process.hpp"
#include "realm/world/city/level.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/city/transfer.hpp"
#include "realm/world/common/ledgers.hpp"
#include "realm/world/common/reports.hpp"
#include "realm/world/goods/stocks.hpp"
#include "store/kinds.hpp"
#include "store/story.hpp"

void TransportPlan::fields(Fields& f) {
  using Self = TransportPlan;
  F(from, "city"), F(target, "city"), F(influence, "influence"), F(speciality), F(weight), F(days), F(times), F(money);
}

void Shipment::fields(Fields& f) {
  using Self = Shipment;
  F(from, "city"), F(target, "city"), F(influence, "influence"), F(speciality);
}

void Escort::fields(Fields& f) {
  using Self = Escort;
  F(city, "city"), F(influence, "influence"), F(look, "city_look"), F(speciality);
}

namespace {

Stock load(City city, const Stock& wanted) {
  Stock cargo;
  for (const auto& [good, count] : wanted) {
    const double loaded = std::max(0.0, std::min(std::trunc(count), getCitySpecialityCount2Name(city, good)));
    setCitySpeciality2Name(city, good, -loaded);
    cargo[good] = loaded;
  }
  return cargo;
}

void unload(City city, Stock cargo) {
  if (isCity2Player(city))
    for (const auto& [good, needed] : Stock(getNeed(city))) {
      const double used = std::max(0.0, std::min(needed, cargo.count(good)));
      setNeed(city, good, -used);
      cargo.add(good, -used);
    }
  receiveGoods(city, cargo);
}

std::string whyNothingLeaves(const TransportPlan& plan, City from, City target) {
  if (!from || !target) return "两地不再同属我方";
  return from.influence()->Money < plan.money ? "金钱不足以付运费" : "";
}

}  // namespace

void refreshCityTransport(Action action) {
  StoryInfo& story = action.story();
  const auto plan = decode<TransportPlan>(action->Content);
  const Influence faction = story.influences[plan.influence];
  const City from = cityOfFaction(story, plan.from, plan.influence);
  const City target = cityOfFaction(story, plan.target, plan.influence);
  if (!faction || plan.weight <= 0 || plan.days <= 0 || plan.speciality.empty()) return;
  if (const std::string why = whyNothingLeaves(plan, from, target); !why.empty())
    return addFactionInfo(faction, {story.cities[plan.from].Name() + "到" + story.cities[plan.target].Name() +
                                        "的商品运输停了：" + why + "。",
                                    noteTopic::transport, story.cities[plan.from].point()});

  const Shipment shipment{plan.from, plan.target, plan.influence, load(from, plan.speciality)};
  addAction(story, actionStyle::shipment, plan.days, encode(shipment));
  from.edit().extra.money -=
      settleMoney(faction, moneyAccount::transfer, -plan.money, {.city = from->ID, .note = "运费"});
  runAgain(action, plan.times);
}

void refreshCityTransportAction(Action action) {
  const auto shipment = decode<Shipment>(action->Content);
  const City from = action.story().cities[shipment.from];
  const City target = getReceiver(action.story(), shipment.target, shipment.influence, "商品");
  if (!from || !target || shipment.speciality.empty()) return;
  unload(target, shipment.speciality);
  addFactionInfo(target.influence(),
                 {"从" + from.Name() + "运输的商品已到" + target.Name() + "。", noteTopic::transport, target.point()});
}

void refreshInfluenceBusinessEscort(Action action) {
  const auto escort = decode<Escort>(action->Content);
  if (const City city = getReceiver(action.story(), escort.city, escort.influence, "商品"))
    receiveGoods(city, escort.speciality);
}
