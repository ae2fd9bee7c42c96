#include "screens/map/markers/elbow_room.hpp"

#include <algorithm>

namespace {

using art::P;
using stage::Box;

constexpr int mostStrides = 18, stridesWorthAMove = 4;
constexpr double tolerated = .04;  // of its room: the corners of a marker are empty

// The offsets that it may try, in strides, the shortest first.
const std::vector<P>& offsets() {
  static const std::vector<P> all = [] {
    std::vector<P> near;
    for (int y = -mostStrides; y <= mostStrides; ++y)
      for (int x = -mostStrides; x <= mostStrides; ++x)
        if (std::hypot(x, y) <= mostStrides) near.push_back({1. * x, 1. * y});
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

P findSpot(const Stander& one, const std::vector<Box>& taken, double stride) {
  if (isFree(roomAt(one, {}), taken)) return {};
  const double reach = mostStrides * stride + std::max(one.room.w, one.room.h);
  std::vector<Box> near;
  for (const Box& box : taken)
    if (!box.cut({one.point.x - reach, one.point.y - reach, 2 * reach, 2 * reach}).empty()) near.push_back(box);

  P best = one.aside;
  double least = std::numeric_limits<double>::infinity();
  if (isFree(roomAt(one, best), near)) least = costOf(one, best) - stridesWorthAMove * stride;
  for (P strides : offsets()) {
    const P offset = strides * stride;
    if (length(offset) >= least) break;
    if (const double cost = costOf(one, offset); cost < least && isFree(roomAt(one, offset), near)) {
      best = offset;
      least = cost;
    }
  }
  return best;
}

}  // namespace

void findElbowRoom(std::vector<Stander>& standers, const std::vector<Box>& taken, double stride) {
  // Whoever can stay holds his ground first, or one newcomer would set the whole crowd moving.
  std::vector<Box> held = taken;
  for (const Stander& one : standers) {
    const Box room = roomAt(one, one.aside);
    held.push_back(isFree(room, held) ? room : Box{});
  }
  for (size_t i = 0; i < standers.size(); ++i) {
    Box& room = held[taken.size() + i] = {};
    standers[i].aside = findSpot(standers[i], held, stride);
    room = roomAt(standers[i], standers[i].aside);
  }
}
