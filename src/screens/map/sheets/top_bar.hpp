#pragma once
// The date, the player's money and food, the alert lights, and the buttons to the windows of his faction.
#include "base/number_text.hpp"
#include "stage/window.hpp"
#include "toolkit/global/played_game.hpp"

class DateTimeTool : public stage::Window {
 public:
  // Date, money and food follow the story by themselves; warnings and lights wait for refill().
  explicit DateTimeTool(PlayedGame game);

 private:
  void opened() override;
  void fill() override;
  void fillFigures();
  void fillDate();
  void fillAmount(const std::string& name, const NumberAndUnit& shown);
  void fillLights();
  std::array<double, 3> watched() const;

  const PlayedGame game_;
  const StoryInfo& story_;
  std::array<double, 3> shown_{};
};

// As the bar writes it: "100000" 两, "12.35" 万两, "10.00" 亿两.
NumberAndUnit barAmount(double amount, std::string_view unit);
