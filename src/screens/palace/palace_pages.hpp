#pragma once
// The three pages of the palace window. Each fills a holder.
#include <functional>

#include "realm/affairs/court/halls.hpp"
#include "stage/pieces.hpp"

void putHalls(stage::Holder& page, City palace, Hall chosen, const std::function<void(Hall)>& choose);
void putSupplies(stage::Holder& page, City palace);
void putCourt(stage::Holder& page, Hero king);

// What it does each month; the skills and the formations that it teaches.
std::string getHallBlessing(Hall hall);
std::string getHallSubjects(const StoryInfo& story, Hall hall, HallCourse course);
// Its building, among those of the cities.
std::string getHallPicture(Hall hall);
