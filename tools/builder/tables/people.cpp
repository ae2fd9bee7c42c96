/*
 * Fills the land with made-up people until the total of the dials is reached. The heroes already
 * written are taken off the total, then the ministers are made, then each seat says whom it wants.
 * That list is thinned or filled up to the room left, put in order of kind and handed to the maker
 * one by one. The order of all these steps shapes the result, as the maker receives people in it.
 */
#include "builder/tables/people.hpp"

#include "base/lists.hpp"
#include "builder/tables/person_maker.hpp"
#include "store/looks.hpp"

namespace builder {
namespace {

// Fathers and husbands are made before their families.
const std::vector<std::string> kKindsInOrder = {"officers", "scholars", "free", "women", "children"};

bool hasLook(const Value& city, Look group) { return isMatchCityLook(Id(city["LookID"].text()), group); }

// The first match counts, so a capital that is also a port is a capital. The word returned must be
// a key of "places" in the dials.
const char* sortOf(const Value& city, const std::vector<std::string>& capitals) {
  if (contains(capitals, city["ID"].text())) return "capital";
  if (hasLook(city, Look::port)) return "port";
  if (hasLook(city, Look::pass)) return "pass";
  return hasLook(city, Look::nomadCourt) ? "tent" : "main";
}

std::vector<Wanted> wantedIn(const Value& city, const Value& counts, double officialsFactor, int officialsThere) {
  std::vector<Wanted> wanted;
  for (const auto& [kind, usual] : counts.members()) {
    int count = usual.whole();
    if (kind == "officers" || kind == "scholars") {
      // Officials who already live there are taken off, first from the kind that the dials name
      // first. With 4 officers, 3 scholars, a factor of 1.5 and 5 officials there, 6 officers less
      // 5 leave 1, and 4.5 scholars round to the even 4.
      count = int(std::nearbyint(count * officialsFactor));
      const int met = std::min(count, officialsThere);
      count -= met;
      officialsThere -= met;
    }
    for (int number = 1; number <= count; number++) wanted.push_back({kind, &city, number});
  }
  return wanted;
}

// Free people stay away first, then children, evenly over the land.
void thinOut(std::vector<Wanted>& wanted, size_t room, const Value& dials) {
  std::vector<Wanted*> spare;
  for (Wanted& one : wanted)
    if (one.kind == "free" && one.number > 1) spare.push_back(&one);
  for (Wanted& one : wanted)
    if (one.kind == "children") spare.push_back(&one);
  // Needs more wanted than room, as the caller makes sure; the subtraction is unsigned.
  const size_t surplus = wanted.size() - room;
  if (surplus > spare.size()) dials.fail("\"places\" asks for more people than \"total\" has room for");
  // At least 1 after the check above, so no one is struck out twice. With 10 to spare and 4 too
  // many it is 2.5, which takes numbers 0, 2, 5 and 7.
  const double stride = double(spare.size()) / double(surplus);
  // Only marks them: erasing at once would shift the people that the pointers in `spare` refer to.
  for (size_t i = 0; i < surplus; i++) spare[size_t(double(i) * stride)]->city = nullptr;
  std::erase_if(wanted, [](const Wanted& one) { return !one.city; });
}

void fillUp(std::vector<Wanted>& wanted, size_t room, const std::vector<const Value*>& seats) {
  constexpr int kStride = 7, kFirstNumber = 100;
  const auto cities = filtered(seats, [](const Value* seat) { return hasLook(*seat, Look::city); });
  // Steps of 7 scatter the newcomers: 10 cities are visited as 0, 7, 4, 1, 8 and so on, each once
  // before any repeats. Their numbers start at 100, clear of the small ones counted from 1.
  for (int i = 0; wanted.size() < room; i++)
    wanted.push_back({"free", cities.at(i * kStride % cities.size()), kFirstNumber + i});
}

}  // namespace

Rows makePeople(const Value& dials, const Tables& tables) {
  const Index heroes(tables["hero"]), cities(tables["city"]), factions(tables["influence"]);
  const auto capitalOf = [&](const Value& faction) { return heroes[faction["LeaderID"]]["Position"].text(); };
  std::vector<std::string> capitals;
  for (const Value& faction : tables["influence"]) capitals.push_back(capitalOf(faction));
  std::map<std::string, int> officialsAt;
  // What is left of the total: 1000 less 300 heroes who are not H3 and 5 ministers leaves 695.
  int room = dials.at("total").whole();
  for (const Value& hero : tables["hero"]) {
    room -= hero["HealthyID"].text() != "H3";
    officialsAt[hero["Position"].text()] += hero["HealthyID"].text() == "H2" && !hero["InfluenceID"].text().empty();
  }

  PersonMaker maker(dials, tables);
  for (const std::string& id : dials.at("ministers").texts()) {  // first, so that the factions' rows can name them
    const Value& faction = factions.at(id, dials);
    maker.add({.kind = "scholars", .city = &cities.at(capitalOf(faction), faction), .isMinister = true});
    room--;
  }

  std::vector<const Value*> seats;
  for (const Value& city : tables["city"])
    if (isSeat(city)) seats.push_back(&city);
  // Sorted by ID, so that the order of the rows does not change who is made. As texts, C10 comes
  // before C9.
  std::ranges::sort(seats, {}, [](const Value* seat) { return (*seat)["ID"].text(); });
  std::vector<Wanted> wanted;
  for (const Value* seat : seats) {
    const double factor = dials.at("factions")[(*seat)["InfluenceID"].text()].number(1);
    const Value& counts = dials.at("places").at(sortOf(*seat, capitals));
    std::ranges::copy(wantedIn(*seat, counts, factor, officialsAt[(*seat)["ID"].text()]), back_inserter(wanted));
  }
  // Room can fall below 0 when the heroes outnumber the total; as an unsigned size that would
  // become huge, hence the 0.
  if (std::ssize(wanted) > room) thinOut(wanted, std::max(0, room), dials);
  fillUp(wanted, std::max(0, room), seats);

  // Sorts by the position of the kind in the list; a kind not listed there would come last. Being
  // stable, it keeps the order of the seats within a kind.
  std::ranges::stable_sort(wanted, {}, [](const Wanted& one) { return std::ranges::find(kKindsInOrder, one.kind); });
  for (const Wanted& one : wanted) maker.add(one);
  return std::move(maker.made);
}

}  // namespace builder
