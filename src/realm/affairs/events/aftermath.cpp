#include "realm/affairs/events/aftermath.hpp"

#include "realm/affairs/life/allegiance.hpp"
#include "realm/affairs/life/death.hpp"
#include "realm/world/common/ledgers.hpp"
#include "realm/world/item/equipment.hpp"
#include "realm/world/item/item.hpp"
#include "realm/world/officer/health.hpp"
#include "store/kinds.hpp"
#include "store/story.hpp"

namespace {

struct Aftermath : Extra {
  Map<Id> hero_status;
  std::vector<Id> dead_id;  // whom the faction puts to death
  std::string movie, image, content, music;
  Id influence_leader, influence_lv, get_item;
  std::string influence_name, flag_name;
  double get_money = 0, get_food = 0;
  static void fields(Fields& f) {
    using Self = Aftermath;
    F(hero_status), F(dead_id), F(movie), F(image), F(content), F(music), F(influence_leader), F(influence_lv),
        F(get_item), F(influence_name), F(flag_name), F(get_money), F(get_food);
  }
};

struct Outcomes : Extra {
  Aftermath win, lose;
  static void fields(Fields& f) {
    using Self = Outcomes;
    F(win), F(lose);
  }
};

void reshape(Influence faction, const Aftermath& prize) {
  if (const Hero heir = faction.story().heroes[prize.influence_leader]) {
    if (faction.Leader()) setInfluence(faction.Leader(), HeroIdentity::official);
    faction.edit().LeaderID = heir->ID;
    setInfluence(heir, HeroIdentity::ruler, faction->ID);
  }
  if (prize.influence_lv) faction.edit().StyleID = prize.influence_lv;
  if (!prize.influence_name.empty()) faction.edit().InfluenceName = prize.influence_name;
  if (!prize.flag_name.empty()) faction.edit().FlagName = prize.flag_name;
}

void enrich(Influence faction, const Aftermath& prize, const std::string& occasion) {
  if (const Item item = faction.story().items[prize.get_item]; item && item->InfluenceID != faction->ID) {
    if (const Hero holder = item.holder()) removeItem(holder, item);
    discoverItem(item, faction);
    item.edit().CityID = Id();
    item.edit().PositionX = 0;
    item.edit().PositionY = 0;
  }
  if (prize.get_money != 0) settleMoney(faction, moneyAccount::event, prize.get_money, {.name = occasion});
  if (prize.get_food != 0) settleFood(faction, foodAccount::event, prize.get_food, {.name = occasion});
}

}  // namespace

std::optional<news::Event> bringAbout(Influence faction, Id event, bool isWon, bool moving) {
  StoryInfo& story = faction.story();
  const InfluenceEventRow& row = story.reference.influence_event[event];
  const auto outcomes = decode<Outcomes>(row.Content);
  const Aftermath& outcome = isWon ? outcomes.win : outcomes.lose;
  reshape(faction, outcome);
  for (const auto& [id, status] : outcome.hero_status)
    if (story.heroes[id]) setHeroStatus(story.heroes[id], status);
  for (Id id : outcome.dead_id) bePutToDeath(story.heroes[id], faction->ID);
  enrich(faction, outcome, row.Event);
  if (outcome.content.empty()) return {};
  return news::Event{.title = row.Event,
                     .content = outcome.content,
                     .image = moving ? outcome.movie : outcome.image,
                     .sound = outcome.music};
}
