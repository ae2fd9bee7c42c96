#pragma once
#include <string>

#include "store/records.hpp"

// What people say of an officer.

// A critic's verdict: four characters on his abilities, a comma, two on his quality and two on his personality.
std::string getComment(Hero hero);
std::string getCommentInProse(Hero hero);  // with the comma of a Chinese sentence

// Up to three sentences for the biography of a new officer: ability, character, manner.
std::string getNewHeroIntroduction(Hero hero);
// He changes, and with him what his biography says of his character.
void becomeLoyal(Hero hero);

// A child's promise in letters, and in arms.
std::string getChildIntelligence(Hero child);
std::string getChildPower(Hero child);

// What a prisoner is charged with; "" for nothing.
std::string showHeroCharge(Hero hero);
