#include "realm/world/common/game_rules.hpp"

#include "base/lists.hpp"
#include "realm/world/common/achievements.hpp"
#include "store/story.hpp"

namespace {

constexpr int never = -100000;  // a round before every scenario

void count(Mark& counter, double amount) { counter += std::max(0.0, amount); }

}  // namespace

double byLevel(double level, const std::array<double, 5>& values, double other) {
  return level >= 1 && level <= 5 ? values[toInt(level) - 1] : other;
}

double getLevelFactor(double level) { return byLevel(level, {0.4, 0.7, 1, 1.5, 2}, 1); }
double getAIChance(const StoryInfo& story) {
  return byLevel(story.config->rules.ai_level, {0.05, 0.2, 0.4, 0.6, 1}, 1);
}

void initGameRounds2NewGame(StoryInfo& story, bool isNewGame) {
  GameRules& rules = story.config->rules;
  if (isNewGame) {
    rules.game_rounds = story.round();
    rules.game_time = rules.modify_data = rules.modify_preference = 0;
    rules.difficulty_set = 0;
    initAchievementSytem(story);
  }
  if (!rules.game_rounds) rules.game_rounds = story.round() - 2 * roundsPerYear;
}

int getStartGameRounds(const StoryInfo& story) { return toInt(story.config->rules.game_rounds.value_or(never)); }

int getGameRounds(const StoryInfo& story) {
  return toInt(story.round() - story.config->rules.game_rounds.value_or(story.round()));
}

void setGameTime(StoryInfo& story, double minutes) { count(story.config->rules.game_time, minutes); }
void setModifyData(StoryInfo& story, double size) { count(story.config->rules.modify_data, size); }
void setModifyPreference(StoryInfo& story, double size) { count(story.config->rules.modify_preference, size); }

bool isGreatWall(const StoryInfo& story) { return contains(story.config->rules.great_wall, greatWallCode); }
void setGreatWall(StoryInfo& story, Id code) { addOnce(story.config->rules.great_wall, code); }
void setExpressWay(StoryInfo& story, Id road) { addOnce(story.config->rules.express_way, road); }

int getSacrificeRounds(const StoryInfo& story, Id code) {
  const int* round = story.config->rules.sacrifice_rounds.find(code);
  return round ? *round : never;
}

int getSacrificeTime(const StoryInfo& story, Id code) {
  const int* round = story.config->rules.sacrifice_rounds.find(code);
  return round ? std::max(0, story.round() - *round) : getGameRounds(story);
}

void setSacrificeRounds(StoryInfo& story, Id code, int round) { story.config->rules.sacrifice_rounds[code] = round; }

void setEliminateHarm(StoryInfo& story, Id site, const std::string& heroName, int round) {
  story.config->rules.eliminate_harm[site] = {heroName, round};
}
