#pragma once
// Music, effects and voices, under the player's two switches. A path is below the asset folder; its extension may be
// left out. A file that is missing plays nothing.
#include <string>

enum class Music { cover, running, map, duel, choosingDuel };  // map: by the season of the running game
enum class Sound { attack, doubleHit, defence, gatherPower, manFalls, womanFalls, skill, arrows };

// One music at a time, in a loop. Another goes on where it was left, as that of the turn does from turn to turn.
void setGameMusic(Music music);
void setGameMusicByURL(const std::string& path);
void closeGameMusic();
void setMusicPause();
void setMusicResume();  // from its beginning

// Effects overlap freely.
void setGameVoice(Sound sound);
void setGameVoice2URL(const std::string& path);
std::string takeOf(Sound sound);             // the path of one of them
double timeToBlow(const std::string& path);  // ms: whoever shows a blow starts its effect so much earlier

// One voice at a time.
void setGameVoiceByURL(const std::string& path);
void closeGameVoice();
