#include "screens/tables/table_window.hpp"

#include "screens/dialogs/description.hpp"
#include "screens/global/global.hpp"
#include "screens/global/uncovered.hpp"
#include "screens/tables/table_view.hpp"
#include "stage/rich.hpp"
#include "stage/theme.hpp"
#include "stage/utf8.hpp"
#include "stage/window.hpp"

using namespace stage;

namespace {

class TableWin : public Window {
 public:
  explicit TableWin(TableWindow table)
      : Window({.layout = table.narrow ? "tables/narrow" : "tables/table"}),
        table_(std::move(table)),
        models_(table_.tabs.size()) {
    closed = table_.closed;
  }

 private:
  static constexpr double buttonHeight = 72, gap = 20;
  const TableTab& tab() const { return table_.tabs[tab_]; }
  TableView& view() { return tableIn(piece<Holder>("table"), {.rowHeight = table_.rowHeight}); }

  void fill() override { texts({{"title", table_.title}, {"note", table_.note}}); }

  void opened() override {
    if (table_.tabs.empty()) return;
    makeTabs();
    if (table_.figures) makeRoomForFigures();
    view().changed = [this] { markButtons(); };
    piece<Field>("search").on(On::change, [this](Event&) {
      view().model().search(piece<Field>("search").text());
      view().restart();
    });
    showTab(std::clamp(table_.tab, 0, int(table_.tabs.size()) - 1));
    whenUncovered(*this, [this] { reload(); });
    isReady_ = true;
  }

  bool takes(const std::string& key) override {
    if (!isReady_) return false;
    if (key == "Ctrl+F" && !tab().facts) {
      focus("search");
      return true;
    }
    const int count = int(table_.tabs.size());
    if ((key == "Left" || key == "Right") && !stage()->focused()) {
      showTab((tab_ + (key == "Left" ? count - 1 : 1)) % count);
      return true;
    }
    return !tab().facts && view().takes(key);
  }

  // ---- key figures
  void makeRoomForFigures() {
    constexpr double height = 120, air = 16;
    auto& table = piece<Holder>("table");
    figures_ = &layout().add(std::make_shared<Holder>(table.w, height), table.x, table.y + air / 2);
    table.y += height + air;
    table.h -= height + air;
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
    const double titleEnd = title.x + double(utf8::length(table_.title)) * title.look.size + afterTitle;
    const double left = std::max(0., titleEnd - bar.x);
    const double room = bar.w - left - (table_.note.empty() ? 0 : piece<Text>("note").textWidth() + gap);
    const double width = std::min(usualWidth, room / count);
    for (int i = 0; i < count; ++i) {
      const Box box{left + i * width, 0, width - 4, bar.h};
      Button& made = Put(bar).button(box, "tab", table_.tabs[i].table.label, [this, i] { showTab(i); });
      made.rename("tab" + std::to_string(i + 1));
      if (i < numberKeys) made.key = std::to_string(i + 1);
      tabs_.push_back(&made);
    }
  }

  void showTab(int number) {
    tab_ = number;
    for (int i = 0; i < std::ssize(tabs_); ++i) tabs_[i]->choose(i == tab_);
    const bool isTable = !tab().facts;
    show("table", isTable);
    show("facts", !isTable);
    auto& model = models_[tab_];
    model ? model->reload() : void(model = std::make_shared<TableModel>(tab().table));
    makeButtons();
    if (const auto& wanted = piece<Field>("search").text(); model->isSearched() || !wanted.empty())
      model->search(wanted);
    view().show(model);
    if (isTable) return;
    putFacts(piece<EasingAction>("facts"), tab().facts());
    piece<EasingAction>("facts").scrollTo(0);
  }

  // ---- the foot
  void makeButtons() {
    const TableSource& table = tab().table;
    constexpr std::size_t atAGlance = 8;
    double left = piece("search").x;
    const bool isLong = models_[tab_]->shown().size() > atAGlance || models_[tab_]->isSearched();
    show("search", !tab().facts && isLong);
    if (piece("search").visible) left += piece<Field>("search").w + gap;
    const auto tool = [&](const char* name, bool wanted, std::function<void()> action) {
      Button& shown = button(name, std::move(action));
      shown.visible = wanted;
      shown.x = left;
      if (wanted) left += shown.w;
    };
    tool("filter", bool(table.filter), table.filter);
    tool("selectall", table.choosing == Choosing::several, [this] { view().takes("Ctrl+A"); });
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
    double right = bar.w - (table.open ? piece<Button>("confirm").w + gap : 0);
    for (const auto& action : table.actions) {
      const double words = double(utf8::length(action.label)) * letterWidth + (action.sign.empty() ? 0 : signWidth);
      const double width = std::max(leastWidth, words + air);
      Button& made = Put(bar).button({right - width, 0, width, buttonHeight}, "button", action.label,
                                     whileOpen([this, run = action.run, needsRow = action.needsRow] {
                                       const Ref self = shared_from_this();
                                       const TableModel& model = view().model();
                                       run(TableModel::Numbers(needsRow ? model.chosen() : model.shown()));
                                       if (stage()) reload();
                                     }));
      made.key = action.key;
      if (!action.sign.empty()) {
        made.icon = std::make_shared<Icon>(action.sign, 34, 0);
        made.add(made.icon, (width - words) / 2, (buttonHeight - 34) / 2);
        made.caption->x = signWidth / 2;
      }
      actions_.push_back(&made);
      right -= width + gap;
    }
  }

  void markButtons() {
    const TableSource& table = tab().table;
    const auto& chosen = view().model().chosen();
    button(
        "confirm", [this] { view().openCurrent(); }, view().hasCurrent());
    text("filter", table.isFiltered && table.isFiltered() ? coloured("已筛", theme::warning) : "筛选");
    for (std::size_t i = 0; i < actions_.size(); ++i) {
      const auto& action = table.actions[i];
      const bool allowed = !action.allows || std::ranges::all_of(chosen, action.allows);
      actions_[i]->enable(tab().facts || !action.needsRow || (!chosen.empty() && allowed));
    }
  }

  void reload() {
    view().reload();
    if (figures_) putKeyFigures(*figures_, table_.figures());
    if (tab().facts) putFacts(piece<EasingAction>("facts"), tab().facts());
  }

  TableWindow table_;
  std::vector<std::shared_ptr<TableModel>> models_;  // by tab; made when it is first shown
  std::vector<Button*> tabs_, actions_;
  Holder* figures_ = nullptr;
  int tab_ = 0;
  bool isReady_ = false;
};

}  // namespace

std::weak_ptr<Node> openTable(TableWindow table) { return open<TableWin>(global().winContainer, std::move(table)); }
