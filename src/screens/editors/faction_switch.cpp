#include "realm/game/editing/played_faction.hpp"
#include "realm/world/faction/faction.hpp"
#include "screens/editors/editor_window.hpp"
#include "screens/editors/editors.hpp"
#include "screens/factions/faction_summary.hpp"
#include "screens/map/map.hpp"
#include "stage/theme.hpp"
#include "store/story.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/realm_map/realm_view.hpp"
#include "toolkit/tables/officer_columns.hpp"
#include "toolkit/tables/table_view.hpp"

using namespace stage;

namespace {

class SetInfluenceExchangeWin : public EditorWindow {
 public:
  SetInfluenceExchangeWin(StoryInfo& story, Refresh applied)
      : EditorWindow("editors/changeinfluence", std::make_shared<PlayedFactionDraft>(story), helpPage,
                     std::move(applied)) {}

 private:
  static constexpr int helpPage = 62;

  PlayedFactionDraft& played() const { return draft<PlayedFactionDraft>(); }
  RealmView& map() { return realmViewIn(piece<Holder>("map")); }

  void opened() override {
    piece<List>("content").tapped = [this](int i) { setChosen(played().targets()[i].id); };
    map().tapped = [this](Id faction) { setChosen(faction); };
    whenRealmPictureIsRead(*this, played().story.config->InfluenceMap, [this] {
      map().show(played().story);
      refill();
    });
  }

  void fill() override {
    EditorWindow::fill();
    piece<List>("content").refill(int(played().targets().size()), [this](Node& row, int i) { putRow(Put(row), i); });
    const Influence faction = played().story.influences[played().target.id];
    map().choose(faction->ID);
    piece<Text>("who").set(faction ? getNameLine(faction) : played().target.name, false);
    text("holdings", faction              ? getHoldingsText(faction)
                     : played().target.id ? "各家都交给电脑，迷雾尽散"
                                          : "在名单或地图上点选一家");
  }

  void putRow(const Put& on, int i) {
    constexpr double width = 544, height = 56;
    const EditChoice& target = played().targets()[i];
    const bool isChosen = target.id == played().target.id;
    const Influence faction = played().story.influences[target.id];
    on.skin({0, 0, width, height}, isChosen ? "item.on" : "item");
    putCell(on, {16, 0, 230, height}, faction ? factionCell(faction) : TableCell{.text = target.name, .sign = "view"},
            {.font = "name", .size = 32});
    if (!faction) return;
    const unsigned quiet = isChosen ? theme::onVermilion : 0;
    on.text({250, 0, 160, height}, faction.Leader().FullName(), {.font = "label", .colour = quiet});
    on.text({410, 0, 118, height}, "城池 " + numberText(countCities(faction)),
            {.font = "label", .align = 'r', .colour = quiet});
  }

  void setChosen(Id id) {
    const std::vector<EditChoice>& targets = played().targets();
    const auto found = std::ranges::find(targets, id, &EditChoice::id);
    if (found == targets.end()) return;
    played().target = *found;
    piece<List>("content").reveal(int(found - targets.begin()));
    refill();
  }
};

}  // namespace

void openInfluenceExchange(StoryInfo& story, Refresh applied) {
  open<SetInfluenceExchangeWin>(global().winContainer, story, [&story, applied = std::move(applied)] {
    if (const City capital = story.player() ? getCapital(story.player()) : City()) setMapPosition3(capital.point());
    if (applied) applied();
  });
}
