/*
 * Moves all the goods of a city to the richest place of the same faction in its area, for a fee of
 * one coin a piece. whyNoSellOut tells whether that can be done and should be empty before
 * setSellOutCitySpeciality is called, which tests neither target nor money itself. The transfer
 * may end in an encounter for one of the city's officials.
 */
#include "realm/goods/sell_out.hpp"

#include "base/lists.hpp"
#include "realm/city/place.hpp"
#include "realm/city/region.hpp"
#include "realm/city/residents.hpp"
#include "realm/common/ledgers.hpp"
#include "realm/errands/errands.hpp"
#include "realm/goods/stocks.hpp"
#include "realm/officer/affinity.hpp"
#include "realm/officer/codes.hpp"
#include "realm/officer/skills.hpp"
#include "store/story.hpp"

namespace {

double piecesIn(const Stock& stock) {
  return sumOf(stock, [](const auto& good) { return good.second; });
}

// The first of its officials to whom something happens, by chance; often nobody.
Hero drawOfficialForEvent(City city) {
  // Each official gets a roll of his own between 60 and 120, and the first whose sum beats it is
  // taken, so those early in the list have the better chance. With Knowledge 80 (40), a
  // friendliness difference of 30 (20), a counsellor's Intelligence of 80 (10) and MinZhong 1000
  // (10), he has 80 and passes on rolls below that.
  const Hero ruler = city.influence().Leader(), counsellor = city.influence().Counsellor();
  const double counsel = counsellor ? counsellor.Intelligence() / 8 : 0;
  for (Hero official : getCityHero2Offical(city)) {
    const double insight = official.Knowledge() / 2 + 10 * (isHaveSkill(official, heroSkill::exploration) +
                                                            isHaveSkill(official, heroSkill::divination));
    // A difference above 50 makes this negative and lowers his chance; without a ruler it counts
    // for nothing.
    const double favour = ruler ? 50 - getFriendlyDValue(ruler, official) : 0;
    const double odds = 100 * city.story().random.range(0.6, 1.2);
    if (odds < favour + insight + counsel + city->MinZhong / 100) return official;
  }
  return {};
}

}  // namespace

City getSellOutTarget(City city) {
  // Stays empty when no other place qualifies, which whyNoSellOut reports. Of equally rich places
  // the first is kept.
  City richest;
  for (City other : getCity2Area(city)) {
    if (other == city || other->InfluenceID != city->InfluenceID) continue;
    if (!isAnyLook(other, {Look::mainCity, Look::minorPlace})) continue;
    if (!richest || other->extra.money > richest->extra.money) richest = other;
  }
  return richest;
}

double getSellOutFee(City city) { return piecesIn(getCitySpeciality(city)) + piecesIn(getCityStore(city)); }

std::string whyNoSellOut(City city) {
  // The faction is tested first because the next check reads its money.
  if (!city.influence() || !getSellOutTarget(city)) return "主公，暂时没有合适地点可转移本地的特产。";
  if (city.influence()->Money < getSellOutFee(city)) return "主公，金钱不足以支付本次转移的运输费。";
  return "";
}

double setSellOutCitySpeciality(City city, City target) {
  // Taken before the loops, which empty the very stocks it is counted from.
  const double fee = getSellOutFee(city);
  // Goes through a copy, since the body changes the stock itself. The city's specialities arrive
  // in the target's store, not among its specialities.
  for (const auto& [good, count] : Stock(getCitySpeciality(city))) {
    setCityStore2Name(target, good, count);
    setCitySpeciality2Name(city, good, -count);
  }
  for (const auto& [good, count] : Stock(getCityStore(city))) {
    setCityStore2Name(target, good, count);
    setCityStore2Name(city, good, -count);
  }
  // The faction pays the fee and the city that sends the goods earns the same sum.
  settleMoney(city.influence(), moneyAccount::transfer, -fee, {.city = city->ID});
  city.edit().extra.money += fee;
  if (const Hero official = drawOfficialForEvent(city))
    activeEventAction(Errand::encounter, {official}, errandScene::goodsTransfer, false);
  return fee;
}
