#include <fmt/format.h>

#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "base/text.hpp"
#include "realm/affairs/news/escapes.hpp"
#include "realm/world/army/army.hpp"
#include "realm/world/army/troops.hpp"
#include "realm/world/city/garrison.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/common/questions.hpp"
#include "realm/world/common/reports.hpp"
#include "screens/battle/fates_text.hpp"
#include "screens/battle/reports.hpp"
#include "screens/map/main_game.hpp"
#include "screens/map/map.hpp"
#include "stage/put.hpp"
#include "stage/theme.hpp"
#include "stage/window.hpp"
#include "store/news.hpp"
#include "store/story.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/tables/key_figures.hpp"

using namespace stage;

namespace {

constexpr char foldedName[] = "folded battle report";

// How its ten days have gone, in a word and a picture.
struct Verdict {
  const char *words, *picture;
  bool isDecisive = false;  // the map has changed
};
Verdict verdictOn(const StoryInfo& story, const BattleResult& result) {
  const Army army = story.armies[result.army_id];
  const City city = story.cities[result.city_id];
  if (result.city_id && !isCity2Player(city)) return {"失守", "wounded", true};
  if (result.army_id && !army && result.be_kill > 0) return {"覆没", "wounded", true};
  if (result.annihilation_city > 0) return {"攻克", "surrender", true};
  if (result.annihilation > 0) return {"大捷", "captives"};
  if (result.kill == result.be_kill) return {"相持", "volley"};
  return result.kill > result.be_kill ? Verdict{"得势", "battle"} : Verdict{"受挫", "volley"};
}

void putOfficers(const Put& on, const BattleResult& result) {
  struct Seat {
    const char* post;
    Box box;
  };
  constexpr Seat seats[] = {{"", {16, 12, 188, 220}}, {"副将", {232, 48, 124, 145}}, {"参军", {368, 48, 124, 145}}};
  for (size_t i = 0; i < (result.city_id ? 1 : std::size(seats)); ++i) {
    const auto& [post, box] = seats[i];
    const BattleResult::Officer& officer = result.officers[i];
    on.skin(box, "sitter");
    if (!officer.name.empty()) on.picture(box, officer.icon).fit = Fit::cover;
    if (i == 0) on.rect({box.x, 188, box.w, 44}, theme::veil, .7);
    on.skin(box, "frame");
    on.text({box.x, 6, box.w, 40}, post, {.font = "note", .align = 'c'});
    on.text({box.x - 4, 190, box.w + 8, 44}, officer.name.empty() ? "—" : officer.name, {.font = "small"});
  }
}

void putState(const Put& on, double x, const std::string& label, const std::string& value) {
  on.text({x, 18, 64, 50}, label, {.font = "label"});
  on.text({x + 70, 18, 130, 50}, value);
}

void showBattleResult(PlayedGame game, std::function<void()> closed = {});

class HideBattleResultWin : public Window {
 public:
  explicit HideBattleResultWin(PlayedGame game)
      : Window({.layout = "battle/hidebattleresult", .place = lowerSheet, .raise = 150}), game_(game) {
    rename(foldedName);
  }

 private:
  void fill() override {
    layout().x = (stage()->unitsWide() - layout().designWidth) / 2;
    button("show", [this] { showBattleResult(game_); });
  }

  const PlayedGame game_;
};

void hideBattleResult(PlayedGame game) {
  if (MainGame* map = myMainGame()) open<HideBattleResultWin>(map->tools(), game);
}

class ShowBattleResultWin : public Window {
 public:
  explicit ShowBattleResultWin(PlayedGame game)
      : Window({.layout = "battle/showbattleresult", .veil = .8, .closesAtVeil = false, .closesAtBack = false}),
        story_(game.story()),
        game_(game),
        results_(game.story().news.objBattleResult) {}

 private:
  void fill() override {
    constexpr double highest = 770;
    const auto sum = [&](double BattleResult::*figure) { return doNumber(sumOf(results_, std::mem_fn(figure))); };
    text("sum", fmt::format("本旬{}接战，杀敌 {}，损兵 {}", countSides(), sum(&BattleResult::kill),
                            sum(&BattleResult::be_kill)));
    auto& list = piece<List>("content");
    resize("rows", std::min(highest, double(results_.size()) * list.rowHeight));
    list.refill(int(results_.size()), [this](Node& row, int i) { fillRow(row, results_[size_t(i)]); });
    button("hidden", [this] { fold(); });
    button("judge", [this] { judge(); });
    show("judge", askAboutEscapes(story_, story_.news.escapesInReport).has_value());
    button("confirm", [this] { close(); });
  }

