#include "screens/trade/trade_forms.hpp"

#include <fmt/format.h>

#include "base/list_text.hpp"
#include "realm/throne/orders/destinations.hpp"

OrderForm tradeForm(std::string title, const std::string& scene, std::string about) {
  OrderForm form(std::move(title), "images/event/" + scene, std::move(about));
  form.help = helpOnTrade;
  return form;
}

Choices goodsChoices(Influence faction, const Stock& goods, const std::function<std::string(Id)>& note) {
  const std::vector<Id>& recent = faction->extra.common_speciality;
  Choices choices = choicesOf(faction.story(), goods, note);
  std::ranges::stable_sort(choices, {}, [&](const Choice& good) {
    return std::pair(std::ranges::find(recent, good.id) - recent.begin(), -good.stock);
  });
  return choices;
}

std::string goodsText(const std::vector<Id>& goods) { return listText(goods, &Id::text); }

Choices destinationChoices(City from, const std::vector<City>& cities) {
  return choicesOf(cities, [from](City city) { return fmt::format("{}天可到", getDaysBetween(from, city)); });
}
