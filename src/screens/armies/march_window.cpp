// 出征: who goes, and where to.
#include "base/number_text.hpp"
#include "realm/army/troops.hpp"
#include "realm/city/combat.hpp"
#include "realm/city/garrison.hpp"
#include "realm/orders/marching.hpp"
#include "realm/orders/surroundings.hpp"
#include "screens/armies/order_window.hpp"
#include "screens/armies/war_commands.hpp"
#include "screens/global/global.hpp"
#include "screens/global/messages.hpp"
#include "screens/lists/cells.hpp"
#include "screens/map/map.hpp"
#include "screens/tables/table_view.hpp"
#include "stage/rich.hpp"
#include "stage/theme.hpp"
#include "store/story.hpp"

using namespace stage;

namespace {

constexpr std::size_t mostQuartersListed = 10;

TableCell oddsCell(const MarchOutlook& outlook) {
  constexpr double clearLead = 1.5;
  if (!outlook.isReachable) return {"不可达", -1., theme::off};
  if (outlook.foes <= 0) return {"无战事", 0., theme::muted};
  if (outlook.odds >= clearLead) return {"占优", outlook.odds, theme::friendly, "good"};
  if (outlook.odds >= 1 / clearLead) return {"相持", outlook.odds, theme::warning, "neutral"};
  return {"不利", outlook.odds, theme::foe, "bad"};
}

struct Goal {
  PathChoice choice;
  MarchOutlook outlook;
  bool operator==(const Goal& other) const { return choice == other.choice; }
};

class MarchWin : public OrderWindow {
 public:
  MarchWin(CityArmyGo order, Refresh refresh)
      : OrderWindow("armies/march", std::move(refresh)), order_(std::move(order)) {}

 private:
  enum Tab { attack = 1, move };
  const StoryInfo& story() const { return order_.city.story(); }

  void fill() override {
    order_.rationDays = std::min(wantedRations_, order_.mostDaysOfRations());
    order_.isStanding = order_.isStanding && order_.canBeStanding();
    text("where", order_.city.Name() + " · 军粮 " + doNumber(order_.city.influence()->Food, "石"));
    tabs("tab", 2, tab_, [this](int tab) { showGoals(Tab(tab)); });
    putAmount(
        "rations", "口粮天数",
        {.value = order_.rationDays, .most = order_.mostDaysOfRations(), .unit = "天", .set = [this](double days) {
           wantedRations_ = days;
         }});
    const auto toggle = [this] {
      order_.isStanding = !order_.isStanding;
      refill();
    };
    button("standing", toggle, order_.canBeStanding()).choose(order_.isStanding);
    fillOutlook();
    putPriceOf(order_);
    button("pick", [this] { pickOnMap(); });
    button("confirm", [this] { setOut(); });
  }

  void fillOutlook() {
    const MarchOutlook outlook = order_.outlook();
    std::vector<KeyFigure> figures{{"men", "我军", countMen(order_.armies), "人"},
                                   {"turn", "行程", 1. * outlook.days, "天"}};
    figures.push_back({"foe", "敌军", outlook.foes, "人"});
    figures.push_back({"army", "每合约歼敌", outlook.dealt, "人"});
    figures.push_back({"fire", "每合约折损", outlook.taken, "人"});
    putKeyFigures(piece<Holder>("figures"), figures);
  }

  void opened() override {
    tableIn(piece<Holder>("armies"), {.rowHeight = 76, .hasFoot = false}).show(armyTable());
    showGoals(attack);
  }
  bool takes(const std::string& key) override { return goals().takes(key); }
  TableView& goals() { return tableIn(piece<Holder>("goals"), {.rowHeight = 58, .hasFoot = false}); }

  TableOf<Army> armyTable() {
    const auto name = [](Army army) {
      TableCell cell = heroCell(army.Leader());
      cell.text = army->Name;
      return cell;
    };
    const auto choose = [this](const std::vector<Army>& chosen) {
      order_.armies = chosen;
      goals().reload();
      refill();
    };
    return {
        .rows = [this] { return getArmiesReady(order_.city); },
        .columns = {nameColumn<Army>("部队", 290, name),
                    wordColumn<Army>("主力", 150, [](Army army) { return getSlotStyle(army, armySlot::main).Style; }),
                    figureColumn<Army>("兵力", 140, [](Army army) { return getArmyCount(army); })},
        .choosing = Choosing::several,
        .chosen = order_.armies,
        .chose = choose};
  }

