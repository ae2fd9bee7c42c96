#include <gtest/gtest.h>

#include "realm/affairs/governing/academies.hpp"
#include "realm/affairs/governing/plots.hpp"
#include "realm/world/city/attached.hpp"
#include "realm/world/city/neighbours.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/city/residents.hpp"
#include "realm/world/city/troop_kinds.hpp"
#include "realm/world/goods/lines.hpp"
#include "support/two_realms.hpp"

using CityRecord = TwoRealms;

TEST_F(CityRecord, PeopleAreCappedByTheKindOfPlace) {
  const City place = city("C1");
  for (const auto& [look, cap] : {std::pair{"N101"_id, 800000},
                                  {"L9"_id, 800000},
                                  {"L10"_id, 300000},
                                  {"L39"_id, 600000},
                                  {"L42"_id, 120000},
                                  {"L1"_id, 3600000},
                                  {"L14"_id, 5000000}}) {
    place.LookID(look);
    place.People(5000000);
    EXPECT_EQ(place->People, cap) << look.text();
  }
}

TEST_F(CityRecord, AGarrisonWithoutALordIsLimitedByThePeople) {
  const City held = city("C1", han);
  const City lordless = city("C2");
  held.ArmyCount(700000);
  lordless.ArmyCount(500000);
  EXPECT_EQ(held->ArmyCount, 600000);
  EXPECT_EQ(lordless->ArmyCount, 200000);
}

TEST_F(CityRecord, HouseholdsFollowThePeopleUntilTheyAreWritten) {
  const City town = city("C1", han, R"({"People": 10000})");
  EXPECT_EQ(town.household(), 1800);
  town.household(8000);
  town.household_big(8000);
  town.household_farm(8000);
  town.People(20000);
  EXPECT_EQ(town.household(), 5000);
  EXPECT_EQ(town->extra.household_big, 2000);
  EXPECT_EQ(town->extra.household_farm, 3000);
}

TEST_F(CityRecord, AFacilityIsCalledByItsLookUntilItIsCleared) {
  const City workshop = facility("F1", city("C1", han), "N110"_id);
  setNewSpeciality2City(workshop, Id("铁锄"));
  EXPECT_EQ(workshop.Name(), story.reference.city_look["N110"_id].Level);
  EXPECT_FALSE(isEnterableCity(workshop));

  clearCity2Attached(workshop);
  EXPECT_EQ(workshop.Name(), "待建地");
  EXPECT_EQ(workshop.DealValue() + workshop.CultureValue(), 20);
  EXPECT_EQ(getCitySpecialityCount2Produce(workshop), 0);
  EXPECT_TRUE(isAttachedCity(workshop));
}

TEST_F(CityRecord, APostIsHeldOnlyByAnOfficerOfItsFactionWhoIsThere) {
  const City academy = city("C1", han);
  const Hero doctor = officer("H1", academy);
  academy.edit().extra.learning_doctor = doctor->ID;
  EXPECT_EQ(LearningDoctor(academy), doctor);
  doctor.Position(city("C2", han)->ID);
  EXPECT_FALSE(LearningDoctor(academy));
}

TEST_F(CityRecord, ANewPlaceAndTheMainCitiesInReachBecomeNeighbours) {
  const City near = city("C1", han, R"({"PositionX": 900, "PositionY": 0})");
  const City onTheEdge = city("C2", chu, R"({"PositionX": 0, "PositionY": 1000})");
  const City beyond = city("C3", han, R"({"PositionX": 1001, "PositionY": 0})");
  const City camp = city("C4", han, R"({"LookID": "N112", "PositionX": 0, "PositionY": 0})");
  for (int times = 0; times < 2; ++times) findNeighbours(camp);
  EXPECT_EQ(getNearCity(camp), (std::vector{near, onTheEdge}));
  EXPECT_EQ(near->NearCity, std::vector{camp->ID});
  EXPECT_TRUE(beyond->NearCity.empty());
  EXPECT_EQ(getNearCity2(camp), std::vector{onTheEdge});

  const City temple = city("C5", han, R"({"LookID": "L27", "NearCity": "C3"})");
  setNewCityToNearCity(temple);
  EXPECT_TRUE(temple->NearCity.empty());
  EXPECT_TRUE(isNearCity(beyond, temple->ID));
}

TEST_F(CityRecord, TroopKindsAreListedOnceAndTheSpecialOneIsNeverStored) {
  const City home = city("C1", han, R"({"SpecialArmy": "B041", "ArmyStyle": "B005,,B005"})");
  EXPECT_EQ(getArmyStyle(home), (std::vector{"B002"_id, "B041"_id, "B005"_id}));
  addArmyStyle(home, "B022"_id);
  addArmyStyle(home, "B9999"_id);
  EXPECT_EQ(home->ArmyStyle, (std::vector{"B002"_id, "B005"_id, "B022"_id}));
}

TEST_F(CityRecord, OfficialsAreItsOwnGrownAndKnownOfficers) {
  const City home = city("C1", han);
  const Hero first = officer("H1", home, R"({"Control": 80})");
  const Hero equal = officer("H2", home, R"({"Control": 80, "IdentityID": "I6"})");
  const Hero prisoner = officer("H3", home, R"({"Control": 99, "IdentityID": "I3", "InfluenceID": "CHU"})");
  officer("H4", home, R"({"isShow": 0})");
  officer("H5", home, R"({"HealthyID": "H3"})");
  officer("H6", home, R"({"BirthRound": 99999, "Control": 120})");
  EXPECT_EQ(getCityHero2Offical(home), (std::vector{first, equal}));
  EXPECT_EQ(getCityHero2Prisoner(home), std::vector{prisoner});
  EXPECT_EQ(getMaxControlHero(home), first);
  home.InfluenceID({});
  EXPECT_EQ(getMaxControlHero(home), prisoner);
}

TEST_F(CityRecord, AnAcademyPassesOverACityThatIsTooDearAndServesTheNext) {
  const City academy =
      city("C1", han, R"({"LookID": "L26", "DefaultLeaderIcon": {"vitalize_education": ["C2", "C3"]}})");
  const City large = city("C2", han, R"({"People": 1000000})");
  const City small = city("C3", han, R"({"People": 10000})");
  facility("F1", large, "L108"_id);
  facility("F2", small, "L116"_id);
  facility("F3", small, "L127"_id);
  han.edit().Money = 999;
  refreshCityVitalizeEducation(academy);
  EXPECT_EQ(large->ZongJiao, 100);
  EXPECT_EQ(small->NongGeng, 102);
  EXPECT_EQ(han->Money, 899);
}
