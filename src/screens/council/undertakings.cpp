// Books and capitals: a list of what might be undertaken, and beside it what the chosen one asks for.
#include "base/number_text.hpp"
#include "realm/throne/rites/capital.hpp"
#include "realm/throne/rites/library.hpp"
#include "screens/council/requirement_table.hpp"
#include "screens/council/rites.hpp"
#include "stage/theme.hpp"
#include "stage/window.hpp"
#include "store/story.hpp"
#include "toolkit/dialogs/description.hpp"
#include "toolkit/global/changes.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/tables/table_view.hpp"

using namespace stage;

namespace {

// One row of the list together with all that is shown beside it. Books and capitals are both
// turned into this form, so the window need not know which of them it holds.
struct Undertaking {
  Id id;
  std::string name, about;
  TableCell state;
  Requirements requirements;
  std::function<void()> begin;  // none: it cannot be begun

  // Only the id counts. A row read anew with another state is still the same undertaking, and a
  // bare Undertaking holding just an id is enough to tell the table which row is chosen.
  bool operator==(const Undertaking& other) const { return id == other.id; }
};

struct UndertakingsForm {
  const char *title, *subject, *verb, *picture;
  int helpPage;
  std::vector<Undertaking> (*read)(Influence);
};

// The keys put what can be begun first, then what is under way, then what is nearest to being possible.
TableCell readyCell(const char* words) { return {.text = words, .key = 3.0, .colour = theme::own, .sign = "star"}; }
// The key of -1 puts finished work below everything else, even below a capital whose groundwork is
// lacking, which has 0.
TableCell doneCell(const char* words) {
  return {.text = words, .key = -1.0, .colour = theme::friendly, .sign = "done"};
}
// The fewer are lacking, the higher the key: one gives 1, four give 0.25. That stays above 0 and
// below the 2 of a book under way. It is meant for at least one unmet requirement, as it divides
// by their number.
TableCell barredCell(const Requirements& all) {
  const auto lacking = all.size() - static_cast<std::size_t>(std::ranges::count_if(all, &Requirement::isMet));
  return {.text = fmt::format("尚缺{}项", lacking), .key = 1 / static_cast<double>(lacking), .colour = theme::muted};
}

// Starts out as a barred book with no way to begin it, then replaces the cell according to the
// state. Only a ready book gets past the early return and receives a begin.
Undertaking describe(Influence faction, const BookProject& project) {
  const std::string name = project.book->Name;
  Undertaking book{project.book->ID, name,
                   fmt::format("历时{}天。书成之后，声望+{}，所需各城声誉+{}，当地士人归心。", numberText(project.days),
                               numberText(project.fame), numberText(project.repute)),
                   barredCell(project.requirements), project.requirements};
  if (project.state == BookProject::finished) book.state = doneCell("已成书");
  // The share is the part already done: with 25 of 100 days left it is 1 - 0.25 = 0.75.
  if (project.state == BookProject::running)
    book.state = {.text = "余" + numberText(project.daysLeft) + "天",
                  .key = 2.0,
                  .share = 1 - ratio(project.daysLeft, project.days)};
  if (project.state != BookProject::ready) return book;
  book.state = readyCell("可修");
  // Faction, name and id are copied, since the project is gone by the time the button is pressed.
  // If beginBook declines, no message follows.
  book.begin = [faction, name, id = book.id] {
    confirm("主公，是否执行开展修书【" + name + "】？", [=] {
      if (beginBook(faction, id)) alert("主公，已安排修书【" + name + "】相关事宜。");
    });
  };
  return book;
}

// Follows the same pattern as for books, but a site also depends on a great work. The first text
// takes that work as finished, so the states for which this does not hold write their own.
Undertaking describe(Influence faction, const CapitalSite& site) {
  const std::string name = site.city.Name();
  const std::string work = fmt::format("{}的【{}】", faction.story().cities[site.work->CityID].Name(), site.work->Name);
  Undertaking capital{site.work->ID, name, work + "已经完工。诸事齐备，即可升为都城。", barredCell(site.requirements),
                      site.requirements};
  // With the work unfinished the key is 0, so the site falls below those that merely lack
  // requirements and above capitals already raised.
  if (site.state == CapitalSite::workLacking) {
    capital.about = "须先建成" + work + "，方可在此营造都城。";
    capital.state = {.text = "工程未成", .key = 0.0, .colour = theme::off, .sign = "lock"};
  }
  if (site.state == CapitalSite::raised) {
    capital.about = "【" + name + "】已完成兴建。";
    capital.state = doneCell("都城");
    // Nothing is asked for any longer, so the table beside the list shows its words for an empty
    // one.
    capital.requirements.clear();
  }
  if (site.state != CapitalSite::ready) return capital;
  capital.state = readyCell("可建");
  capital.begin = [faction, name, id = capital.id] {
    confirm("主公，我方已筹备建设都城【" + name + "】，是否执行？", [=] {
      if (raiseCapital(faction, id)) alert("【" + name + "】已建成。");
    });
  };
  return capital;
}

// The reading function is a template argument, not a parameter, so each use becomes a plain
// function that fits the read pointer in UndertakingsForm.
template <auto list> std::vector<Undertaking> describeAll(Influence faction) {
  std::vector<Undertaking> all;
  for (const auto& one : list(faction)) all.push_back(describe(faction, one));
  // Highest key first, and equal keys keep the order they were read in. Each state cell must have
  // a double as its key, for std::get throws on any other kind.
  std::ranges::stable_sort(all, std::greater(), [](const Undertaking& one) { return std::get<double>(one.state.key); });
  return all;
}

class UndertakingsWin : public Window {
 public:
  UndertakingsWin(Influence faction, UndertakingsForm form)
      : Window({.layout = "council/undertakings", .veil = .8}),
        faction_(faction),
        form_(form),
        all_(form.read(faction)) {
    // The list is already sorted, so the first entry is the one closest to being begun. With an
    // empty list chosen_ keeps its default id.
    if (!all_.empty()) chosen_ = all_.front().id;
  }

