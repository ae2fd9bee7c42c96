#include "art/realm/districts.hpp"

#include <cstdint>
#include <queue>

#include "art/realm/realm_map.hpp"

namespace art {
namespace {

constexpr float kFarthestReach = 2000;  // in points of easy ground: beyond lies nobody's land

Field toilOf(const Landscape& land) {
  return sampled(kSmoothStep, [&](P point) {
    if (land.inland.at(point) < 0) return 3.;
    const double whim = patches(point, {260, 260}, 3, 401);
    return .3 + 2.6 * whim * whim + 1.8 * land.mountains(point) + 2 * ramp(24, 0, land.riverBank.at(point));
  });
}

// For every sample the number of its district, or 0.
Field spread(const Field& toil, const std::vector<DistrictSeed>& seeds) {
  Field districts(kSmoothStep), effort(kSmoothStep);
  std::ranges::fill(effort.values, kFarthestReach);
  using Front = std::tuple<float, int, int>;  // effort, x, y
  std::priority_queue<Front, std::vector<Front>, std::greater<>> front;
  const auto reach = [&](int x, int y, float spent, float district) {
    if (x < 0 || y < 0 || x >= toil.columns || y >= toil.rows || spent >= effort(x, y)) return;
    effort(x, y) = spent;
    districts(x, y) = district;
    front.emplace(spent, x, y);
  };
  for (const DistrictSeed& seed : seeds)
    reach(int(seed.at.x) / kSmoothStep, int(seed.at.y) / kSmoothStep, 0, float(seed.district));
  while (!front.empty()) {
    const auto [spent, x, y] = front.top();
    front.pop();
    if (spent > effort(x, y)) continue;
    for (int down = -1; down <= 1; down++)
      for (int right = -1; right <= 1; right++)
        reach(x + right, y + down, spent + toil(x, y) * kSmoothStep * (down && right ? 1.41f : 1), districts(x, y));
  }
  return districts;
}

// The district that weighs most among the four nearest samples: its border has no steps.
int districtAt(const Field& districts, P point) {
  const P at{std::clamp(point.x / districts.step - .5, 0., districts.columns - 1.001),
             std::clamp(point.y / districts.step - .5, 0., districts.rows - 1.001)};
  const auto districtOf = [&](int corner) { return int(districts(int(at.x) + corner % 2, int(at.y) + corner / 2)); };
  const auto weightOf = [&](int corner) {
    double weight = 0;
    for (int other = 0; other < 4; other++)
      if (districtOf(other) == districtOf(corner))
        weight += (1 - std::abs(int(at.x) + other % 2 - at.x)) * (1 - std::abs(int(at.y) + other / 2 - at.y));
    return weight;
  };
  constexpr int kCorners[] = {0, 1, 2, 3};
  return districtOf(std::ranges::max(kCorners, {}, weightOf));
}

}  // namespace

Picture drawDistricts(const Landscape& land, const std::vector<DistrictSeed>& seeds) {
  constexpr int kDot = RealmMap::kPointsADot;
  const Field districts = spread(toilOf(land), seeds);
  Picture picture(kMapWidth / kDot, kMapHeight / kDot, {}, CAIRO_FORMAT_RGB24);
  auto* dot = reinterpret_cast<std::uint32_t*>(cairo_image_surface_get_data(picture.surface));
  for (int y = 0; y < picture.height(); y++)
    for (int x = 0; x < picture.width(); x++) {
      const P point = P{x + .5, y + .5} * kDot;
      *dot++ = land.inland.at(point) > 0 ? districtAt(districts, point) : 0;
    }
  cairo_surface_mark_dirty(picture.surface);
  return picture;
}

}  // namespace art
