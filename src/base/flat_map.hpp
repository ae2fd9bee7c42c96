#pragma once
#include <algorithm>
#include <bit>
#include <cstdint>
#include <functional>
#include <vector>

// Finds values by short keys such as IDs, in one block of memory and so several times faster than a standard map.
// For finding only, never for order. Adding and erasing move the values.
template <class Key, class T> class FlatMap {
 public:
  // Null when it is not there.
  const T* find(Key key) const {
    if (slots.empty()) return nullptr;
    const Slot& slot = slots[placeOf(key)];
    return slot.isTaken ? &slot.value : nullptr;
  }
  bool contains(Key key) const { return find(key) != nullptr; }
  T& operator[](Key key) {
    reserve(count + 1);
    Slot& slot = slots[placeOf(key)];
    if (!slot.isTaken) {
      slot.key = key;
      slot.isTaken = true;
      ++count;
    }
    return slot.value;
  }
  void erase(Key key) {
    if (!contains(key)) return;
    std::size_t gap = placeOf(key);
    // Who stands behind the gap, up to the next free slot, moves into it unless his search begins behind it.
    for (std::size_t i = after(gap); slots[i].isTaken; i = after(i)) {
      if (stepsFrom(firstPlace(slots[i].key), i) < stepsFrom(gap, i)) continue;
      slots[gap] = std::move(slots[i]);
      gap = i;
    }
    slots[gap] = {};
    --count;
  }
  void clear() { *this = {}; }
  void reserve(std::size_t size) {
    if (2 * size > slots.size()) grow(std::bit_ceil(std::max<std::size_t>(8, 2 * size)));
  }
  friend bool operator==(const FlatMap& one, const FlatMap& other) {
    return one.count == other.count && std::ranges::all_of(one.slots, [&other](const Slot& slot) {
             const T* same = other.find(slot.key);
             return !slot.isTaken || (same && *same == slot.value);
           });
  }

 private:
  struct Slot {
    Key key{};
    bool isTaken = false;
    T value{};
  };

  std::size_t firstPlace(Key key) const { return std::hash<Key>()(key) * 0x9E3779B97F4A7C15ull >> shift; }
  std::size_t after(std::size_t place) const { return (place + 1) & (slots.size() - 1); }
  std::size_t stepsFrom(std::size_t start, std::size_t place) const { return (place - start) & (slots.size() - 1); }
  // Where the key stands, or is to stand.
  std::size_t placeOf(Key key) const {
    std::size_t place = firstPlace(key);
    while (slots[place].isTaken && slots[place].key != key) place = after(place);
    return place;
  }
  void grow(std::size_t size) {
    std::vector<Slot> former(size);
    shift = 64 - std::countr_zero(size);
    slots.swap(former);
    for (Slot& slot : former)
      if (slot.isTaken) slots[placeOf(slot.key)] = std::move(slot);
  }

  std::vector<Slot> slots;  // a power of two, at most half of them taken
  std::size_t count = 0;
  int shift = 64;  // the high bits of the product are the best mixed
};
