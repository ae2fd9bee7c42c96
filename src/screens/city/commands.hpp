#pragma once
// The buttons of the city window's pages. A command is one row of the table in commands.cpp.
#include <string>
#include <vector>

#include "store/records.hpp"
#include "toolkit/global/played_game.hpp"

enum class CityPage { city = 1, affairs, people, diplomacy, learning, building, towns, war, ruler };

struct CityCommand {
  using Words = std::function<std::string(City)>;
  std::string name;  // of its button and its pop-up help: "menu", the page's number, its own
  std::string caption, sign;
  std::function<void(City, PlayedGame)> open;
  Words note = {};  // rich, under the caption: how things stand, or what it does
  Words dead = {};  // why it is out of use, in the note's place; "" while it can be given
  std::function<bool(City)> offered = {};
  CityValue raises = nullptr;  // the value of government that officials raise by it
};

// The names of those that other windows offer too.
namespace cityCommand {
inline constexpr const char* greatWorks = "menu11";
inline constexpr const char* appointGovernor = "menu29";
inline constexpr const char* appointCounsellor = "menu31";
inline constexpr const char* employ = "menu39";
inline constexpr const char* conferOffices = "menu310";
inline constexpr const char* befriend = "menu42";
inline constexpr const char* buyFood = "menu411";
inline constexpr const char* sellFood = "menu412";
inline constexpr const char* research = "menu53";
inline constexpr const char* recruit = "menu84";
inline constexpr const char* meeting = "menu97";
inline constexpr const char* audience = "menu98";
}  // namespace cityCommand

// The same words everywhere; for `dead`, words while the city's marker is set.
CityCommand::Words says(std::string words);
CityCommand::Words whileMarked(Mark CityExtra::*marker, std::string words);

// Those of a page that the city is offered, in their order.
std::vector<const CityCommand*> getCityCommands(City city, CityPage page);
// As a tap on its button does; says why where it is out of use.
void giveCityCommand(const std::string& name, City city, PlayedGame game);
// The same, for a button elsewhere.
std::function<void()> commandIn(City city, const char* name, PlayedGame game);
// The one that raises this value of government.
void giveGoverningCommand(CityValue value, City city, PlayedGame game);
