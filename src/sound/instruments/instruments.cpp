#include "sound/instruments/instruments.hpp"

#include <map>

namespace sound {

double Note::slid(double since, double slideSemitones, double slideSeconds) const {
  constexpr double kBendSeconds = .18;
  const double away = slideSemitones * (1 - ease(since / slideSeconds));
  double semitones = has(fromAbove) ? away : has(fromBelow) ? -away : 0;
  double from = hz;
  for (const Bend& bend : bends) {
    semitones += semitonesBetween(from, bend.hz) * ease((since - bend.after) / kBendSeconds + .5);
    from = bend.hz;
  }
  return semitones;
}

Player findPlayer(const std::string& instrument) {
  static const std::map<std::string, Player> players = {
      {"guqin", playGuqin}, {"guzheng", playGuzheng}, {"pipa", playPipa}, {"xiao", playXiao}, {"silk", playSilk},
      {"bells", playBells}, {"gong", playGong},       {"wood", playWood}, {"drum", playDrum}};
  const auto found = players.find(instrument);
  return found == players.end() ? nullptr : found->second;
}

}  // namespace sound
