#include <cmath>

#include "realm/editing/scenario_records.hpp"
#include "realm/item/item.hpp"
#include "screens/dialogs/list_picker.hpp"
#include "screens/dialogs/text_entry.hpp"
#include "screens/editors/record_editors.hpp"
#include "screens/editors/scenario_lists.hpp"
#include "screens/editors/scenario_parts.hpp"
#include "screens/lists/cells.hpp"
#include "screens/lists/treasures.hpp"
#include "store/custom_lists.hpp"

namespace {

using Items = std::vector<Item>;

constexpr std::size_t longestName = 8;

std::vector<Column<Item>> columns() {
  const auto bonus = [](const char* label, decltype(ItemRow::Honor) ItemRow::*member) {
    return figureColumn<Item>(label, 120, [member](Item item) { return countCell((*item).*member); });
  };
  const auto months = [](Item item) {
    const double count = std::ceil(item->Round / double(roundsPerMonth));
    return TableCell{figureText(count) + "月", count};
  };
  return {itemColumn::name(),
          itemColumn::kind(),
          bonus("统帅", &ItemRow::Control),
          bonus("武艺", &ItemRow::Power),
          bonus("智谋", &ItemRow::Intelligence),
          bonus("学识", &ItemRow::Knowledge),
          figureColumn<Item>("寿命", 130, months),
          bonus("忠诚", &ItemRow::Honor),
          bonus("带兵", &ItemRow::ArmyCount),
          wordColumn<Item>("技能", 260, [](Item item) { return wordCell(join(getSkillName(item), ",")); })};
}

void askName(const std::string& now, std::function<void(const std::string&)> named) {
  askForText({.title = "请输入宝物名称", .text = now, .longest = longestName}, [named](const std::string& name) {
    if (name.empty()) tellPlain("宝物名称不能为空。");
    else named(withoutMarkup(name));
  });
}

void edit(Item item) { openItemExchange(item, keepingMarkers(item.story(), {})); }

void askPicture(StoryInfo& story, const ItemRow& row) {
  const std::vector<ItemIconRow> icons = getItemIconList().rows;
  const auto store = [&story, row](const std::string& picture) {
    const Item item = addItem(story, row);
    item.edit().IconPath = picture;
    edit(item);
  };
  if (icons.empty()) return store("");
  ListEntries entries;
  for (const ItemIconRow& icon : icons)
    entries.push_back({.name = icon.Name, .order = double(entries.size()), .emblem = {.picture = icon.IconPath}});
  pickOne("选择宝物图样", entries, [store](const ListEntry& entry) { store(entry.emblem.picture); });
}

void create(StoryInfo& story) {
  askName("", [&story](const std::string& name) {
    ListEntries kinds;
    for (const auto& kind : story.reference.item_style)
      kinds.push_back({.name = kind.Name, .order = double(kinds.size()), .id = kind.ID});
    pickOne("选择宝物类别", kinds, [&story, name](const ListEntry& kind) {
      ItemRow row;
      row.Name = name;
      row.StyleID = kind.id;
      row.isShow = 1;
      askPicture(story, row);
    });
  });
}

void renameItem(const Items& chosen) {
  const Item item = chosen.front();
  askName(item->Name, [item](const std::string& name) { item.edit().Name = name; });
}

void askToDelete(Item item, const Refresh& changed) {
  askPlain("即将删除宝物【" + item->Name + "】，删除后不可恢复，是否执行？", [item, changed] {
    tellPlain("已删除宝物【" + item->Name + "】。");
    deleteScenarioItem(item);
    if (changed) changed();
  });
}

}  // namespace

void openScenarioItems(StoryInfo& story, Refresh changed) {
  const TableOf<Item> table{
      .rows = [&story] { return getScenarioItems(story); },
      .columns = columns(),
      .counted = "件",
      .empty = "剧本中还没有宝物",
      .open = edit,
      .openLabel = "编辑",
      .actions = {{.label = "新建", .run = [&story](const Items&) { create(story); }, .needsRow = false},
                  {.label = "改名", .run = renameItem},
                  {.label = "删除", .run = [changed](const Items& chosen) { askToDelete(chosen.front(), changed); }}}};
  openTable({.title = "剧本宝物", .tabs = {table}, .rowHeight = roomyRow});
}
