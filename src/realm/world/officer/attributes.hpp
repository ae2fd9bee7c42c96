#pragma once
#include <array>

#include "store/records.hpp"

// The four attributes, what follows from them, and how experience raises them.
// Read them with hero.Control() and its like, which add health and favour; a lasting change goes to the base.

enum class Attribute { control = 1, power, intelligence, knowledge };
inline constexpr std::array allAttributes{Attribute::control, Attribute::power, Attribute::intelligence,
                                          Attribute::knowledge};

// Its place among the four, from 0.
constexpr int indexOf(Attribute attribute) { return static_cast<int>(attribute) - 1; }

// "统帅", "武艺", "智谋", "学识".
constexpr const char* getAttributeName(Attribute attribute) {
  return std::array{"统帅", "武艺", "智谋", "学识"}[indexOf(attribute)];
}

// Today's value.
double getAttribute(Hero hero, Attribute attribute);
// Changes the base, within 1 to 199.
void addAttribute(Hero hero, Attribute attribute, double points);
void addAttributes(Hero hero, double control, double power, double intelligence, double knowledge);
// The highest of the four; of equals the first.
Attribute getLeadingAttribute(Hero hero);
// Whether command and strength together outweigh strategy and learning.
bool isMartial(Hero hero);

// The sum of the four.
double getHeroTotal(Hero hero);
// His worth as an officer of an army.
double getHero2ArmyWeight(Hero hero);

// The experience that makes one point of an attribute.
inline constexpr double UPDATE_PROPERTY = 1000;
// Experience from daily work: one point at most, and nothing at all for an attribute of 150 or more.
void addHeroExp(Hero hero, Attribute attribute, double amount);
