#pragma once
#include "store/records.hpp"

// The bonuses that the player's offices give in this turn. Other factions have none.

enum class OfficeSlot {
  conscripts = 1,
  recruits,
  agriculture,
  industry,
  commerce,
  livelihood,
  loyalty,
  walls,
  order,
  harvest,
  wounded,
  growth,
  fodder,
  horses,
  saltAndIron,
  cloth,
  foreignGoods,
  music,
  scholars,
  magicians,
  mohists,
  strategists,
  grain,
  teaAndWine,
  buildingGoods,
  coins,
  farmland,
  mines,
  weapons,
  lifespan,
  friendliness,
  goodOpinion,
  prosperity,
};

// The multiplier, 1 without a bonus; the office that gives it; its holder, who earns the merit.
double getValue2Conferment2Influence(Influence faction, OfficeSlot slot);
Id getConferment2Influence(Influence faction, OfficeSlot slot);
Hero getHero2Conferment2Influence(Influence faction, OfficeSlot slot);

// Chooses anew which office serves each slot.
void refreshConferment2Influence(StoryInfo& story);
