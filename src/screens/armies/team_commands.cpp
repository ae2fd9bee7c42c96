#include "screens/armies/team_commands.hpp"

#include "base/number_text.hpp"
#include "realm/affairs/actions/great_wall.hpp"
#include "realm/affairs/actions/process.hpp"
#include "realm/affairs/treasury/frontier.hpp"
#include "realm/throne/army/site_work.hpp"
#include "realm/throne/army/teams.hpp"
#include "realm/throne/city/realm_works.hpp"
#include "realm/world/city/garrison.hpp"
#include "realm/world/common/action_styles.hpp"
#include "realm/world/common/game_rules.hpp"
#include "realm/world/faction/resources.hpp"
#include "screens/armies/site_preview.hpp"
#include "screens/map/map.hpp"
#include "stage/rich.hpp"
#include "stage/theme.hpp"
#include "store/actions.hpp"
#include "store/story.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/global/path_request.hpp"
#include "toolkit/orders/order_form.hpp"
#include "toolkit/tables/cells.hpp"

namespace {

constexpr int helpOnBuilding = 14;

// What can be paid for comes first.
Choices sitesOf(const Army2Build& order) {
  Choices affordable, others;
  for (Id look : order.looks()) {
    const Army2Build trial{order.city, look};
    ArmyRow team = trial.draft();
    const Price price = trial.price();
    const Id lacking = getLackingResource(order.city.influence(), price.goods);
    const std::string lack = lacking ? " · " + stage::coloured("缺" + lacking.text(), stage::theme::warning) : "";
    (lacking ? others : affordable)
        .push_back({.id = look,
                    .text = getSitePlan(Army(&team)).name,
                    .note = fmt::format("{} · 兵役 {}{}", doNumber(price.money, "两"), trial.workers(), lack),
                    .emblem = {.sign = "works"}});
  }
  affordable.insert(affordable.end(), others.begin(), others.end());
  return affordable;
}

Choices townsOf(const Army2Build& order) {
  const Reference& reference = order.city.story().reference;
  Choices towns;
  for (Id id : order.stations()) {
    const StationRow& town = reference.city_station[id];
    towns.push_back(
        {.id = id, .text = town.Name, .note = reference.area[town.AreaID].Area, .emblem = {.sign = "city"}});
  }
  return towns;
}

void openBuildTeam(OrderForm form, Army2Build given, PlayedGame game) {
  auto& order = form.fills(given);
  form.help = helpOnBuilding;
  if (!given.look) form.choice("建造", order.look, sitesOf(order)).suggests(1);
  form.choice("城名", order.station, [&order] { return townsOf(order); }).suggests(1).onlyIf([&order] {
    return order.look == siteLook::newTown;
  });
  form.choice("督工", order.leader, [&order] { return choicesOf(order.leaders()); });
  OrderField& site = form.map("工地", order.goal, {PathTarget::route});
  site.suggestsGoal = [&order, found = Map<Route>()]() mutable -> std::optional<PathChoice> {
    ArmyRow team = order.draft();
    if (!found.find(order.look)) found[order.look] = findWayToSite(Army(&team), order.city.point());
    if (found[order.look].empty()) return {};
    return PathChoice{.path = found[order.look]};
  };
  site.decoratesEnd = [&order](stage::Node& end) {
    ArmyRow team = order.draft();
    previewSite(end, Army(&team));
  };
  openCommand(form, game);
}

std::string getWallState(const StoryInfo& story) {
  const std::vector<Action> works = getAction2Style(story, actionStyle::greatWall);
  return isGreatWall(story) ? "已建成"
         : works.empty()    ? "未动工"
                            : "施工中 · 余" + figureText(works.front()->Days) + "天";
}

void openGreatWall(Influence faction, PlayedGame game, std::function<void()> begun) {
  OrderForm form(
      "修建长城", "images/event/great-wall",
      "连缀北边诸塞，以拒胡骑。建成之后，沿边各城人丁兴旺，塞道相通，举国农牧得益，边市可以征税。每年须岁修，所费散入我"
      "方各城府库。");
  const auto& order = form.fills(GreatWallOrder{faction});
  const auto isOwn = [faction](Id id) { return bool(cityOfFaction(faction.story(), id, faction->ID)); };
  OrderForm::Facts facts{{"我方边城", fmt::format("{} / {}座", std::ranges::count_if(ARRAY_CITY_GREATWALL, isOwn),
                                                  std::size(ARRAY_CITY_GREATWALL))}};
  for (const auto& [good, count] : order.materials())
    facts.emplace_back(good.text() + "现有", doNumber(getInfluenceResource2Name(faction, good)));
  facts.emplace_back("建成后岁修", "约" + doNumber(getUpkeepOfTheWall(faction), "两"));
  form.facts = facts;
  form.reports = [begun = std::move(begun)](const std::string& notice) {
    begun();
    alert(notice);
  };
  order.why().empty() ? openCommand(form, game) : alert(order.why());
}

}  // namespace

