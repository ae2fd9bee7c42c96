/*
 * Edits a scenario as a whole and saves it to a file. The window shares one StoryInfo with the
 * editors that its buttons open, so their changes land in the same object, and this window writes
 * the file in save alone. fill rebuilds the name, the state line and the faction rows from the
 * story, and refresher gives other editors a way to ask for that. The first successful save fixes
 * the file that later saves write again.
 */
#include "screens/editors/scenario_hub.hpp"

#include "base/clock.hpp"
#include "base/folders.hpp"
#include "realm/game/editing/scenario.hpp"
#include "realm/game/turn/faction_counters.hpp"
#include "screens/editors/faction_rows.hpp"
#include "screens/editors/scenario_lists.hpp"
#include "screens/games/leaving.hpp"
#include "screens/games/saving.hpp"
#include "screens/overview/overview.hpp"
#include "stage/window.hpp"
#include "toolkit/dialogs/text_entry.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"

namespace fs = std::filesystem;

namespace {

// Named by the clock, never by what was typed.
fs::path newScenarioFile() {
  const std::string stem = getFileName2RandomTime();
  fs::path file = customFolder() / (stem + ".sqlite");
  std::error_code unknown;
  // The form of exists that takes an error code does not throw; an error reads as "not there" and
  // ends the search. A taken stem is followed by stem-2, then stem-3.
  for (int number = 2; exists(file, unknown); ++number)
    file = customFolder() / (stem + "-" + std::to_string(number) + ".sqlite");
  return file;
}

class SetInfluence2CustomStoryWin : public stage::Window, public UnsavedWork {
 public:
  // Neither the veil nor going back closes the window, so the close button, which asks about
  // saving, is the way out.
  SetInfluence2CustomStoryWin(std::shared_ptr<StoryInfo> story, fs::path file, Refresh saved)
      : Window(
            {.layout = "editors/setinfluence2customstory", .veil = .8, .closesAtVeil = false, .closesAtBack = false}),
        story_(std::move(story)),
        file_(std::move(file)),
        saved_(std::move(saved)) {
    story_->config->InfluenceID = {};  // nobody plays what is being made: no faction is "ours"
  }
  std::string loss() const override { return "剧本中没有保存的改动将会丢失。"; }

 private:
  void opened() override {
    putFactionHeads(piece<stage::Holder>("heads"), factionCells());
    button("save_data", [this] { save(false); });
    button("close", [this] {
      // The first callback saves and closes after success; the second closes at once and drops the
      // changes.
      confirm("关闭界面前，是否需要保存剧本？<br>选择取消，将不保存而直接关闭。", whileOpen([this] { save(true); }),
              whileOpen([this] { close(); }));
    });
    button("new_influence", [this] { addFaction(); });
    button("edit_story_name", [this] { askName(); });
    button("edit_story_intro", [this] { askIntroduction(); });
    button("show_influence", [this] {
      for (Influence faction : factions_) refreshInfluenceFamous(faction);  // a new game begins with it
      openInfluenceMap(*story_);
    });
    button("edit_city", [this] { openCityRenaming(*story_); });
    button("set_hero", [this] { openScenarioHeroes(*story_, refresher()); });
    button("set_hero2influence", [this] { openScenarioFamilies(*story_, refresher()); });
    button("set_item", [this] { openScenarioItems(*story_, refresher()); });
    button("set_league", [this] { openScenarioRelations(*story_); });
  }

  void fill() override {
    // Read again just when the counts differ. addFaction adds to both sides, so 5 and 5 become 6
    // and 6 and the new faction stays last; after a deletion the counts part, and the list takes
    // the order of getInfluenceList.
    if (factions_.size() != story_->influences.size()) factions_ = getInfluenceList(*story_);
    piece<Text>("story").set(story_->config->StoryName, false);
    const std::vector<std::string> gaps = findScenarioGaps(*story_);
    // One gap is named at a time; the next shows once this one is filled.
    piece<Text>("state").set(gaps.empty() ? "共" + std::to_string(factions_.size()) + "家势力，可以开局" : gaps[0],
                             false);
    piece<List>("content").refill(int(factions_.size()), [this](Node& row, int i) {
      row.rename("row" + std::to_string(i));
      putFactionRow(row, factionCells(), factions_[i], refresher());
    });
  }

  Refresh refresher() {
    return whileOpen([this] { refill(); });
  }

  void addFaction() {
    // addBlankFaction has already put it into the story. Adding it here as well keeps the counts
    // equal, so that fill does not reorder the list.
    factions_.push_back(addBlankFaction(*story_));
    fill();
    // Comes after fill, because the new row must exist before it can be scrolled to.
    piece<List>("content").reveal(int(factions_.size()) - 1);
  }

  void askName() {
    askForText({.title = "请输入剧本名称", .text = story_->config->StoryName},
               whileOpen([this](const std::string& name) {
                 if (name.empty()) return alert("剧本名称不能为空。");
                 story_->config->StoryName = name;
                 refill();
               }));
  }

  void askIntroduction() {
    // May be left empty, unlike the name, and needs no refill, since fill does not show it.
    askForText({.title = "请输入剧本简介", .text = story_->config->StoryIntroduction, .severalLines = true},
               whileOpen([this](const std::string& words) { story_->config->StoryIntroduction = words; }));
  }

  void save(bool thenClose) {
    // Must come before writeStory, which is given this same story.
    clearEditMarkers(*story_);
    const fs::path file = file_.empty() ? newScenarioFile() : file_;
    // Under no account's key, so that it can be shared.
    writeStory(story_, file, "", whileOpen([this, file, thenClose](const std::string& error) {
                 if (!error.empty()) return alert("保存失败。" + reasonOf(error) + "改动都还在，可以再次保存。");
                 // Set on success alone, so a failed first save leaves the scenario without a file
                 // and the next try picks a name anew.
                 file_ = file;
                 alert(thenClose ? "保存成功，即将关闭编辑界面。" : "保存成功。");
                 saved_();
                 // Last, since closing ends the window whose members are used above. After a
                 // failed save this is not reached, and the window stays open.
                 if (thenClose) close();
               }));
  }

  const std::shared_ptr<StoryInfo> story_;
  fs::path file_;
  const Refresh saved_;
  // Kept apart from the story's own list so that the rows hold their places while the player
  // edits.
  std::vector<Influence> factions_;  // new ones last, until one is deleted
};

}  // namespace

void openScenarioEditor(std::shared_ptr<StoryInfo> story, fs::path file, Refresh saved) {
  stage::open<SetInfluence2CustomStoryWin>(global().winContainer, std::move(story), std::move(file), std::move(saved));
}
