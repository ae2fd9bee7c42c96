/*
 * Edits an army in a draft that the base window holds together with the callback for applying it.
 * The leader comes from the live army, the units from the draft's copy. Only the main unit can be
 * edited; the others are shown with a button that says why they are fixed.
 */
#include "realm/game/editing/army_draft.hpp"
#include "realm/world/army/troops.hpp"
#include "screens/editors/editor_window.hpp"
#include "screens/editors/editors.hpp"
#include "store/rows/reference.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/officers/presence.hpp"

using namespace stage;

namespace {

class SetArmyExchangeWin : public EditorWindow {
 public:
  SetArmyExchangeWin(Army edited, Refresh applied)
      : EditorWindow("editors/setarmyexchange", std::make_shared<ArmyDraft>(edited), helpPage, std::move(applied)) {}

 private:
  static constexpr int helpPage = 113;

  ArmyDraft& army() const { return draft<ArmyDraft>(); }

  void fill() override {
    // The base fills its own part first; what follows adds to it.
    EditorWindow::fill();
    const Hero leader = army().live.Leader();
    putPortrait(piece<Holder>("icon"), leader);
    piece<Text>("leader").set(leader.FullName(), false);
    text("room", "主力至多 " + doNumber(army().roomForMainTroops(), "人"));
    for (int slot = 0; slot < armySlot::count; ++slot) putUnit(slot);
  }

  // Slots count from 0, the layout's pieces from 1: slot 1 fills unit2, style2 and count2.
  void putUnit(int slot) {
    const std::string number = std::to_string(slot + 1);
    // Read from the copy, so that edits not yet applied are shown.
    const ArmyStyleRow& style = getSlotStyle(army().copy, slot);
    picture("unit" + number, style.IconPath, Fit::contain);
    if (slot == armySlot::main) return;  // its two rows are fields
    text("style" + number, style.Style.empty() ? "无" : style.Style);
    text("count" + number, numberText(army().copy->ArmyCount[slot]));
    button("fixed" + number, [] { alert(ArmyDraft::fixedUnitText); });
  }
};

}  // namespace

void openArmyExchange(Army army, Refresh applied) {
  open<SetArmyExchangeWin>(global().winContainer, army, std::move(applied));
}
