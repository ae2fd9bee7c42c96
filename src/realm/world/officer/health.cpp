#include "realm/world/officer/health.hpp"

#include "base/lists.hpp"
#include "store/story.hpp"
#include "store/turn_state.hpp"

void setHeroStatus(Hero hero, Id status) { hero.edit().StatusID = status; }

void imposeHeroStatus(Hero hero, Id status) {
  setHeroStatus(hero, status);
  hero.story().turn.objHeroStatus[hero->ID] = status;
}

bool isHealthy(Hero hero) {
  return isOneOf(hero->StatusID, {HeroStatus::normal, HeroStatus::fine, HeroStatus::splendid});
}

bool isDying(Hero hero) { return hero->StatusID == HeroStatus::dying; }

std::string getHeroStatus(Hero hero) { return hero.story().reference.hero_status[hero->StatusID].Name; }
