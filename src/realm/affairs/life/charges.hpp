#pragma once
#include "store/records.hpp"

// Why an officer sits in his own lord's prison, as extra.prison_charge holds it.
enum class Charge { none, rebellion, embezzlement, landGrabbing, bullying, slander, lostAnArmy, lostACity };

// He loses his posts and is held: in that city, or where he is. Offices and treasures stay his until he is tried.
void arrest(Hero hero, Charge charge, Hero accuser = {}, City prison = {});
