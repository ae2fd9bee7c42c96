// Stand-ins: whoever writes one of these windows takes its line out.
#include "screens/to_come.hpp"

#include "realm/actions/journeys.hpp"
#include "screens/diplomacy/audiences.hpp"
#include "screens/diplomacy/diplomacy.hpp"
#include "store/story.hpp"

void openEnvoyMission(StoryInfo& story, const news::EnvoyMission& mission, std::function<void()> closed) {
  const Hero envoy = story.heroes[mission.hero];
  recallTraveller(envoy, mission.city);
  const std::string& host = story.influences[mission.target_influence]->InfluenceName;
  notYet("出使", fmt::format("主公，{}奉命出使{}，现已返回。", envoy.FullName(), host), std::move(closed));
}
void openStateName(Influence, std::function<void()> closed) { notYet("国号", "主公已可自立国号。", std::move(closed)); }
void openEmperorship(Influence, std::function<void()> closed) { notYet("称帝", "群臣上表劝进。", std::move(closed)); }
void openSetInfluenceLeague(City, Refresh) { notYet("结盟"); }
void openInfluenceFriendly(City, Refresh) { notYet("修好"); }
void openSendMessenger2Influence(City, Refresh) { notYet("遣使"); }
void openInfluenceMarry(City, Refresh) { notYet("联姻"); }
void openInfluenceAttached(City, Refresh) { notYet("归附"); }
void openInfluenceFight(City, Refresh) { notYet("会盟讨伐"); }
void openInfluenceSurrender(City, Refresh) { notYet("劝降"); }
void openNewInfluenceAttached(City, Refresh) { notYet("赐地封侯"); }
