#pragma once
#include "realm/throne/council/memorials.hpp"

// The first service that a skilled attendee can offer and that was not offered in this meeting; it is noted as heard.
std::optional<Memorial> findService(Meeting& meeting);
