/*
 * Covers splitting and replacing text, versions, IDs, the digest and the cipher. The ID tests
 * compare every text of a list with every other, so a new text is tested against all the rest just
 * by adding it.
 */
#include "base/text.hpp"

#include <gtest/gtest.h>

#include "base/cipher.hpp"
#include "base/digest.hpp"
#include "base/id.hpp"
#include "base/version.hpp"

TEST(Text, IsSplitReplacedAndEncoded) {
  EXPECT_EQ(split("a,,b,"), (std::vector<std::string>{"a", "", "b", ""}));
  EXPECT_TRUE(split("").empty());
  EXPECT_EQ(partAt("王,单于", 1), "单于");
  // The search goes on behind what was put in: "aaa" becomes "ab" and the remaining "a".
  EXPECT_EQ(ReplaceAll("aaa", "aa", "ab"), "aba");
  // An empty pattern matches between characters, not between the bytes of one, and not at the
  // ends.
  EXPECT_EQ(ReplaceAll("楚a汉", "", "·"), "楚·a·汉");
  EXPECT_EQ(urlencode2String("中 a@*_+-./&"), "%E4%B8%AD%20a@*_+-./%26");
}

TEST(Version, IsWeighed) {
  // 1 means the second version is newer and 0 that it is not. Versions with different numbers of
  // parts give -1, and an empty part counts as 0.
  EXPECT_EQ(compareVersion("1.0.0", "1.3.0"), 1);
  EXPECT_EQ(compareVersion("1.3.0", "1.3"), -1);
  EXPECT_EQ(compareVersion("1.3.0", "1.2.10"), 0);
  EXPECT_EQ(compareVersion("1..0", "1.0.0"), 0);
}

TEST(Id, KeepsEveryTextApart) {
  using namespace std::string_literals;
  // The s after "A\0" keeps the zero byte, which a plain literal would lose on its way into the
  // string.
  const std::string texts[] = {"", "A", "A0", "A00", "A\0"s, "ZZZZZZ", "ZZZZZZZ", "Boat001", "12", "丝绸"};
  for (const std::string& text : texts) {
    EXPECT_EQ(Id(text).text(), text);
    for (const std::string& other : texts) EXPECT_EQ(Id(text) == Id(other), text == other);
  }
  EXPECT_EQ(Id("R21"), "R21"_id);
  EXPECT_EQ(Id("Boat012").number(), 12);
  // Digits too many for a number give 0 and not a wrapped value.
  EXPECT_EQ(Id("A99999999999999999999").number(), 0);
}

TEST(Id, StandsInTheOrderOfItsTextWhateverTheCase) {
  // The list already stands in the expected order, so the places i and j tell the answer. Digits
  // count as text: A12 comes before A2.
  const std::vector<std::string> texts{"",   "12", "A",     "A0",       "a1",     "A12",
                                       "A2", "AB", "boat1", "BOAT2222", "ZZZZZZ", "丝绸"};
  for (std::size_t i = 0; i < texts.size(); ++i)
    for (std::size_t j = 0; j < texts.size(); ++j)
      EXPECT_EQ(Id::isBefore(Id(texts[i]), Id(texts[j])), i < j) << texts[i] << " and " << texts[j];
  EXPECT_FALSE(Id::isBefore(Id("c1"), "C1"_id) || Id::isBefore("C1"_id, Id("c1")));
}

TEST(Digest, IsSha1) { EXPECT_EQ(sha1("abc"), "a9993e364706816aba3e25717850c26c9cd0d89d"); }

TEST(Cipher, OpensOnlyWhatIsUnchangedAndUnderItsKey) {
  const std::string key = getMemberSecretCode("serial");
  const std::string sealed = seal("明修栈道", key);
  EXPECT_EQ(unseal(sealed, key), "明修栈道");
  EXPECT_EQ(sealed.find("明修"), sealed.npos);
  EXPECT_NE(seal("明修栈道", key), sealed) << "a nonce was used twice";
  EXPECT_FALSE(unseal(sealed, getMemberSecretCode("another")) || unseal(sealed, getMemberSecretCode("")));
  // Flips one bit in each byte in turn and also tries every shorter length, so no part of the
  // sealed text is left unprotected.
  for (std::size_t i = 0; i < sealed.size(); ++i) {
    std::string changed = sealed;
    changed[i] ^= 1;
    EXPECT_FALSE(unseal(changed, key)) << i;
    EXPECT_FALSE(unseal(sealed.substr(0, i), key)) << i;
  }
}
