#pragma once
// What other screens ask of the map. All but openMap do nothing while no game is open.
#include <functional>
#include <memory>

#include "realm/world/army/orders.hpp"
#include "toolkit/global/played_game.hpp"

struct MapEvent;

// Ends the game that is running, if any, and plays this one; story->config->InfluenceID is the player's faction.
// `ready` is called when the map stands and the planning phase begins.
void openMap(std::shared_ptr<StoryInfo> story, bool isNewGame, std::function<void()> ready = {});

// For windows that also show what is not played: the game if it is this story, or if this is the player's faction.
std::optional<PlayedGame> playedGame(const StoryInfo& shown);
std::optional<PlayedGame> playedGame(Influence own);

// Brings a point to the middle of the screen; the point that is there.
void setMapPosition3(MapPoint point);
MapPoint getMapPosition();
// How far from the left of the screen a point is shown, in design units.
double getColumnOnScreen(MapPoint point);
// Closes all windows, goes there, and marks the spot for a moment. What lies inside a city is shown by that city. Of a
// story that is not played, the details are opened instead. While a window waits for an answer, all of them stay.
void showOnMap(MapPoint point);
void showOnMap(City city);
void showOnMap(Army army);
void showOnMap(Hero hero);  // with his army, in his city, or at the goal of his journey

// Shows the story and the settings as they are now. The map does so by itself whenever a window or a message closes.
void refreshMap();
// Plays a blow that is struck while the player plans. The windows are out of sight meanwhile; then `seen` is called.
void showBlow(const MapEvent& blow, std::function<void()> seen);
// For a sheet that leaves the map its keys: true when the key has moved or zoomed the map.
bool moveMapByKey(const std::string& key);

// Only shows a route, and the cells walked already, until the next tap.
void showArmyPath2(const Route& route, const Route& passed);
