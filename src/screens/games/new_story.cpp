/*
 * Lists the scenarios, shows the chosen one and leads on to the choice of a faction or to the
 * editor. fill() describes a choice at once from the list, then has its file read by a worker, and
 * take() adds the figures and the map when the answer comes. reading_ holds the path last asked
 * for and game_ what was last read; comparing their paths with the choice keeps late answers off
 * the page.
 */
#include "screens/games/new_story.hpp"

#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "base/text.hpp"
#include "realm/game/editing/scenario.hpp"
#include "realm/world/faction/scores.hpp"
#include "screens/editors/scenario_hub.hpp"
#include "screens/games/new_faction.hpp"
#include "screens/games/shelves.hpp"
#include "stage/window.hpp"
#include "store/cities.hpp"
#include "store/factions.hpp"
#include "store/officers.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/realm_map/realm_view.hpp"
#include "toolkit/tables/choice_list.hpp"

namespace {

// The reason given by the reader is added behind it.
constexpr const char* unreadable = "剧本无法读取。";

// Empty when the scenario has no known round.
std::string yearOf(const Scenario& scenario) {
  return scenario.round ? getYearFormation(getYear(*scenario.round)) : "";
}

class NewStoryWin : public stage::Window {
 public:
  NewStoryWin() : Window({.layout = "games/newstory", .veil = .8, .closesAtVeil = false}) {}

 private:
  void opened() override {
    button("cancel", [this] { close(); });
    // Starts from the first scenario in the list, and only if that is a shipped one, so that
    // edit() makes a copy of it.
    button(
        "create", [this] { edit(scenarios_.all.front()); }, !scenarios_.all.empty() && !scenarios_.all.front().custom);
    if (!scenarios_.error.empty()) alert(scenarios_.error);
  }

  void fill() override {
    const bool any = !scenarios_.all.empty();
    list_.fill(piece<List>("content"), int(scenarios_.all.size()),
               [this](const stage::Put& on, int i, unsigned quiet) { putRow(on, scenarios_.all[i], quiet); });
    button(
        "edit", [this] { edit(chosen()); }, any);
    button(
        "confirm", [this] { chooseFaction(); }, any);
    show("realm", game_.story != nullptr);
    // fill() also runs when the choice has not changed, and must not read the same file again. The
    // test for an empty list comes first because chosen() needs an entry.
    if (!any || std::exchange(reading_, chosen().path) == chosen().path) return;
    describe(chosen());
    whenGameIsRead(*this, reading_, [this](GameFile game) {
      // If another scenario is chosen before the first has been read, the first answer no longer
      // matches reading_ and is dropped.
      if (game.path == reading_) take(std::move(game));
    });
  }

  bool takes(const std::string& key) override { return list_.takes(key); }

  // Needs at least one scenario.
  const Scenario& chosen() const { return scenarios_.all[list_.chosen()]; }

  static void putRow(const stage::Put& on, const Scenario& scenario, unsigned quiet) {
    const stage::Box picture{20, 14, 135, 90};
    on.picture(picture, scenario.picture).fit = stage::Fit::cover;
    on.skin(picture, "frame");
    on.text({176, 10, 280, 62}, scenario.name, {.font = "name"});
    on.text({176, 66, 140, 38}, scenario.custom ? "自制剧本" : "史实剧本", {.font = "note", .colour = quiet});
    on.text({316, 66, 132, 38}, yearOf(scenario), {.font = "note", .align = 'r', .colour = quiet});
  }

  void describe(const Scenario& scenario) {
    picture("picture", scenario.picture, stage::Fit::cover);
    piece<Text>("story").set(scenario.name);
    text("year", scenario.round ? getYearAndMonth2String(*scenario.round) : "");
    auto& page = piece<stage::EasingAction>("page");
    auto& words = piece<Text>("page.content.text");
    words.set("　　" + ReplaceAll(scenario.introduction, "\n\n", "\n　　"));
    // The height can be measured only once the text is set, and the scroll bar is refreshed only
    // after it is known.
    words.h = words.textHeight() + 4;
    page.scrollTo(0);
    page.refreshScrollBar();
  }

  void take(GameFile game) {
    // Kept even if the reading failed: the path then shows that it was tried, and the error is
    // there for chooseFaction().
    game_ = std::move(game);
    show("realm", game_.story != nullptr);
    if (!game_.story) return piece<Text>("page.content.text").set(unreadable + game_.error);
    const StoryInfo& story = *game_.story;
    const std::vector<Influence> factions = getAllInfluence2Show(story);
    texts({{"realm.factions", std::to_string(factions.size()) + "家"},
           {"realm.cities", std::to_string(getAllCity(story, Look::mainCity).size()) + "座"},
           {"realm.heroes", std::to_string(getAllHero(story).size()) + "人"},
           {"realm.people", doNumber(sumOf(factions, getPeopleCount))}});
    whenRealmPictureIsRead(*this, story.config->InfluenceMap, [this, read = game_.story] {
      // The picture may arrive after another scenario has been taken. The story captured here is
      // drawn only if it is still the one on the page.
      if (read == game_.story) realmViewIn(piece<stage::Holder>("realm.map")).show(*read);
    });
  }

  // A shipped scenario is edited as a copy, which gets a file of its own.
  void edit(const Scenario& scenario) {
    // What has been read for the page is not shown again before the editor closes, when it is read anew.
    const GameFile game = game_.path == scenario.path ? std::exchange(game_, {}) : readGame(scenario.path);
    // Nothing has been altered yet, so a failure leaves the list as it was.
    if (!game.story) return alert(unreadable + game.error);
    if (!scenario.custom) game.story->config->StoryName = scenario.name + "·改";
    // The list from before the editor is kept, so that what was added meanwhile can be told apart
    // afterwards.
    openScenarioEditor(game.story, scenario.custom ? scenario.path : std::filesystem::path(),
                       whileOpen([this, known = scenarios_.all] {
                         scenarios_ = listScenarios();
                         chooseNewOne(known);
                         // Dropping the game and its path makes the refill read the file again,
                         // even if the choice is the same: the editor may have changed it.
                         game_ = {};
                         reading_.clear();
                         refill();
                       }));
  }

  // What has just been made is what will be played.
  void chooseNewOne(const std::vector<Scenario>& known) {
    // Compared by path, so an old scenario saved again does not count as new and the choice stays.
    for (std::size_t i = 0; i < scenarios_.all.size(); ++i)
      if (std::ranges::find(known, scenarios_.all[i].path, &Scenario::path) == known.end()) list_.chooseNext(int(i));
  }

  void chooseFaction() {
    if (game_.path != chosen().path) take(readGame(chosen().path));  // a choice may be newer than what has been read
    if (!game_.story) return alert(unreadable + game_.error);
    // A scenario with gaps can be edited but not played; the player is told all of them at once.
    if (const auto gaps = findScenarioGaps(*game_.story); !gaps.empty())
      return addInformationWin({.content = "剧本尚未完成：" + join(gaps, "；") + "。"});
    // Hidden, not closed, so that the list and the choice are still there when he comes back from
    // the faction window.
    visible = false;
    openNewFaction(game_, chosen(), whileOpen([this] { visible = true; }));
  }

  Scenarios scenarios_ = listScenarios();
  ChoiceList list_{[this] { refill(); }};
  GameFile game_;                  // of the chosen one, once a worker has read it
  std::filesystem::path reading_;  // its file
};

}  // namespace

void openNewStory() { stage::open<NewStoryWin>(global().winContainer); }
