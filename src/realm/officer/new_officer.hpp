#pragma once
#include <string>

#include "store/records.hpp"

// What the makers of new officers draw by lot. Set sex, culture and attributes first.

// A portrait of the pool that fits his bent, sex and culture; "" when there is none.
std::string getHeroNewImage(Hero hero);
// A duel figure; there always is one.
Id getHeroNewSolo(Hero hero);
// Each draws twice or, by an even chance, `extra` times more.
void initHeroNewSkill(Hero hero, int extra = 3);
void initHeroNewFormation(Hero hero, int extra = 3);
void initHeroNewLike(Hero hero);
