#include "realm/actions/examination.hpp"

#include "realm/common/reports.hpp"
#include "realm/faction/faction.hpp"
#include "realm/faction/names.hpp"
#include "realm/faction/scores.hpp"
#include "store/story.hpp"

namespace {

constexpr std::size_t leastRegions = 3;

bool mayHoldExaminations(Influence faction) {
  return isKingOrEmperor(faction) && !getInfluenceCity(faction, Look::examinationHall).empty() &&
         getWholeArea(faction).size() >= leastRegions;
}

}  // namespace

void refreshInfluenceExamination(Action action) {
  const Influence faction = action.story().influences[action->influence];
  if (!faction) return;
  const bool succeeds = mayHoldExaminations(faction);
  if (succeeds) faction.edit().extra.open_examination = 1;
  addMutingInfo(faction, {succeeds ? "【科举】制度筹备已完成。" : "【科举】制度筹备失败。", noteTopic::happenings});
}
