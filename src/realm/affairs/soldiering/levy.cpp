#include "realm/affairs/soldiering/levy.hpp"

#include "realm/world/common/game_rules.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/scores.hpp"
#include "store/story.hpp"

double getAllArmyCountFromInfluence(Influence faction, City city) {
  if (!city) return 0;
  const double level = byLevel(faction.story().config->rules.ai_level, {1, 2, 3, 4, 5}, 3);
  const double men = std::ceil(std::clamp<double>(city->People, 100000, 200000) * level / 5);
  const double people = getPeopleCount(faction);
  return people > 0 && getNormalSoldierCount(faction) + people / 2 >= men ? men : 0;
}

void levyMen(Influence faction, double men) {
  const double people = getPeopleCount(faction);
  const std::vector<City> cities = getInfluenceCity(faction);
  double missing = men;
  for (City own : cities) {
    const double reserves = std::min<double>(missing, own->NormalSoldier);
    own.edit().NormalSoldier -= reserves;
    missing -= reserves;
  }
  const double ofThePeople = missing;
  for (City own : cities) {
    const double taken = std::min(missing, roundHalfUp(own->People / people * ofThePeople));
    own.People(own->People - taken);
    missing -= taken;
  }
}
