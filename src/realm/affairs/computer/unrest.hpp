#pragma once
#include <string>
#include <vector>

#include "base/calendar.hpp"
#include "store/records.hpp"

// Great realms break from within: what makes an ambitious man think of one of his own. His lord can see each, and mend it.
enum class Grievance { weakRuler, hunger, invasion, slighted };
std::string nameOf(Grievance grievance);

struct Pretender {
  Hero hero;  // none: nobody in the faction thinks of it
  std::vector<Grievance> grievances;
  double chance = 0;  // that he begins to plot in the next season
};
// The ambitious stranger to his lord who has most merit.
Pretender getPretender(Influence faction);

// No plot begins before the fourth round of a season, nor after it.
inline bool isTimeBeforePlots(Date date) { return date.roundOfSeason() <= 3; }
// Every season he may begin to stir up the others: the likelier, the larger the realm and the more he has to say.
void refreshUnrest(Influence faction);
