// Stand-ins: whoever writes one of these windows takes its line out.
#include "screens/to_come.hpp"

#include "screens/global/messages.hpp"
#include "screens/news/proposal.hpp"
#include "screens/news/ranking.hpp"

void openProposal(Influence, std::string content, std::function<void(bool)> answered) {
  confirm(
      std::move(content), [answered] { answered(true); }, [answered] { answered(false); });
}
void openRanking(const StoryInfo&, std::vector<news::ChartRow>, std::function<void()> closed) {
  notYet("官员排行", "本季官员已有评定。", std::move(closed));
}
