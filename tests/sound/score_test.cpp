/*
 * Checks the way from the text of a tune to timed notes, the messages for slips in it, and the
 * pieces that the game ships. Small tunes go through `scoreOf`, then `perform`. The pieces are
 * read from a relative path, so the tests must run in the folder that holds "content".
 */
#include <fstream>

#include "sound/score/performance.hpp"

namespace sound {
namespace {

Score scoreOf(const std::string& lines) {
  return readScore("mode gong 1=A\nease 0\npart a guzheng loose 0\npart b drum\nloop\nsection one\n" + lines,
                   "tune.txt");
}

TEST(Score, NotationBecomesSecondsAndHertz) {
  const Performance played =
      perform(scoreOf("a: 1- 5,_ 0_ 6'~ | 1' - 2. 3_ \nsection two like one\nb: 1--- | %\nform one two"));
  EXPECT_DOUBLE_EQ(played.seconds, 16);
  // A beat lasts one second here. With 1 at 440 Hz, 6' is 9 + 12 = 21 semitones up and 5, is 7 -
  // 12 = -5. The rest 0_ makes no note but takes its half second, and 6'~ runs on into 1', three
  // beats in all.
  const struct {
    double start, length, semitones;
  } expected[] = {{0, 2, 0}, {2, .5, -5}, {3, 3, 21}, {6, 1.5, 2}, {7.5, .5, 4}};
  const Notes& notes = played.notes[0];
  ASSERT_EQ(notes.size(), 2 * std::size(expected));
  for (size_t i = 0; i < notes.size(); i++) {
    // The second section repeats the first one's notes 8 seconds later.
    EXPECT_NEAR(notes[i].start, expected[i % 5].start + (i < 5 ? 0 : 8), 1e-9) << i;
    EXPECT_NEAR(notes[i].length, expected[i % 5].length, 1e-9) << i;
    EXPECT_NEAR(semitonesBetween(440, notes[i].hz), expected[i % 5].semitones, 1e-9) << i;
  }
  // The slide is one note with a bend: after its one beat 6' moves to 1', an octave over 440 Hz.
  ASSERT_EQ(notes[2].bends.size(), 1u);
  EXPECT_NEAR(notes[2].bends[0].after, 1, 1e-9);
  EXPECT_NEAR(notes[2].bends[0].hz, 880, 1e-9);
  // Only section two has a line for b, and % repeats its bar once.
  EXPECT_EQ(played.notes[1].size(), 2u);
}

TEST(Score, ASlipIsToldWithItsLine) {
  const std::pair<std::string, std::string> cases[] = {
      {"a: 1 2 3", "tune.txt:7: a bar has 3 beats"},
      {"a: 1 2 4 5", "tune.txt:7: 4: a tone is"},
      {"a: 1 2 3 5+", "tune.txt:7: 5+: a tone is"},
      {"a: 0~ 1--", "tune.txt:7: ~ must lead"},
      {"c: 1---", "tune.txt:7: no part is called c"},
      {"a: 1---\nb: 1--- | %", "tune.txt:8: b has not as many bars"},
      {"form two", "tune.txt:7: no section is called two"},
  };
  for (const auto& slip : cases)
    EXPECT_THAT([&] { scoreOf(slip.first + "\nform one"); },
                testing::ThrowsMessage<std::runtime_error>(testing::StartsWith(slip.second)));
}

// Five tones cannot clash, but neighbours growl when they are struck together far down.
TEST(Score, NoPieceHasLowSeconds) {
  constexpr double kLowHz = 145;
  for (const auto& file : std::filesystem::directory_iterator("content/music/pieces")) {
    std::ifstream in(file.path());
    const Score score = readScore({std::istreambuf_iterator<char>(in), {}}, file.path());
    const Performance played = perform(score);
    Notes low;
    for (size_t i = 0; i < score.parts.size(); i++)
      for (const Note& note : played.notes[i])
        if (note.hz < kLowHz && score.parts[i].player != playDrum && score.parts[i].player != playGong)
          low.push_back(note);
    for (const Note& one : low)
      for (const Note& other : low) {
        const long apart = std::lround(semitonesBetween(one.hz, other.hz));
        // One to three semitones count as a clash: 110 and 123.5 Hz are two apart. Each pair comes
        // up in both orders, so looking at positive distances is enough.
        EXPECT_FALSE(apart > 0 && apart < 4 && std::abs(one.start - other.start) < .1) << file << " at " << one.start;
      }
  }
}

}  // namespace
}  // namespace sound
