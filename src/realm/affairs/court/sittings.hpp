#pragma once
#include <string>
#include <vector>

#include "store/records.hpp"

// When a ruler may hold council, or come before the emperor, in the city where he stays. A reason of "": he may.

std::string whyNoMeeting(City city);
// Its officials but for ruler and counsellor; by lot, where they are more than the faction's rank has seats for.
std::vector<Hero> drawAttendees(City city);
// The counsellor's question before it begins. He names the seat to a ruler who is not looking at it.
std::string callToCouncil(const std::vector<Hero>& attendees, const std::string& seat = "");

std::string whyNoAudience(City city);
