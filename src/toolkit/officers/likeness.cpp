/*
 * Turns an officer into a line of text that the painters can draw from, and paints pictures from
 * such lines. sitterOf() makes the line, getCourtierPicture() wraps it in a path, and
 * paintCourtier() takes that path apart again, so the two must agree on its form. employPainters()
 * ties the two picture folders to their painters and has to run before such pictures are wanted.
 */
#include "toolkit/officers/likeness.hpp"

#include <fmt/format.h>

#include "art/likeness/likeness.hpp"
#include "art/people/portrait.hpp"
#include "realm/world/faction/codes.hpp"
#include "realm/world/officer/age.hpp"
#include "realm/world/officer/attributes.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/portrait.hpp"
#include "stage/painted_folders.hpp"

namespace {

const std::string courtiers = "images/courtier/", crownedPortraits = "images/role/crowned/";

// Leaves null in the picture, so that the surface passes to the caller and does not end with this
// local object.
cairo_surface_t* handOver(art::Picture picture) { return std::exchange(picture.surface, nullptr); }

const char* peopleOf(Hero hero) {
  const Id culture = hero->CultureID;
  if (culture == cultureCode::heartland) return "han";
  if (culture == cultureCode::nomad) return "steppe";
  const bool isWestern =
      isOneOf(culture, {cultureCode::sogdian, cultureCode::westernRegions, cultureCode::greek, cultureCode::roman});
  // Every culture not named above counts as "south".
  return isWestern ? "west" : "south";
}

std::string describe(Hero hero) {
  // Gives for example "12 female 30 lady han". A woman is a lady even if she is martial, and since
  // the age is included, the line changes with the years.
  return fmt::format("{} {} {} {} {}", hero->ID.text(), isFemale(hero) ? "female" : "male", getHeroAge(hero),
                     isFemale(hero)    ? "lady"
                     : isMartial(hero) ? "general"
                                       : "minister",
                     peopleOf(hero));
}

cairo_surface_t* paintCrowned(const std::string& name, stage::Size) {
  // The folder already says that he is crowned, so the mark is added here and is not part of the
  // name.
  const art::people::Person sitter = art::likeness::sitterFrom(name + art::likeness::kCrowned);
  return handOver(art::people::paint(sitter));
}

cairo_surface_t* paintCourtier(const std::string& name, stage::Size room) {
  // In "bow/left/x" the slashes are at 3 and 8: the stance is the first 3 characters, the side the
  // 4 after the slash, and the rest is the sitter.
  const std::size_t first = name.find('/'), second = name.find('/', first + 1);
  const bool facesLeft = name.substr(first + 1, second - first - 1) == "left";
  // Without a known width the sheet is painted at its natural size.
  const double scale = room.w > 0 ? room.w / art::likeness::kSheet : 1;
  return handOver(art::likeness::courtier(art::likeness::sitterFrom(name.substr(second + 1)), name.substr(0, first),
                                          facesLeft, scale));
}

}  // namespace

void employPainters() {
  stage::paintFolder(courtiers, paintCourtier);
  stage::paintFolder(crownedPortraits, paintCrowned);
}

std::string sitterOf(Hero hero, bool crowned) {
  const std::string portrait = getHeroIcon(hero);
  // An empty name or one with a dot, as in a file name, is taken for the player's own picture.
  const bool isPlayersOwn = portrait.empty() || portrait.find('.') != portrait.npos;
  // Without a slash rfind() gives npos, and npos + 1 is 0, so the whole name is kept.
  const std::string sitter = isPlayersOwn ? describe(hero) : portrait.substr(portrait.rfind('/') + 1);
  return sitter + (hasAged(hero) ? art::likeness::kElder : "") +
         (isPrisoner(hero)              ? art::likeness::kCaptive
          : crowned && wearsCrown(hero) ? art::likeness::kCrowned
                                        : "");
}

std::string getCourtierPicture(const std::string& sitter, const char* stance, bool facesLeft) {
  return fmt::format("{}{}/{}/{}", courtiers, stance, facesLeft ? "left" : "right", sitter);
}
