#pragma once
#include "store/records.hpp"

// Ships have left a port for a far land.
struct OceanVoyage {
  Id city, influence;
  std::string name;  // of the land
  Mark money;        // what they bring home: money, and `count` pieces of these goods together
  std::vector<Id> speciality;
  Mark count;
  Mark days;  // of the next voyage; 0: there is none
  static void fields(Fields& f);
};

// A day at sea. The voyage ends on the day on which its port is lost.
void refreshOcean(Action action);
