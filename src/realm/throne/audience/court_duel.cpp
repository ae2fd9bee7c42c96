#include "realm/throne/audience/court_duel.hpp"

#include "base/lists.hpp"
#include "realm/affairs/events/aftermath.hpp"
#include "realm/affairs/events/scripted_events.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/roster.hpp"
#include "store/kinds.hpp"
#include "store/story.hpp"

namespace {

constexpr double fullMorale = 100;

struct Bout : Extra {
  std::string content;
  std::vector<Id> hero_our, hero_enemy;
  int soloscene = 1;
  static void fields(Fields& f) {
    using Self = Bout;
    F(content), F(hero_our), F(hero_enemy), F(soloscene);
  }
};

struct DuelScript : Extra {
  Bout event_process;
  static void fields(Fields& f) {
    using Self = DuelScript;
    F(event_process);
  }
};

bool standsIn(City city, Hero hero) { return isLive(hero) && !isPrisoner(hero) && hero->Position == city->ID; }

bool isDue(const InfluenceEventRow& row, City city) {
  if (row.isShow <= 0 || contains(city.influence()->Events, row.ID)) return false;
  const StoryInfo& story = city.story();
  const auto script = decode<EventScript>(row.Content);
  const auto isNotMissed = [&](Id id) { return !story.heroes[id] || story.heroes[id]->Position == city->ID; };
  return script.event_scene == audienceScene && canBeTold(script, story) &&
         (!script.city_id || script.city_id == city->ID) && std::ranges::all_of(script.partner_id, isNotMissed);
}

void enlist(std::vector<Duellist>& side, Hero hero) {
  if (const auto fighter = getProperty2Solo(hero, fullMorale)) side.push_back(*fighter);
}

std::vector<Duellist> gatherOurs(City city, const std::vector<Id>& named) {
  constexpr std::size_t largestSide = 6;
  std::vector<Duellist> side;
  for (Id id : named)
    if (const Hero hero = city.story().heroes[id]; standsIn(city, hero) && hero.influence() == city.influence())
      enlist(side, hero);
  std::ranges::stable_sort(side, std::greater(), &Duellist::order);
  side.resize(std::min(side.size(), largestSide));
  return side;
}

// Nobody is brought into the game who could not fight.
Hero summonStranger(StoryInfo& story, Id id) {
  for (const HeroRow& model : story.reference.hero_show) {
    if (model.ID != id) continue;
    HeroRow row = model;
    row.story = &story;
    row.isShow = 1;
    if (getProperty2Solo(Hero(&row), fullMorale)) return addHero(row);
  }
  return {};
}

std::vector<Duellist> gatherTheirs(City city, const std::vector<Id>& named) {
  std::vector<Duellist> side;
  for (Id id : named) {
    const Hero known = city.story().heroes[id];
    if (known && !standsIn(city, known)) continue;
    if (const Hero foe = known ? known : summonStranger(city.story(), id)) enlist(side, foe);
  }
  return side;
}

}  // namespace

std::optional<CourtDuel> beginCourtDuel(City city) {
  for (const InfluenceEventRow& row : city.story().reference.influence_event) {
    if (!isDue(row, city)) continue;
    const Bout bout = decode<DuelScript>(row.Content).event_process;
    DuelSeries series{.ours = gatherOurs(city, bout.hero_our), .scene = bout.soloscene};
    if (!series.ours.empty()) series.theirs = gatherTheirs(city, bout.hero_enemy);
    if (!series.theirs.empty()) return CourtDuel{row.ID, bout.content, std::move(series)};
  }
  return {};
}

std::optional<news::Event> settleCourtDuel(Influence faction, Id event, const DuelSeries& fought, bool moving) {
  if (!addOnce(faction.edit().Events, event)) return {};
  recordBouts(fought.ours);
  auto told = bringAbout(faction, event, getDuelOutcome(fought) == DuelOutcome::won, moving);
  if (told) told->title = "战斗结果";
  return told;
}
