#pragma once
#include <string>
#include <vector>

#include "store/records.hpp"

// When a ruler may hold council, or come before the emperor, in the city where he stays. A reason of "": he may.

std::string whyNoMeeting(City city);
// Its officials but for ruler and counsellor; by lot, where they are more than the faction's rank has seats for.
std::vector<Hero> drawAttendees(City city);
// The counsellor's question before it begins.
std::string callToCouncil(City city, const std::vector<Hero>& attendees);

std::string whyNoAudience(City city);
