/*
 * A window of tabs, each with a table or a page of facts, over a shared foot of search, tools and
 * actions. opened() lays out what stays; showTab() then makes or rereads the tab's model, applies
 * the search, and builds first the foot and then the page, which depends on whether there is a
 * foot. Models are kept by tab, so order and choice outlast a change of tab, while the view is
 * made anew each time. The view reports each refresh through changed, and markButtons() then sets
 * which buttons can be used.
 */
#include "toolkit/tables/table_window.hpp"

#include "stage/focus.hpp"
#include "stage/rich.hpp"
#include "stage/theme.hpp"
#include "stage/utf8.hpp"
#include "stage/window.hpp"
#include "toolkit/dialogs/description.hpp"
#include "toolkit/global/changes.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/tables/table_view.hpp"

using namespace stage;

namespace {

class TableWin : public Window {
 public:
  // The base reads table before it is moved into table_. After that only table_ may be asked, and
  // it must stay declared before models_, which takes its size from it.
  explicit TableWin(TableWindow table)
      : Window({.layout = table.narrow ? "tables/narrow" : "tables/table", .place = small}),
        table_(std::move(table)),
        models_(table_.tabs.size()) {
    closed = table_.closed;
  }

 private:
  static constexpr double buttonHeight = 72, gap = 20;
  const TableTab& tab() const { return table_.tabs[tab_]; }
  // Valid once showTab() has run for this tab. Tabs of facts get a model too, so callers need not
  // tell them apart here.
  TableModel& model() const { return *models_[tab_]; }

  void fill() override { texts({{"title", table_.title}, {"note", table_.note}}); }

  void opened() override {
    // Nothing is built then, and isReady_ stays false, so that takes() doesn't reach for a tab
    // that isn't there.
    if (table_.tabs.empty()) return;
    makeTabs();
    if (table_.figures) makeRoomForFigures();
    // Measured after the figures have taken their part, and before any page is fitted to its rows.
    highest_ = piece<Holder>("page").h;
    piece<Field>("search").on(On::change, [this](Event&) {
      // On a tab of facts the words have no table to search; showTab() applies them when a table
      // is shown next.
      if (!view_) return;
      model().search(piece<Field>("search").text());
      view_->restart();
    });
    showTab(std::clamp(table_.tab, 0, int(table_.tabs.size()) - 1));
    // After the first tab is shown, because reload() needs a view or facts to renew.
    whenChanged(*this, [this] { reload(); });
    isReady_ = true;
  }

  bool takes(const std::string& key) override {
    if (!isReady_) return false;
    if (key == "Ctrl+F" && piece("search").visible) {
      focus("search");
      return true;
    }
    // If there is a row to open, Return in the search field is not used up here.
    const bool opensFound = tab().table.open && view_ && view_->hasCurrent();
    if (key == "Return" && !opensFound && stage()->focused() == &piece("search")) {  // it ends the search
      stage()->focus(nullptr);
      return true;
    }
    const int count = int(table_.tabs.size());
    if ((key == "Left" || key == "Right") && !stage()->focused()) {
      // Goes round at both ends: of three tabs, Left from 0 gives (0 + 2) % 3 = 2. While something
      // has the focus, the arrows are left to it.
      showTab((tab_ + (key == "Left" ? count - 1 : 1)) % count);
      return true;
    }
    // Whoever reads his turn's news with one key can put away a list too, while nothing in it answers to that key.
    const bool isIdle = model().chosen().empty() && !stage()->focused();
    // Closes only windows that have something to do on closing, and only if nothing is chosen or
    // focused and no button has Return as its key.
    if (key == "Return" && table_.closed && isIdle && !buttonWithKey(*this, key)) {
      close();
      return true;
    }
    return view_ && view_->takes(key);
  }

  // ---- key figures
  void makeRoomForFigures() {
    constexpr double height = 120, air = 16;
    auto& page = piece<Holder>("page");
    // Uses the page's old position, so it comes before the page moves. The page then starts 136
    // lower and is 136 less high, so its lower edge stays.
    figures_ = &layout().add(std::make_shared<Holder>(page.w, height), page.x, page.y + air / 2);
    page.y += height + air;
    page.h -= height + air;
    putKeyFigures(*figures_, table_.figures());
  }

