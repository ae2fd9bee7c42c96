#include "screens/armies/army_ranks.hpp"

#include "base/lists.hpp"
#include "realm/world/army/troops.hpp"
#include "screens/armies/officer_card.hpp"
#include "screens/officers/hero_details.hpp"
#include "store/story.hpp"
#include "toolkit/tables/cells.hpp"
#include "toolkit/tables/table_view.hpp"

using namespace stage;

namespace {

TableOf<int> unitTable(Army army) {
  static constexpr const char* names[] = {"主将亲兵", "副将亲兵", "主力", "参军亲兵", "别部"};
  static constexpr int shownOrder[] = {armySlot::main, armySlot::leader, armySlot::lieutenant, armySlot::counsellor,
                                       armySlot::spare};
  const auto isManned = [army](int slot) { return army->ArmyCount[slot] + army->HurtSoldier[slot] > 0; };
  const auto troops = [army](int slot) {
    return TableCell{.text = getSlotStyle(army, slot).Style, .picture = getSlotStyle(army, slot).IconPath};
  };
  return {.rows = [isManned] { return filtered(shownOrder, isManned); },
          .columns = {nameColumn<int>("兵种", 280, troops),
                      wordColumn<int>("所属", 180, [](int slot) { return names[slot]; }),
                      countColumn<int>("兵力", 160, [army](int slot) -> double { return army->ArmyCount[slot]; }),
                      countColumn<int>("伤兵", 140, [army](int slot) -> double { return army->HurtSoldier[slot]; })},
          .empty = "没有士兵"};
}

}  // namespace

void RanksWindow::putRanks(Army army) {
  const std::vector<Hero> officers = army.officers();
  for (const auto& [post, holder] : officerCards) {
    const Hero hero = getHolder(army, post);
    const auto browse = [officers, hero] {
      openHeroDetails(officers, std::ranges::find(officers, hero) - officers.begin());
    };
    show(holder, bool(army));
    putOfficerCard(piece<Holder>(holder), post, hero, "空缺", hero ? browse : std::function<void()>());
  }
  show("units", bool(army));
  tableIn(piece<Holder>("units"), {.rowHeight = 50, .hasFoot = false}).show(unitTable(army));
}
