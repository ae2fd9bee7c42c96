#include "realm/actions/troop_transfer.hpp"

#include "store/kinds.hpp"

void TroopTransfer::fields(Fields& f) {
  using Self = TroopTransfer;
  F(city, "city"), F(influence, "influence"), F(armycount), F(normalsoldier), F(hurtsoldier);
  F(hero, "hero"), F(hero_return), F(return_city, "city"), F(days);
}
