#include "sound/score/notation.hpp"

#include <algorithm>
#include <cmath>
#include <optional>
#include <sstream>

#include "sound/instruments/instruments.hpp"

namespace sound {
namespace {

constexpr std::string_view kDegrees = "12356";
constexpr int kSemitones[] = {0, 2, 4, 7, 9};

int placeInOctave(ScaleTone tone) { return (tone % 5 + 5) % 5; }

// One word such as 6^5_.v!
struct Written {
  std::vector<ScaleTone> tones;  // none: a rest
  std::optional<ScaleTone> grace, sweepTo;
  double beats = 1, accent = 0;
  std::string marks;
  bool slidesOn = false;
};

class WordReader {
 public:
  WordReader(const Line& line, const std::string& word) : line(line), word(word) {}

  Written read() {
    if (!take('0')) readTones();
    while (at < word.size()) readSign(word[at++]);
    return written;
  }

 private:
  bool take(char sign) {
    const bool there = at < word.size() && word[at] == sign;
    at += there;
    return there;
  }

  ScaleTone readTone() {
    const size_t place = kDegrees.find(word[at++]);
    if (place == std::string_view::npos) line.fail(word + ": a tone is 1, 2, 3, 5 or 6");
    auto tone = static_cast<ScaleTone>(place);
    while (take('\'')) tone += 5;
    while (take(',')) tone -= 5;
    return tone;
  }

  void readTones() {
    ScaleTone tone = readTone();
    if (take('^')) {
      written.grace = tone;
      tone = readTone();
    }
    written.tones = {tone};
    while (take('+')) written.tones.push_back(readTone());
    if (take('*')) written.sweepTo = readTone();
  }

  void readSign(char sign) {
    switch (sign) {
      case '_': written.beats /= 2; break;
      case '.': written.beats *= 1.5; break;
      case '/': written.beats /= 3; break;
      case '-': written.beats += 1; break;
      case '~': written.slidesOn = true; break;
      case '!': written.accent += .15; break;
      case fromBelow:
      case fromAbove:
      case vibrato:
      case tremolo:
      case harmonic:
      case damped:
      case legato: written.marks += sign; break;
      default: line.fail(word + ": no sign is written " + sign);
    }
  }

  const Line& line;
  const std::string& word;
  size_t at = 0;
  Written written;
};

class MelodyReader {
 public:
  explicit MelodyReader(double beatsInBar) : beatsInBar(beatsInBar) {}

  void read(const Line& line) {
    static const std::map<std::string, double> dynamics = {{"pp", .22}, {"p", .36}, {"mp", .48},
                                                           {"mf", .6},  {"f", .75}, {"ff", .9}};
    for (size_t i = 1; i < line.words.size(); i++) {
      const std::string& word = line.words[i];
      if (dynamics.contains(word)) force = dynamics.at(word);
      else if (word == "|") endBar(line);
      else if (word == "%") repeatBar(line);
      else if (word.find_first_not_of('-') == std::string::npos) hold(static_cast<double>(word.size()));
      else add(line, WordReader(line, word).read());
    }
    endBar(line);
  }

  Melody melody;

 private:
  void endBar(const Line& line) {
    const double beats = melody.beats - barBeat;
    if (beats == 0) return;
    if (std::abs(beats - beatsInBar) > 1e-6)
      line.fail((std::ostringstream() << "a bar has " << beats << " beats").str());
    lastBar.assign(melody.strokes.begin() + static_cast<long>(barStroke), melody.strokes.end());
    barStroke = melody.strokes.size();
    melody.beats = barBeat += beatsInBar;
  }

  void repeatBar(const Line& line) {
    if (melody.beats != barBeat || barBeat == 0) line.fail("% must stand alone in a bar, after another bar");
    for (Stroke stroke : lastBar) {
      stroke.beat += beatsInBar;
      melody.strokes.push_back(std::move(stroke));
    }
    melody.beats += beatsInBar;
  }

  void hold(double beats) {  // also over the bar line
    if (sounding) melody.strokes.back().beats += beats;
    melody.beats += beats;
  }

  void add(const Line& line, const Written& written) {
    const Stroke stroke{melody.beats, written.beats, std::min(1., force + written.accent), written.tones,
                        written.marks};
    melody.beats += written.beats;
    if (sliding) slideTo(line, stroke);
    else if (written.sweepTo) sweep(stroke, *written.sweepTo);
    else if (written.grace) addWithGrace(stroke, *written.grace);
    else if (!written.tones.empty()) melody.strokes.push_back(stroke);
    sounding = !written.tones.empty();
    sliding = written.slidesOn;
  }

  void slideTo(const Line& line, const Stroke& goal) {  // no new pluck or breath
    if (!sounding || goal.tones.size() != 1) line.fail("~ must lead from a tone to a single tone");
    Stroke& held = melody.strokes.back();
    held.slides.push_back({goal.beat - held.beat, goal.tones[0]});
    held.beats += goal.beats;
  }

  void sweep(const Stroke& whole, ScaleTone to) {  // over the strings, gathering speed
    const ScaleTone from = whole.tones[0];
    const int strings = std::abs(to - from) + 1;
    for (int i = 0; i < strings; i++) {
      const double share = 1. * i / strings;
      melody.strokes.push_back({whole.beat + whole.beats * share * (1.25 - .25 * share),
                                whole.beats / strings,
                                whole.force * (.6 + .3 * share),
                                {to > from ? from + i : from - i},
                                whole.marks});
    }
  }

  void addWithGrace(Stroke main, ScaleTone grace) {
    const double beats = std::min(.12, main.beats / 3);
    melody.strokes.push_back({main.beat, beats, main.force * .75, {grace}});
    main.beat += beats;
    main.beats -= beats;
    main.marks += legato;
    melody.strokes.push_back(std::move(main));
  }

  double beatsInBar;
  double force = .55;
  double barBeat = 0;    // where the open bar began,
  size_t barStroke = 0;  // and with which stroke
  std::vector<Stroke> lastBar;
  bool sounding = false, sliding = false;
};

}  // namespace

int semitonesOf(ScaleTone tone) { return (tone - placeInOctave(tone)) / 5 * 12 + kSemitones[placeInOctave(tone)]; }

int degreeOf(ScaleTone tone) { return kDegrees[placeInOctave(tone)] - '0'; }

Melody readMelody(const std::vector<Line>& lines, double beatsInBar) {
  MelodyReader reader(beatsInBar);
  for (const Line& line : lines) reader.read(line);
  return std::move(reader.melody);
}

}  // namespace sound
