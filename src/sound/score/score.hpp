// A piece as it is written: who plays, and what in each section.
#pragma once
#include "sound/instruments/instruments.hpp"
#include "sound/score/notation.hpp"

namespace sound {

struct Part {
  std::string name;
  Player player = nullptr;
  double pan = 0;    // -1 left to 1 right
  double gain = 0;   // decibels
  double wet = 1;    // its share of the room
  double loose = 7;  // milliseconds by which the hands drift
  double octave = 0;
};

struct Section {
  std::vector<Melody> melodies;  // one for each part
  double beats = 0;
};

struct Score {
  double tempo = 60, beatsInBar = 4;
  double ease = .05;  // how much the last bar of a section leans back
  double roomSeconds = 2.4, roomLevel = .25;
  double loudness = -16;  // LUFS
  double tail = 5;        // seconds in which the last notes die away
  bool loops = false;     // the tail is laid over the start; else the piece ends in silence
  double tonicHz = 0;     // of degree 1
  std::vector<Part> parts;
  std::vector<Section> form;  // in the order of playing
};

// Throws with file and line.
Score readScore(const std::string& text, const std::string& fileName);

}  // namespace sound
