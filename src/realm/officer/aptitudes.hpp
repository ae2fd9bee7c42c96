#pragma once
#include "store/records.hpp"

// What an officer has practised: each kind of troops, strategy and crafts.

struct Aptitude {
  const char *key, *name;  // "bubing" in the content's effects, "步兵" for the player
  Count HeroRow::*value;
};
inline constexpr Aptitude allAptitudes[] = {
    {"bubing", "步兵", &HeroRow::BuBing},     {"qibing", "骑兵", &HeroRow::QiBing},
    {"gongnu", "弓弩", &HeroRow::GongNu},     {"qishe", "骑射", &HeroRow::QiShe},
    {"shuibing", "水兵", &HeroRow::ShuiBing}, {"gongcheng", "攻城", &HeroRow::GongCheng},
    {"moulue", "谋略", &HeroRow::MouLue},     {"gongyi", "工艺", &HeroRow::GongYi}};
