/*
 * Puts names, dots, flags and banners on the realm's map and keeps the names from covering one
 * another. put() makes all marks anew, and look() must follow to give them places: it arranges
 * them when the scale has changed and otherwise just shifts the whole. A mark has a point on the
 * map and a box in screen units, so names keep their size at any zoom and must compete for room
 * again. Whoever is settled first takes the room, so the order in which put() plants the marks is
 * their precedence.
 */
#include "screens/overview/chart_marks.hpp"

#include "base/lists.hpp"
#include "realm/world/army/army.hpp"
#include "realm/world/city/importance.hpp"
#include "realm/world/city/neighbours.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/city/region.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/ways/grid.hpp"
#include "realm/world/ways/nearest.hpp"
#include "realm/world/ways/routes.hpp"
#include "stage/theme.hpp"
#include "stage/utf8.hpp"
#include "store/cities.hpp"
#include "store/factions.hpp"
#include "toolkit/pictures/emblem.hpp"

using namespace stage;

namespace {

constexpr double pointsAUnit = 16;  // of the grid on which factions are named
constexpr double largestDot = 6;
constexpr unsigned white = 0xFFFFFF, districtInk = 0x7A2416, provinceInk = 0x1F3F5C, sightInk = 0x24523A;

// Where a name may stand instead of over its place.
const std::vector<MapPoint> aFewSteps{{0, 0},     {0, -30}, {0, 30},   {-44, 0}, {44, 0},
                                      {-44, -30}, {44, 30}, {44, -30}, {-44, 30}};

double lettersOf(const std::string& words) { return static_cast<double>(utf8::length(words)); }

MapPoint middleOf(const std::vector<City>& cities) {
  return {meanOf(cities, [](City city) { return city.point().x; }),
          meanOf(cities, [](City city) { return city.point().y; })};
}

// A way that only leads past a third city would lie beside that city's own roads.
bool isDirect(City from, City to) {
  // The way is dropped if a third city lies inside the circle that has it as diameter. For a way
  // of 10, a city 6 and 7 away from its ends is inside (36 + 49 < 100); at 6 and 8 it is just on
  // the circle, and the way stays. Only neighbours of the starting city are looked at.
  const double length = distance(from.point(), to.point());
  return std::ranges::none_of(getNearCity(from), [&](City third) {
    return third != to && third.isMatchCityLook(Look::mainCity) &&
           std::hypot(distance(from.point(), third.point()), distance(third.point(), to.point())) < length;
  });
}

ChartRoad traceRoad(City from, City to) {
  constexpr std::size_t cellsABend = 3;
  const MoveGrid grid = moveGrid(from.story());
  const Route route = findPath2City(from, to, false);
  ChartRoad road{{from.point()}};
  // Every third cell becomes a bend, which smooths the steps of the grid. A route of 10 cells
  // gives cells 3 and 6; the last is left to the city's exact point. Without a route the road has
  // its starting point alone.
  for (std::size_t cell = cellsABend; cell + 1 < route.size(); cell += cellsABend)
    road.bends.push_back(grid.cornerOf(route[cell]));
  if (!route.empty()) road.bends.push_back(to.point());
  return road;
}

MapPoint middleOf(const NamePlace& land) { return {land.x * pointsAUnit, land.y * pointsAUnit}; }

// Grows with the square root of the land, in steps of 4: an area of 10000 gives 70, rounded to 72.
// Rounding comes after the limits, so the largest is 152, and 62 before rounding already counts as
// large.
double sizeOn(const NamePlace& realm) { return std::round(std::clamp(std::sqrt(realm.area) * .7, 44., 150.) / 4) * 4; }

bool isLarge(const NamePlace& realm) { return sizeOn(realm) >= 64; }

// A realm's largest land, and others that are large too.
std::vector<NamePlace> findRealms(const StoryInfo& story, const RealmPicture& picture) {
  // Answers for a cell of the coarse grid, whose position is turned back into map points; where
  // there is no city, the holder is an empty Id.
  const auto holderAt = [&](double x, double y) {
    const std::string& city = picture.districts.cityAt({x * pointsAUnit, y * pointsAUnit});
    return city.empty() ? Id() : story.cities[Id(city)].influence()->ID;
  };
  std::vector<NamePlace> realms =
      findNamePlaces(picture.whole.w / pointsAUnit, picture.whole.h / pointsAUnit, holderAt);
  std::vector<Id> named;
  // The first land met for a holder stays however small, later ones only if large. That this is
  // the largest one rests on the order in which findNamePlaces() gives them.
  std::erase_if(realms, [&](const NamePlace& realm) {
    return story.influences[realm.holder]->isShow == 0 || (!addOnce(named, realm.holder) && !isLarge(realm));
  });
  return realms;
}

}  // namespace

