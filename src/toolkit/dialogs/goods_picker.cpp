#include "toolkit/dialogs/goods_picker.hpp"

#include "base/list_text.hpp"
#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "realm/world/goods/speciality.hpp"
#include "stage/node.hpp"
#include "store/story.hpp"
#include "toolkit/tables/cells.hpp"
#include "toolkit/tables/table_window.hpp"

namespace {

TableCell recipeCell(const StoryInfo& story, Speciality good) {
  const auto partText = [](const auto& part) { return part.first.text() + numberText(part.second); };
  return wordCell(listText(getSpecialityResource(story, good), partText));
}

TableOf<Id> tableOfGoods(const StoryInfo& story, std::string label, std::vector<Id> goods) {
  const auto kindOf = [&story](Id good) { return getSpeciality(story, good); };
  const auto name = [kindOf](Id good) { return TableCell{.text = good.text(), .picture = kindOf(good)->IconPath}; };
  const auto recipe = [&story, kindOf](Id good) { return recipeCell(story, kindOf(good)); };
  return {.label = std::move(label),
          .rows = [goods] { return goods; },
          .columns = {nameColumn<Id>("物产", 280, name), wordColumn<Id>("每件用料", 560, recipe),
                      figureColumn<Id>("每件产值", 200, [kindOf](Id good) { return kindOf(good)->Capacity; }),
                      figureColumn<Id>("买价", 170, [kindOf](Id good) { return kindOf(good)->Buy; }),
                      figureColumn<Id>("卖价", 170, [kindOf](Id good) { return kindOf(good)->Sell; })},
          .counted = "种",
          .empty = "暂无可选的物产",
          .openLabel = "选定"};
}

}  // namespace

void pickGood(GoodsChoice choice, std::function<void(Id good)> picked) {
  const auto window = std::make_shared<std::weak_ptr<stage::Node>>();
  const auto answer = [window, picked](Id good) {
    const auto call = picked;  // closing the window ends this function's own copy
    if (const auto open = window->lock()) open->remove();
    call(good);
  };
  const auto& styles = choice.story.reference.city_speciality_style;
  const auto ofStyle = [&](Id style) {
    return filtered(choice.goods, [&](Id good) { return getSpeciality(choice.story, good)->StyleID == style; });
  };
  if (choice.styles.empty())
    for (const auto& style : styles)
      if (!ofStyle(style.ID).empty()) choice.styles.push_back(style.ID);

  TableWindow table{.title = choice.title, .rowHeight = roomyRow};
  for (Id style : choice.styles) {
    TableOf<Id> tab = tableOfGoods(choice.story, styles[style].Name, ofStyle(style));
    tab.open = answer;
    if (choice.mayClear)
      tab.actions = {{.label = "清除", .run = [answer](const auto&) { answer({}); }, .needsRow = false}};
    table.tabs.emplace_back(tab);
  }
  *window = openTable(std::move(table));
}
