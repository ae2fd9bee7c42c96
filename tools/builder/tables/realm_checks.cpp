/*
 * Looks for contradictions between rows that are each sound alone: officers against armies,
 * cities, offices, treasures and parents, then factions, areas, leagues and skills against one
 * another. One object walks the tables once and adds what it finds to the caller's faults, without
 * stopping at the first. Rows are joined through indexes in which a missing row reads as empty.
 * The sets of officers in armies, treasures carried and offices held grow during the walk, so
 * armies must be read before the officers whose whereabouts depend on them.
 */
#include "builder/tables/realm_checks.hpp"

#include <set>

#include "base/lists.hpp"

namespace builder {
namespace {

constexpr int kYear = 36;  // rounds
constexpr size_t kArmySlots = 5;

// Compares texts, so a column absent from both rows counts as the same. That is why two rows
// without a faction pass as being of one faction.
bool same(const Value& one, const Value& other, const char* column) {
  return one[column].text() == other[column].text();
}
bool ofOneFaction(const Value& one, const Value& other) { return same(one, other, "InfluenceID"); }
bool isDead(const Value& hero) { return hero["HealthyID"].text() == "H3"; }

class RealmCheck {
 public:
  RealmCheck(const Tables& tables, Faults& faults) : tables(tables), faults(faults) {}

  // The armies must come first: checkPost() fills inArmies, and checkWhereabouts() accepts an
  // officer outside the cities only if he is found there. The dead are passed over in the loop of
  // heroes, so their old offices and treasures do not clash with those of the living.
  void run() {
    for (const Value& army : tables["army"]) checkArmy(army);
    for (const Value& hero : tables["hero"]) {
      if (isDead(hero)) continue;
      checkWhereabouts(hero);
      checkOffices(hero);
      checkTreasures(hero);
      checkParent(hero, "father", "男", 14);
      checkParent(hero, "mother", "女", 13);
    }
    for (const Value& faction : tables["influence"]) checkCourt(faction);
    for (const Value& city : tables["city"])
      if (isSeat(city) && !city["InfluenceID"].text().empty() && !city["LeaderID"].isGiven())
        faults.add(city, "has nobody to govern it");
    for (const Value& family : tables["hero_family"])
      if (isDead(heroes[family["HeroID"]])) faults.add(family, "has a dead head");
    // The areas that hold at least one seat. An area without any may have its capital in another
    // area, but one listed here must have it inside. A capital whose row is missing or names no
    // area is a fault in either case.
    std::set<std::string> withSeat;
    for (const Value& city : tables["city"])
      if (isSeat(city)) withSeat.insert(city["AreaID"].text());
    for (const Value& area : tables["area2"])
      if (const std::string& seat = cities[area["Capital"]]["AreaID"].text();
          seat.empty() || (seat != area["ID"].text() && withSeat.contains(area["ID"].text())))
        faults.add(area, "has seats of its own, but its capital in another area");
    // The order of the two counts: factions A and B need the ID AB, and BA is a fault.
    for (const Value& league : tables["influence_league"])
      if (league["ID"].text() != league["InfluenceID1"].text() + league["InfluenceID2"].text())
        faults.add(league, "must have the IDs of its two factions as its own");
    // The skills of troops are never used up, and an army is always within reach of itself.
    for (const Value& skill : tables["famous_skill"])
      if (!skill["ArmyStyle"].text().empty() && skill["Effect"]["object"].number(-1) == 0)
        faults.add(skill, "would be announced every round: a skill of troops must aim at others");
  }

 private:
  void checkArmy(const Value& army) {
    const std::vector<std::string> men = army["ArmyCount"].texts(), styles = army["ArmyStyle"].texts();
    // Returns at once, since the loop below reads both lists at five places. The posts of such an
    // army are not entered in inArmies either, so its officers on the map are reported as standing
    // nowhere as well.
    if (men.size() != kArmySlots || styles.size() != kArmySlots) return faults.add(army, "must have five slots");
    for (size_t slot = 0; slot < kArmySlots; slot++)
      if (men[slot] != "0" && styles[slot].empty()) faults.add(army, "has men of no kind");
    if (army["Content"]["formation"].text().empty()) faults.add(army, "has no formation");
    if (!ofOneFaction(army, cities[army["FromCity"]])) faults.add(army, "comes from a city of another lord");
    const Value& city = cities[army["Position"]];
    // Equal truth values are the fault: in a city and out, or in no city and not out. An army in a
    // city with isOut 0 compares true with false and passes.
    if (city.isGiven() == (army["isOut"].number() != 0)) faults.add(army, "must be either in a city or on the map");
    if (city.isGiven() && !ofOneFaction(army, city)) faults.add(army, "stands in a city of another lord");
    for (const char* post : {"LeaderID", "LieutenantID", "CounsellorID"})
      if (const Value& hero = heroes[army[post]]; hero.isGiven()) checkPost(army, hero);
  }

