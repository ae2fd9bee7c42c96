#include "realm/affairs/works/effects.hpp"

#include <algorithm>
#include <cmath>

#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "base/numbers.hpp"
#include "base/text.hpp"
#include "realm/affairs/works/new_places.hpp"
#include "realm/world/goods/lines.hpp"
#include "realm/world/goods/speciality.hpp"
#include "realm/world/goods/stocks.hpp"
#include "realm/world/ways/grid.hpp"
#include "store/cities.hpp"
#include "store/kinds.hpp"
#include "store/story.hpp"
#include "store/turn_state.hpp"

namespace {

// A stretch of the move grid. A work may list one for each width of map.
struct MatrixPatch : Extra {
  double width = 0, start_index = -1;
  std::string matrix;
  static void fields(Fields& f) {
    using Self = MatrixPatch;
    F(width), F(start_index), F(matrix);
  }
};

// Ways from one side to the other are searched afresh: the stored ones do not know the land as it lies now.
struct CutRoads : Extra {
  std::vector<Id> city_a, city_b;
  static void fields(Fields& f) {
    using Self = CutRoads;
    F(city_a), F(city_b);
  }
};

struct CityEdit : Extra {
  Id id, level_id, look_id, culture_id;
  std::string name;
  std::optional<double> x, y;
  double x_add = 0, y_add = 0, area_add = 0, people_add = 0;
  std::vector<Id> speciality_add;
  static void fields(Fields& f) {
    using Self = CityEdit;
    F(id), F(level_id), F(look_id), F(culture_id), F(name), F(x), F(y);
    F(x_add), F(y_add), F(area_add), F(people_add), F(speciality_add);
  }
};

struct WorkEffect {
  Json new_matrix;       // one patch, or a list of them
  Map<std::string> map;  // new pictures by the numbers of their tiles
  CutRoads block_city;
  Stock speciality;
  std::vector<CityEdit> edit_city;
  std::vector<Json> new_city;
  static void fields(Fields& f) {
    using Self = WorkEffect;
    F(new_matrix), F(map), F(block_city), F(speciality), F(edit_city), F(new_city);
  }
};

MatrixPatch choosePatch(const Json& given, int columns) {
  if (!given.text.starts_with('[')) return decode<MatrixPatch>(given);
  std::vector<MatrixPatch> patches;
  readJson(given.text, [&](JsonIn list) { fromJson(list, patches); });
  const auto fitting = std::ranges::find(patches, columns, &MatrixPatch::width);
  return fitting == patches.end() ? MatrixPatch() : *fitting;
}

void reshapeLand(StoryInfo& story, const WorkEffect& effect) {
  const MatrixPatch patch = choosePatch(effect.new_matrix, story.config->MoveColumns);
  std::string& matrix = story.config->MapMatrix;
  if (patch.start_index >= 0 && patch.start_index + patch.matrix.size() <= matrix.size())
    matrix.replace(toInt(patch.start_index), patch.matrix.size(), patch.matrix);
  for (const auto& [tile, picture] : effect.map)
    if (const double number = parseNumber(tile.text()); !std::isnan(number)) changeMap(story, toInt(number), picture);
}

void cutRoads(StoryInfo& story, const CutRoads& sides) {
  if (sides.city_a.empty() || sides.city_b.empty()) return;
  for (Id city : sides.city_a) story.cities[city].edit().extra.block_city = sides.city_b;
  for (Id city : sides.city_b) story.cities[city].edit().extra.block_city = sides.city_a;
}

void editCity(City city, const CityEdit& edit) {
  CityRow& row = city.edit();
  if (!edit.name.empty()) row.Name = edit.name;
  row.PositionX = toInt(edit.x.value_or(row.PositionX) + edit.x_add);
  row.PositionY = toInt(edit.y.value_or(row.PositionY) + edit.y_add);
  if (edit.level_id) row.LevelID = edit.level_id;
  if (edit.look_id) city.LookID(edit.look_id);
  if (edit.culture_id) row.CultureID = edit.culture_id;
  row.Area += edit.area_add;
  city.People(row.People + edit.people_add);
  for (Speciality good : getSpecialities(city.story(), edit.speciality_add)) setNewSpeciality2City(city, good->Name);
}

}  // namespace

std::string applyWorkEffect(const Json& given, const WorkSite& site) {
  StoryInfo& story = site.builder.story();
  const auto effect = decode<WorkEffect>(given);
  std::vector<std::string> gains;

  reshapeLand(story, effect);
  cutRoads(story, effect.block_city);
  if (site.store) {
    receiveGoods(site.store, effect.speciality);
    for (const auto& [good, count] : effect.speciality)
      gains.push_back("获得特产【" + good.text() + "】" + numberText(count) + "份");
  }
  for (const CityEdit& edit : effect.edit_city)
    if (const City city = story.cities[edit.id]) editCity(city, edit);
  refreshMatrix(story);
  for (const Json& plan : effect.new_city)
    gains.push_back("新建据点【" + foundPlace(story, plan, site.builder->ID, site.area).Name() + "】");

  story.turn.isRefreshMap = true;
  return join(gains, "、");
}

std::string foretellWorkEffect(const Json& given) {
  const auto effect = decode<WorkEffect>(given);
  const double land = sumOf(effect.edit_city, [](const CityEdit& edit) { return edit.area_add; });
  const double people = sumOf(effect.edit_city, [](const CityEdit& edit) { return edit.people_add; });
  std::vector<std::string> gains;
  if (land > 0) gains.push_back("田地+" + doNumber(land));
  if (people > 0) gains.push_back("人口+" + doNumber(people));
  for (const auto& [good, count] : effect.speciality) gains.push_back(good.text() + "+" + doNumber(count));
  if (!effect.new_matrix.text.empty()) gains.push_back("打通道路");
  if (!effect.new_city.empty()) gains.push_back("新据点" + std::to_string(effect.new_city.size()) + "处");
  return join(gains, "，");
}
