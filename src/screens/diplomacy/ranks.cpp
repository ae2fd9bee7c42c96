#include "screens/diplomacy/ranks.hpp"

#include "base/number_text.hpp"
#include "realm/affairs/dynasty/promotion.hpp"
#include "realm/world/faction/names.hpp"
#include "stage/theme.hpp"
#include "store/story.hpp"
#include "toolkit/tables/cells.hpp"

namespace {

constexpr int helpOnRanks = 194;

TableCell progressCell(const RankDemand& demand) {
  return {.text = figureText(demand.has), .key = demand.has, .share = std::min(1., demand.has / demand.needs)};
}

TableCell verdictCell(const RankDemand& demand) {
  if (demand.isMet()) return {.text = "已足", .colour = stage::theme::friendly, .sign = "done"};
  return {.text = "尚差 " + figureText(demand.needs - demand.has), .colour = stage::theme::warning, .sign = "warning"};
}

std::string describeStep(Influence faction) {
  const int level = getInfluenceLevel(faction->StyleID);
  if (level <= 1) return getInfluenceStyleName(faction);
  const std::string next = getRankName(faction, getInfluenceLevelID(level - 1));
  const double fee = getPromotionFee(faction);
  return getInfluenceStyleName(faction) + " → " + next + " · 每季一评" +
         (fee > 0 ? " · 典礼" + doNumber(fee, "两") : "");
}

}  // namespace

void openRankDemands(Influence faction) {
  const TableOf<RankDemand> table{.rows = [faction] { return getRankDemands(faction); },
                                  .columns = {nameColumn<RankDemand>("条件", 320, &RankDemand::what),
                                              figureColumn<RankDemand>("现有", 200, progressCell),
                                              figureColumn<RankDemand>("所需", 180, &RankDemand::needs),
                                              wordColumn<RankDemand>("", 280, verdictCell)},
                                  .counted = "项",
                                  .empty = "位极至尊，无可再进"};
  openTable({.title = "晋爵",
             .tabs = {table},
             .note = describeStep(faction),
             .narrow = true,
             .help = helpOnRanks,
             .rowHeight = roomyRow});
}
