/*
 * Lays officers out as a grid of portrait cards in a scrolling list. Each row works out which
 * officers fall to it, draws their cards, and hands the room under each portrait to the caller's
 * finish, together with the officer's number in the whole list.
 */
#include "screens/council/officer_cards.hpp"

#include "screens/officers/hero_details.hpp"
#include "stage/button.hpp"
#include "toolkit/officers/presence.hpp"

using namespace stage;

void putOfficerCards(stage::List& list, const std::vector<Hero>& heroes, std::size_t perRow, CardFinish finish) {
  constexpr double gap = 16, edge = 12, scrollBar = 20, portraitWidth = 192, portraitHeight = 224;
  // Adding one gap allows for the last card having none after it. A list 1324 wide with six to a
  // row gives (1324 - 20 + 16) / 6 = 220 a step and cards 204 wide, which end at 1304, just short
  // of the scroll bar.
  const double step = (list.w - scrollBar + gap) / static_cast<double>(perRow);
  const double width = step - gap, height = list.rowHeight - gap;
  // The division rounds up: seven heroes at six to a row take two rows. Everything is captured by
  // copy, as rows are drawn on demand; perRow must not be zero.
  list.refill(static_cast<int>((heroes.size() + perRow - 1) / perRow), [=](Node& row, int line) {
    const std::size_t first = static_cast<std::size_t>(line) * perRow;
    for (std::size_t number = first; number < std::min(heroes.size(), first + perRow); ++number) {
      const Box place{static_cast<double>(number - first) * step, 0, width, height};
      Put(row).skin(place, "card");
      const Put card(Put(row).button(place, "quiet", "", [heroes, number] { openHeroDetails(heroes, number); }));
      const Box frame{(width - portraitWidth) / 2, edge, portraitWidth, portraitHeight};
      card.skin(frame, "sitter");
      putPortrait(card.on.add(std::make_shared<Holder>(frame.w, frame.h), frame.x, frame.y), heroes[number], true);
      card.skin(frame, "frame");
      const double top = edge + portraitHeight;
      finish(card, {edge, top, width - 2 * edge, height - top - edge}, number);
    }
  });
}
