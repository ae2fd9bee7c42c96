#include "realm/affairs/events/scripted_events.hpp"

#include <gmock/gmock.h>

#include "realm/affairs/diplomacy/submission.hpp"
#include "realm/affairs/events/epilogue.hpp"
#include "realm/affairs/events/scripted_effects.hpp"
#include "realm/affairs/governing/owner.hpp"
#include "realm/affairs/life/allegiance.hpp"
#include "realm/world/common/action_styles.hpp"
#include "realm/world/faction/codes.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/relations.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/offices.hpp"
#include "store/check.hpp"
#include "store/history.hpp"
#include "store/kinds.hpp"
#include "support/scenario.hpp"
#include "support/told.hpp"
#include "support/two_realms.hpp"

namespace {

class ScriptedEvents : public TwoRealms {
 public:
  void script(std::string_view id, const std::string& keys) {
    story.reference.influence_event.add(
        {.ID = Id(id), .isShow = 1, .Content = {R"({"content": "故事", "city_id": "C1", )" + keys + "}"}});
  }
  std::size_t told() {
    refreshInfluenceEvent(story);
    return std::exchange(story.news.arrInformation, {}).size() + std::exchange(story.news.epilogue, {}).has_value();
  }

  const City capital = place("C1", han), foreign = city("C2", chu);
  const Hero king = ruler("KING", capital), rival = ruler("RIVAL", foreign);
};

TEST_F(ScriptedEvents, TheLastPagesTellOfTheCrownAndNotOfTheLatestQuarrels) {
  const auto tell = [this](const char* deed) { addInformationVicissitude(story, deed); };
  tell("刘邦率先攻入咸阳，按怀王之约即关中王。");
  tell("沛公收服羌。");
  tell("睢阳失守，刘邦出走昆阳");
  for (int i = 0; i < 5; ++i) tell("沛公收服赵。");
  for (int i = 0; i < 9; ++i) tell("彭越据临湘自立。");
  const std::string deeds = tellEpilogue(han, "", {}).pages[2].text;
  EXPECT_THAT(deeds, testing::Not(testing::AnyOf(testing::HasSubstr("自立"), testing::HasSubstr("羌"))));
  EXPECT_LT(deeds.find("即关中王"), deeds.find("出走昆阳")) << "in the order of the years";
}

TEST_F(ScriptedEvents, OneHappensInARoundWhenTimePlaceAndPeopleFit) {
  const int now = story.round();
  script("X1", fmt::format(R"("start_round": {})", now + 1));
  script("X2", fmt::format(R"("stop_round": {})", now - 1));
  script("X3", R"("story_id": "Other")");
  script("X4", R"("event_scene": "觐见天子")");
  script("X5", R"("influence_id": ["CHU"])");
  script("X6", R"("partner_id": ["KING", "RIVAL"])");
  for (const char* cast : {R"({"HAN": ["RIVAL"]})", R"({"CHU": ["C1"]})", R"({"QI": []})"})
    script(cast, fmt::format(R"("cast_id": {})", cast));
  script("X9", R"("foe_id": ["CHU"])");
  script("X7", fmt::format(R"("partner_id": ["KING"], "start_round": {})", now - 1));
  king.Position({});
  EXPECT_EQ(told(), 0u);

  king.Position(capital->ID);
  script("X8", fmt::format(R"("start_round": {0}, "stop_round": {0}, "cast_id": {{"CHU": ["RIVAL", "C2"]}})", now));
  script("X0", fmt::format(R"("start_round": {})", now - 2));
  for (std::size_t expected : {1, 1, 1, 0}) EXPECT_EQ(told(), expected);
  declareEnmity(han, chu->ID);
  EXPECT_EQ(told(), 1u);
  EXPECT_THAT(han->Events, testing::ElementsAre("X0"_id, "X7"_id, "X8"_id, "X9"_id));
}

TEST_F(ScriptedEvents, WhoIsShownInItMustBeNear) {
  script("X1", R"("near_id": ["RIVAL"])");
  foreign.edit().PositionX = capital->PositionX + 2000;
  EXPECT_EQ(told(), 0u);
  foreign.edit().PositionX = capital->PositionX + 1000;
  EXPECT_EQ(told(), 1u);
}

TEST_F(ScriptedEvents, WhoIsNoLongerInTheOfficeIsNotToldOfInIt) {
  script("X1", R"("office_id": {"KING": "O1"})");
  EXPECT_EQ(told(), 0u);
  addOffical(king, "O1"_id);
  EXPECT_EQ(told(), 1u);
}

TEST_F(ScriptedEvents, TheFallOfTheLastRivalIsToldOnceAndRecorded) {
  han.edit().StyleID = factionRank::emperor;
  EXPECT_EQ(told(), 0u);
  setSurrender(chu, han, capital->ID);
  for (std::size_t expected : {1, 0}) EXPECT_EQ(told(), expected);
  EXPECT_EQ(story.chronicle.size(), 2u);
}

TEST_F(ScriptedEvents, TheRealmIsOneWhenAllOtherLordsServeThePlayerAsTheirEmperor) {
  const Influence qi = faction("QI");
  setAttached(chu, han);
  setInfluenceLeague(qi, han->ID, 100, Tie::league, 36);
  EXPECT_EQ(told(), 0u);
  setCorps(qi, han);
  EXPECT_EQ(told(), 0u);
  han.edit().StyleID = factionRank::emperor;
  han.edit().ReignTitleTime = story.round();
  EXPECT_EQ(told(), 0u) << "he chooses its name today";
  han.edit().ReignTitleTime -= 1;
  EXPECT_EQ(told(), 1u);
}

TEST_F(ScriptedEvents, TheThreeQinsOpenTheirGatesButForCapitalsAndLastCities) {
  const City lesser = city("C3", chu), last = city("C4", faction("QI")), free = city("C5");
  const City palace = facility("F1", foreign, "L24"_id);
  for (City place : {foreign, lesser, last, free, palace}) place.AreaID("P1"_id);
  const Hero governor = officer("H2", lesser);
  applyScriptedEffect(han, "H002"_id);
  EXPECT_THAT(getInfluenceCity(han), testing::UnorderedElementsAre(capital, lesser, free));
  EXPECT_TRUE(isPrisoner(governor));
  EXPECT_EQ(governor.influence(), chu);
}

TEST_F(ScriptedEvents, AnEffectLeavesOutWhatItDoesNotFind) {
  const City xingyang = city("C068", chu);
  const double men = xingyang->ArmyCount, food = han->Food;
  for (Id event : {"H005"_id, "H006"_id, "H007"_id, "H008"_id, "H009"_id, "H013"_id, "H026"_id})
    applyScriptedEffect(han, event);
  EXPECT_EQ(xingyang->ArmyCount, men);
  EXPECT_EQ(han->Food, food + 300000);
}

// The faction that it names, or that of its first partner, or the holder of its city.
Id getAudience(const StoryInfo& story, const EventScript& script) {
  if (!script.influence_id.empty()) return script.influence_id.front();
  return script.partner_id.empty() ? story.cities[script.city_id]->InfluenceID
                                   : story.heroes[script.partner_id.front()]->InfluenceID;
}

TEST(ShippedStory, EachEventCanHappenToItsFactionWithPictureAndSound) {
  const auto story = newGame("Z36"_id, 1), start = newGame("Z36"_id, 1);
  for (const InfluenceEventRow& row : start->reference.influence_event) {
    const auto script = decode<EventScript>(row.Content);
    if (row.isShow <= 0 || !script.event_scene.empty()) continue;
    SCOPED_TRACE(row.ID.text());
    const Influence faction = story->influences[getAudience(*start, script)];
    story->config->InfluenceID = faction->ID;
    story->config->GameRound = std::max(start->round() + 1, toInt(script.start_round.value()));
    setInfluence(story->cities[script.city_id], faction->ID);
    for (Id id : script.partner_id) {
      const Hero partner = story->heroes[id];
      EXPECT_GT(partner->DeathRound, story->round());
      EXPECT_TRUE(partner.influence() == faction || !isLeader2Influence(partner));
      setInfluence(partner, partner.influence().Leader() == partner ? HeroIdentity::ruler : HeroIdentity::official,
                   faction->ID, script.city_id);
    }
    for (const auto& [side, cast] : script.cast_id)
      for (Id id : cast)
        if (story->cities[id]) setInfluence(story->cities[id], side);
        else if (story->heroes[id]->InfluenceID != side) setInfluence(story->heroes[id], HeroIdentity::official, side);
    for (const auto& [holder, office] : script.office_id) addOffical(story->heroes[holder], office);
    for (Id id : script.near_id) story->heroes[id].Position(script.city_id);
    for (Id foe : script.foe_id) declareEnmity(faction, foe);
    for (int tries = 0; tries < 10 && !contains(faction->Events, row.ID); ++tries) refreshInfluenceEvent(*story);
    EXPECT_THAT(faction->Events, testing::Contains(row.ID));
    EXPECT_TRUE(!script.movie.empty() && !script.music.empty() && !script.content.empty());
    EXPECT_TRUE(!row.ID.text().starts_with("H") || script.influence_id == std::vector{"Z36"_id});
  }
  EXPECT_EQ(story->styleActions.count(actionStyle::kingHuaiPact), 1u);
  EXPECT_TRUE(isAttached2Influence(story->influences["Z4"_id], "Z36"_id));
  EXPECT_EQ(describe(findLostReferences(*story)), describe(findLostReferences(*start)));
}

TEST(ShippedStory, TheThreeGreatLordsMeetTheirsWithoutLeavingHome) {
  for (Id lord : {"Z1"_id, "Z3"_id, "Z36"_id}) {
    const auto story = newGame(lord, 1);
    for (int round = 0; round < 2 * roundsPerYear; ++round) {
      story->updateRound(1);
      refreshInfluenceEvent(*story);
    }
    EXPECT_GE(story->news.arrInformation.size(), 5u) << lord.text();
  }
}

TEST(ShippedStory, WhatChangesTheRealmAsksForADeed) {
  const auto story = newGame("Z36"_id, 1);
  for (int round = 0; round < 20 * roundsPerYear; ++round) {
    story->updateRound(1);
    refreshInfluenceEvent(*story);
  }
  const auto changes = filtered(story->player()->Events, [](Id event) { return event.text().starts_with("H0"); });
  EXPECT_THAT(changes, testing::ElementsAre("H011"_id)) << "the pact is sworn elsewhere";
}

TEST(ShippedStory, TheLordDecidesWhoSurvivesItsTurningPoints) {
  struct {
    Id lord, chapter;
    int round;
    bool answer;
    Id dead, alive;
  } const cases[] = {{"Z1"_id, "W075"_id, -7421, true, "H4"_id, "H21"_id},
                     {"Z1"_id, "W075"_id, -7421, false, "H21"_id, "H4"_id},
                     {"Z3"_id, "W067"_id, -7419, true, "H1"_id, "H2"_id},
                     {"Z3"_id, "W067"_id, -7419, false, {}, "H1"_id}};
  for (const auto& [lord, chapter, round, answer, dead, alive] : cases) {
    const auto story = newGame(lord, 1);
    story->config->GameRound = round;
    setInfluence(story->cities["C001"_id], lord);
    story->player().Leader().Position("C001"_id);
    while (!contains(story->player()->Events, chapter)) {
      story->news.arrInformation.clear();
      refreshInfluenceEvent(*story);
    }
    const double money = story->player()->Money;
    lastQueued<news::Confirm>(*story).answer(*story, answer);
    EXPECT_EQ(isLive(story->heroes[dead]), false) << chapter.text();
    EXPECT_TRUE(isLive(story->heroes[alive])) << chapter.text();
    EXPECT_EQ(story->player()->Money > money, answer == (lord == "Z1"_id));
    EXPECT_EQ(allTold(*story).front().title, story->reference.influence_event[chapter].Event);
  }
}

}  // namespace
