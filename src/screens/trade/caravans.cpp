// A city's caravans and its list of goods for trade.
#include "realm/affairs/trade/caravans.hpp"

#include "base/number_text.hpp"
#include "realm/throne/army/caravan_orders.hpp"
#include "realm/throne/orders/destinations.hpp"
#include "realm/world/army/troops.hpp"
#include "realm/world/city/garrison.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/goods/stocks.hpp"
#include "screens/armies/army_details.hpp"
#include "screens/armies/war_commands.hpp"
#include "screens/trade/trade_commands.hpp"
#include "screens/trade/trade_forms.hpp"
#include "stage/theme.hpp"
#include "store/story.hpp"
#include "toolkit/tables/cells.hpp"

namespace theme = stage::theme;

namespace {

constexpr const char* modeNames[] = {"单程", "循环", "往返"};  // by BusinessMode

std::string fateOf(double sales) { return sales > 0 ? "可售" + doNumber(sales, "两") : "充作军粮"; }

// Of the nearest, the best earners come first; the far cities of a great realm are not weighed.
Choices partnerChoices(const CityBusiness& order) {
  struct Partner {
    City city;
    std::optional<double> out, back;
    bool isWeighed = false;
  };
  std::vector<Partner> partners;
  for (City city : order.partners()) {
    Partner& partner = partners.emplace_back(Partner{city});
    partner.isWeighed = partners.size() <= CityBusiness::mostPartnersWeighed;
    if (!partner.isWeighed) continue;
    partner.out = order.salesOfTrip(order.city, city);
    if (partner.out) partner.back = order.salesOfTrip(city, order.city);
  }
  std::ranges::stable_sort(partners, std::greater(), [&](const Partner& partner) {
    const bool isBeyondGovernors = partner.city->AreaID != order.city->AreaID;  // who stock their own sub-region
    return std::tuple(partner.out && isBeyondGovernors, partner.back.has_value(),
                      (partner.out.value_or(0) + partner.back.value_or(0)) / getDaysBetween(order.city, partner.city));
  });
  Choices choices;
  for (const Partner& partner : partners) {
    std::string note = partner.out ? "去货" + fateOf(*partner.out) : partner.isWeighed ? "货值不足" : "";
    if (partner.back) note += "，回货" + fateOf(*partner.back);
    choices.push_back(choicesOf(std::vector{partner.city}, [&note](City) { return note; }).front());
  }
  return choices;
}

TableCell stateOf(Army caravan) {
  const City here = caravan.CityPosition();
  if (!here) return {.text = "前往" + caravan.story().cities[caravan->TargetCity].Name(), .sign = "journey"};
  const Cargo cargo = planCargo(here, getPartner(caravan, here), caravan.Leader());
  if (isWorthTheWay(cargo, here))
    return {.text = "在" + here.Name() + "待发", .colour = theme::friendly, .sign = "yes"};
  return {.text = "在" + here.Name() + "候货", .colour = theme::warning, .sign = "warning"};
}

TableOf<Army> caravanTable(City city, PlayedGame game) {
  const auto mode = [](Army army) {
    const auto number = std::min<std::size_t>(static_cast<std::size_t>(getBusinessMode(army)), 2);
    return modeNames[number] + std::string(getBusinessQuickMode(army) ? " · 急行" : "");
  };
  TableOf<Army> table{
      .rows = [city] { return getCityArmy2Business2(city); },
      .columns = {nameColumn<Army>("领队", 260, [](Army army) { return heroCell(army.Leader()); }),
                  wordColumn<Army>("往来", 190, [city](Army army) { return cityCell(getPartner(army, city)); }),
                  wordColumn<Army>("走法", 200, mode), wordColumn<Army>("现状", 300, stateOf),
                  countColumn<Army>("人数", 140, [](Army army) { return getArmyCount(army); }),
                  countColumn<Army>("货值", 170, getBusinessPrice2Buy),
                  countColumn<Army>("本年增值", 190, getBusinessFund)},
      .counted = "支",
      .empty = "本城尚无商队",
      .hint = "商队把本城的物产运到缺货的城池上市",
      .open = openArmyDetails};
  if (!isCity2Player(city)) return table;
  table.actions = {
      {.label = "组建商队",
       .run = [city, game](const auto&) { openNewCaravan(city, game); },
       .sign = "add",
       .key = "N",
       .needsRow = false,
       .isMain = true},
      {.label = "解散",
       .run = [game](const std::vector<Army>& chosen) { askToDisband(chosen.front(), game); },
       .allows = [](Army army) { return CaravanDisband{army}.why().empty(); }},
      {.label = "贸易清单", .run = [city, game](const auto&) { openCityTradeList(city, game); }, .needsRow = false}};
  return table;
}

}  // namespace

