#include "realm/throne/steward/ministers_round.hpp"

#include <fmt/format.h>

#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "realm/throne/steward/duties.hpp"
#include "realm/world/common/ledgers.hpp"
#include "realm/world/faction/faction.hpp"
#include "store/story.hpp"

namespace duty {

double Desk::root() const { return getMathSQRT(power()); }
Random& Desk::random() const { return faction.story().random; }

std::vector<City> Desk::richerThan(double money) const {
  return filtered(cities, [money](City city) { return city->extra.money > money; });
}

void Desk::report(const std::string& deed) const { minister.report(deed); }
void Desk::report(const std::string& deed, double money, const MoneyAccount& account) const {
  report(fmt::format("{}{}两，已经记录在{}。", deed, doNumber(money), account.name));
}

void Desk::book(const std::string& title, double money) const {
  settleMoney(faction, moneyAccount::influenceSacrifice, money, {.name = title + (money < 0 ? "·支" : "·收")});
}

}  // namespace duty

namespace {

using Day = bool (Date::*)() const;
constexpr Day month1 = &Date::isFstRoundOfMonth, month2 = &Date::isSecRoundOfMonth, month3 = &Date::isThirdRoundOfMonth;
constexpr Day season1 = &Date::isFstRoundOfSeason, season2 = &Date::isSecRoundOfSeason;
constexpr Day season3 = &Date::isThirdRoundOfSeason, season4 = &Date::isFourthRoundOfSeason;
constexpr Day seasonEnd = &Date::isLastRoundOfSeason;
constexpr Day newYear = &Date::isFstRoundOfYear, yearEnd = &Date::isLastRoundOfYear;

namespace command = ministerCommand;

struct Appointment {
  Day isDue;
  MinisterCommand command;
  void (*carryOut)(const duty::Desk&);
  std::optional<MinisterCommand> alternative = {};  // sets it going, too
};
// clang-format off
constexpr Appointment timetable[] = {
    {month1,    command::gatherRitualGoods,    duty::gatherRitualGoods},
    {month1,    command::exposeCrime,          duty::exposeCrime},
    {month1,    command::raiseLoyalty,         duty::raiseLoyalty},
    {month2,    command::raiseOpinion,         duty::raiseOpinion},
    {month2,    command::raiseCloseness,       duty::raiseCloseness},
    {month2,    command::chargePostHouses,     duty::chargePostHouses},
    {month3,    command::restoreHealth,        duty::restoreHealth},
    {month3,    command::chargeCanals,         duty::chargeCanals},
    {month3,    command::buyFromThePenniless,  duty::buyFromThePenniless},
    {month3,    command::sellToTheRich,        duty::sellToTheRich},
    {season1,   command::releaseVassals,       duty::proposeBreach, command::leaveLeagues},
    {season1,   command::taxLandowners,        duty::taxLandowners},
    {season1,   command::shareAbacuses,        duty::shareAbacuses},
    {season1,   command::adoptFromMarkets,     duty::adoptFromMarkets},
    {season1,   command::adoptFromLandmarks,   duty::adoptFromLandmarks},
    {season1,   command::payGraduates,         duty::payGraduates},
    {season1,   command::payConscripts,        duty::payConscripts},
    {season2,   command::collectFromHalls,     duty::collectFromHalls},
    {season2,   command::prolongLives,         duty::prolongLives},
    {season2,   command::taxMerchants,         duty::taxMerchants},
    {season2,   command::schoolChildren,       duty::schoolChildren},
    {season2,   command::relieveCities,        duty::relieveCities},
    {season2,   command::improveSoil,          duty::improveSoil},
    {season2,   command::payTenants,           duty::payTenants},
    {season2,   command::payPassGuards,        duty::payPassGuards},
    {season3,   command::taxWorkshops,         duty::taxWorkshops},
    {season3,   command::requisitionGrain,     duty::requisitionGrain},
    {season3,   command::shareOxen,            duty::shareOxen},
    {season3,   command::shelveJewels,         duty::shelveJewels},
    {season3,   command::shelveGroceries,      duty::shelveGroceries},
    {season3,   command::shelveElixirs,        duty::shelveElixirs},
    {season3,   command::collectForSchools,    duty::collectForSchools},
    {season3,   command::collectForTemples,    duty::collectForTemples},
    {season4,   command::taxTheIdle,           duty::taxTheIdle},
    {season4,   command::buyGrain,             duty::balanceGranaries, command::sellGrain},
    {season4,   command::importCrafts,         duty::importCrafts, command::importClothing},
    {season4,   command::hireLabourers,        duty::furtherWorks, command::collectForWorks},
    {season4,   command::payExporters,         duty::payExporters},
    {seasonEnd, command::taxTreasuries,        duty::taxTreasuries},
    {seasonEnd, command::importDelicacies,     duty::importFare, command::importDrink},
    {seasonEnd, command::collectForRoads,      duty::collectForRoads},
    {seasonEnd, command::collectForTheWall,    duty::collectForTheWall},
    {newYear,   command::arrangeMarriage,      duty::proposeMarriage},
    {yearEnd,   command::stockPasses,          duty::stockStrongpoints, command::stockPorts}};
// clang-format on

// One who has left the faction does not find his post waiting when he comes back.
void vacateAbandonedPosts(Influence faction) {
  for (int slot = 1; slot <= ministryCount; ++slot)
    if (!getInfluenceAssistant(faction, Ministry(slot))) setInfluenceAssistant(faction, Ministry(slot), {});
}

}  // namespace

void refreshInfluenceAssistantEffect(Influence faction) {
  if (!isInfluence2Player(faction)) return;
  vacateAbandonedPosts(faction);
  const Date date = faction.story().date();
  const std::vector<City> places = getInfluenceCity(faction), cities = getInfluenceCity(faction, Look::mainCity);
  for (const Appointment& task : timetable) {
    if (!(date.*task.isDue)()) continue;
    auto minister = getActingMinister(faction, task.command);
    if (!minister && task.alternative) minister = getActingMinister(faction, *task.alternative);
    if (minister) task.carryOut({faction, *minister, places, cities});
  }
}
