#pragma once
#include <string>

#include "store/records.hpp"

// Officers whom the world makes when the scenario has none. They are not stored: hand the row to addHero.

enum class Calling { commander, warrior, strategist, allRound };

// An official of the city's faction, born in or near it. One of its ancestral halls may give him his name and gifts.
HeroRow makeHero2GiveFriendly(City city, Calling calling, bool byHall = true, const std::string& sex = "男");
// An officer of a nomad faction, for a raid on that city.
HeroRow makeHero2Nomad(City raided, Calling calling, Id culture, Id faction);
// Writes his introduction anew, after his name, home or birth has been changed.
void writeBiography(Hero hero, const std::string& career = "");

// One whose birth and gifts are settled, and who enters a faction's service in the city on somebody's word.
struct Protege {
  int birthRound = 0;
  std::string sex = "男";
  std::array<double, 4> attributes{};
  std::string career;  // how he came to serve, for his biography
};
HeroRow makeProtege(City city, Influence faction, const Protege& protege);

// A youth of 15 to 17 from `home` whom the city puts forward; he is of its faction, but not in its service yet. The
// ancestral hall, if there is one, may give him his name and gifts.
HeroRow makeNominee(City city, City home, City hall, const std::array<double, 4>& attributes);
