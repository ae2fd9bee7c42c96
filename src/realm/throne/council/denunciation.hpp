#pragma once
// The upright report misconduct at the council; the crooked make it up.
#include <optional>

#include "realm/affairs/life/charges.hpp"
#include "realm/throne/council/meeting.hpp"

struct Denunciation {
  Hero accuser;
  std::string words;
  Hero accused;  // nobody: it is only a warning
  Charge charge = Charge::none;
};

// The first attendee, by lot, who has something to report. That takes his round and a point, whatever the ruler says.
std::optional<Denunciation> hearDenunciation(Meeting& meeting);
// Tells that it is done.
std::string arrestAccused(const Meeting& meeting, const Denunciation& denunciation);
