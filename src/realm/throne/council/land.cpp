#include "realm/throne/council/land.hpp"

#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "realm/affairs/actions/field_contracts.hpp"
#include "realm/world/city/attached.hpp"
#include "realm/world/city/harvest.hpp"
#include "realm/world/city/households.hpp"
#include "realm/world/common/action_styles.hpp"
#include "realm/world/common/ledgers.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/officer/codes.hpp"
#include "realm/world/officer/officials.hpp"
#include "store/actions.hpp"
#include "store/story.hpp"

namespace {

constexpr double contractDays = 360;

double getReclaimableLand(City place) {
  constexpr double mostLand = 8000000, helpOfHerbalists = 30000;
  constexpr Id infirmary = "L113"_id, herbGarden = "L138"_id;
  if (place->Area >= mostLand) return 0;
  const bool hasHerbalists = std::ranges::any_of(getAttachedCity(place), [&](City building) {
    return building->InfluenceID == place->InfluenceID && isOneOf(building->LookID, {infirmary, herbGarden});
  });
  return std::ceil(std::sqrt(mostLand - place->Area)) + (hasHerbalists ? helpOfHerbalists : 0);
}

// The faction's main cities that no running contract of that style names, whoever has made it.
std::vector<City> getCitiesWithout(Influence faction, Id style) {
  std::vector<City> cities = getInfluenceCity(faction, Look::mainCity);
  for (Action running : getAction2Style(faction.story(), style)) {
    const auto contract = decode<FieldContract>(running->Content);
    std::erase_if(cities, [&](City city) { return contract.citys.find(city->ID) != nullptr; });
  }
  return cities;
}

auto signContract(Influence faction, Id style, Mark CityExtra::*fields) {
  return [=](const MeasureEntries& chosen) {
    FieldContract contract{.influence = faction->ID};
    for (const MeasureEntry& entry : chosen) {
      contract.citys[entry.city->ID] = {entry.heads, entry.area, entry.money};
      contract.money += entry.money;
      entry.city.edit().extra.*fields = entry.area;
    }
    addAction(faction.story(), style, contractDays, encode(contract));
  };
}

double getHarvestOf(City city, double fieldsSold) {
  CityRow changed = *city;
  changed.extra.private_fields += fieldsSold;
  return getCityPerFoodWithoutTax(City(&changed));
}

double getFieldsForSale(City city) {
  const double officers = getHouseHold2Offical(city), rich = city->extra.household_big;
  if (officers <= 0 && rich <= 0) return 0;
  const double wanted = officers * 1000 + rich * 300 + city.household() * 50 - city->extra.private_fields;
  return std::floor(std::max(0.0, std::min(getOfficalField(city), wanted)));
}

}  // namespace

CouncilMeasure draftReclamation(Influence faction) {
  CouncilMeasure measure{.name = "开垦荒地",
                         .title = "组织开垦荒地",
                         .none = "暂无合适的措施。本操作，是由府郡主城发起，组织全府郡开垦农田。",
                         .lacks = "须据郡治，太守得闲",
                         .question = {"将花费库金{money}，在{first}开垦荒地，请问是否执行？",
                                      "将花费库金{money}，在{first}等{count}个府郡开垦荒地，请问是否执行？"},
                         .result = {"已提高{first}的耕地面积。", "已提高{first}等{count}个府郡的耕地面积。"}};
  for (const AreaDrive& drive : getAreaDrives(faction)) {
    const auto reclaim = [drive] {
      markUsed(drive.capital.Leader());
      for (City place : drive.places) {
        place.edit().Area += getReclaimableLand(place);
        learnByDoing(place.Leader(), {heroSkill::breach});
      }
    };
    measure.entries.push_back(
        {.name = fmt::format("向【{}】拨款{}，以加大此府郡的耕地面积", drive.name, numberText(drive.cost)),
         .subject = drive.name,
         .gain = "耕地 +" + doNumber(sumOf(drive.places, getReclaimableLand)) + "亩",
         .money = drive.cost,
         .city = drive.capital,
         .hero = drive.capital.Leader(),
         .effect = reclaim});
  }
  return measure;
}

CouncilMeasure draftFieldLease(Influence faction) {
  constexpr double landATenant = 30;
  CouncilMeasure measure{
      .name = "出租官田",
      .title = "向佃农出租农田，租期一年",
      .none = "暂无合适的措施。本操作，是向佃户数大于300的城市，出租官田。",
      .lacks = "各城没有待租的佃户",
      .question = {"将总共{area}亩官田出租给{heads}户佃农，获得总租金{money}，为期一年，请问是否执行？"},
      .result = {"已将{area}亩官田出租给{heads}户佃农，将会获得总租金{money}，为期一年。"},
      .payment = CouncilMeasure::ownWay,
      .finish = signContract(faction, actionStyle::leasedFields, &CityExtra::hire_fields)};
  for (City city : getCitiesWithout(faction, actionStyle::leasedFields)) {
    const double tenants = city->extra.household_farm, area = tenants * landATenant;
    if (tenants <= 0) continue;
    const double rent = std::ceil(area / faction->FoodPrice);
    measure.entries.push_back(
        {.name = fmt::format("向【{}】的{}户佃农出租农田{}亩，年总租金为{}，租期一年", city.Name(), numberText(tenants),
                             numberText(area), numberText(rent)),
         .money = rent,
         .city = city,
         .area = area,
         .heads = tenants});
  }
  return measure;
}

