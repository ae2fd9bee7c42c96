// The edicts that bring in money: release from service, and the great fair.
#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "realm/affairs/actions/edicts.hpp"
#include "realm/throne/decrees/catalogue.hpp"
#include "realm/world/city/households.hpp"
#include "realm/world/city/palace.hpp"
#include "realm/world/city/production.hpp"
#include "realm/world/city/statistics.hpp"
#include "realm/world/common/action_styles.hpp"
#include "realm/world/common/ledgers.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/goods/lines.hpp"
#include "realm/world/goods/prices.hpp"
#include "realm/world/goods/stocks.hpp"
#include "store/actions.hpp"

namespace {

constexpr double heavyService = .03, exemptionFee = 5;
constexpr double fairWares = 1000000;  // all that the richest city stores is worth some ten times as much
constexpr double fairDays = 90, costOfAGuest = 100, glut = 4;

// The conscripts whose families can pay.
double countExempt(City city, double share) {
  const double wealthy = 2 * getHouseHold2Offical(city) + city.household() / 2 + city->extra.household_big;
  const double conscripts = city->NormalSoldier;
  return std::floor(std::min(conscripts, conscripts * wealthy / std::max<double>(1, city->People)) * share);
}

Enactment sellExemptions(const Motion& motion) {
  double total = 0;
  for (City city : getEdictCities(motion)) {
    const double men = countExempt(city, motion.pick(edictChoice::time).value);
    city.edit().NormalSoldier -= men;
    city.People(city->People + men);
    total += men;
  }
  settleMoney(motion.faction(), moneyAccount::influenceSacrifice, exemptionFee * total, {.name = "因《募役诏》收入"});
  return {.notice = "臣，已安排" + edictTargetNames(motion) + "共" + numberText(total) + "人退役并收取金钱" +
                    numberText(exemptionFee * total) + "两。"};
}

std::vector<City> getFairGuests(const Motion& motion) {
  return filtered(getInfluenceCity(motion.faction(), Look::mainCity),
                  [&](City city) { return city != motion.city(edictChoice::area) && city.Leader(); });
}
double receptionCost(const Motion& motion) { return costOfAGuest * static_cast<double>(getFairGuests(motion).size()); }

// Gives the profit.
double supplyGuest(City fair, City guest) {
  const double produce = getCityProduceValue2(guest);
  double profit = 0;
  for (Speciality good : getCitySpeciality2Business(fair)) {
    const double share = fair.story().random.range(.1, .2);
    const double count =
        std::min(std::ceil(guest->People / 1000), std::ceil(getCitySpecialityCount2Name(fair, good->Name) * share));
    if (count <= 0) continue;
    if (getSpecialitySell2Standard2(fair, good->Name, getCityStoreCount2Name(fair, good->Name), produce) > glut)
      continue;
    setCitySpeciality2Name(fair, good->Name, -count);
    setCityStore2Name(guest, good->Name, count);
    profit += std::ceil((getSpecialitySellPriceByStore(guest, good->Name) - good->Buy) * count);
  }
  return profit;
}

Enactment holdFair(const Motion& motion) {
  const City fair = motion.city(edictChoice::area);
  addAction(motion.story(), actionStyle::greatMarketEdict, fairDays,
            encode(CityEdict{motion.faction()->ID, {fair->ID}}));
  const double profit = sumOf(getFairGuests(motion), [&](City guest) { return supplyGuest(fair, guest); });
  if (profit > 0) setCityData2Value(fair, &CityYear::fu, profit);
  const double cost = receptionCost(motion);
  settleMoney(motion.faction(), moneyAccount::influenceSacrifice, -cost, {.name = "因《大市诏》支出"});
  getPalace(motion.sitting.city).edit().extra.money += cost;
  return {};
}

}  // namespace

Decree exemptionEdict() {
  const auto burdened = [](City city) -> std::optional<DecreeOffer> {
    if (city->NormalSoldier / std::max<double>(1, city->People) <= heavyService) return {};
    const double exempt = countExempt(city, 1);
    return DecreeOffer{.order = exempt,
                       .note = "兵役：" + doNumber(city->NormalSoldier) + "·可退役：" + doNumber(exempt)};
  };
  return {
      .about = "许兵役繁重之城的富民输钱代役",
      .choices = {edictCities(burdened),
                  edictTerm(
                      {{.2, "单次·执行两成"}, {.5, "单次·执行五成"}, {.8, "单次·执行八成"}, {1, "单次·执行全部"}})},
      .question =
          [](const Motion& m) {
            const std::vector<City> cities = getEdictCities(m);
            const double men =
                sumOf(cities, [&](City city) { return countExempt(city, m.pick(edictChoice::time).value); });
            return "主公，有" + std::to_string(cities.size()) + "座城池，共" + numberText(men) + "人申请以" +
                   doNumber(exemptionFee * men, "两") + "免役钱，退出兵役徭役，请问是否执行？";
          },
      .memorial =
          [](const Motion& m) {
            return "陛下，" + firstEdictTarget(m) +
                   "诸地商贾辐辏，富甲天下。城中富民恳请陛下颁《募役诏》，许以输钱代役，使民得专务本业，以增市井之利。";
          },
      .reply = fixedWords("准奏。许民各从其愿，而朝廷工役不辍，此乃两全之策！"),
      .apply = sellExemptions};
}

Decree greatFairEdict() {
  const auto rich = [](City city) -> std::optional<DecreeOffer> {
    const double wares = getCitySpecialityValue2Business(city);
    if (wares <= fairWares) return {};
    return DecreeOffer{.order = wares, .note = doNumber(wares, "两")};
  };
  return {.about = "在可售商品价值过百万的城池开大市，货通治下各城",
          .choices = {edictCities(rich, DecreeChoice::one), fixedChoice("时长", "三个月")},
          .why =
              [](const Motion& m) {
                return m.faction()->Money < receptionCost(m) ? "金钱不足。（需" + numberText(receptionCost(m)) + "两）"
                                                             : "";
              },
          .question =
              [](const Motion& m) {
                const std::string fair = namedIn(m, edictChoice::area);
                return "主公，在" + fair + "开大市，邀请治下" + std::to_string(getFairGuests(m).size()) +
                       "个太守前来，接待费用为" + doNumber(receptionCost(m), "两") + "，将" + fair +
                       "官仓可售商品运往各地市场销售，请问是否执行？";
              },
          .memorial =
              [](const Motion& m) {
                const std::string fair = firstEdictTarget(m);
                return "陛下，" + fair + "物产殷阜，府库充盈。臣请陛下颁《大市诏》，于城中举办博览会，召天下太守齐聚" +
                       fair + "采办货物，以三月为期，庶几通有无、兴商利。";
              },
          .reply = fixedWords("甚好！即刻施行，勿得延误！届期朕当临幸观摩。"),
          .apply = holdFair};
}
