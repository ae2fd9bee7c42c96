#pragma once
#include <string>

#include "store/records.hpp"

// Who somebody is: the plain questions about life, sex and standing. Each is false for nobody.

inline bool isLive(Hero hero) { return hero && hero->HealthyID != HeroLife::dead; }
inline bool isChild(Hero hero) { return hero->HealthyID == HeroLife::child; }
// Alive and of age.
inline bool isAdult(Hero hero) { return isLive(hero) && !isChild(hero); }
inline bool isMale(Hero hero) { return hero && hero->Sex == "男"; }
inline bool isFemale(Hero hero) { return hero->Sex == "女"; }

inline bool isPrisoner(Hero hero) { return hero->IdentityID == HeroIdentity::prisoner; }
inline bool isPastKing(Hero hero) { return hero->IdentityID == HeroIdentity::pastKing; }
inline bool isOffical2PastKing(Hero hero) { return hero->IdentityID == HeroIdentity::courtier; }
inline bool isHero2Examination(Hero hero) { return hero->IdentityID == HeroIdentity::candidate; }
// A deposed emperor, one of his court, or an examination candidate: people whom nobody gives orders.
bool isHero2SpecialityIdentity(Hero hero);
// A commoner of no faction.
bool isSimple(Hero hero);
// He serves a ruler: he is neither one himself nor of his household.
bool isServant(Hero hero);
// The unmarried daughters of a faction belong to it as commoners, who owe none.
inline bool owesLoyalty(Hero hero) { return hero->IdentityID != HeroIdentity::commoner; }
// A commander made for one task.
inline bool isTempHero(Hero hero) { return hero->isTemporary; }

// He belongs to a faction that exists; to the player's; he rules his faction.
bool isHero2Influence(Hero hero);
bool isHero2Player(Hero hero);
bool isLeader2Influence(Hero hero);
// He does so as an emperor.
bool isEmperor(Hero hero);

// The ways into service, as extra.hero_origin holds them. Those from `firstDegree` on are examination degrees.
enum class Origin {
  none,
  selection,
  inspection,
  examination,
  academy,
  recommendation,
  noble,
  primus,
  topThree,
  palaceGraduate,
  provincialGraduate,
  tributeStudent,
  classics,
  law,
  strategy,
  martial,
  firstDegree = primus,
};
Origin originOf(Hero hero);
void setOrigin(Hero hero, Origin origin);

// What his identity is called; a candidate goes by his degree.
std::string getHeroIdentity(Hero hero);
// The name of his way into service, "" for none.
std::string getOriginName(Origin origin);
std::string getHeroOrigin(Hero hero);
