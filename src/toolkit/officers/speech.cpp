/*
 * Picks an officer's line with the game's random source, starts its voice if it has one, and
 * returns the text. getHeroFeedback() wraps this in an alert, so the voice starts when the alert
 * is queued.
 */
#include "toolkit/officers/speech.hpp"

#include "realm/world/officer/dialogue.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/global/music.hpp"

std::string getHeroDialog(Hero hero, Id situation, std::string fallback) {
  const SpokenLine line = getHeroDialog(hero, situation, global().random, std::move(fallback));
  if (!line.voice.empty()) setGameVoiceByURL(line.voice);
  return line.text;
}

void getHeroFeedback(Hero hero, Id situation, std::string fallback, std::function<void()> closed,
                     const std::string& suffix) {
  const std::string line = getHeroDialog(hero, situation, std::move(fallback));
  addInformationWin({.content = line + suffix, .hero = hero, .action = std::move(closed)});
}
