#include "realm/affairs/actions/books.hpp"
#include "realm/affairs/actions/corruption.hpp"
#include "realm/affairs/life/charges.hpp"
#include "realm/throne/rites/almanac.hpp"
#include "realm/throne/rites/capital.hpp"
#include "realm/throne/rites/honours.hpp"
#include "realm/throne/rites/library.hpp"
#include "realm/throne/rites/merit_halls.hpp"
#include "realm/throne/rites/trial.hpp"
#include "realm/throne/rites/worship.hpp"
#include "realm/world/city/statistics.hpp"
#include "realm/world/common/action_styles.hpp"
#include "realm/world/common/ledgers.hpp"
#include "realm/world/faction/relations.hpp"
#include "realm/world/faction/resources.hpp"
#include "realm/world/goods/stocks.hpp"
#include "realm/world/officer/character.hpp"
#include "realm/world/officer/estates.hpp"
#include "realm/world/officer/history.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/opinion.hpp"
#include "store/actions.hpp"
#include "support/council_fixture.hpp"

using testing::HasSubstr;

namespace {

class Rites : public CouncilFixture {
 protected:
  Hero jailed(std::string_view id) {
    const Hero prisoner = officer(id, capital);
    arrest(prisoner, Charge::embezzlement, hero, capital);
    return prisoner;
  }
  void stock(const Requirements& goods) {
    for (const Requirement& good : goods) setCitySpeciality2Name(capital, Id(good.label), good.needed);
  }
};

TEST_F(Rites, PleaAndOpinionsFollowTheEvidenceAsEachSeesIt) {
  const Hero prisoner = jailed("H4");
  prisoner.edit().extra.quality = heroQuality::righteous;
  hero.edit().extra.quality = heroQuality::loyal;
  hero.edit().extra.ambition = heroAmbition::selfless;
  hero.edit().Honor = 100;
  hero.Friendly(lord->Friendly);
  addToEstate(prisoner, &Estate::money, capital->ID, 350);
  EXPECT_EQ(getPlea(prisoner), "臣或曾有过，然业已痛改前非！");
  EXPECT_THAT(getOpinions(prisoner, hero)[0], HasSubstr("素无劣迹"));
  addAction(story, actionStyle::bullying, 90, encode(CorruptionCase{prisoner->ID, han->ID}));
  EXPECT_THAT(getPlea(prisoner), HasSubstr("敢做敢当"));
  EXPECT_EQ(getOpinions(prisoner, hero).size(), 7u);
}

TEST_F(Rites, ExecutionAndExileConfiscateTheHousehold) {
  const Hero rich = jailed("H4"), poor = jailed("H5");
  EXPECT_EQ(getDefendants(han), (std::vector{rich, poor}));
  addToEstate(rich, &Estate::money, capital->ID, 3000);
  addToEstate(rich, &Estate::area, capital->ID, 70);
  const double land = capital->Area;
  EXPECT_THAT(passSentence(rich, Sentence::execution), HasSubstr("土地70亩"));
  EXPECT_FALSE(isLive(rich));
  EXPECT_EQ(capital->Area, land + 70);
  EXPECT_NEAR(getBookedMoney(story, moneyAccount::influenceSacrifice), 19500, 4500);

  lord.Friendly(700);
  EXPECT_THAT(passSentence(poor, Sentence::exile), HasSubstr("屈枉良善"));
  EXPECT_EQ(poor.influence(), chu);
  EXPECT_EQ(poor->Friendly, 200);
}

TEST_F(Rites, ReinstatingJailsTheAccuserWhoMustBeAtHand) {
  const Hero prisoner = jailed("H4");
  hero.Position({});
  EXPECT_THAT(passSentence(prisoner, Sentence::reinstatement), HasSubstr("不在我方据点内"));
  EXPECT_TRUE(isPrisoner(prisoner));
  hero.Position(capital->ID);
  passSentence(prisoner, Sentence::reinstatement);
  EXPECT_EQ(getDefendants(han), std::vector{hero});
  EXPECT_EQ(hero->extra.informer_charge, prisoner->ID);
}

TEST_F(Rites, TwoWhoAccuseEachOtherAreNoFountOfDevotion) {
  Hero accused = jailed("H4"), accuser = hero;
  const Hero judge = officer("H5", capital);
  judge.edit().extra.quality = heroQuality::righteous;
  for (int trial = 0; trial < 50; ++trial) {
    passSentence(accused, Sentence::reinstatement);
    std::swap(accused, accuser);
    ASSERT_TRUE(isPrisoner(accused));
  }
  EXPECT_EQ(getHeroGoodOpinion(judge), 200);
}

TEST_F(Rites, EachSacrificeIsHeldOnceInItsMonthAtItsTempleForItsOfferings) {
  story.config->rules.game_rounds = story.round();
  const Id cloth("丝绸");
  setCitySpeciality2Name(capital, cloth, 1);
  const double people = capital->People, land = capital->Area, food = han->Food, life = hero->DeathRound;
  for (const Sacrifice& sacrifice : getSacrifices()) {
    SCOPED_TRACE(sacrifice.name);
    const City temple = city(sacrifice.temple.text(), chu);
    story.updateRound(1 + modulo(sacrifice.month * roundsPerMonth - 2 - story.round(), roundsPerYear));
    EXPECT_THAT(whyNoSacrifice(han, sacrifice), HasSubstr("月举行"));
    story.updateRound(1);
    EXPECT_THAT(whyNoSacrifice(han, sacrifice), HasSubstr("需要占领"));
    temple.InfluenceID(han->ID);
    EXPECT_THAT(whyNoSacrifice(han, sacrifice), HasSubstr("不足"));
    stock(getOfferingsInStock(han, sacrifice));
    ASSERT_EQ(whyNoSacrifice(han, sacrifice), "");
    holdSacrifice(han, sacrifice);
    EXPECT_EQ(getInfluenceResource2Name(han, Id("方士")), 0);
    EXPECT_THAT(whyNoSacrifice(han, sacrifice), HasSubstr("已经举办完毕"));
  }
  EXPECT_EQ(getInfluenceResource2Name(han, cloth), 2);
  EXPECT_GT(hero->DeathRound, life);
  EXPECT_GT(capital->Area, land);
  EXPECT_GT(capital->People, people);
  EXPECT_EQ(han->Food, food + getBookedFood(story, foodAccount::influenceSacrifice));
  EXPECT_GE(getInfluenceFriendly2League(han, chu->ID), 59);
}

TEST_F(Rites, EveryBookMakesTheNextOneHarder) {
  const auto add = [&](Id id, const char* condition) {
    story.reference.influence_book.add({id, "书", {condition}, {}});
  };
  add("B1"_id, R"({"city": ["C1", "GONE"], "xueshu": 300, "buildings": 2, "days": 90})");
  add("B2"_id, R"({"buildings": 2})");
  add("B3"_id, R"({"city": ["C1", "C2"]})");
  add("B4"_id, R"({"buildings": 2})");
  facility("C3", capital, "L170"_id);
  facility("C4", capital, "L194"_id);
  capital.edit().XueShu = 299;
  EXPECT_FALSE(beginBook(han, "B1"_id));
  capital.edit().XueShu = 300;
  EXPECT_TRUE(beginBook(han, "B1"_id));
  EXPECT_EQ(findAction(han, actionStyle::book)->Days, 90);
  EXPECT_FALSE(beginBook(han, "B1"_id));
  EXPECT_FALSE(beginBook(han, "B3"_id));
  EXPECT_TRUE(beginBook(han, "B2"_id));
  EXPECT_FALSE(beginBook(han, "B4"_id));
}

TEST_F(Rites, ACapitalNeedsItsWorkAndTakesItsMaterials) {
  story.reference.city_engineering.add({.ID = "X1"_id, .CityID = capital->ID, .Effect = {R"({"capital": "C1"})"}});
  const auto site = [&] {
    const std::vector<CapitalSite> sites = getCapitalSites(han);
    return *std::ranges::find(sites, capital, &CapitalSite::city);
  };
  facility("C3", capital, "L170"_id);
  capital.edit().LevelID = "L8"_id;
  capital.People(650000);
  capital.edit().extra.boom = 60000;
  capital.edit().NormalSoldier = 110000;
  EXPECT_EQ(site().state, CapitalSite::workLacking);
  capital.edit().extra.city_engineering = "X1"_id;
  EXPECT_FALSE(raiseCapital(han, "X1"_id));
  stock(filtered(site().requirements, [](const Requirement& one) { return !one.isMet(); }));
  EXPECT_TRUE(raiseCapital(han, "X1"_id));
  EXPECT_EQ(site().state, CapitalSite::raised);
  EXPECT_EQ(getInfluenceResource2Name(han, Id("砖块")), 0);
}

TEST_F(Rites, TheCalendarIsWorthWhatTheObservatoriesSpan) {
  capital.edit().Area = 9998;
  capital.edit().TechnologyID = {"T72"_id, "T89"_id, "T96"_id};
  city("C3", han, R"({"LookID": "L182", "PositionX": 100, "PositionY": 200, "Area": 1})");
  EXPECT_NE(whyNoSkySurvey(han), "");
  city("C4", han, R"({"LookID": "L308", "PositionX": 400, "PositionY": 600, "Area": 1})");
  hero.OfficalID({"O37"_id, "O147"_id});
  setAttributes(hero, {50, 50, 80, 90});
  teach(hero, heroSkill::divination, 1);
  reviseCalendar(han);
  EXPECT_NEAR(han->extra.calendar_effect, 0.4365, 0.00005);
  hero.OfficalID({});
  reviseCalendar(han);
  EXPECT_NEAR(han->extra.calendar_effect, 0.4365, 0.00005);
}

TEST_F(Rites, AHallAwardsItsLaureatesByShareOnceInTheFirstMonth) {
  const MeritHall& hall = getMeritHalls()[2];
  facility("C3", capital, hall.look);
  const Hero second = officer("H4", capital), turncoat = officer("H5", capital);
  for (Hero one : {lord, hero, second, turncoat}) {
    setHistory2Influence(one, story.round(), "", "汉");
    one.edit().extra.battle_days = one == second ? 200 : 400;
    one.edit().Credit = 0;
  }
  setHistory2Influence(turncoat, story.round(), "", "楚");
  EXPECT_EQ(awardMeritHall(meeting, &hall), "已完成功臣阁的奖励。");
  EXPECT_EQ(awardMeritHall(meeting, &hall), "功臣阁已完成奖励。");
  EXPECT_EQ(hero->Credit, 1000);
  EXPECT_EQ(second->Credit, 500);
  EXPECT_EQ(getHeroGoodOpinion(second), 50);
  EXPECT_EQ(lord->Credit + turncoat->Credit, 0);
  story.updateRound(roundsPerMonth);
  EXPECT_THAT(awardMeritHall(meeting, &hall), HasSubstr("每年一月"));
}

TEST_F(Rites, AGovernorIsMeasuredFromHisFirstYearToTheLastWholeOne) {
  const Hero other = officer("H4", capital);
  for (const auto& [governor, people] : {std::pair{hero, 10000}, {hero, 11000}, {other, 12000}, {hero, 13000}}) {
    capital.LeaderID(governor->ID);
    capital.People(people);
    setCityData(capital);
    story.updateRound(roundsPerYear);
  }
  EXPECT_TRUE(getGovernorRecords(han).empty());
  setCityData(capital);
  const GovernorRecord record = getGovernorRecords(han).at(0);
  EXPECT_EQ(record.years, 3);
  EXPECT_NEAR(record.people, 0.1, 1e-9);
  EXPECT_NEAR(record.values, 1.0 / 3, 1e-9);
  EXPECT_EQ(getLaureates(han, getMeritHalls()[1]).at(0).hero, hero);
}

TEST_F(Rites, GiftsGoAsFarAsTheGoodsAndOnceAMeeting) {
  const Hero aide = officer("H4", capital, R"({"Credit": 0})"), second = officer("H5", capital);
  const Army first = army("A1", hero), late = army("A2", second);
  first.CounsellorID(aide->ID);
  first.edit().extra.kills = 10000;
  first.edit().extra.annihilation = 2;
  first.edit().extra.annihilation_city = 1;
  first.edit().extra.edit_rounds = story.round() - 37;
  late.edit().extra.edit_rounds = story.round() - 36;
  EXPECT_EQ(getSeasonedArmies(han), std::vector{first});

  for (Hero leader : {hero, second}) leader.edit().extra.like = story.reference.hero_like.begin()->ID;
  const Id liked = getSpeciality2Like(hero).at(0);
  setCitySpeciality2Name(capital, liked, 19);
  const GiftRound round = planGifts(meeting, {getHonour(first), getHonour(late)});
  EXPECT_THAT(round.remark, HasSubstr(second.FullName() + "共1人"));
  EXPECT_THAT(giveGifts(meeting, round), HasSubstr("功绩+210，好感度+15。"));
  EXPECT_EQ(aide->Credit, 105);
  EXPECT_EQ(getInfluenceResource2Name(han, liked), 9);
  EXPECT_FALSE(isHonourDue(meeting, getHonour(first)));
  EXPECT_TRUE(isHonourDue(meeting, getHonour(late)));
}

}  // namespace
