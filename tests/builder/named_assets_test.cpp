/*
 * Sets up a small project with a few assets and names them from a database, tables, layouts, a
 * list and program code. The check must report each missing one at the place that names it.
 */
#include "builder/checks/named_assets.hpp"

#include <unistd.h>

#include "builder/frame/build.hpp"
#include "store/database.hpp"

namespace builder {
namespace {

TEST(NamedAssets, WhatIsMissingIsToldWhereItIsNamed) {
  const fs::path root = fs::path(testing::TempDir()) / fmt::format("names-{}", getpid());
  // The database asks for .png and .mp3 while the files are .webp and .ogg: the ending does not
  // count when a name is looked up.
  for (const char* file : {"images/items/剑.webp", "sound/effect/gas1.ogg", "layouts/event/e3.webp"})
    writeBytes(root / "asset" / file, "");
  Database database;
  database.run(R"(CREATE TABLE item (IconPath, Content);
      INSERT INTO item VALUES ('images/items/剑.png', '{"music":"sound/effect/gas1.mp3","view":"layouts/view/wall_45"}'),
                              ('images/items/刀.png', '{"view":"layouts/view/moon"}'))");
  writeBytes(root / "asset/data/story.sqlite", database.bytes());
  // The missing icon is also in the database, but the fault points to this second line, which is
  // where it can be changed. The missing moon is in no source line, so its table is named instead.
  writeBytes(root / "content/scenario/item.jsonl", "{}\n{\"IconPath\": \"images/items/刀.png\"}");
  writeBytes(root / "content/layouts/cover.xml", "\n\n<picture src=\"images/title\"/>");
  // A beginning followed by its endings, gas1 and gas2; what comes after # is left out.
  writeBytes(root / "content/checks/composed_names.txt", "sound/effect/gas 1 2  # 3");
  // The comma within text(1, 2) must not be taken for one between arguments, so the first call
  // asks for e3, which exists. The second call runs over two lines and is reported at the line
  // where it starts.
  writeBytes(root / "src/rule.cpp",
             "play(\"sound/effect/gas\" + take);\naddEvent(story, title, text(1, 2), 3);\naddEvent(story, a, b,\n 4);\n"
             "show(\"images/waiter\");");

  const StepEntry steps[] = {{"names", "", checkNamedAssets, true}};
  const auto missing = [](const char* place, const char* path) {
    return fmt::format("{}: nothing is painted or played as {}", place, path);
  };
  EXPECT_THAT(build(steps, {root / "content", root / "asset", root / "cache"}).faults,
              testing::UnorderedElementsAre(missing("content/scenario/item.jsonl:2", "images/items/刀.png"),
                                            missing("data/story.sqlite, table item", "layouts/view/moon"),
                                            missing("content/layouts/cover.xml:3", "images/title"),
                                            missing("content/checks/composed_names.txt:1", "sound/effect/gas2"),
                                            missing("src/rule.cpp:3", "layouts/event/e4"),
                                            missing("src/rule.cpp:5", "images/waiter")));
  fs::remove_all(root);
}

}  // namespace
}  // namespace builder
