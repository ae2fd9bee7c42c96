#pragma once
// What the windows about a faction say of it, apart from how they show it.
#include <string>
#include <vector>

#include "store/records.hpp"

// "沛公·方伯·刘邦", without the parts that it lacks.
std::string getNameLine(Influence faction);
// "2郡 7城 4镇 31村 1港 1关 3矿"; a place may count under several kinds.
std::string getHoldingsText(Influence faction);
// The provinces that it holds whole: "无", "豫州", "豫州等3州".
std::string getWholeAreasText(Influence faction);
// A rich line for each province in which it holds the capital of a commandery.
std::vector<std::string> getInfluenceAreaDetails(Influence faction);
// How long its food lasts, rounded up; 0 while nobody eats.
double getFoodDays(Influence faction);
// What every window calls 城池: its main cities, of which ports and passes are some.
double countCities(Influence faction);

// The people around its ruler; nobody for a faction without one.
struct RulersCircle {
  std::vector<Hero> family;    // the living members of the family that he heads
  std::vector<Hero> recruits;  // hidden men of his mind, who wait in some city
  int enemies = 0;
  bool holdsEmperor = false;
};
RulersCircle getRulersCircle(Influence faction);

// The living who hate it, those of one faction together.
std::vector<Hero> getSwornEnemies(Influence faction);
// His name and where he belongs: "项羽·西楚", "子婴·废帝".
std::string getEnemyName(Hero hero);

// How many of its officials are of one kind, and how many percent of all, prisoners included, that is.
struct OfficialsShare {
  std::string name;
  double count = 0, percent = 0;
};
struct OfficialsCatalogue {
  std::vector<OfficialsShare> stages, cultures, birthplaces;  // each the greatest first
};
OfficialsCatalogue getOfficialsCatalogue(Influence faction);