  void checkPost(const Value& army, const Value& hero) {
    // The set spans all armies and all three posts, so an officer named twice within one army is
    // caught here too.
    if (!inArmies.insert(hero["ID"].text()).second)
      faults.add(army, "has {}, who leads another army too", hero["ID"].text());
    if (isDead(hero)) faults.add(army, "has {}, who is dead", hero["ID"].text());
    if (!ofOneFaction(hero, army)) faults.add(hero, "serves another lord than his army {}", army["ID"].text());
    // Compares the written positions themselves and not the cities behind them, so it also holds
    // for an army that is on the map.
    if (!same(hero, army, "Position")) faults.add(hero, "stands elsewhere than his army {}", army["ID"].text());
  }

  void checkWhereabouts(const Value& hero) {
    const Value &city = cities[hero["Position"]], &faction = factions[hero["InfluenceID"]];
    const std::string& identity = hero["IdentityID"].text();
    // Both sides are truth values, and they must agree. An officer without a faction gets an empty
    // row, whose leader is nobody, so he must not have the identity I5.
    if ((identity == "I5") != (faction["LeaderID"].text() == hero["ID"].text()))
      faults.add(hero, "must be a ruler both by his identity and in his faction's row, or by neither");
    // From here on one place is judged, and the first matching branch ends it: no city, then a
    // city that is no seat, then a seat of another lord. Officers without a faction and those of
    // identity I3 may stand in anyone's seat.
    if (!city.isGiven()) {
      if (!inArmies.contains(hero["ID"].text())) faults.add(hero, "stands nowhere");
    } else if (!isSeat(city)) {
      faults.add(hero, "stands in {}, where no officer can be", city["Name"].text());
    } else if (faction.isGiven() && identity != "I3" && !ofOneFaction(hero, city)) {
      faults.add(hero, "stands in {}, a place of another lord", city["Name"].text());
    }
  }

  // Two scopes are at work: `kinds` is new for each officer, while heldOffices lasts for the whole
  // run. Its key joins faction and office, so two factions may each fill the same office, but one
  // faction may fill it only once.
  void checkOffices(const Value& hero) {
    std::set<int> kinds;
    for (const std::string& id : hero["OfficalID"].texts()) {
      const Value& office = offices[id];
      if (!kinds.insert(office["Type"].whole()).second) faults.add(hero, "holds two offices of one kind");
      if (!contains(office["StyleID"].texts(), factions[hero["InfluenceID"]]["StyleID"].text()))
        faults.add(hero, "holds {}, which his lord cannot give", id);
      if (!heldOffices.emplace(hero["InfluenceID"].text(), id).second)
        faults.add(hero, "holds {}, as another does", id);
    }
  }

  // A treasure may have one bearer in the whole realm, which `carried` keeps over all officers. It
  // must share his faction and name no city, since it cannot be carried and lie somewhere at once.
  void checkTreasures(const Value& hero) {
    std::set<std::string> kinds;
    for (const std::string& id : hero["PhotoPath"]["item"].texts()) {
      const Value& item = items[id];
      if (!kinds.insert(item["StyleID"].text()).second) faults.add(hero, "carries two treasures of one kind");
      if (!carried.insert(id).second) faults.add(hero, "carries {}, as another does", id);
      if (!ofOneFaction(item, hero) || !item["CityID"].text().empty())
        faults.add(hero, "carries {}, which lies elsewhere or belongs to others", id);
    }
  }

  void checkParent(const Value& hero, const char* role, const char* sex, int leastYears) {
    const Value& parent = heroes[hero["PhotoPath"][role]];
    // Births are counted in rounds, so 14 years are 14 * 36 = 504 rounds: the father of a child
    // born in round 600 must be born in round 96 or earlier.
    const bool oldEnough = hero["BirthRound"].number() - parent["BirthRound"].number() >= leastYears * kYear;
    // A parent without a written sex counts as a man and therefore fails as a mother. An officer
    // with no parent named passes, whatever the line above has computed from the empty row.
    if (parent.isGiven() && (parent["Sex"].textOr("男") != sex || !oldEnough))
      faults.add(hero, "cannot have {} as his {}", parent["ID"].text(), role);
  }

  void checkCourt(const Value& faction) {
    const Value &ruler = heroes[faction["LeaderID"]], &counsellor = heroes[faction["CounsellorID"]];
    // A ruler who is with an army on the map stands in no city, so the empty row's faction differs
    // from his and the fault is raised.
    if (cities[ruler["Position"]]["InfluenceID"].text() != faction["ID"].text())
      faults.add(faction, "has no capital: its ruler stands in no city of his own");
    if (!same(counsellor, ruler, "Position") || !ofOneFaction(counsellor, ruler))
      faults.add(faction, "has no council: ruler and counsellor stand apart");
  }

  // These references must stay declared before the indexes, which are built from `tables` in the
  // order of declaration. The indexes point into its rows, so the tables must not change while the
  // check lives.
  const Tables& tables;
  Faults& faults;
  const Index heroes{tables["hero"]}, cities{tables["city"]}, factions{tables["influence"]},
      offices{tables["influence_offical"]}, items{tables["item"]};
  // Filled as run() goes on and never emptied. A second run on the same object would report every
  // entry as a duplicate, hence a new object for each call of checkRealm().
  std::set<std::string> inArmies, carried;
  std::set<std::pair<std::string, std::string>> heldOffices;  // by faction
};

}  // namespace

void checkRealm(const Tables& tables, Faults& faults) { RealmCheck(tables, faults).run(); }

}  // namespace builder
