/*
 * Edits an officer through a window laid over a HeroDraft. The buttons and pickers change the
 * draft's copy, or hold a picture in the window, and then refill, so what is shown is read back
 * from the draft. Confirm runs in a fixed order: the draft may refuse, then a picture of the
 * player's own is stored as a file, and then the draft's changes go to finish. The pickers answer
 * later through callbacks that hold the window, so they are wrapped in whileOpen.
 */
#include "base/lists.hpp"
#include "realm/game/editing/hero_draft.hpp"
#include "realm/game/editing/levels.hpp"
#include "realm/world/officer/skills.hpp"
#include "screens/editors/editor_window.hpp"
#include "screens/editors/editors.hpp"
#include "screens/editors/figure_chooser.hpp"
#include "screens/editors/portrait_chooser.hpp"
#include "toolkit/dialogs/list_picker.hpp"
#include "toolkit/dialogs/officer_picker.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/officers/presence.hpp"

namespace {

constexpr int heroHelp = 116;

class SetHeroExchangeWin : public EditorWindow {
 public:
  SetHeroExchangeWin(Hero hero, Refresh applied)
      : EditorWindow("editors/setheroexchange", std::make_shared<HeroDraft>(hero), heroHelp, std::move(applied)) {}

 private:
  HeroDraft& edit() const { return draft<HeroDraft>(); }
  // Hero is a handle on a row, so returning it by value still lets copy().edit() change the
  // draft's own row.
  Hero copy() const { return edit().copy; }

  void fill() override {
    EditorWindow::fill();
    fillSitter();
    fillLevels();
    // The handler takes its own copy of the collection, because the loop's reference is gone by
    // the time the button is pressed.
    for (const HeroDraft::Collection& collection : edit().collections())
      button("select_" + collection.field, [this, collection] { pickSeveral(collection); });
    for (const HeroDraft::Bond& bond : HeroDraft::bonds)
      button(std::string("select_") + bond.field, [this, bond] { pickRelatives(bond); });
    button("select_solo", [this] {
      openSelectSolo(copy(), whileOpen([this](Id figure) {
                       copy().edit().SoloID = figure;
                       refill();
                     }));
    });
    // Anything above 0 counts as set: 3 turns to 0, and the next press gives 1.
    changes("get_hero_action", [this] {
      copy().edit().isAction = copy()->isAction > 0 ? 0 : 1;
    }).choose(copy()->isAction > 0);
    changes("full_skill", [this] { edit().setFullSkill(); });
    changes("full_formation", [this] { edit().setFullFormation(); });
    changes("full_property", [this] { edit().setFullProperty(); });
    button("confirm", [this] { applyEdit(); });
  }

  // The change must run before refill, which reads the draft again. The button is returned so that
  // the caller can mark it as chosen.
  stage::Button& changes(const std::string& path, std::function<void()> change) {
    return button(path, [this, change] {
      change();
      refill();
    });
  }

  void fillSitter() {
    // A picture of the player's own comes first, since the draft cannot name it before it has a
    // file.
    if (ownPortrait_) putOwnPortrait(piece<stage::Holder>("icon"), ownPortrait_);
    else putPortrait(piece<stage::Holder>("icon"), copy());
    piece<Text>("hero_name").set(copy().FullName(), false);
    button("select_icon", [this] {
      openSelectHeroIcon(copy()->CultureID, whileOpen([this](const ChosenPortrait& chosen) {
                           // Assigned even when empty, so that taking a gallery portrait drops an
                           // own picture picked earlier. With an own picture the draft keeps its
                           // old path until applyEdit.
                           ownPortrait_ = chosen.picture;
                           if (!ownPortrait_) copy().ThumbPath(Id(chosen.path));
                           refill();
                         }));
    });
  }

