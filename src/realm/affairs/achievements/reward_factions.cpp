#include "base/calendar.hpp"
#include "realm/affairs/achievements/reward_rules.hpp"
#include "realm/affairs/diplomacy/submission.hpp"
#include "realm/affairs/dynasty/state_name.hpp"
#include "realm/world/common/ledgers.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/relations.hpp"
#include "realm/world/item/item.hpp"
#include "store/story.hpp"

namespace {

using Keys = RewardKeys<Influence>;

// Takes a list of factions; those that have ended, and the faction itself, are passed over.
void towardsOthers(Keys& keys, std::string key, std::string label, void (*act)(Influence faction, Influence other)) {
  keys.each(key, {label, [](const StoryInfo& story, Id id) { return story.influences[id]->InfluenceName; }},
            [=](Influence faction, Id id) {
              if (const Influence other = faction.story().influences[id]; other && other != faction)
                act(faction, other);
            });
}

void unearth(Influence faction, Id id) {
  const Item item = faction.story().items[id];
  if (item->DiscoverType == 1) discoverItem(item, faction);
}

void addEffects(Keys& keys) {
  keys.each("influence_name", {"国号改为", asWritten},
            [](Influence faction, Id name) { setStateName(faction, name.text()); });
  keys.each("flag_name", {}, [](Influence faction, Id name) { faction.edit().FlagName = name.text(); });
  keys.add("money_add", "金钱",
           [](Influence faction, double money) { settleMoney(faction, moneyAccount::event, money); });
  keys.add("food_add", "粮食", [](Influence faction, double food) { settleFood(faction, foodAccount::event, food); });
  keys.each("reign_title", {"改元", asWritten},
            [](Influence faction, Id title) { faction.edit().ReignTitle = title.text(); });
  towardsOthers(keys, "attached", "收服", [](Influence faction, Influence other) { setAttached(other, faction); });
  towardsOthers(keys, "surrender", "纳降", [](Influence faction, Influence other) {
    setSurrender(other, faction, getSeatOrAnyCity(faction)->ID);
  });
  towardsOthers(keys, "hostile", "结怨于",
                [](Influence faction, Influence other) { declareEnmity(other, faction->ID); });
  towardsOthers(keys, "alliance", "结盟于", [](Influence faction, Influence other) {
    setInfluenceLeague(other, faction->ID, 100, Tie::league, 3 * roundsPerYear);
  });
  keys.each("get_item", {"得", [](const StoryInfo& story, Id id) { return story.items[id]->Name; }}, unearth);
}

}  // namespace

const RewardKeys<Influence>& factionRewardKeys() {
  static const Keys all = [] {
    Keys keys;
    keys.test("influence_id", isFactionListed);
    keys.oneOf("level_id", [](Influence faction) { return faction->StyleID; });
    keys.oneOf("culture_id", [](Influence faction) { return faction->CultureID; });
    addEffects(keys);
    return keys;
  }();
  return all;
}
