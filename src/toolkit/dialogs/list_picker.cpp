/*
 * Opens the windows in which the player picks from a list that the caller has built. The ListWin
 * constructor sorts the entries, and showList(), which the derived windows call from opened(),
 * sizes the list, builds its table and wires search and cancel. For a single pick the table hands
 * the tapped entry straight to the callback. For a choice that must be confirmed, the table's
 * model holds row numbers, which are turned back into entries at the end. Those numbers count rows
 * in the order of the sorted list, so the rows must not change while the window is open.
 */
#include "toolkit/dialogs/list_picker.hpp"

#include <limits>

#include "base/lists.hpp"
#include "stage/theme.hpp"
#include "stage/utf8.hpp"
#include "stage/window.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/tables/table_view.hpp"

using namespace stage;

namespace {

ListEntries inOrder(const ListEntries& given) {
  ListEntries entries = filtered(given, [](const ListEntry& entry) { return !entry.name.empty(); });
  // A missing order counts as infinity and so sorts last: orders 2, none, 1 come out as 1, 2,
  // none. Entries equal in both order and name stay as the caller gave them, because the sort is
  // stable.
  std::ranges::stable_sort(entries, {}, [](const ListEntry& entry) {
    return std::pair(entry.order.value_or(std::numeric_limits<double>::infinity()), sortKeyOf(entry.name));
  });
  return entries;
}

// Gives the name column, and a second one for notes if at least one entry has something to show
// there.
std::vector<Column<ListEntry>> columnsFor(const ListEntries& entries) {
  std::vector columns{nameColumn<ListEntry>("", 1, [](const ListEntry& entry) {
    TableCell cell = entry.emblem;
    cell.text = entry.name;
    return cell;
  })};
  const auto noteOf = [](const ListEntry& entry) {
    constexpr std::size_t longest = 14;  // a longer reason would be too small to read: the tap alone tells it
    // The reason takes the place of the note if there is no note, or if it has at most 14
    // characters. Otherwise the note stays.
    const bool isTold = !entry.dead.empty() && (entry.note.empty() || utf8::length(entry.dead) <= longest);
    return TableCell{.text = isTold ? entry.dead : entry.note, .colour = theme::muted};
  };
  // Starts at 1 because it is a divisor below, also for an empty list.
  double longestName = 1, longestNote = 0;
  for (const ListEntry& entry : entries) {
    longestName = std::max(longestName, double(utf8::length(entry.name)));
    longestNote = std::max(longestNote, double(utf8::length(noteOf(entry).text)));
  }
  if (longestNote > 0) {
    constexpr double charactersInRow = 20, emblem = 2;
    // With a longest name of 3 characters the note may get 20 / (3 + 2) - 1 = 3 times the name's
    // share, so a note of 6 gets 6 / 3 = 2. With a name of 8 the formula gives 1 and the floor of
    // 1.2 holds, which also keeps the upper limit of the clamp above its lower one.
    const double mostForNote = std::max(1.2, charactersInRow / (longestName + emblem) - 1);  // the name must fit
    columns.push_back(figureColumn<ListEntry>("", std::clamp(longestNote / longestName, .22, mostForNote), noteOf));
  }
  return columns;
}

// As high as its list, until that scrolls. A long list can be searched.
class ListWin : public Window {
 protected:
  ListWin(const char* layout, std::string title, const ListEntries& entries)
      : Window({.layout = layout, .veil = .7, .place = small}), entries_(inOrder(entries)), title_(std::move(title)) {}

  void showList(TableOf<ListEntry> table) {
    constexpr double rowHeight = 70, leastRows = 2;
    const std::size_t count = entries_.size();
    // Read before the resize, because the height from the layout is the limit. With room for 700,
    // ten rows just fit; an eleventh wants 770, so the list stays at 700 and the search field
    // appears. An empty list still gets two rows, 140.
    const double room = piece<Holder>("list").h;
    const double wanted = std::max(leastRows, double(count)) * rowHeight;
    resize("list", std::min(room, wanted));
    table.columns = columnsFor(entries_);
    table.empty = "暂无可选项";
    table.dead = &ListEntry::dead;
    view_ = &tableIn(piece<Holder>("list"), {.rowHeight = rowHeight, .hasHead = false, .hasFoot = false});
    view_->show(table);
    // CommonBox may give the table more rows than entries_ has. Those behind count stay in the
    // model, where they can be chosen, but are not shown.
    view_->model().narrow([count](std::size_t row) { return row < count; });
    view_->refresh();
    show("search", wanted > room);
    piece<Field>("search").on(On::change, [this](Event&) {
      view_->model().search(piece<Field>("search").text());
      view_->restart();
    });
    button("cancel", [this] { close(); });
  }

