#pragma once
#include <array>
#include <string>
#include <vector>

#include "realm/world/officer/codes.hpp"
#include "store/records.hpp"

// Skills and formations. A level is the number of times a code stands in his list; more than six count as six.

inline constexpr int highestLevel = 6;

// The three families of skills. Two skills belong to both of the last two.
inline constexpr std::array HERO_SKILL_BATTLE{
    heroSkill::charge,   heroSkill::assault,    heroSkill::volley,       heroSkill::crossbows,
    heroSkill::skyFire,  heroSkill::slaughter,  heroSkill::thunderBolts, heroSkill::havoc,
    heroSkill::breach,   heroSkill::hiddenFire, heroSkill::fireStones,   heroSkill::blades,
    heroSkill::stampede, heroSkill::lastStand,  heroSkill::chariots,     heroSkill::speed};
inline constexpr std::array HERO_SKILL_INTELLIGENCE{
    heroSkill::raid,  heroSkill::burnSupplies, heroSkill::confusion, heroSkill::winHearts, heroSkill::medicine,
    heroSkill::rally, heroSkill::discipline,   heroSkill::ambush,    heroSkill::trap};
inline constexpr std::array HERO_SKILL_MANAGE{heroSkill::medicine,   heroSkill::rally,         heroSkill::trade,
                                              heroSkill::eloquence,  heroSkill::benevolence,   heroSkill::farming,
                                              heroSkill::divination, heroSkill::craftsmanship, heroSkill::exploration};

// His level, 0 to 6, the skills of his duel figure included.
double isHaveSkill(Hero hero, Id skill);
// An entry for each level, his own and then his figure's; each skill once.
std::vector<Id> getHeroSkill(Hero hero);
std::vector<Id> getHeroSkill2(Hero hero);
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
void clearFormation(Hero hero, Id formation);

// What his level is called, "×" for none.
std::string getSkillLevel(Hero hero, Id skill);
std::string getFormationLevel(Hero hero, Id formation);
std::string getSkillName(const StoryInfo& story, Id skill);
std::string getFormationName(const StoryInfo& story, Id formation);

// The troops that he leads himself: the first kind he has gained, else plain foot soldiers.
Id getArmyStyle2Hero(Hero hero);
void addArmyStyle2Hero(Hero hero, Id style);
