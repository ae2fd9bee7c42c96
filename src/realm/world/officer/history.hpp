#pragma once
#include <string>
#include <vector>

#include "store/records.hpp"

// An officer's own chronicle. The lists are read as they stand: hero->extra.history, .influence, .influence_offical.

// The kinds of entry in a life history.
namespace LifeEvent {
inline constexpr Id swornBrother = "T1"_id, married = "T2"_id, badlyWounded = "T2"_id, wounded = "T3"_id,
                    career = "T4"_id, factionLost = "T5"_id, resigned = "T6"_id, childBorn = "T7"_id,
                    execution = "T8"_id, captured = "T9"_id, armyDestroyed = "T10"_id, governor = "T11"_id,
                    factionDestroyed = "T13"_id, cityTaken = "T15"_id, skillChanged = "T19"_id;
}

// Only the player's officers keep all of it: the others, who fight all their lives, forget the oldest beyond a hundred.
void setHistory(Hero hero, int round, std::string text, Id type = {});
// How many entries of that kind he has; those without a kind are never counted.
double getCount2History(Hero hero, Id type);

// Notes that he entered a faction's service.
void setHistory2Influence(Hero hero, int round, std::string rulerPortrait, std::string factionName);
// Whether he has served under one name only, or for the last three years.
bool isOnlyService2Influence(Hero hero);
// Notes an appointment; kept for the player's officers only.
void setHistory2Offical(Hero hero, int round, std::string factionName, std::string officeName);
// Notes both as they are when a game begins: without it no hall of merit ever knows him.
void openServiceRecord(Hero hero);

// What his achievements are in: the points by which he has raised a city's values, and what else he has brought in.
namespace HeroRecord {
inline constexpr Id agriculture = "R1"_id, commerce = "R2"_id, industry = "R3"_id, walls = "R4"_id, loyalty = "R5"_id,
                    order = "R6"_id, livelihood = "R7"_id;
inline constexpr Id peopleWonOver = "R11"_id, talentsRecommended = "R12"_id, talentsTaught = "R13"_id,
                    treasuresFound = "R22"_id, goldFound = "R23"_id, recruits = "R30"_id;
}  // namespace HeroRecord

// Adds to an achievement: the occasions, and what they brought.
void setRecord(Hero hero, Id record, double count, double amount = 0);
double getCount2Record(Hero hero, Id record);
double getAdd2Record(Hero hero, Id record);

// Counts one more place of that look as taken by him.
void setHistory2City(Hero hero, Id look);
struct Conquests {
  std::string name;  // of the look
  double count;
};
std::vector<Conquests> getHistory2City(Hero hero);

// Counts a use of a skill that he has, and its damage.
void setHistory2Skill(Hero hero, Id skill, double damage);
double getHistory2SkillCount(Hero hero, Id skill);
double getHistory2SkillKill(Hero hero, Id skill);

// Each adds to its counter of battles.
void setHistory2BattleDays(Hero hero, double days);
void setHistory2AnnihiationArmy(Hero hero, double count);
void setHistory2AnnihiationCity(Hero hero, double count);
void setHistory2BeAnnihiation(Hero hero, double count);
void setHistory2RetreatCount(Hero hero, double count);
