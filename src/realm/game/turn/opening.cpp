// What a scenario or a save needs before it can be played.
//
// A saved game must go on as if it had never been left. So whatever a running game would count anew only at its
// season (fame, command sizes, who follows a capital) is counted here for a new game alone.
#include "base/lists.hpp"
#include "realm/affairs/actions/tribute.hpp"
#include "realm/affairs/court/court.hpp"
#include "realm/affairs/events/officer_chart.hpp"
#include "realm/affairs/events/threats.hpp"
#include "realm/affairs/governing/governors.hpp"
#include "realm/affairs/governing/owner.hpp"
#include "realm/affairs/governing/plots.hpp"
#include "realm/affairs/life/allegiance.hpp"
#include "realm/affairs/life/family_halls.hpp"
#include "realm/affairs/map/areas.hpp"
#include "realm/affairs/map/fog.hpp"
#include "realm/affairs/trade/trading_house.hpp"
#include "realm/game/turn/before_phase.hpp"
#include "realm/game/turn/faction_counters.hpp"
#include "realm/game/turn/realm_shares.hpp"
#include "realm/game/turn/turn.hpp"
#include "realm/world/army/orders.hpp"
#include "realm/world/city/attached.hpp"
#include "realm/world/city/census.hpp"
#include "realm/world/city/level.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/city/region.hpp"
#include "realm/world/city/troop_kinds.hpp"
#include "realm/world/common/game_rules.hpp"
#include "realm/world/common/yearly_record.hpp"
#include "realm/world/faction/codes.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/relations.hpp"
#include "realm/world/faction/scores.hpp"
#include "realm/world/goods/stocks.hpp"
#include "realm/world/officer/clan.hpp"
#include "realm/world/officer/command_size.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/kin.hpp"
#include "realm/world/offices/office_bonus.hpp"
#include "realm/world/ways/grid.hpp"
#include "store/factions.hpp"
#include "store/fixed_data.hpp"
#include "store/officers.hpp"
#include "store/story.hpp"

