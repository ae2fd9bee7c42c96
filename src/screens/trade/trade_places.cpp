#include "screens/trade/trade_places.hpp"

#include <fmt/format.h>

#include "base/number_text.hpp"
#include "realm/affairs/actions/ocean_voyage.hpp"
#include "realm/affairs/actions/trade_voyage.hpp"
#include "realm/affairs/trade/sea_charts.hpp"
#include "realm/affairs/trade/ship_lines.hpp"
#include "realm/affairs/trade/ship_values.hpp"
#include "realm/throne/city/harbour_orders.hpp"
#include "realm/throne/diplomacy/foreign_orders.hpp"
#include "realm/world/common/action_styles.hpp"
#include "realm/world/goods/speciality.hpp"
#include "realm/world/goods/stocks.hpp"
#include "screens/commands/stopping.hpp"
#include "screens/officers/hero_details.hpp"
#include "screens/places/place_parts.hpp"
#include "screens/trade/ship_lines.hpp"
#include "screens/trade/trade_commands.hpp"
#include "screens/trade/trade_forms.hpp"
#include "stage/theme.hpp"
#include "store/actions.hpp"
#include "toolkit/tables/cells.hpp"

namespace {

// ---- the border market

TableOf<Choice> borderOrderTable(City market, PlayedGame game) {
  const auto actionOf = [market](const Choice& order) { return market.story().actions[order.id]; };
  const auto stop = [actionOf, game](const Choices& chosen) {
    askToStop(actionOf(chosen.front()), chosen.front().text + "的订单", game);
  };
  return {.label = "订单",
          .rows = [market] { return getBorderOrders(market); },
          .columns = {nameColumn<Choice>("邻城", 200, &Choice::text), wordColumn<Choice>("货物", 480, &Choice::note),
                      figureColumn<Choice>("下一批", 190,
                                           [actionOf](const Choice& order) -> double { return actionOf(order)->Days; })
                          .in("天")},
          .empty = "没有订单",
          .hint = "向境外的城池订货，可以按旬、按月或按季",
          .actions = {{.label = "终止", .run = stop}}};
}

PlacePage describeBorderMarket(City market, PlayedGame game) {
  const auto sellers = static_cast<double>(OrderBorderTrade{market}.sellers().size());
  const CityCommand trade = ownersCommand("border_trade", "边境互市", "goods", openBorderTrade, says("购入邻国物产"),
                                          says(sellers > 0 ? "" : "附近没有他国的城池"));
  return {.picture = "images/place/border-market",
          .figures = {placeFigure::people(market),
                      {"city", "境外货源", sellers, "城"},
                      {"goods", "存货价值", getCitySpeciality2SellValue(market), "两"}},
          .tabs = {goodsTab(market), borderOrderTable(market, game), placeFacts(market)},
          .cards = usualCards({trade}),
          .tools = usualTools(),
          .main = trade,
          .help = helpOnTrade};
}

// ---- the harbour

TableOf<const OceanDestination*> chartTable(City port) {
  using Land = const OceanDestination*;
  const auto state = [port](Land land) {
    const Action voyage = findAction(port, actionStyle::oceanVoyage);
    if (!voyage || decode<OceanVoyage>(voyage->Content).name != land->name)
      return TableCell{"往返" + numberText(land->day) + "天", land->day, stage::theme::muted};
    return TableCell{numberText(voyage->Days) + "天后归航", 0., stage::theme::friendly};
  };
  const auto goods = [](Land land) { return goodsText({land->speciality.begin(), land->speciality.begin() + 3}); };
  return {.label = "远洋",
          .rows = [port] { return SendOceanVoyage{port}.destinations(); },
          .columns = {nameColumn<Land>("去处", 220, [](Land land) { return std::string(land->name); }),
                      wordColumn<Land>("物产", 420, goods), wordColumn<Land>("航程", 240, state)},
          .empty = "尚无海图",
          .hint = "攻下远方的海港，或在议政时探海，可得海图"};
}

PlacePage describeHarbour(City port, PlayedGame game) {
  const std::vector<TradeLine>& lines = port->extra.trade_ship;
  PlacePage page{.picture = "images/place/harbour",
                 .figures = {placeFigure::people(port), {"goods", "存货价值", getCitySpeciality2SellValue(port), "两"}},
                 .tabs = {goodsTab(port), placeFacts(port)},
                 .cards = usualCards(),
                 .tools = usualTools(),
                 .help = helpOnTrade};
  if (!port.isMatchCityLook(Look::tradeShipPort)) return page;

  const std::size_t free = OpenShipLine{port}.routes().size();
  const char* noVoyage = SendOceanVoyage{port}.destinations().empty() ? "尚无海图"
                         : findAction(port, actionStyle::oceanVoyage) ? "船队尚未归航"
                                                                      : "";
  page.main = ownersCommand("new_line", "开辟航线", "route", openNewShipLine, says(fmt::format("尚有{}条可开", free)),
                            says(free > 0 ? "" : "各航线都有船队"));
  page.cards = usualCards(
      {*page.main, ownersCommand("ocean", "远洋", "journey", openOceanVoyage, says("按海图远赴异域"), says(noVoyage))});
  page.figures = {{"route", "航线", double(lines.size()), "条"},
                  {"goods", "可用船只", countPieces(getShipsAtHand(port.influence())), "艘"},
                  placeFigure::garrison(port),
                  {"money", "船队资金", sumOf(lines, [](const TradeLine& line) { return line.cash; }), "两"}};
  page.tabs.insert(page.tabs.begin(), {shipLineTable(port, game), chartTable(port)});
  return page;
}

// ---- a line of ships

FactGroup factsOfLine(City port, const TradeLine& line) {
  const StoryInfo& story = port.story();
  const Hero captain = story.heroes[line.hero];
  FactGroup fleet{"船队",
                  {{"船长", heroCell(captain), [captain] { captain ? openHeroDetails({captain}) : void(); }},
                   {"现状", voyageCell(port, line)},
                   {"水手", doNumber(line.crew, "人")}}};
  for (const auto& [ship, count] : line.need)
    fleet.facts.emplace_back(ship.text(),
                             TableCell{.text = doNumber(count, "艘"), .picture = getSpeciality(story, ship)->IconPath});
  fleet.facts.insert(fleet.facts.end(), {{"载重", getWeight2Ship(captain, line)},
                                         {"航速", numberText(getSpeed2Ship(captain, line))},
                                         {"战力", getFight2Ship(captain, line)},
                                         {"全程", doNumber(line.days, "天")}});
  return fleet;
}

FactGroup accountsOfLine(City port, const TradeLine& line) {
  const Hero captain = port.story().heroes[line.hero];
  return {"收支",
          {{"每月工钱", doNumber(getMonthMoney2Ship(captain, line), "两")},
           {"每月口粮", doNumber(getFood2Ship(captain, line), "石")},
           {"每季维护", doNumber(getSeasonMoney2Ship(captain, line), "两")},
           {"每月税率", numberText(roundHalfUp(100 * getPay2Ship(captain, port))) + "%"},
           {"累计收入", doNumber(line.income, "两")},
           {"资产", doNumber(getProperty2Ship(port.story(), line), "两")}}};
}

TableOf<City> callTable(const StoryInfo& story, Id route) {
  return {.label = "停靠",
          .rows = [&story, route] { return getPortsOfCall(story, route); },
          .columns = {nameColumn<City>("港口", 240, cityCell),
                      wordColumn<City>("势力", 240, [](City call) { return factionCell(call.influence()); }),
                      figureColumn<City>("人口", 190, &CityRow::People),
                      figureColumn<City>("商业", 160, &CityRow::ShangYe)}};
}

PlacePage describeLine(City port, Id route) {
  const TradeLine* sailing = getLine2Ship(port, route);
  const TradeLine line = sailing ? *sailing : TradeLine();
  const auto forLine = [route](void (*open)(City, Id, PlayedGame)) {
    return [route, open](City home, PlayedGame game) { open(home, route, game); };
  };
  return {.title = line.name,
          .picture = "images/event/ships",
          .about = "自" + port.Name() + "开出，遍历各港而还。所得归船队自有，每月按成纳税，并在我方各港之间调剂余货。",
          .figures = {{"money", "船队资金", line.cash, "两"},
                      {"coin", "每航得钱", getVoyageProceeds(port, line), "两"},
                      {"goods", "船只", countPieces(line.need), "艘"}},
          .tabs = {FactsTab{"概况",
                            [port, line] {
                              return std::vector{factsOfLine(port, line), accountsOfLine(port, line)};
                            }},
                   callTable(port.story(), route)},
          .cards = {ownersCommand("captain", "更换船长", "officer", forLine(openCaptainChange), says("另选一位官员")),
                    ownersCommand("funds", "追加资金", "money", forLine(openShipLineFunding), says("从库金拨给船队")),
                    ownersCommand("dismiss", "解散", "dismiss", forLine(askToDismissShipLine),
                                  says("收回资金、船只与水手"))},
          .help = helpOnTrade};
}

}  // namespace

void openBorderMarket(City place, PlayedGame game) {
  openPlaceWindow(place, game, [game](City market) { return describeBorderMarket(market, game); });
}
void openHarbour(City place, PlayedGame game) {
  openPlaceWindow(place, game, [game](City port) { return describeHarbour(port, game); });
}

void openShipLine(City port, Id route, PlayedGame game) {
  if (getLine2Ship(port, route)) openPlaceWindow(port, game, [route](City home) { return describeLine(home, route); });
}

void openShipLine(Action voyage, PlayedGame game) {
  openShipLine(voyage.story().cities[voyage->city], decode<TradeVoyage>(voyage->Content).line, game);
}
