#pragma once
// The windows to which the council is the only door.
#include "screens/council/agenda.hpp"

void openAttendees(std::vector<Hero> attendees);
void openInfluenceTrial(Hero prisoner);
void openInfluenceBook(Influence faction);
void openInfluenceCapital(Influence faction);
void openCalendarSystem(Influence faction);
void openInfluenceTemple(const Sitting& meeting);
void openCityLeaderAchievements(const Sitting& meeting);
void openArmyLeaderAchievements(const Sitting& meeting);
