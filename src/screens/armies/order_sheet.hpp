#pragma once
// What the order panels share: a sheet beside the map that shows the army, and a button an order.
#include <functional>
#include <string>
#include <vector>

#include "toolkit/global/played_game.hpp"

struct SheetOrder {
  using Close = std::function<void()>;
  const char* button;
  std::string about;    // shown beside the button under the pointer
  std::string refusal;  // shown in its place: the button is out of use
  // Closes the sheet when it sees fit; also later, from a question.
  std::function<void(Army, PlayedGame, const Close&)> run;
  std::string caption;  // "": the layout's
};

// `layout` lies in layouts/armies/.
void openOrderSheet(const std::string& layout, Army army, PlayedGame game, std::vector<SheetOrder> orders);
