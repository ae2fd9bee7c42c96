#include "realm/throne/city/demolition.hpp"

#include "base/number_text.hpp"
#include "base/text.hpp"
#include "realm/affairs/governing/founding.hpp"
#include "realm/affairs/governing/plots.hpp"
#include "realm/throne/orders/refusals.hpp"
#include "realm/world/city/attached.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/goods/stocks.hpp"
#include "store/story.hpp"

namespace {

void removeInnerBuildings(City building) {
  for (City inner : getUpperCity(building)) {
    setCityDestory(inner);
    removeInnerBuildings(inner);
  }
}

// The reserve of a granary office is its faction's own, and does not go down with the walls.
void returnReserve(City office, std::vector<std::string>& regained) {
  CityExtra& extra = office.edit().extra;
  const LedgerItem item{.city = office->BuildingID, .note = office.Name()};
  const double food = settleFood(office.influence(), foodAccount::transfer, extra.influence_food, item);
  const double money = settleMoney(office.influence(), moneyAccount::transfer, extra.influence_money, item);
  extra.influence_food = 0;
  extra.influence_money = 0;
  if (food > 0) regained.push_back("粮食" + numberText(food) + "石");
  if (money > 0) regained.push_back("金钱" + numberText(money) + "两");
}

}  // namespace

std::string BuildingDemolition::question() const { return "主公，是否执行拆除" + city.Name() + "？"; }

std::string BuildingDemolition::why() const {
  constexpr int firstOfBuildings = 100;
  return refuseIf(!city->LookID->text().starts_with('L') || city->LookID->number() < firstOfBuildings,
                  "主公，此类建筑尚不能拆除。");
}

std::string BuildingDemolition::apply() const {
  const std::string done = "主公，" + city.Name() + "已被拆除。";
  std::vector<std::string> regained;
  if (const City parent = isAttachedCity(city))
    for (const auto& [good, count] : lookOf(city).Content.condition.resource) {
      const double half = std::floor(count * 0.5);
      setCitySpeciality2Name(parent, good, half);
      if (count > 0) regained.push_back(good.text() + numberText(half) + "份");
    }
  if (city.isMatchCityLook(Look::granaryOffice)) returnReserve(city, regained);
  const bool goesWhole = city->extra.delete_enabled > 0;  // or each building raised without a plot would leave one
  if (goesWhole || !city.isMatchCityLook(Look::examinationHall)) removeInnerBuildings(city);
  if (goesWhole) setCityDestory(city);
  else clearCity2Attached(city);
  return regained.empty() ? done : done + "回收资源：" + join(regained, "、");
}
