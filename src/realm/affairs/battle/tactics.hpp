#pragma once
#include <optional>

#include "realm/affairs/battle/blow.hpp"

// The tactics of armies and cities. Each of the two draws one and works it out; none when there is none that fits.
// High spirits, chaos, a sniper's wound and the officers' practice take effect here; men and morale when it lands.
std::optional<Blow> setSkillDamage(Army army, const Combatant& target);
std::optional<Blow> setSkillDamage(City city, Army attacker);
