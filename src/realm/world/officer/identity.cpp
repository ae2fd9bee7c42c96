#include "realm/world/officer/identity.hpp"

#include <array>

#include "realm/world/faction/codes.hpp"
#include "realm/world/faction/names.hpp"
#include "store/story.hpp"

bool isHero2SpecialityIdentity(Hero hero) {
  return isPastKing(hero) || isOffical2PastKing(hero) || isHero2Examination(hero);
}

bool isSimple(Hero hero) { return hero->IdentityID == HeroIdentity::commoner && !hero.influence(); }

bool isServant(Hero hero) { return isOneOf(hero->IdentityID, {HeroIdentity::official, HeroIdentity::retainer}); }

bool isHero2Influence(Hero hero) { return static_cast<bool>(hero.influence()); }

bool isHero2Player(Hero hero) { return hero->InfluenceID && hero->InfluenceID == hero.story().config->InfluenceID; }

bool isLeader2Influence(Hero hero) {
  if (hero->IdentityID != HeroIdentity::ruler) return false;
  const Influence faction = hero.influence();
  return faction && faction->LeaderID == hero->ID;
}

bool isEmperor(Hero hero) { return isLeader2Influence(hero) && hero.influence()->StyleID == factionRank::emperor; }

Origin originOf(Hero hero) { return static_cast<Origin>(toInt(hero->extra.hero_origin)); }

void setOrigin(Hero hero, Origin origin) { hero.edit().extra.hero_origin = static_cast<int>(origin); }

std::string getOriginName(Origin origin) {
  static constexpr std::array names{"",     "选拔", "察举", "科举", "学府",   "举荐",   "世家",   "状元",
                                    "三甲", "进士", "举人", "贡生", "明经科", "明法科", "军谋科", "武举科"};
  const auto index = static_cast<std::size_t>(origin);
  return index < names.size() ? names[index] : "";
}

std::string getHeroOrigin(Hero hero) { return getOriginName(originOf(hero)); }

std::string getHeroIdentity(Hero hero) {
  const Influence faction = hero.influence();
  if (hero->IdentityID == HeroIdentity::consort && isOfHeartland(faction) && faction->StyleID == factionRank::emperor)
    return "后妃";
  const auto& identity = hero.story().reference.hero_identity[hero->IdentityID];
  return identity.ID && isHero2Examination(hero) ? getHeroOrigin(hero) : nameIn(faction, identity.Name);
}
