#pragma once
#include "store/records.hpp"

// Edicts in the emperor's name that take their time. Those that have done their work when they were issued only wait,
// so that they cannot be issued again.

struct CityEdict {
  Id influence;
  std::vector<Id> citys;
  static void fields(Fields& f);
};
// Every ten days, for the player alone: relief money for the cities; grain, or everyday goods, for their markets.
void refreshKingLaw1(Action action);
void refreshKingLaw2(Action action);
void refreshKingLaw3(Action action);

// Loans on the standing crop, collected at the end as far as the cities can pay.
struct SeedLoans {
  Id influence;
  Map<Amount> citys;           // what each owes
  double rate = 0, money = 0;  // the yearly interest; all that was lent
  static void fields(Fields& f);
};
void refreshKingLaw4(Action action);

// Every month these lords' granaries are filled for half a year, which makes allies of them.
struct ProvisionEdict {
  Id influence;
  std::vector<Id> influences;
  static void fields(Fields& f);
};
void refreshKingLaw6(Action action);
// The food that a lord's armies lack for half a year; less than nothing when he has more.
double getProvisionNeed(Influence lord);

// The ban on a rebel lord.
struct OutlawedLord {
  Id influence, target_influence;
  static void fields(Fields& f);
};

// Who is provisioned, or joins in the ban, is the issuer's ally for so many rounds. A vassal serves no more then, and the
// issuer hears it.
void allyByEdict(Influence issuer, Influence lord, int rounds);
