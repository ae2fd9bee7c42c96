#include "screens/overview/chart_marks.hpp"

#include "base/lists.hpp"
#include "realm/army/army.hpp"
#include "realm/city/neighbours.hpp"
#include "realm/city/region.hpp"
#include "realm/faction/faction.hpp"
#include "realm/ways/grid.hpp"
#include "realm/ways/nearest.hpp"
#include "realm/ways/routes.hpp"
#include "screens/factions/territory_view.hpp"
#include "screens/map/markers/emblem.hpp"
#include "stage/put.hpp"
#include "stage/theme.hpp"
#include "stage/utf8.hpp"
#include "store/cities.hpp"
#include "store/factions.hpp"

using namespace stage;

namespace {

constexpr double pointsAUnit = 16;  // of the grid on which factions are named
constexpr unsigned districtInk = 0x7A2416, provinceInk = 0x1F3F5C, sightInk = 0x24523A;

double lettersOf(const std::string& words) { return static_cast<double>(utf8::length(words)); }

MapPoint middleOf(const std::vector<City>& cities) {
  return {meanOf(cities, [](City city) { return city.point().x; }),
          meanOf(cities, [](City city) { return city.point().y; })};
}

// A way that only leads past a third city would lie beside that city's own roads.
bool isDirect(City from, City to) {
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
  for (std::size_t cell = cellsABend; cell + 1 < route.size(); cell += cellsABend)
    road.bends.push_back(grid.cornerOf(route[cell]));
  if (!route.empty()) road.bends.push_back(to.point());
  return road;
}

std::vector<NamePlace> findFactions(const StoryInfo& story, const RealmPicture& picture) {
  return findNamePlaces(picture.whole.w / pointsAUnit, picture.whole.h / pointsAUnit, [&](double x, double y) {
    const std::string& city = picture.districts.cityAt({x * pointsAUnit, y * pointsAUnit});
    return city.empty() ? Id() : story.cities[Id(city)].influence()->ID;
  });
}

}  // namespace

std::vector<ChartRoad> getChartRoads(const StoryInfo& story) {
  std::vector<ChartRoad> roads;
  for (City from : getAllCity(story, Look::mainCity))
    for (City to : getNearCity(from)) {
      const bool isDrawnFromThere = isNearCity(to, from->ID) && to->ID.text() < from->ID.text();
      if (to.isMatchCityLook(Look::mainCity) && !isDrawnFromThere && isDirect(from, to))
        roads.push_back(traceRoad(from, to));
    }
  return roads;
}

void ChartMarks::put(const StoryInfo& story, const RealmPicture& picture, Influence commander,
                     const std::function<bool(ChartLayer)>& shows) {
  removeAll();
  marks_.clear();
  unitsAPoint_ = 0;
  if (shows(ChartLayer::provinceNames)) nameProvinces(story);
  if (shows(ChartLayer::flags)) nameFactions(story, findFactions(story, picture));
  if (shows(ChartLayer::cityNames)) nameCities(story);
  if (shows(ChartLayer::sights)) nameSights(story);
  if (shows(ChartLayer::districtNames)) nameDistricts(story);
  if (shows(ChartLayer::events) && shows(ChartLayer::holders)) plantEvents(story);
  if (shows(ChartLayer::flags)) plantFlags(story);
  if (shows(ChartLayer::armies)) plantArmies(story, commander);
}

Node& ChartMarks::plant(MapPoint point, Rank rank, Box room, Id army) {
  marks_.push_back({&make<Node>(), point, rank, room, army});
  return *marks_.back().node;
}

void ChartMarks::write(MapPoint point, Rank rank, const std::string& words, double size, unsigned colour,
                       double opacity, bool upright) {
  const double along = size * lettersOf(words) * 1.1, across = size * 1.2;
  const Box room = upright ? Box{-across / 2, -along / 2, across, along} : Box{-along / 2, -across / 2, along, across};
  stage::Text& text =
      Put(plant(point, rank, room)).text(room, words, {.font = "brush.ink", .colour = colour, .size = size});
  text.alpha = opacity;
  if (auto* brushed = dynamic_cast<BrushText*>(&text)) brushed->upright = upright;
}

void ChartMarks::nameFactions(const StoryInfo& story, const std::vector<NamePlace>& places) {
  constexpr double leastNamedAgain = 9000, leastTitle = 64;
  std::vector<Id> named;
  for (const NamePlace& place : places) {
    const Influence faction = story.influences[place.holder];
    if (faction->isShow == 0 || (!addOnce(named, place.holder) && place.area < leastNamedAgain)) continue;
    const double size = std::round(std::clamp(std::sqrt(place.area) * .7, 44., 150.) / 4) * 4;
    write({place.x * pointsAUnit, place.y * pointsAUnit}, size < leastTitle ? name : title, faction->InfluenceName,
          size, 0xFFFFFF, .8);
  }
}

void ChartMarks::nameProvinces(const StoryInfo& story) {
  const std::vector<City> cities = getAllCity(story, Look::mainCity);
  for (const AreaRow& province : story.reference.area) {
    const auto own = filtered(cities, [&](City city) { return getCityAreaID(city) == province.ID; });
    if (!own.empty()) write(middleOf(own), title, province.Area, 76, provinceInk, .7);
  }
}

