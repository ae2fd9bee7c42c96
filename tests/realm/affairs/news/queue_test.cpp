#include "realm/affairs/news/queue.hpp"

#include <gmock/gmock.h>

#include "realm/affairs/news/escapes.hpp"
#include "realm/affairs/news/harm_sites.hpp"
#include "realm/affairs/news/offers.hpp"
#include "realm/game/turn/unattended.hpp"
#include "realm/world/common/questions.hpp"
#include "realm/world/common/reports.hpp"
#include "realm/world/faction/relations.hpp"
#include "realm/world/goods/stocks.hpp"
#include "realm/world/item/equipment.hpp"
#include "realm/world/officer/identity.hpp"
#include "support/told.hpp"
#include "support/two_realms.hpp"

namespace {

using testing::HasSubstr;

class Queue : public TwoRealms {
 public:
  template <class Kind> Kind take() { return std::get<Kind>(takeInformation(story).value()); }

  const City capital = place("C1", han), foreign = city("C2", chu);
  const Hero king = ruler("KING", capital), rival = ruler("RIVAL", foreign);
};

TEST_F(Queue, TheSourcesComeInTheirOrderAndEachOnce) {
  story.news.epilogue.emplace();
  story.news.objBattleResult.emplace_back();
  story.news.isBattleResultDue = true;
  story.news.arrEscapeHero2Player.push_back({.hero = {officer("H1", capital)->ID}, .army = "前军"});
  story.news.arrPrisonerStatus = {"甲", "乙"};
  addAlert(story, "first");
  story.news.arrCitySurrender2Player = {"宛", "随"};

  EXPECT_EQ(take<news::LostCities>().content, "宛，随");
  addAlert(story, "added meanwhile");
  EXPECT_EQ(take<news::Alert>().content, "first");
  addReply(story, news::Alert{"its reply"});
  EXPECT_EQ(take<news::Alert>().content, "its reply");
  EXPECT_EQ(take<news::Alert>().content, "added meanwhile");
  EXPECT_EQ(take<news::Event>().content, "陛下，甲等人已越狱逃跑了。");
  EXPECT_THAT(take<news::Confirm>().content, HasSubstr("【前军】被敌方全歼后"));
  take<news::BattleSummary>();
  take<news::Epilogue>();
  EXPECT_FALSE(takeInformation(story));
}

TEST_F(Queue, EventsOfAKindShareAPopupOfAtMostSixLines) {
  for (int i = 0; i < 20; ++i) addEvent(story, "贼寇侵袭", fmt::format("{}", i), 58);
  addEvent(story, "处斩极刑", "20", 4);
  EXPECT_EQ(take<news::Event>().content, "0\n1\n2\n3\n4\n另有15处也是如此。");
  EXPECT_EQ(take<news::Event>().content, "20");

  const std::string list(500, 'x');
  for (int i = 0; i < 2; ++i) addEvent(story, "冷血屠城", list, 213);
  for (int i = 0; i < 2; ++i) EXPECT_EQ(take<news::Event>().content, list) << "it fills one by itself";
  for (const std::string& gifts : {std::string("甲"), list + "乙", list + "丙"})
    addEvent(story, {.title = "附庸朝贡", .content = gifts, .isRoutine = true});
  EXPECT_EQ(take<news::Event>().content, "甲\n另有2处也是如此。") << "the others would not fit beneath it";
  EXPECT_FALSE(takeInformation(story));
}

TEST_F(Queue, TheCounsellorComesOnceForAllArmiesOfOneFate) {
  for (const char* words : {"前军中计，一片混乱。", "典籍已成，可喜可贺。", "后军中计，一片混乱。",
                            "前军中计被迫撤退。", "后军中计被迫撤退。"})
    addAlert(story, words);
  addAlert(story, "左军中计，一片混乱。", king);
  EXPECT_EQ(take<news::Alert>().content, "前军中计，一片混乱。\n后军中计，一片混乱。");
  EXPECT_EQ(take<news::Alert>().content, "典籍已成，可喜可贺。");
  EXPECT_EQ(take<news::Alert>().content, "前军中计被迫撤退。\n后军中计被迫撤退。");
  EXPECT_EQ(take<news::Alert>().hero, king->ID);

  for (int i = 1; i <= 30; ++i) addAlert(story, fmt::format("第{}军中计，一片混乱。", i));
  EXPECT_THAT(take<news::Alert>().content, HasSubstr("第3军中计，一片混乱。\n另有27处也是如此。"));
  EXPECT_FALSE(takeInformation(story));
}

TEST_F(Queue, WhatConcernsTheVanishedIsPassedOver) {
  const Id gone = "GONE"_id, ours = army("A1", king)->ID, site = story.reference.eliminate_harm.begin()->ID;
  const Influence vassal = faction("QI");
  setInfluenceLeague(vassal, han->ID, 100, Tie::vassal);
  story.news.arrInformation = {news::Offer{news::Offer::league, gone, "结盟"},
                               news::Offer{news::Offer::vassalage, han->ID, "自附"},
                               news::Offer{news::Offer::league, vassal->ID, "结盟"},
                               news::Offer{news::Offer::vassalage, vassal->ID, "自附"},
                               news::Proposal{gone, "借粮"},
                               news::DuelChallenge{gone, ours},
                               news::HarmSite{king->ID, site, gone},
                               news::HarmSite{king->ID, gone, ours},
                               news::Badge{gone, "H1"_id},
                               news::Naming{gone},
                               news::EnvoyMission{gone},
                               news::Alert{"last"}};
  const Hero dead = officer("H1", capital, R"({"HealthyID": "H3"})");
  const Hero fugitive = officer("H2", capital);
  story.news.arrEscapeHero2Player = {{.hero = {dead->ID, king->ID}, .city = foreign->ID},
                                     {.hero = {fugitive->ID}, .exit_city = foreign->ID, .army = "前军"}};
  EXPECT_EQ(take<news::Alert>().content, "last");
  EXPECT_FALSE(takeInformation(story));
}

TEST_F(Queue, ThoseWhoFledBackAreJailedOnlyOnAYes) {
  const Hero governor = officer("H1", capital), other = officer("H2", capital);
  capital.LeaderID(governor->ID);
  const Escape escape{.hero = {governor->ID, other->ID}, .exit_city = capital->ID, .city = foreign->ID};
  story.news.arrEscapeHero2Player = {escape};
  answerUnattended(story);
  EXPECT_FALSE(isPrisoner(governor));

  story.news.arrEscapeHero2Player = {escape};
  EXPECT_THAT(take<news::Confirm>().content, HasSubstr("据点【C2】被敌方攻陷后，"));

  const Hero general = officer("H3", capital);
  story.news.arrEscapeHero2Player = {escape, {.hero = {general->ID}, .exit_city = capital->ID, .army = "前军"}};
  const auto question = take<news::Confirm>();
  EXPECT_THAT(question.content, HasSubstr("【C2】、【前军】兵败，" + governor.FullName() + "等3人逃回。"));
  question.answer(story, true);
  take<news::Confirm>().answer(story, true);
  EXPECT_EQ(take<news::Alert>().content, governor.FullName() + "等2人已被收监，听候发落。");
  take<news::Confirm>().answer(story, false);
  EXPECT_TRUE(isPrisoner(governor) && isPrisoner(other));
  EXPECT_FALSE(isPrisoner(general)) << "each answers for his own defeat";
  EXPECT_EQ(governor->extra.prison_charge, 7);
  EXPECT_FALSE(capital->LeaderID);
}

TEST_F(Queue, OfTheCommonDefeatsOfAGreatRealmTheBattleReportTells) {
  for (int i = 0; i < 40; ++i) place(fmt::format("G{}", i), han);
  const Hero general = officer("H1", capital), minister = officer("H2", capital);
  const auto flee = [&](Hero hero) {
    story.news.arrEscapeHero2Player = {{.hero = {hero->ID}, .exit_city = capital->ID, .army = "前军"}};
  };
  flee(general);
  EXPECT_THAT(take<news::Confirm>().content, HasSubstr("前军")) << "no report is due that could tell of it";

  story.news.objBattleResult.emplace_back();
  story.news.isBattleResultDue = true;
  flee(general);
  take<news::BattleSummary>();
  EXPECT_FALSE(takeInformation(story));
  EXPECT_TRUE(askAboutEscapes(story, story.news.escapesInReport)) << "he can be called to account from there";

  han.edit().CounsellorID = minister->ID;
  story.news.isBattleResultDue = true;
  flee(minister);
  EXPECT_THAT(take<news::Confirm>().content, HasSubstr(minister.FullName())) << "he stands close to the ruler";
}

TEST_F(Queue, AnOfferBindsOnlyWhenItIsAccepted) {
  const double ours = han->Money;
  const news::Offer league{news::Offer::league, chu->ID, "结盟", 108, 1000};
  answerOffer(story, league, false);
  EXPECT_EQ(take<news::Alert>().hero, king->ID);
  EXPECT_EQ(getLeague2Influence(han, chu->ID), Tie::none);

  answerOffer(story, league, true);
  EXPECT_EQ(take<news::Event>().content, "主公，我方与CHU达成结盟，为期36月。");
  EXPECT_EQ(getLeague2Influence(han, chu->ID), Tie::league);
  EXPECT_EQ(han->Money, ours + 1000);

  answerOffer(story, {news::Offer::vassalage, chu->ID}, true);
  EXPECT_TRUE(isAttached2Influence(chu, han->ID));
  answerOffer(story, {news::Offer::surrender, chu->ID}, true);
  EXPECT_EQ(foreign.influence(), han);
  EXPECT_EQ(take<news::Event>().content, "主公，CHU已经归顺我方。");

  story.news.arrInformation.clear();
  const double united = han->Money;
  answerOffer(story, league, true);
  EXPECT_EQ(han->Money, united) << "nobody is left to pay";
  EXPECT_FALSE(takeInformation(story));
}

TEST_F(Queue, AHarmSitesFoeLeavesWithTheFightWhateverItsEnd) {
  const Item sword = item("T1", {}, R"({"DiscoverType": 1})");
  story.reference.eliminate_harm.add({.ID = "TIGER"_id,
                                      .Name = "虎穴",
                                      .Property = {R"({"name": "虎", "power": "90"})"},
                                      .Effect = {R"({"item": ["T1", "T0", "T2"], "speciality_add": {"虎皮": 3}})"}});
  const Hero hunter = officer("H1", capital), owner = officer("H2", foreign);
  addItem(owner, item("T2", chu));  // who found it first
  const auto fight = [&](Army team, DuelOutcome outcome) {
    const news::HarmSite met{hunter->ID, "TIGER"_id, team->ID};
    const Hero foe = beginHarmFight(story, met).foe;
    EXPECT_EQ(foe->basePower, 90);
    settleHarmFight(story, met, foe, outcome);
    EXPECT_FALSE(foe);
    return met;
  };
  const Army first = army("A1", hunter);
  fight(first, DuelOutcome::none);
  EXPECT_TRUE(first);
  fight(first, DuelOutcome::lost);
  EXPECT_FALSE(first);
  EXPECT_EQ(hunter->StatusID, HeroStatus::badlyHurt);
  take<news::Event>();

  const news::HarmSite again = fight(army("A2", hunter), DuelOutcome::won);
  EXPECT_THAT(take<news::Event>().content, HasSubstr("收获" + sword->Name + "、虎皮3份。"));
  EXPECT_EQ(sword->InfluenceID, han->ID);
  EXPECT_EQ(story.items["T2"_id]->InfluenceID, chu->ID);
  EXPECT_EQ(getCitySpecialityCount2Name(capital, Id("虎皮")), 3);
  addInformation(story, again);
  EXPECT_FALSE(takeInformation(story)) << "it has been subdued";
}

}  // namespace