  // "一处守军、三支部队"
  std::string countSides() const {
    const int places = int(std::ranges::count_if(results_, [](const BattleResult& one) { return bool(one.city_id); }));
    const auto say = [](int count, const char* what) {
      return count == 0 ? "" : (count == 2 ? "两" : getChineseNumber(count)) + what;
    };
    const std::string armies = say(int(results_.size()) - places, "支部队"), garrisons = say(places, "处守军");
    return garrisons + (armies.empty() || garrisons.empty() ? "" : "、") + armies;
  }

  void fillRow(Node& row, const BattleResult& result) {
    const Put on(row);
    const Army army = story_.armies[result.army_id];
    const City city = story_.cities[result.city_id];
    const Verdict verdict = verdictOn(story_, result);
    on.skin({0, 0, 1715, 280}, "inset");
    Picture& scene = on.picture({506, 3, 1206, 274}, std::string("images/event/") + verdict.picture);
    scene.fit = Fit::cover;
    scene.alpha = .16;
    putOfficers(on, result);

    on.text({534, 4, 330, 72}, result.name, {.font = "brush", .size = 54});
    if (city) {
      putState(on, 880, "守军", doNumber(isCity2Player(city) ? getArmyCount2Defense(city) : 0));
      putState(on, 1100, "城防", numberText(city->ChengFang));
    } else {
      putState(on, 880, "兵力", doNumber(army ? getArmyCount(army) : 0));
      putState(on, 1100, "士气", numberText(army ? double(army->Morale) : 0));
      putState(on, 1280, "经验", "+" + doNumber(result.experience));
    }
    putKeyFigures(row.add(std::make_shared<Holder>(1030, 116), 534, 80),
                  {{"duel", "杀敌", result.kill},
                   {"men", "损兵", result.be_kill},
                   {"lock", "俘兵", result.captive},
                   {"army", "歼灭", result.annihilation, "部"},
                   {"city", "攻陷", result.annihilation_city, "处"}});
    Text& fates = on.text({534, 194, 1040, 82}, "", {.font = "label"});
    fates.look.wrap = true;  // a great victory has many names
    const auto isItsFate = [&](const OfficerFate& fate) {
      return result.city_id ? fate.city == result.city_id : fate.army == result.army_id;
    };
    std::vector<std::string> told = describeFates(story_, isItsFate);
    if (!result.taken.empty()) told.insert(told.begin(), "攻克" + inYellow(join(result.taken, "、")));
    fates.set(join(told, "　　"), true);

    on.skin({1606, 96, 76, 136}, "seal");
    static_cast<BrushText&>(on.text({1606, 108, 76, 112}, verdict.words, {.font = "brush.seal", .size = 52})).upright =
        true;
    on.button({1535, 14, 160, 64}, "button", "前往", [this, army, city] {
        if (army) setMapPosition3(getArmyPosition(army));
        if (city) setMapPosition3(city.point());
        fold();
      }).rename("goto_army");
  }

  void fold() {
    hideBattleResult(game_);
    close();
  }

  void judge() {
    if (auto question = askAboutEscapes(story_, std::exchange(story_.news.escapesInReport, {})))
      addInformation(story_, std::move(*question));
    fold();
  }

  StoryInfo& story_;
  const PlayedGame game_;
  const std::vector<BattleResult> results_;
};

void showBattleResult(PlayedGame game, std::function<void()> closed) {
  open<ShowBattleResultWin>(global().winContainer, game)->closed = std::move(closed);
  clearBattleResult();
}

}  // namespace

void reportBattles(PlayedGame game, std::function<void()> closed) {
  const StoryInfo& story = game.story();
  const bool isDecisive = std::ranges::any_of(
      story.news.objBattleResult, [&](const BattleResult& result) { return verdictOn(story, result).isDecisive; });
  if (isDecisive) return showBattleResult(game, std::move(closed));
  hideBattleResult(game);
  closed();
}

void clearBattleResult() {
  if (MainGame* game = myMainGame())
    if (Node* folded = game->tools().child(foldedName)) folded->remove();
}
