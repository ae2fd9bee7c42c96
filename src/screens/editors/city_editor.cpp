/*
 * Edits a city in a draft, on one page for its values and position and another for its goods,
 * sorted into groups. Page and group are kept in the window, and each filling shows one page,
 * hides the other and builds only the open one. Changes go through the draft, after which the
 * window fills again.
 */
#include "realm/game/editing/city_draft.hpp"
#include "realm/world/city/value_names.hpp"
#include "realm/world/goods/speciality.hpp"
#include "screens/editors/editor_window.hpp"
#include "screens/editors/editors.hpp"
#include "screens/map/map.hpp"
#include "stage/put.hpp"
#include "store/story.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/global/path_request.hpp"

using namespace stage;

namespace {

class SetCityExchangeWin : public EditorWindow {
 public:
  SetCityExchangeWin(City edited, Refresh applied)
      : EditorWindow("editors/setcityexchange", std::make_shared<CityDraft>(edited), 0, std::move(applied)) {}

 private:
  // Counts from 1, as the tab's number is cast straight to it.
  enum Page { properties = 1, specialities };
  static constexpr int groupCount = 14, cellsInRow = 7;

  CityDraft& city() const { return draft<CityDraft>(); }
  static Id styleOf(int group) { return Id("S" + std::to_string(group)); }

  void fill() override {
    EditorWindow::fill();
    piece<Text>("note").set(city().copy.Name(), false);
    tabs("page", 2, page_, [this](int page) {
      // A change of page goes back to the first group and the top of the list.
      if (page != page_) showGroup(1);
      page_ = Page(page);
    });
    button("full", [this] { oneKey2Full(); });
    show("properties", page_ == properties);
    show("goods", page_ == specialities);
    page_ == properties ? putProperties() : putGoods();
  }

  void putProperties() {
    putFields("properties.");
    // Each bar is given the value as a share of Property::high, read from the copy so that it
    // follows the edits.
    for (const CityValueName& value : getValueNames())
      share(std::string("properties.") + value.name + "_line", (*city().copy).*value.value / Property::high);
    button("properties.select_city_position", [this] { pickPosition(); });
  }

  void putGoods() {
    tabs("goods.type", groupCount, group_, [this](int group) {
      if (group != group_) showGroup(group);
    });
    for (int group = 1; group <= groupCount; ++group)
      text("goods.type" + std::to_string(group), city().story.reference.city_speciality_style[styleOf(group)].Name);

    const std::vector<Id> goods = city().goodsOf(styleOf(group_));
    const int count = int(goods.size());
    List& list = piece<List>("goods.content");
    // Rows are rounded up: 16 goods make 3 rows, the last holding goods 14 and 15. The lambda has
    // its own copy of the goods, so it does not depend on this call's variables when a row is
    // built.
    list.refill((count + cellsInRow - 1) / cellsInRow, [this, goods, count](Node& row, int i) {
      for (int k = i * cellsInRow; k < std::min(count, (i + 1) * cellsInRow); ++k)
        putGood(row, k % cellsInRow, goods[k]);
    });
  }

  void putGood(Node& row, int place, Id good) {
    constexpr double step = 212, width = 200, height = 236, icon = 128;
    const EditField stock = city().stockOf(good);
    Put(row).skin({place * step, 0, width, height}, "item");
    // Icon and texts are put on the button, not on the row, and so belong to it. Its name counts
    // within the row, from good1 to good7, and repeats in the next.
    const Put on(Put(row).button({place * step, 0, width, height}, "figure", "", [this, stock] { ask(stock); }));
    on.on.rename("good" + std::to_string(place + 1));
    on.picture({(width - icon) / 2, 12, icon, icon}, getSpeciality(city().story, good)->IconPath);
    on.text({8, 144, width - 16, 40}, good.text(), {.font = "label", .align = 'c'});
    on.text({8, 184, width - 16, 44}, "", {.font = "value", .align = 'c'}).set(shown(stock), true);
  }

  void showGroup(int group) {
    group_ = group;
    // Scrolled back before filling, since the new group may have fewer rows than the old one.
    piece<List>("goods.content").reveal(0);
    refill();
  }

  void oneKey2Full() {
    // Fills only what the open page shows: the values, or the goods of the chosen group alone.
    page_ == properties ? city().fillValues() : city().fillGoods(styleOf(group_));
    refill();
  }

  // A city that may not move is refused before the map opens. The chosen point can still be
  // refused by moveTo, which then gives its reason. No choice, or one without a point, changes
  // nothing.
  void pickPosition() {
    if (const std::string why = city().whyFixed(); !why.empty()) return alert(why);
    const auto chosen = [this](const std::optional<PathChoice>& choice) {
      if (!choice || !choice->point) return;
      if (const std::string why = city().moveTo(*choice->point); !why.empty()) alert(why);
      refill();
    };
    setMapPosition3(city().live.point());
    initMoveContainer({.start = city().live.point(), .kinds = {PathTarget::point}, .chosen = whileOpen(chosen)});
  }

  Page page_ = properties;
  int group_ = 1;
};

}  // namespace

void openCityExchange(City city, Refresh refresh) {
  open<SetCityExchangeWin>(global().winContainer, city, std::move(refresh));
}
