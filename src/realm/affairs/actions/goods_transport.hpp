#pragma once
#include "store/records.hpp"

// Goods on the road to a city of their faction. They are lost when it changes hands.

// A standing order: when its days run out one shipment leaves, and with `times` another every so many days.
struct TransportPlan {
  Id from, target, influence;
  Stock speciality;  // the most that one shipment takes
  double weight = 0;
  Count days, times;  // on the road; between two shipments
  Amount money;       // the fee, which goes to the city that sends
  static void fields(Fields& f);
};
void refreshCityTransport(Action action);

// What the target needs for its next level is used up for that; the rest goes into its stock.
struct Shipment {
  Id from, target, influence;
  Stock speciality;
  static void fields(Fields& f);
};
void refreshCityTransportAction(Action action);

// Goods that a trading office escorts.
struct Escort {
  Id city, influence;
  Id look;  // of the office: each runs one escort at a time
  Stock speciality;
  static void fields(Fields& f);
};
void refreshInfluenceBusinessEscort(Action action);
