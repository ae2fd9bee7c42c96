#include "realm/affairs/actions/examination.hpp"

#include "realm/world/common/reports.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/names.hpp"
#include "realm/world/faction/scores.hpp"
#include "store/kinds.hpp"
#include "store/story.hpp"

void ExaminationPlan::fields(Fields& f) {
  using Self = ExaminationPlan;
  F(influence, "influence");
}

std::string whyNoExaminations(Influence faction) {
  constexpr std::size_t leastRegions = 3;
  if (!isKingOrEmperor(faction)) return "须是皇帝或霸王，方可开科取士。";
  if (getInfluenceCity(faction, Look::examinationHall).empty()) return "须先建有射策殿。";
  return getWholeArea(faction).size() < leastRegions ? "须先全据三州。" : "";
}

void refreshInfluenceExamination(Action action) {
  const Influence faction = action.story().influences[action->influence];
  if (!faction) return;
  const bool succeeds = whyNoExaminations(faction).empty();
  if (succeeds) faction.edit().extra.open_examination = 1;
  addMutingInfo(faction, {succeeds ? "【科举】制度筹备已完成。" : "【科举】制度筹备失败。", noteTopic::happenings});
}
