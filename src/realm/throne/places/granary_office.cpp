#include "realm/throne/places/granary_office.hpp"

#include "base/number_text.hpp"
#include "realm/affairs/governing/granaries.hpp"
#include "realm/throne/orders/refusals.hpp"
#include "realm/world/city/granary.hpp"
#include "store/story.hpp"

std::string getReserveText(City office) {
  const double food = office->extra.influence_food;
  return doNumber(food) + "·" + numberText(roundTo(ratio(food, getCityFoodCapacity2(office)) * 100, 2)) + "%";
}

std::string ReserveMove::title() const { return isDeposit ? "存入粮食" : "取出粮食"; }

std::string ReserveMove::whyNotNow() const {
  return firstOf({refuseIf(!city.story().date().isFstRoundOfMonth(), "【" + title() + "】只能在每月上旬执行。"),
                  refuseIf(city->extra.food_business > 0, "本旬已经执行【存入粮食】或【取出粮食】。")});
}

double ReserveMove::most() const {
  const double held = city->extra.influence_food, room = std::max(0., getCityFoodCapacity2(city) - held);
  return std::floor(isDeposit ? std::min<double>(city.influence()->Food, room) : held);
}

std::string ReserveMove::why() const { return firstOf({whyNotNow(), whyNotWithin(food, 1, most())}); }

std::string ReserveMove::apply() const {
  const double in = -settleFood(city.influence(), foodAccount::transfer, isDeposit ? -food : food, {.city = city->ID});
  CityExtra& extra = city.edit().extra;
  extra.influence_food += in;
  extra.food_business = 1;
  setCityFoodCapacityRecord(city, {.r = city.story().round(),
                                   .f = in,
                                   .t = isDeposit ? GranaryRecord::deposit : GranaryRecord::withdrawal,
                                   .rf = extra.influence_food,
                                   .rm = extra.influence_money});
  return city.Name() + "已" + title() + numberText(std::abs(in)) + "石。";
}
