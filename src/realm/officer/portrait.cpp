/*
 * Chooses the picture path for an officer: a numbered one for a child, otherwise his own portrait.
 */
#include "realm/officer/portrait.hpp"

#include "realm/officer/age.hpp"
#include "realm/officer/attributes.hpp"
#include "realm/officer/identity.hpp"

namespace {

int childPicture(Hero child) {
  constexpr int boys[] = {1, 2, 3, 4};  // by the leading attribute
  constexpr int girls[] = {7, 8, 8, 10};
  const int age = getHeroAge(child);
  if (age < 3) return 0;
  // From 3 to 8 years the leading attribute picks the entry; from 9 on only sex and martial bent
  // count.
  if (age < 9) return (isMale(child) ? boys : girls)[indexOf(getLeadingAttribute(child))];
  if (isMale(child)) return isMartial(child) ? 5 : 6;
  return isMartial(child) ? 11 : 12;
}

}  // namespace

std::string getHeroIcon(Hero hero, bool small) {
  if (isChild(hero)) return "images/role/promote/B" + std::to_string(childPicture(hero));
  const std::string& path = hero->ThumbPath;
  // A dot means a file name with its extension, to which the "s" of the small form cannot be
  // appended.
  const bool isPlayersOwnFile = path.find('.') != path.npos;
  return small && !path.empty() && !isPlayersOwnFile ? path + "s" : path;
}
