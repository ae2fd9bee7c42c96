#include "realm/affairs/actions/investment.hpp"

#include "realm/affairs/actions/grants.hpp"
#include "realm/affairs/actions/process.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/city/statistics.hpp"
#include "realm/world/common/reports.hpp"
#include "store/kinds.hpp"

void Investment::fields(Fields& f) {
  using Self = Investment;
  F(city, "city"), F(influence, "influence"), F(money), F(days), F(rest), F(citys, "city");
}

namespace {

void develop(City site, City investor, double share) {
  const std::string gains = applyGrant(site, {investor.influence(), investor.Leader(), share});
  addMutingInfo(investor.influence(), {.content = investor.Name() + "投资建设" + site.Name() + "，使其" + gains,
                                       .info_type = noteTopic::investment,
                                       .point = investor.point()});  // the site lies within it
}

}  // namespace

bool isInvestable(City site) { return site.isMatchCityLook(Look::investable) && !isEmptyAttachedCity(site); }

void refreshCityInvestment(Action action) {
  const StoryInfo& story = action.story();
  const City investor = cityOfFaction(story, action->city, action->influence);
  if (!investor) return;

  auto plan = decode<Investment>(action->Content);
  const auto sites = static_cast<double>(plan.citys.size());
  const double spent =
      std::min<double>(plan.rest, sites * std::ceil(ratio(plan.money * daysPerRound, sites * plan.days)));
  const double share = ratio(spent, sites);
  if (spent > 0) {
    plan.rest -= spent;
    action.Content(encode(plan));
    investor.edit().extra.money += spent;
    setCityData2Value(investor, &CityYear::bm, spent);
  }
  for (Id id : plan.citys)
    if (const City site = story.cities[id]; isInvestable(site)) develop(site, investor, share);
}
