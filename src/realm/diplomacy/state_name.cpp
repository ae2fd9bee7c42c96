#include "realm/diplomacy/state_name.hpp"

#include "base/lists.hpp"
#include "base/text.hpp"
#include "realm/faction/scores.hpp"
#include "store/story.hpp"

StateNames getStateNames(Influence faction) {
  const Reference& reference = faction.story().reference;
  const auto offer = [](std::vector<std::string>& offered, const std::string& list) {
    for (const std::string& name : split(list))
      if (!name.empty()) addOnce(offered, name);
  };
  StateNames names;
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
