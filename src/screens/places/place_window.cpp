/*
 * Shows one place in a window whose content comes from the `describe` function of its kind. Each
 * fill asks for a new page, strikes the commands that are not offered, then puts texts, picture,
 * figures, tabs, cards, tools and actions into the layout. Tab buttons, steps through a tour and
 * reported changes lead back to that fill, while the chosen tab and the table models live on in
 * the window. The tools must be filled before the actions, since the note starts where the tools
 * end.
 */
#include "screens/places/place_window.hpp"

#include "base/text.hpp"
#include "realm/affairs/governing/buildings.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/city/region.hpp"
#include "screens/city/pages.hpp"
#include "screens/places/place_parts.hpp"
#include "stage/put.hpp"
#include "stage/utf8.hpp"
#include "stage/window.hpp"
#include "store/story.hpp"
#include "toolkit/dialogs/description.hpp"
#include "toolkit/global/changes.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/tables/table_view.hpp"

using namespace stage;

namespace {

constexpr double cardHeight = 88, gap = 10, buttonHeight = 72;
constexpr std::size_t mostInOneRow = 5;

// Empty words are struck before joining, so an unnamed part leaves no stray separator. The look is
// added only where it differs from the name.
std::string whereItLies(City place) {
  std::vector<std::string> words{getFullAreaName(place)};
  if (getCityLook(place) != place.Name()) words.push_back(getCityLook(place));
  if (!isCity2Player(place)) words.push_back(place.influence() ? place.influence()->InfluenceName : "无主");
  std::erase(words, "");
  return join(words, " · ");
}

class PlaceWin : public Window {
 public:
  PlaceWin(City place, PlayedGame game, std::function<PlacePage(City)> describe)
      : Window({.layout = "places/place", .veil = .8}), place_(place), game_(game), describe_(std::move(describe)) {}

 private:
  const TableTab& tab() const { return page_.tabs[tab_]; }
  bool showsTable() const { return !page_.tabs.empty() && !tab().facts; }
  TableView& table() { return tableIn(piece<Holder>("table"), {.hasFoot = false}); }
  // Takes the holder's size at the first call and keeps it, so that call must come after
  // dropCardRow has stretched the holder.
  EasingAction& facts() {
    auto& holder = piece<Holder>("facts");
    if (!facts_) facts_ = &holder.make<EasingAction>(holder.w, holder.h);
    return *facts_;
  }
  bool takes(const std::string& key) override { return showsTable() && table().takes(key); }

  bool isOffered(const CityCommand& one) const { return !one.offered || one.offered(place_); }
  // Commands are matched by name, and a main command counts only while it is offered.
  bool isMain(const CityCommand& one) const {
    return page_.main && isOffered(*page_.main) && page_.main->name == one.name;
  }

  // A building that came with its city leaves its plot behind when it is torn down.
  bool stands() const { return place_ && !isVacantPlot(place_); }

  void opened() override {
    // A change elsewhere may have removed the place or left a bare plot; the window then closes
    // instead of describing it.
    whenChanged(*this, [this] { stands() ? refill() : close(); });
  }

  void fill() override {
    if (!stands()) return;
    page_ = describe_(place_);
    // The main command gets the large button, so a card or tool of the same name would repeat it.
    for (auto* commands : {&page_.cards, &page_.tools})
      std::erase_if(*commands, [this](const CityCommand& one) { return !isOffered(one) || isMain(one); });
    // The exchange stands first so that the flag is set whatever the count. The first page settles
    // the layout, and the pieces are never shifted twice.
    if (!std::exchange(isLaidOut_, true) && page_.cards.size() <= mostInOneRow) dropCardRow();
    show("facts", false);
    const std::string& own = place_->Introduction;
    texts({{"title", page_.title.empty() ? place_.Name() : page_.title},
           {"area", whereItLies(place_)},
           {"intro", !page_.about.empty() ? page_.about
                     : own.empty()        ? lookOf(place_).Content.effect.text
                                          : own}});
    page_.paints ? page_.paints(piece<Holder>("view")) : picture("view", page_.picture, Fit::cover);
    if (!page_.commander.empty()) putCommander(piece<Holder>("commander"), place_, page_.commander, game_);
    putKeyFigures(piece<Holder>("figures"), page_.figures);
    // A page with a body of its own draws into the table's holder and gets no tab buttons.
    page_.body ? page_.body(piece<Holder>("table")) : fillTabs();
    fillCards();
    fillTools();
    fillActions();
  }

