/*
 * Asks the player for a newborn's two names and writes them to the child only when both are there.
 * Each typed name is kept in the window and refills it; keeping the drawn names just closes it and
 * leaves the record alone. The callback sits in the window's `closed` until a confirmed naming
 * hands it on to the message that follows.
 */
#include "screens/officers/naming.hpp"

#include "realm/world/faction/reign.hpp"
#include "realm/world/officer/identity.hpp"
#include "stage/window.hpp"
#include "store/story.hpp"
#include "toolkit/dialogs/text_entry.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/officers/presence.hpp"

namespace {

constexpr std::size_t longestName = 4;

class SetChildNameWin : public stage::Window {
 public:
  SetChildNameWin(Hero child, std::function<void()> done)
      : Window({.layout = "officers/setchildname", .veil = .8, .closesAtBack = false, .place = small}), child_(child) {
    closed = std::move(done);
  }

 private:
  void fill() override {
    const int round = child_.story().round();
    texts({{"title", isMale(child_) ? "喜得麟儿" : "喜得千金"},
           {"datetime", getYear2ReignTitle(child_.story(), round) + getMonthtoString(round) + getRoundtoString(round)},
           {"familyname", child_->FamilyName},
           {"drawn", fmt::format("太史拟名“{}”，字“{}”", child_->Name, child_->Name2)}});
    fillParent("father", child_.Father());
    fillParent("mother", child_.Mother());
    fillName("1", name_, "请输入子女名字");
    fillName("2", courtesyName_, "请输入子女字号");
    show("close", false);
    button("keep", [this] { close(); });
    button("confirm", [this] { accept(); });
    // The two buttons change places in this call as soon as either name has been typed.
    name_.empty() && courtesyName_.empty() ? lead("keep", "confirm") : lead("confirm", "keep");
  }

  void fillParent(const std::string& side, Hero parent) {
    show(side, bool(parent));
    if (!parent) return;
    putPortrait(piece<stage::Holder>(side + ".icon"), parent, true);
    text(side + ".name", parent.FullName());
  }

  void fillName(const std::string& number, std::string& name, const char* prompt) {
    auto& shown = piece<Text>("childname" + number);
    shown.set(name.empty() ? "？" : name, false);
    shown.alpha = name.empty() ? .35 : 1;
    shown.mouseEnabled = false;
    button("select_name" + number, [this, &name, prompt] {
      // `name` refers to a member of this window, so the answer goes through whileOpen rather than
      // straight to the lambda.
      askForText({.title = prompt, .text = name, .longest = longestName},
                 whileOpen([this, &name](const std::string& typed) {
                   name = typed;
                   refill();
                 }));
    });
  }

  void accept() {
    const char* kind = isMale(child_) ? "儿子" : "女儿";
    // Both checks come before the first edit, so a half-filled form changes nothing in the record.
    if (name_.empty()) return alert(fmt::format("请替{}取名", kind));
    if (courtesyName_.empty()) return alert(fmt::format("请替{}取字", kind));
    child_.edit().Name = name_;
    child_.edit().Name2 = courtesyName_;
    const Hero mother = child_.Mother();
    // FullName is read after the edits and so gives the new name. The exchange empties `closed`,
    // so that close() below does not run it a second time; it now belongs to the message. Without
    // a mother the words address the lord instead.
    addInformationWin(
        {.content = fmt::format("{}{}以后就叫“{}”了", mother ? "夫君，我们的" : "主公，您的", kind, child_.FullName()),
         .hero = mother,
         .action = std::exchange(closed, {})});
    close();
  }

  Hero child_;
  std::string name_, courtesyName_;
};

}  // namespace

void openNaming(Hero child, std::function<void()> closed) {
  stage::open<SetChildNameWin>(global().winContainer, child, std::move(closed));
}
