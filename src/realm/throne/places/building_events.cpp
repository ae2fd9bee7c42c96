#include "realm/throne/places/building_events.hpp"

#include "base/number_text.hpp"
#include "base/text.hpp"
#include "realm/world/city/attached.hpp"
#include "realm/world/city/building_style.hpp"
#include "realm/world/city/value_names.hpp"
#include "realm/world/faction/resources.hpp"
#include "realm/world/goods/lines.hpp"
#include "realm/world/goods/stocks.hpp"
#include "store/kinds.hpp"
#include "store/story.hpp"

namespace {

struct EventTerms {
  Id scene, event;
  double money_cost = 0, food_cost = 0;
  Stock resource_cost;
  std::string dialog;

  static void fields(Fields& f) {
    using Self = EventTerms;
    F(scene), F(event), F(money_cost), F(food_cost), F(resource_cost), F(dialog);
  }
};

using Figures = std::vector<std::pair<std::string, double>>;

struct EventGains : Extra {
  std::string dialog;
  double money_add = 0, food_add = 0, worker_add = 0, people_add = 0, area_add = 0;
  std::vector<Id> speciality_add;
  Stock resource_add;

  static void fields(Fields& f) {
    using Self = EventGains;
    F(dialog), F(money_add), F(food_add), F(worker_add), F(people_add), F(area_add), F(speciality_add), F(resource_add);
  }
};

bool canPay(Influence faction, const EventTerms& terms) {
  return faction->Money >= terms.money_cost && faction->Food >= terms.food_cost &&
         !getLackingResource(faction, terms.resource_cost);
}

// Each value of culture has a key of its own: "junshi_add".
Figures addCulture(City city, const Json& effect) {
  Figures added;
  readJson(effect.text, [&](JsonIn keys) {
    for (std::size_t i = 0; i < keys.size(); ++i)
      for (const CityValueName& culture : getCultureNames())
        if (keys.name(i) == std::string(culture.name) + "_add") {
          city.edit().*culture.value += keys[i].asNumber();
          added.emplace_back(culture.label, keys[i].asNumber());
        }
  });
  return added;
}

// "（粮食＋70，农耕＋2）"
std::string describeGains(const EventGains& gains, const Figures& culture) {
  Figures all{{"金钱", gains.money_add},
              {"粮食", gains.food_add},
              {"工匠", gains.worker_add},
              {"人口", gains.people_add},
              {"田地", gains.area_add}};
  for (const auto& [good, count] : gains.resource_add) all.emplace_back(good.text(), count);
  all.insert(all.end(), culture.begin(), culture.end());
  std::vector<std::string> words;
  for (const auto& [name, gain] : all)
    if (gain > 0) words.push_back(name + "＋" + numberText(gain));
  return words.empty() ? "" : "（" + join(words, "，") + "）";
}

}  // namespace

const BuildingEventRow* getBuildingEvent(City building) {
  const City city = isAttachedCity(building);
  const BuildingStyle* style = getCityBuildingStyle2Type(building);
  if (!city || !style || isBuildingEventSpent(building)) return nullptr;
  const auto fitting = building.story().reference.city_building_events.where([&](const BuildingEventRow& event) {
    const auto terms = decode<EventTerms>(event.Condition);
    return terms.scene == style->code && terms.event == city->EventID;
  });
  if (fitting.empty()) return nullptr;
  // Another one each round, and not the same in every workshop.
  const int turn = building.story().round() + building->ID.number() + building->LookID->number();
  const BuildingEventRow* event = fitting[static_cast<std::size_t>(turn) % fitting.size()];
  return canPay(building.influence(), decode<EventTerms>(event->Condition)) ? event : nullptr;
}

std::string getBuildingEventWords(const BuildingEventRow& event) { return decode<EventTerms>(event.Condition).dialog; }

Price getBuildingEventPrice(const BuildingEventRow& event) {
  const auto terms = decode<EventTerms>(event.Condition);
  return {.money = terms.money_cost, .food = terms.food_cost, .goods = terms.resource_cost};
}

void spendBuildingEvent(City building) { building.edit().extra.recruit_soldier = 1; }
bool isBuildingEventSpent(City building) { return building->extra.recruit_soldier > 0; }

news::Event activeEvent(City building, const BuildingEventRow& event) {
  const Influence faction = building.influence();
  const City city = isAttachedCity(building);
  const Price price = getBuildingEventPrice(event);
  const auto gains = decode<EventGains>(event.Effect);
  const LedgerItem item{.name = event.EventTitle};
  settleMoney(faction, moneyAccount::event, -price.money, item);
  settleFood(faction, foodAccount::event, -price.food, item);
  useInfluenceResource2Names(faction, price.goods);
  settleMoney(faction, moneyAccount::event, gains.money_add, item);
  settleFood(faction, foodAccount::event, gains.food_add, item);

  building.People(building->People + gains.worker_add);
  for (Id good : gains.speciality_add) setNewSpeciality2City(building, good);
  receiveGoods(city, gains.resource_add);
  city.People(city->People + gains.people_add);
  city.edit().Area += gains.area_add;
  const Figures culture = addCulture(city, event.Effect);
  return {
      .title = event.EventTitle, .content = gains.dialog + describeGains(gains, culture), .image = event.EventImage};
}
