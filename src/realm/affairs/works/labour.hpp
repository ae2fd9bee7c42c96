#pragma once
#include "store/records.hpp"

// The hands that a city has for its faction's great works.

// The labour that it can raise; that much for each neighbour that draws labour.
double getPeople2BuildingEvent(City city);
double getPeople2BuildingAction(City city);
// The labourers on their way to a city of the player.
double getMovePeople2BuildingEvent(City city);
// The labour that it holds, and the names of the faction's works that it has a part in.
double getNowPeople2BuildingEvent(City city);
std::vector<std::string> getName2BuildingEvent(City city);

// The faction's building sites and works that will take longer than so many days.
std::vector<Action> getWorksLongerThan(Influence faction, double days);
