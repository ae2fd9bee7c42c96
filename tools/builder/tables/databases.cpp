/*
 * Passes the builder's rows through the store's own tables, either to check them or to write them
 * out as databases. Each row is dumped to JSON and read again by the store, so a column is judged
 * by the code that knows its field. Checking gathers faults and goes on; writing fills the tables
 * afresh and raises the faults before it touches the disk.
 */
#include "builder/tables/databases.hpp"

#include "base/text.hpp"
#include "builder/tables/value_checks.hpp"
#include "store/json_rows.hpp"
#include "store/rows/lists.hpp"
#include "store/story.hpp"
#include "store/table_file.hpp"

namespace builder {
namespace {

using Database = std::vector<AnyTable*>;

// The store's tables, filled.
struct Stored {
  Stored(const Tables& tables, Faults& faults) {
    for (AnyTable* table : filled())
      for (const Value& row : tables[table->name])
        if (const Problem problem = addRow(*table, row.dump()); !problem.empty()) faults.add(row, "{}", problem);
  }

  // Leaves out the player's two databases. Their table "hero" has the same name as the scenario's,
  // whose rows would otherwise be filled into it as well.
  Database filled() const {
    Database all;
    for (const Database* part : {&story.tables, &story.reference.tables, &storyList, &iconLists})
      all.insert(all.end(), part->begin(), part->end());
    return all;
  }

  StoryInfo story;
  // These must stay above the lists below, which are handed them when they are constructed:
  // members are initialised in the order of their declaration.
  Database storyList, iconLists, customHeroes, customItems;
  List<StoryListRow> stories{storyList, "game_story"};
  List<HeroIconRow> heroIcons{iconLists, "hero_icon"};
  List<ItemIconRow> itemIcons{iconLists, "item_icon"};
  List<HeroRow> heroes{customHeroes, "hero"};  // these two are the player's, and ship empty
  List<CustomItemRow> items{customItems, "item"};
};

void checkEveryFileIsUsed(const Content& content, const Stored& stored, Faults& faults) {
  const Database all = stored.filled();
  for (const char* folder : {"scenario", "reference", "lists"})
    for (const std::string& file : content.files(folder, ".jsonl"))
      if (std::ranges::none_of(all, [&](const AnyTable* table) { return table->name == fs::path(file).stem(); }))
        faults.add("content/" + file, "the store has no such table");
}

// The store knows a row by the text of its first column.
const Value& sourceOf(const Fault& fault, const Stored& stored, const Tables& tables) {
  const Database all = stored.filled();
  const std::string& column = (*std::ranges::find(all, fault.table, &AnyTable::name))->fields().front().name;
  const Rows& rows = tables[fault.table];
  // A first column that holds a number has no text, so its dump is compared instead: 12 is found
  // as "12".
  const auto row =
      std::ranges::find(rows, fault.row, [&](const Value& one) { return one[column].textOr(one[column].dump()); });
  // With no matching row the fault is laid to the table's first, so that it still names a file.
  return row == rows.end() ? rows.at(0) : *row;
}

}  // namespace

void checkAgainstStore(const Content& content, const Tables& tables, Faults& faults) {
  const Stored stored(tables, faults);
  checkEveryFileIsUsed(content, stored, faults);
  const LaterRows later(content);
  for (const Fault& fault : findLostReferences(stored.story)) {  // "no TABLE ID"
    // The parts count from 0: "no city C9" asks for the table city and the ID C9. A row that is
    // known to come later is no lost reference.
    if (later.has(partAt(fault.what, 1, ' '), partAt(fault.what, 2, ' '))) continue;
    faults.add(sourceOf(fault, stored, tables), "{}: {}", fault.column, fault.what);
  }
}

void writeDatabases(const Tables& tables, const fs::path& assets) {
  Faults faults;
  const Stored stored(tables, faults);
  faults.raise();
  const Value& config = tables["config"].at(0);
  // The scenario's path stands in the row of game_story that has the ID of the settings, and the
  // reference's in the settings themselves. The pairs only refer to the databases, so `stored` has
  // to outlive them.
  const std::pair<std::string, const Database&> files[] = {
      {Index(tables["game_story"]).at(config["ID"].text(), config)["Path"].text(), stored.story.tables},
      {config["BaseInfoPath"].text(), stored.story.reference.tables},
      {"game/story.sqlite", stored.storyList},
      {"game/icon.sqlite", stored.iconLists},
      {"game/hero.sqlite", stored.customHeroes},
      {"game/item.sqlite", stored.customItems}};
  for (const auto& [path, database] : files) {
    fs::create_directories((assets / path).parent_path());
    writeTables(assets / path, database);
  }
}

}  // namespace builder
