#pragma once
// All decrees and edicts, and what their rules share.
#include "realm/throne/decrees/decree.hpp"

Decree rewardDecree();
Decree expeditionDecree();
Decree demotionDecree();
Decree ennoblementDecree();
Decree vassalDecree();
Decree fusionDecree();
Decree annexationDecree();
Decree prisonerDecree();
Decree militaryPostDecree();
Decree talentSearchDecree();

// An edict describes only its targets and its term; describeEdict puts the choice of the edict before them.
namespace edictChoice {
constexpr int law = 0, area = 1, time = 2;
}
Decree describeEdict(const Motion& motion);
Decree disasterReliefEdict();
Decree cheapGrainEdict();
Decree fullMarketsEdict();
Decree fertiliserEdict();
Decree seedMoneyEdict(const Motion& motion);
Decree famineEdict();
Decree exemptionEdict();
Decree greatFairEdict();
Decree armySupplyEdict();
Decree grainLevyEdict();
Decree outlawryEdict();
Decree callToArmsEdict();

// ---- choices
inline MotionText fixedWords(std::string words) {
  return [words = std::move(words)](const Motion&) { return words; };
}
// For `shut`: says the words while that choice is open.
MotionText untilChosen(int choice, std::string words);
// Each has its place in the list, from 0, as its value.
DecreeOffers offersInOrder(const std::vector<std::string>& names);
DecreeOffer offerOfLord(Influence lord);
// The lords of the sitting that pass, the mightiest first.
DecreeOffers offerLords(const Motion& motion, const std::function<bool(Influence)>& passes);
// The names that a state may take in the regions of their main cities.
DecreeOffers offerStateNames(const std::vector<Influence>& lords);
// An edict's choice among the issuer's main cities; `judge` gives the order and the note of those that are offered. Of
// several the neediest, with the least, come first; where one is asked for, that with the most.
using CityJudge = std::function<std::optional<DecreeOffer>(City)>;
DecreeChoice edictCities(CityJudge judge, DecreeChoice::Way way = DecreeChoice::several);
DecreeChoice edictTerm(std::vector<std::pair<double, std::string>> terms);
DecreeChoice edictDays(const std::vector<double>& days);
DecreeChoice fixedChoice(std::string label, std::string shown);

// ---- what stands chosen
std::string inBrackets(const std::string& name);
// 【name】 of the first that stands chosen there.
std::string namedIn(const Motion& motion, int choice);
std::vector<City> getEdictCities(const Motion& motion);
std::vector<Id> getEdictTargets(const Motion& motion);
std::string edictTargetNames(const Motion& motion);
// The first target, with 等 for the others.
std::string firstEdictTarget(const Motion& motion);
// The name of the rank that many steps above the lord's.
std::string rankNameAbove(Influence lord, int steps);

// ---- paying
std::string whyUnaffordable(Influence faction, double money, double food);
// The faction pays both; the lord gets the food, and the money is the caller's to turn into soldiers.
void fundLord(Influence faction, Influence lord, double money, double food);
