#include "realm/throne/army/field_order.hpp"

#include "realm/world/army/army.hpp"
#include "realm/world/army/status.hpp"

std::string whyNoOrders(Army army) {
  if (!army || !isArmy2Player(army)) return "此部不听我方号令。";
  return isChaos(army) ? "部队陷入混乱，号令不行。" : "";
}

std::string whyNoLeadersOrders(Army army) {
  if (std::string why = whyNoOrders(army); !why.empty()) return why;
  return army.Leader() ? "" : "部队没有主将。";
}

std::string whyNoLeadersTask(Army army) {
  if (std::string why = whyNoLeadersOrders(army); !why.empty()) return why;
  return army.Leader()->isAction > 0 ? army.Leader().FullName() + "本旬已行动。" : "";
}
