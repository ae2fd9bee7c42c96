/*
 * Shows one list in which several entries can be chosen: first the mark, kept apart from the tags
 * as a flag of its own, then each tag of ARRAY_HERO_TAG. What he has now is preselected, and the
 * answer replaces all of it.
 */
#include "screens/officers/hero_tags.hpp"

#include "base/lists.hpp"
#include "realm/world/officer/tags.hpp"
#include "stage/rich.hpp"
#include "stage/theme.hpp"
#include "toolkit/dialogs/list_picker.hpp"

namespace {

constexpr std::string_view mark = "标记";

std::string effectOf(std::string_view tag) { return isOneOf(tag, {"亲信", "近臣"}) ? "军师不调动他" : ""; }

}  // namespace

void openHeroTags(Hero hero, std::function<void()> changed) {
  ListChoice choice{.title = "标签", .several = true};
  const auto offer = [&](std::string_view name, std::string note, bool isChosen) {
    // The place in the list at the time of offering: the mark gets 0 and the tags count on from 1.
    const double order = static_cast<double>(choice.entries.size());
    choice.entries.push_back({.name = std::string(name), .order = order, .note = std::move(note)});
    if (isChosen) choice.chosen.push_back(choice.entries.back());
  };
  offer(mark, "名字在列表里为金色", isGetPosition(hero));
  for (std::string_view tag : ARRAY_HERO_TAG) offer(tag, effectOf(tag), isHaveHeroTag(hero, tag));

  pickFromList(std::move(choice), [hero, changed = std::move(changed)](const ListEntries& chosen) {
    // Both are cleared first, so that an entry the player has unticked is gone afterwards.
    clearHeroTag(hero);
    setGetPosition(hero, false);
    for (const ListEntry& entry : chosen) {
      if (entry.name == mark) setGetPosition(hero, true);
      else addHeroTag(hero, entry.name);
    }
    changed();
  });
}

std::string getTagsCaption(Hero hero) {
  const std::vector<Id>& tags = hero->extra.hero_tag;
  return tags.empty() ? "标签" : stage::coloured(tags.front().text(), stage::theme::friendly);
}
