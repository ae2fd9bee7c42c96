#pragma once
// Officers as the painters know them: each looks the same in portraits, halls and duels.
#include "store/records.hpp"

// Has them paint, when they are wanted, the pictures that are in no file: figures in halls, and crowned portraits.
void employPainters();

// The line of his portrait, or one that describes him where the player has brought a portrait of his own.
// Not `crowned`: as he was before he took the throne.
std::string sitterOf(Hero hero, bool crowned = true);
// An asset: him in a hall. Stances: stand bow kneel.
std::string getCourtierPicture(const std::string& sitter, const char* stance, bool facesLeft);