std::vector<ChartRoad> getChartRoads(const StoryInfo& story) {
  std::vector<ChartRoad> roads;
  for (City from : getAllCity(story, Look::mainCity))
    for (City to : getNearCity(from)) {
      // Where two cities name each other as neighbours, the road is traced once, from the one
      // whose ID comes first as text: between 12 and 7 that is 12. Where only one names the other,
      // it is traced from that one.
      const bool isDrawnFromThere = isNearCity(to, from->ID) && to->ID.text() < from->ID.text();
      if (to.isMatchCityLook(Look::mainCity) && !isDrawnFromThere && isDirect(from, to))
        roads.push_back(traceRoad(from, to));
    }
  return roads;
}

void ChartMarks::put(const StoryInfo& story, const RealmPicture& picture, Influence commander,
                     const std::function<bool(ChartLayer)>& shows) {
  removeAll();
  // The marks point to the nodes just removed, so both must go together. The scale of 0 makes the
  // next look() arrange the new marks.
  marks_.clear();
  unitsAPoint_ = 0;
  const auto realms = shows(ChartLayer::flags) ? findRealms(story, picture) : std::vector<NamePlace>();
  const auto cities =
      shows(ChartLayer::cityNames) ? byImportance(getAllCity(story, Look::mainCity)) : std::vector<City>();
  // Capitals must stand at the front of the list for this, as the search stops at the first city
  // that is none. The span looks into cities, which must not change until the last names are
  // planted.
  const std::span capitals(cities.begin(), std::ranges::find_if_not(cities, isCapital));

  // Names planted earlier win the room: capitals before small realms, sights and districts, and
  // the remaining cities last. Large realms and provinces are titles, which compete only among
  // themselves.
  for (const NamePlace& realm : realms)
    if (isLarge(realm)) nameLargeRealm(story, realm);
  if (shows(ChartLayer::provinceNames)) nameProvinces(story);
  dotCities(cities);
  if (shows(ChartLayer::events) && shows(ChartLayer::holders)) plantEvents(story);
  if (shows(ChartLayer::flags)) plantFlags(story);
  if (shows(ChartLayer::armies)) plantArmies(story, commander);
  nameCities(capitals);
  for (const NamePlace& realm : realms)
    if (!isLarge(realm)) nameSmallRealm(story, realm);
  if (shows(ChartLayer::sights)) nameSights(story);
  if (shows(ChartLayer::districtNames)) nameDistricts(story);
  nameCities(std::span(cities).subspan(capitals.size()));
}

// The room is measured from the node's own origin, in screen units, and the caller fills the node
// it gets back. An army's ID is given only for banners, which lets armyAt() find them.
Node& ChartMarks::plant(MapPoint point, Rank rank, Box room, Asides asides, Id army) {
  marks_.push_back({&make<Node>(), point, rank, room, std::move(asides), army});
  return *marks_.back().node;
}

stage::Text& ChartMarks::write(MapPoint point, Rank rank, const std::string& words, Lettering as, Asides asides,
                               bool upright) {
  // The room is estimated from the number of letters, not measured: two letters at size 30 take 66
  // by 36, and upright the sides are swapped.
  const double along = as.size * lettersOf(words) * 1.1, across = as.size * 1.2;
  const Box room = upright ? Box{-across / 2, -along / 2, across, along} : Box{-along / 2, -across / 2, along, across};
  as.font = "brush.ink";
  stage::Text& text = Put(plant(point, rank, room, std::move(asides))).text(room, words, as);
  // The font set above has to yield a BrushText; with another kind of text this cast throws.
  dynamic_cast<BrushText&>(text).upright = upright;
  return text;
}

void ChartMarks::nameLargeRealm(const StoryInfo& story, const NamePlace& land) {
  const double size = sizeOn(land);
  // The steps are parts of the letter size: at 100 the name may move 20 sideways and 25 or 50 up
  // or down, and the places in the middle column are tried first.
  Asides asides;
  for (double across : {0., -.2, .2})  // it stays in its land
    for (double down : {0., -.25, .25, -.5, .5}) asides.push_back({across * size, down * size});
  write(middleOf(land), title, story.influences[land.holder]->InfluenceName, {.colour = white, .size = size}, asides)
      .alpha = .5;
}

