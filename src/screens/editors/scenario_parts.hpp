#pragma once
// What the lists of the scenario editor share.
#include "screens/editors/refresh.hpp"
#include "store/story.hpp"
#include "toolkit/tables/table_window.hpp"

// For the editors of a running game, which raise the edit markers: making a scenario is no cheating.
inline Refresh keepingMarkers(StoryInfo& story, Refresh applied) {
  return [&story, data = story.config->rules.modify_data, preference = story.config->rules.modify_preference, applied] {
    story.config->rules.modify_data = data;
    story.config->rules.modify_preference = preference;
    if (applied) applied();
  };
}

// A row of one of the player's own lists. They are read anew after every change, and known by their IDs.
template <class Row> struct Own : std::shared_ptr<Row> {
  explicit Own(Row row) : std::shared_ptr<Row>(std::make_shared<Row>(std::move(row))) {}
  friend bool operator==(const Own& one, const Own& other) { return one->ID == other->ID; }
};

// Asks for name, kind and picture of a new treasure. `made` gets its row, which is stored nowhere yet.
void askNewItem(StoryInfo& story, std::function<void(ItemRow)> made);
// What a treasure gives its holder.
std::vector<Column<Item>> gainColumns();
// Shows why one of the player's own lists could not be written; "" is no fault.
void tellIfFailed(const std::string& fault);
// The player's own treasures, which are kept outside any scenario like his officers.
TableTab ownItemsTab(StoryInfo& story);

// The player's own officers, who are kept outside any scenario. `story` lends its tables to their editor.
void openCustomHeroes(StoryInfo& story);
