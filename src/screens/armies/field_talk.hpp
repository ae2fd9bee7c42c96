#pragma once
// Puts an order in the field to the player: its refusal, or its question and then the reply.
#include "realm/throne/army/field_order.hpp"
#include "toolkit/global/played_game.hpp"

// `given` runs once the records have changed, and not at all when the order is refused or declined.
void giveFieldOrder(const FieldOrder& order, PlayedGame game, std::function<void()> given = {});