  void dropCardRow() {
    // One row is 88 + 10 = 98. The table and facts grow by it and the cards move down by it, while
    // the picture grows by 50 and pushes the introduction down.
    constexpr double row = cardHeight + gap, restOfView = 50;  // a city's view is no higher at this width
    for (const char* painting : {"view", "view_frame"}) piece<Piece>(painting).h += restOfView;
    piece("intro").y += restOfView;
    for (const char* details : {"table", "facts"}) piece<Piece>(details).h += row;
    piece("cards").y += row;
  }

  void fillTabs() {
    constexpr double width = 140;
    auto& bar = piece<Holder>("tabs");
    bar.removeAll();
    // Models and tabs are paired by index, so a kind must list the same tabs in the same order
    // each time it describes a place.
    models_.resize(page_.tabs.size());
    // A single tab needs no button, so the loop does not start.
    for (std::size_t i = 0; page_.tabs.size() > 1 && i < page_.tabs.size(); ++i) {
      Button& made =
          Put(bar).button({double(i) * width, 0, width - 4, bar.h}, "tab", page_.tabs[i].table.label, [=, this] {
            tab_ = i;
            refill();
          });
      made.rename(fmt::format("tab{}", i + 1));
      made.key = std::to_string(i + 1);
      made.choose(i == tab_);
    }
    show("table", showsTable());
    show("facts", !showsTable());
    if (showsTable()) fillTable();
    else if (!page_.tabs.empty()) putFacts(facts(), tab().facts());
  }

  void fillTable() {
    auto& model = models_[tab_];
    // The same model is already on view, so reloading is enough and its order and choice stay.
    if (model && model == shownModel_) return table().reload();
    // A kept model goes on with the table it was built from, not the one in the new page, so a
    // tab's rows and cells must come from callbacks that read the present state.
    model ? model->reload() : void(model = std::make_shared<TableModel>(tab().table));
    table().changed = [this] { fillActions(); };
    table().show(shownModel_ = model);
  }

  std::function<void()> giving(const CityCommand& command) {
    // The callback is copied because a refill replaces page_, while place_ and game_ are read at
    // the tap.
    return [this, give = command.open] { give(place_, game_); };
  }

  void fillCards() {
    constexpr std::string_view keys = "QWERTYASDFGZ";
    auto& holder = piece<Holder>("cards");
    holder.removeAll();
    const std::size_t count = page_.cards.size();
    // Up to five cards share one row, more are split over two: 7 cards give 4 columns, as 4 and 3.
    // Fewer than four keep the width of four.
    const std::size_t columns = std::max<std::size_t>(4, count > mostInOneRow ? (count + 1) / 2 : count);
    // Adding one gap first makes up for the last column, which needs none: 1000 wide with 4
    // columns gives 242.5 each, and 4 x 242.5 + 3 x 10 = 1000.
    const double width = (holder.w + gap) / double(columns) - gap;
    for (std::size_t i = 0; i < count; ++i) {
      const Box box{double(i % columns) * (width + gap), double(i / columns) * (cardHeight + gap), width, cardHeight};
      Button& card = putCard(Put(holder), box, page_.cards[i], place_);
      card.action = giving(page_.cards[i]);
      // The keys start over after twelve cards.
      card.key = std::string(1, keys[i % keys.size()]);
    }
  }

  void fillTools() {
    constexpr double width = 132, arrow = 64;
    auto& holder = piece<Holder>("tools");
    holder.removeAll();
    double x = 0;
    const auto tool = [&](const std::string& name, const std::string& sign, const std::string& words,
                          std::function<void()> action) -> Button& {
      // A tool without words is an arrow and takes the narrow width; the next tool starts where
      // this one ends.
      Button& made = putTool(Put(holder), {x, 0, words.empty() ? arrow : width, buttonHeight}, sign, words, action);
      made.rename(name);
      x += made.w;
      return made;
    };
    if (page_.tour.size() > 1) {
      tool("last", "last", "", [this] { step(-1); }).key = "Left";
      tool("next", "next", "", [this] { step(1); }).key = "Right";
    }
    for (const CityCommand& command : page_.tools) tool(command.name, command.sign, command.caption, giving(command));
    if (page_.help) tool("help", "help", "说明", [page = page_.help] { openHelp(page); }).key = "H";
    toolsEnd_ = x;
  }

