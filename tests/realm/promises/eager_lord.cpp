#include "eager_lord.hpp"

#include "realm/affairs/technology/requirements.hpp"
#include "realm/affairs/trade/sea_charts.hpp"
#include "realm/throne/army/caravan_orders.hpp"
#include "realm/throne/army/field_endings.hpp"
#include "realm/throne/army/field_order.hpp"
#include "realm/throne/army/garrison_orders.hpp"
#include "realm/throne/army/site_work.hpp"
#include "realm/throne/army/stratagem_orders.hpp"
#include "realm/throne/army/teams.hpp"
#include "realm/throne/city/administration.hpp"
#include "realm/throne/city/credit.hpp"
#include "realm/throne/city/developing.hpp"
#include "realm/throne/city/governors.hpp"
#include "realm/throne/city/harbour_orders.hpp"
#include "realm/throne/city/harsh_measures.hpp"
#include "realm/throne/city/house_orders.hpp"
#include "realm/throne/city/markets.hpp"
#include "realm/throne/city/palace.hpp"
#include "realm/throne/city/realm_works.hpp"
#include "realm/throne/city/research.hpp"
#include "realm/throne/council/culture.hpp"
#include "realm/throne/council/economy.hpp"
#include "realm/throne/council/land.hpp"
#include "realm/throne/diplomacy/foreign_orders.hpp"
#include "realm/throne/diplomacy/service.hpp"
#include "realm/throne/diplomacy/spying.hpp"
#include "realm/throne/diplomacy/trade_wars.hpp"
#include "realm/throne/diplomacy/treaties.hpp"
#include "realm/throne/officer/favours.hpp"
#include "realm/throne/officer/hiring.hpp"
#include "realm/throne/orders/surroundings.hpp"
#include "realm/throne/places/facilities.hpp"
#include "realm/throne/places/towns.hpp"
#include "realm/throne/rites/library.hpp"
#include "realm/world/army/codes.hpp"
#include "realm/world/city/attached.hpp"
#include "realm/world/city/palace.hpp"
#include "realm/world/city/region.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/goods/stocks.hpp"
#include "realm/world/officer/kin.hpp"
#include "realm/world/officer/officials.hpp"
#include "realm/world/officer/opinion.hpp"
#include "store/story.hpp"

