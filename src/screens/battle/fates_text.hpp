#pragma once
#include <functional>
#include <string>

class StoryInfo;
struct OfficerFate;

// Who was taken, went over or fled in those of the last turn's fights that are chosen, as one rich line; or "".
std::string describeFates(const StoryInfo& story, const std::function<bool(const OfficerFate&)>& isChosen);
