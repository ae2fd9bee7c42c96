#pragma once
#include "store/story.hpp"

// The rows of officers. The lists hold the dead too, but never those not yet born, whom story.heroes[id] and the
// indexes do find.

std::vector<Hero> getAllHero(const StoryInfo& story);
std::vector<Hero> getAllHero2Identity(const StoryInfo& story, Id identity);
std::vector<Hero> getAllHero2Female(const StoryInfo& story);
std::vector<Hero> getAllHero2Child(const StoryInfo& story);

// Commoners without a lord who have appeared in the world.
std::vector<Hero> getSimpleHero(const StoryInfo& story);

std::vector<Hero> getInfluenceHero(const StoryInfo& story, Id faction);
std::vector<Hero> getCityHero(const StoryInfo& story, Id city);

// The first officer of the faction who holds that office.
Hero getInfluenceHero2Offical(const StoryInfo& story, Id faction, Id office);

// The army in which he is leader, lieutenant or counsellor.
Army getArmy2Hero(const StoryInfo& story, Id hero);
