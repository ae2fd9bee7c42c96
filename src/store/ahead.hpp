#pragma once
#include <vector>

#include "store/records.hpp"

// What rules ask first of a row starts on its way from memory.
inline void fetchLines(const void* first, const void* last) {
  for (auto at = static_cast<const char*>(first); at <= last; at += memoryLine) __builtin_prefetch(at);
}
inline void fetch(Hero hero) { fetchLines(&hero->ID, &hero->OfficalID); }
inline void fetchMore(Hero hero) {
  if (hero->HealthyID != HeroLife::adult) return;  // little is asked of a child or of the dead
  fetchLines(&hero->extra.father, &hero->extra.enermy_influence);
  if (!hero->OfficalID.empty()) __builtin_prefetch(hero->OfficalID->data());
}
inline void fetch(City city) {
  fetchLines(&city->ID, &city->goods);
  fetchLines(&city->extra.private_fields, &city->extra.worker_income);
}
inline void fetchMore(City) {}

// Thousands of rows lie all over the memory, and a rule that asks much of each mostly waits for it. A loop over these
// records has the next ones fetched while it deals with the one before.
template <class Record> class Ahead {
 public:
  explicit Ahead(std::vector<Record> records) : records(std::move(records)) {}

  class Iterator {
   public:
    Iterator(const Record* at, const Record* last) : at(at), last(last) {}
    Record operator*() const {
      constexpr int begun = 8, finished = 4;  // so many rows ahead
      if (last - at > begun) fetch(at[begun]);
      if (last - at > finished) fetchMore(at[finished]);  // only a row that is there says what else it needs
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
