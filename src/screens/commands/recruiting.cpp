#include "realm/throne/army/recruiting.hpp"

#include <fmt/format.h>

#include <cmath>

#include "base/number_text.hpp"
#include "realm/affairs/governing/recruiting.hpp"
#include "screens/commands/city_commands.hpp"
#include "toolkit/orders/order_form.hpp"

void openArmyRecruit(City city, PlayedGame game) {
  OrderForm form("征兵", "images/event/levy",
                 "从兵役中征召士卒，编入驻军，每旬一次。主事者统帅越高，征得越多，花费越少。");
  auto& order = form.fills(ArmyRecruit{city});
  const auto note = [city](Hero hero) {
    return fmt::format("可征 {}人 · 每人 {}两", getMostRecruits(city, hero), fixedText(getPricePerRecruit(hero), 2));
  };
  const auto limits = [&order] {
    const double affordable = std::floor(order.city.influence()->Money / getPricePerRecruit(order.officer));
    return Limits{.most = order.mostMen(), .start = affordable};
  };
  form.choice("主事", order.officer, choicesOf(order.recruiters(), note));
  form.amount("人数", order.men, limits).in("人");
  form.reports = announceOutcome;
  openCommand(form, game);
}
