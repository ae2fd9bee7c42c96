/*
 * Shows officers in a table window, lets the player narrow, sort and choose among them, and hands
 * the chosen ones to a callback. Both entry points open the same window; the roster one adds three
 * buttons to it. The table writes its choice into choice_.chosen, and confirm hands over exactly
 * that, whatever rows are in view. Search, filter and the views of chosen or unchosen officers set
 * searched_ and filter_ first and then call showOnly, which narrows the rows and renews the
 * captions.
 */
#include "toolkit/dialogs/officer_picker.hpp"

#include <unordered_set>

#include "base/lists.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/officials.hpp"
#include "stage/rich.hpp"
#include "stage/theme.hpp"
#include "stage/window.hpp"
#include "toolkit/dialogs/officer_filter.hpp"
#include "toolkit/dialogs/roster_picker.hpp"
#include "toolkit/dialogs/text_entry.hpp"
#include "toolkit/global/changes.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/tables/officer_columns.hpp"
#include "toolkit/tables/table_view.hpp"

using namespace stage;

namespace {

// closenessAt counts the columns that pickerColumns builds without a note: the name is 0, sex 1,
// the four attributes 2 to 5, age 6, loyalty 7, ambition 8, personality 9, quality 10, location 11
// and closeness 12. Moving or adding a column before it means changing this number.
constexpr int unsorted = -1, nameAt = 0, closenessAt = 12;

// The name alone is given no page; the other columns go to page 1 or 2, between which the tabs of
// the window switch.
std::vector<Column<Hero>> pickerColumns(const std::function<std::string(Hero)>& note) {
  using namespace heroColumn;
  std::vector columns{nameColumn<Hero>("姓名", 280, [](Hero hero) {
    TableCell cell = heroCell(hero);
    if (isHero2Player(hero)) cell.colour = theme::own;
    return cell;
  })};
  std::vector<Column<Hero>> first{attribute(Attribute::control),
                                  attribute(Attribute::power),
                                  attribute(Attribute::intelligence),
                                  attribute(Attribute::knowledge),
                                  age(),
                                  loyalty()};
  // A note takes the place of sex, and then ambition, personality, quality and closeness are left
  // out as well; location appears either way.
  first.insert(first.begin(), note ? wordColumn<Hero>("备注", 560, note) : sex());
  if (note) first.push_back(location());
  else first.insert(first.end(), {ambition(), personality(), quality(), location(), closeness()});
  for (const auto& column : first) columns.push_back(column.onPage(1));
  for (const auto& column : {merit(), office(OfficeKind::civil), office(OfficeKind::military), office(OfficeKind::fief),
                             commandSize(), salary(), opinion(), family(), birthplace()})
    columns.push_back(column.onPage(2));
  return columns;
}

class SelectHeroWin : public Window {
 public:
  SelectHeroWin(OfficerChoice choice, std::function<void(const std::vector<Hero>&)> confirmed, bool isRoster)
      : Window({.layout = "dialogs/selecthero", .veil = .7, .place = small}),
        choice_(std::move(choice)),
        hadChosen_(!choice_.chosen.empty()),
        confirmed_(std::move(confirmed)),
        isRoster_(isRoster) {}

 private:
  void fill() override { text("title", choice_.title); }

  void opened() override {
    // Those who are chosen without being on offer lie beyond the rows shown.
    std::vector<Hero> rows = choice_.heroes;
    // With A and B on offer and B and C chosen, the rows become A, B, C. C stands at row 2, which
    // showOnly turns down because only two are on offer, yet the table still knows him as chosen.
    for (Hero hero : choice_.chosen) addOnce(rows, hero);
    constexpr double rowHeight = 58, headAndSums = 116, fewest = 5;
    // Three officers ask for 116 + 5 * 58 = 406, ten for 696; the height that the layout gives the
    // table is the upper limit.
    const double wanted = headAndSums + rowHeight * std::max(fewest, double(rows.size()));
    resize("table", std::min(piece<Holder>("table").h, wanted));
    view_ = &tableIn(piece<Holder>("table"), {.rowHeight = rowHeight});
    // The rows are a copy made once, so that row numbers stay in step with choice_.heroes, on
    // which the test in showOnly relies.
    view_->show(TableOf<Hero>{.rows = [rows] { return rows; },
                              .columns = pickerColumns(choice_.note),
                              .counted = "人",
                              .empty = "暂无合适的人选",
                              .choosing = choice_.several ? Choosing::several : Choosing::oneOrNone,
                              .chosen = choice_.chosen,
                              .chose = [this](const std::vector<Hero>& heroes) { choice_.chosen = heroes; },
                              .open = [](Hero hero) { browseOfficers({hero}, 0); },
                              .dead = choice_.dead});
    view_->sorts = [this](int column) { sortBy(column); };
    view_->changed = [this] { showChoice(); };
    // The array follows OfficerChoice::Order: byName gives 0, byCloseness 12 and asGiven -1, which
    // leaves the order alone. A new order needs its entry at the same place.
    showOnly(choice_.heroes, std::array{nameAt, closenessAt, unsorted}[choice_.order]);
    if (choice_.order == OfficerChoice::asGiven) ascending_ = true;  // so that the first tap puts the ablest on top
    showPage(1);
    button("search", [this] {
      askForText({.title = "请输入关键字"}, whileOpen([this](const std::string& words) { setHeroSearch(words); }));
    });
    button("filter", [this] { askForFilter(); });
    button("selectall", [this] { view_->takes("Ctrl+A"); }).visible = choice_.several;
    button("hero_selected", [this] { showChosen(true); }).visible = isRoster_ && choice_.several;
    button("hero_unselected", [this] { showChosen(false); }).visible = isRoster_ && choice_.several;
    button("select_none", [this] { chooseNone(); }).visible = isRoster_;
    button("cancel", [this] { close(); });
    button("confirm", [this] { answer(confirmed_, choice_.chosen); });
    whenChanged(*this, [this] { view_->refresh(); });
  }

