/*
 * Turns a piece of music, an effect or a voice into a file and hands it to the host's audio. The
 * current music is remembered in global().myGameMusic, so it can be stopped and resumed; effects
 * and voices look at their switch as they start and are not remembered. Where a sound has several
 * takes, global().random picks one.
 */
#include "toolkit/global/music.hpp"

#include "base/folders.hpp"
#include "base/numbers.hpp"
#include "store/story.hpp"
#include "toolkit/global/global.hpp"

namespace {

// A name, or several that end in 1, 2 ...
struct Takes {
  const char* name;
  // 0: the name is used as it stands, without a number.
  int count = 0;
};

std::string oneOf(const Takes& takes) {
  if (!takes.count) return takes.name;
  // A draw of 0.5 gives 50; with 7 takes 50 % 7 is 1, so "battle" becomes "battle2".
  const int percent = int(roundHalfUp(global().random.unit() * 100));
  return takes.name + std::to_string(percent % takes.count + 1);
}

std::string seasonMusic(Date date) {
  static constexpr const char* building[] = {"citybuilding_l1", "citybuilding_l6", "citybuilding_l10",
                                             "citybuilding_other"};
  static constexpr const char* seasons[] = {"spring", "summer", "fall", "winter"};
  // One index serves both tables: autumn is 2, which is "citybuilding_l10" or "fall".
  const int season = date.isSpring() ? 0 : date.isSummer() ? 1 : date.isAutumn() ? 2 : 3;
  return (global().myMember.MusicMode == 1 ? building : seasons)[season];
}

std::filesystem::path soundFile(const std::string& path) {
  // An empty path stays empty, which the callers take as no music. Any extension that was given is
  // replaced.
  return path.empty() ? std::filesystem::path() : pathInside(shippedAssetFolder(), path).replace_extension(".ogg");
}

stage::Audio& audio() { return global().host.audio(); }

}  // namespace

void setGameMusic(Music music) {
  static const std::map<Music, Takes> pieces{{Music::cover, {"open"}},
                                             {Music::running, {"action"}},
                                             {Music::duel, {"battle", 7}},
                                             {Music::choosingDuel, {"solo"}}};
  // The map has no entry in the table, and at() would throw for it, so it must not get that far.
  if (music != Music::map) return setGameMusicByURL("sound/music/" + oneOf(pieces.at(music)));
  // Without a map screen there is no date to ask for, and the music ends.
  const auto& date = global().myMainGame.date;
  date ? setGameMusicByURL("sound/music/" + seasonMusic(date())) : closeGameMusic();
}

void setGameMusicByURL(const std::string& path) {
  global().myGameMusic = soundFile(path);  // remembered while the switch is off, for when it is turned on
  setMusicResume();
}

// Unlike a pause, this also forgets the piece, so a later setMusicResume() stays silent.
void closeGameMusic() {
  setMusicPause();
  global().myGameMusic.clear();
}

void setMusicPause() { audio().stopMusic(); }

void setMusicResume() {
  const bool isOn = global().myMember.MusicBackground > 0 && !global().myGameMusic.empty();
  isOn ? audio().playMusic(global().myGameMusic) : audio().stopMusic();
}

// Each call draws anew. To time a blow and play the same take, keep the path and pass it to both
// timeToBlow() and setGameVoice2URL().
std::string takeOf(Sound sound) {
  static const std::map<Sound, Takes> effects{
      {Sound::attack, {"attack", 8}},   {Sound::doubleHit, {"doublehit", 5}}, {Sound::defence, {"defense", 6}},
      {Sound::gatherPower, {"gas", 5}}, {Sound::manFalls, {"male_dead", 3}},  {Sound::womanFalls, {"female_dead", 3}},
      {Sound::skill, {"gas3"}},         {Sound::arrows, {"arrows", 4}}};
  return "sound/effect/" + oneOf(effects.at(sound));
}

double timeToBlow(const std::string& path) { return path.empty() ? 0 : audio().blowOf(soundFile(path)); }

void setGameVoice(Sound sound) { setGameVoice2URL(takeOf(sound)); }

void setGameVoice2URL(const std::string& path) {
  if (global().myMember.MusicEffect > 0 && !path.empty()) audio().playEffect(soundFile(path));
}

void setGameVoiceByURL(const std::string& path) {
  // The running voice stops even if the switch is off or the path is empty.
  closeGameVoice();
  if (global().myMember.MusicEffect > 0 && !path.empty()) audio().playVoice(soundFile(path));
}

void closeGameVoice() { audio().stopVoice(); }
