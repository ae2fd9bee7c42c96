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

BattleResult& resultOf(const Combatant& side) {
  std::vector<BattleResult>& results = side.story().news.objBattleResult;
  const auto id = side.isCity ? &BattleResult::city_id : &BattleResult::army_id;
  if (const auto found = std::ranges::find(results, side.id(), id); found != results.end()) return *found;
  BattleResult& result = results.emplace_back();
  result.*id = side.id();
  result.name = side.name();
  if (const Hero governor = side.city.Leader()) result.officers[0] = {governor.FullName(), getHeroIcon(governor)};
  for (const PostHolder& holder : getPostHolders(side.army))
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

void addBattleResult(const Combatant& side, double BattleResult::*figure, double value) {
  if (side && side.isPlayers()) resultOf(side).*figure += value;
}
