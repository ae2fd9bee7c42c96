/*
 * Seats two speakers at the foot of a hall and lines up a court before the throne. seat()
 * remembers who sits on each side; say() takes the name from there and has light() dim the other
 * portrait, so a speaker is seated before he speaks. The free functions above the class give the
 * places in the hall.
 */
#include "toolkit/halls/parley.hpp"

#include "base/lists.hpp"
#include "base/text.hpp"
#include "realm/world/faction/codes.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/officials.hpp"
#include "stage/rich.hpp"
#include "stage/theme.hpp"
#include "toolkit/officers/presence.hpp"

using namespace stage;

namespace {

const std::string sides[] = {"foot.left", "foot.right"};

}  // namespace

bool hasThrone(Influence faction) {
  // Any other culture passes at once; in the heartland the rank number may not exceed that of a
  // prince.
  return faction->CultureID != cultureCode::heartland || faction->StyleID.number() <= factionRank::prince.number();
}

HallSpot seatOfLord(Influence faction, bool onThrone) {
  constexpr HallSpot throne{1024, 438, 226, true}, couch{1024, 524, 226, true}, rug{1024, 612, 220, true};
  // For nomads `onThrone` makes no difference.
  if (faction->CultureID == cultureCode::nomad) return rug;
  return onThrone ? throne : couch;
}

HallSpot courtMat(std::size_t place) {
  constexpr double middle = HallScene::paintedWidth / 2, first = 452, next = 116, floor = 640, height = 190;
  // Even places lie left, odd ones right and face left: 0 and 1 stand at x 572 and 1476, 2 and 3
  // at 456 and 1592.
  const bool isRight = place % 2 == 1;
  const double aside = first + next * static_cast<double>(place / 2);
  return {middle + (isRight ? aside : -aside), floor, height, isRight};
}

void ParleyWindow::seat(Side side, Hero hero) {
  show(sides[side], bool(hero));
  // The same officer is not drawn again. An emptied side forgets its officer, so he is drawn anew
  // when he returns.
  if (std::exchange(seated_[side], hero) == hero || !hero) return;
  putPortrait(piece<Holder>(sides[side] + ".portrait"), hero);
  text(sides[side] + ".name", hero.FullName());
  text(sides[side] + ".flag", isPastKing(hero) ? "帝" : std::string(firstCharacters(hero.influence()->FlagName, 1)));
}

void ParleyWindow::say(Side side, const std::string& words) {
  const Hero speaker = seated_[side];
  const std::string name = speaker ? coloured(speaker.FullName() + "：", theme::gold) + "<br>" : "";
  text("foot.content", words.empty() ? "" : name + words);
  // Empty words clear the line and light both portraits.
  light(words.empty() ? std::nullopt : std::optional(side));
}

void ParleyWindow::light(std::optional<Side> side) {
  constexpr double inShade = .45;
  // With no side given, value_or() yields the side being compared, so both match.
  for (Side one : {left, right}) piece(sides[one] + ".portrait").alpha = side.value_or(one) == one ? 1 : inShade;
}

void ParleyWindow::lineUp(Influence faction, Stance stance, Hero except) {
  constexpr std::size_t mats = 8;
  // Only those with a city in Position can stand here; the leader has his own seat.
  const auto isInLine = [&](Hero hero) { return hero != faction.Leader() && hero != except && hero->Position; };
  const std::vector<Hero> court =
      fittestFirst(filtered(getFreeOfficers(faction), isInLine), [](Hero hero) { return double{hero->Credit}; });
  for (std::size_t place = 0; place < std::min(mats, court.size()); ++place)
    hall().add(court[place], courtMat(place), stance);
}
