/*
 * Writes, lists, finds and deletes files below a temporary root. Each test makes its root first,
 * because the functions that take no folder, such as findDatabase and Log, work below it as well.
 */
#include "base/files.hpp"

#include <gmock/gmock.h>

#include "base/folders.hpp"
#include "base/log.hpp"
#include "support/temporary_root.hpp"

namespace fs = std::filesystem;

TEST(Files, AreReplacedListedAndDeleted) {
  const TemporaryRoot root;
  replaceFile(root / "a", "first");
  replaceFile(root / "inner/c", "longer");
  replaceFile(root / "inner/c", "new");
  replaceFile(root / ".hidden", "");
  // One name does not exist and the other is a folder; neither counts as a deleted file.
  EXPECT_FALSE(DeleteFile(root.folder, "b") || DeleteFile(root.folder, "inner"));
  EXPECT_EQ(readFile(root / "inner/c"), "new");
  // The listing is sorted, does not go down into folders and leaves out names that begin with a
  // dot.
  EXPECT_EQ(getFileListing(root.folder), (std::vector{root / "a", root / "inner"}));
  EXPECT_TRUE(DeleteFile(root.folder, "inner/c"));
  EXPECT_TRUE(getFileListing(root.folder, "inner").empty() && getFileListing(root.folder, "none").empty());
}

TEST(Files, NoNameLeadsOutOfItsFolder) {
  const TemporaryRoot root;
  const fs::path folder = root / "folder";
  replaceFile(root / "secret", "secret");
  replaceFile(folder / "own", "own");
  // The link leads back to the parent, so a name without any ".." can still reach the secret file.
  fs::create_directory_symlink(root.folder, folder / "link");
  // Four ways out: straight up, up through a folder that does not exist, through the link, and by
  // an absolute path.
  for (const fs::path& name : {fs::path("../secret"), {"x/../../secret"}, {"link/secret"}, root / "secret"}) {
    EXPECT_FALSE(DeleteFile(folder, name)) << name;
    EXPECT_TRUE(getFileListing(folder, name.parent_path()).empty()) << name;
  }
  EXPECT_EQ(readFile(root / "secret"), "secret");
}

TEST(Folders, TheDataFolderComesBeforeWhatIsShipped) {
  const TemporaryRoot root;
  // Nothing has been written below the root yet, so the shipped file is the one found. The first
  // case below then puts a file of the same name in front of it.
  EXPECT_EQ(findDatabase("game/story.sqlite"), shippedAssetFolder() / "game/story.sqlite");
  const std::pair<const char*, fs::path> cases[] = {{"game/story.sqlite", root / "KLDA4/asset/game/story.sqlite"},
                                                    {"KLDA4/AutoGame1.sqlite", autoSaveFile(1)},
                                                    {"Save.1.sqlite", root / "KLDA4/save/Save.1.sqlite"}};
  for (const auto& [name, file] : cases) {
    replaceFile(file, "");
    EXPECT_EQ(findDatabase(name), file);
  }
  EXPECT_EQ(findDatabase("none.sqlite"), "");
  EXPECT_EQ(getFilePath2("../AutoGame1.sqlite"), "");
}

TEST(Folders, SavesOfOneSecondGetNamesOfTheirOwn) {
  const TemporaryRoot root;
  for (int i = 0; i < 3; ++i) {
    const std::string name = getNewSaveFileName();
    EXPECT_THAT(name, testing::MatchesRegex(R"(Save\.[0-9]{14}(-[23])?\.sqlite)"));
    // The name has to be taken before the next one is asked for. Three within one second become
    // the plain name, then -2 and -3, while a repeated name would overwrite a file and lower the
    // count below.
    replaceFile(getSavePath(name), "");
  }
  EXPECT_EQ(getFileListing(saveFolder()).size(), 3u);
}

TEST(Log, AppendsOneLineAnEntry) {
  const TemporaryRoot root;
  Log("first");
  Log("second\nthird");
  // The line break inside the second entry becomes a blank, which keeps one entry to one line.
  EXPECT_THAT(root.log(), testing::MatchesRegex("[0-9-]+ [0-9:]+first\n[0-9-]+ [0-9:]+second third\n"));
}