  // ---- tabs
  void makeTabs() {
    constexpr double usualWidth = 184, afterTitle = 40;
    constexpr int numberKeys = 9;
    const int count = int(table_.tabs.size());
    if (count < 2) return;
    auto& bar = piece<Holder>("tabs");
    const Text& title = piece<Text>("title");
    // An estimate that takes each letter to be as wide as the type is high. A title of 2 letters
    // at size 50, from x 40, ends at 140, and tabs may start from 180.
    const double titleEnd = title.x + double(utf8::length(table_.title)) * title.look.size + afterTitle;
    const double left = std::max(0., titleEnd - bar.x);
    const double room = bar.w - left - (table_.note.empty() ? 0 : piece<Text>("note").textWidth() + gap);
    // With room for 900, three tabs are 184 wide each and six are 150.
    const double width = std::min(usualWidth, room / count);
    for (int i = 0; i < count; ++i) {
      const Box box{left + i * width, 0, width - 4, bar.h};
      Button& made = Put(bar).button(box, "tab", table_.tabs[i].table.label, [this, i] { showTab(i); });
      made.rename("tab" + std::to_string(i + 1));
      // Only the first nine tabs have a key, as a key is a single digit.
      if (i < numberKeys) made.key = std::to_string(i + 1);
      tabs_.push_back(&made);
    }
  }

  void showTab(int number) {
    tab_ = number;
    for (int i = 0; i < std::ssize(tabs_); ++i) tabs_[i]->choose(i == tab_);
    auto& model = models_[tab_];
    // A model made earlier reads its rows again, since they may have changed while another tab was
    // shown.
    model ? model->reload() : void(model = std::make_shared<TableModel>(tab().table));
    // All tabs share one search field. An empty field must also be passed on if the model still
    // has an older search, or its rows would stay narrowed.
    if (const auto& wanted = piece<Field>("search").text(); model->isSearched() || !wanted.empty())
      model->search(wanted);
    makeButtons();
    makePage();
  }

  // ---- the page under the tabs
  // One list alone needs a window no higher than its rows, and a foot without buttons gives its room away.
  void makePage() {
    constexpr double footRoom = 95, air = 8;
    auto& page = piece<Holder>("page");
    page.removeAll();
    // removeAll() has taken both out of the page, so the old pointers must not be used again.
    view_ = nullptr;
    facts_ = nullptr;
    const double spare = hasFoot_ ? 0 : footRoom;
    double height = highest_ + spare;
    if (tab().facts) {
      facts_ = &page.add(std::make_shared<EasingAction>(page.w, height - air), 0, air);
      putFacts(*facts_, tab().facts());
    }
    if (table_.tabs.size() == 1) {
      // Three rows of 58 count as five: 116 + 290 = 406. resize() gets the height without spare,
      // as highest_ is measured without it too.
      height = std::min(height, facts_ ? air + facts_->content().bounds().h : heightOfRows());
      resize("page", height - spare);
    }
    // Facts have no changed to call, so the buttons are marked here.
    if (facts_) return markButtons();
    view_ = &page.make<TableView>(page.w, height, TableLook{.rowHeight = table_.rowHeight});
    // Set before show(), whose refresh makes the first call; view_ is set by then, and
    // markButtons() reads it.
    view_->changed = [this] { markButtons(); };
    view_->show(models_[tab_]);
  }

  double heightOfRows() const {
    // The view's head and foot, 58 each. Fewer than five rows still get the room of five.
    constexpr double headAndSums = 116;
    constexpr std::size_t fewest = 5;
    return headAndSums + table_.rowHeight * double(std::max(fewest, model().shown().size()));
  }

  // ---- the foot
  void makeButtons() {
    const TableSource& table = tab().table;
    double left = piece("search").x;
    // Search is offered when rows overrun the page by more than half a row: with 700 and rows of
    // 58, eleven need 754 and get it, ten need 696 and don't. A list already searched keeps the
    // field however short it has become, or the search could not be undone.
    const bool isLong = !tab().facts && (model().isSearched() || heightOfRows() > highest_ + table_.rowHeight / 2);
    show("search", isLong);
    if (isLong) left += piece<Field>("search").w + gap;
    hasFoot_ = isLong || table.open || !table.actions.empty();
    // Places the tools from left to right; one that isn't wanted is hidden and takes no room.
    const auto tool = [&](const char* name, bool wanted, std::function<void()> action) {
      Button& shown = button(name, std::move(action));
      shown.visible = wanted;
      shown.x = left;
      if (wanted) left += shown.w;
      hasFoot_ = hasFoot_ || wanted;
    };
    tool("filter", bool(table.filter), table.filter);
    tool("selectall", table.choosing == Choosing::several, [this] { view_->takes("Ctrl+A"); });
    tool("help", table_.help > 0, [this] { openHelp(table_.help); });
    show("confirm", bool(table.open));
    text("confirm", table.openLabel);
    makeActions();
  }

