#pragma once
// The lists of the scenario editor. Every change goes into the story at once; `changed` is called after each one that
// the factions' rows can show.
#include <functional>
#include <string>
#include <vector>

#include "screens/editors/refresh.hpp"
#include "store/records.hpp"

// Changes no record. `answer` gets the chosen on 确定, who may be none, and is not called on cancelling.
void openScenarioHeroPicker(std::string title, std::vector<Hero> offered, std::vector<Hero> chosen, bool several,
                            std::function<void(const std::vector<Hero>&)> answer);

void openScenarioHeroes(StoryInfo& story, Refresh changed = {});
void openScenarioFamilies(StoryInfo& story, Refresh changed = {});
void openScenarioItems(StoryInfo& story, Refresh changed = {});
