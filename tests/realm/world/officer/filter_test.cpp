/*
 * Runs getHeroFilter and getCityFilter over tables of cases, each pairing a filter with the exact
 * list it must give. A small world is built first, in which the officers and cities differ by sex,
 * place, owner and so on, so that a criterion picks out a few of them. The lists are compared in
 * order, so results must keep the order of the input. Cases share one world: a change to an
 * officer or city can shift the answer of several rows.
 */
#include "realm/world/officer/filter.hpp"

#include <functional>

#include "realm/affairs/life/allegiance.hpp"
#include "realm/world/city/filter.hpp"
#include "realm/world/officer/kin.hpp"
#include "realm/world/officer/skills.hpp"
#include "realm/world/officer/tags.hpp"
#include "support/officer_fixture.hpp"

using Filters = OfficerFixture;

TEST_F(Filters, EachCriterionNarrowsTheOfficers) {
  using F = HeroFilter;
  const Hero wife = woman("H4");
  const Hero girl = woman("H5");
  const Hero ours = officer("H6", capital);
  const Hero theirs = officer("H7", abroad);
  addCouple(lord, wife);
  setAge(girl, 12);
  girl.father(rival->ID);
  girl.family("F1"_id);
  bePrisoner(ours, chu->ID, abroad->ID);
  bePrisoner(theirs, han->ID, capital->ID);
  // With no position at all the hero is the one found as away, and no place criterion can find
  // him.
  hero.Position({});
  rival.Position(facility("C3", abroad, "L9"_id)->ID);
  hero.Friendly(400);
  hero.edit().extra.skill = {"S1"_id, "S2"_id};
  addSkill(rival, "S2"_id);
  addHeroTag(hero, "参谋");
  setOrigin(hero, Origin::primus);

  const std::vector all{lord, rival, hero, wife, girl, ours, theirs};
  // Values within one criterion are alternatives: S1 or S2 finds both rival and hero. With
  // match_skill set an officer needs them all, which leaves only the hero.
  const std::pair<F, std::vector<Hero>> cases[] = {
      {{}, all},
      {{.tag = {"理政", "参谋"}}, {hero}},
      {{.sex = {"女"}, .position = {F::Place::port, F::Place::city}}, {wife, girl}},
      {{.position = {F::Place::town, F::Place::village}}, {rival}},
      {{.out = {F::Stay::away}}, {hero}},
      {{.skill = {"S1"_id, "S2"_id}}, {rival, hero}},
      {{.skill = {"S1"_id, "S2"_id}, .match_skill = true}, {hero}},
      {{.marriage = F::Marriage::married}, {lord, wife, girl}},
      {{.marriage = F::Marriage::parent}, {rival}},
      {{.identity = {F::Standing::consort, F::Standing::heldByOthers}}, {wife, ours}},
      {{.identity = {F::Standing::heldByPlayer}}, {theirs}},
      {{.identity = {F::Standing::jailedAtHome}}, {}},
      {{.origin = {Origin::examination}}, {hero}},
      {{.origin = {Origin::primus}}, {}},
      {{.family = {F::Family::with}}, {girl}},
      {{.sex = {"女"}, .family = {F::Family::with, F::Family::without}}, {wife}},
      {{.age = {0, 20}}, {girl}},
      {{.friendly = {100, 100}}, {hero}},
  };
  // The pointer difference gives the index of the row, so a failure names its case.
  for (const auto& one : cases) EXPECT_EQ(getHeroFilter(all, one.first), one.second) << "case " << &one - cases;
}

TEST_F(Filters, EachCriterionNarrowsTheCities) {
  using F = CityFilter;
  const City lender = city("C3", han, R"({"People": 500, "DefaultLeaderIcon": {"debit_coin": 5, "money": 90}})");
  const City free = city("C4");
  capital.LeaderID(hero->ID);

  const std::vector all{capital, abroad, lender, free};
  // An empty filter does not let every city through: it keeps the two of han. Cities of others or
  // of nobody appear only when own asks for them. The bound of 501 people just passes over lender,
  // who has 500.
  const std::pair<F, std::vector<City>> cases[] = {
      {{}, {capital, lender}},
      {{.own = F::Owner::otherFaction}, {abroad}},
      {{.own = F::Owner::nobody}, {free}},
      {{.city_people = 501}, {capital}},
      {{.city_money = 90}, {lender}},
      {{.no_action = 1}, {capital}},
      {{.speciality_store = Id("茶叶")}, {}},
      {{.finance = {F::Finance::lender}}, {lender}},
      {{.leader = {F::Governor::present}}, {capital}},
  };
  for (const auto& one : cases) EXPECT_EQ(getCityFilter(all, one.first), one.second) << "case " << &one - cases;
}
