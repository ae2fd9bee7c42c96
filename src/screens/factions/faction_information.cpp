#include "screens/factions/faction_information.hpp"

#include "base/number_text.hpp"
#include "base/text.hpp"
#include "realm/world/army/codes.hpp"
#include "realm/world/army/troops.hpp"
#include "realm/world/city/importance.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/names.hpp"
#include "realm/world/faction/scores.hpp"
#include "screens/diplomacy/ranks.hpp"
#include "screens/factions/faction_summary.hpp"
#include "screens/factions/officials_catalogue.hpp"
#include "screens/lists/armies.hpp"
#include "screens/lists/cities.hpp"
#include "screens/lists/officers.hpp"
#include "screens/lists/relations.hpp"
#include "screens/map/map.hpp"
#include "screens/officers/hero_details.hpp"
#include "stage/window.hpp"
#include "store/story.hpp"
#include "toolkit/dialogs/description.hpp"
#include "toolkit/dialogs/list_picker.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/officers/presence.hpp"
#include "toolkit/realm_map/territory_view.hpp"
#include "toolkit/tables/cells.hpp"
#include "toolkit/tables/table_view.hpp"

using namespace stage;

namespace {

// The details page through the people in the order in which the picker shows them.
void pickAndBrowse(std::string title, const std::vector<Hero>& heroes, std::string (*nameOf)(Hero)) {
  ListEntries entries;
  for (Hero hero : heroes) {
    const auto place = static_cast<double>(entries.size());
    entries.push_back({.name = nameOf(hero), .order = place, .id = hero->ID, .value = place, .emblem = heroCell(hero)});
  }
  pickOne(std::move(title), entries, [heroes](const ListEntry& entry) { openHeroDetails(heroes, toInt(entry.value)); });
}

void pickByName(std::vector<Hero> heroes, std::string (*nameOf)(Hero)) {
  std::ranges::stable_sort(heroes, {}, [nameOf](Hero hero) { return sortKeyOf(nameOf(hero)); });
  pickAndBrowse("选择人物", heroes, nameOf);
}

void showEnemies(Influence faction) { pickAndBrowse("势力死敌", getSwornEnemies(faction), getEnemyName); }

void showFamily(Influence faction) {
  pickByName(getRulersCircle(faction).family, [](Hero hero) { return hero.FullName(); });
}

void showRecruits(Influence faction) {
  pickByName(getRulersCircle(faction).recruits,
             [](Hero hero) { return hero.FullName() + "·" + hero.story().cities[hero->extra.join_city].Name(); });
}

const std::pair<const char*, std::function<void(Influence)>> factionButtons[] = {
    {"show_enermy", showEnemies},
    {"people_details", openInfluencePeopleDetails},
    {"city_details", openInfluenceAreaDetails},
    {"armycount_details", openInfluenceArmyCountDetails},
    {"show_leader", [](Influence faction) { showOnMap(faction.Leader()); }},
    {"show_city", openInfluenceCity},
    {"show_offical", openInfluenceHero},
    {"show_catalogue", openInfluenceHeroCatalogue},
    {"show_league", openInfluenceLeague},
    {"show_economy", openEconomyStatistics},
    {"show_level", openRankDemands},
    {"show_honor", showFamily},
    {"show_submit_hero", showRecruits},
};

class InfluenceInformationWin : public Window {
 public:
  InfluenceInformationWin(Influence faction, bool clickable)
      : Window({.layout = "factions/influenceinformation", .veil = .8}),
        story_(faction.story()),
        faction_(faction->ID),
        isClick_(clickable) {}

 private:
  Influence faction() const { return story_.influences[faction_]; }