  // ---- the goal
  std::vector<Goal> listGoals() const {
    std::vector<PathChoice> choices = tab_ == attack ? order_.foes() : std::vector<PathChoice>();
    if (tab_ == move)
      for (City city : getOwnQuarters(order_.city))
        if (choices.size() < mostQuartersListed) choices.push_back({.city = city->ID});
    if (pointed_ && !::contains(choices, *pointed_)) choices.insert(choices.begin(), *pointed_);
    std::vector<Goal> listed;
    CityArmyGo trial = order_;
    for (const PathChoice& choice : choices) {
      trial.goal = choice;
      listed.push_back({choice, trial.outlook()});
    }
    return listed;
  }

  std::vector<Column<Goal>> goalColumns() const {
    const auto cityOf = [this](const Goal& goal) { return story().cities[goal.choice.city]; };
    const auto armyOf = [this](const Goal& goal) { return story().armies[goal.choice.army]; };
    const auto name = [=](const Goal& goal) {
      if (const City city = cityOf(goal)) return TableCell{.text = city.Name(), .sign = "city"};
      return armyOf(goal) ? TableCell{.text = armyOf(goal)->Name, .sign = "army"}
                          : TableCell{.text = "所指之处", .sign = "route"};
    };
    const auto owner = [=](const Goal& goal) {
      return factionCell(cityOf(goal) ? cityOf(goal).influence() : armyOf(goal).influence());
    };
    const auto men = [=](const Goal& goal) {
      return countCell(cityOf(goal) ? getDefendingForce(cityOf(goal)) : getArmyCount(armyOf(goal)));
    };
    return {nameColumn<Goal>("目标", 230, name),
            wordColumn<Goal>("归属", 190, owner),
            figureColumn<Goal>("兵力", 140, men),
            figureColumn<Goal>("城防", 120, [=](const Goal& goal) { return countCell(cityOf(goal)->ChengFang); }),
            figureColumn<Goal>("天数", 120, [](const Goal& goal) { return countCell(goal.outlook.days); }),
            wordColumn<Goal>("胜算", 160, [](const Goal& goal) { return oddsCell(goal.outlook); })};
  }

  void showGoals(Tab tab) {
    if (std::exchange(tab_, tab) != tab) pointed_.reset();
    const std::vector<Goal> listed = listGoals();
    const auto first = std::ranges::find_if(listed, [](const Goal& goal) { return goal.outlook.isReachable; });
    order_.goal = pointed_ ? *pointed_ : first == listed.end() ? PathChoice() : first->choice;
    const auto choose = [this](const std::vector<Goal>& chosen) {
      order_.goal = chosen.empty() ? PathChoice() : chosen.front().choice;
      refill();
    };
    goals().show(TableOf<Goal>{.rows = [this] { return listGoals(); },
                               .columns = goalColumns(),
                               .empty = "附近没有这样的目标",
                               .chosen = {{order_.goal}},
                               .chose = choose});
    refill();
  }

  void pickOnMap() {
    const auto chosen = [this](const std::optional<PathChoice>& choice) {
      if (!choice) return;
      pointed_ = choice->city || choice->army ? PathChoice{.city = choice->city, .army = choice->army} : *choice;
      showGoals(tab_);
    };
    initMoveContainer({.start = order_.city.point(), .chosen = whileOpen(chosen)});
  }

  void setOut() {
    give(order_, [this](const std::string& reply) {
      if (!order_.isStanding) showOnMap(order_.armies.front());
      addInformationWin({.content = reply, .hero = order_.armies.front().Leader()});
    });
  }

  CityArmyGo order_;
  Tab tab_ = attack;
  std::optional<PathChoice> pointed_;  // on the map
  double wantedRations_ = CityArmyGo::usualRationDays;
};

}  // namespace

void openCityArmyGo(City city, Refresh refresh) { openMarch(city, getArmiesReady(city), std::move(refresh)); }

void openMarch(City city, std::vector<Army> chosen, Refresh refresh) {
  const CityArmyGo order{.city = city, .armies = std::move(chosen)};
  if (order.armies.empty()) return alert(order.why());
  open<MarchWin>(global().winContainer, order, std::move(refresh));
}