CouncilMeasure draftFieldSale(Influence faction) {
  CouncilMeasure measure{.name = "出售官田",
                         .title = "向本城的富农中农，永久出售田地",
                         .none = "暂无合适的措施。本操作，是城内有富农中农的话，向他们永久出售田地。",
                         .lacks = "没有富户买得起官田",
                         .question = {"将总共{area}亩官田永久出售给本城富农中农，获得收入{money}，"
                                      "粮产从此减少{harvest}石，请问是否执行？"},
                         .result = {"已将{area}亩官田永久出售给本城富农中农，获得收入{money}。"},
                         .payment = CouncilMeasure::ownWay};
  for (City city : getInfluenceCity(faction, Look::mainCity)) {
    const double area = getFieldsForSale(city);
    const double worth = city->extra.earth + city->NongYe * 0.001 + city->NongGeng * 0.001;
    const double price = std::ceil(worth * area / std::sqrt(faction->FoodPrice));
    if (area <= 0 || city->extra.money < price) continue;
    const double harvest = std::max(0.0, getHarvestOf(city, 0) - getHarvestOf(city, area));
    const auto sell = [=, name = measure.name] {
      city.edit().extra.private_fields += area;
      city.edit().extra.money -= price;
      settleMoney(faction, moneyAccount::influenceSacrifice, price, {.name = name});
    };
    measure.entries.push_back({.name = fmt::format("【{}】的富农和中农，想以{}的价格，购入田地{}亩", city.Name(),
                                                   numberText(price), numberText(area)),
                               .gain = "粮产 －" + doNumber(harvest),
                               .money = price,
                               .city = city,
                               .area = area,
                               .harvest = harvest,
                               .effect = sell});
  }
  return measure;
}

CouncilMeasure draftHiredFarmers(Influence faction) {
  constexpr double leastHouseholds = 30000, landAHand = 10;
  CouncilMeasure measure{
      .name = "雇农耕作",
      .title = "招募城市中的自耕农和佃农，耕作官田，官家拿走所有收成，雇农获得工钱",
      .none = "暂无合适的措施。本操作，是城内有自耕农和佃农的话，雇佣他们耕作官田。",
      .lacks = "须有三万户而未雇农",
      .question = {"将招募雇佣{heads}名农民，全年耕作官田{area}亩，总工钱为库金{money}，请问是否执行？"},
      .result = {"已招募雇佣{heads}名农民，全年耕作官田{area}亩，总工钱为库金{money}，为期一年。"},
      .finish = signContract(faction, actionStyle::hiredFarmers, &CityExtra::employ_fields)};
  for (City city : getCitiesWithout(faction, actionStyle::hiredFarmers)) {
    if (city.household() <= leastHouseholds) continue;
    const double hands = city.household() * 0.01 + city->extra.household_farm;
    const double farmers = std::ceil(hands), area = std::ceil(hands * landAHand);
    const double wages = std::ceil(hands * landAHand / faction->FoodPrice);
    measure.entries.push_back(
        {.name = fmt::format("向【{}】招募{}名农民，耕作本城的{}亩官田，年工钱为库金{}，为期一年", city.Name(),
                             numberText(farmers), numberText(area), numberText(wages)),
         .money = wages,
         .city = city,
         .area = area,
         .heads = farmers});
  }
  return measure;
}

CouncilMeasure draftVagrantCensus(Influence faction) {
  constexpr double usualDensity = 0.1;
  CouncilMeasure measure{
      .name = "清点流民",
      .title = "在面积过大的城市中，寻找流民，纳为民户",
      .none = "暂无合适的措施。如果城市面积为人口的10倍，可展开寻找流民纳为民户的工作。",
      .lacks = "须地广人稀，太守得闲",
      .question = {"将花费库金{money}，在{first}城里清点民户发现流民，请问是否执行？",
                   "将花费库金{money}，在{first}等{count}城里清点民户发现流民，请问是否执行？"},
      .result = {"已完成对{first}的清点民户和收编流民。", "已完成对{first}等{count}城市的清点民户和收编流民。"}};
  for (City city : getInfluenceCity(faction, Look::mainCity)) {
    const double density = city->People / city->Area;
    if (!getIdleGovernor(city) || density >= usualDensity) continue;
    const double found = std::ceil(std::sqrt(usualDensity - density) * std::sqrt(city->People));
    const double cost = std::ceil(std::sqrt(city->Area));
    const auto count = [city, found] {
      city.People(city->People + found);
      markUsed(city.Leader());
    };
    measure.entries.push_back({.name = fmt::format("【{}】占地广阔，但人烟稀少，若花库金{}派人清点民户，必会发现流民",
                                                   city.Name(), numberText(cost)),
                               .subject = city.Name(),
                               .gain = "人口 +" + numberText(found),
                               .money = cost,
                               .city = city,
                               .hero = city.Leader(),
                               .effect = count});
  }
  return measure;
}
