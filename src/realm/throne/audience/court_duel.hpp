#pragma once
// Duels before the emperor: the rows of influence_event that are set in his hall.
#include <optional>

#include "realm/affairs/duels/series.hpp"
#include "store/news.hpp"

struct CourtDuel {
  Id event;
  std::string announcement;
  DuelSeries series;
};

// The first that is due in this city and finds fighters on both sides. Its strangers enter the game.
std::optional<CourtDuel> beginCourtDuel(City city);
// The faction never meets that event again. Gives what is shown of the outcome, if the row says anything.
std::optional<news::Event> settleCourtDuel(Influence faction, Id event, const DuelSeries& fought, bool moving);