  void fill() override {
    text("title", title_);
    // view_ is null until showList() has run, hence the check here and in takes().
    if (view_) view_->restart();
  }
  bool takes(const std::string& key) override { return view_ && view_->takes(key); }

  ListEntries entries_;
  TableView* view_ = nullptr;

 private:
  std::string title_;
};

class SelectItem2MapWin : public ListWin {
 public:
  SelectItem2MapWin(std::string title, const ListEntries& entries, std::function<void(const ListEntry&)> picked)
      : ListWin("dialogs/selectitem2map", std::move(title), entries), picked_(std::move(picked)) {}

 private:
  void opened() override {
    showList({.rows = [this] { return entries_; },
              .choosing = Choosing::atOnce,
              .open = [this](const ListEntry& entry) { answer(picked_, entry); }});
    if (!picked_) text("cancel", "关闭");
  }

  bool takes(const std::string& key) override {
    // A focused button keeps Return and Space for itself. With no focus, or with the focus on some
    // other piece, the cast gives null and the key picks the current row.
    const bool picks = (key == "Return" || key == "Space") && view_ && !dynamic_cast<Button*>(stage()->focused());
    if (!picks) return ListWin::takes(key);
    view_->openCurrent();
    return true;
  }

  std::function<void(const ListEntry&)> picked_;
};

class CommonBox : public ListWin {
 public:
  CommonBox(ListChoice choice, std::function<void(const ListEntries&)> confirmed)
      : ListWin(choice.wide ? "dialogs/commonbox2meeting" : "dialogs/commonbox", choice.title, choice.entries),
        several_(choice.several),
        chosen_(std::move(choice.chosen)),
        confirmed_(std::move(confirmed)) {}

 private:
  void opened() override {
    // What is chosen without being on offer lies beyond the rows shown.
    ListEntries rows = entries_;
    // An entry that is not found gets the number rows.size() and is then appended, so its number
    // fits at once. With 5 rows on offer, the first such entry becomes row 5, the next row 6.
    TableModel::Numbers numbers;
    for (const ListEntry& entry : chosen_) {
      numbers.push_back(placeOf(entry, rows));
      if (numbers.back() == rows.size()) rows.push_back(entry);
    }
    showList({.rows = [rows] { return rows; }, .choosing = several_ ? Choosing::several : Choosing::oneOrNone});
    view_->model().choose(numbers);
    view_->changed = [this] {
      const std::size_t count = view_->model().chosen().size();
      text("count", several_ ? "已选 " + std::to_string(count) + "项" : "");
      piece<Button>("confirm").enable(count > 0 || !chosen_.empty());  // nothing for nothing is no answer
    };
    view_->refresh();
    // Goes through the table's own key, so that button and keyboard select in the same way.
    button("selectall", [this] { view_->takes("Ctrl+A"); }).visible = several_ && !rows.empty();
    button("confirm", [this, rows, numbers] {
      const auto& now = view_->model().chosen();
      ListEntries result;
      for (const std::size_t number : now) result.push_back(rows[number]);
      // An untouched choice goes back as the caller's own entries. If a chosen entry with ID 7 was
      // matched by name to a row with ID 9, it returns with 7, whereas a changed choice is built
      // from the rows.
      answer(confirmed_, now == numbers ? chosen_ : result);
    });
  }

  // Return ends a search, and only then confirms.
  bool takes(const std::string& key) override {
    if (key != "Return" || stage()->focused() != &piece("search")) return ListWin::takes(key);
    stage()->focus(nullptr);
    return true;
  }

  // By name; among equal names by ID.
  static std::size_t placeOf(const ListEntry& wanted, const ListEntries& rows) {
    auto found = std::ranges::find_if(
        rows, [&](const ListEntry& row) { return row.name == wanted.name && row.id == wanted.id; });
    // An ID that no longer fits falls back to the first row of that name. Without one the result
    // is rows.size(), which opened() takes as missing.
    if (found == rows.end()) found = std::ranges::find(rows, wanted.name, &ListEntry::name);
    return found - rows.begin();
  }

  bool several_;
  ListEntries chosen_;
  std::function<void(const ListEntries&)> confirmed_;
};

}  // namespace

void pickOne(std::string title, ListEntries entries, std::function<void(const ListEntry&)> picked) {
  open<SelectItem2MapWin>(global().winContainer, std::move(title), entries, std::move(picked));
}

void pickFromList(ListChoice choice, std::function<void(const ListEntries&)> confirmed) {
  open<CommonBox>(global().winContainer, std::move(choice), std::move(confirmed));
}
