#include "screens/games/saves.hpp"

#include <fmt/format.h>

#include <algorithm>

#include "base/files.hpp"
#include "base/folders.hpp"
#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "realm/world/faction/scores.hpp"
#include "screens/factions/faction_summary.hpp"
#include "screens/games/begin.hpp"
#include "screens/games/saving.hpp"
#include "screens/games/shelves.hpp"
#include "stage/theme.hpp"
#include "stage/window.hpp"
#include "store/factions.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/realm_map/realm_view.hpp"
#include "toolkit/tables/choice_list.hpp"
#include "toolkit/tables/table_view.hpp"

using stage::Box;
using stage::Put;

namespace {

constexpr Box thumbnail{20, 14, 135, 90};

std::string titleOf(const SavedGame& save) {
  return save.error.empty() ? save.faction.text + " · " + dateText(save.round) : save.path.filename().string();
}

// The land around the spot that the player looked at.
void putLand(const Put& on, const SavedGame& save) {
  constexpr double wide = 1024, high = 768, pin = 34;
  const double left = std::clamp(save.across * wide - thumbnail.w / 2, 0., wide - thumbnail.w);
  const double top = std::clamp(save.down * high - thumbnail.h / 2, 0., high - thumbnail.h);
  on.picture({thumbnail.x - left, thumbnail.y - top, wide, high}, save.land).mask = thumbnail;
  if (save.faction.flag)
    on.icon(thumbnail.x + save.across * wide - left - pin / 2, thumbnail.y + save.down * high - top - pin, pin, "place",
            save.faction.flag->cloth)
        .mask = thumbnail;
  on.skin(thumbnail, "frame");
}

void putSign(const Put& on, const char* sign, unsigned colour) {
  constexpr double size = 48;
  on.skin(thumbnail, "inset");
  on.icon(thumbnail.middleX() - size / 2, thumbnail.middleY() - size / 2, size, sign, colour);
}

void putSave(const Put& on, const SavedGame& save, unsigned quiet) {
  on.text({790, 12, 230, 58}, spokenTime(save.time), {.font = "value", .colour = quiet ? quiet : stage::theme::muted});
  on.text({790, 66, 230, 38}, save.automatic ? "自动存档" : "手动存档",
          {.font = "note", .align = 'r', .colour = quiet});
  if (!save.error.empty()) {
    putSign(on, "warning", stage::theme::warning);
    on.text({180, 10, 600, 62}, "无法读取", {.font = "name"});
    on.text({180, 66, 600, 38}, titleOf(save), {.font = "note", .colour = quiet});
    return;
  }
  putLand(on, save);
  putCell(on, {180, 10, 290, 62}, save.faction, {.font = "name"});
  on.text({180, 66, 290, 38}, save.scenario, {.font = "note", .colour = quiet});
  on.text({490, 12, 290, 58}, dateText(save.round));
}

// What loading and saving share: the list, the page about the chosen game, deleting.
class SavesWin : public stage::Window {
 protected:
  explicit SavesWin(const char* layout) : Window({.layout = layout, .veil = .8, .closesAtVeil = false}) {}

  virtual bool lists(const SavedGame& save) const = 0;
  bool takes(const std::string& key) override { return list_.takes(key); }
  void opened() override {
    button("cancel", [this] { close(); });
  }

  // `present`: the game that the first row offers to save anew.
  void fillSaves(const std::shared_ptr<StoryInfo>& present = {}) {
    rows_.assign(present ? 1 : 0, nullptr);
    for (const SavedGame& save : saves_)
      if (lists(save)) rows_.push_back(&save);
    list_.fill(piece<List>("content"), int(rows_.size()), [this](const Put& on, int i, unsigned quiet) {
      rows_[i] ? putSave(on, *rows_[i], quiet) : putNew(on, quiet);
    });
    show("empty", rows_.empty());
    button(
        "delete", [this] { askToDelete(); }, chosen());
    if (!chosen()) describe(present, "");
    else if (game_.path == chosen()->path) describe(game_.story, game_.error);
    else read(chosen()->path);
  }

  const SavedGame* chosen() const { return rows_.empty() ? nullptr : rows_[list_.chosen()]; }

  ChoiceList list_{[this] { refill(); }};
  GameFile game_;  // the chosen one, once a worker has read it whole

