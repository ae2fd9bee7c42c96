#pragma once
// The pop-up help: a few sentences on one figure or command, by its topic in texts/pophelp.jsonl.
#include <string>

#include "stage/put.hpp"

// The pointer, resting on the piece, brings the text up.
void explain(stage::Node& piece, const std::string& topic);
// An unseen spot that does the same, and opens the text at a tap. It is named "a" and the number of the page.
void putHelpSpot(const stage::Put& on, stage::Box box, const std::string& topic);
