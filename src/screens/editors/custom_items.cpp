#include "base/clock.hpp"
#include "realm/game/editing/scenario_records.hpp"
#include "screens/editors/editors.hpp"
#include "screens/editors/scenario_parts.hpp"
#include "store/custom_lists.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/tables/item_columns.hpp"

namespace {

using OwnItem = Own<CustomItemRow>;
using OwnItems = std::vector<OwnItem>;

OwnItems readOwn(StoryInfo& story) {
  OwnItems items;
  for (const CustomItemRow& row : NewItemInfo().list().rows) items.emplace_back(row)->story = &story;
  return items;
}

void edit(StoryInfo& story, const CustomItemRow& listed, std::string (*keep)(const CustomItemRow&)) {
  const auto row = std::make_shared<CustomItemRow>(listed);
  row->story = &story;
  row->ID = {};  // a treasure of the scenario may bear it, and an officer carry that one
  openItemExchange(Item(row.get()), keepingMarkers(story, [row, id = listed.ID, keep] {
                     row->ID = id;
                     tellIfFailed(keep(*row));
                   }));
}

void create(StoryInfo& story) {
  askNewItem(story, [&story](const ItemRow& made) {
    CustomItemRow row;
    static_cast<ItemRow&>(row) = made;
    row.ID = Id("UT" + getFileName2RandomTime().substr(2) + std::to_string(global().random.whole(10, 99)));
    edit(story, row, [](const CustomItemRow& kept) { return NewItemInfo().add(kept); });
  });
}

void addToScenario(StoryInfo& story, const CustomItemRow& row) {
  const bool isAdded = bool(addScenarioItem(story, row));
  alert("宝物【" + row.Name + (isAdded ? "】已加入剧本，藏于某座城中。" : "】已在剧本之中。"));
}

void askToDelete(const OwnItem& row) {
  confirm("即将删除宝物【" + row->Name + "】，删除后不可恢复，是否执行？",
          [row] { tellIfFailed(NewItemInfo().remove(row->ID)); });
}

}  // namespace

void tellIfFailed(const std::string& fault) {
  if (!fault.empty()) alert(fault);
}

TableTab ownItemsTab(StoryInfo& story) {
  const auto recordOf = [](const OwnItem& row) { return Item(row.get()); };
  TableOf<OwnItem> table{
      .label = "自建宝物",
      .rows = [&story] { return readOwn(story); },
      .columns = {itemColumn::name().of<OwnItem>(recordOf), itemColumn::kind().of<OwnItem>(recordOf)},
      .counted = "件",
      .empty = "还没有自建宝物",
      .hint = "新建的宝物可以加入任何剧本",
      .open =
          [&story](const OwnItem& row) {
            edit(story, *row, [](const CustomItemRow& kept) { return NewItemInfo().edit(kept); });
          },
      .openLabel = "编辑",
      .actions = {{.label = "新建",
                   .run = [&story](const OwnItems&) { create(story); },
                   .sign = "add",
                   .needsRow = false,
                   .isMain = true},
                  {.label = "加入剧本",
                   .run = [&story](const OwnItems& chosen) { addToScenario(story, *chosen.front()); }},
                  {.label = "删除", .run = [](const OwnItems& chosen) { askToDelete(chosen.front()); }}}};
  for (const Column<Item>& column : gainColumns()) table.columns.push_back(column.of<OwnItem>(recordOf));
  return table;
}