// There is no room across its land: the name stands beside the flag, unless that already says it.
void ChartMarks::nameSmallRealm(const StoryInfo& story, const NamePlace& land) {
  constexpr double size = 36, across = 30, up = 34;
  const Influence faction = story.influences[land.holder];
  const City capital = getCapital(faction);
  if (capital && faction->InfluenceName == faction->FlagName) return;
  // Half the name's width, as write() allows 1.1 of the size for each letter. Two letters give
  // 39.6, so the name centred at 69.6 starts 30 to the right of the capital.
  const double aside = size * lettersOf(faction->InfluenceName) * .55;
  const Asides besideTheFlag{{across + aside, -up}, {-aside - 4, -up}, {0, -2.4 * up}};
  write(capital ? capital.point() : middleOf(land), label, faction->InfluenceName, {.colour = white, .size = size},
        capital ? besideTheFlag : aFewSteps)
      .look.shade = true;
}

// They give way to the realms' names, which are as large.
void ChartMarks::nameProvinces(const StoryInfo& story) {
  const std::vector<MapPoint> wideSteps{{0, 0},    {0, 80},  {0, -80},  {-90, 0},  {90, 0},
                                        {-90, 80}, {90, 80}, {90, -80}, {-90, -80}};
  const std::vector<City> cities = getAllCity(story, Look::mainCity);
  for (const AreaRow& province : story.reference.area) {
    // The name goes to the mean position of the province's main cities; a province without such
    // cities has no middle and gets no name.
    const auto own = filtered(cities, [&](City city) { return getCityAreaID(city) == province.ID; });
    if (!own.empty())
      write(middleOf(own), title, province.Area, {.colour = provinceInk, .size = 64}, wideSteps).alpha = .3;
  }
}

void ChartMarks::nameDistricts(const StoryInfo& story) {
  const auto isInhabited = [](City place) { return place.isMatchCityLook(Look::inhabitedPlace); };
  for (const Area2Row& district : story.reference.area2)
    if (story.cities[district.Capital])
      write(middleOf(filtered(story.areaCities.view(district.ID), isInhabited)), label, district.Name,
            {.colour = districtInk, .size = 30}, aFewSteps)
          .alpha = .75;
}

void ChartMarks::dotCities(std::span<const City> cities) {
  for (City city : cities) {
    const bool isSeat = isCapital2Area(city);
    const double radius = isSeat ? largestDot : 4;
    // Dots are fixed: they never give way, and names settled after them keep clear of this box.
    const Box room{-radius, -radius, 2 * radius, 2 * radius};
    Put(plant(city.point(), fixed, room)).rect(room, theme::ink).kind = isSeat ? Shape::box : Shape::oval;
  }
}

void ChartMarks::nameCities(std::span<const City> cities) {
  for (City city : cities) {
    const bool isSeat = isCapital2Area(city);
    const double size = isSeat ? 26 : 22, width = size * lettersOf(city.Name()) + 6;
    // Far enough to clear even the largest dot: at size 22 the name below is moved by 19, so its
    // box starts 8 under the city's point while the dot ends at 6. Below is tried first, then
    // above, the sides and the corners.
    const double across = width / 2 + largestDot, down = size / 2 + largestDot + 2;
    Put(plant(city.point(), label, {-width / 2, -size / 2, width, size},
              {{0, down},
               {0, -down},
               {across, 0},
               {-across, 0},
               {across, down},
               {-across, down},
               {across, -down},
               {-across, -down}}))
        .text({-width, -size / 2 - 4, 2 * width, size + 8}, city.Name(),
              {.font = isSeat ? "name" : "ink", .align = 'c', .colour = theme::ink, .size = size});
  }
}

void ChartMarks::nameSights(const StoryInfo& story) {
  for (City sight : getAllCity(story, Look::landmark))
    if (isOnMap(sight)) write(sight.point(), label, sight.Name(), {.colour = sightInk, .size = 28}, aFewSteps, true);
}

void ChartMarks::plantEvents(const StoryInfo& story) {
  // The mark's room lies up and to the left of the city, clear of a capital's flag, whose room
  // starts at the city and goes right.
  for (City city : getAllCity(story, Look::mainCity))
    if (const auto mark = eventMarkOf(city))
      plant(city.point(), fixed, {-40, -34, 32, 32}).add(Emblem::mark(*mark, 1.6), -36, -30);
}

