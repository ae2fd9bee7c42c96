/*
 * Plans one Ogg Vorbis file for each piece of music and one for each effect. Sources are parsed
 * while planning, so a slip in them shows before any sound is made; rendering and encoding wait
 * for the job. A file may hold several effects, and each is keyed by its own lines, so editing one
 * leaves the keys of the others alone.
 */
#include "builder/sounds/sounds.hpp"

#include "sound/effect.hpp"
#include "sound/music.hpp"
#include "sound/studio/vorbis.hpp"

namespace builder {
namespace {

Key withLines(Key key, const std::vector<sound::Line>& lines) {
  for (const sound::Line& line : lines)
    for (const std::string& word : line.words) key = key.text(word);
  return key;
}

void addSound(Step& step, const std::string& path, const Key& key, const auto& written, double seconds) {
  // The capture copies the score or effect, since the one in planSounds is gone by the time the
  // job runs.
  const auto make = [=](const fs::path& folder) { writeBytes(folder / path, encodeVorbis(render(written))); };
  step.add({path, key, make, seconds});
}

}  // namespace

void planSounds(Step& step) {
  const Key players = Key().code("src/sound/");
  for (const std::string& file : filesBelow(step.content("music/pieces"))) {
    const std::string text = readBytes(step.content("music/pieces") / file), name = "content/music/pieces/" + file;
    addSound(step, "sound/music/" + fs::path(file).stem().string() + ".ogg",
             withLines(players, sound::splitLines(text, name)), sound::readScore(text, name), 8);
  }
  for (const std::string& file : filesBelow(step.content("music/effects"))) {
    const std::string text = readBytes(step.content("music/effects") / file);
    for (const sound::Effect& effect : sound::readEffects(text, "content/music/effects/" + file))
      addSound(step, "sound/effect/" + effect.name + ".ogg", withLines(players, effect.lines), effect, .1);
  }
}

}  // namespace builder
