#include "sound/score/score.hpp"

#include <set>
#include <stdexcept>

namespace sound {
namespace {

// mode yu 1=F. The mode's name tells the reader which tone is home; only the key is heard.
double tonicOf(const Line& line) {
  static const std::set<std::string> modes = {"gong", "shang", "jue", "zhi", "yu"};
  static const std::map<std::string, int> keys = {{"1=C", -9}, {"1=D", -7}, {"1=Eb", -6}, {"1=E", -5},
                                                  {"1=F", -4}, {"1=G", -2}, {"1=A", 0},   {"1=Bb", 1}};
  if (!modes.contains(line.word(1)) || !keys.contains(line.word(2))) line.fail("write for example: mode zhi 1=D");
  return 440 * fromSemitones(keys.at(line.word(2)));
}

Part readPart(const Line& line) {
  Part part{line.word(1), findPlayer(line.word(2))};
  if (!part.player) line.fail("no instrument is called " + line.word(2));
  line.readSettings(
      3,
      {{"pan", &part.pan}, {"gain", &part.gain}, {"wet", &part.wet}, {"loose", &part.loose}, {"octave", &part.octave}});
  return part;
}

class ScoreReader {
 public:
  void read(const Line& line) {
    const std::string& word = line.word(0);
    if (word.ends_with(':')) addNotes(line, word.substr(0, word.size() - 1));
    else if (word == "section") beginSection(line);
    else if (word == "form") readForm(line);
    else if (word == "part") score.parts.push_back(readPart(line));
    else if (word == "mode") score.tonicHz = tonicOf(line);
    else if (word == "loop") score.loops = true;
    else readNumbers(line);
  }

  Score score;

 private:
  using LinesByPart = std::map<std::string, std::vector<Line>>;

  void readNumbers(const Line& line) {
    line.readSettings(0, {{"tempo", &score.tempo},
                          {"beats", &score.beatsInBar},
                          {"ease", &score.ease},
                          {"loudness", &score.loudness},
                          {"tail", &score.tail},
                          {"room", &score.roomSeconds},
                          {"echo", &score.roomLevel}});
    if (score.tempo <= 0 || score.beatsInBar <= 0 || score.roomSeconds <= 0) line.fail("this must be above 0");
  }

  const LinesByPart& sectionCalled(const Line& line, const std::string& name) const {
    if (!sections.contains(name)) line.fail("no section is called " + name);
    return sections.at(name);
  }

  void beginSection(const Line& line) {  // section NAME [like OTHER]
    const LinesByPart model = line.words.size() > 2 ? sectionCalled(line, line.word(3)) : LinesByPart{};
    const auto [section, isNew] = sections.emplace(line.word(1), model);
    if (!isNew) line.fail("there is a section " + line.word(1) + " already");
    open = &section->second;
    rewritten.clear();
  }

  void addNotes(const Line& line, const std::string& part) {
    if (!open) line.fail("notes before any section");
    if (std::ranges::count(score.parts, part, &Part::name) == 0) line.fail("no part is called " + part);
    if (rewritten.insert(part).second) (*open)[part].clear();
    (*open)[part].push_back(line);
  }

  void readForm(const Line& line) {
    if (score.tonicHz == 0) line.fail("the mode is missing");
    for (size_t i = 1; i < line.words.size(); i++) score.form.push_back(sectionOf(sectionCalled(line, line.words[i])));
  }

  Section sectionOf(LinesByPart lines) const {
    Section section;
    for (const Part& part : score.parts) {
      const double beats = section.melodies.emplace_back(readMelody(lines[part.name], score.beatsInBar)).beats;
      if (beats > 0 && section.beats > 0 && beats != section.beats)
        lines[part.name].back().fail(part.name + " has not as many bars as the parts before it");
      section.beats = std::max(section.beats, beats);
    }
    return section;
  }

  std::map<std::string, LinesByPart> sections;
  LinesByPart* open = nullptr;
  std::set<std::string> rewritten;  // the parts of the open section that have lines of their own
};

}  // namespace

Score readScore(const std::string& text, const std::string& fileName) {
  ScoreReader reader;
  for (const Line& line : splitLines(text, fileName)) reader.read(line);
  if (reader.score.form.empty()) throw std::runtime_error(fileName + ": the form is missing");
  return std::move(reader.score);
}

}  // namespace sound