 private:
  TableView& list() { return tableIn(piece<Holder>("content"), {.hasFoot = false}); }

  void opened() override {
    const auto choose = [this](const std::vector<Undertaking>& rows) {
      // An empty selection leaves the former choice standing, so the side panel does not go blank.
      if (!rows.empty()) chosen_ = rows.front().id;
      refill();
    };
    list().show(TableOf<Undertaking>{.rows = [this] { return all_; },
                                     .columns = {nameColumn<Undertaking>(form_.subject, 300, &Undertaking::name),
                                                 figureColumn<Undertaking>("状况", 220, &Undertaking::state)},
                                     .chosen = {Undertaking{chosen_}},
                                     .chose = choose});
    // The order matters: the entries are read again first, then the table takes its rows from
    // them, and then the panel looks up the chosen one. The choice survives because it is kept by
    // id, even if its row has moved.
    whenChanged(*this, [this] {
      all_ = form_.read(faction_);
      list().reload();
      refill();
    });
  }

  void fill() override {
    const auto found = std::ranges::find(all_, chosen_, &Undertaking::id);
    // If the chosen id is no longer in the list, a blank undertaking is shown. It has no begin,
    // which also puts the confirm button out of use.
    const Undertaking shown = found == all_.end() ? Undertaking() : *found;
    texts({{"title", form_.title}, {"name", shown.name}, {"about", shown.about}, {"confirm", form_.verb}});
    picture("scene", form_.picture, Fit::cover);
    putRequirements(piece<Holder>("needs"), faction_, shown.requirements);
    button("confirm", shown.begin, bool(shown.begin));
    button("help", [this] { openHelp(form_.helpPage); });
  }

  // Keys go to the table, so the list can be worked from the keyboard although this window holds
  // it.
  bool takes(const std::string& key) override { return list().takes(key); }

  Influence faction_;
  UndertakingsForm form_;
  std::vector<Undertaking> all_;
  // An id, not a pointer or a position: all_ is replaced and sorted afresh at every change.
  Id chosen_;
};

}  // namespace

void openInfluenceBook(PlayedGame game) {
  open<UndertakingsWin>(
      global().winContainer, game.player(),
      UndertakingsForm{"编修典籍", "书名", "开修", "images/event/archives", 75, describeAll<getBookProjects>});
}

void openInfluenceCapital(PlayedGame game) {
  open<UndertakingsWin>(
      global().winContainer, game.player(),
      UndertakingsForm{"营造都城", "城池", "兴建", "images/event/new-capital", 76, describeAll<getCapitalSites>});
}
