#include "screens/lists/treasures.hpp"

#include <fmt/format.h>

#include "base/text.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/item/item.hpp"
#include "screens/commands/people_commands.hpp"
#include "screens/editors/editors.hpp"
#include "screens/global/global.hpp"
#include "screens/lists/cells.hpp"
#include "screens/map/map.hpp"
#include "screens/officers/hero_details.hpp"
#include "screens/officers/presence.hpp"
#include "stage/theme.hpp"
#include "stage/window.hpp"
#include "store/story.hpp"

namespace {

Influence ownerOf(Item item) { return item.story().influences[item->InfluenceID]; }

class ShowItemWin : public stage::Window {
 public:
  explicit ShowItemWin(Item item) : Window({.layout = "lists/showitem", .place = small}), item_(item) {}

 private:
  void fill() override {
    const Hero holder = item_.holder();
    picture("icon", item_->IconPath);
    texts({{"title", item_->Name},
           {"kind", getStyle(item_)},
           {"gains", getGainsText(item_)},
           {"story", item_->Introduction},
           {"owner", ownerOf(item_) ? ownerOf(item_)->InfluenceName : "无主"},
           {"holder", holder ? holder.FullName() : "无人佩戴"}});
    button(
        "show_holder", [holder] { openHeroDetails({holder}); }, bool(holder));
    button("edit", [this] { openItemExchange(item_, whileOpen([this] { refill(); })); });
    button("confirm", [this] { close(); });
  }

  Item item_;
};

}  // namespace

std::string getGainsText(Item item, std::size_t most) {
  std::vector<std::string> gains;
  const auto add = [&gains](std::string_view what, double amount) {
    if (amount != 0) gains.push_back(fmt::format("{}{:+}", what, amount));
  };
  const double attributes[] = {item->Control, item->Power, item->Intelligence, item->Knowledge};
  for (Attribute attribute : allAttributes)
    add(heroColumn::attribute(attribute).head.label, attributes[indexOf(attribute)]);
  add("忠诚", item->Honor);
  add("带兵", item->ArmyCount);
  add("寿命", roundTo(item->Round / roundsPerYear, 1));
  // Some books teach twenty skills, which only the treasure's own window has room for.
  constexpr std::size_t fewSkills = 2;
  const std::vector<std::string> skills = getSkillName(item);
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

void openShowItem(Item item) { stage::open<ShowItemWin>(global().winContainer, item); }

void openInfluenceItem(Realm realm) {
  using Items = std::vector<Item>;
  const auto holder = [](Item item) {
    return item.holder() ? heroCell(item.holder()) : TableCell{"府库闲置", std::string(), stage::theme::muted};
  };
  const auto rows = [realm] {
    return realm.faction ? getInfluenceItem(realm.faction)
                         : realm.story.items.where([](Item item) { return bool(ownerOf(item)); });
  };
  TableOf<Item> table{.rows = rows,
                      .columns = {itemColumn::name(), itemColumn::kind(), itemColumn::effect(),
                                  wordColumn<Item>("佩戴者", 240, holder)},
                      .sorted = 1,
                      .counted = "件",
                      .empty = "尚未得到宝物",
                      .open = openShowItem,
                      .actions = {{.label = "所在",
                                   .run = [](const Items& chosen) { showOnMap(chosen.front().holder()); },
                                   .sign = "place",
                                   .key = "M",
                                   .allows = [](Item item) { return isToBeFound(item.holder()); }}}};
  if (const auto game = playedGame(realm.faction)) {
    const auto isWorn = [](Item item) { return bool(item.holder()); };
    const auto recall = [game = *game](const Items& chosen) { openRecallOf(chosen.front(), game); };
    const auto reward = [game = *game](const Items& chosen) { openRewardWith(chosen.front(), game); };
    table.actions.push_back({.label = "收回", .run = recall, .allows = isWorn});
    table.actions.push_back({.label = "赏赐", .run = reward, .allows = std::not_fn(isWorn)});
  }
  if (!realm.faction)
    table.columns.push_back(wordColumn<Item>("势力", 200, [](Item item) { return factionCell(ownerOf(item)); }));
  openTable({.title = "宝物", .tabs = {table}, .note = ownerNote(realm), .rowHeight = roomyRow});
}