void ChartMarks::nameDistricts(const StoryInfo& story) {
  for (const Area2Row& district : story.reference.area2)
    if (const City capital = story.cities[district.Capital]; capital && district.Name != capital.Name())
      write(middleOf(getCity2Area(capital, Look::inhabitedPlace)), region, district.Name, 30, districtInk, .75);
}

void ChartMarks::nameCities(const StoryInfo& story) {
  for (City city : byImportance(getAllCity(story, Look::mainCity))) {
    const bool isSeat = isCapital2Area(city);
    const double size = isSeat ? 26 : 22, radius = isSeat ? 6 : 4;
    const double width = size * lettersOf(city.Name()) + 6;
    const Put on(plant(city.point(), label, {-width / 2, -radius, width, size + radius + 8}));
    on.rect({-radius, -radius, 2 * radius, 2 * radius}, theme::ink).kind = isSeat ? Shape::box : Shape::oval;
    on.text({-width, radius, 2 * width, size + 8}, city.Name(),
            {.font = isSeat ? "name" : "ink", .align = 'c', .colour = theme::ink, .size = size});
  }
}

void ChartMarks::nameSights(const StoryInfo& story) {
  for (City sight : getAllCity(story, Look::landmark))
    if (isOnMap(sight)) write(sight.point(), region, sight.Name(), 28, sightInk, 1, true);
}

void ChartMarks::plantEvents(const StoryInfo& story) {
  for (City city : getAllCity(story, Look::mainCity))
    if (const auto mark = eventMarkOf(city))
      plant(city.point(), always, {-40, -34, 32, 32}).add(Emblem::mark(*mark, 1.6), -36, -30);
}

void ChartMarks::plantFlags(const StoryInfo& story) {
  for (Influence faction : getAllInfluence2Show(story))
    if (const City capital = getCapital(faction)) {
      const auto flag = Emblem::flag(flagOf(faction), faction == story.player() ? 1.6 : 1.15);
      plant(capital.point(), always, {0, -flag->h, flag->w, flag->h}).add(flag, -3, -flag->h);
    }
}

void ChartMarks::plantArmies(const StoryInfo& story, Influence commander) {
  for (Army army : story.armies.all()) {
    if (!army->isOut || (army.influence() && army.influence() != commander)) continue;
    const auto banner = Emblem::banner(bannerOf(army), 1.1);
    Node& mark = plant(army.point(), always, {-4, -banner->h, banner->w + 8, banner->h}, army->ID);
    mark.add(banner, -2, -banner->h);
    if (army->ArmyType != armyType::battle)
      Put(mark).text({-60, -4, 120, 30}, getArmyType(army), {.font = "picture", .align = 'c', .size = 22});
  }
}

void ChartMarks::arrange() {
  constexpr MapPoint asides[] = {{0, 0},     {0, -30}, {0, 30},   {-44, 0}, {44, 0},
                                 {-44, -30}, {44, 30}, {44, -30}, {-44, 30}};
  std::vector<Box> titles, labels, flags;
  const auto put = [this](const Mark& mark, MapPoint aside) {
    mark.node->x = mark.point.x * unitsAPoint_ + aside.x;
    mark.node->y = mark.point.y * unitsAPoint_ + aside.y;
    return Box{mark.node->x + mark.room.x, mark.node->y + mark.room.y, mark.room.w, mark.room.h};
  };
  const auto stepsAside = [](const Mark& mark) { return mark.rank == name || mark.rank == region; };
  for (const Mark& mark : marks_)
    if (mark.rank == always) flags.push_back(put(mark, {}));
  for (const bool isLast : {false, true})
    for (Mark& mark : marks_) {
      if (mark.rank == always || stepsAside(mark) != isLast) continue;
      std::vector<Box>& taken = mark.rank == title ? titles : labels;
      for (MapPoint aside : std::span(asides).first(isLast ? std::size(asides) : 1)) {
        const Box room = put(mark, aside);
        const auto isFree = [&](const Box& other) { return other.cut(room).empty(); };
        mark.hasRoom = std::ranges::all_of(taken, isFree) && (!isLast || std::ranges::all_of(flags, isFree));
        if (!mark.hasRoom) continue;
        taken.push_back(room);
        break;
      }
      if (mark.hasRoom || mark.rank != name) continue;
      put(mark, {});
      mark.hasRoom = true;
    }
}

void ChartMarks::look(art::P corner, double unitsAPoint, const Box& view) {
  if (std::exchange(unitsAPoint_, unitsAPoint) != unitsAPoint) arrange();
  x = -corner.x * unitsAPoint;
  y = -corner.y * unitsAPoint;
  for (const Mark& mark : marks_) {
    const Box room{x + mark.node->x + mark.room.x, y + mark.node->y + mark.room.y, mark.room.w, mark.room.h};
    mark.node->visible = mark.hasRoom && !room.cut(view).empty();
  }
}

Id ChartMarks::armyAt(double pixelX, double pixelY) const {
  for (auto mark = marks_.rbegin(); mark != marks_.rend(); ++mark)
    if (mark->army && mark->node->hits(pixelX, pixelY)) return mark->army;
  return {};
}
