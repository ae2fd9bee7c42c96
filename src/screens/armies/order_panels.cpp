#include "screens/armies/order_panels.hpp"

#include "base/number_text.hpp"
#include "realm/affairs/soldiering/modes.hpp"
#include "realm/throne/army/field_endings.hpp"
#include "realm/throne/army/field_modes.hpp"
#include "realm/throne/army/field_routes.hpp"
#include "realm/throne/army/site_work.hpp"
#include "realm/throne/orders/refusals.hpp"
#include "realm/world/army/codes.hpp"
#include "realm/world/army/orders.hpp"
#include "realm/world/army/reach.hpp"
#include "screens/armies/army_details.hpp"
#include "screens/armies/army_words.hpp"
#include "screens/armies/field_talk.hpp"
#include "screens/armies/order_sheet.hpp"
#include "screens/armies/site_preview.hpp"
#include "screens/duels/duels.hpp"
#include "screens/map/map.hpp"
#include "store/story.hpp"
#include "toolkit/dialogs/list_picker.hpp"
#include "toolkit/dialogs/text_entry.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/global/path_request.hpp"

namespace {

using Close = SheetOrder::Close;
using Run = decltype(SheetOrder::run);

// ---- when the sheet closes

template <class Act> Run closingFirst(Act act) {
  return [act](Army army, PlayedGame game, const Close& close) {
    close();
    if constexpr (std::is_invocable_v<Act, Army>) act(army);
    else act(army, game);
  };
}

template <class Judge> Run givenAtOnce(Judge judge) {
  return closingFirst([judge](Army army, PlayedGame game) { giveFieldOrder(judge(army), game); });
}

Run closingWhenGiven(FieldOrder (*judge)(Army)) {
  return [judge](Army army, PlayedGame game, const Close& close) { giveFieldOrder(judge(army), game, close); };
}

Run pickedOnMap(FieldOrders (*judge)(Army, const PathChoice&), PathRequest request = {}) {
  return closingFirst([judge, request](Army army, PlayedGame game) {
    PathRequest asked = request;
    asked.start = army.point();
    asked.chosen = [judge, army, game](const std::optional<PathChoice>& choice) {
      if (!choice) return;
      for (const FieldOrder& order : judge(army, *choice)) giveFieldOrder(order, game);
    };
    initMoveContainer(asked);
  });
}

// ---- what several panels offer

void showPath(Army army) { showArmyPath2(army->MovePath, army->extra.moved_position); }

SheetOrder dismissal(Army army) {
  return {"set_dismiss", "将领回城，士兵散入最近城池的民间", whyNoOrders(army), closingWhenGiven(orderDismissal)};
}

SheetOrder pathView() { return {"show_path", "查看已走与未走的路", "", closingFirst(showPath)}; }

SheetOrder details(const char* button = "show_details") {
  return {button, "将领、编制与战绩", "", closingFirst(openArmyDetails)};
}

// ---- battle armies

void pickPlan(Army army) {
  ListEntries entries;
  for (const ArmyPlan& plan : getArmyPlans())
    entries.push_back({.name = plan.name,
                       .order = double(entries.size()),
                       .value = double(plan.action),
                       .note = *army->extra.reach_action == double(plan.action) ? "现行方针" : plan.about,
                       .emblem = {.sign = plan.sign},
                       .dead = whyNoMode(army, plan.action)});
  pickOne("抵达之后", entries, [army](const ListEntry& plan) { setReachAction(army, ReachAction(toInt(plan.value))); });
}

SheetOrder standingMode(const char* button, Army army, ReachAction mode) {
  const double price = getModePrice(army);
  // A camp is always offered, and tells of its price when it is asked for.
  const std::string lack = mode == ReachAction::camp ? "" : whyNoMode(army, mode);
  return {button, getArmyPlan(mode).about + (price > 0 ? " · " + doNumber(price, "两") : ""),
          firstOf({whyNoLeadersOrders(army), lack}), givenAtOnce([mode](Army same) { return orderMode(same, mode); })};
}

void challenge(Army army, PlayedGame, const Close& close) {
  const auto chosen = [army, close](const std::optional<PathChoice>& choice) {
    close();
    if (!choice) return;
    if (const std::string why = whyNoChallenge(army, *choice); !why.empty()) alert(why);
    else if (const City city = army.story().cities[choice->city]) setBattleSolo(army, city);
    else setBattleSolo(army, army.story().armies[choice->army], true);
  };
  initMoveContainer({.start = army.point(),
                     .kinds = {PathTarget::city, PathTarget::army},
                     .chosen = chosen,
                     .lit = getChallengeable(army)});
}

SheetOrder patrol(Army army) {
  const std::string why = whyNoLeadersOrders(army);
  if (*army->extra.army_return > 0)
    return {"set_return", "入城之后不再折返", why, givenAtOnce(orderEndOfPatrol), "取消巡逻"};
  return {"set_return", "在出发地与另一座城之间往返", why,
          pickedOnMap(orderPatrol, {.range = getArmyAttackRange2(army)}), "设置巡逻"};
}

// ---- build teams

void askForSiteName(Army team, FieldOrder order, PlayedGame game, const Close& close) {
  const auto begin = [team, order, game, close](const std::string& name) {
    if (!name.empty())
      giveFieldOrder({.give = [team, name] { beginSite(team, name); }, .reply = order.reply}, game, close);
  };
  const auto ask = [begin] {
    constexpr std::size_t longestName = 6;
    confirm("主公，请赐新建筑的名称。",
            [begin] { askForText({.title = "请输入新建筑名称", .longest = longestName}, begin); });
  };
  giveFieldOrder({.question = order.question, .give = ask}, game);
}

void build(Army team, PlayedGame game, const Close& close) {
  const FieldOrder order = orderBuilding(team);
  order.give&& getSitePlan(team).isNamedByRuler ? askForSiteName(team, order, game, close)
                                                : giveFieldOrder(order, game, close);
}

}  // namespace