namespace {

// ---- every game: what no consistent realm holds

void repairCity(City city) {
  if (const Hero governor = city.story().heroes[city->LeaderID]; governor && !isLive(governor)) city.LeaderID({});
  if (const City parent = isAttachedCity(city); parent && parent->InfluenceID != city->InfluenceID)
    city.InfluenceID(parent->InfluenceID);
}

// A way that leaves the map was damaged in its file: the army looks for a new one.
void repairWay(Army army, const MoveGrid& grid) {
  if (!grid.contains(army->MovePath)) halt(army);
}

void moveIntoCourt(Hero member) {
  if (!isOffical2PastKing(member)) setInfluence(member, HeroIdentity::courtier, Id());
  member.edit().isShow = 0;
}

// Those who sit in an emperor's court serve no faction and are not seen in the world.
void refreshOffical2King(StoryInfo& story) {
  for (Hero hero : getAllHero(story)) {
    const Influence faction = hero.influence();
    if (!isPastKing(hero) && !(faction->LeaderID == hero->ID && faction->StyleID == factionRank::emperor)) continue;
    for (Hero official : getOffical2King(hero)) moveIntoCourt(official);
    for (Hero woman : getWife2King(hero)) moveIntoCourt(woman);
  }
}

// ---- a new game

void setUpCities(StoryInfo& story) {
  for (City city : story.cities.all()) {
    if (const City capital = getCapital2Area(city); capital && followsItsCapital(city))
      setInfluence(city, capital->InfluenceID);
    if (isCity2Player(city)) {
      setNextNeed(city);
    } else {
      autoSetupAttachedCity(city);
      setCityLeader2AI(city);
    }
  }
  refreshArea(story);
  openCityRecords(story);
}

void renameKin(Hero hero, Id former, Id present) {
  if (hero->extra.father == former) hero.father(present);
  if (hero->extra.mother == former) hero.mother(present);
  if (std::vector<Id> wives = hero->extra.couple; removeFirst(wives, former)) {
    wives.push_back(present);
    hero.couple(std::move(wives));
  }
  if (std::vector<Id>& brothers = hero.edit().extra.sworn_brother; removeFirst(brothers, former))
    brothers.push_back(present);
}

// Officers whom an editor has brought into the scenario still call each other by the IDs that they had before.
void reuniteImportedKin(StoryInfo& story) {
  const auto imported = story.heroes.where([](Hero hero) { return static_cast<bool>(hero->extra.new_id); });
  if (imported.empty()) return;
  for (Hero newcomer : imported) {
    const Id former = std::exchange(newcomer.edit().extra.new_id, {});
    for (Hero hero : story.heroes.all()) renameKin(hero, former, newcomer->ID);
  }
  for (Influence faction : story.influences.all())
    for (Hero wife : getCouple(faction.Leader()))
      if (wife->InfluenceID == faction->ID) setInfluence(wife, HeroIdentity::consort);
}

void setUpOfficers(StoryInfo& story) {
  reuniteImportedKin(story);
  for (Hero hero : getAllHero(story)) {
    refreshHeroFamily(hero);
    initAncestralHall2Child(hero);
  }
  fixedData(story);
  for (Hero hero : story.heroes.all()) refreshArmyCount(hero);
}

// Arms for a first levy, and provisions for the men that the player has.
void stockCapital(Influence player, City capital) {
  struct Provision {
    const char* good;
    double least, most;  // for each man
  };
  constexpr Provision provisions[] = {
      {"小麦", 0.4, 0.6}, {"稻米", 0.2, 0.4}, {"猪肉", 0.05, 0.1}, {"米酒", 0.01, 0.01}, {"麦酒", 0.01, 0.01}};
  StoryInfo& story = player.story();
  for (Id style : getArmyStyle(capital))
    for (const auto& [good, perMan] : story.reference.army_style[style].Resource)
      setCitySpeciality2Name(capital, good, std::ceil(10000 * perMan));
  const double men = getArmyCount(player);
  for (const auto& [good, least, most] : provisions)
    setCitySpeciality2Name(capital, Id(good), std::ceil(men * story.random.range(least, most)));
}

void setUpPlayer(Influence player) {
  takeUpRule(player);
  for (City city : getInfluenceCity(player)) city.edit().extra.food = city->People * 2;
  const City capital = getCapital(player);
  if (!capital) return;
  player.story().config->MapX = capital->PositionX;
  player.story().config->MapY = capital->PositionY;
  stockCapital(player, capital);
}

void setUpNewGame(StoryInfo& story) {
  refreshConferment2Influence(story);
  setUpCities(story);
  setUpOfficers(story);
  for (Influence faction : getAllInfluence2Show(story)) refreshInfluenceFamous(faction);
  takeFirstScores(story);
  refreshCityFoodPrice(story);
  initMask(story);
  if (const Influence player = story.player()) {
    setUpPlayer(player);
    clearMaskByInfluence(player);
  }
  addPlayerAchievement(story);
  addThumbVicissitude(story);
}

// What a running game keeps without saving it.
void restoreUnsaved(StoryInfo& story) {
  refreshConferment2Influence(story);
  refreshCity2Influence(story);
  refreshInfluenceFoodPerDay(story);
  getBeAttackedList(story);
}

}  // namespace

void takeUpRule(Influence player) {
  // The next plan is made in January.
  if (!player.story().date().isFstRoundOfYear()) player.edit().extra.stop_annual_target = 1;
  for (Influence other : getAllInfluence2Show(player.story()))
    if (isAttached2Influence(other, player->ID)) startTribute(other, player);
}

void prepareGame(StoryInfo& story, bool isNewGame) {
  refreshMatrix(story);
  for (City city : story.cities.all()) repairCity(city);
  for (Army army : story.armies.all()) repairWay(army, moveGrid(story));
  for (Hero deposed : getAllHero2Identity(story, HeroIdentity::pastKing)) deposed.InfluenceID({});
  refreshOffical2King(story);
  openTradingAccounts(story);
  initGameRounds2NewGame(story, isNewGame);
  if (isNewGame) setUpNewGame(story);
  if (!story.player()) clearAllMask(story);
  restoreUnsaved(story);
}