namespace {

template <class T> T first(const std::vector<T>& offered) { return offered.empty() ? T() : offered.front(); }
Id first(const Stock& offered) { return offered.empty() ? Id() : offered.begin()->first; }

Stock one(Id good) {
  Stock stock;
  stock.add(good, 1);
  return stock;
}

// What it asks for is there.
template <class Order> bool give(Order order) {
  const Command command(order);
  for (const auto& [good, count] : command.price().goods) setInfluenceResource2Name(command.payer(), good, count);
  return carryOut(command).done;
}

bool enact(City city, const CouncilMeasure& measure) {
  Meeting meeting(city, {});
  if (measure.entries.empty()) return false;
  enactMeasure(meeting, measure, {measure.entries.front()});
  return true;
}

constexpr double someMoney = 100000;
constexpr Id shipyard = "N115"_id, pontoon = "N116"_id;

bool build(City city, Id look) {
  Army2Build order{city, look};
  order.leader = first(order.leaders());
  order.station = first(order.stations());
  ArmyRow team = order.draft();
  order.goal.path = findWayToSite(Army(&team), city.point());
  return give(order);
}

// Against every army in reach, until one is taken in.
bool plot(City city, ArmyPlot::Kind kind) {
  ArmyPlot order{city, kind};
  for (Army army : order.armies()) {
    order.army = army;
    order.officer = first(order.planners());
    if (order.officer && order.wouldSucceed(order.officer) && give(order)) return true;
  }
  return false;
}

// An army plunders the city that it attacks.
bool plunder(City city, CityPlunder::Booty booty) {
  return std::ranges::any_of(getOwnFieldArmies(city), [&](Army army) {
    CityPlunder order{city.influence(), city.story().cities[army->AttackCity], army, booty};
    if (order.target) order.receiver = first(order.receivers());
    return order.target && give(order);
  });
}

// Each gives one order from that place, if it can.
using Order = bool (*)(City);
constexpr Order orders[] = {
    [](City city) {
      CityInvestment order{.city = city, .money = someMoney};
      order.sites = order.openSites();
      return give(order);
    },
    [](City city) {
      CityInspection order{.city = city, .money = someMoney};
      order.officer = first(order.inspectors());
      return give(order);
    },
    [](City city) {
      return give(CityAutoBusiness{city, first(getCityStore(city)), 10});
    },
    [](City city) {
      const Id good = first(getCitySpeciality(city));
      const City target = getInfluenceCity(city.influence(), Look::mainCity).front();
      return give(GoodsTransport{city, target, one(good), GoodsTransport::monthly});
    },
    [](City city) {
      InfluenceCoin order{city};
      order.copper = order.mostCopper();
      give(order);
      return false;  // one city's copper makes no year's coins
    },
    [](City city) {
      return give(CityCredit{city, CityCredit::borrowByInstalments, 10000});
    },
    [](City city) {
      CityDepartment order{city};
      order.goods = {first(order.usable())};
      return give(order);
    },
    [](City city) {
      CityImmigrant order{city};
      order.target = first(order.targets());
      order.people = std::min(1000., order.mostPeople());
      return give(order);
    },
    [](City city) {
      CityEngineering order{city};
      order.overseer = first(order.overseers());
      return give(order);
    },
    [](City city) {
      OrderBorderTrade order{city};
      order.seller = first(order.sellers());
      if (!order.seller) return false;
      order.goods = one(first(getCityStore(order.seller)));
      return give(order);
    },
    [](City city) {
      OrderImport order{city, first(getForeignCapitals(city))};
      order.goods = one(first(order.offered()));
      order.carrier = first(getCarriers(city));
      return give(order);
    },
    [](City city) {
      OrderExport order{city, first(getForeignCapitals(city)), first(getInfluenceResource(city.influence())), 1};
      order.carrier = first(getCarriers(city));
      return give(order);
    },
    [](City city) {
      SendArmySoldier order{.city = city, .garrison = 100};
      order.target = first(order.targets());
      return give(order);
    },
    [](City city) {
      SendArmySoldier order{.city = city, .isStanding = true, .garrison = 100};
      order.target = first(order.targets());
      order.escort = first(order.escorts());
      return give(order);
    },
    [](City city) {
      ArmyRescue order{city};
      order.army = first(order.armies());
      order.men = std::min(100., order.mostMen());
      return give(order);
    },
    [](City city) {
      return give(WageBuyingWar{.city = city,
                                .target = first(getTradeRivals(city.influence())),
                                .officer = first(getTradeWarriors(city)),
                                .money = someMoney});
    },
    [](City city) {
      WageDumpingWar order{
          .city = city, .target = first(getTradeRivals(city.influence())), .officer = first(getTradeWarriors(city))};
      order.goods = {first(order.usable())};
      return give(order);
    },
    [](City city) {
      HeroMedication order{city.influence()};
      order.good = first(order.remedies());
      order.officer = first(order.patients());
      return give(order);
    },
    [](City city) {
      EnvoyDispatch order{{city}};
      order.lord = city.story().random.pick(order.lords());
      order.envoy = first(order.envoys());
      give(order);
      return false;  // each of them carries one request
    },
    [](City city) {
      for (Army team : getInfluenceArmy(city.influence(), {armyType::builders}))
        if (const FieldOrder begin = orderBuilding(team); begin.give && team->MovePath.empty()) begin.give();
      return false;
    },
    [](City city) {
      JointCampaign order{{city}};
      order.lord = first(order.lords());
      order.envoy = first(order.envoys());
      order.allies = order.alliesOnOffer();
      return give(order);
    },
    [](City city) { return plot(city, ArmyPlot::disturbance); },
    [](City city) { return plot(city, ArmyPlot::fakeOrder); },
    [](City city) {
      const Army army = first(getOwnFieldArmies(city));
      const FieldOrder retreat = army ? orderQuickRetreat(army) : FieldOrder();
      if (retreat.give) retreat.give();
      return bool(retreat.give);
    },
    [](City city) { return give(GreatWallOrder{city.influence()}); },
    [](City city) {
      for (const ExpressWayRow& way : city.story().reference.city_station2)
        if (give(ExpressWayOrder{city.influence(), &way})) return true;
      return false;
    },
    [](City city) { return give(ExaminationPreparation{city.influence()}); },
    [](City city) { return enact(city, draftGrainLevy(city.influence())); },
    [](City city) { return enact(city, draftAcademyFunds(city.influence())); },
    [](City city) {
      return std::ranges::any_of(getBookProjects(city.influence()), [&](const BookProject& project) {
        return beginBook(city.influence(), project.book->ID);
      });
    },
    [](City city) {
      ArmyEncourage order{city, first(getOwnFieldArmies(city)), first(getIdleOfficials(city))};
      return give(order);
    },
    [](City city) { return enact(city, draftFieldLease(city.influence())); },
    [](City city) { return enact(city, draftHiredFarmers(city.influence())); },
    [](City city) {
      const City other = getInfluenceCity(city.influence(), Look::mainCity).back();
      CityLeader order = CityLeader::asItStands(other);
      order.officer = first(getIdleOfficials(city));
      return other != city && give(order);
    },
    [](City city) {
      CityTechnology order{city};
      order.technology = first(getOpenTechnologies(city, {}));
      order.officer = first(order.scholars());
      return give(order);
    },
    [](City city) { return build(city, siteLook::newTown); },
    [](City city) { return build(city, shipyard); },
    [](City city) { return build(city, pontoon); },
    [](City city) {
      return std::ranges::any_of(getInfluenceCity(city.influence()), [&](City port) {
        OpenShipLine order{.city = port, .crew = 3000, .funds = someMoney};
        order.route = first(order.routes());
        order.captain = first(getCaptains(port));
        order.ships = getShipsAtHand(city.influence());
        order.crew = std::min(order.crew, order.mostCrew());
        return give(order);
      });
    },
    [](City city) {
      return std::ranges::any_of(getInfluenceCity(city.influence()), [&](City port) {
        SendOceanVoyage order{.city = port, .money = someMoney};
        for (const auto* land : order.destinations()) {
          order.chart = land->route;
          if (give(order)) return true;
        }
        return false;
      });
    },
    [](City city) {
      return std::ranges::any_of(getAttachedCity(city), [&](City office) {
        HouseEscort order{office, {}, one(first(getCityStore(city)))};
        if (order.whyClosed().empty()) order.target = first(order.targets());
        return order.target && give(order);
      });
    },
    [](City city) {
      return std::ranges::any_of(getInfluenceCity(city.influence()), [&](City yard) {
        ShipyardOrder order{yard};
        order.ship = first(order.offers());
        order.count = 1;
        return yard->LookID == shipyard && give(order);
      });
    },
    [](City city) {
      return std::ranges::any_of(getInfluenceCity(city.influence(), Look::townOrVillage), [&](City town) {
        CorveeLevy order{town, getCapital2Area(town)};
        order.people = std::min(100., order.mostPeople());
        return give(order);
      });
    },
    [](City city) { return plunder(city, CityPlunder::wealth); },
    [](City city) { return plunder(city, CityPlunder::people); },
    [](City city) {
      CityBusiness order{.city = city, .isQuick = true};
      order.leader = first(order.leaders());
      order.partner = first(order.partners());
      order.men = order.mostMen();
      return give(order);
    },
    [](City city) {
      MineSupervision order{getPalace(city)};
      order.official = first(order.officials());
      order.region = first(order.regions());
      return order.city && give(order);
    },
    [](City city) {
      VolunteerCall order{getPalace(city)};
      order.leader = first(order.leaders());
      order.target = first(order.targets());
      return order.city && give(order);
    },
    [](City city) {
      constexpr double delight = 1000;
      const std::vector<Hero> wives = getCouple(city.influence().Leader());
      for (Hero wife : wives) setHeroGoodOpinion(wife, delight);
      return !wives.empty();
    },
    [](City city) {
      CourtRelocation order{getPalace(city)};
      if (!order.city) return false;
      order.capital = first(order.capitals());
      return give(order);
    }};

}  // namespace

void EagerLord::giveOrders(Influence faction) {
  constexpr double plenty = 1e9;
  faction.edit().Money = faction.edit().Food = plenty;
  if (faction.story().date().isFstRoundOfYear()) given_.clear();
  given_.resize(std::size(orders));
  std::vector<City> cities = faction.story().random.randomSort(getInfluenceCity(faction, Look::mainCity));
  cities.resize(std::min(cities.size(), std::size_t(5)));  // another round, another city
  for (City city : cities) city.edit().NormalSoldier += 10000;
  for (std::size_t i = 0; i < given_.size(); ++i)
    if (!given_[i]) given_[i] = std::ranges::any_of(cities, orders[i]);
}
