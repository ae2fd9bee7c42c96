#include "screens/lists/officers.hpp"

#include "base/lists.hpp"
#include "realm/world/city/residents.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/officer/comments.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/officials.hpp"
#include "realm/world/officer/whereabouts.hpp"
#include "screens/commands/people_commands.hpp"
#include "screens/map/map.hpp"
#include "store/officers.hpp"
#include "store/story.hpp"
#include "toolkit/officers/presence.hpp"
#include "toolkit/tables/cells.hpp"

namespace {

using Heroes = std::vector<Hero>;

template <class Test> Heroes livingWho(const StoryInfo& story, Test passes) {
  return filtered(getAllHero(story), [&](Hero hero) { return isLive(hero) && passes(hero); });
}

// The ruler first, then by merit.
Heroes officialsOf(const Realm& realm) {
  const auto serves = [](Hero hero) { return hero->isShow && isAdult(hero) && hero.influence(); };
  Heroes heroes = realm.faction ? getInfluenceHero(realm.faction) : livingWho(realm.story, serves);
  const auto standing = [](Hero hero) { return std::pair(isLeader2Influence(hero), double{hero->Credit}); };
  std::ranges::stable_sort(heroes, std::greater(), standing);
  return heroes;
}

Heroes prisonersOf(const Realm& realm) {
  return realm.faction ? getInfluencePrisoner(realm.faction) : livingWho(realm.story, isPrisoner);
}

Heroes childrenOf(const Realm& realm) {
  return livingWho(realm.story, [faction = realm.faction](Hero hero) {
    return isChild(hero) && (!faction || hero.influence() == faction || hero.Father().influence() == faction);
  });
}

Heroes freemenOf(const Realm& realm) {
  return realm.faction ? getInfluenceSimpleHero(realm.faction) : filtered(getSimpleHero(realm.story), isAdult);
}

// Name, `before`, where he is, his attributes, `after`.
TableOf<Hero> people(std::string label, std::function<Heroes()> rows, std::string empty,
                     std::vector<Column<Hero>> before, const std::vector<Column<Hero>>& after) {
  TableOf<Hero> table = officerTable(std::move(label), std::move(rows));
  table.empty = std::move(empty);
  table.columns = std::move(before);
  table.columns.insert(table.columns.begin(), heroColumn::name());
  table.columns.push_back(heroColumn::location());
  for (Attribute attribute : allAttributes) table.columns.push_back(heroColumn::attribute(attribute));
  table.columns.insert(table.columns.end(), after.begin(), after.end());
  table.actions = {{.label = "所在",
                    .run = [](const Heroes& chosen) { showOnMap(chosen.front()); },
                    .sign = "place",
                    .key = "M",
                    .allows = isToBeFound}};
  return table;
}

bool canBeRewarded(Hero hero) {
  const City city = getCity2Position(hero);
  return city.influence() == hero.influence() && contains(getSubjects(city), hero);
}

TableOf<Hero> officialsTable(std::string label, std::function<Heroes()> rows, Influence owner) {
  using namespace heroColumn;
  const auto title = wordColumn<Hero>("官职", 200, [](Hero hero) {
    return wordCell(hero->IdentityID == HeroIdentity::official ? getOfficalFullName2(hero) : getHeroIdentity(hero));
  });
  const auto game = playedGame(owner);
  TableOf<Hero> table = people(std::move(label), std::move(rows), "没有官员", {owner ? title : faction()},
                               {loyalty(), merit(), age(), health(), game ? used() : identity()});
  if (game)
    table.actions.push_back({.label = "赏赐",
                             .run = [game = *game](const Heroes& chosen) { openRewardOf(chosen.front(), game); },
                             .sign = "treasure",
                             .key = "G",
                             .allows = canBeRewarded});
  return table;
}

struct Crowd {
  std::function<Heroes()> officials, prisoners, children, freemen;
};

void openPeople(Influence owner, std::string note, const Crowd& crowd) {
  using namespace heroColumn;
  const auto charge = wordColumn<Hero>("缘由", 190, [](Hero hero) { return wordCell(showHeroCharge(hero)); });
  const auto father = wordColumn<Hero>("父亲", 240, [](Hero hero) { return heroCell(hero.Father()); });
  const auto mother = wordColumn<Hero>("母亲", 240, [](Hero hero) { return heroCell(hero.Mother()); });
  openTable(
      {.title = "人物",
       .tabs = {officialsTable("官员", crowd.officials, owner),
                people("囚犯", crowd.prisoners, "狱中无人", {faction(), charge}, {loyalty(), age(), health()}),
                people("子女", crowd.children, "没有未成年的子女", {sex(), father, mother}, {age()}),
                people("闲士", crowd.freemen, "境内没有在野之士", {birthplace()}, {age(), ambition(), quality()})},
       .note = std::move(note)});
}

}  // namespace

void openInfluenceHero(Realm realm) {
  const auto of = [realm](Heroes (*rows)(const Realm&)) { return [realm, rows] { return rows(realm); }; };
  openPeople(realm.faction, ownerNote(realm), {of(officialsOf), of(prisonersOf), of(childrenOf), of(freemenOf)});
}

void openCityHero(City city) {
  const auto of = [city](Heroes (*rows)(City)) { return [city, rows] { return rows(city); }; };
  const auto children = [city] { return filtered(getCityHero(city), isChild); };
  openPeople(city.influence(), city.Name(),
             {of(getCityHero2Offical), of(getCityHero2Prisoner), children, of(getCityHero2Simple)});
}

void openRoster(std::string title, std::vector<Hero> officials, PlayedGame game, std::function<void()> closed) {
  const auto still = [officials] { return filtered(officials, isHero2Player); };
  openTable(
      {.title = std::move(title), .tabs = {officialsTable("", still, game.player())}, .closed = std::move(closed)});
}