void ChartMarks::plantFlags(const StoryInfo& story) {
  for (Influence faction : getAllInfluence2Show(story))
    if (const City capital = getCapital(faction)) {
      const auto flag = Emblem::flag(flagOf(faction), faction == story.player() ? 1.6 : 1.15);
      plant(capital.point(), fixed, {0, -flag->h, flag->w, flag->h}).add(flag, -3, -flag->h);
    }
}

void ChartMarks::plantArmies(const StoryInfo& story, Influence commander) {
  for (Army army : story.armies.all()) {
    // Armies that belong to no faction are shown whoever the commander is; those of other factions
    // are left out.
    if (!army->isOut || (army.influence() && army.influence() != commander)) continue;
    const auto banner = Emblem::banner(bannerOf(army), 1.1);
    Node& mark = plant(army.point(), fixed, {-4, -banner->h, banner->w + 8, banner->h}, {{0, 0}}, army->ID);
    mark.add(banner, -2, -banner->h);
    if (army->ArmyType != armyType::battle)
      Put(mark).text({-60, -4, 120, 30}, getArmyType(army), {.font = "picture", .align = 'c', .size = 22});
  }
}

// The box in screen units from the map's origin, before look() shifts the whole. Only the point
// grows with the scale; the aside and the room keep their size.
Box ChartMarks::roomOf(const Mark& mark, MapPoint aside) const {
  return {mark.point.x * unitsAPoint_ + aside.x + mark.room.x, mark.point.y * unitsAPoint_ + aside.y + mark.room.y,
          mark.room.w, mark.room.h};
}

void ChartMarks::settle(Mark& mark, const Asides& asides, std::vector<Box>& taken) {
  // Takes the first aside whose box touches none already taken; a fixed mark takes its first
  // without asking. A mark that finds none is hidden and takes no room, so a later one may still
  // stand there.
  const auto free = std::ranges::find_if(asides, [&](MapPoint aside) {
    const Box room = roomOf(mark, aside);
    return mark.rank == fixed || std::ranges::all_of(taken, [&](const Box& other) { return other.cut(room).empty(); });
  });
  mark.hasRoom = free != asides.end();
  if (!mark.hasRoom) return;
  mark.node->x = mark.point.x * unitsAPoint_ + free->x;
  mark.node->y = mark.point.y * unitsAPoint_ + free->y;
  taken.push_back(roomOf(mark, *free));
}

void ChartMarks::arrange() {
  // Titles may lie over other marks, since they are tested only against each other. They come
  // second, because their places are first sorted by how much of the rest they would hide; places
  // that hide equally much keep their written order.
  std::vector<Box> titles, rest;
  for (Mark& mark : marks_)
    if (mark.rank != title) settle(mark, mark.asides, rest);
  for (Mark& mark : marks_) {
    if (mark.rank != title) continue;
    const auto hidden = [&](MapPoint aside) {
      const Box room = roomOf(mark, aside);
      return sumOf(rest, [&](const Box& other) {
        const Box common = other.cut(room);
        return common.empty() ? 0 : common.w * common.h;
      });
    };
    Asides asides = mark.asides;
    std::ranges::stable_sort(asides, {}, hidden);
    settle(mark, asides, titles);
  }
}

void ChartMarks::look(art::P corner, double unitsAPoint, const Box& view) {
  // Dragging leaves the scale as it is, so the names keep their places and only the whole is
  // moved.
  if (std::exchange(unitsAPoint_, unitsAPoint) != unitsAPoint) arrange();
  x = -corner.x * unitsAPoint;
  y = -corner.y * unitsAPoint;
  for (const Mark& mark : marks_) {
    // The node's position already includes the aside that was chosen. Marks out of view are hidden
    // along with those that found no room.
    const Box room{x + mark.node->x + mark.room.x, y + mark.node->y + mark.room.y, mark.room.w, mark.room.h};
    mark.node->visible = mark.hasRoom && !room.cut(view).empty();
  }
}

Id ChartMarks::armyAt(double pixelX, double pixelY) const {
  // Goes backwards, because marks planted later lie on top: where two banners overlap, the upper
  // one is hit.
  for (auto mark = marks_.rbegin(); mark != marks_.rend(); ++mark)
    if (mark->army && mark->node->hits(pixelX, pixelY)) return mark->army;
  return {};
}
