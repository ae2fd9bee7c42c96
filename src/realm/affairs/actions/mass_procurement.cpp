#include "realm/affairs/actions/mass_procurement.hpp"

#include <cmath>

#include "base/lists.hpp"
#include "realm/affairs/actions/process.hpp"
#include "realm/affairs/trade/trade_books.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/relations.hpp"
#include "realm/world/goods/codes.hpp"
#include "realm/world/goods/speciality.hpp"
#include "realm/world/goods/stocks.hpp"
#include "store/kinds.hpp"
#include "store/story.hpp"

void MassProcurement::fields(Fields& f) {
  using Self = MassProcurement;
  F(city, "city"), F(influence, "influence"), F(target_influence, "influence");
}

namespace {

constexpr Id unsoldStyles[] = {goodsStyle::weapons, goodsStyle::talent};

// In a year they spend what envoys spend on a whole market. Without an end to their money, they would pay a great city
// for the wares of ten years more than all taxes of its realm.
constexpr double purse = 5000000. / roundsPerYear;

// Returns what they paid.
double sellPart(City city, Speciality good, double stock, Influence merchants, double money) {
  Random& random = city.story().random;
  const double wanted = std::floor(stock * random.range(0.1, 0.3)), each = good->Sell * random.range(1, 2);
  const double units = std::min(wanted, std::floor(ratio(money, each)));
  if (units <= 0) return 0;
  const double price = std::ceil(each * units);
  setCitySpeciality2Name(city, good->Name, -units);
  bookSaleToVisitors(
      city,
      {.money = price, .area = city.Name(), .carrier = merchants->InfluenceName, .good = good->Name, .count = units});
  return price;
}

}  // namespace

void refreshMassProcurement(Action action) {
  StoryInfo& story = action.story();
  const auto visit = decode<MassProcurement>(action->Content);
  const City city = cityOfFaction(story, visit.city, visit.influence);
  const Influence merchants = story.influences[visit.target_influence];
  if (!city || !merchants) return;
  double total = 0;
  for (Id name : story.random.randomSort(getCitySpeciality(city).names()))
    if (const Speciality good = getSpeciality(story, name); good && !contains(unsoldStyles, good->StyleID))
      total += sellPart(city, good, getCitySpecialityCount2Name(city, name), merchants, purse - total);
  if (total <= 0) return;

  const Influence host = city.influence();
  setMoney(host, total);
  if (isInfluence2Player(host))
    setInfluenceLeagueRecord(host, merchants->ID,
                             {.r = story.round(), .t = Id("番商到访"), .m = total, .c = "采购【" + city.Name() + "】"});
}
