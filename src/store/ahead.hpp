#pragma once
#include <vector>

#include "store/records.hpp"

// What rules ask first of a row starts on its way from memory.
inline void fetchLines(const void* first, const void* last) {
  constexpr std::ptrdiff_t line = 64;
  for (auto at = static_cast<const char*>(first); at <= last; at += line) __builtin_prefetch(at);
}
inline void fetch(Hero hero) {
  fetchLines(&hero->ID, &hero->extra.item);
  fetchLines(&hero->extra.solo_blood, &hero->extra.solo_blood);
}
inline void fetch(City city) {
  fetchLines(&city->ID, &city->extra);
  fetchLines(&city->extra.pass_main, &city->extra.pass_main);
}

// Thousands of rows lie all over the memory, and a rule that asks much of each mostly waits for it. A loop over these
// records has the next one fetched while it deals with the one before.
template <class Record> class Ahead {
 public:
  explicit Ahead(std::vector<Record> records) : records(std::move(records)) {}

  class Iterator {
   public:
    Iterator(const Record* at, const Record* last) : at(at), last(last) {}
    Record operator*() const {
      if (at + 1 != last) fetch(at[1]);
      return *at;
    }
    Iterator& operator++() {
      ++at;
      return *this;
    }
    bool operator!=(const Iterator& other) const { return at != other.at; }

   private:
    const Record *at, *last;
  };
  Iterator begin() const { return {records.data(), records.data() + records.size()}; }
  Iterator end() const { return {records.data() + records.size(), records.data() + records.size()}; }

 private:
  std::vector<Record> records;
};
