#pragma once
// The windows to which the council is the only door.
#include "screens/council/agenda.hpp"

void openAttendees(std::vector<Hero> attendees);
void openInfluenceTrial(Hero prisoner, PlayedGame game);
void openInfluenceBook(PlayedGame game);
void openInfluenceCapital(PlayedGame game);
void openCalendarSystem(PlayedGame game);
void openInfluenceTemple(const Sitting& meeting);
void openCityLeaderAchievements(const Sitting& meeting);
void openArmyLeaderAchievements(const Sitting& meeting);
