#pragma once
#include <array>
#include <string>
#include <vector>

#include "store/records.hpp"

// Skills and formations. A level is the number of times a code stands in his list; more than six count as six.

inline constexpr int highestLevel = 6;

// The three families of skills. Two skills belong to both of the last two.
inline constexpr std::array HERO_SKILL_BATTLE{"S1"_id,  "S2"_id,  "S3"_id,  "S4"_id,  "S5"_id,  "S6"_id,
                                              "S7"_id,  "S8"_id,  "S9"_id,  "S10"_id, "S11"_id, "S12"_id,
                                              "S13"_id, "S14"_id, "S15"_id, "S93"_id};
inline constexpr std::array HERO_SKILL_INTELLIGENCE{"S16"_id, "S17"_id, "S18"_id, "S19"_id, "S20"_id,
                                                    "S21"_id, "S22"_id, "S94"_id, "S95"_id};
inline constexpr std::array HERO_SKILL_MANAGE{"S20"_id, "S21"_id,  "S96"_id,  "S97"_id, "S98"_id,
                                              "S99"_id, "S100"_id, "S101"_id, "S102"_id};

// His level, 0 to 6, the skills of his duel figure included.
double isHaveSkill(Hero hero, Id skill);
// An entry for each level, his own and then his figure's; each skill once; those of the figure alone, each once.
std::vector<Id> getHeroSkill(Hero hero);
std::vector<Id> getHeroSkill2(Hero hero);
std::vector<Id> getHeroSkill2Solo(Hero hero);
// The first of those that he knows best; Id() when he knows none.
Id getHeroMaxSkill(Hero hero);
// One level more, one less, none at all. What his figure gives cannot be taken away.
void addSkill(Hero hero, Id skill);
void removeSkill(Hero hero, Id skill);
void clearSkill(Hero hero, Id skill);

double isHaveFormation(Hero hero, Id formation);
Id getHeroMaxFormation(Hero hero);
// Refuses a seventh level.
void addFormation(Hero hero, Id formation);
void removeFormation(Hero hero, Id formation);
void clearFormation(Hero hero, Id formation);

// What his level is called, "×" for none.
std::string getSkillLevel(Hero hero, Id skill);
std::string getFormationLevel(Hero hero, Id formation);
std::string getSkillName(const StoryInfo& story, Id skill);
std::string getFormationName(const StoryInfo& story, Id formation);

// The troops that he leads himself: the first kind he has gained, else plain foot soldiers.
Id getArmyStyle2Hero(Hero hero);
