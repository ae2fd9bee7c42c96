#pragma once
#include "realm/throne/orders/order.hpp"
#include "realm/world/army/two_factions.hpp"
#include "store/check.hpp"

// Two factions at war, for the commands that the player gives his troops.
class WarRealm : public TwoFactions {
 protected:
  static constexpr const char* mainTroops = R"({"ArmyStyle": ",,B002,,", "ArmyCount": "0,0,5000,0,0"})";

  static void give(const Command& command) {
    const Outcome outcome = carryOut(command);
    ASSERT_TRUE(outcome.done) << outcome.text;
  }
  // Why it is refused; a refusal must leave the game as it was.
  std::string refusalOf(const Command& command) {
    const std::string before = checksum(story);
    const Outcome outcome = carryOut(command);
    EXPECT_FALSE(outcome.done);
    EXPECT_EQ(checksum(story), before);
    return outcome.text;
  }
};
