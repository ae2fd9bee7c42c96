#pragma once
#include <functional>
#include <string>
#include <vector>

class StoryInfo;
struct OfficerFate;

// Who was taken, who went over and who fled in those of the last turn's fights that are chosen: a rich text for each.
std::vector<std::string> describeFates(const StoryInfo& story, const std::function<bool(const OfficerFate&)>& isChosen);
