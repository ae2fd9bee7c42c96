#include "screens/halls/hall_window.hpp"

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
  const double scale = std::max(1 + 2 * beside / width, 1 + 2 * above / height);
  scene_->scaleX = scene_->scaleY = scale;
  // What a wide screen cuts off is the ceiling, not the people.
  scene_->x = width * (1 - scale) / 2;
  scene_->y = height * (1 - scale) + above;
  for (const auto& [bar, shift] : {std::pair<std::string, double>{"top", -above}, {"foot", above}}) {
    if (has(bar)) piece(bar).y = shift;
    if (!has(bar + ".band")) continue;
    auto& band = piece<Skin>(bar + ".band");
    band.x = -beside;
    band.w = width + 2 * beside;
  }
}
