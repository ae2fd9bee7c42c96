#include "realm/affairs/dynasty/state_name.hpp"

#include "base/lists.hpp"
#include "base/text.hpp"
#include "realm/affairs/achievements/terms.hpp"
#include "realm/world/common/achievements.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/scores.hpp"
#include "store/story.hpp"

namespace {

// What the deeds of his campaign would have him call it.
std::vector<std::string> getNamesOfCampaign(const StoryInfo& story) {
  std::vector<std::string> names;
  const auto read = [&names](JsonIn reward) {
    const auto rules = findKey(reward, "influence");
    for (JsonIn rule : rules ? elementsOf(*rules) : std::vector<JsonIn>())
      if (const auto effect = findKey(rule, "effect"))
        if (const auto name = findKey(*effect, "influence_name")) addOnce(names, std::string(name->asText()));
  };
  for (const StoryAchievementRow* achievement : getStoryAchievements(story))
    for (const StoryTier& tier : achievement->content) readJson(tier.reward.text, read);
  return names;
}

}  // namespace

StateNames getStateNames(Influence faction) {
  const Reference& reference = faction.story().reference;
  const auto offer = [](std::vector<std::string>& offered, const std::string& list) {
    for (const std::string& name : split(list))
      if (!name.empty()) addOnce(offered, name);
  };
  StateNames names;
  if (isInfluence2Player(faction)) names.states = getNamesOfCampaign(faction.story());
  for (Id province : getWholeArea(faction)) {
    offer(names.provinces, reference.area[province].Area);
    offer(names.states, reference.area[province].Reigning);
  }
  offer(names.styles, reference.influence_style[faction->StyleID].NameStyle);
  return names;
}

bool setStateName(Influence faction, const std::string& name) {
  if (name.empty()) return false;
  if (faction->ReignTitle == faction->InfluenceName) faction.edit().ReignTitle = name;
  faction.edit().InfluenceName = name;
  faction.edit().FlagName = firstCharacters(name, 1);
  return true;
}
