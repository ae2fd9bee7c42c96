/*
 * Renames a city of a scenario. City and new name are picked in separate dialogs and kept in the
 * window, which fills again after each; the story is written to only on confirming. The story is
 * held by reference and must outlive the window.
 */
#include "screens/editors/scenario_hub.hpp"
#include "stage/window.hpp"
#include "store/cities.hpp"
#include "toolkit/dialogs/list_picker.hpp"
#include "toolkit/dialogs/text_entry.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"

namespace {

class EditCity2CustomStoryWin : public stage::Window {
 public:
  explicit EditCity2CustomStoryWin(StoryInfo& story)
      : Window({.layout = "editors/editcityname2customstory", .veil = .8, .place = small}), story_(story) {}

 private:
  void fill() override {
    texts({{"city_name", city_.Name()}, {"new_name", newName_}});
    button("select_city", [this] { askCity(); });
    button("set_name", [this] { askName(); });
    button("cancel", [this] { close(); });
    button("confirm", [this] { renameCity(); });
  }

  void askCity() {
    ListEntries cities;
    for (City city : getAllCity(story_, Look::mainCity))
      cities.push_back({.name = city.Name(), .id = city->ID, .note = city.influence()->InfluenceName});
    pickOne("选择城市", cities, whileOpen([this](const ListEntry& chosen) {
              // The list carries only names and ids, so the city is looked up again by its id.
              city_ = story_.cities[chosen.id];
              refill();
            }));
  }

  void askName() {
    // Starts from the name typed before, so that it can be corrected.
    askForText({.title = "请输入新的城市名称", .text = newName_, .longest = 6},
               whileOpen([this](const std::string& typed) {
                 newName_ = typed;
                 refill();
               }));
  }

  void renameCity() {
    // Without a city or a name the window stays open, and what was already chosen is kept.
    if (!city_) return alert("请选择城市。");
    if (newName_.empty()) return alert("请输入新的名称。");
    // Must come before the edit, as the message quotes the old name and city_ would then give the
    // new one.
    addInformationWin({.content = city_.Name() + "已更名为【" + newName_ + "】。"});
    city_.edit().Name = newName_;
    close();
  }

  StoryInfo& story_;
  City city_;
  std::string newName_;
};

}  // namespace

void openCityRenaming(StoryInfo& story) { stage::open<EditCity2CustomStoryWin>(global().winContainer, story); }
