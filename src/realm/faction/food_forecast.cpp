#include "realm/faction/food_forecast.hpp"

#include <functional>

#include "base/calendar.hpp"
#include "base/lists.hpp"
#include "realm/army/troops.hpp"
#include "realm/army/upkeep.hpp"
#include "realm/city/garrison.hpp"
#include "realm/common/ledgers.hpp"
#include "realm/court/court.hpp"
#include "realm/court/supplies.hpp"
#include "realm/court/sway.hpp"
#include "realm/diplomacy/balance_of_power.hpp"
#include "realm/faction/faction.hpp"
#include "realm/faction/food.hpp"
#include "realm/faction/harvest.hpp"
#include "realm/steward/duties.hpp"
#include "realm/works/upkeep.hpp"
#include "store/story.hpp"

namespace {

// What comes in, or goes out, when a round ends and `now` begins; `stock` is what there is by then.
struct Flow {
  const char* name;
  std::string note;
  std::function<double(Date now, double stock)> amount;
};

double getGarrisonsFood(Influence faction) {
  return daysPerRound * sumOf(getInfluenceCity(faction), [](City city) { return useFoodPerTurn(city); });
}

double getSuppliesPaid(Influence faction) {
  const City palace = getPlayersPalace(getKing(faction));
  return palace ? sumOf(getSupplies(palace), [](const Supply& one) { return one.isPaid ? one.food : 0; }) : 0;
}

// In the order of a turn.
std::vector<Flow> getFlows(Influence faction) {
  const auto everyRound = [](double amount) { return [=](Date, double) { return amount; }; };
  const auto monthly = [](double amount, bool (Date::*isDue)() const) {
    return [=](Date now, double) { return (now.*isDue)() ? amount : 0; };
  };
  std::array<double, 12> harvests{};
  for (int month = 0; month < 12; ++month)
    harvests[month] = getExpectedHarvest(faction, Date{roundsPerYear + month * roundsPerMonth});
  const auto harvest = [harvests](Date now, double) { return now.isFstRoundOfMonth() ? harvests[now.month()] : 0; };
  const auto tribute = [share = getTributeShare(faction), gained = getTributeTo(faction, &InfluenceRow::Food)](
                           Date now, double stock) { return now.isSecRoundOfSeason() ? gained - share * stock : 0; };
  const auto relief = [due = duty::getReliefDue(faction)](Date now, double stock) {
    return now.isSecRoundOfSeason() ? -std::min(due, stock / 2) : 0;
  };
  const auto spoilage = [room = getInfluenceFoodCapacity(faction)](Date now, double stock) {
    return now.isLastRoundOfYear() ? std::min(0., room - stock) : 0;
  };
  return {
      {"部队口粮", "以现有部队计", everyRound(-sumOf(getInfluenceArmy(faction), getRoundsFood))},
      {"驻军口粮", "以现有驻军计", everyRound(-getGarrisonsFood(faction))},
      {foodAccount::engineering.name, "大型工程按旬所耗，缺料停工的不计", everyRound(-getRoundsWorks(faction).food)},
      {foodAccount::influenceSacrifice.name, "诸侯所献，减去供奉天子的",
       monthly(getExpectedFoodDues(faction) - getSuppliesPaid(faction), &Date::isFstRoundOfMonth)},
      {foodAccount::scottare.name, "每季属国所献，减去献给宗主的", tribute},
      {foodAccount::tax.name, "各城一年的收成，依田制征收", harvest},
      {foodAccount::transfer.name, "漕驿卿每季以军粮济民", relief},
      {foodAccount::spoilage.name, "年底仓中容不下的", spoilage}};
}

}  // namespace

FoodForecast forecastFood(Influence faction, double sparedADay) {
  FoodForecast forecast;
  const std::vector<Flow> flows = getFlows(faction);
  for (const Flow& flow : flows) forecast.year.push_back({.name = flow.name, .note = flow.note});
  double stock = faction->Food;
  for (int days = 0; days < FoodForecast::farthest; days += daysPerRound) {
    const Date now{faction.story().round() + days / daysPerRound + 1};
    const bool isThisYear = days < roundsPerYear * daysPerRound;
    stock += sparedADay * daysPerRound;
    for (std::size_t i = 0; i < flows.size(); ++i) {
      const double amount = flows[i].amount(now, std::max(0., stock));
      stock += amount;
      if (isThisYear) forecast.year[i].amount += amount;
      if (stock < 0 && !forecast.isFamine()) forecast.days = days;
      if (!isThisYear) continue;
      forecast.lacking = std::max(forecast.lacking, -stock);
      forecast.tooMuchADay = std::max(forecast.tooMuchADay, -stock / (days + daysPerRound));
    }
  }
  std::erase_if(forecast.year, [](const LedgerLine& line) { return line.amount == 0; });
  return forecast;
}

Unfed getUnfed(Influence faction) {
  Unfed unfed;
  double stock = faction->Food;
  const auto isFed = [&stock](double food) {
    if (stock < food) return false;
    stock -= food;
    return true;
  };
  for (Army army : getInfluenceArmy(faction)) {
    if (isFed(getRoundsFood(army))) continue;
    ++unfed.armies;
    unfed.men += getArmyCount(army);
  }
  for (City city : getInfluenceCity(faction))
    if (!isFed(useFoodPerTurn(city) * daysPerRound)) unfed.men += city->ArmyCount;
  return unfed;
}
