#include "screens/map/affairs.hpp"

#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "realm/actions/styles.hpp"
#include "realm/army/codes.hpp"
#include "realm/city/attached.hpp"
#include "realm/city/place.hpp"
#include "realm/city/region.hpp"
#include "realm/city/residents.hpp"
#include "realm/faction/faction.hpp"
#include "screens/global/messages.hpp"
#include "screens/map/sheets/chosen_sheets.hpp"
#include "store/actions.hpp"
#include "store/story.hpp"

namespace {

// Who may look into a place.
enum Access { anybody, owner, ownerOfRegion };

struct PlaceWindow {
  Id look;
  ToCome window;
  Access access = owner;
};

constexpr PlaceWindow placeWindows[] = {
    {"L9"_id, ToCome::CityAffairL9Win, anybody},
    {"L10"_id, ToCome::CityAffairL9Win, anybody},
    {"L13"_id, ToCome::CityAffairL13Win, ownerOfRegion},
    {"L14"_id, ToCome::CityAffairL14Win},
    {"L81"_id, ToCome::CityAffairL14Win},
    {"L32"_id, ToCome::CityAffairL32Win, ownerOfRegion},
    {"L36"_id, ToCome::CityAffairL37Win, ownerOfRegion},
    {"L37"_id, ToCome::CityAffairL37Win, ownerOfRegion},
    {"L26"_id, ToCome::CityAffairL26Win, ownerOfRegion},
    {"L38"_id, ToCome::CityAffairL26Win, ownerOfRegion},
    {"L40"_id, ToCome::CityAffairL40Win, ownerOfRegion},
    {"N100"_id, ToCome::CityAffairN100Win},
    {"N102"_id, ToCome::CityAffairN102Win},
    {"N103"_id, ToCome::CityAffairN103Win},
    {"N104"_id, ToCome::CityAffairN104Win},
    {"N107"_id, ToCome::CityAffairN107Win},
    {"N108"_id, ToCome::CityAffairN108Win},
    {"N109"_id, ToCome::CityAffairN109Win},
    {"N110"_id, ToCome::CityAffairN110Win},
    {"N111"_id, ToCome::CityAffairN111Win},
    {"N112"_id, ToCome::CityAffairN112Win},
    {"N113"_id, ToCome::CityAffairN113Win},
    {"N114"_id, ToCome::CityAffairN114Win},
    {"N115"_id, ToCome::CityAffairN115Win},
    {"N116"_id, ToCome::CityAffairN116Win},
    {"N117"_id, ToCome::CityAffairN117Win},
    {"N118"_id, ToCome::CityAffairN118Win},
    {"N119"_id, ToCome::CityAffairN119Win},
};

constexpr std::pair<Id, ToCome> armyWindows[] = {
    {armyType::battle, ToCome::SetBattleArmyActionWin},     {armyType::bandits, ToCome::SetBattleArmyActionWin},
    {armyType::caravan, ToCome::SetBusinessArmyActionWin},  {armyType::explorers, ToCome::SetExploreArmyActionWin},
    {armyType::exploring, ToCome::SetExploreArmyActionWin}, {armyType::transport, ToCome::SetTransportArmyActionWin},
    {armyType::builders, ToCome::SetBuildArmyActionWin},
};

CityAffair alone(ToCome window, City city) { return {window, {city}}; }

// A place that the list lacks opens alone: never on another city.
CityAffair among(ToCome window, City city, std::vector<City> cities) {
  const auto index = size_t(std::ranges::find(cities, city) - cities.begin());
  return index < cities.size() ? CityAffair{window, std::move(cities), index} : alone(window, city);
}

CityAffair notTaken(City key) {
  if (!key) return {.message = "主公，此地须占领后才能查看。"};
  return {.message = fmt::format("主公，此地须占领【{}】后才能查看。", key.Name())};
}

CityAffair passAffair(City pass) {
  const ToCome window = isPassMainCity(pass) ? ToCome::CityAffairL11Win : ToCome::CityAffairWin;
  if (!isCity2Player(pass)) return alone(window, pass);
  const auto sharesCity = [&](City other) { return other->extra.pass_main == pass->extra.pass_main; };
  return among(window, pass, filtered(getInfluenceCity(pass.influence(), Look::oldPass), sharesCity));
}

CityAffair palaceAffair(City palace) {
  const Influence faction = palace.influence();
  if (const Hero king = getKing(faction); king && king->Position == palace->BuildingID)
    return alone(ToCome::CityAffairL500Win, palace);
  const bool idle = getCityHero(palace, {"I8"_id}, {"H2"_id, "H1"_id}).empty();
  if (!idle || getInfluenceCity(faction, Look::palace).size() <= 1)
    return {.message = "天子尚不在本城，此宫暂不能开放。"};
  return {.message =
              "天子不在本城，此宫可为迁都所用。如果城市等级达到【都城】等级，且有皇宫，就能迁都于此。"
              "如不需此宫，臣可马上安排拆除，是否拆除？",
          .offersDemolition = true};
}

CityAffair examinationAffair(City hall) {
  const Influence faction = hall.influence();
  if (faction->extra.palace_examination > 0) return {.message = "本年度的殿试已经结束。"};
  if (!faction.Leader() || faction.Leader()->Position != hall->BuildingID)
    return {.message = "君主需在本城才能举办殿试。"};
  return alone(ToCome::CityAffairL501Win, hall);
}

CityAffair ownFacilityAffair(City facility) {
  if (facility.isMatchCityLook(Look::emptyPlot)) return alone(ToCome::SetAttachedCity2BuildWin, facility);
  if (facility.isMatchCityLook(Look::outpost)) return {};
  if (facility->LookID == "L500"_id) return palaceAffair(facility);
  if (facility->LookID == "L501"_id) return examinationAffair(facility);
  return alone(ToCome::CityAffair2AttachedWin, facility);
}

void showBuildingSite(Army team) {
  const std::string& place = team.story().reference.city_look[team->extra.building_type].Level;
  for (Action work : getAction2Styles(team.story(), {actionStyle::newPlace, actionStyle::newFacility}))
    if (work->army == team->ID && !place.empty())
      return alert(fmt::format("正在修建【{}】，还有{}天完工。", place, numberText(work->Days)));
}

}  // namespace

