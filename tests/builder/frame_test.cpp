/*
 * Runs whole builds of tiny files and counts how often a job really works. The fixture turns a map
 * of names and texts into a plan, builds it into a checkout folder and shares one cache between
 * checkouts, so the tests can tell a made file from one that was kept or fetched.
 */
#include <unistd.h>

#include <atomic>
#include <thread>

#include "builder/frame/build.hpp"

namespace builder {
namespace {

using testing::ElementsAre;

// Every test starts with an empty folder and counters at zero, and the folder goes when the test
// ends. Builds within one test share the cache, which is why their order matters.
class BuilderFrame : public testing::Test {
 protected:
  ~BuilderFrame() override { fs::remove_all(root); }

  // One job for each name, which writes its text into a file of that name.
  Outcome make(const std::map<std::string, std::string>& texts, const std::string& checkout = "a",
               const std::string& only = "") {
    // The text goes into the key, so a changed text means new work and an old text can come from
    // the cache.
    const auto plan = [&](Step& step) {
      for (const auto& entry : texts)
        step.add({entry.first, Key().text(entry.second), [this, &entry](const fs::path& folder) {
                    timesMade++;
                    // Written before the fault is thrown, so a broken job leaves a
                    // finished-looking file that must not reach the checkout.
                    writeBytes(folder / entry.first, entry.second);
                    if (entry.second == "broken") throw std::runtime_error("lines.txt:3: broken");
                    std::this_thread::sleep_for(std::chrono::milliseconds(2));
                  }});
    };
    const StepEntry steps[] = {{"check", "", [&](Step&) { timesChecked++; }, true}, {"texts", "", plan}};
    return build(steps, {root, root / checkout, root / "cache", 3, only});
  }

  const fs::path root = fs::path(testing::TempDir()) / fmt::format("builder-{}", getpid());
  // Atomic, because jobs count from several threads at once.
  std::atomic<int> timesMade = 0, timesChecked = 0;
};

TEST_F(BuilderFrame, MakesOnlyWhatChangedAndRemovesWhatIsGone) {
  EXPECT_EQ(make({{"x/kept", "1"}, {"changed", "1"}, {"dropped", "1"}, {"lost", "1"}}).made, 4u);
  fs::remove(root / "a/lost");

  // Of the three names, one is still in place, one has a new text, and the deleted one comes back
  // from the cache.
  const Outcome second = make({{"x/kept", "1"}, {"changed", "2"}, {"lost", "1"}});
  EXPECT_EQ(second.unchanged, 1u);
  EXPECT_EQ(second.made, 1u);
  EXPECT_EQ(second.fromCache, 1u);
  EXPECT_EQ(readBytes(root / "a/changed"), "2");
  EXPECT_FALSE(fs::exists(root / "a/dropped"));

  // Only the chosen name is built. Its old text is in the cache, so the count stays at 4 + 1 = 5;
  // the others are neither renewed nor removed.
  make({{"x/kept", "3"}, {"changed", "1"}}, "a", "changed");
  EXPECT_EQ(timesMade, 5);
  EXPECT_EQ(readBytes(root / "a/changed"), "1");
  EXPECT_EQ(readBytes(root / "a/x/kept"), "1");
  EXPECT_TRUE(fs::exists(root / "a/lost"));
}

TEST_F(BuilderFrame, AFaultKeepsTheOldFileAndIsFoundAgain) {
  make({{"file", "sound"}});
  // The second run shows that a fault is not remembered as done. The check, however, has passed
  // once and is not repeated.
  for (int run = 0; run < 2; run++) {
    EXPECT_THAT(make({{"file", "broken"}, {"other", "1"}}).faults, ElementsAre("lines.txt:3: broken"));
    EXPECT_EQ(readBytes(root / "a/file"), "sound");
    EXPECT_TRUE(fs::exists(root / "a/other"));
  }
  EXPECT_EQ(timesChecked, 1);
}

TEST_F(BuilderFrame, BuildersAtWorkTogetherMakeEachThingOnce) {
  std::map<std::string, std::string> texts;
  for (int i = 0; i < 30; i++) texts[std::to_string(i)] = "text";
  {
    // The thread is joined at the end of this block, so both builds are over before anything is
    // counted.
    const std::jthread other([&] { make(texts, "b"); });
    make(texts, "a");
  }
  EXPECT_EQ(timesMade, 30);
  EXPECT_EQ(filesBelow(root / "a"), filesBelow(root / "b"));
}

TEST_F(BuilderFrame, TheCacheDropsWhatWasLongestUnused) {
  const Cache cache(root);
  const auto fetch = [&](int number) {
    const auto fill = [](const fs::path& folder) { writeBytes(folder / "file", "ten bytes."); };
    return *cache.fetch(Key().number(number), fill, Cache::IfBusy::wait);
  };
  for (int hours : {1, 2, 3})
    fs::last_write_time(fetch(hours).folder, fs::file_time_type::clock::now() - std::chrono::hours(hours));
  // Number 3 was the oldest and is now the newest. Of three entries of ten bytes only two fit into
  // 20, so number 2 has to go.
  cache.touch(Key().number(3));
  cache.trim(20);
  EXPECT_FALSE(fetch(1).madeNow);
  EXPECT_TRUE(fetch(2).madeNow);
  EXPECT_FALSE(fetch(3).madeNow);
}

}  // namespace
}  // namespace builder
