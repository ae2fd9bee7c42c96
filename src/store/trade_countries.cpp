#include "store/trade_countries.hpp"

#include "base/calendar.hpp"
#include "base/lists.hpp"

TradeCountry TradeCountries::getTradeCountry(Id id) {
  const auto found = std::ranges::find(trade_country, id, &TradeCountryRow::ID);
  return found == trade_country.end() ? TradeCountry() : TradeCountry(&*found);
}

double TradeCountries::getTradeGain2Year(int year) const {
  return sumOf(trade_country_record, [year](const TradeCountryRecord& trade) {
    return floorDivide(trade.GameRounds, roundsPerYear) == year ? trade.Gain : 0;
  });
}
