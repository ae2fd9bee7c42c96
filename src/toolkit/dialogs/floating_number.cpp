#include "toolkit/dialogs/floating_number.hpp"

#include <cmath>

#include "base/number_text.hpp"
#include "stage/stage.hpp"
#include "stage/text.hpp"

using namespace stage;

void floatNumber(Node& holder, double amount, Blood kind) {
  constexpr double width = 480, height = 64, start = -50, end = -100, step = 5;
  constexpr unsigned red = 0xFF4A36, green = 0x62E07C;
  if (!holder.stage()) return;
  const TextLook look{
      .size = 48, .colour = kind == Blood::gain ? green : red, .bold = true, .align = 'c', .shade = true};
  const std::string digits = fixedText(std::trunc(std::abs(amount)), 0);
  Node& figure = holder.add(std::make_shared<stage::Text>(width, height, look, digits), -width / 2, start);
  holder.stage()->clock.every(figure, 1000 / Stage::clipRate, [&figure] {
    if (figure.y <= end) return figure.remove();
    figure.y -= step;
  });
}