void openCityBusiness(City city, PlayedGame game) {
  const auto figures = [city] {
    const std::vector<Army> caravans = getCityArmy2Business2(city);
    return std::vector<KeyFigure>{{"caravan", "商队", double(caravans.size()), "支"},
                                  {"journey", "每旬可派", getCaravansPerRound(city), "支"},
                                  {"goods", "清单货值", getCitySpecialityValue2Business(city), "两"},
                                  {"money", "本年增值", sumOf(caravans, getBusinessFund), "两"}};
  };
  openTable({.title = "商队",
             .tabs = {caravanTable(city, game)},
             .note = city.Name(),
             .help = helpOnTrade,
             .rowHeight = roomyRow,
             .figures = figures});
}

void openNewCaravan(City city, PlayedGame game) {
  constexpr double usualMen = 200;
  OrderForm form = tradeForm("组建商队", "caravan",
                             "把本城贸易清单上的物产，运到缺货的另一座城上市。那里的百姓买去，钱便入库；"
                             "粮食类的货物直接充作军粮。");
  auto& order = form.fills(CityBusiness{city});
  const std::vector<Hero> leaders = order.leaders();
  const CityBusiness usual{city, leaders.empty() ? Hero() : leaders.front()};
  const Choices partners = partnerChoices(usual);
  // One that finds nothing to bring back would wait there for ever, and its leader with it.
  const bool comesBack = !partners.empty() && usual.salesOfTrip(city.story().cities[partners.front().id], city);
  order.mode = comesBack ? BusinessMode::cycle : BusinessMode::single;
  const auto load = [](Hero hero) { return "可载 " + doNumber(getHero2ArmyWeight(hero), "件"); };
  form.facts = OrderForm::Facts{{"每旬可派", numberText(getCaravansPerRound(city)) + "支"},
                                {"起程货值", "至少" + doNumber(getLeastCargoValue(city), "两")}};
  form.choice("领队", order.leader, choicesOf(leaders, load));
  form.choice("去处", order.partner, partners).suggests(1);
  form.amount("人数", order.men, [&order] { return Limits{order.mostMen(), usualMen}; }).in("人");
  form.option("走法", order.mode,
              Choices{{.text = modeNames[0], .note = "送到即解散"},
                      {.text = modeNames[1], .note = "两城之间来回不息"},
                      {.text = modeNames[2], .note = "回到本城即解散"}});
  form.toggle("急行", order.isQuick, "不在地图上行走，几天便到");
  openCommand(form, game);
}

void openCityTradeList(City city, PlayedGame game) {
  OrderForm form = tradeForm("贸易清单", "market",
                             "列入清单的物产，每月拨到本郡各城的市集，也交给商队外运。矿料、兵器、材畜与人才，商队不运"
                             "。本城工程所用之物，不在此列。");
  auto& order = form.fills(CityTradeList::suggested(city));
  Stock goods;
  for (Id good : order.offered()) goods[good] = getCitySpecialityCount2Name(city, good);
  const auto note = [&](Id good) {
    const Speciality speciality = getSpeciality(city.story(), good);
    return "库存 " + doNumber(goods.count(good)) + " · 售价 " + doNumber(speciality->Sell, "两") +
           (isMerchandise(city.story(), speciality) ? "" : " · 不外运");
  };
  form.choice("物产", order.goods, choicesOf(city.story(), goods, note)).optional();
  openCommand(form, game);
}
