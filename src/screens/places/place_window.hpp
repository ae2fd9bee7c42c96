#pragma once
// The one window of the places that are no cities. A kind of place only says what its page holds:
//
//   void openFerry(City place, PlayedGame game) {
//     openPlaceWindow(place, game, [](City ferry) {
//       return PlacePage{.picture = "images/place/pontoon",
//                        .figures = {placeFigure::people(ferry), placeFigure::garrison(ferry)},
//                        .tabs = {goodsTab(ferry), placeFacts(ferry)},
//                        .cards = {placeCommand::armies(), placeCommand::funding()},
//                        .tools = usualTools()};
//     });
//   }
//
// place_parts.hpp has the figures, tabs and commands that many kinds share.
#include "screens/city/commands.hpp"
#include "stage/pieces.hpp"
#include "toolkit/tables/table_window.hpp"

struct PlacePage {
  std::string title;                           // "": the place's name
  std::string picture;                         // "images/place/mine"
  std::function<void(stage::Holder&)> paints;  // in its place
  std::string about;                           // under it; "": the place's introduction, or that of its kind
  std::string commander;                       // what its governor is called, whose portrait appoints him; "": none
  std::vector<KeyFigure> figures;              // three or four
  std::vector<TableTab> tabs;                  // up to four, always the same; their actions stand in the foot
  std::function<void(stage::Holder&)> body;    // in their place
  std::vector<CityCommand> cards;              // up to twelve. Of all commands only those on offer are shown
  std::vector<CityCommand> tools;              // quiet buttons with two characters each
  std::optional<CityCommand> main;             // the vermilion button
  std::vector<City> tour;                      // the places that it steps through, this one among them
  int help = 0;                                // the page that 说明 opens; 0: no such button
};

// `describe` is asked again whenever a window or a message over it has closed. It closes when the place is no more.
void openPlaceWindow(City place, PlayedGame game, std::function<PlacePage(City)> describe);
