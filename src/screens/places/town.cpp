// A town or a village, whoever holds it; and what its capital can have it do.
#include "base/number_text.hpp"
#include "base/text.hpp"
#include "realm/throne/places/towns.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/city/production.hpp"
#include "realm/world/city/region.hpp"
#include "screens/city/building.hpp"
#include "screens/city/building_list.hpp"
#include "screens/city/city_tables.hpp"
#include "screens/city/city_view.hpp"
#include "screens/commands/city_commands.hpp"
#include "screens/commands/money_commands.hpp"
#include "screens/places/place_parts.hpp"
#include "screens/places/places.hpp"
#include "stage/rich.hpp"
#include "stage/theme.hpp"
#include "stage/window.hpp"
#include "store/story.hpp"
#include "toolkit/global/changes.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/tables/officer_columns.hpp"

using namespace stage;

namespace {

class CityAffairL9Win : public Window {
 public:
  CityAffairL9Win(City town, PlayedGame game) : Window({.layout = "places/town"}), town_(town), game_(game) {}

 private:
  void opened() override {
    whenChanged(*this, [this] { refill(); });
  }

  void fill() override {
    const bool isOwn = isCity2Player(town_);
    std::vector<std::string> names{getCityAreaName2(town_), getCityAreaName(town_), town_.Name()};
    std::erase(names, "");
    texts({{"title", join(names, "·")},
           {"kind", getCityLook(town_) + " · " + getLevelName(town_)},
           {"show_building", isShowBuilding_ ? "赏景" : "建筑"}});
    CityView& view = cityViewIn(piece<Holder>("city_view"));
    view.isShowBuilding = isShowBuilding_;
    view.show(town_, game_);
    putKeyFigures(piece<Holder>("figures"), {placeFigure::people(town_), placeFigure::garrison(town_)});
    putFacts(piece<EasingAction>("facts"), {ownerFacts(), isOwn ? FactGroup() : submissionFacts()});

    for (const char* owners : {"show_building", "build_all_building", "sites"}) show(owners, isOwn);
    show("absorb", !isOwn);
    button(
        "absorb", [this] { askAndGive(absorption(), game_); }, !isOwn && absorption().why().empty());
    const double light = whyNotGoverned(town_, town_.story().player(), "").empty() ? 1 : .45;  // a tap still tells why
    button("measures", [this] { govern("执行措施", openCityAction2Attached); }).alpha = light;
    button("supply", [this] { govern("查看详细", openCityAction2Speciality); }).alpha = light;
    button("details", [this] { openCityDetails(town_); });
    button("sites", [this] { openCitySites(town_, game_); });
    button("build_all_building", [this] { askToBuildAll(town_, game_); });
    button("show_building", [this] {
      isShowBuilding_ = !isShowBuilding_;
      refill();
    });
  }

  FactGroup ownerFacts() const {
    const City capital = getCapital2Area(town_);
    FactGroup group{.facts = {{"势力", town_.influence() ? factionCell(town_.influence()) : TableCell{.text = "无主"}},
                              {"郡主城", capital ? capital.Name() : "无"},
                              {"田地", town_->Area},
                              {"每样产值", getCityProduceValue(town_)},
                              {"民忠", town_->MinZhong}}};
    if (!isCity2Player(town_)) return group;
    group.facts.insert(group.facts.end(), {{"治安", town_->ZhiAn}, {"府库", doNumber(town_->extra.money, "两")}});
    std::vector<std::string> goods;
    for (Id good : town_->extra.city_speciality) addOnce(goods, good.text());
    group.prose = goods.empty() ? "" : coloured("出产　", theme::muted) + join(goods, "、");
    return group;
  }

  FactGroup submissionFacts() const {
    if (!town_.story().player()) return {};
    const TownAbsorption order = absorption();
    if (order.strength() <= 0) return {.heading = "收归", .prose = order.why() + "。"};
    const bool suffices = order.why().empty();
    return {.heading = "收归",
            .facts = {{"我军实力", TableCell{.text = doNumber(order.strength()),
                                             .colour = suffices ? theme::friendly : theme::foe,
                                             .sign = suffices ? "yes" : "warning"}}},
            .prose = "军事实力大于人口，即可收编。"};
  }

  TownAbsorption absorption() const { return {town_.story().player(), town_}; }

  void govern(std::string_view deed, void (*open)(City, City, PlayedGame)) {
    if (!refuses(whyNotGoverned(town_, town_.story().player(), deed))) open(getCapital2Area(town_), town_, game_);
  }

  City town_;
  const PlayedGame game_;
  bool isShowBuilding_ = true;
};

void openCorveeLevy(City town, City capital, PlayedGame game) {
  OrderForm form("征发徭役", "images/event/corvee",
                 "征调民夫到郡主城服役，每十人为它的府库添一两。至多十人抽一，民忠因此下降。");
  auto& order = form.fills(CorveeLevy{town, capital});
  form.facts = OrderForm::Facts{{"前往", capital.Name()}};
  form.amount("民夫", order.people, Limits{order.mostPeople(), order.mostPeople()}).in("人");
  openCommand(form, game);
}

PlacePage describeMeasures(City town, City capital) {
  const auto levy = [capital](City place, PlayedGame game) { openCorveeLevy(place, capital, game); };
  const auto supply = [capital](City place, PlayedGame game) { openCityAction2Speciality(capital, place, game); };
  using namespace placeCommand;
  return {.picture = "images/place/village",
          .figures = {placeFigure::people(town),
                      placeFigure::produce(town),
                      placeFigure::land(town),
                      {"friend", "民忠", town->MinZhong}},
          .tabs = {goodsTab(town), placeFacts(town)},
          .cards = {ownersCommand("governor", "任命太守", "office", openCityLeader, says("有太守，方可兴办村镇学堂")),
                    ownersCommand("corvee", "征发徭役", "people", levy, says("民夫前往" + capital.Name()),
                                  says(CorveeLevy{town, capital}.isUnderWay() ? "民夫已在途中。" : "")),
                    ownersCommand("supply", "物资往来", "caravan", supply, says("与" + capital.Name() + "互运物产")),
                    funding(), working(), officers(), armies(), level()},
          .tools = {details(), goods(), editor()}};
}

}  // namespace

void openTown(City place, PlayedGame game) { open<CityAffairL9Win>(global().winContainer, place, game); }

void openCityAction2Attached(City city, City town, PlayedGame game) {
  openPlaceWindow(town, game, [city](City place) { return describeMeasures(place, city); });
}
