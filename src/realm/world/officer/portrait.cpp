#include "realm/world/officer/portrait.hpp"

#include "realm/world/faction/codes.hpp"
#include "realm/world/officer/age.hpp"
#include "realm/world/officer/attributes.hpp"
#include "realm/world/officer/identity.hpp"

namespace {

int childPicture(Hero child) {
  constexpr int boys[] = {1, 2, 3, 4};  // by the leading attribute
  constexpr int girls[] = {7, 8, 8, 10};
  const int age = getHeroAge(child);
  if (age < 3) return 0;
  if (age < 9) return (isMale(child) ? boys : girls)[indexOf(getLeadingAttribute(child))];
  if (isMale(child)) return isMartial(child) ? 5 : 6;
  return isMartial(child) ? 11 : 12;
}

const std::string portraits = "images/role/promote/";

}  // namespace

bool wearsCrown(Hero hero) {
  return isPastKing(hero) || (isEmperor(hero) && hero->CultureID == cultureCode::heartland);
}

bool hasAged(Hero hero) {
  constexpr int old = 55, generation = 15;
  const std::string path = hero->ThumbPath->text();
  if (!path.starts_with(portraits) || getHeroAge(hero) < old) return false;
  const HeroIconRow* face = hero.story().heroIcons.find(Id(path.substr(portraits.size())));
  return face && getHeroAge(hero) >= face->Count + generation;
}

std::string getHeroIcon(Hero hero, bool small) {
  if (isChild(hero)) return portraits + "B" + std::to_string(childPicture(hero));
  const std::string path = hero->ThumbPath->text();
  const bool isPlayersOwnFile = path.find('.') != path.npos;
  if (path.empty() || isPlayersOwnFile) return path;
  if (wearsCrown(hero) && path.starts_with(portraits)) return "images/role/crowned/" + path.substr(portraits.size());
  const std::string shown = hasAged(hero) ? "images/role/elder/" + path.substr(portraits.size()) : path;
  return small ? shown + "s" : shown;
}