  void makeActions() {
    constexpr double leastWidth = 180, letterWidth = 35, air = 56, signWidth = 46;
    const TableSource& table = tab().table;
    auto& bar = piece<Holder>("actions");
    bar.removeAll();
    actions_.clear();
    // Actions go from right to left, the first one next to the confirm button if there is one.
    double right = bar.w - (table.open ? piece<Button>("confirm").w + gap : 0);
    for (const auto& action : table.actions) {
      const double words = double(utf8::length(action.label)) * letterWidth + (action.sign.empty() ? 0 : signWidth);
      // Four letters without a sign take 140 + 56 = 196; two would take 126 and get 180.
      const double width = std::max(leastWidth, words + air);
      Button& made = Put(bar).button({right - width, 0, width, buttonHeight}, "button", action.label,
                                     whileOpen([this, run = action.run, needsRow = action.needsRow] {
                                       // An action may close the window. self keeps it alive until
                                       // the action returns, and without a stage there is nothing
                                       // left to reload.
                                       const Ref self = shared_from_this();
                                       // Passes a copy, so that the action's list stays whole even
                                       // if the model's choice changes meanwhile.
                                       run(TableModel::Numbers(needsRow ? model().chosen() : model().shown()));
                                       if (stage()) reload();
                                     }));
      made.key = action.key;
      if (!action.sign.empty()) {
        made.icon = std::make_shared<Icon>(action.sign, 34, 0);
        // Sign and words are centred together: in a width of 180 with 116 taken, the sign starts
        // at 32. The caption, centred by itself, moves right by half the sign's room.
        made.add(made.icon, (width - words) / 2, (buttonHeight - 34) / 2);
        made.caption->x = signWidth / 2;
      }
      actions_.push_back(&made);
      right -= width + gap;
    }
  }

  void markButtons() {
    const TableSource& table = tab().table;
    const auto& chosen = model().chosen();
    button(
        "confirm", [this] { view_->openCurrent(); }, view_ && view_->hasCurrent());
    text("filter", table.isFiltered && table.isFiltered() ? coloured("已筛", theme::warning) : "筛选");
    // Return belongs to one button at a time. While a row can be opened, the main action gives up
    // that key and its style, and gets them back when no row is current.
    const bool opens = table.open && view_ && view_->hasCurrent();
    // Actions and buttons match by index, because makeActions() builds one for each in the same
    // order.
    for (std::size_t i = 0; i < actions_.size(); ++i) {
      const auto& action = table.actions[i];
      const bool isMain = action.isMain && !opens;
      actions_[i]->style = isMain ? "main" : "button";
      actions_[i]->key = isMain ? "Return" : action.key;
      const bool allowed = !action.allows || std::ranges::all_of(chosen, action.allows);
      // all_of is true for an empty choice, so an action that needs rows must ask for one
      // separately. On a tab of facts every action is enabled.
      actions_[i]->enable(tab().facts || !action.needsRow || (!chosen.empty() && allowed));
    }
  }

  void reload() {
    if (figures_) putKeyFigures(*figures_, table_.figures());
    if (facts_) return putFacts(*facts_, tab().facts());
    view_->reload();
    // The page of a single table was fitted to its rows. It is built again only if it could now be
    // higher; with fewer rows it keeps its height.
    if (table_.tabs.size() == 1 && view_->h < std::min(highest_, heightOfRows())) makePage();
  }

  TableWindow table_;
  std::vector<std::shared_ptr<TableModel>> models_;  // by tab; made when it is first shown
  std::vector<Button*> tabs_, actions_;
  Holder* figures_ = nullptr;
  TableView* view_ = nullptr;  // what the page holds: one of these two
  EasingAction* facts_ = nullptr;
  double highest_ = 0;  // the page as it is laid out
  int tab_ = 0;
  bool hasFoot_ = true;
  bool isReady_ = false;
};

}  // namespace

std::weak_ptr<Node> openTable(TableWindow table) { return open<TableWin>(global().winContainer, std::move(table)); }
