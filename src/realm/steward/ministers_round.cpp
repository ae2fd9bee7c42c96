#include "realm/steward/ministers_round.hpp"

#include "base/lists.hpp"
#include "realm/common/ledgers.hpp"
#include "realm/faction/faction.hpp"
#include "realm/steward/duties.hpp"
#include "store/story.hpp"

namespace duty {

double Desk::root() const { return getMathSQRT(power()); }
Random& Desk::random() const { return faction.story().random; }

std::vector<City> Desk::richerThan(double money) const {
  return filtered(cities, [money](City city) { return city->extra.money > money; });
}

void Desk::report(const std::string& deed) const { minister.report(deed); }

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

struct Appointment {
  Day isDue;
  Ministry ministry;
  int commands[2];  // either sets it going
  void (*carryOut)(const duty::Desk&);
};
// clang-format off
constexpr Appointment timetable[] = {
    {month1,    Ministry::rites,     {1},      duty::gatherRitualGoods},
    {month1,    Ministry::officials, {1},      duty::exposeCrime},
    {month1,    Ministry::officials, {2},      duty::raiseLoyalty},
    {month2,    Ministry::officials, {3},      duty::raiseOpinion},
    {month2,    Ministry::officials, {4},      duty::raiseCloseness},
    {month2,    Ministry::transport, {1},      duty::chargePostHouses},
    {month3,    Ministry::officials, {5},      duty::restoreHealth},
    {month3,    Ministry::transport, {2},      duty::chargeCanals},
    {month3,    Ministry::finance,   {8},      duty::buyFromThePenniless},
    {month3,    Ministry::finance,   {9},      duty::sellToTheRich},
    {season1,   Ministry::rites,     {10, 11}, duty::proposeBreach},
    {season1,   Ministry::taxes,     {1},      duty::taxLandowners},
    {season1,   Ministry::taxes,     {6},      duty::shareAbacuses},
    {season1,   Ministry::markets,   {6},      duty::adoptFromMarkets},
    {season1,   Ministry::markets,   {7},      duty::adoptFromLandmarks},
    {season1,   Ministry::works,     {7},      duty::payGraduates},
    {season1,   Ministry::works,     {9},      duty::payConscripts},
    {season2,   Ministry::rites,     {5},      duty::collectFromHalls},
    {season2,   Ministry::people,    {5},      duty::prolongLives},
    {season2,   Ministry::taxes,     {2},      duty::taxMerchants},
    {season2,   Ministry::officials, {6},      duty::schoolChildren},
    {season2,   Ministry::transport, {3},      duty::relieveCities},
    {season2,   Ministry::food,      {5},      duty::improveSoil},
    {season2,   Ministry::works,     {8},      duty::payTenants},
    {season2,   Ministry::works,     {10},     duty::payPassGuards},
    {season3,   Ministry::taxes,     {3},      duty::taxWorkshops},
    {season3,   Ministry::transport, {4},      duty::requisitionGrain},
    {season3,   Ministry::food,      {6},      duty::shareOxen},
    {season3,   Ministry::finance,   {5},      duty::shelveJewels},
    {season3,   Ministry::finance,   {6},      duty::shelveGroceries},
    {season3,   Ministry::finance,   {7},      duty::shelveElixirs},
    {season3,   Ministry::works,     {5},      duty::collectForSchools},
    {season3,   Ministry::works,     {6},      duty::collectForTemples},
    {season4,   Ministry::taxes,     {4},      duty::taxTheIdle},
    {season4,   Ministry::transport, {7, 8},   duty::balanceGranaries},
    {season4,   Ministry::weaving,   {7, 8},   duty::importCrafts},
    {season4,   Ministry::works,     {1, 2},   duty::furtherWorks},
    {season4,   Ministry::works,     {11},     duty::payExporters},
    {seasonEnd, Ministry::taxes,     {5},      duty::taxTreasuries},
    {seasonEnd, Ministry::food,      {7, 8},   duty::importFare},
    {seasonEnd, Ministry::works,     {3},      duty::collectForRoads},
    {seasonEnd, Ministry::works,     {4},      duty::collectForTheWall},
    {newYear,   Ministry::rites,     {12},     duty::proposeMarriage},
    {yearEnd,   Ministry::transport, {5, 6},   duty::stockStrongpoints}};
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
    auto minister = getActingMinister(faction, task.ministry, task.commands[0]);
    if (!minister && task.commands[1]) minister = getActingMinister(faction, task.ministry, task.commands[1]);
    if (minister) task.carryOut({faction, task.ministry, *minister, places, cities});
  }
}
