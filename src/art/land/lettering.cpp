#include "art/land/lettering.hpp"

namespace art {
namespace {

constexpr Colour kNoHalo{0, 0, 0, 0};

std::vector<std::string> charactersOf(const std::string& text) {
  std::vector<std::string> characters;
  for (char byte : text) {
    const bool continues = (byte & 0xC0) == 0x80;
    if (!continues) characters.emplace_back();
    characters.back() += byte;
  }
  return characters;
}

struct Inscription {
  std::string name;
  const Path& line;
  double gap, aside;  // between two characters, and from the line
  Letter hand;
  bool shunsPeaks = false;
};

// From left to right, or downwards, whichever way the line runs.
Path spotsOf(const Inscription& inscription, double middleShare, double aside) {
  const size_t count = charactersOf(inscription.name).size();
  const Path& line = inscription.line;
  const double gapShare = inscription.gap / length(line), half = gapShare * double(count - 1) / 2;
  const P run = unit(along(line, middleShare + half + .01) - along(line, middleShare - half - .01));
  const bool backwards = std::abs(run.x) >= std::abs(run.y) * .8 ? run.x < 0 : run.y < 0;
  Path spots;
  for (size_t i = 0; i < count; i++) {
    const double off = (double(i) - double(count - 1) / 2) * inscription.gap;
    spots.push_back(along(line, middleShare) + run * (backwards ? -off : off) + across(run) * aside);
  }
  return spots;
}

// Writes the name where it has most room between two shares of its line, and not at all where it has too little.
void write(std::vector<Letter>& letters, const Landscape& land, const Inscription& inscription, double from,
           double to) {
  constexpr int kTries = 24;
  const auto roomOf = [&](P spot) {
    double room = std::min(land.distanceToSettlement(spot), 220.);
    for (const Letter& other : letters) room = std::min(room, length(other.middle - spot));
    if (inscription.shunsPeaks) room *= 1 - .5 * ramp(.1, .5, land.mountains(spot));
    return land.inland.at(spot) > 0 ? room : 0;
  };
  Path best;
  double mostRoom = 45 + inscription.hand.size / 2;
  for (int i = 0; i <= kTries; i++) {
    const double share = (from + to) / 2 + (to - from) * (i % 2 ? i : -i) / (2 * kTries);  // from the middle outwards
    for (double side : {1, -1}) {
      Path spots = spotsOf(inscription, share, side * inscription.aside);
      const double room = roomOf(std::ranges::min(spots, {}, roomOf));
      if (room <= mostRoom) continue;
      mostRoom = room;
      best = std::move(spots);
    }
  }
  const std::vector<std::string> characters = charactersOf(inscription.name);
  for (size_t i = 0; i < best.size(); i++) {
    Letter& letter = letters.emplace_back(inscription.hand);
    letter.character = characters[i];
    letter.middle = best[i];
  }
}

void nameRiver(std::vector<Letter>& letters, const Landscape& land, const River& river) {
  struct Manner {
    double size, aside;
    int times;
  };
  constexpr Manner kByRank[] = {{58, 72, 6}, {48, 54, 2}, {38, 40, 1}};
  if (!river.named || river.rank > int(std::size(kByRank))) return;
  const Manner& manner = kByRank[river.rank - 1];
  const Letter hand{.size = manner.size, .ink = rgb(0x265468, .92), .halo = rgb(0xE2D6AA, .85)};
  const bool oneCharacter = charactersOf(river.name).size() == 1;
  const Inscription inscription{
      river.name + (oneCharacter ? "水" : ""), river.course, manner.size * 1.4, manner.aside, hand, true};
  for (int i = 0; i < manner.times; i++)
    write(letters, land, inscription, (i + .25) / manner.times, (i + .85) / manner.times);
}

void nameRange(std::vector<Letter>& letters, const Landscape& land, const Range& range) {
  if (!range.named) return;
  const double run = length(range.crest), size = std::clamp(30 + run * .03, 50., 96.);
  const Letter hand{.size = size, .ink = rgb(0x2C1E16, .95), .halo = rgb(0xECE0B6, .88)};
  write(letters, land, {range.name, range.crest, std::clamp(run * .12, size * 1.05, 240.), size * .5, hand}, .25, .75);
}

void nameExpanse(std::vector<Letter>& letters, const Expanse& expanse) {
  const std::vector<std::string> characters = charactersOf(expanse.name);
  const Colour ink = expanse.isSea ? rgb(0xE2E4CE, .72) : rgb(0x785430, .6);
  for (size_t i = 0; i < characters.size(); i++) {
    const P middle = expanse.middle + expanse.stride * (double(i) - double(characters.size() - 1) / 2);
    letters.push_back({characters[i], middle, expanse.size, ink, kNoHalo});
  }
}

void frame(Brush& brush, P corner, P size, double inset, double width, Colour colour) {
  Path rim = box(corner + P{inset, inset}, corner + size - P{inset, inset});
  rim.push_back(rim.front());
  drawEvenly(brush, rim, width, colour);
}

void paintSeal(Brush& brush, P middle) {
  constexpr P kSize{236, 236};
  constexpr Colour kSpared = rgb(0xF4E8CC);
  const P corner = middle - kSize * .5;
  brush.fill(box(corner, corner + kSize), kRed);
  frame(brush, corner, kSize, 12, 5, kSpared);
  const std::vector<std::string> characters = charactersOf("山河永固");
  for (size_t i = 0; i < characters.size(); i++)  // downwards, from the right
    brush.letter(characters[i], middle + P{i < 2 ? 49. : -49., i % 2 ? 49. : -49.}, 100, kSpared);
}

}  // namespace

std::vector<Letter> placeNames(const Landscape& land) {
  std::vector<Letter> letters;
  for (const Expanse& expanse : land.geography.expanses) nameExpanse(letters, expanse);
  for (const Range& range : land.geography.ranges) nameRange(letters, land, range);
  for (const River& river : land.geography.rivers) nameRiver(letters, land, river);
  return letters;
}

void paint(Sheet& sheet, const Letter& letter) {
  if (!sheet.shows(letter.middle, letter.size)) return;
  sheet.draw([&](Brush& brush) {
    if (letter.halo.a > 0) brush.glow(letter.middle, letter.size * .9, letter.size * .85, letter.halo, .45);
    brush.letter(letter.character, letter.middle, letter.size, letter.ink);
  });
}

void paintTitle(Sheet& sheet) {
  constexpr P kCorner{1760, 11580}, kSize{560, 3150};  // beyond the snow mountains, where nobody plays
  constexpr Colour kRule = rgb(0x5C4029);
  if (!sheet.shows(kCorner + kSize * .5, kSize.y / 2)) return;
  sheet.draw([&](Brush& brush) {
    brush.fill(box(kCorner, kCorner + kSize), rgb(0xF1E7C9));
    frame(brush, kCorner, kSize, 26, 12, kRule);
    frame(brush, kCorner, kSize, 46, 3.5, kRule);
    P middle = kCorner + P{kSize.x / 2, 350};
    for (const std::string& character : charactersOf("九州山川图")) {
      brush.letter(character, middle, 450, rgb(0x221812, .95));
      middle.y += 505;
    }
    paintSeal(brush, kCorner + P{kSize.x / 2, kSize.y - 242});
  });
}

}  // namespace art
