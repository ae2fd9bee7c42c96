#pragma once
#include <string>
#include <vector>

#include "store/records.hpp"

// What the makers of new officers draw by lot. Set sex, culture and attributes first.

// A portrait of the pool that fits his bent, sex and culture; "" when there is none.
Id getHeroNewImage(Hero hero);
// Recruits of one list are not stored yet and don't see each other: who has one of these faces gets another, while there
// is one. His own is added to them.
void tellApart(Hero recruit, std::vector<Id>& faces);
// A duel figure; there always is one.
Id getHeroNewSolo(Hero hero);
// Two draws or, by an even chance, `extra` more; three more for the formations.
void initHeroNewSkill(Hero hero, int extra = 3);
void initHeroNewFormation(Hero hero);
void initHeroNewLike(Hero hero);

// The first of these cultures that the game knows, else the heartland's.
Id firstKnownCulture(const StoryInfo& story, std::initializer_list<Id> cultures);
// His given name and courtesy name, by sex and culture.
void initHeroNewNames(Hero hero);
// Personality, ambition, gift and quality.
void initHeroNewTraits(Hero hero);
// Sets his birth, and an end 61 to 80 years later.
void initHeroNewLifespan(Hero hero, int birthRound);
