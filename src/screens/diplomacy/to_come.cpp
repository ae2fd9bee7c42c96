// Stand-ins: whoever writes one of these windows takes its line out.
#include "screens/to_come.hpp"

#include "realm/actions/journeys.hpp"
#include "screens/diplomacy/audiences.hpp"
#include "store/story.hpp"

void openEnvoyMission(StoryInfo& story, const news::EnvoyMission& mission, std::function<void()> closed) {
  const Hero envoy = story.heroes[mission.hero];
  recallTraveller(envoy, mission.city);
  const std::string& host = story.influences[mission.target_influence]->InfluenceName;
  notYet("出使", fmt::format("主公，{}奉命出使{}，现已返回。", envoy.FullName(), host), std::move(closed));
}
void openStateName(Influence, std::function<void()> closed) { notYet("国号", "主公已可自立国号。", std::move(closed)); }
void openEmperorship(Influence, std::function<void()> closed) { notYet("称帝", "群臣上表劝进。", std::move(closed)); }
