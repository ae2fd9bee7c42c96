#include "toolkit/halls/hall_window.hpp"

using namespace stage;

HallWindow::HallWindow(std::string layout, bool closesAtBack)
    : Window({.layout = std::move(layout), .veil = 1, .closesAtVeil = false, .closesAtBack = closesAtBack, .fit = 1}) {}

void HallWindow::fill() {
  if (!scene_) {
    scene_ = &piece("hall").make<HallScene>();
    peopleHall();
  }
  coverScreen();
  fillHall();
}

void HallWindow::coverScreen() {
  constexpr double width = HallScene::paintedWidth, height = HallScene::paintedHeight;
  const double beside = layout().x / layout().scaleX, above = layout().y / layout().scaleY;
  // A high screen loses the sides of the painting. A wide one would lose the throne, so there it gets wings instead.
  const double scale = 1 + 2 * above / height;
  scene_->scaleX = scene_->scaleY = scale;
  scene_->x = width * (1 - scale) / 2;
  scene_->y = -above;
  scene_->showWings(beside > 0);
  for (const auto& [bar, shift] : {std::pair<std::string, double>{"top", -above}, {"foot", above}}) {
    if (has(bar)) piece(bar).y = shift;
    if (!has(bar + ".band")) continue;
    auto& band = piece<Skin>(bar + ".band");
    band.x = -beside;
    band.w = width + 2 * beside;
  }
}
