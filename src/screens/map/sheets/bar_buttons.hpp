#pragma once
// Where the buttons of the top bar and of the side bar lead.
#include <span>

#include "toolkit/global/played_game.hpp"

struct BarButton {
  const char* piece;
  void (*open)(PlayedGame game);
};
std::span<const BarButton> topBarButtons();
std::span<const BarButton> sideBarButtons();

// While a turn runs or a path is being chosen, these buttons only click.
bool areBarsBlocked();
// What the button does: nothing while blocked; else the sheets on the map make way, and its window opens.
void pressBarButton(const BarButton& button, PlayedGame game);
