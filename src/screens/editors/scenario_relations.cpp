#include "realm/game/editing/scenario.hpp"
#include "screens/editors/faction_rows.hpp"
#include "screens/editors/scenario_hub.hpp"
#include "stage/window.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"

namespace {

template <Tie tie> std::string countText(Influence faction) { return std::to_string(countTies(faction, tie)); }

template <Tie tie> void editPartners(Influence faction, const Refresh& changed) {
  ListChoice choice{.title = "选择目标势力", .several = true};
  for (Influence other : getOfferedPartners(faction, tie)) {
    choice.entries.push_back({.name = getNameOrUnknown(other), .id = other->ID, .note = other.Leader().FullName()});
    if (getLeague2Influence(faction, other->ID) == tie) choice.chosen.push_back(choice.entries.back());
  }
  pickFromList(choice, [faction, changed](const ListEntries& chosen) {
    if (chosen.empty() && countTies(faction, tie) > 0) return alert("未选势力，关系照旧。重置可清零所有势力间的关系。");
    setPartners(faction, tie, idsOf(chosen));
    changed();
  });
}

void besiege(Influence faction, const Refresh& changed) {
  const int enemies = besiegeFaction(faction);
  const std::string who = enemies > 0 ? "共有" + std::to_string(enemies) : "暂无";
  addInformationWin({.content = who + "势力围攻【" + getNameOrUnknown(faction) + "】。"});
  changed();
}

const FactionCell relationCells[] = {
    {"influence_name", "势力", 300, getNameOrUnknown, nullptr},
    {"set_league1", "附庸", 170, countText<Tie::vassal>, editPartners<Tie::vassal>},
    {"set_league2", "同盟", 170, countText<Tie::league>, editPartners<Tie::league>},
    {"set_league3", "敌对", 170, countText<Tie::enemy>, editPartners<Tie::enemy>},
    {"set_league4", "", 162, [](Influence) { return std::string("围攻"); }, besiege},
};

class SetLeague2CustomStoryWin : public stage::Window {
 public:
  explicit SetLeague2CustomStoryWin(StoryInfo& story)
      : Window({.layout = "editors/setleague2customstory", .veil = .8}), story_(story) {}

 private:
  void opened() override {
    putFactionHeads(piece<stage::Holder>("heads"), relationCells);
    button("confirm", [this] { close(); });
    button("reset", [this] {
      confirm("如需重置，所有势力之间的关系会被清零，是否执行？", whileOpen([this] {
                resetRelations(story_);
                refill();
              }));
    });
  }

  void fill() override {
    piece<List>("content").refill(int(factions_.size()), [this](Node& row, int i) {
      putFactionRow(row, relationCells, factions_[i], whileOpen([this] { refill(); }));
    });
  }

  StoryInfo& story_;
  const std::vector<Influence> factions_ = getInfluenceList(story_);
};

}  // namespace

void openScenarioRelations(StoryInfo& story) { stage::open<SetLeague2CustomStoryWin>(global().winContainer, story); }
