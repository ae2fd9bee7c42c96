/*
 * Shows a list of requirements as a three-column table: what is asked, how much is needed and how
 * much there is. Where a requirement brings its own words they stand in place of the figure, and
 * choosing a row opens the details of the good it names.
 */
#include "screens/council/requirement_table.hpp"

#include "base/number_text.hpp"
#include "realm/world/goods/speciality.hpp"
#include "screens/lists/goods.hpp"
#include "stage/theme.hpp"
#include "toolkit/tables/table_view.hpp"

using namespace stage;

void putRequirements(Holder& holder, Influence faction, const Requirements& requirements) {
  const auto name = [&story = faction.story()](const Requirement& one) {
    return TableCell{.text = one.label, .picture = getSpeciality(story, Id(one.label))->IconPath};
  };
  const auto needed = [](const Requirement& one) {
    return one.neededWords.empty() ? doNumber(one.needed) : one.neededWords;
  };
  // Holdings are rounded down, so 99.7 held against 100 needed starts from 99 and does not look
  // met. Colour and sign follow isMet, and the share is capped at 1 when there is more than
  // enough.
  const auto held = [](const Requirement& one) {
    return TableCell{.text = one.heldWords.empty() ? doNumber(std::floor(one.held)) : one.heldWords,
                     .colour = one.isMet() ? theme::friendly : theme::foe,
                     .sign = one.isMet() ? "yes" : "close",
                     .share = std::min(1.0, ratio(one.held, one.needed))};
  };
  const auto open = [faction](const Requirement& one) {
    const Id good(one.label);
    if (getSpeciality(faction.story(), good)) openSpecialityDetails(faction, good);
  };
  // A single requirement in words is enough to widen both figure columns from 160 to 380, as words
  // take more room than numbers.
  const bool isWordy =
      std::ranges::any_of(requirements, [](const Requirement& one) { return !one.neededWords.empty(); });
  const double width = isWordy ? 380 : 160;
  tableIn(holder, {.hasFoot = false})
      .show(TableOf<Requirement>{
          .rows = [requirements] { return requirements; },
          .columns = {nameColumn<Requirement>("条件", 220, name), figureColumn<Requirement>("所需", width, needed),
                      figureColumn<Requirement>("现有", width, held)},
          .empty = "无所需",
          .choosing = Choosing::atOnce,
          .open = open});
}
