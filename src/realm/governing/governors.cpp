/*
 * Gives a governorless main city of a computer faction a new commander, who joins the roster first
 * because the city stores his ID.
 */
#include "realm/governing/governors.hpp"

#include "realm/city/place.hpp"
#include "realm/computer/generated_officers.hpp"
#include "realm/officer/roster.hpp"
#include "store/story.hpp"

void setCityLeader2AI(City city) {
  if (!city.isMatchCityLook(Look::mainCity) || !city.influence() || isCity2Player(city) || city.Leader()) return;
  city.LeaderID(addHero(makeHero2GiveFriendly(city, Calling::commander))->ID);
}
