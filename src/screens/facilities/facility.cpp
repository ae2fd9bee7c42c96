// The facilities without a garrison. A kind is a row here, and its action in facility_actions.cpp.
#include "base/list_text.hpp"
#include "realm/throne/places/facilities.hpp"
#include "realm/world/city/codes.hpp"
#include "realm/world/city/granary.hpp"
#include "realm/world/city/production.hpp"
#include "realm/world/city/siege.hpp"
#include "screens/facilities/facilities.hpp"
#include "screens/facilities/facility_actions.hpp"
#include "screens/places/place_parts.hpp"

namespace {

KeyFigure foodCapacity(City place) { return {"food", "粮食容量", getCityFoodCapacity(place)}; }
KeyFigure reconstructions(City place) { return {"patrol", "每次改造", GoodsReconstruction{place}.capacity()}; }
KeyFigure detection(City place) { return {"search", "探索值", std::floor(getDetectionValue(place))}; }
KeyFigure deterrence(City place) { return {"foe", "震慑", static_cast<double>(getCitiesInFear(place).size()), "座"}; }
KeyFigure daysLeft(City place) {
  constexpr double aMonth = 30;
  const double days = getPontoonDays(place).value_or(0);
  return {"turn", "尚可使用", days, "天", 0, days <= aMonth};
}

struct FacilityKind {
  Id look;
  const char* picture;
  const char* effect;
  KeyFigure (*figure)(City);
  std::vector<CityCommand (*)()> actions;  // the first is the main one
  const char* lacks = "";                  // one of the usual cards
};

const std::vector<FacilityKind>& facilityKinds() {
  using namespace facilityAction;
  // clang-format off
  static const std::vector<FacilityKind> kinds{
    {builtLook::granary, "images/place/granary", "扩充我方的粮仓。每季增进周边我方城池的农耕与田地。", foodCapacity, {}, "working_status"},
    {builtLook::school, "images/place/school", "每季增进周边我方城池的学术。在此的官员每月可能习得谋略或内政技能。", placeFigure::officials, {}},
    {builtLook::warehouse, "images/place/warehouse", "扩充我方的粮仓。每季增进周边我方城池的农耕与田地。", foodCapacity, {release}},
    {builtLook::drillGround, "images/place/drill-ground", "每季增进周边我方城池的军事。在此的官员每月可能习得战斗技能。", placeFigure::officials, {}},
    {builtLook::infirmary, "images/place/infirmary", "每季增进周边我方城池的医学。在此的官员每月可能延寿，也可能从此淡泊。", placeFigure::officials, {}},
    {builtLook::workshops, "images/place/workshops", "每季增进周边我方城池的艺术与工艺。驻军由别城输送，多于邻城便可震慑，使其兵员不得出入。", deterrence, {introduction, strengthProduce}},
    {builtLook::lumberYard, "images/place/lumber-yard", "每季增进周边我方城池的建筑与工艺。可引入以木材为料的特产。", placeFigure::officials, {introduction}},
    {builtLook::arsenal, "images/place/arsenal", "每季增进周边我方城池的武器与工艺。", reconstructions, {reconstruction}},
    {builtLook::shrine, "images/place/shrine", "每季增进周边我方城池的宗教与开化。", detection, {divination}},
    {builtLook::shipyard, "images/place/shipyard", "每季增进周边我方城池的航海与工艺。", placeFigure::officials, {shipbuilding}},
    {builtLook::pontoon, "images/place/pontoon", "部队可由此渡河。日数用尽即毁，按月修葺则每月延长三十天。", daysLeft, {pontoonUpkeep, bridgehead}},
  };
  // clang-format on
  return kinds;
}

std::string describeEffect(City facility, const FacilityKind& kind) {
  if (facility->LookID != builtLook::workshops) return kind.effect;
  const std::string afraid = listText(getCitiesInFear(facility), &City::Name);
  return kind.effect + (afraid.empty() ? "" : "现受震慑：" + afraid + "。");
}

PlacePage describeFacility(City facility, const FacilityKind& kind) {
  std::vector<CityCommand> own;
  for (const auto action : kind.actions) own.push_back(action());
  const auto effect = [&kind](City place) {
    return FactGroup{.heading = "功效", .prose = describeEffect(place, kind)};
  };
  const bool isGuarded = isOneOf(facility->LookID, {builtLook::pontoon, builtLook::workshops});
  PlacePage page{.picture = kind.picture,
                 .figures = {kind.figure(facility),
                             placeFigure::people(facility),
                             {"works", "每样产值", getCityProduceValue2(facility)},
                             isGuarded ? placeFigure::garrison(facility) : placeFigure::land(facility)},
                 .tabs = {placeFacts(facility, effect), goodsTab(facility)},
                 .cards = usualCards(own),
                 .tools = usualTools(),
                 .help = helpOnFacilities};
  std::erase_if(page.cards, [&](const CityCommand& card) { return card.name == kind.lacks; });
  if (!own.empty()) page.main = own.front();
  return page;
}

}  // namespace

void openFacility(City place, PlayedGame game) {
  const auto kind = std::ranges::find(facilityKinds(), place->LookID, &FacilityKind::look);
  if (kind != facilityKinds().end())
    openPlaceWindow(place, game, [&kind = *kind](City facility) { return describeFacility(facility, kind); });
}
