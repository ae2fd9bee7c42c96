/*
 * Lets the player choose a faction of a scenario that has been read, and starts the game with it
 * or with none. The factions shown are ranked against each other by a table of measures, which
 * feeds the stars, the figures and their bars alike. Choosing in the list or on the map goes
 * through the ChoiceList, whose refill() describes the new choice. start() then hands over to the
 * map, the opening pages and the choice of difficulty, in that order.
 */
#include "screens/games/new_faction.hpp"

#include <fmt/format.h>

#include <algorithm>

#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "base/ranking.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/names.hpp"
#include "realm/world/faction/scores.hpp"
#include "realm/world/officer/portrait.hpp"
#include "screens/difficulty/difficulty_window.hpp"
#include "screens/factions/faction_summary.hpp"
#include "screens/games/opening.hpp"
#include "stage/rich.hpp"
#include "stage/theme.hpp"
#include "stage/window.hpp"
#include "store/factions.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/texts.hpp"
#include "toolkit/realm_map/realm_view.hpp"
#include "toolkit/tables/choice_list.hpp"
#include "toolkit/tables/officer_columns.hpp"
#include "toolkit/tables/table_view.hpp"

namespace {

// One row of the comparison. The piece names both the figure in the layout, as in "chosen.cities",
// and its bar, which has "_line" added.
struct Measure {
  const char* piece;
  const char* unit;
  double (*of)(Influence);
};
constexpr Measure measures[] = {
    {"cities", "座", countCities},
    {"armycount", "人", [](Influence faction) { return getArmyCount(faction); }},
    {"heroes", "人", [](Influence faction) { return double(getInfluenceHero(faction).size()); }},
    {"money", "两", [](Influence faction) { return double(faction->Money); }},
};

// Where a faction stands among all that are in play.
struct Standing {
  double value = 0;
  int place = 1;
  double share = 0;  // of the greatest value
};

// The place is one more than the number of factions with a strictly greater value, so equals share
// it: of 90, 50, 50 and 20, both fifties are second and the last is fourth. The share of a fifty
// is 50 / 90.
Standing standingOf(Influence faction, const std::vector<Influence>& all, double (*measure)(Influence)) {
  Standing standing{measure(faction)};
  double greatest = standing.value;
  for (Influence other : all) {
    const double value = measure(other);
    standing.place += value > standing.value;
    greatest = std::max(greatest, value);
  }
  standing.share = ratio(standing.value, greatest);
  return standing;
}

// By its mean place in all that is compared: five for the first fifth, one for the last.
std::string starsOf(Influence faction, const std::vector<Influence>& all) {
  constexpr int most = 5;
  // The mean need not be whole. Among ten factions a mean place of 1 gives five stars, 3 gives 5 -
  // int(1.0) = 4, and 10 gives 5 - int(4.5) = 1. As no place exceeds the number of factions, one
  // star is the least.
  const double place =
      meanOf(measures, [&](const Measure& measure) { return standingOf(faction, all, measure.of).place; });
  const int stars = most - int((place - 1) * most / double(all.size()));
  std::string row;
  for (int i = 0; i < most; ++i) row += i < stars ? "★" : "☆";
  return row;
}

// The one that the scenario proposes comes first.
std::vector<Influence> playableOf(const std::vector<Influence>& all) {
  auto playable = filtered(all, [](Influence faction) { return faction->Selectable > 0; });
  putFirst(playable, isInfluence2Player);
  return playable;
}

// Its most deserving officers, the ruler aside.
std::vector<Hero> retinueOf(Influence faction, size_t count) {
  std::vector<Hero> heroes = getFreeOfficers(faction);
  removeFirst(heroes, faction.Leader());
  // Officers of equal credit keep the order in which they were listed.
  std::ranges::stable_sort(heroes, std::greater(), [](Hero hero) { return double(hero->Credit); });
  // Only ever shortens the list; a small faction shows fewer officers.
  heroes.resize(std::min(count, heroes.size()));
  return heroes;
}

class NewFactionWin : public stage::Window {
 public:
  NewFactionWin(GameFile game, Scenario scenario)
      : Window({.layout = "games/newfaction", .veil = .8, .closesAtVeil = false}),
        game_(std::move(game)),
        scenario_(std::move(scenario)) {
    // Only shipped scenarios look up texts of their own. For others the map stays empty, and
    // describe() uses the ruler's introduction.
    if (!scenario_.custom) prospects_ = readTexts(fmt::format("FACTION.{}:", game_.story->config->ID.text()));
  }

