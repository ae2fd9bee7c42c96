/*
 * Turns a text into a repeatable row of draws. The text and its digest become a long key, the key
 * fills the state of the Mersenne Twister, and all draws are computed from its raw output by plain
 * arithmetic, since the standard library's distributions may differ between compilers. The order
 * of calls matters, as each draw moves the state on.
 */
#include "builder/tables/text_dice.hpp"

#include <openssl/sha.h>

#include "base/text.hpp"

namespace builder {
namespace {

// The text followed by its digest, read as one long number: its lowest word first.
std::vector<std::uint32_t> keyOf(const std::string& seed) {
  std::vector<unsigned char> bytes(seed.begin(), seed.end());
  // Room for the digest is made before hashing, so that the vector does not move while SHA512
  // reads its front and writes behind it.
  bytes.resize(seed.size() + SHA512_DIGEST_LENGTH);
  SHA512(bytes.data(), seed.size(), &bytes[seed.size()]);
  std::vector<std::uint32_t> key((bytes.size() + 3) / 4);
  // Walks from the last byte, which becomes the lowest of word 0. A seed of 3 bytes gives 67 with
  // the digest, and so 17 words, the last one partly filled.
  for (size_t i = 0; i < bytes.size(); i++) key[i / 4] |= std::uint32_t{bytes[bytes.size() - 1 - i]} << i % 4 * 8;
  return key;
}

// The Mersenne Twister's own seeding from a key of any length (init_by_array).
struct KeySeeding {
  using result_type = std::uint32_t;
  std::vector<std::uint32_t> key;

  // Called by twister.seed() with the bounds of the state to fill. The sums rely on unsigned
  // 32-bit numbers wrapping around.
  template <class Word> void generate(Word* state, Word* end) const {
    const std::uint32_t size = std::uint32_t(end - state), words = std::uint32_t(key.size());
    std::uint32_t at = 1;
    const auto spread = [&](std::uint32_t factor) { return (state[at - 1] ^ state[at - 1] >> 30) * factor; };
    // Slot 0 serves as the left neighbour of slot 1, so it takes the last word's value whenever
    // the walk wraps.
    const auto advance = [&] {
      if (++at < size) return;
      state[0] = state[size - 1];
      at = 1;
    };
    state[0] = 19650218;
    for (; at < size; at++) state[at] = spread(1812433253) + at;
    at = 1;
    // Runs over the longer of state and key: a short key is repeated, and of a long one no word is
    // left out.
    for (std::uint32_t i = 0; i < std::max(size, words); i++, advance())
      state[at] = (state[at] ^ spread(1664525)) + key[i % words] + i % words;
    for (std::uint32_t i = 1; i < size; i++, advance()) state[at] = (state[at] ^ spread(1566083941)) - at;
    // A set top bit keeps the state from being all zeros, from which the twister would never get
    // away.
    state[0] = 0x80000000;
  }
};

}  // namespace

TextDice::TextDice(const std::string& seed) {
  // Needs a name, because seed() takes its argument by reference and accepts no temporary.
  KeySeeding seeding{keyOf(seed)};
  twister.seed(seeding);
}

// Joins 27 high and 26 low bits into the 53 that a double holds exactly, so 1 is never reached.
// Two statements fix which draw comes first.
double TextDice::next() {
  const double high = double(twister() >> 5);
  const double low = double(twister() >> 6);
  return (high * 0x1p26 + low) / 0x1p53;
}

double TextDice::near(double mean, double spread) {
  // Four draws sum to 2 on average with a deviation of about 0.577, and 1.73 times that is 1. The
  // result stays within 3.46 spreads of the mean: for 50 and 10, between 15.4 and 84.6.
  constexpr double kToUnitSpread = 1.73;  // of the sum of four draws
  double sum = 0;
  for (int i = 0; i < 4; i++) sum += next();
  return mean + spread * (sum - 2) * kToUnitSpread;
}

std::string TextDice::oneOf(const Value& choices) {
  const std::vector<std::string> words = choices.items().empty() ? split(choices.text(), ' ') : choices.texts();
  if (words.empty()) choices.fail("a list to choose from is empty");
  return words[below(int(words.size()))];
}

std::string TextDice::byWeight(const Value& weights) {
  double sum = 0;
  for (const auto& [name, weight] : weights.members()) sum += weight.number();
  // With weights 1 and 3 a draw of 0.5 leaves 2: the first takes it to 1, the second below 0 and
  // is chosen. A member of weight 0 is never chosen.
  double left = next() * sum;
  for (const auto& [name, weight] : weights.members())
    if ((left -= weight.number()) < 0) return name;
  weights.fail("nothing has any weight");
}

}  // namespace builder
