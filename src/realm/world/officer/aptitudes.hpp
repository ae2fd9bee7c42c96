#pragma once
#include "base/lists.hpp"
#include "store/records.hpp"

// What an officer has practised: each kind of troops, strategy and crafts.

struct Aptitude {
  const char *key, *name, *picture;  // "bubing" in the content's effects, "步兵" for the player
  Count HeroRow::*value;
};
inline constexpr Aptitude allAptitudes[] = {{"bubing", "步兵", "images/armystyle/长枪兵", &HeroRow::BuBing},
                                            {"qibing", "骑兵", "images/armystyle/轻骑", &HeroRow::QiBing},
                                            {"gongnu", "弓弩", "images/armystyle/弩兵", &HeroRow::GongNu},
                                            {"qishe", "骑射", "images/armystyle/骑射", &HeroRow::QiShe},
                                            {"shuibing", "水兵", "images/armystyle/楼船士", &HeroRow::ShuiBing},
                                            {"gongcheng", "攻城", "images/armystyle/投石车", &HeroRow::GongCheng},
                                            {"moulue", "谋略", "images/items/羽扇", &HeroRow::MouLue},
                                            {"gongyi", "工艺", "images/speciality/铁锤", &HeroRow::GongYi}};

inline double getTotalPractice(Hero hero) {
  return sumOf(allAptitudes, [hero](const Aptitude& one) { return (*hero).*one.value; });
}