  // Left and Right turn the pages unless something on the stage has the focus; then they go to the
  // table like other keys. Before opened() has set view_, no key is taken.
  bool takes(const std::string& key) override {
    if (!view_) return false;
    if ((key != "Left" && key != "Right") || stage()->focused()) return view_->takes(key);
    showPage(key == "Left" ? 1 : 2);
    return true;
  }

  void showPage(int page) {
    tabs("page", 2, page, [this](int chosen) { showPage(chosen); });
    view_->showPage(page);
  }

  void showChoice() {
    constexpr std::size_t mostNamed = 4;
    std::string names;
    for (std::size_t i = 0; i < std::min(mostNamed, choice_.chosen.size()); ++i)
      names += (i > 0 ? "、" : "") + choice_.chosen[i].FullName();
    text("chosen", coloured(names, theme::gold) + (choice_.chosen.size() > mostNamed ? " 等" : ""));
    piece<Button>("confirm").enable(hadChosen_ || !choice_.chosen.empty());  // nothing for nothing is no answer
    button(
        "details", [this] { view_->openCurrent(); }, view_->hasCurrent());
  }

  // One direction serves all columns, and every sort turns it.
  void sortBy(int column) {
    // ascending_ starts as false, so a first sort by name turns it to true and passes false to the
    // model; the next sort, of whatever column, passes true.
    ascending_ = !ascending_;
    view_->model().sort(column, !ascending_);
  }

  // Expects officers out of choice_.heroes; an empty list leaves no row. The test owns its copy of
  // the IDs, so it stays valid after this returns.
  void showOnly(const std::vector<Hero>& heroes, int sortedBy = nameAt) {
    std::unordered_set<Id> wanted;
    for (Hero hero : heroes) wanted.insert(hero->ID);
    view_->model().narrow([this, wanted](std::size_t row) {
      return row < choice_.heroes.size() && wanted.contains(choice_.heroes[row]->ID);
    });
    if (sortedBy != unsorted) sortBy(sortedBy);
    view_->restart();
    text("search", searched_.empty() ? "查找" : coloured("已查", theme::warning));
    text("filter", hasConditions(filter_) ? coloured("已筛", theme::warning) : "筛选");
  }

  // A search undoes a filter, and a filter a search.
  void setHeroSearch(const std::string& words) {
    // Empty words are found in every name, so an empty search brings the whole list back.
    searched_ = words;
    filter_ = {};
    showOnly(filtered(choice_.heroes, [&](Hero hero) { return namesOf(hero).find(words) != words.npos; }));
  }

  // This is a picture of the moment: choosing or dropping somebody afterwards does not move him
  // between the two views until one is asked for again.
  void showChosen(bool chosen) {
    searched_.clear();
    filter_ = {};
    showOnly(filtered(choice_.heroes, [&](Hero hero) { return ::contains(choice_.chosen, hero) == chosen; }), unsorted);
  }

  // Those who are chosen without being on offer go too. Confirm stays enabled afterwards only if
  // somebody was chosen at the start.
  void chooseNone() {
    view_->model().choose({});
    choice_.chosen.clear();
    view_->refresh();
    showChoice();
  }

  // front() needs at least one officer, and any of them leads to the story. The filter opens with
  // the conditions last set, unless a search has cleared them.
  void askForFilter() {
    if (choice_.heroes.empty()) return;
    openHeroFilter(choice_.heroes.front().story(), filter_, whileOpen([this](const HeroFilter& filter) {
                     searched_.clear();
                     filter_ = filter;
                     showOnly(getHeroFilter(choice_.heroes, filter));
                   }));
  }

  OfficerChoice choice_;
  // Must stand after choice_, from which it is initialised. It is kept apart because
  // choice_.chosen changes: whoever came with a choice may confirm an empty one to give it up.
  const bool hadChosen_;
  std::function<void(const std::vector<Hero>&)> confirmed_;
  bool isRoster_;
  TableView* view_ = nullptr;
  bool ascending_ = false;
  std::string searched_;
  HeroFilter filter_;
};

}  // namespace

void pickOfficers(OfficerChoice choice, std::function<void(const std::vector<Hero>&)> confirmed) {
  // An officer already chosen is reason enough to open the window, since he can still be dropped
  // there.
  if (choice.place && choice.heroes.empty() && choice.chosen.empty()) return alert(whyNobodyIsIdle(choice.place));
  open<SelectHeroWin>(global().winContainer, std::move(choice), std::move(confirmed), false);
}

void pickFromRoster(OfficerChoice choice, std::function<void(const std::vector<Hero>&)> confirmed) {
  open<SelectHeroWin>(global().winContainer, std::move(choice), std::move(confirmed), true);
}
