#include "screens/difficulty/levels_window.hpp"

#include <fmt/format.h>

#include "realm/game/difficulty/difficulty.hpp"
#include "realm/world/common/game_rules.hpp"
#include "stage/window.hpp"
#include "store/story.hpp"
#include "toolkit/dialogs/option_rows.hpp"
#include "toolkit/global/global.hpp"

namespace {

using Captions = std::array<const char*, 5>;
constexpr Captions scarceToAmple{"很少", "较少", "寻常", "较多", "很多"};

// For a factor around 1.
std::string comparedToUsual(double factor) {
  if (factor == 1) return "一如常例";
  return fmt::format("比常例{}{:.0f}%", factor > 1 ? "多" : "少", std::abs(factor - 1) * 100);
}

std::string ofRivals(double level) {
  constexpr Captions words{"敌国很少联手围城，养兵不多，盗贼罕见。我军的攻击没有加成。",
                           "敌国偶尔联手围城，养兵较少，盗贼不多。我军的攻击略有加成。",
                           "敌国时常联手围城，盗贼时有起事。我军的攻击加五成。",
                           "敌国多半联手围城，广养兵马，盗贼频起。我军的攻击加八成。",
                           "敌国一有机会就联手围城，倾国养兵，盗贼四起。我军的攻击加倍有余。"};
  return words[size_t(level) - 1];
}

std::string ofTreasures(double level) {
  constexpr Captions words{"学识平平的人也常能寻得宝物。", "宝物不难寻得。", "寻宝要靠搜寻者的学识与军师的智谋。",
                           "宝物较难寻得。", "只有饱学之士才有望寻得宝物。"};
  return words[size_t(level) - 1];
}

constexpr struct {
  Whole<1, 5> GameRules::*field;
  const char *name, *sign, *title;
  Captions captions;
  std::string (*meaning)(double level);
} levels[] = {
    {&GameRules::ai_level, "ai", "army", "对手", {"温和", "谨慎", "寻常", "强悍", "凶狠"}, ofRivals},
    {&GameRules::coin_level,
     "coin",
     "coin",
     "城池府库",
     {"寻常", "小康", "殷实", "富庶", "豪富"},
     [](double level) {
       return "天下各城开局的府库" + comparedToUsual(getPlentyFactor(level)) + "。赋税与买卖都从这里出钱。";
     }},
    {&GameRules::earth_level,
     "earth",
     "food",
     "地力",
     {"寻常", "良田", "肥美", "膏腴", "天府"},
     [](double level) {
       return "天下各城开局的地力" + comparedToUsual(getPlentyFactor(level)) + "。我方的收成随地力增减。";
     }},
    {&GameRules::food_level, "food", "works", "产能与军粮", scarceToAmple,
     [](double level) {
       return "工业与工艺带来的产能，以及部队在外的基本耗粮，都" + comparedToUsual(getLevelFactor(level)) + "。";
     }},
    {&GameRules::income_level, "income", "money", "工钱", scarceToAmple,
     [](double level) {
       return "声望越高，付给工匠的工钱越多；这份加给" + comparedToUsual(getLevelFactor(level)) + "。";
     }},
    {&GameRules::speciality_level, "speciality", "goods", "特产", scarceToAmple,
     [](double level) { return "天下各城每旬产出的货物" + comparedToUsual(getLevelFactor(level)) + "。"; }},
    {&GameRules::spend_level, "spend", "caravan", "消费", scarceToAmple,
     [](double level) {
       return "百姓购买的货物，以及市场跌价之前容得下的存货，都" + comparedToUsual(getLevelFactor(level)) + "。";
     }},
    {&GameRules::item_level, "item", "treasure", "寻宝", {"很易", "较易", "寻常", "较难", "很难"}, ofTreasures},
};

std::vector<OptionRow> rowsOf(GameRules& rules) {
  std::vector<OptionRow> rows;
  for (const auto& level : levels) {
    rows.push_back({level.sign, level.title, {}});
    for (size_t step = 1; step <= level.captions.size(); ++step)
      rows.back().options.push_back(optionFor(rules.*level.field, double(step),
                                              fmt::format("set_{}_level{}", level.name, step), level.captions[step - 1],
                                              level.meaning(double(step))));
  }
  return rows;
}

class GameLevel2Win : public stage::Window {
 public:
  explicit GameLevel2Win(std::shared_ptr<StoryInfo> story)
      : Window({.layout = "difficulty/gamelevel2", .veil = .8, .closesAtVeil = false, .place = small}),
        story_(std::move(story)) {}

 private:
  void fill() override {}

  void opened() override {
    putOptionRows(piece<stage::Holder>("levels"), rowsOf(story_->config->rules));
    button("done", [this] { close(); });
  }

  const std::shared_ptr<StoryInfo> story_;
};

}  // namespace

void openGameLevel2(std::shared_ptr<StoryInfo> story) {
  stage::open<GameLevel2Win>(global().winContainer, std::move(story));
}
