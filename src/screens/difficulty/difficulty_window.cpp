#include "screens/difficulty/difficulty_window.hpp"

#include "base/number_text.hpp"
#include "realm/game/difficulty/difficulty.hpp"
#include "realm/world/common/achievements.hpp"
#include "realm/world/faction/names.hpp"
#include "realm/world/officer/portrait.hpp"
#include "screens/difficulty/levels_window.hpp"
#include "stage/rich.hpp"
#include "stage/theme.hpp"
#include "stage/window.hpp"
#include "store/story.hpp"
#include "toolkit/dialogs/description.hpp"
#include "toolkit/dialogs/option_rows.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/tables/officer_columns.hpp"
#include "toolkit/tables/table_view.hpp"

namespace {

constexpr int difficultyHelp = 111, firstRoundsHelp = 133;

std::vector<Option> bonuses(Bonus& field, const std::string& name, const std::string& stock, double amount,
                            const char* unit) {
  const auto gain = [&](Bonus bonus) { return "开局多得" + stock + doNumber(amountOf(bonus, amount), unit); };
  return {optionFor(field, Bonus::fifth, name + "0", "加两成", gain(Bonus::fifth) + "，起步略为宽裕。"),
          optionFor(field, Bonus::half, name + "1", "加五成", gain(Bonus::half) + "，头一回玩不妨选它。"),
          optionFor(field, Bonus::none, name + "2", "不增加", "以剧本所给的" + stock + "起家。")};
}

std::vector<Option> landSystems(Id& field) {
  return {optionFor(field, landSystem::wellFields, "system1", "井田制",
                    "八家共耕公田，收成约一成充作军粮。最稳妥，不必费心。"),
          optionFor(field, landSystem::acreTax, "system2", "税亩制",
                    "田地尽归私家，按亩征粮，荒年也不减。军粮很多，百姓的余粮少。"),
          optionFor(field, landSystem::pollTax, "system3", "丁亩制",
                    "田地尽归私家，按亩收钱而不征粮。金钱较多，军粮须自己去买。"),
          optionFor(field, landSystem::equalFields, "system4", "均田制",
                    "计口授田，公田多而私田少，只按私田征粮。军粮与民食两相兼顾。"),
          optionFor(field, landSystem::households, "system5", "户田制",
                    "按户授田，按户征粮。军粮很多，人口增长最快，百姓却存不下粮。")};
}

std::vector<OptionRow> rowsOf(Difficulty& terms, Influence player) {
  return {
      {"officer",
       "人物寿命除战死外，无限制",
       {optionFor(terms.nNoDead, false, "no_dead0", "限制", "人物各有天年，老病而终，后辈继起。"),
        optionFor(terms.nNoDead, true, "no_dead1", "不限", "敌我人物都不会老死，只会死于刀兵。")}},
      {"money", "我方势力库金增加", bonuses(terms.nAddMoney, "add_money", "金钱", player->Money, "两")},
      {"food", "我方势力军粮增加", bonuses(terms.nAddFood, "add_food", "粮食", player->Food, "石")},
      {"city",
       "敌方主城的治理值全满",
       {optionFor(terms.nEnemyCapitalMaxProperty, true, "enermy_capital_max0", "我要",
                  "各国都城的民忠、农工商、城防、治安、民生皆为999：更富，也更难攻。"),
        optionFor(terms.nEnemyCapitalMaxProperty, false, "enermy_capital_max1", "不要",
                  "各国都城的治理一如剧本，不另加强。")}},
      {"realm",
       "敌我双方同盟关系",
       {optionFor(terms.nEnemyLeague, Leagues::withPlayer, "enermy_league0", "同盟",
                  "各国都与我方结盟三年，原有的敌对与主从一概解除，可以安心经营。"),
        optionFor(terms.nEnemyLeague, Leagues::againstPlayer, "enermy_league1", "围攻",
                  "各国彼此结盟百年，不再相攻，天下的兵锋只剩我方可指。"),
        optionFor(terms.nEnemyLeague, Leagues::asTheyAre, "enermy_league2", "不要", "各国的盟约与仇怨一如剧本。")}},
      {"people", "土地制度", landSystems(terms.nFarmLandSystem)},
      {"goods",
       "特产需要原料",
       {optionFor(terms.nNeedResource, true, "need_resource1", "需要",
                  "有丝才能织帛，有铁才能铸剑：缺一样原料，这样货物就停产。"),
        optionFor(terms.nNeedResource, false, "need_resource2", "不需要", "各种货物都能直接生产，经营简单许多。")}},
  };
}

class GameLevelWin : public stage::Window {
 public:
  explicit GameLevelWin(std::shared_ptr<StoryInfo> story)
      : Window({.layout = "difficulty/gamelevel", .veil = .8, .closesAtVeil = false, .closesAtBack = false}),
        story_(std::move(story)) {
    // Also when a broken layout is stepped out of: no game runs without its terms.
    closed = [this] { applyDifficulty(*story_, terms_); };
  }

 private:
  void opened() override {
    show("close", false);
    putOptionRows(piece<stage::Holder>("rows"), rowsOf(terms_, story_->player()), [this] { refill(); });
    button("help", [] { openHelp(difficultyHelp); });
    button("help2", [] { openHelp(firstRoundsHelp); });
    button("details", [this] { openGameLevel2(story_); });
    button("confirm", [this] { close(); });
    putRuler(story_->player());
    putGoal(story_->player());
  }

  void fill() override {
    const Influence player = story_->player();
    text("money", withBonus(player->Money, terms_.nAddMoney, "两"));
    text("food", withBonus(player->Food, terms_.nAddFood, "石"));
  }

  static std::string withBonus(double stock, Bonus bonus, const char* unit) {
    const std::string figure = doNumber(stock + amountOf(bonus, stock), unit);
    return bonus == Bonus::none ? figure : stage::coloured("▲ " + figure, stage::theme::friendly);
  }

  void putRuler(Influence player) {
    auto& flag = piece<stage::Holder>("influence");
    putCell(stage::Put(flag), {0, 0, flag.w, flag.h}, factionCell(player), {.font = "name", .size = 36});
    if (player.Leader()) picture("leader_icon", getHeroIcon(player.Leader()), stage::Fit::cover);
    texts({{"leader_name", player.Leader().FullName()}, {"rank", getInfluenceStyleName(player)}});
  }

  void putGoal(Influence player) {
    const auto campaign = getStoryAchievements(player.story());
    texts({{"goal", campaign.empty() ? "逐鹿天下" : campaign.front()->name},
           {"goal_text", campaign.empty() ? "天命未定，群雄并起。富国、强兵、一统十三州，高材疾足者先得。"
                                          : campaign.front()->intro}});
  }

  const std::shared_ptr<StoryInfo> story_;
  Difficulty terms_;
};

}  // namespace

void openGameLevel(std::shared_ptr<StoryInfo> story) {
  if (story->player() && story->config->rules.difficulty_set == 0)
    stage::open<GameLevelWin>(global().winContainer, std::move(story));
}
