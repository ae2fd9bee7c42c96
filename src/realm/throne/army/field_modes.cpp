#include "realm/throne/army/field_modes.hpp"

#include "base/number_text.hpp"
#include "realm/affairs/soldiering/modes.hpp"
#include "realm/world/army/army.hpp"
#include "realm/world/army/caravan.hpp"
#include "realm/world/army/modes.hpp"
#include "realm/world/officer/codes.hpp"
#include "realm/world/officer/dialogue.hpp"
#include "realm/world/officer/skills.hpp"
#include "store/story.hpp"

namespace {

constexpr const char* noMoney = "主公，金钱不足，无法执行指令。";

struct Mode {
  ReachAction action;
  void (*begin)(Army);
  const char* work;
  const char* pricedWork = work;
};
constexpr Mode modes[] = {
    {ReachAction::camp, setArmyCampMode, "驻扎军营", "建设驻扎军营"},
    {ReachAction::fortress, setArmyFortressMode, "建设要塞"},
    {ReachAction::tower, setArmyTowerMode, "建设箭塔"},
    {ReachAction::trap, setArmyTrapMode, "建设陷阱"},
};

constexpr const char* tradeModeNames[] = {"单次贸易", "循环贸易", "回程贸易"};

}  // namespace

std::string whyNoMode(Army army, ReachAction mode) {
  if (mode == ReachAction::none) return "";
  if (mode != ReachAction::camp && !army.Leader()) return "部队没有主将。";
  if (!isCampModeEnabled(army)) return noMoney;
  const auto unskilled = [army](Id skill) { return "军中无人通晓【" + getSkillName(army.story(), skill) + "】。"; };
  if (mode == ReachAction::trap && !isTrapModeEnabled(army)) return unskilled(heroSkill::trap);
  if (mode == ReachAction::ambush && !isAmbushModeEnabled(army)) return unskilled(heroSkill::ambush);
  return "";
}

FieldOrder orderMode(Army army, ReachAction action) {
  const auto mode = std::ranges::find(modes, action, &Mode::action);
  if (mode == std::end(modes)) return {};
  const Hero leader = army.Leader();
  if (isOnWater(army)) return refuse(fmt::format("主公，此位置不适合{}。", mode->work), leader);
  if (std::string why = whyNoMode(army, action); !why.empty()) return refuse(why);
  const double price = getModePrice(army);
  const std::string question = price > 0
                                   ? fmt::format("主公，{}需要{}两，是否执行？", mode->pricedWork, numberText(price))
                                   : fmt::format("主公，即将原地{}，是否执行？", mode->work);
  return {.question = {question, leader},
          .give = [army, mode] { mode->begin(army); },
          .reply = {"臣，遵命！", leader, situation::obeys}};
}

FieldOrder orderBackToBattle(Army army) {
  const auto give = [army] {
    army.edit().ArmyType = armyType::battle;
    if (const Hero leader = army.Leader()) leader.edit().isAction = 1;
  };
  return {.question = {"部队将恢复成为出战状态，是否执行？", army.Leader()}, .give = give};
}

FieldOrder orderExploring(Army explorers) {
  if (explorers->ArmyType != armyType::exploring)
    return {.give = [explorers] { setArmyExploreMode(explorers); }, .reply = {"已开始原地探索。", explorers.Leader()}};
  const auto stop = [explorers] {
    setArmyNormalMode(explorers);
    if (explorers->ArmyType == armyType::exploring) explorers.edit().ArmyType = armyType::explorers;
  };
  return {.give = stop, .reply = {"已停止原地探索。", explorers.Leader()}};
}

FieldOrder orderNextTradeMode(Army caravan) {
  const auto next = (static_cast<std::size_t>(getBusinessMode(caravan)) + 1) % std::size(tradeModeNames);
  return {.give = [caravan, next] { setBusinessMode(caravan, static_cast<BusinessMode>(next)); },
          .reply = {fmt::format("已更改为{}模式。", tradeModeNames[next])}};
}

const char* getTradeModeName(Army caravan) {
  return tradeModeNames[static_cast<std::size_t>(getBusinessMode(caravan)) % std::size(tradeModeNames)];
}