 private:
  void opened() override {
    piece<Text>("story").set(scenario_.name + " · " + getYearAndMonth2String(game_.story->round()));
    button("cancel", [this] { close(); });
    button("watch", [this] { start(watcher); });
    // Not to be pressed without a playable faction, as there would be no choice to start with.
    button(
        "confirm", [this] { start(chosen()->ID); }, !playable_.empty());
    map().tapped = [this](Id faction) {
      list_.choose(int(std::ranges::find(playable_, game_.story->influences[faction]) - playable_.begin()));
    };
    // The map picture may come after the window has been filled, so the choice is marked again
    // once the map is shown.
    whenRealmPictureIsRead(*this, game_.story->config->InfluenceMap, [this] {
      map().show(*game_.story);
      map().choose(chosen()->ID);
    });
  }

  void fill() override {
    list_.fill(piece<List>("content"), int(playable_.size()),
               [this](const stage::Put& on, int i, unsigned quiet) { putRow(on, playable_[i], quiet); });
    map().choose(chosen()->ID);
    show("chosen", bool(chosen()));
    if (!chosen()) return;
    describe(chosen());
    compare(chosen());
    putRetinue(chosen());
  }

  bool takes(const std::string& key) override { return list_.takes(key); }

  // An empty Influence when the scenario has no playable faction; fill() tests for this before it
  // describes anything.
  Influence chosen() const { return playable_.empty() ? Influence() : playable_[list_.chosen()]; }
  RealmView& map() { return realmViewIn(piece<stage::Holder>("map")); }

  static void putRow(const stage::Put& on, Influence faction, unsigned quiet) {
    putCell(on, {16, 0, 128, 55}, factionCell(faction), {.font = "name", .size = 32});
    on.text({148, 0, 124, 55}, faction.Leader().FullName(), {.font = "note", .align = 'r', .colour = quiet});
  }

  void describe(Influence faction) {
    const Hero ruler = faction.Leader();
    const City capital = getCapital(faction);
    const auto found = prospects_.find(faction->ID.text());
    // Without a text of its own the faction has no motto, and the ruler's introduction takes the
    // place of the prospect.
    const GameText prospect = found != prospects_.end() ? found->second : GameText{"", ruler->Introduction};
    auto& flag = piece<stage::Holder>("chosen.influence");
    // Runs again with every choice, so the flag of the faction before must go first.
    flag.removeAll();
    putCell(stage::Put(flag), {0, 0, flag.w, flag.h}, factionCell(faction), {.font = "name", .size = 36});
    picture("chosen.leader_icon", getHeroIcon(ruler), stage::Fit::cover);
    texts({{"chosen.leader_name", ruler.FullName()},
           {"chosen.rank", getInfluenceStyleName(faction)},
           {"chosen.seat", capital ? capital.Name() : "无"},
           {"chosen.strength", starsOf(faction, all_)},
           {"chosen.motto", prospect.Title},
           {"chosen.text", prospect.Content}});
  }

  // Compares with all the factions shown, not just the playable ones. The bar is full for whoever
  // has the greatest value.
  void compare(Influence faction) {
    for (const Measure& measure : measures) {
      const std::string name = std::string("chosen.") + measure.piece;
      const Standing standing = standingOf(faction, all_, measure.of);
      const std::string place = stage::coloured(fmt::format(" · 第{}", standing.place), stage::theme::muted);
      text(name, doNumber(standing.value, measure.unit) + place);
      share(name + "_line", standing.share);
    }
  }

  void putRetinue(Influence faction) {
    constexpr double step = 146;
    auto& band = piece<stage::Holder>("chosen.retinue");
    band.removeAll();
    const stage::Put on(band);
    stage::Box face{0, 0, band.h * 6 / 7, band.h};
    // As many as fit in whole steps: a band 700 wide holds four, since 4 × 146 = 584.
    for (Hero hero : retinueOf(faction, size_t(band.w / step))) {
      on.skin(face, "sitter");
      on.framed(face, getHeroIcon(hero, true));
      auto& name = on.text({face.x + face.w + 2, 0, 34, band.h}, hero.FullName(), {.font = "brush", .size = 30});
      // The cast relies on text in the "brush" font being a BrushText; a change of font must keep
      // that true.
      static_cast<stage::BrushText&>(name).upright = true;
      face.x += step;
    }
  }

  // The callbacks hold the story and the picture themselves, because they run after the map stands
  // and must not depend on this window.
  void start(Id faction) {
    startGame(game_, faction, [story = game_.story, picture = scenario_.picture] {
      openStoryOpenning(*story->config, picture, [story] { openGameLevel(story); });
    });
  }

  const GameFile game_;
  const Scenario scenario_;
  // Members are initialised in the order of their declaration: all_ needs game_, and playable_
  // needs all_. Keep them in this order.
  const std::vector<Influence> all_ = getAllInfluence2Show(*game_.story), playable_ = playableOf(all_);
  std::map<std::string, GameText> prospects_;  // by faction
  ChoiceList list_{[this] { refill(); }};
};

}  // namespace

void openNewFaction(GameFile game, Scenario scenario, std::function<void()> closed) {
  stage::open<NewFactionWin>(global().winContainer, std::move(game), std::move(scenario))->closed = std::move(closed);
}
