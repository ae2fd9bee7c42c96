// Whatever the editors allow must leave a game that can be saved, loaded and played on.
#include <gmock/gmock.h>

#include "base/folders.hpp"
#include "base/lists.hpp"
#include "realm/game/editing/army_draft.hpp"
#include "realm/game/editing/city_draft.hpp"
#include "realm/game/editing/faction_draft.hpp"
#include "realm/game/editing/hero_draft.hpp"
#include "realm/game/editing/item_draft.hpp"
#include "realm/game/editing/played_faction.hpp"
#include "realm/game/editing/scenario.hpp"
#include "realm/game/editing/scenario_records.hpp"
#include "realm/game/turn/turn.hpp"
#include "realm/game/turn/unattended.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/officer/identity.hpp"
#include "store/check.hpp"
#include "store/file.hpp"
#include "store/officers.hpp"
#include "support/scenario.hpp"
#include "support/temporary_root.hpp"

namespace {

enum class Extreme { least, most };

template <class List> auto endOf(const List& list, Extreme extreme) {
  return extreme == Extreme::most ? list.back() : list.front();
}

// By the table of fields, so a field that is added later is tried too.
void push(const EditDraft& draft, Extreme extreme) {
  const bool most = extreme == Extreme::most;
  for (const EditField& field : draft.fields()) {
    if (!field.input) continue;
    const EditInput input = field.input();
    if (const auto* amount = std::get_if<AmountInput>(&input)) amount->set(most ? amount->max : amount->min);
    if (const auto* choice = std::get_if<ChoiceInput>(&input)) choice->set(endOf(choice->choices, extreme));
    if (const auto* text = std::get_if<TextInput>(&input); text && !text->title.empty())
      text->set(text->longest == 1 ? "'" : most ? "'\",\\>" : "{");
  }
}

template <class Draft, class Record> void editPlainly(Record record, Extreme extreme) {
  Draft draft(record);
  push(draft, extreme);
  if (draft.why().empty()) draft.apply();
}

void editOfficer(Hero hero, Extreme extreme) {
  HeroDraft draft(hero);
  push(draft, extreme);
  draft.setFullSkill();
  if (extreme == Extreme::least) draft.setFullSkill();
  for (const HeroDraft::Bond& bond : HeroDraft::bonds) {
    if (!whyNoRelatives(draft.copy, bond.kind).empty()) continue;
    std::vector<Hero> chosen = getRelativeCandidates(hero, draft.copy, bond.kind);
    if (chosen.size() > 1) chosen = {endOf(chosen, extreme)};
    ASSERT_EQ(chooseRelatives(draft.copy, bond.kind, chosen), "");
  }
  ASSERT_EQ(draft.why(), "");
  draft.applyHeroChanges();
}

void editTheRealm(StoryInfo& story, Extreme extreme) {
  const Influence played = story.player();
  editPlainly<FactionDraft>(played, extreme);
  for (City city : story.cities.all()) editPlainly<CityDraft>(city, extreme);
  for (Army army : story.armies.all()) editPlainly<ArmyDraft>(army, extreme);
  for (Item item : story.items.all()) {
    ItemDraft draft(item);
    push(draft, extreme);
    draft.applyItemChanges();
    if (extreme == Extreme::most && draft.whyNotTaken().empty()) draft.take();
  }
  int counted = 0;  // all of the player's, and a sample of the others, living and dead
  for (Hero hero : getAllHero(story))
    if (hero.influence() == played || ++counted % 10 == 0) editOfficer(hero, extreme);
}

void play(StoryInfo& story, int rounds) {
  while (rounds-- > 0) playUnattended(story);
}

class EditedToExtremes : public testing::TestWithParam<Extreme> {};

TEST_P(EditedToExtremes, AGameSavesLoadsAndPlaysOn) {
  const TemporaryRoot root;
  const auto straight = newGame("Z36"_id, 7);
  play(*straight, roundsPerSeason);  // until armies are in the field
  ASSERT_GT(straight->armies.size(), 0u);
  editTheRealm(*straight, GetParam());

  for (int sitting = 0; sitting < 2; ++sitting) {
    SCOPED_TRACE(sitting);
    ASSERT_EQ(saveData(*straight, getSavePath("edited.sqlite")), "");
    const auto loaded = loadStory(getSavePath("edited.sqlite")).story;
    ASSERT_TRUE(loaded);
    prepareGame(*loaded, false);
    ASSERT_EQ(describe(compare(*straight, *loaded)), "");
    EXPECT_GT(loaded->config->rules.modify_data, 0);

    play(*straight, roundsPerSeason);
    play(*loaded, roundsPerSeason);
    ASSERT_EQ(describe(compare(*straight, *loaded)), "");
    for (Hero dead : filtered(getAllHero(*loaded), std::not_fn(isLive)))
      ASSERT_EQ(loaded->heroArmies.count(dead->ID) + loaded->leaderCities.count(dead->ID), 0u) << dead->ID.text();

    PlayedFactionDraft change(*straight);  // to watching, or to another faction
    change.target = endOf(change.targets(), GetParam());
    change.apply();
  }
}

// Thirty blows of the scenario editor, and what its list of gaps then asks for.
void scramble(StoryInfo& story, Random& random) {
  const auto some = [&](auto all, double share) {
    std::erase_if(all, [&](const auto&) { return !random.chance(share); });
    return all;
  };
  for (int blow = 0; blow < 30; ++blow) {
    const Influence faction = random.chance(.1) ? addBlankFaction(story) : random.pick(getInfluenceList(story));
    std::vector<Id> areas, items, others;
    for (const Area2Row* area : some(getOfferedAreas(faction), .5)) areas.push_back(area->ID);
    for (Item item : some(getOfferedItems(faction), .3)) items.push_back(item->ID);
    for (Influence other : some(getInfluenceList(story), .2)) others.push_back(other->ID);
    switch (random.whole(0, 5)) {
      case 0: deleteFaction(faction); break;
      case 1: setFactionAreas(faction, areas); break;
      case 2: setFactionHeroes(faction, some(getOfferedHeroes(faction), .5)); break;
      case 3: setFactionItems(faction, items); break;
      case 4: setPartners(faction, random.pick(std::vector{Tie::vassal, Tie::league, Tie::enemy}), others); break;
      case 5:
        for (Hero hero : some(getAllHero(story), .02)) deleteScenarioHero(hero);
        break;
    }
  }
  for (Influence faction : getInfluenceList(story)) {
    faction.edit().InfluenceName = faction.edit().FlagName = "新";
    if (!faction->CultureID) faction.edit().CultureID = "C1"_id;
    if (getInfluenceHero(faction).empty()) setFactionHeroes(faction, some(getOfferedHeroes(faction), .1));
    if (!faction.Leader() && !getInfluenceHero(faction).empty())
      setFactionLeader(faction, getInfluenceHero(faction).front());
    if (getInfluenceCity(faction).empty() || !faction.Leader()) deleteFaction(faction);
  }
}

TEST(ScenarioEditor, WhateverItMakesSavesLoadsAndPlaysOn) {
  const TemporaryRoot root;
  for (std::uint64_t seed = 1; seed <= 4; ++seed) {
    SCOPED_TRACE(seed);
    const auto edited = loadScenario();
    Random random{seed};
    scramble(*edited, random);
    ASSERT_TRUE(findScenarioGaps(*edited).empty()) << findScenarioGaps(*edited)[0];
    ASSERT_EQ(saveData(*edited, getSavePath("scrambled.sqlite")), "");
    const auto played = loadStory(getSavePath("scrambled.sqlite")).story;
    ASSERT_TRUE(played);
    ASSERT_EQ(describe(compare(*edited, *played)), "");
    played->config->InfluenceID = getInfluenceList(*played).front()->ID;
    prepareGame(*played, true);
    play(*played, roundsPerYear);
    EXPECT_GT(getInfluenceList(*played).size(), 3u);
  }
}

INSTANTIATE_TEST_SUITE_P(Both, EditedToExtremes, testing::Values(Extreme::least, Extreme::most));

}  // namespace
