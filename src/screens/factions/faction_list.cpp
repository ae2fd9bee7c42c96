#include "screens/factions/faction_list.hpp"

#include "realm/faction/faction.hpp"
#include "realm/faction/scores.hpp"
#include "screens/factions/faction_information.hpp"
#include "screens/factions/faction_summary.hpp"
#include "screens/factions/realm_view.hpp"
#include "screens/global/global.hpp"
#include "screens/lists/faction_columns.hpp"
#include "screens/officers/presence.hpp"
#include "screens/tables/table_view.hpp"
#include "stage/window.hpp"
#include "store/factions.hpp"
#include "store/story.hpp"

using namespace stage;

namespace {

class FactionListWin : public Window {
 public:
  explicit FactionListWin(const StoryInfo& story) : Window({.layout = "factions/factionlist"}), story_(story) {}

 private:
  TableView& table() { return tableIn(piece<Holder>("table")); }
  bool takes(const std::string& key) override { return map_ && table().takes(key); }

  void fill() override { text("date", dateText(story_.round())); }

  void opened() override {
    factions_ = getAllInfluence2Show(story_);
    std::ranges::stable_sort(factions_, std::greater(), [](Influence faction) { return getArmyCount(faction); });
    map_ = &realmViewIn(piece<Holder>("map"));
    whenRealmPictureIsRead(*this, story_.config->InfluenceMap, [this] {
      map_->show(story_);
      map_->choose(chosen_->ID);
    });
    map_->tapped = [this](Id faction) { choose(story_.influences[faction]); };

    using namespace factionColumn;
    TableOf<Influence> list{.rows = [this] { return factions_; },
                            .columns = {factionColumn::name(), ruler(), cities(), troops()},
                            .counted = "家",
                            .chose = [this](const auto& chosen) { describe(chosen.empty() ? Influence() : chosen[0]); },
                            .open = [](Influence faction) { openInfluenceInformation(faction); }};
    if (story_.player()) list.columns.insert(list.columns.begin() + 2, tie(story_.player()));
    table().show(list);
    button("confirm", [this] { openInfluenceInformation(chosen_); });
    button("show_capital", [this] { showOnMap(chosen_.Leader()); });
    choose(story_.player() || factions_.empty() ? story_.player() : factions_.front());
  }

  void choose(Influence faction) {
    const auto found = std::ranges::find(factions_, faction);
    if (found != factions_.end()) table().goTo(found - factions_.begin());
    else if (!chosen_) describe({});
  }

  void describe(Influence faction) {
    chosen_ = faction;
    piece<Button>("confirm").enable(bool(faction));
    piece<Button>("show_capital").enable(isToBeFound(faction.Leader()));
    if (!faction) return;
    putPortrait(piece<Holder>("portrait"), faction.Leader(), true);
    texts({{"name", getNameLine(faction)},
           {"people", figureText(getPeopleCount(faction))},
           {"officials", std::to_string(getInfluenceHero(faction).size())},
           {"fame", figureText(faction->Famous)},
           {"capital", getCapital(faction) ? getCapital(faction).Name() : "—"}});
    map_->choose(faction->ID);
  }

  const StoryInfo& story_;
  std::vector<Influence> factions_;
  Influence chosen_;
  RealmView* map_ = nullptr;
};

}  // namespace

void openFactionList() { open<FactionListWin>(global().winContainer, *global().dataStoryInfo); }
