#include "realm/affairs/treasury/levies.hpp"

#include <cmath>

#include "base/lists.hpp"
#include "base/text.hpp"
#include "realm/affairs/actions/foreign_trade.hpp"
#include "realm/affairs/governing/ancestral_halls.hpp"
#include "realm/affairs/works/labour.hpp"
#include "realm/world/city/codes.hpp"
#include "realm/world/city/households.hpp"
#include "realm/world/common/action_styles.hpp"
#include "realm/world/common/game_rules.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/goods/stocks.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/offices/ministers.hpp"
#include "store/actions.hpp"
#include "store/story.hpp"

namespace {

using Levies = std::vector<Levy>;

template <class Of> Levies ofEach(const std::vector<City>& places, Of of) {
  Levies levies;
  for (City place : places) levies.push_back({place, of(place)});
  return levies;
}

// ---- taxes

template <auto of> Levies tax(Influence faction, double power) {
  return ofEach(getInfluenceCity(faction, Look::mainCity), [power](City city) -> double { return of(city, power); });
}

double ofHalls(City city, double power) {
  return std::ceil(double(getAncestralHalls(city).size()) * getMathSQRT(power));
}
double ofLandowners(City city, double power) {
  return getHouseHold2Offical(city) * power + city->extra.household_big * getMathSQRT(power);
}
double ofMerchants(City city, double power) { return getCityBusinessMan(city) * getMathPow(power, 0.3); }
double ofWorkshops(City city, double power) { return getCityWorker(city) * getMathPow(power, 0.2); }
double ofTheIdle(City city, double power) {
  const double busy = getCityWorker(city) + getCityBusinessMan(city) + getCityFarmer(city);
  return std::max(0., city->People - busy) * getMathPow(power, 0.1);
}
double ofTreasury(City city, double) { return std::floor(city->extra.money / 10); }

// ---- donations

constexpr std::string_view schoolLooks =
    "L26,L110,L112,L113,L120,L135,L137,L138,L145,L170,L191,L194,L195,L230,L231,L244,L245,L262,L317,L318,L319,L400,"
    "L441,L449,L450,L501,L2100,L2101,L2102,L2132,L2135,L2142";
constexpr std::string_view templeLooks =
    "L13,L27,L153,L154,L171,L206,L211,L236,L237,L309,L310,L311,L312,L331,L380,L389,L402,L422";

double countPlaces(Influence faction, std::string_view looks) {
  const std::vector<std::string> codes = split(looks);
  return sumOf(getInfluenceCity(faction), [&](City place) { return contains(codes, Id(place->LookID).text()); });
}

double forWorks(Influence faction) { return 5000 * double(getWorksLongerThan(faction, 30).size()); }
double forRoads(Influence faction) { return 1000. * double(faction.story().config->rules.express_way.size()); }
double forTheWall(Influence faction) { return isGreatWall(faction.story()) ? 3000 : 0; }
double forSchools(Influence faction) { return 300 * countPlaces(faction, schoolLooks); }
double forTemples(Influence faction) { return 500 * countPlaces(faction, templeLooks); }

// Each rich city is asked for as much, times the root of the minister's power.
template <auto rate> Levies donation(Influence faction, double power) {
  constexpr double donorsWealth = 1000000;
  return ofEach(getInfluenceCity(faction, Look::mainCity),
                [asked = std::ceil(rate(faction) * getMathSQRT(power))](City city) {
                  return city->extra.money > donorsWealth ? std::min<double>(city->extra.money, asked) : 0;
                });
}

// ---- subsidies

double getStipend(Hero graduate) {
  switch (originOf(graduate)) {
    case Origin::primus: return 50000;
    case Origin::topThree: return 12000;
    case Origin::palaceGraduate: return 5000;
    case Origin::provincialGraduate: return 1000;
    case Origin::classics:
    case Origin::law:
    case Origin::strategy:
    case Origin::martial: return 3000;
    default: return 0;
  }
}

Levies toGraduates(Influence faction, double power) {
  Levies levies;
  for (Hero graduate : getInfluenceHero2Examination(faction))
    if (const City home = faction.story().cities[graduate->Place]; home.influence() == faction)
      levies.push_back({home, -getStipend(graduate) * getMathSQRT(power)});
  return levies;
}

Levies toTenants(Influence faction, double power) {
  return ofEach(getInfluenceCity(faction, Look::mainCity),
                [power](City city) { return -city->extra.household_farm * power; });
}

Levies toConscripts(Influence faction, double power) {
  return ofEach(getInfluenceCity(faction), [power](City place) { return -place->NormalSoldier * power; });
}

Levies toPassGuards(Influence faction, double power) {
  return ofEach(getInfluenceCity(faction, Look::pass), [power](City pass) { return -2 * pass->ArmyCount * power; });
}

Levies toExporters(Influence faction, double power) {
  Stock gains;
  for (Action line : getAction2Style(faction.story(), actionStyle::exportOrder)) {
    const auto order = decode<ExportOrder>(line->Content);
    gains.add(order.speciality, order.gain);
  }
  Levies levies;
  for (const auto& [good, gain] : gains) {
    const auto makers = filtered(getInfluenceCity(faction, Look::mainCity),
                                 [name = good](City city) { return isHaveCitySpeciality(city, name); });
    for (City city : makers) levies.push_back({city, -std::sqrt(gain) * power / double(makers.size())});
  }
  return levies;
}

struct Entry {
  MinisterCommand command;
  Levies (*levies)(Influence, double power);
};
constexpr Entry entries[] = {{ministerCommand::collectFromHalls, tax<ofHalls>},
                             {ministerCommand::taxLandowners, tax<ofLandowners>},
                             {ministerCommand::taxMerchants, tax<ofMerchants>},
                             {ministerCommand::taxWorkshops, tax<ofWorkshops>},
                             {ministerCommand::taxTheIdle, tax<ofTheIdle>},
                             {ministerCommand::taxTreasuries, tax<ofTreasury>},
                             {ministerCommand::collectForWorks, donation<forWorks>},
                             {ministerCommand::collectForRoads, donation<forRoads>},
                             {ministerCommand::collectForTheWall, donation<forTheWall>},
                             {ministerCommand::collectForSchools, donation<forSchools>},
                             {ministerCommand::collectForTemples, donation<forTemples>},
                             {ministerCommand::payGraduates, toGraduates},
                             {ministerCommand::payTenants, toTenants},
                             {ministerCommand::payConscripts, toConscripts},
                             {ministerCommand::payPassGuards, toPassGuards},
                             {ministerCommand::payExporters, toExporters}};

double getFees(Influence faction, MinisterCommand command, Id stations) {
  const auto minister = getActingMinister(faction, command);
  if (!minister) return 0;
  const double count = sumOf(getInfluenceCity(faction), [stations](City place) { return place->LookID == stations; });
  return count * count * minister->power;
}

}  // namespace

std::vector<Levy> getLevies(Influence faction, MinisterCommand command) {
  const auto minister = getActingMinister(faction, command);
  return minister ? std::ranges::find(entries, command, &Entry::command)->levies(faction, minister->power) : Levies();
}

double sumOfLevies(const std::vector<Levy>& levies) {
  return sumOf(levies, [](const Levy& levy) { return levy.money; });
}

double drawLevies(const std::vector<Levy>& levies) {
  for (const auto& [place, money] : levies) place.edit().extra.money -= money;
  return sumOfLevies(levies);
}

double getSeasonsLevies(Influence faction) {
  return sumOf(entries, [faction](const Entry& entry) { return sumOfLevies(getLevies(faction, entry.command)); });
}

double getPostHouseFees(Influence faction) {
  return getFees(faction, ministerCommand::chargePostHouses, builtLook::postHouse);
}
double getCanalFees(Influence faction) {
  return getFees(faction, ministerCommand::chargeCanals, placeLook::canalStation);
}
