// The steps that paint. docs/art.md lists their paths and sizes.
#pragma once
#include "builder/frame/step.hpp"

namespace builder {

void planPortraits(Step&);
void planIcons(Step&);
// Events, duel grounds, pages of the city window, scenarios, the cover with its title.
void planScenes(Step&);
// Views of cities, their buildings, the scrolls beside them.
void planCityViews(Step&);
// The clips of tactics and the digits of losses.
void planTactics(Step&);
void planBadges(Step&);
// art/: the tables of the painters that work while the game runs.
void planPaintersTables(Step&);

}  // namespace builder
