/*
 * Opens two windows about goods: a city's market and stock as two tabs, and the facts of one
 * transport line. Both tabs are made by goodsTable, which puts the shared columns in front of
 * those it is given. Rows and cells are functions over the city, so they read its state when the
 * table calls them, not when the window is set up. Orders such as transport or ending a line are
 * attached only where playedGame finds a game for the influence concerned.
 */
#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "realm/affairs/actions/goods_transport.hpp"
#include "realm/affairs/trade/market.hpp"
#include "realm/world/city/level.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/goods/lines.hpp"
#include "realm/world/goods/prices.hpp"
#include "realm/world/goods/stocks.hpp"
#include "screens/city/city_tables.hpp"
#include "screens/commands/money_commands.hpp"
#include "screens/lists/goods.hpp"
#include "screens/map/map.hpp"
#include "screens/trade/trade_commands.hpp"
#include "stage/node.hpp"
#include "stage/theme.hpp"
#include "store/actions.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/tables/cells.hpp"

namespace theme = stage::theme;

namespace {

// Name and kind, then these columns; sorted by the first of them.
TableOf<Id> goodsTable(std::string label, City city, std::function<std::vector<Id>()> rows,
                       std::vector<Column<Id>> columns) {
  // The cell functions keep a reference to the story itself, not to this local name, so they may
  // run after this function has returned; the story has to outlive the table.
  const StoryInfo& story = city.story();
  const auto name = [&story](Id good) {
    return TableCell{.text = good.text(), .picture = getSpeciality(story, good)->IconPath};
  };
  const auto kind = [&story](Id good) { return getStyleName(story, getSpeciality(story, good)); };
  // These two go in front, so the caller's first column lands at index 2, the one that `sorted`
  // names. Another shared column here would need that number raised too.
  columns.insert(columns.begin(), {nameColumn<Id>("物产", 260, name), wordColumn<Id>("类别", 150, kind)});
  return {.label = std::move(label),
          .rows = std::move(rows),
          .columns = std::move(columns),
          .sorted = 2,
          .counted = "种",
          .empty = "没有货物",
          .open = [city](Id good) { openSpecialityDetails(city, good); }};
}

TableOf<Id> marketTable(City city) {
  // The words come from useStoreInfo, while the number beside them is useStoreValue, so the column
  // can be ordered by scarcity and not by spelling. Only above 2 is a good marked scarce; 2 itself
  // is not.
  const auto supply = [city](Id good) {
    const bool isScarce = useStoreValue(city, good) > 2;
    return TableCell{std::string(useStoreInfo(city, good)), useStoreValue(city, good), isScarce ? theme::warning : 0,
                     isScarce ? "warning" : ""};
  };
  return goodsTable(
      "市集", city, [city] { return getCityStore(city).names(); },
      {countColumn<Id>("市面", 160, [city](Id good) { return getCityStoreCount2Name(city, good); }),
       wordColumn<Id>("行情", 170, supply),
       figureColumn<Id>("客商出价", 200, [city](Id good) { return getSpecialitySellPriceByStore(city, good); })
           .in("两"),
       figureColumn<Id>("百姓出价", 200, [city](Id good) { return getSpeciality(city.story(), good)->Sell; }).in("两"),
       countColumn<Id>("每旬可售", 170, [city](Id good) {
         // Limited by both sides: with 300 in the market and a demand of 120 it is 120, and with
         // 50 in the market it is 50.
         return std::min(getCityStoreCount2Name(city, good), getPeoplesDemand(city, good));
       })});
}

TableOf<Id> stockTable(City city) {
  // Three sources are joined: what is in stock, the city's own specialities, and, for the player's
  // city, what is still missing from its needs. Goods with no stock are therefore listed as well,
  // which lets the player see what to bring in.
  const auto rows = [city] {
    std::vector<Id> goods = getCitySpeciality(city).names();
    for (Id good : city->extra.city_speciality) addOnce(goods, good);
    for (const auto& [good, missing] : getNeed(city))
      if (missing > 0 && isCity2Player(city)) addOnce(goods, good);
    return goods;
  };
  // Production is tested first, so a good for which both tests hold shows as produced. One that
  // the city neither makes nor has stopped making gets an empty word.
  const auto making = [city](Id good) {
    if (isHaveCitySpeciality2Produce(city, good)) return TableCell{"出产", {}, theme::friendly, "yes"};
    return isHaveCitySpeciality2StopProduce(city, good) ? TableCell{"停产", {}, theme::warning, "warning"}
                                                        : wordCell("");
  };
  // Both must hold: the good is merchandise at all, and this city lists it in business_speciality.
  const auto traded = [city](Id good) {
    const bool isCarried = isMerchandise(city.story(), getSpeciality(city.story(), good));
    return wordCell(isCarried && contains(city->extra.business_speciality, good) ? "可贩" : "");
  };
  const auto price = [city](Id good) { return getSpeciality(city.story(), good)->Buy; };
  return goodsTable("特产", city, rows,
                    {countColumn<Id>("库存", 160, [city](Id good) { return getCitySpecialityCount2Name(city, good); }),
                     wordColumn<Id>("生产", 150, making), wordColumn<Id>("商队", 120, traded),
                     figureColumn<Id>("买价", 150, price).in("两"),
                     countColumn<Id>("升级尚需", 180, [city](Id good) { return getNeed(city).count(good); })});
}

// The tab number follows the order of `tabs` below: 0 is the market, 1 the stock. The two public
// functions pass these numbers, so reordering the tabs means changing them too.
void openGoods(City city, int tab) {
  TableOf<Id> market = marketTable(city), stock = stockTable(city);
  // Must come before openTable, since the tables are copied into its tabs. Without a played game
  // both stay without actions. The actions keep their own copy of `game`, because they run after
  // this function has ended, and they need no chosen row.
  if (const auto game = playedGame(city.influence()))
    market.actions = stock.actions = {{.label = "运输",
                                       .run = [=](const auto&) { openCityAction2Speciality(city, {}, *game); },
                                       .sign = "goods",
                                       .needsRow = false},
                                      {.label = "贸易清单",
                                       .run = [=](const auto&) { openCityTradeList(city, *game); },
                                       .sign = "caravan",
                                       .needsRow = false}};
  openTable({.title = "货物", .tabs = {market, stock}, .note = city.Name(), .tab = tab, .rowHeight = roomyRow});
}

}  // namespace