  void fillLevels() {
    // Skills and formations share this; the member pointer says which draft method steps the code.
    // A code without a place in the layout is passed over. Level 3 shows the name followed by 3,
    // level 0 the bare name, unmarked.
    const auto toggle = [this](Id code, const std::string& name, double level, void (HeroDraft::*step)(Id)) {
      if (!has(code.text())) return;
      text(code.text(), level > 0 ? name + numberText(level) : name);
      changes(code.text(), [this, code, step] { (edit().*step)(code); }).choose(level > 0);
    };
    for (Id code : editableSkills())
      toggle(code, getSkillName(edit().story, code), isHaveSkill(copy(), code), &HeroDraft::stepSkill);
    for (Id code : editableFormations())
      toggle(code, getFormationName(edit().story, code), isHaveFormation(copy(), code), &HeroDraft::stepFormation);
  }

  void pickSeveral(const HeroDraft::Collection& collection) {
    ListChoice choice{.title = collection.title, .several = true};
    for (const EditChoice& one : collection.choices) choice.entries.push_back({.name = one.name, .id = one.id});
    // In his own order: the first kind of troops is the one that he leads.
    for (Id held : copy()->extra.*collection.codes) {
      // A held code that has no entry is passed over, and one held twice is chosen once: held 5,
      // 9, 5 with entries 5 and 7 gives just 5.
      const auto entry = std::ranges::find(choice.entries, held, &ListEntry::id);
      const bool isNew = std::ranges::find(choice.chosen, held, &ListEntry::id) == choice.chosen.end();
      if (entry != choice.entries.end() && isNew) choice.chosen.push_back(*entry);
    }
    // The setter is copied out because collection is a reference that need not outlive this call,
    // while the answer comes later.
    pickFromList(std::move(choice), whileOpen([this, write = collection.write](const ListEntries& chosen) {
                   std::vector<Id> codes;
                   for (const ListEntry& entry : chosen) codes.push_back(entry.id);
                   (copy().*write)(std::move(codes));
                   refill();
                 }));
  }

  void pickRelatives(const HeroDraft::Bond& bond) {
    // A live record without a place is taken for a self-made officer who is in no scenario yet.
    if (!edit().live->place) return alert("自建人物加入剧本后才能设置亲属。");
    if (const std::string why = whyNoRelatives(copy(), bond.kind); !why.empty()) return alert(why);
    // Sworn brothers and wives may be several; the other kinds take one person.
    pickOfficers({.heroes = getRelativeCandidates(edit().live, copy(), bond.kind),
                  .chosen = getRelatives(copy(), bond.kind),
                  .several = isOneOf(bond.kind, {Relative::swornBrother, Relative::wife}),
                  .title = std::string("选择") + bond.label},
                 whileOpen([this, bond](const std::vector<Hero>& chosen) {
                   // The window is refilled after a refusal too, so it shows the relatives as they
                   // really stand.
                   if (const std::string why = chooseRelatives(copy(), bond.kind, chosen); !why.empty()) alert(why);
                   refill();
                 }));
  }

  // The file comes first: an officer never names a portrait that is not there.
  void applyEdit() {
    // Asked before anything is stored, so a refused edit leaves no picture file behind.
    if (const std::string why = edit().why(); !why.empty()) return alert(why);
    if (ownPortrait_) {
      // The exchange empties the field first, so the refill shows the draft's portrait again. If
      // storing fails, the window stays open with the other edits, and the next confirm goes on
      // without the picture.
      const std::string file = storeOwnPortrait(std::exchange(ownPortrait_, nullptr));
      refill();
      if (file.empty()) return alert("肖像无法保存，仍用原来的肖像。");
      copy().ThumbPath(Id(file));
    }
    finish(edit().applyHeroChanges());
  }

  // Null unless a picture was taken from disk and has not been stored yet.
  stage::Surface ownPortrait_;
};

}  // namespace

void openHeroExchange(Hero hero, Refresh applied) {
  if (!hero) return alert("数据异常。");
  stage::open<SetHeroExchangeWin>(global().winContainer, hero, std::move(applied));
}
