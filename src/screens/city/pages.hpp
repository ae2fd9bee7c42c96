#pragma once
// The pages of the city window. Each fills an empty holder with the city as it is now.
#include "screens/city/commands.hpp"
#include "stage/put.hpp"

void putOverview(stage::Holder& page, City city, PlayedGame game);
void putTowns(stage::Holder& page, City city, PlayedGame game);
// A room, the people who matter there, and a card for each command.
void putCommandPage(stage::Holder& page, CityPage which, City city, PlayedGame game);

// A command with its sign and its note, out of use while it is dead. The caller gives it its action.
stage::Button& putCard(const stage::Put& on, stage::Box box, const CityCommand& command, City city);
// A quiet button with a sign before its words.
stage::Button& putTool(const stage::Put& on, stage::Box box, const std::string& sign, const std::string& words,
                       std::function<void()> action);
