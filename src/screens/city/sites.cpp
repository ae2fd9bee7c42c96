#include "screens/city/sites.hpp"

#include <algorithm>

#include "base/lists.hpp"
#include "realm/affairs/governing/buildings.hpp"
#include "realm/affairs/governing/slots.hpp"
#include "realm/world/city/attached.hpp"
#include "realm/world/city/place.hpp"
#include "store/story.hpp"

namespace {

constexpr const char* plainView = "layouts/cityview/C1L10-plain";

std::string viewNameOf(const std::string& path) { return path.substr(path.rfind('/') + 1); }

const art::places::View* findView(const std::string& path) {
  static const auto byName = [] {
    std::map<std::string, art::places::View> read;
    for (const art::Row& row : art::readTable("cities/views.txt")) read.emplace(row[0], art::places::readView(row));
    return read;
  }();
  const auto found = byName.find(viewNameOf(path));
  return found == byName.end() ? nullptr : &found->second;
}

bool isPlot(City place) {
  return place->extra.delete_enabled <= 0 && !isAnyLook(place, {Look::palace, Look::ancestralHall});
}

// The oldest wards first, so that what a small city can build lies within its houses.
std::vector<int> wardsOfKind(const art::places::Layout& plan, bool forPalace) {
  std::vector<int> wards;
  for (int ward = 0; ward < std::ssize(plan.wards); ++ward)
    if (const std::string& kind = plan.wards[ward].kind; kind != "lake" && (kind == "palace") == forPalace)
      wards.push_back(ward);
  std::ranges::stable_sort(wards, {}, [&](int ward) { return plan.wards[ward].fromLevel; });
  return wards;
}

void giveWards(std::vector<CitySite>& sites, const art::places::Layout& plan) {
  std::vector<int> homes = wardsOfKind(plan, false), precincts = wardsOfKind(plan, true);
  for (CitySite& site : sites) {
    std::vector<int>& free = isMatchCityLook(site.look, Look::palace) ? precincts : homes;
    if (free.empty()) continue;
    site.ward = free.front();
    free.erase(free.begin());
  }
  // In a full city what stands goes before what is only planned.
  const auto givesWay = [](const CitySite& site) {
    return !site.place && site.ward >= 0 && !isMatchCityLook(site.look, Look::palace);
  };
  for (CitySite& site : sites) {
    if (site.ward >= 0 || !site.place) continue;
    const auto planned = std::find_if(sites.rbegin(), sites.rend(), givesWay);
    if (planned != sites.rend()) std::swap(site.ward, planned->ward);
  }
}

}  // namespace

bool CitySite::isBuilt() const { return place && !isVacantPlot(place); }

std::vector<CitySite> getCitySites(City city) {
  const auto inside = filtered(getAttachedCity(city), [](City place) { return !place.isMatchCityLook(Look::outpost); });
  std::vector<CitySite> sites;
  for (City plot : filtered(inside, isPlot)) sites.push_back({plot->LookID, plot});
  const std::vector<Id> slots = getCitySlots(city);
  for (Id look : slots) {
    const auto building = std::ranges::find_if(inside, [&](City one) { return one->LookID == look && !isPlot(one); });
    sites.push_back({look, building == inside.end() ? City() : *building});
  }
  const std::vector<City> halls = getAttachedCity(city, Look::ancestralHall);
  for (City place : inside) {
    const bool isListed = std::ranges::find(sites, place, &CitySite::place) != sites.end();
    if (!isListed && (!contains(halls, place) || place == halls.front())) sites.push_back({place->LookID, place});
  }
  giveWards(sites, *getCityViewKind(city).layout);
  std::erase_if(sites, [&](const CitySite& site) { return !site.place && getCityBuilding(city, site.look); });
  return sites;
}

std::string getCityViewPath(City city) { return findView(city->extra.city_view) ? city->extra.city_view : plainView; }

const art::places::View& getCityViewKind(City city) { return *findView(getCityViewPath(city)); }

stage::Box getBuildingSheet(const art::places::Building& building) {
  const auto [size, foot] = art::places::sheetOf(building);
  return {-foot.x, -foot.y, size.x, size.y};
}
