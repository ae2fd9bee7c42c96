#pragma once
#include "realm/affairs/events/scripted_events.hpp"
#include "store/information.hpp"

// How the story ends, and then the way there: the years, the realm, and who walked it with him.
news::Epilogue tellEpilogue(Influence player, const std::string& title, const EventScript& ending);
