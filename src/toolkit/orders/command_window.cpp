// The one window for all commands: a scene and what the command is for, a row a field, the reckoning, then the answer.
#include "base/number_text.hpp"
#include "realm/world/officer/identity.hpp"
#include "stage/rich.hpp"
#include "stage/theme.hpp"
#include "stage/utf8.hpp"
#include "stage/window.hpp"
#include "toolkit/dialogs/description.hpp"
#include "toolkit/global/announcement.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/officers/manners.hpp"
#include "toolkit/officers/speech.hpp"
#include "toolkit/orders/field_rows.hpp"
#include "toolkit/orders/price_view.hpp"

using namespace stage;

namespace {

constexpr double factHeight = 50, air = 20;

void putFactLines(const Put& on, double y, double width, const OrderForm::Facts& facts) {
  for (const auto& [label, value] : facts) {
    on.rect({0, y + 2, width, factHeight - 4}, theme::gaugeGround, .05);
    // The value starts where its label ends: a label 100 wide puts it at 132.
    const double taken = on.text({16, y, width / 2, factHeight}, label, {.font = "label"}).textWidth() + 32;
    on.text({taken, y, width - taken - 16, factHeight}, "", {.font = "value"}).set(value, true);
    y += factHeight;
  }
}

// Gives where they end.
double putWords(const Put& on, double width, const std::string& words, const OrderForm::Facts& facts) {
  // Zero tells the callers that nothing was written, so that they leave no gap for it.
  if (words.empty() && facts.empty()) return 0;
  stage::Text& about = on.text({4, 0, width - 8, 0}, "", {.font = "prose", .size = 28});
  about.set(saidToPlayer(words), true);
  // The box starts with no height and grows to fit its wrapped text, and about.h is the real
  // height only after this.
  about.grow();
  putFactLines(on, about.h, width, facts);
  return about.h + factHeight * double(facts.size());
}

// The picture takes what the words leave of the height, within reason. Gives where it all ends.
double putScene(const Put& on, double width, double height, const std::string& picture, const std::string& about,
                const OrderForm::Facts& facts) {
  constexpr double lowest = 340, highest = 560;
  // The words are written first, at the top, because their height decides that of the picture;
  // they are moved below it afterwards.
  Node& words = on.on.add(std::make_shared<Node>());
  const double written = putWords(Put(words), width, about, facts);
  if (picture.empty()) return written;
  const double under = written > 0 ? written + air : 0;
  // With a height of 700 and words of 200, the picture gets 700 - 220 = 480 and all ends at 700.
  // With a height of 400 it keeps its least, 340, and all ends at 560, beyond what was asked;
  // putSheet() then grows the window.
  const Box frame{0, 0, width, std::clamp(height - under, lowest, highest)};
  on.picture(frame, shownToPlayer(picture)).fit = Fit::cover;
  on.skin(frame, "frame");
  words.y = frame.h + air;
  return frame.h + under;
}

void giveAnswer(const OrderForm& form, const std::vector<Hero>& chosen, const std::string& plain,
                const std::string& notice) {
  // A form with its own report takes over entirely, and no officer speaks.
  if (form.reports) return form.reports(notice);
  const auto first =
      std::ranges::find_if(chosen, [](Hero hero) { return isLive(hero) && !isPrisoner(hero) && isHero2Player(hero); });
  // With no officer fit to answer, or if the first one is the faction's leader himself, the bare
  // notice is shown, or nothing if it is empty.
  if (first == chosen.end() || isLeader2Influence(*first)) return notice.empty() ? void() : alert(notice);
  // Without a situation to answer, the plain words are used and no voice is played.
  const std::string line = form.answer ? getHeroDialog(*first, form.answer, plain) : plain;
  const char* between = line.empty() || notice.empty() ? "" : "<br>";
  addInformationWin({.content = line + between + notice, .html = true, .hero = *first});
}

bool hasScene(const OrderForm& form) { return !form.picture.empty() || !form.about.empty(); }

class CommandWin : public Window {
 public:
  CommandWin(std::string title, std::vector<OrderForm> forms, PlayedGame game, std::size_t first)
      : Window({.layout = std::ranges::any_of(forms, hasScene) ? "orders/command_scene" : "orders/command",
                .veil = .6,
                .closesAtVeil = false,
                .fit = .96,
                .place = small}),
        title_(std::move(title)),
        shown_(first),
        game_(game),
        amounts_(*this) {
    // Shared, because the callbacks from changerOf() hold on to a draft as well.
    for (OrderForm& one : forms) drafts_.push_back(std::make_shared<OrderDraft>(std::move(one)));
  }

