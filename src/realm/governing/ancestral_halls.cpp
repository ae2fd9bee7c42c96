/*
 * Finds the halls among the places attached to a city; the family is matched through each hall's
 * look, whose condition holds the family name.
 */
#include "realm/governing/ancestral_halls.hpp"

#include "base/lists.hpp"
#include "realm/city/attached.hpp"
#include "realm/city/place.hpp"
#include "store/story.hpp"

std::vector<City> getAncestralHalls(City city) { return getAttachedCity(city, Look::ancestralHall); }

std::vector<City> getAncestralHall2Family(City city, const std::string& familyName) {
  return filtered(getAncestralHalls(city),
                  [&](City hall) { return lookOf(hall).Content.condition.familyname == familyName; });
}