CityAffair getCityAffair(City city) {
  if (!city) return {};
  const bool own = isCity2Player(city);
  if (city->LookID == "L11"_id) return passAffair(city);
  if (const auto row = std::ranges::find(placeWindows, city->LookID, &PlaceWindow::look);
      row != std::end(placeWindows)) {
    if (own || row->access == anybody) return alone(row->window, city);
    return notTaken(row->access == ownerOfRegion ? getCapital2Area(city) : City());
  }
  if (city->LookID.text().find('N') != std::string::npos) return alone(ToCome::CityAffairWin, city);
  if (const City parent = isAttachedCity(city)) return own ? ownFacilityAffair(city) : notTaken(parent);
  if (!own) return alone(ToCome::CityAffairWin, city);
  return among(ToCome::CityAffairWin, city, getInfluenceCity(city.influence(), Look::mainCity));
}

void showCityAffair(City city) {
  const CityAffair affair = getCityAffair(city);
  if (affair.window) return openPlaceSheet(affair.cities[affair.index], *affair.window);
  if (affair.message.empty()) return;
  if (!affair.offersDemolition) return alert(affair.message);
  confirm(affair.message, [city] {
    clearCity2Attached(city);
    alert("皇宫已被拆除。");
  });
}

void showArmyAffair(Army army) {
  if (!army) return;
  if (army->ArmyType == armyType::buildingSite) return showBuildingSite(army);
  const auto row = std::ranges::find(armyWindows, army->ArmyType, &std::pair<Id, ToCome>::first);
  openArmySheet(army, row == std::end(armyWindows) ? ToCome::SetOtherArmyActionWin : row->second);
}

void showShipAffair(Action voyage) {
  if (voyage) notYet(ToCome::InfluenceTrade2ShipDetailsWin);
}