 private:
  OrderDraft& draft() const { return *drafts_[shown_]; }
  const OrderForm& form() const { return draft().form(); }

  void fill() override {
    const Influence payer = form().command.payer();
    const std::string place = form().place ? form().place.Name() : payer->InfluenceName;
    texts({{"title", title_}, {"where", place + (payer ? " · 金钱 " + doNumber(payer->Money, "两") : "")}});
    const Node* focused = stage()->focused();
    // Filling replaces the rows and with them the focused node. Its name outlives it and finds the
    // successor below, so names have to stay the same from one fill to the next.
    const std::string focusName = focused && contains(*focused) ? focused->name() : "";
    putTabs();
    putSheet(payer);
    if (Node* same = focusName.empty() ? nullptr : findNamed(*this, focusName)) stage()->focus(same);
    button("help", [this] { openHelp(form().help); }).visible = form().help > 0;
    button("cancel", [this] { close(); });
    // A plea is a gentler refusal and is shown muted.
    const auto [refusal, isPlea] = draft().refusal();
    offer(
        "confirm", [this] { ask(); }, isPlea ? coloured(refusal, theme::muted) : refusal);
  }

  static Node* findNamed(Node& within, const std::string& name) {
    // Goes depth first and gives the first match, so names in the window should be unique.
    for (const Ref& child : within.children())
      if (Node* found = child->name() == name ? child.get() : findNamed(*child, name)) return found;
    return nullptr;
  }

  void putTabs() {
    constexpr double width = 164, gap = 4, afterTitle = 56;
    auto& bar = piece<Holder>("tabs");
    bar.removeAll();
    // A single form needs no tabs.
    if (drafts_.size() == 1) return;
    const Text& title = piece<Text>("title");
    // Counts each character as one em wide, which suits Chinese titles: five characters at size 40
    // take 200. The tabs begin 56 after that, but never left of their bar.
    const double first = std::max(0., title.x + double(utf8::length(title_)) * title.look.size + afterTitle - bar.x);
    for (std::size_t i = 0; i < drafts_.size(); ++i) {
      const auto choose = [this, i] {
        // Only the index changes. The other drafts stay in `drafts_`, so what was filled in under
        // a tab is still there on return.
        shown_ = i;
        refill();
      };
      Button& tab = Put(bar).button({first + double(i) * (width + gap), 0, width, bar.h}, "tab",
                                    drafts_[i]->form().title, choose);
      tab.rename("tab" + std::to_string(i + 1));
      tab.choose(i == shown_);
    }
  }

