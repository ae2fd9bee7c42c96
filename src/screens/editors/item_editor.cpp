/*
 * Edits an item's skills on an ItemDraft, and can also hand the item over through the draft's
 * take. Skill buttons change the draft and refill the window; the two closing deeds, take and
 * applyItemChanges, go through unless, which runs them when the draft has no objection.
 */
#include "realm/game/editing/item_draft.hpp"
#include "realm/game/editing/levels.hpp"
#include "realm/world/item/item.hpp"
#include "realm/world/officer/skills.hpp"
#include "screens/editors/editor_window.hpp"
#include "screens/editors/editors.hpp"
#include "screens/map/map.hpp"
#include "store/story.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"

namespace {

constexpr int itemHelp = 114;

class SetItemExchangeWin : public EditorWindow {
 public:
  SetItemExchangeWin(Item item, Refresh applied)
      : EditorWindow("editors/setitemexchange", std::make_shared<ItemDraft>(item), itemHelp, std::move(applied)) {}

 private:
  ItemDraft& edit() const { return draft<ItemDraft>(); }

  void fill() override {
    EditorWindow::fill();
    const Item copy = edit().copy;
    picture("icon", copy->IconPath, stage::Fit::contain);
    texts({{"item_name", copy->Name}, {"kind", getStyle(copy)}});
    for (Id skill : editableSkills())
      if (has(skill.text())) putSkill(skill);
    // The button is always set up, but shows just while the story is a played game that has a
    // player.
    button("get_item", [this] { unless(edit().whyNotTaken(), &ItemDraft::take); }).visible =
        playedGame(edit().story) && edit().story.player();
    button("confirm", [this] { unless(edit().why(), &ItemDraft::applyItemChanges); });
  }

  void putSkill(Id skill) {
    text(skill.text(), getSkillName(edit().story, skill));
    button(skill.text(), [this, skill] {
      edit().toggleSkill(skill);
      refill();
    }).choose(isHaveSkill(edit().copy, skill));
  }

  // An empty refusal means consent: the deed runs and its lines go to finish. Otherwise the reason
  // is shown, and the window stays open with the draft untouched.
  void unless(const std::string& refusal, ChangeLines (ItemDraft::*deed)()) {
    if (refusal.empty()) finish((edit().*deed)());
    else alert(refusal);
  }
};

}  // namespace

void openItemExchange(Item item, Refresh applied) {
  if (!item) return alert("数据异常。");
  stage::open<SetItemExchangeWin>(global().winContainer, item, std::move(applied));
}
