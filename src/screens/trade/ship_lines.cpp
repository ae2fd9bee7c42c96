#include "screens/trade/ship_lines.hpp"

#include <fmt/format.h>

#include <cmath>

#include "base/list_text.hpp"
#include "base/number_text.hpp"
#include "realm/affairs/trade/sea_charts.hpp"
#include "realm/affairs/trade/ship_lines.hpp"
#include "realm/affairs/trade/ship_values.hpp"
#include "realm/throne/city/harbour_orders.hpp"
#include "screens/trade/trade_forms.hpp"
#include "screens/trade/trade_places.hpp"
#include "stage/theme.hpp"
#include "store/story.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/tables/cells.hpp"

namespace theme = stage::theme;

namespace {

struct ShipLine {
  City port;
  TradeLine line;
  bool operator==(const ShipLine& other) const { return port == other.port && line.id == other.line.id; }
};

TableOf<ShipLine> tableOf(std::function<std::vector<City>()> ports, PlayedGame game) {
  const auto rows = [ports] {
    std::vector<ShipLine> lines;
    for (City port : ports())
      for (const TradeLine& line : port->extra.trade_ship) lines.push_back({port, line});
    return lines;
  };
  const auto captain = [](const ShipLine& row) { return heroCell(row.port.story().heroes[row.line.hero]); };
  return {
      .label = "航线",
      .rows = rows,
      .columns = {nameColumn<ShipLine>("航线", 250, [](const ShipLine& row) { return row.line.name; }),
                  wordColumn<ShipLine>("船长", 220, captain),
                  wordColumn<ShipLine>("现状", 230, [](const ShipLine& row) { return voyageCell(row.port, row.line); }),
                  countColumn<ShipLine>("资金", 170, [](const ShipLine& row) -> double { return row.line.cash; })},
      .counted = "条",
      .empty = "尚未开辟航线",
      .hint = "船队自舶港开出，往来贩货，每月纳税",
      .open = [game](const ShipLine& row) { openShipLine(row.port, row.line.id, game); }};
}

Choices captainChoices(City port) {
  return choicesOf(getCaptains(port), [](Hero hero) {
    return fmt::format("经商之才 {} · 学识 {}", std::floor(getMerchantTalent(hero)), hero.Knowledge());
  });
}

Choices routeChoices(const OpenShipLine& order) {
  const StoryInfo& story = order.city.story();
  Choices choices;
  for (Id route : order.routes())
    choices.push_back({route,
                       story.reference.influence_trade_ship[route].Name,
                       listText(getPortsOfCall(story, route), &City::Name, " · "),
                       {.sign = "route"}});
  return choices;
}

// A fleet that earns well and is still quick enough to be seen coming home.
Stock suggestFleet(const Stock& atHand) {
  constexpr double usualShips = 3;
  Stock fleet;
  fleet.add(atHand.begin()->first, std::min(usualShips, atHand.begin()->second));
  return fleet;
}

}  // namespace

TableCell voyageCell(City port, const TradeLine& line) {
  if (!isTrade2ShipRunningEnabled(port, line.id)) return {"没有船长", -1., theme::warning, "warning"};
  const Action voyage = findVoyage(port, line.id);
  if (!voyage) return {"在港待发", 0., theme::muted};
  const double days = std::ceil(ratio(voyage->Days, getSpeed2Ship(port.story().heroes[line.hero], line)));
  return {numberText(days) + "天后归航", days};
}

TableTab shipLineTable(PlayedGame game) {
  const auto isListed = [player = game.player()](City port) {
    return isHarbour(port) && (!player || port.influence() == player);
  };
  auto table = tableOf([=] { return game.story().cities.where(isListed); }, game);
  table.columns.insert(table.columns.begin() + 1,
                       wordColumn<City>("母港", 200, cityCell).of<ShipLine>(&ShipLine::port));
  table.columns.push_back(countColumn<ShipLine>("累计收入", 190, [](const ShipLine& row) { return row.line.income; }));
  return table;
}