  void putSheet(Influence payer) {
    constexpr double tallest = 810, roomy = 680;
    auto& sheet = piece<Holder>("sheet");
    sheet.removeAll();
    // Made first because its height limits the rows, but put in its place only at the end, when
    // the height of the sheet is known.
    Node& reckoning = sheet.add(std::make_shared<Node>());
    const double reckoned = putReckoning(Put(reckoning), sheet.w, form().command.price(), payer);
    // The rows keep their places when the reckoning shrinks again.
    mostReckoned_ = std::max(mostReckoned_, reckoned);
    const auto changer = [this](std::size_t field) { return changerOf(field); };
    // A reckoning of 200 leaves the rows 810 - 20 - 200 = 590.
    double rows =
        putFieldRows(Put(sheet), sheet.w, tallest - air - mostReckoned_, {drafts_[shown_], changer, amounts_});
    OrderForm::Facts facts = form().facts ? form().facts() : OrderForm::Facts();
    // Where there is nothing to fill in, the words stand in place of the rows.
    std::string about = form().about;
    if (rows == 0 && !form().picture.empty())
      rows = putWords(Put(sheet.add(std::make_shared<Node>(), 0, air)), sheet.w, std::exchange(about, ""),
                      std::exchange(facts, {}));
    // Under a short form the facts fill the gap that the scene beside it would leave.
    if (const double listed = air + factHeight * double(facts.size());
        !facts.empty() && rows + listed + air + mostReckoned_ <= roomy) {
      // With rows of 200, three facts (170) and a reckoning of 200 the sum is 590, within 680, so
      // the facts go here and not beside the picture.
      putFactLines(Put(sheet), rows + air, sheet.w, std::exchange(facts, {}));
      rows += listed;
    }
    height_ = std::max(height_, rows + air + reckoned);
    if (has("scene")) {
      auto& scene = piece<Holder>("scene");
      scene.removeAll();
      const double above = scene.y - sheet.y;
      // The scene starts at another height than the sheet, so `above` converts between the two. It
      // may need more than it was offered, and then the sheet grows with it.
      height_ = std::max(height_, above + putScene(Put(scene), scene.w, height_ - above, form().picture, about, facts));
    }
    // Rests on the lower edge, however few rows there are.
    reckoning.y = height_ - reckoned;
    resize("sheet", height_);
  }

  ChangeField changerOf(std::size_t field) {
    // Captures the draft that is shown now, so that a late edit reaches the form it was meant for
    // even if another tab has been chosen since. whileOpen() guards the use of `this`.
    return whileOpen([this, changed = drafts_[shown_], field](const std::function<void(FieldValue&)>& edit) {
      changed->change(field, edit);
      refill();
    });
  }

  // ---- giving the order
  bool isAllowed() {
    // Settling comes first, as it may change the fields that the refusal is judged by.
    draft().settle();
    const std::string refusal = draft().refusal().text;
    if (refusal.empty()) return true;
    alert(refusal);
    // Shows the fields as they are after settling.
    refill();
    return false;
  }

  void ask() {
    if (!isAllowed()) return;
    if (!form().confirms) return give();
    confirm("主公，即将" + form().confirms() + "，是否执行？", whileOpen([this] {
              // Asked a second time, because the game may have moved on while the question stood
              // open.
              if (isAllowed()) give();
            }));
  }

  void give() {
    // Officers and answer are read before the command runs, since it may change the state that
    // they are drawn from.
    const std::vector<Hero> chosen = draft().officers();
    const std::string plainAnswer = form().plainAnswer();
    const Outcome outcome = game_.carryOut(form().command);
    // The window stays open after a failure, with the form as it was filled in.
    if (!outcome.done) return alert(outcome.text);
    // close() may drop the last other reference to this window, and form() is still read after it.
    const Ref self = shared_from_this();
    close();
    giveAnswer(form(), chosen, plainAnswer, outcome.text);
  }

  std::string title_;
  std::vector<std::shared_ptr<OrderDraft>> drafts_;
  std::size_t shown_;
  const PlayedGame game_;
  AmountControls amounts_;
  double height_ = 0, mostReckoned_ = 0;  // neither falls while it is open, so that no button runs from the pointer
};

}  // namespace

void openCommands(std::string title, std::vector<OrderForm> forms, PlayedGame game, std::size_t first) {
  open<CommandWin>(global().winContainer, std::move(title), std::move(forms), game, first);
}

void announceOutcome(const std::string& notice) { announce(notice); }

// With one form the tabs stay hidden. The form is copied and not moved, because its title is read
// in the same call.
void openCommand(OrderForm form, PlayedGame game) { openCommands(form.title, {form}, game); }

void giveCommand(const Command& command, PlayedGame game) {
  // Tells the text of a success and of a failure alike; an empty one passes in silence.
  if (const Outcome outcome = game.carryOut(command); !outcome.text.empty()) alert(outcome.text);
}
