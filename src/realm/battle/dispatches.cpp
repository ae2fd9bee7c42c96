#include "realm/battle/dispatches.hpp"

#include <fmt/format.h>

#include "realm/army/army.hpp"
#include "realm/common/reports.hpp"
#include "realm/officer/identity.hpp"
#include "realm/officer/portrait.hpp"
#include "store/story.hpp"

namespace {

std::string inColour(std::string_view colour, std::string_view words) {
  return fmt::format("<font color='#{}'>{}</font>", colour, words);
}

void addNotice(StoryInfo& story, bool isPlayers, News line) {
  if (isPlayers) addPlayerInfo(story, std::move(line));
  else addEnermyInfo(story, std::move(line));
}

bool areBandits(const Combatant& side) { return side.army && isTheifArmy(side.army); }

BattleResult& resultOf(Army army) {
  std::vector<BattleResult>& results = army.story().news.objBattleResult;
  if (const auto found = std::ranges::find(results, army->ID, &BattleResult::army_id); found != results.end())
    return *found;
  BattleResult& result = results.emplace_back();
  result.army_id = army->ID;
  result.army_name = army->Name;
  for (const PostHolder& holder : getPostHolders(army))
    result.officers[holder.rank] = {holder.hero.FullName(), getHeroIcon(holder.hero)};
  return result;
}

}  // namespace

std::string inYellow(std::string_view words) { return inColour("FFFF00", words); }
std::string inGreen(std::string_view words) { return inColour("00FF00", words); }
std::string inOrange(std::string_view words) { return inColour("FF6600", words); }
std::string inRed(std::string_view words) { return inColour("FF0000", words); }

void addBattleNews(const Combatant& one, const Combatant& other, std::string content, MapPoint point, int topic,
                   double fallen) {
  if ((!topic || topic == noteTopic::blows) && (areBandits(one) || areBandits(other))) topic = noteTopic::bandits;
  addNotice(one.story(), one.isPlayers() || other.isPlayers(),
            {.content = std::move(content), .info_type = topic, .point = point, .html = true, .fallen = fallen});
}

void announceBattleNews(const Combatant& one, const Combatant& other, std::string content, MapPoint point, int topic,
                        double fallen) {
  addRunningInformation(one.story(), {.content = content, .point = point, .html = true});
  addBattleNews(one, other, std::move(content), point, topic, fallen);
}

void addOfficerNews(Hero hero, std::string content, MapPoint point) {
  addNotice(hero.story(), isHero2Player(hero), {.content = std::move(content), .point = point});
}

void addBattleResult(Army army, double BattleResult::*figure, double value) {
  if (army && isArmy2Player(army)) resultOf(army).*figure += value;
}