TableTab shipLineTable(City port, PlayedGame game) {
  auto table = tableOf([port] { return std::vector{port}; }, game);
  table.choosing = Choosing::atOnce;
  return table;
}

void openNewShipLine(City port, PlayedGame game) {
  constexpr double usualCrew = 800, usualFunds = 50000;
  const Stock atHand = getShipsAtHand(port.influence());
  if (atHand.empty()) return alert("港内无船。");
  OrderForm form =
      tradeForm("开辟航线", "ships", "船越多，载得越多，走得越慢；水手多则快。所得归船队自有，每月按成纳税。");
  auto& order = form.fills(OpenShipLine{.city = port, .ships = suggestFleet(atHand)});
  form.facts = [&order] {
    const TradeLine line = order.line();
    return OrderForm::Facts{
        {"每月开销", doNumber(getMonthMoney2Ship(order.captain, line), "两 · ") +
                         doNumber(getFood2Ship(order.captain, line), "石")},
        {"每季维护", doNumber(getSeasonMoney2Ship(order.captain, line), "两")},
        {"每月纳税", "资金的" + numberText(roundHalfUp(100 * getPay2Ship(order.captain, order.city))) + "%"}};
  };
  form.choice("航线", order.route, routeChoices(order)).suggests(1);
  form.choice("船长", order.captain, captainChoices(port));
  form.goods("船只", order.ships, choicesOf(port.story(), atHand));
  form.amount("水手", order.crew, Limits{order.mostCrew(), usualCrew}).in("人");
  form.amount("资金", order.funds, Limits{port.influence()->Money, usualFunds}).in("两");
  openCommand(form, game);
}

void openCaptainChange(City port, Id route, PlayedGame game) {
  OrderForm form = tradeForm("更换船长", "ships", "统帅高、善经商的船长所得更多，学识高的更节省，忠诚的多交税。");
  auto& order = form.fills(ChangeCaptain{port, route});
  form.choice("船长", order.captain, captainChoices(port));
  openCommand(form, game);
}

void openShipLineFunding(City port, Id route, PlayedGame game) {
  OrderForm form = tradeForm("追加资金", "merchants", "工钱与维护费都从船队的资金里支付。解散时，余下的全数归还。");
  auto& order = form.fills(FundShipLine{port, route});
  const double money = port.influence()->Money;
  form.amount("资金", order.funds, Limits{money, roundFigure(money / 100)}).in("两");
  openCommand(form, game);
}

void askToDismissShipLine(City port, Id route, PlayedGame game) {
  confirm("主公，即将解散【" + port.story().reference.influence_trade_ship[route].Name + "】，是否执行？",
          [port, route, game] {
            const Outcome outcome = game.carryOut(DismissShipLine{port, route});
            if (!outcome.done) return alert(outcome.text);
            global().winContainer.removeAll();  // the line's own window among them
            openHarbour(port, game);
            alert(outcome.text);
          });
}

void openOceanVoyage(City port, PlayedGame game) {
  OrderForm form =
      tradeForm("远洋", "ships", "按海图远赴异域，经年方归，带回本利与当地的物产。须有海船五艘，每港一次一队。");
  auto& order = form.fills(SendOceanVoyage{port});
  Choices lands;
  for (const OceanDestination* land : order.destinations())
    lands.push_back(
        {land->route,
         std::string(land->name),
         fmt::format("往返{}天 · {}", land->day, goodsText({land->speciality.begin(), land->speciality.begin() + 3})),
         {.sign = "route"}});
  const double most = std::min<double>(SendOceanVoyage::mostMoney, port.influence()->Money);
  form.choice("去处", order.chart, lands).suggests(1);
  form.amount("本钱", order.money, Limits{most, std::max(SendOceanVoyage::leastMoney, roundFigure(most / 5))})
      .atLeast(int(SendOceanVoyage::leastMoney))
      .in("两");
  openCommand(form, game);
}
