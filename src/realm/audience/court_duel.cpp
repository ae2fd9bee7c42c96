#include "realm/audience/court_duel.hpp"

#include "base/lists.hpp"
#include "realm/common/ledgers.hpp"
#include "realm/events/scripted_events.hpp"
#include "realm/item/equipment.hpp"
#include "realm/item/item.hpp"
#include "realm/officer/allegiance.hpp"
#include "realm/officer/health.hpp"
#include "realm/officer/identity.hpp"
#include "realm/officer/roster.hpp"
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

struct Aftermath : Extra {
  Map<Id> hero_status;
  std::string movie, image, content, music;
  Id influence_leader, influence_lv, get_item;
  std::string influence_name, flag_name;
  double get_money = 0, get_food = 0;
  static void fields(Fields& f) {
    using Self = Aftermath;
    F(hero_status), F(movie), F(image), F(content), F(music), F(influence_leader), F(influence_lv), F(get_item),
        F(influence_name), F(flag_name), F(get_money), F(get_food);
  }
};

struct DuelScript : Extra {
  Bout event_process;
  Aftermath win, lose;
  static void fields(Fields& f) {
    using Self = DuelScript;
    F(event_process), F(win), F(lose);
  }
};

bool standsIn(City city, Hero hero) { return isLive(hero) && !isPrisoner(hero) && hero->Position == city->ID; }

bool isDue(const InfluenceEventRow& row, City city) {
  if (row.isShow <= 0 || contains(city.influence()->Events, row.ID)) return false;
  const StoryInfo& story = city.story();
  const auto script = decode<EventScript>(row.Content);
  const auto isNotMissed = [&](Id id) { return !story.heroes[id] || story.heroes[id]->Position == city->ID; };
  return script.event_scene == audienceScene && isItsTime(script, story) &&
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

void reshape(Influence faction, const Aftermath& prize) {
  if (const Hero heir = faction.story().heroes[prize.influence_leader]) {
    if (faction.Leader()) setInfluence(faction.Leader(), HeroIdentity::official);
    faction.edit().LeaderID = heir->ID;
    setInfluence(heir, HeroIdentity::ruler, faction->ID);
  }
  if (prize.influence_lv) faction.edit().StyleID = prize.influence_lv;
  if (!prize.influence_name.empty()) faction.edit().InfluenceName = prize.influence_name;
  if (!prize.flag_name.empty()) faction.edit().FlagName = prize.flag_name;
}

void enrich(Influence faction, const Aftermath& prize, const std::string& occasion) {
  if (const Item item = faction.story().items[prize.get_item]; item && item->InfluenceID != faction->ID) {
    if (const Hero holder = item.holder()) removeItem(holder, item);
    discoverItem(item, faction);
    item.edit().CityID = Id();
    item.edit().PositionX = 0;
    item.edit().PositionY = 0;
  }
  if (prize.get_money != 0) settleMoney(faction, moneyAccount::event, prize.get_money, {.name = occasion});
  if (prize.get_food != 0) settleFood(faction, foodAccount::event, prize.get_food, {.name = occasion});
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
  StoryInfo& story = faction.story();
  const auto& rows = story.reference.influence_event;
  const auto row = std::find_if(rows.begin(), rows.end(), [&](const auto& one) { return one.ID == event; });
  if (row == rows.end() || !addOnce(faction.edit().Events, event)) return {};
  recordBouts(fought.ours);
  const auto script = decode<DuelScript>(row->Content);
  const bool isWon = getDuelOutcome(fought) == DuelOutcome::won;
  const Aftermath& outcome = isWon ? script.win : script.lose;
  if (isWon) reshape(faction, outcome);
  for (const auto& [id, status] : outcome.hero_status)
    if (story.heroes[id]) setHeroStatus(story.heroes[id], status);
  if (isWon) enrich(faction, outcome, row->Event);
  if (outcome.content.empty()) return {};
  return news::Event{.title = "战斗结果",
                     .content = outcome.content,
                     .image = moving ? outcome.movie : outcome.image,
                     .sound = outcome.music};
}
