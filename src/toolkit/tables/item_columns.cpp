/*
 * Puts what a treasure gives into words and builds the shared treasure columns. getGainsText
 * collects the gains in a fixed order, attributes first and troops last, and then cuts the list.
 * The effect column calls it with a limit of seven; by default there is none.
 */
#include "toolkit/tables/item_columns.hpp"

#include <fmt/format.h>

#include "base/text.hpp"
#include "realm/world/item/item.hpp"
#include "realm/world/officer/attributes.hpp"
#include "stage/theme.hpp"
#include "store/story.hpp"

std::string getGainsText(Item item, std::size_t most) {
  std::vector<std::string> gains;
  // Gains of 0 are left out, and {:+} writes the sign of the others, as in +4.
  const auto add = [&gains](std::string_view what, double amount) {
    if (amount != 0) gains.push_back(fmt::format("{}{:+}", what, amount));
  };
  // Must stand in the order that indexOf gives the attributes, or values land under the wrong
  // names.
  const double attributes[] = {item->Control, item->Power, item->Intelligence, item->Knowledge};
  for (Attribute attribute : allAttributes) add(getAttributeName(attribute), attributes[indexOf(attribute)]);
  add("忠诚", item->Honor);
  add("带兵", item->ArmyCount);
  add("寿命", roundTo(item->Round / roundsPerYear, 1));
  // Some books teach twenty skills, which only the treasure's own window has room for.
  constexpr std::size_t fewSkills = 2;
  const std::vector<std::string> skills = getSkillName(item);
  // With a limit, more than two skills shrink to the first one and their count, and so take one
  // place in the list. everyGain is the greatest size_t, so without a limit they are all named.
  if (skills.size() > fewSkills && most < everyGain)
    gains.push_back(fmt::format("习得{}等{}技", skills.front(), skills.size()));
  else if (!skills.empty()) gains.push_back("习得" + join(skills, "、"));
  if (const auto* troops = item.story().reference.army_style.find(item->extra.army_add))
    gains.push_back("可领" + troops->Style);
  if (gains.size() <= most) return join(gains, "  ");
  gains.resize(most);
  return join(gains, "  ") + " …";
}

namespace itemColumn {

Column<Item> name() {
  return nameColumn<Item>("宝物", 300,
                          [](Item item) { return TableCell{.text = item->Name, .picture = item->IconPath}; });
}

Column<Item> kind() {
  // The second value is the sort key: the column shows the style's name but sorts by its number.
  return wordColumn<Item>("类别", 130, [](Item item) {
    return TableCell{getStyle(item), 1. * item->StyleID.number()};
  });
}

Column<Item> effect() {
  constexpr std::size_t mostGains = 7;
  return wordColumn<Item>("效用", 700, [](Item item) {
    return TableCell{.text = getGainsText(item, mostGains), .colour = stage::theme::friendly};
  });
}

}  // namespace itemColumn
