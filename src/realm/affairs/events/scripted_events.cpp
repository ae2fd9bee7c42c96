#include "realm/affairs/events/scripted_events.hpp"

#include "realm/affairs/events/aftermath.hpp"
#include "realm/affairs/events/epilogue.hpp"
#include "realm/affairs/events/scripted_effects.hpp"
#include "realm/world/common/questions.hpp"
#include "realm/world/common/reports.hpp"
#include "realm/world/faction/codes.hpp"
#include "realm/world/faction/relations.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/offices.hpp"
#include "realm/world/officer/whereabouts.hpp"
#include "store/factions.hpp"
#include "store/history.hpp"
#include "store/kinds.hpp"
#include "store/story.hpp"

void StoryQuestion::fields(Fields& f) {
  using Self = StoryQuestion;
  F(content), F(hero);
}

void EventScript::fields(Fields& f) {
  using Self = EventScript;
  F(story_id), F(event_scene), F(start_round), F(stop_round), F(influence_id), F(city_id), F(partner_id), F(cast_id),
      F(office_id), F(near_id), F(foe_id), F(movie), F(content), F(music), F(event_process);
}

namespace {

bool serves(Hero hero, Influence faction) { return isLive(hero) && !isPrisoner(hero) && hero.influence() == faction; }

bool isNear(Hero hero, City city) {
  constexpr double fewDays = 18 * 64;
  return isLive(hero) && distance(getHeroPosition(hero), city.point()) <= fewDays;
}

bool isStageSet(const EventScript& script, Influence faction) {
  const StoryInfo& story = faction.story();
  if (script.event_scene == unityScene) {
    const bool hasJustAscended = faction->ReignTitleTime == story.round();  // the realm has no name yet
    return faction->StyleID == factionRank::emperor && !hasJustAscended &&
           std::ranges::all_of(getAllInfluence2Show(story), [&](Influence other) {
             return other == faction || isMain2Influence(faction, other->ID);
           });
  }
  const auto isThere = [&](Id id) {
    return serves(story.heroes[id], faction) && story.heroes[id]->Position == script.city_id;
  };
  const City city = story.cities[script.city_id];
  return (script.influence_id.empty() || contains(script.influence_id, faction->ID)) &&
         std::ranges::all_of(script.foe_id, [&](Id foe) { return isFoe(faction, foe); }) &&
         city.influence() == faction && std::ranges::all_of(script.partner_id, isThere) &&
         std::ranges::all_of(script.near_id, [&](Id id) { return isNear(story.heroes[id], city); });
}

void ask(Influence player, Id event, const StoryQuestion& question) {
  const auto decide = [event](StoryInfo& story, bool yes) {
    if (const auto told = bringAbout(story.player(), event, yes)) addReply(story, *told);
  };
  addInformation(player.story(), news::Confirm{question.content, question.hero, decide});
}

void tellChapter(Influence player, const InfluenceEventRow& row, const EventScript& script) {
  StoryInfo& story = player.story();
  player.edit().Events.push_back(row.ID);
  applyScriptedEffect(player, row.ID);
  if (script.event_scene == unityScene) {
    addInformationVicissitude(story, player->InfluenceName + greatTurn::unity + "。");
    story.news.epilogue = tellEpilogue(player, row.Event, script);
    return;
  }
  addEvent(story, {.title = row.Event, .content = script.content, .image = script.movie, .sound = script.music});
  if (!script.event_process.content.empty()) ask(player, row.ID, script.event_process);
}

}  // namespace

bool isCastReady(const Cast& cast, const StoryInfo& story) {
  return std::ranges::all_of(cast, [&](const auto& side) {
    const Influence its = story.influences[side.first];
    return its->isShow > 0 && std::ranges::all_of(side.second, [&](Id id) {
             return serves(story.heroes[id], its) || story.cities[id].influence() == its;
           });
  });
}

bool canBeTold(const EventScript& script, const StoryInfo& story) {
  return (script.story_id.empty() || Id(script.story_id) == story.config->ID) &&
         script.start_round.value_or(story.round()) <= story.round() &&
         script.stop_round.value_or(story.round()) >= story.round() && isCastReady(script.cast_id, story) &&
         std::ranges::all_of(script.office_id, [&](const auto& holder) {
           return isHaveOffical(story.heroes[holder.first], holder.second);
         });
}

void refreshInfluenceEvent(StoryInfo& story) {
  const Influence player = story.player();
  if (!player) return;
  const InfluenceEventRow* next = nullptr;
  EventScript script;
  for (const InfluenceEventRow& row : story.reference.influence_event) {
    if (row.isShow <= 0 || contains(player->Events, row.ID)) continue;
    auto told = decode<EventScript>(row.Content);
    if (told.event_scene == audienceScene || !canBeTold(told, story) || !isStageSet(told, player)) continue;
    if (next && told.start_round >= script.start_round) continue;
    next = &row;
    script = std::move(told);
  }
  if (next) tellChapter(player, *next, script);
}
