#pragma once
// The player's account, as the cover and the map meet it.
#include <functional>

class StoryInfo;

// The account's window, or the login when nobody is signed in.
void openAccount();
// Puts the chat icon above the windows, if there is a service.
void showContactIcon();
void hideContactIcon();

// A map has opened; a turn has ended. They report what the service wants to know, and send a minor home out of hours.
void noteGameOpened(const StoryInfo& story, bool isNewGame);
void noteTurnEnded(const StoryInfo& story);
