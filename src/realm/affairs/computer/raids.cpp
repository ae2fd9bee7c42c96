#include "realm/affairs/computer/raids.hpp"

#include "base/lists.hpp"
#include "realm/affairs/computer/army_templates.hpp"
#include "realm/affairs/computer/draft.hpp"
#include "realm/affairs/computer/muster.hpp"
#include "realm/affairs/life/allegiance.hpp"
#include "realm/world/army/codes.hpp"
#include "realm/world/army/experience.hpp"
#include "realm/world/army/troops.hpp"
#include "realm/world/city/neighbours.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/common/reports.hpp"
#include "realm/world/faction/codes.hpp"
#include "realm/world/faction/relations.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/ways/grid.hpp"
#include "realm/world/ways/routes.hpp"
#include "store/officers.hpp"
#include "store/story.hpp"

namespace {

constexpr double leastBand = 18000;
constexpr double chanceOfVolunteers = 0.5;
constexpr int raidPicture = 58;

struct RaidSize {
  int bands;
  double men;  // of each
};

RaidSize drawRaidSize(City city, double defenders) {
  const int bands = defenders < 50000 ? 2 : defenders < 100000 ? 3 : 4;
  const double total = std::trunc(defenders * (1.1 + city.story().random.unit() * 0.3 * bands));
  return {bands, std::max(leastBand, std::trunc(total / bands))};
}

// From one of the cells around the city to the city.
Route findWayToTheGates(City city) {
  StoryInfo& story = city.story();
  const MoveGrid grid = moveGrid(story);
  const MoveCell centre = grid.cellUnder(city.point());
  std::vector<MapPoint> ring;
  for (int x = centre.x - 1; x <= centre.x + 1; ++x)
    for (int y = centre.y - 1; y <= centre.y + 1; ++y)
      if (const MoveCell cell{x, y}; cell != centre && grid.contains(cell) && isMoveBlock(story, grid.cornerOf(cell)))
        ring.push_back(grid.cornerOf(cell));
  for (MapPoint start : story.random.randomSort(ring))
    if (Route way = findPath2(story, start, city.point()); !way.empty()) return way;
  return {};
}

void setOut(Draft& band, double men, City city, const Route& way) {
  const Army army = band.enlist();
  army.edit().ArmyCount[armySlot::main] = men;
  refreshArmyCount2Hero(army);
  setNewAIArmyExperience(army);
  marchAgainst(army, city, way);
}

// The free men of the whole realm, among whom a rising finds its heads.
class Outlaws {
 public:
  explicit Outlaws(City city) : city(city) {
    pool =
        city.story().random.randomSort(filtered(getAllHero2Identity(city.story(), HeroIdentity::commoner), [](Hero h) {
          return h->Position && h->isShow > 0 && isAdult(h) && isMale(h);
        }));
  }

  bool hasNative() const {
    return std::ranges::any_of(pool, [this](Hero h) { return isNative(h); });
  }

  // The leader must be of the city's culture. Where the pool has nobody, the city brings a man forth.
  Draft formBand() {
    Draft band(makeArmyToThief(city));
    for (ArmyPost post : armyPosts) {
      const auto fit = std::ranges::find_if(pool, [&](Hero h) { return post != ArmyPost::leader || isNative(h); });
      if (fit != pool.end()) {
        band.appoint(post, *fit);
        pool.erase(fit);
      } else {
        HeroRow newcomer = makeOfficerFor(city, post);
        setSimpleHero(Hero(&newcomer));
        band.appointLasting(post, std::move(newcomer));
      }
    }
    return band;
  }

 private:
  bool isNative(Hero hero) const { return hero->CultureID == city->CultureID; }

  City city;
  std::vector<Hero> pool;
};

Influence findLiberator(City city) {
  std::vector<Influence> liberators;
  for (City neighbour : getNearCity2(city))
    if (const Influence lord = neighbour.influence();
        lord && lord->CultureID == city->CultureID && isEnemy2Influence(lord, city->InfluenceID))
      addOnce(liberators, lord);
  return city.story().random.pick(liberators);
}

}  // namespace

bool makeThief2City(City city, double defenders) {
  Outlaws outlaws(city);
  const Route way = findWayToTheGates(city);
  if (!outlaws.hasNative() || way.empty()) return false;
  const RaidSize size = drawRaidSize(city, defenders);
  for (int i = 0; i < size.bands && outlaws.hasNative(); ++i) {
    Draft band = outlaws.formBand();
    setOut(band, size.men, city, way);
  }
  if (isCity2Player(city))
    addEvent(city.story(), "贼寇侵袭", "我方据点" + city.Name() + "正受到贼兵攻击。", raidPicture);
  return true;
}

bool makeVolunteer2City(City city, Influence sponsor) {
  const Route way = findWayToTheGates(city);
  if (way.empty()) return false;
  Random& random = city.story().random;
  const double toMatchTheGarrison = std::ceil(city->ArmyCount * random.range(1.2, 1.6));
  const double men = std::max(roundHalfUp(leastBand * random.range(0.9, 1.3)), toMatchTheGarrison);
  Draft band = Outlaws(city).formBand();
  band.army().edit().Name = "义军";
  band.army().edit().extra.volunteer_influence = sponsor->ID;
  setOut(band, men, city, way);
  tellOfRaid(city, "义军起义", "据点" + city.Name() + "爆发义军起义。", raidPicture);
  return true;
}

bool makeNomadThief2City(City city, double defenders, Influence nomads) {
  const Route way = findWayToTheGates(city);
  if (way.empty()) return false;
  const RaidSize size = drawRaidSize(city, defenders);
  for (int i = 0; i < size.bands; ++i) {
    Draft band(makeArmyToThief(city));
    band.army().InfluenceID(nomads->ID);
    for (ArmyPost post : armyPosts)
      band.appointLasting(post, makeHero2Nomad(city, callingFor(post), cultureCode::nomad, nomads->ID));
    setOut(band, size.men, city, way);
  }
  return true;
}

bool raiseRevolt(City city, double defenders) {
  const Influence liberator = findLiberator(city);
  if (liberator && city.story().random.chance(chanceOfVolunteers)) return makeVolunteer2City(city, liberator);
  return makeThief2City(city, defenders);
}
