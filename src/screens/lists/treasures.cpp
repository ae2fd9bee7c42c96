#include "screens/lists/treasures.hpp"

#include "realm/world/faction/faction.hpp"
#include "realm/world/item/item.hpp"
#include "screens/commands/people_commands.hpp"
#include "screens/editors/editors.hpp"
#include "screens/map/map.hpp"
#include "screens/officers/hero_details.hpp"
#include "stage/theme.hpp"
#include "stage/window.hpp"
#include "store/story.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/officers/presence.hpp"
#include "toolkit/tables/cells.hpp"
#include "toolkit/tables/item_columns.hpp"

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