void openArmy2Build(City city, PlayedGame game) {
  OrderForm form("工程队", "images/event/building",
                 "派工匠与役夫出城，到选定之地兴建设施。到达之后，点选他们下令开工。");
  openBuildTeam(form, {city}, game);
}

void openNewPort(City city, PlayedGame game) {
  OrderForm form("新建港口", "images/event/ships",
                 "在紧邻水面的岸上开港，部队从此可以在那里上下船。到达之后，点选工匠下令开工。");
  openBuildTeam(form, {city, siteLook::port}, game);
}

void openNewPass(City city, PlayedGame game) {
  if (const std::string refusal = whyNoPass(city); !refusal.empty()) return alert(refusal);
  OrderForm form("新建关口", "images/event/great-wall",
                 "在两山夹峙之处筑关，敌军不攻下它便过不去。到达之后，点选工匠下令开工。");
  openBuildTeam(form, {city, siteLook::pass}, game);
}

void openInfluenceExplore(City city, PlayedGame game) {
  OrderForm form("探索队", "images/event/steppe",
                 "派一小队人远行，揭开沿途的迷雾。就地探索，还能寻到为害一方的猛兽与盗匪。");
  auto& order = form.fills(InfluenceExplore{city});
  form.choice("领队", order.leader, choicesOf(order.leaders()));
  form.amount("人数", order.men, Limits{city->ArmyCount, InfluenceExplore::leastMen})
      .atLeast(toInt(InfluenceExplore::leastMen))
      .in("人");
  form.map("路线", order.goal, {PathTarget::route});
  openCommand(form, game);
}

void openFrontierFortressMap(PlayedGame game) {
  const auto window = std::make_shared<std::weak_ptr<stage::Node>>();
  // Its state and its main button are those of the moment it opens.
  const auto reopen = [game, window] {
    if (const auto shown = window->lock()) shown->remove();
    openFrontierFortressMap(game);
  };
  const auto rows = [game] {
    std::vector<City> cities;
    for (Id id : ARRAY_CITY_GREATWALL)
      if (const City city = game.story().cities[id]) cities.push_back(city);
    return cities;
  };
  TableOf<City> table{
      .rows = rows,
      .columns = {nameColumn<City>("边城", 240, &City::Name),
                  wordColumn<City>("归属", 260, [](City city) { return factionCell(city.influence()); }),
                  countColumn<City>("守军", 200, getArmyCount2Defense),
                  figureColumn<City>("城防", 160, &CityRow::ChengFang)},
      .counted = "城",
      .open = [](City city) { showOnMap(city); },
      .openLabel = "前往",
      .actions = {{.label = "修建长城",
                   .run = [game, reopen](const auto&) { openGreatWall(game.player(), game, reopen); },
                   .sign = "add",
                   .needsRow = false,
                   .isMain = GreatWallOrder{game.player()}.why().empty()}}};
  *window = openTable({.title = "长城", .tabs = {table}, .note = getWallState(game.story()), .narrow = true});
}

void openExpressWay(const ExpressWayRow& way, PlayedGame game) {
  const StoryInfo& story = game.story();
  OrderForm form("修建驰道");
  form.fills(ExpressWayOrder{game.player(), &way});
  form.about = fmt::format("【{}】自{}至{}。建成之后两城百业俱兴，沿途另有驿站。", way.Name,
                           story.cities[way.Start].Name(), story.cities[way.End].Name());
  form.picture = "images/event/highway";
  openCommand(form, game);
}
