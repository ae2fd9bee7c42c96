#include "store/officers.hpp"

#include "base/lists.hpp"

static bool isBornYet(Hero hero) { return hero->BirthRound <= hero->story->round(); }

template <class Test> static std::vector<Hero> bornWhere(const StoryInfo& story, Test passes) {
  return story.heroes.where([&](Hero hero) { return isBornYet(hero) && passes(*hero); });
}

std::vector<Hero> getAllHero(const StoryInfo& story) {
  return bornWhere(story, [](const HeroRow&) { return true; });
}

std::vector<Hero> getAllHero2Identity(const StoryInfo& story, Id identity) {
  return bornWhere(story, [&](const HeroRow& hero) { return hero.IdentityID == identity; });
}

std::vector<Hero> getAllHero2Female(const StoryInfo& story) {
  return bornWhere(story, [](const HeroRow& hero) { return hero.Sex == "女"; });
}

std::vector<Hero> getAllHero2Child(const StoryInfo& story) {
  return bornWhere(story, [](const HeroRow& hero) { return hero.HealthyID == HeroLife::child; });
}

std::vector<Hero> getSimpleHero(const StoryInfo& story) {
  return filtered(story.influenceHeroes.view({}), [](Hero hero) {
    return isBornYet(hero) && hero->IdentityID == HeroIdentity::commoner && hero->isShow > 0;
  });
}

static std::vector<Hero> withoutUnborn(std::vector<Hero> heroes) {
  std::erase_if(heroes, [](Hero hero) { return !isBornYet(hero); });
  return heroes;
}

std::vector<Hero> getInfluenceHero(const StoryInfo& story, Id faction) {
  return withoutUnborn(story.influenceHeroes.of(faction));
}

std::vector<Hero> getCityHero(const StoryInfo& story, Id city) { return withoutUnborn(story.cityHeroes.of(city)); }

Hero getInfluenceHero2Offical(const StoryInfo& story, Id faction, Id office) {
  for (Hero hero : story.officeHeroes.view(pairOf(faction, office)))
    if (isBornYet(hero)) return hero;
  return {};
}

Army getArmy2Hero(const StoryInfo& story, Id hero) { return hero ? story.heroArmies.first(hero) : Army(); }
