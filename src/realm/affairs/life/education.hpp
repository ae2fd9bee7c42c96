#pragma once
// The school at the player's capital.
#include <array>

#include "store/records.hpp"

// The children of his officers who live there and are six or older.
std::vector<Hero> getPupils(Influence faction);

// A lesson uses up so many books of each group; without enough of all four there is none.
struct BookGroup {
  std::string_view name;
  std::vector<Id> books;
};
const std::array<BookGroup, 4>& getSchoolBooks();
double getBooksNeeded(Influence faction);

// Once a season, by the focus in extra.child_education: 1 to 4, or none.
void doInfluencChildrenEducation(StoryInfo& story);
