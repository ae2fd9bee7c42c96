#include "screens/map/markers/elbow_room.hpp"

#include <algorithm>

namespace {

using art::P;
using stage::Box;

constexpr double stride = 24;
constexpr int mostStrides = 18;
constexpr double tolerated = .04;  // of its room: the corners of a marker are empty

// The offsets that it may try, the shortest first.
const std::vector<P>& offsets() {
  static const std::vector<P> all = [] {
    std::vector<P> near;
    for (int y = -mostStrides; y <= mostStrides; ++y)
      for (int x = -mostStrides; x <= mostStrides; ++x)
        if (std::hypot(x, y) <= mostStrides) near.push_back({x * stride, y * stride});
    std::ranges::stable_sort(near, {}, [](P offset) { return length(offset); });
    return near;
  }();
  return all;
}

Box roomAt(const Stander& one, P offset) {
  return {one.point.x + offset.x + one.room.x, one.point.y + offset.y + one.room.y, one.room.w, one.room.h};
}

bool isFree(const Box& room, const std::vector<Box>& others) {
  const double most = room.w * room.h * tolerated;
  for (const Box& other : others) {
    const double wide = std::min(room.x + room.w, other.x + other.w) - std::max(room.x, other.x);
    if (wide > 0 && wide * (std::min(room.y + room.h, other.y + other.h) - std::max(room.y, other.y)) > most)
      return false;
  }
  return true;
}

double costOf(const Stander& one, P offset) {
  if (!one.enemy) return length(offset);
  const double strayed = length(one.point + offset - *one.enemy) - length(one.point - *one.enemy);
  return length(offset) + 2 * std::abs(strayed);
}

P findSpot(const Stander& one, const std::vector<Box>& taken) {
  if (isFree(roomAt(one, {}), taken)) return {};
  const double reach = mostStrides * stride + std::max(one.room.w, one.room.h);
  std::vector<Box> near;
  for (const Box& box : taken)
    if (!box.cut({one.point.x - reach, one.point.y - reach, 2 * reach, 2 * reach}).empty()) near.push_back(box);
  if (length(one.aside) > 0 && isFree(roomAt(one, one.aside), near)) return one.aside;

  P best;
  double least = std::numeric_limits<double>::infinity();
  for (P offset : offsets()) {
    if (length(offset) >= least) break;
    if (const double cost = costOf(one, offset); cost < least && isFree(roomAt(one, offset), near)) {
      best = offset;
      least = cost;
    }
  }
  return best;
}

}  // namespace

void findElbowRoom(std::vector<Stander>& standers, const std::vector<Box>& taken) {
  std::vector<Box> held = taken;
  for (Stander& one : standers) {
    one.aside = findSpot(one, held);
    held.push_back(roomAt(one, one.aside));
  }
}
