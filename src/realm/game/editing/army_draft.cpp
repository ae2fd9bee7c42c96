/*
 * Sets up the fields by which an army is edited by hand. Inputs change the draft's copy, and
 * applying runs the writes of the changed fields on the live army in the order in which the
 * constructor adds them. Status and morale are linked, because the write of a status puts the
 * chosen morale back afterwards. The kind and number of the main troops are linked too: a number
 * needs a kind, and giving up the kind clears the number.
 */
#include "realm/game/editing/army_draft.hpp"

#include <algorithm>

#include "realm/world/army/status.hpp"
#include "realm/world/army/troops.hpp"
#include "store/story.hpp"

namespace {

constexpr std::size_t longestArmyName = 10;
constexpr double mostExperience = 999999;

auto tellChoice(const std::string& what) {
  return [what](const std::string& now) { return "部队" + what + "更改为" + now + "。"; };
}

auto tellGrowth(const std::string& what) {
  return
      [what](double change) { return "部队" + what + "值" + riseOrFall(change) + numberText(std::abs(change)) + "。"; };
}

}  // namespace

ArmyDraft::ArmyDraft(Army army) : RecordDraft(army) {
  const Reference& tables = story.reference;
  // A new name counts as a preference; the other fields here keep the default marker, data.
  addText("army_name", "名称", &ArmyRow::Name, {.title = "请输入部队名称", .longest = longestArmyName},
          [](const std::string& now) { return "部队名称更改为“" + now + "”。"; })
      .marker = EditMarker::preference;
  addCode(
      "boat", "用船", [](ArmyRow& row) -> Id& { return row.BoatStyle; },
      [&tables](Id id) { return tables.army_boat[id].Boat; },
      {"选择战船", everyRowOf(tables.army_boat, &BoatRow::Boat)}, tellChoice("用船"));
  addCode(
      "formation", "阵型", [](ArmyRow& row) -> Id& { return row.extra.formation; },
      [&tables](Id id) { return tables.army_formation[id].Name; },
      {"选择阵型", everyRowOf(tables.army_formation, &FormationRow::Name)}, tellChoice("阵型"));
  addNumber("experience", "经验", column(&ArmyRow::Experience), 0, mostExperience, tellGrowth("经验"));
  addNumber("morale", "士气", column(&ArmyRow::Morale), 0, Percent::high, tellGrowth("士气"));
  addStatus();
  addMainTroops();
}

void ArmyDraft::addStatus() {
  const auto& table = story.reference.army_status;
  EditField& status = addCode(
      "status", "状态", [](ArmyRow& row) -> Id& { return row.Status; }, [&table](Id id) { return table[id].Name; },
      {"选择状态", everyRowOf(table, &CodeRow<"Status">::Name)}, tellChoice("状态"));
  // Wraps the write that addCode made, which is captured by value before it is replaced. It still
  // sets the code and tells the line; the steps after it add what a bare change of the column
  // leaves out.
  status.write = [this, writeCode = status.write](ChangeLines& lines) {
    writeCode(lines);
    // Without its days the spell would be over tomorrow. The morale is what the player has set.
    setArmyStatus(live, copy->Status);
    live.edit().Morale = copy->Morale;
  };
}

void ArmyDraft::addMainTroops() {
  const auto& styles = story.reference.army_style;
  std::vector<EditChoice> kinds = everyRowOf(styles, &ArmyStyleRow::Style);
  // This choice carries an empty Id, which the input below takes as the wish for no main troops.
  kinds.push_back({.name = "无"});
  EditField& kind = addCode(
      "armystyle", "兵种", [](ArmyRow& row) -> Id& { return row.ArmyStyle[armySlot::main]; },
      [&styles](Id id) { return styles.has(id) ? styles[id].Style : "无"; }, {},
      [](const std::string&) { return "部队兵种已成功调整。"; });
  kind.input = [this, kinds]() -> EditInput {
    return ChoiceInput{"选择兵种", kinds, [this](const EditChoice& choice) {
                         copy.edit().ArmyStyle[armySlot::main] = choice.id;
                         // No men may remain without a kind: 3000 men become 0 on choosing 无,
                         // while a change to another kind keeps the 3000.
                         if (!choice.id) copy.edit().ArmyCount[armySlot::main] = 0;
                       }};
  };

  // A hand-made pair, because column takes a whole member and this is one element of an array.
  const Number men{[](Army army) -> double { return army->ArmyCount[armySlot::main]; },
                   [](Army army, double count) { army.edit().ArmyCount[armySlot::main] = count; }};
  // The limits 0 and 0 are placeholders: the input set below replaces the one that would use them,
  // and works out the room whenever it is asked.
  EditField& count = addNumber("armycount", "兵力", men, 0, 0, [](double) { return "部队兵力已成功调整。"; });
  count.input = [this, &styles, men]() -> EditInput {
    // Looks at the copy, so a kind chosen but not yet applied is enough.
    if (!styles.has(copy->ArmyStyle[armySlot::main])) return RefusedInput{"请先设置部队兵种。"};
    return AmountInput{0, roomForMainTroops(), men.get(copy), [this, men](double value) { men.set(copy, value); }};
  };
}

// If the officers can command 10000 and the draft holds 6000, of them 2500 main troops, the others
// take 3500 and 6500 is the limit. When the others alone exceed the command, the result is 0
// instead of a negative bound.
double ArmyDraft::roomForMainTroops() const {
  const double others = getArmyCount(copy) - copy->ArmyCount[armySlot::main];
  return std::max(0.0, std::floor(getMaxArmyCount(live) - others));
}

std::string ArmyDraft::why() const {
  if (copy->Name.empty()) return "部队名称不能为空。";
  // An army that is already without men may still be edited; what is refused is emptying one that
  // has some.
  if (getArmyCount(copy) <= 0 && getArmyCount(live) > 0) return "部队不能没有士兵。";
  return RecordDraft::why();
}
