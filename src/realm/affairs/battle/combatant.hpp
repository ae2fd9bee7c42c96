#pragma once
#include <string>
#include <vector>

#include "store/records.hpp"

// One side of a fight: an army, or a place. It can still be read when that is no more.
struct Combatant {
  Combatant(Army fighting) : army(fighting) {}
  Combatant(City fighting) : city(fighting), isCity(true) {}

  Army army;  // one of the two
  City city;
  bool isCity = false;

  explicit operator bool() const { return isCity ? bool(city) : bool(army); }
  StoryInfo& story() const { return isCity ? city.story() : army.story(); }
  Id id() const { return isCity ? city->ID : army->ID; }
  const std::string& name() const { return isCity ? city.Name() : army->Name; }
  Id factionID() const { return isCity ? city->InfluenceID : army->InfluenceID; }
  Influence faction() const { return isCity ? city.influence() : army.influence(); }
  Hero leader() const { return isCity ? city.Leader() : army.Leader(); }
  bool isPlayers() const;
  MapPoint point() const;
  // An army's men, a place's defenders.
  double men() const;
};

// An officer of an army, and what his post is called.
struct PostHolder {
  Hero hero;
  int rank = 0;  // leader 0, lieutenant 1, counsellor 2
  template <class T> T of(T leader, T lieutenant, T counsellor) const {
    return rank == 0 ? leader : rank == 1 ? lieutenant : counsellor;
  }
};
std::vector<PostHolder> getPostHolders(Army army);

// The armies on the map, and the places, within that distance of a point. The distance must be less than a tile.
std::vector<Army> getArmiesAround(const StoryInfo& story, MapPoint point, double radius);
std::vector<Army> getEnemiesInRange(Army army);
std::vector<City> getCitiesAround(const StoryInfo& story, MapPoint point, double radius);