  void step(int by) {
    // Adding the count keeps the sum from going below zero, as a remainder in C++ would be
    // negative too. From the first of 4 places, a step back gives (0 - 1 + 4) % 4 = 3, the last.
    const auto count = std::ssize(page_.tour), at = std::ranges::find(page_.tour, place_) - page_.tour.begin();
    place_ = page_.tour[(at + by + count) % count];
    // The models still belong to the place just left; without this the new place would show its
    // tables.
    models_.clear();
    refill();
  }

  void fillActions() {
    constexpr double leastWidth = 160, letterWidth = 35, air = 48;
    auto& bar = piece<Holder>("actions");
    // Also runs alone when the table reports a change, so it clears and rebuilds the bar without a
    // full fill.
    bar.removeAll();
    double right = bar.w;
    std::string mainNote;  // stands beside its button
    const auto put = [&](const char* style, const std::string& words, std::function<void()> action) -> Button& {
      // Two characters need 2 x 35 + 48 = 118 and get the least width of 160; four get 188.
      // Buttons are set from the right edge leftwards, so the main one, put first, stands
      // outermost.
      const double width = std::max(leastWidth, double(utf8::length(words)) * letterWidth + air);
      right -= width + gap;
      return Put(bar).button({right + gap, 0, width, buttonHeight}, style, words, std::move(action));
    };
    if (const auto& main = page_.main; main && isOffered(*main)) {
      const std::string dead = main->dead ? main->dead(place_) : "";
      Button& made = put("main", main->caption, giving(*main));
      made.rename(main->name);
      made.key = "Return";
      made.enable(dead.empty());
      // A main command out of use stays visible but disabled, and the note then gives the reason
      // instead of its usual words.
      mainNote = dead.empty() && main->note ? main->note(place_) : dead;
    }
    const TableSource none;
    const TableSource& source = showsTable() ? table().model().source() : page_.tabs.empty() ? none : tab().table;
    // Each button keeps a copy of the choice; the table's `changed` callback rebuilds the bar so
    // that the copies follow it.
    const auto chosen = showsTable() ? table().model().chosen() : TableModel::Numbers();
    for (const auto& action : source.actions) {
      Button& made = put("button", action.label, [this, run = action.run, chosen] {
        refill();
        run(chosen);
      });
      made.key = action.key;
      // all_of is true for an empty choice, so that case is ruled out first. One row that is not
      // allowed blocks the action for the whole choice.
      const bool isAllowed = !chosen.empty() && (!action.allows || std::ranges::all_of(chosen, action.allows));
      made.enable(!showsTable() || !action.needsRow || isAllowed);
    }
    auto& note = piece<Text>("note");
    note.x = piece("tools").x + toolsEnd_ + air;
    // The note fills what is left between the tools and the leftmost button, short of it by two
    // gaps, or 20.
    note.w = bar.x + right - gap - note.x;
    text("note", mainNote);
  }

  City place_;
  const PlayedGame game_;
  std::function<PlacePage(City)> describe_;
  PlacePage page_;
  std::vector<std::shared_ptr<TableModel>> models_;  // by tab: order and choice outlast a new page
  // Compared by identity in fillTable. It also keeps the former model alive after a step, so a new
  // model is never taken for the one on view.
  std::shared_ptr<TableModel> shownModel_;
  EasingAction* facts_ = nullptr;  // made once its height is known
  std::size_t tab_ = 0;
  double toolsEnd_ = 0;
  bool isLaidOut_ = false;
};

}  // namespace

void openPlaceWindow(City place, PlayedGame game, std::function<PlacePage(City)> describe) {
  open<PlaceWin>(global().winContainer, place, game, std::move(describe));
}