  void fill() override {
    wireButtons();
    show("show_king", false);
    if (!faction()) return;
    fillRuler();
    fillFigures();
    fillForces<City>("citycontent", getInfluenceCity(faction(), Look::mainCity), [](City city) {
      return Force{city.Name(), city->ArmyCount};
    });
    fillForces<Army>("armycontent", getInfluenceArmy(faction(), {armyType::battle}), [](Army army) {
      return Force{army->Name, getArmyCount(army)};
    });
    const std::vector<City> cities = getInfluenceCity(faction(), Look::mainCity);
    putTerritoryView(piece<Holder>("content"), faction().story(),
                     {.coloured = cities, .framed = cities, .named = byImportance(cities)})
        .tapped = [](City city) { showOnMap(city); };
  }

  void wireButtons() {
    for (const auto& [name, open] : factionButtons) {
      const auto action = [this, open = open] {
        if (faction()) open(faction());
      };
      button(name, action, isClick_);
    }
  }

  void fillRuler() {
    const RulersCircle circle = getRulersCircle(faction());
    putPortrait(piece<Holder>("leader_icon"), faction().Leader());
    show("show_king", circle.holdsEmperor);
    piece<Clip>("level").gotoAndStop(faction()->StyleID.text());
    texts({{"leader_name", getNameLine(faction())},
           {"hero_honor", std::to_string(circle.family.size())},
           {"hero_enermy", std::to_string(circle.enemies)},
           {"submit_hero", std::to_string(circle.recruits.size())}});
    Holder& standing = piece<Holder>("standing");
    standing.removeAll();
    if (const Influence player = faction().story().player())
      putCell(Put(standing), {0, 0, standing.w, standing.h}, tieCell(player, faction()), {.font = "name", .size = 32});
  }

  void fillFigures() {
    const Influence shown = faction();
    texts({{"famous", doNumber(shown->Famous)},
           {"people", doNumber(getPeopleCount(shown))},
           {"manage", getHoldingsText(shown)},
           {"area", doNumber(getArea(shown))},
           {"city", getWholeAreasText(shown)},
           {"offical", std::to_string(getInfluenceHero(shown).size())},
           {"armycount", doNumber(getArmyCount(shown))},
           {"money", doNumber(shown->Money)},
           {"food", doNumber(shown->Food)},
           {"food_days", numberText(getFoodDays(shown))},
           {"rank", getInfluenceStyleName(shown)}});
  }

  struct Force {
    std::string name;
    double men;
  };

  template <class Record>
  void fillForces(const std::string& path, std::vector<Record> records, Force (*forceOf)(Record)) {
    std::ranges::stable_sort(records, std::greater(), [forceOf](Record record) { return forceOf(record).men; });
    List& list = piece<List>(path);
    show(path + "_none", records.empty());
    const double most = records.empty() ? 0 : forceOf(records.front()).men;
    list.fill(int(records.size()), [&list, records, forceOf, most](Node& row, int i) {
      constexpr double bar = 20;
      const Force force = forceOf(records[i]);
      const double width = list.w - bar, height = list.rowHeight;
      const Put on(row);
      on.skin({0, 0, width, height}, "row");
      on.gauge({0, height - 3, width, 3}, ratio(force.men, most)).alpha = .55;
      on.text({8, 0, 230, height}, force.name, {.size = 32});
      on.text({240, 0, width - 248, height}, doNumber(force.men), {.font = "value", .size = 32});
    });
    if (!isClick_) return;
    list.tapped = [records](int i) {
      if (const Record record = records[i]) showOnMap(record);
    };
  }

  const StoryInfo& story_;
  Id faction_;
  bool isClick_;
};

}  // namespace

void openInfluenceInformation(Influence faction, bool clickable) {
  open<InfluenceInformationWin>(global().winContainer, faction, clickable);
}

void openInfluenceAreaDetails(Influence faction) {
  const std::vector<std::string> lines = getInfluenceAreaDetails(faction);
  if (lines.empty()) return alert("未统领任何区域。");
  openDescription({.text = "统领各州详情，红色字为未占领的府郡：\n\n" + join(lines, "\n\n"), .html = true});
}