 private:
  static void putNew(const Put& on, unsigned quiet) {
    putSign(on, "add", stage::theme::gold);
    on.text({180, 10, 290, 62}, "新存档", {.font = "name"});
    on.text({180, 66, 600, 38}, "另存一份，已有的存档不变", {.font = "note", .colour = quiet});
  }

  void read(const std::filesystem::path& file) {
    if (!game_.story) describe(nullptr, "");
    if (std::exchange(reading_, file) == file) return;
    whenGameIsRead(*this, file, [this](GameFile game) {
      reading_.clear();
      game_ = std::move(game);
      refill();
    });
  }

  void describe(const std::shared_ptr<StoryInfo>& story, const std::string& error) {
    show("game", story != nullptr);
    show("error", !error.empty());
    text("error.text", error);
    if (!story || described_.lock() == story) return;
    described_ = story;
    const Influence player = story->player();
    whenRealmPictureIsRead(*this, story->config->InfluenceMap, [this, story, player] {
      if (described_.lock() != story) return;
      RealmView& map = realmViewIn(piece<stage::Holder>("game.map"));
      map.show(*story);
      map.choose(player->ID);
    });
    const std::vector<Influence> counted = player ? std::vector{player} : getAllInfluence2Show(*story);
    const auto sum = [&](auto measure, const char* unit) { return doNumber(sumOf(counted, measure), unit); };
    texts({{"game.name", player ? player.Leader().FullName() : "天下"},
           {"game.date", dateText(story->round())},
           {"game.cities", sum(countCities, "座")},
           {"game.armycount", sum([](Influence one) { return getArmyCount(one); }, "人")},
           {"game.money", sum([](Influence one) { return double(one->Money); }, "两")},
           {"game.food", sum([](Influence one) { return double(one->Food); }, "石")}});
  }

  void askToDelete() {
    if (!chosen()) return;
    confirm(fmt::format("删除存档「{}」？删除之后无法恢复。", titleOf(*chosen())),
            whileOpen([this, file = chosen()->path] {
              if (!DeleteFile(file.parent_path(), file.filename())) return alert("存档未能删除。");
              std::erase_if(saves_, [&](const SavedGame& save) { return save.path == file; });
              fill();
            }));
  }

  std::vector<SavedGame> saves_ = listSavedGames();
  std::vector<const SavedGame*> rows_;
  std::filesystem::path reading_;
  std::weak_ptr<StoryInfo> described_;
};

class LoadGameWin : public SavesWin {
 public:
  LoadGameWin() : SavesWin("games/loadgame") {}

 private:
  enum Tab { all = 1, byHand, automatic };

  bool lists(const SavedGame& save) const override { return tab_ == all || save.automatic == (tab_ == automatic); }

  void fill() override {
    tabs("tab", automatic, tab_, [this](int tab) {
      tab_ = tab;
      list_.choose(0);
      refill();
    });
    fillSaves();
    button(
        "confirm", [this] { load(); }, chosen());
  }

  void load() {
    if (!chosen()) return;
    if (game_.path != chosen()->path) game_ = readGame(chosen()->path);  // a choice may be newer
    if (!game_.story) return alert(game_.error);
    if (!global().runningGame) return continueGame(game_);
    confirm("载入之后，当前未保存的进度将会丢失，是否载入？", whileOpen([this] { continueGame(game_); }));
  }

  int tab_ = all;
};

class SaveGameWin : public SavesWin {
 public:
  explicit SaveGameWin(PlayedGame game) : SavesWin("games/savegame"), played_(game) {}

 private:
  bool lists(const SavedGame& save) const override { return !save.automatic; }

  void fill() override {
    fillSaves(played_.kept());
    text("confirm", chosen() ? "覆盖" : "保存");
    button("confirm", [this] { chosen() ? askToOverwrite() : write(getSavePath(getNewSaveFileName())); });
  }

  void askToOverwrite() {
    confirm(fmt::format("以当前进度覆盖存档「{}」？", titleOf(*chosen())),
            whileOpen([this, file = chosen()->path] { write(file); }));
  }

  void write(const std::filesystem::path& file) {
    saveGame(played_, file, whileOpen([this](bool saved) {
               if (saved) close();
             }));
  }

  const PlayedGame played_;
};

}  // namespace

void openLoadGame() { stage::open<LoadGameWin>(global().winContainer); }
void openSaveGame(PlayedGame game) { stage::open<SaveGameWin>(global().winContainer, game); }