void openBattleArmyPanel(Army army, PlayedGame game) {
  const std::string why = whyNoOrders(army);
  openOrderSheet(
      "battle", army, game,
      {{"edit_path", "在地图上指定攻击目标、要进的城或行军路线", why,
        pickedOnMap(orderRoute, {.range = getArmyAttackRange2(army)})},
       {"set_plan", "抵达之后：" + getArmyPlan(army).name, why, closingFirst(pickPlan)},
       standingMode("set_stay", army, ReachAction::camp),
       standingMode("set_fortress", army, ReachAction::fortress),
       standingMode("set_tower", army, ReachAction::tower),
       standingMode("set_trap", army, ReachAction::trap),
       {"set_ambush", "向近处的敌将叫阵单挑",
        firstOf({why, refuseIf(getChallengeable(army).empty(), "近处没有能应战的敌将。")}), challenge},
       {"set_retreat", "丢下伤兵，径回出发地", whyNoLeadersOrders(army), closingWhenGiven(orderQuickRetreat)},
       patrol(army),
       dismissal(army),
       pathView(),
       details()});
}

void openFixedModePanel(Army army, PlayedGame game) {
  const std::string why = whyNoOrders(army);
  openOrderSheet("fixed", army, game,
                 {{"army_target", "指定两倍射程之内的城池或部队", firstOf({why, whyNoFixedTarget(army)}),
                   pickedOnMap(orderFixedTarget, {.kinds = {PathTarget::city, PathTarget::army}})},
                  {"army_reset", "拔营起行，随后" + describeOrder(army), why, givenAtOnce(orderBackToBattle)},
                  dismissal(army),
                  details()});
}

void openBuildTeamPanel(Army army, PlayedGame game) {
  const SitePlan plan = getSitePlan(army);
  const PathRequest site{.kinds = {PathTarget::city, PathTarget::route},
                         .check = [army](stage::Node& end) { previewSite(end, army); }};
  openOrderSheet(
      "builders", army, game,
      {{"edit_path", "另选工地，或回城", whyNoOrders(army), pickedOnMap(orderTeamRoute, site)},
       dismissal(army),
       {"set_build", fmt::format("就地建造{}，需时{}天", plan.name, plan.days), whyNoLeadersTask(army), build}});
}

void openCaravanPanel(Army army, PlayedGame game) {
  const std::string why = whyNoOrders(army);
  openOrderSheet(
      "caravan", army, game,
      {{"set_mode", fmt::format("现为{}", getTradeModeName(army)), why, givenAtOnce(orderNextTradeMode)},
       dismissal(army),
       {"show_path", pathView().about, why, [](Army caravan, PlayedGame, const Close&) { showPath(caravan); }},
       details("army_details")});
}

void openExplorerPanel(Army army, PlayedGame game) {
  const bool searches = army->ArmyType == armyType::exploring;
  openOrderSheet("explorers", army, game,
                 {{"edit_path", "另选去处，或回城", firstOf({whyNoOrders(army), refuseIf(searches, "须先结束探索。")}),
                   pickedOnMap(orderTeamRoute)},
                  dismissal(army),
                  {"set_explore", searches ? "收拾行装，准备上路" : "就地搜寻为害一方的猛兽与盗匪",
                   whyNoLeadersTask(army), givenAtOnce(orderExploring), searches ? "结束探索" : "开始探索"}});
}

void openTransportPanel(Army army, PlayedGame game) {
  openOrderSheet("transport", army, game,
                 {{"edit_path", "改送我方的另一座城", whyNoOrders(army),
                   pickedOnMap(orderTransportRoute, {.kinds = {PathTarget::city}})},
                  dismissal(army),
                  pathView(),
                  details()});
}