void openCityStoreDetails(City city) { openGoods(city, 0); }
void openCitySpecialityDetails(City city) { openGoods(city, 1); }

// The plan is decoded once, when the window opens, and copied into the function that lists the
// facts. The days until the next batch are read from the line itself at each call, so they can
// move on while the plan stays as it was.
void openCityTransportDetails(Action line) {
  const auto plan = decode<TransportPlan>(line->Content);
  const auto groups = [line, plan]() -> std::vector<FactGroup> {
    const StoryInfo& story = line.story();
    FactGroup cargo{"每批货物"};
    for (const auto& [good, count] : plan.speciality)
      cargo.facts.emplace_back(good.text(),
                               TableCell{.text = figureText(count), .picture = getSpeciality(story, good)->IconPath});
    return {{"线路",
             {{"起点", cityCell(story.cities[plan.from])},
              {"终点", cityCell(story.cities[plan.target])},
              {"路程", doNumber(plan.days, "天")},
              {"间隔", plan.times > 0 ? doNumber(plan.times, "天") : "只运一次"},
              {"下一批", doNumber(line->Days, "天后")},
              {"运费", doNumber(plan.money, "两")}}},
            cargo};
  };
  // The stop action is made before the window exists, so it shares a slot that the last line
  // fills. The slot is weak: a strong pointer would let the window own an action that owns the
  // window, and neither would be freed. If the window has gone by the time the player confirms,
  // lock gives nothing and only the line is deleted.
  const auto window = std::make_shared<std::weak_ptr<stage::Node>>();
  const auto stop = [line, window](const auto&) {
    confirm("主公，是否终止这条运输线？已在途中的货物照常送达。", [line, window] {
      deleteAction(line);
      if (const auto shown = window->lock()) shown->remove();
    });
  };
  FactsTab tab{"", groups};
  // Only the influence that runs the line can end it; for others the window just shows the facts.
  if (playedGame(line.story().influences[plan.influence]))
    tab.actions = {{.label = "终止", .run = stop, .sign = "delete", .needsRow = false}};
  *window = openTable({.title = "运输", .tabs = {tab}, .narrow = true});
}
