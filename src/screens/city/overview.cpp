/*
 * Draws the city's overview page: the governor at the left, the four groups of figures beside him,
 * then governance, culture and troop kinds in three columns, and the city's skill and story at the
 * bottom. putOverview hands each part its box, and the parts read the city as they draw. Positions
 * are fixed numbers that depend on each other, so a change of height in one part has to be carried
 * to those below. Pieces are renamed as they are put, so that other code can find them by name.
 */
#include "base/lists.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/city/region.hpp"
#include "realm/world/city/troop_kinds.hpp"
#include "realm/world/officer/skills.hpp"
#include "screens/city/area_lists.hpp"
#include "screens/city/city_tables.hpp"
#include "screens/city/figures.hpp"
#include "screens/city/pages.hpp"
#include "screens/city/preludes.hpp"
#include "screens/lists/officers.hpp"
#include "stage/list.hpp"
#include "stage/theme.hpp"
#include "store/story.hpp"
#include "toolkit/dialogs/pop_help.hpp"
#include "toolkit/dialogs/tip.hpp"
#include "toolkit/officers/presence.hpp"

using namespace stage;

namespace {

// The heights have to fit together: a head of 72, a gap of 4 and six rows of 48 end at 364, above
// valuesTop at 392. There a section of 48 and four value rows of 56, with a gap of 4, end at 668,
// above storyTop.
constexpr double gap = 24, rowHeight = 48, valueHeight = 52, sectionHeight = 48;
constexpr double sitterWidth = 222, sitterHeight = 259, valuesTop = 392, storyTop = 690;

// The whole box takes the tap, not just the arrow, which sits 2 from the right edge and is centred
// in height.
Button& putArrow(const Put& on, Box box, const std::string& name, std::function<void()> open) {
  constexpr double arrow = 22;
  Button& button = on.button(box, "figure", "", std::move(open));
  button.rename(name);
  button.icon = std::make_shared<Icon>("next", arrow, 0);
  button.add(button.icon, box.w - arrow - 2, (box.h - arrow) / 2);
  return button;
}

// A cell with a share gets a thin gauge along its lower edge in place of the row's skin, even when
// the share is 0. `end` is the room kept free at the right, where putFigures later lays an arrow.
void putRow(const Put& on, Box box, const char* name, const char* label, const TableCell& cell, double end = 6) {
  if (cell.share) on.gauge({box.x, box.y + box.h - 5, box.w, 4}, *cell.share, cell.colour);
  else on.skin(box, "row");
  on.text({box.x + 4, box.y, box.w / 2, box.h}, label, {.font = "label"});
  stage::Text& figure =
      on.text({box.x + 64, box.y, box.w - 64 - end, box.h}, "", {.font = "value", .colour = cell.colour});
  figure.set(cell.text, true);
  figure.rename(name);
  putHelpSpot(on, box, name);
}

void putSection(const Put& on, Box box, const char* heading) {
  on.skin(box, "section");
  on.text({box.x + 28, box.y, box.w - 28, 44}, heading, {.font = "section"});
}

// Put from back to front: backing, portrait or sign, frame, and the button over them all. In a
// city that is not the player's there is no button, and an empty seat is shown as vacant and not
// as an invitation to appoint.
void putGovernor(const Put& on, City city, PlayedGame game) {
  const Box frame{0, 0, sitterWidth, sitterHeight};
  const Hero governor = city.Leader();
  on.skin(frame, "sitter");
  putPortrait(on.on.make<Holder>(frame.w, frame.h), governor);
  const auto [sign, vacancy] = isCity2Player(city) ? std::pair("add", "任命太守") : std::pair("officer", "太守出缺");
  if (!governor) on.icon(frame.middleX() - 60, frame.middleY() - 60, 120, sign, theme::muted);
  on.skin(frame, "frame");
  if (isCity2Player(city)) {
    // The governor is the one seen when the page was drawn, and it decides what a tap does:
    // dismiss him, or give the command that appoints one.
    Button& button = on.button(frame, "figure", "", [=] {
      governor ? askToDismissGovernor(city, game) : giveCityCommand(cityCommand::appointGovernor, city, game);
    });
    button.rename("leader_icon");
    explain(button, "leader_icon");
  }
  on.text({0, frame.h + 4, frame.w, 52}, governor ? governor.FullName() : vacancy,
          {.font = "name", .align = 'c', .colour = governor ? 0 : theme::muted, .size = 34})
      .rename("leader_name");
  // Starts at 259 + 57 = 316 and ends at 364, level with the last row of the figures.
  const Box area{0, frame.h + 57, frame.w, rowHeight};
  on.skin(area, "row");
  putArrow(on, area, "show_area_city", [city] { openAreaPlaces(city); });
  on.text({4, area.y, area.w - 30, area.h}, getFullAreaName(city) + (isCapital2Area(city) ? "·主城" : ""),
          {.font = "small"})
      .rename("city_area2");
}

// One column for each group. The gap is added once before dividing, as the last column has none
// after it: 1176 wide with four groups gives (1176 + 24) / 4 - 24 = 276. Only x and w of the box
// are used.
void putFigures(const Put& on, Box box, City city) {
  constexpr double headHeight = 72, arrowRoom = 30;
  const std::vector<CityFigureGroup>& groups = getCityFigures();
  const double width = (box.w + gap) / double(groups.size()) - gap;
  double x = box.x;
  for (const auto& [head, details] : groups) {
    on.text({x + 4, 8, 70, headHeight - 8}, head.label, {.font = "label", .size = 30});
    on.text({x + 78, 0, width - 82, headHeight}, head.read(city).text, {.font = "great", .align = 'r', .size = 44})
        .rename(head.name);
    on.skin({x, headHeight, width, 2}, "line");
    putHelpSpot(on, {x, 0, width, headHeight}, head.name);
    Box row{x, headHeight + 4, width, rowHeight};
    for (const CityFigure& figure : details) {
      // The row is known by its reader, not by its name, so the list of officials opens from
      // whichever figure uses officialsCell. A wrapper around that function in the table would
      // lose the arrow.
      const bool opens = figure.read == officialsCell;
      putRow(on, row, figure.name, figure.label, figure.read(city), opens ? arrowRoom : 6);
      if (opens)
        putArrow(on, {x + width / 3, row.y, width * 2 / 3, row.h}, "show_offical", [city] { openCityHero(city); });
      row.y += rowHeight;
    }
    x += width + gap;
  }
}

// The weakest is marked, where it is worth the player's next order.
void putValues(const Put& on, Box box, City city, std::span<const CityValueName> values, bool marksWeakest) {
  // The number of values must be a multiple of four and not zero, since the columns are counted
  // from it and then divided by. They fill across, then down: of eight in two columns, index 5
  // stands in the second column of the third row.
  constexpr std::size_t rows = 4;
  constexpr double air = 18;
  const std::size_t columns = values.size() / rows;
  const double width = (box.w + air) / double(columns) - air;
  const auto valueOf = [city](const CityValueName& one) -> double { return (*city).*one.value; };
  const double weakest = valueOf(std::ranges::min(values, {}, valueOf));
  for (std::size_t i = 0; i < values.size(); ++i) {
    TableCell cell = valueCell(city, values[i].value);
    // Equal lowest values are all marked. Nothing is marked once the lowest has reached half of
    // Property::high.
    if (marksWeakest && valueOf(values[i]) == weakest && weakest < Property::high / 2) cell.colour = theme::warning;
    putRow(on,
           {box.x + double(i % columns) * (width + air), box.y + double(i / columns) * (valueHeight + 4), width,
            valueHeight},
           values[i].name, values[i].label, cell);
  }
}

void putTroopKinds(Holder& page, Box box, City city) {
  constexpr std::size_t columns = 4;
  constexpr double side = 96;
  const auto& styles = city.story().reference.army_style;
  // Kinds without a row in the reference table are dropped here, so that each lookup below finds
  // one.
  const std::vector<Id> kinds = filtered(getArmyStyle(city), [&](Id kind) { return styles.has(kind); });
  auto& list = page.add(std::make_shared<stage::List>(box.w, box.h, side + 14), box.x, box.y);
  list.rename("armystyle");
  // The row count is rounded up: 9 kinds make (9 + 3) / 4 = 3 rows. The list calls this function
  // for its rows, so the kinds are copied into it, while the table is kept by reference and must
  // outlive the list.
  list.fill(int((kinds.size() + columns - 1) / columns), [city, kinds, &styles, step = (box.w - 12) / columns](
                                                             Node& row, int i) {
    // The last row may be short: with 9 kinds, row 2 runs from 8 to 8.
    for (std::size_t at = i * columns; at < std::min(kinds.size(), (i + 1) * columns); ++at) {
      const ArmyStyleRow& style = styles[kinds[at]];
      const Box cell{double(at % columns) * step, 8, side, side};
      Put(row).picture(cell, style.IconPath);
      Button& button =
          Put(row).button(cell, "figure", "", [city, &style] { openArmyStyleDetails(city.story(), style.ID); });
      button.rename(style.ID.text());
      addTip(
          button,
          [&style] {
            return Tip{style.Style,
                       fmt::format("攻击 {}　攻城 {}　防御 {}", style.Attack, style.CityAttack, style.Defense)};
          },
          120);
    }
  });
}

// The strip is shown only when the city has a special skill and a picture for it is found;
// otherwise the story takes the full width.
void putStory(const Put& on, Box box, City city) {
  constexpr double stripWidth = 400;
  const std::string strip = "images/skill/" + city->SpecialSkill.text();
  if (city->SpecialSkill && !findPicture(strip).empty()) {
    const Box frame{box.x, box.y + 8, stripWidth, 96};
    on.picture(frame, strip).fit = Fit::cover;
    on.skin(frame, "fade.right");
    on.skin(frame, "frame");
    on.text({frame.x + 24, frame.y, frame.w - 48, frame.h}, getSkillName(city.story(), city->SpecialSkill),
            {.font = "brush", .size = 52})
        .rename("special_skill");
    putHelpSpot(on, frame, "special_skill");
    // The story gives up the strip and a gap of 32, so a box 1200 wide leaves it 768.
    box = {box.x + stripWidth + 32, box.y, box.w - stripWidth - 32, box.h};
  }
  // A city without an introduction of its own borrows the text of its look.
  const std::string& story = city->Introduction.empty() ? lookOf(city).Content.effect.text : city->Introduction;
  on.text(box, story, {.font = "prose", .size = 28}).middle = true;
}

}  // namespace

void putOverview(Holder& page, City city, PlayedGame game) {
  const Put on(page);
  putGovernor(on, city, game);
  // The height is 0 because putFigures takes its heights from its own rows.
  putFigures(on, {sitterWidth + 32, 0, page.w - sitterWidth - 32, 0}, city);

  const Box governance{0, valuesTop, 340, sectionHeight}, culture{372, valuesTop, 426, sectionHeight};
  const Box troops{830, valuesTop, page.w - 830, sectionHeight};
  // Four value rows, starting 4 below the section's head; the troop list gets the same height and
  // scrolls within it.
  const auto below = [](Box head) { return Box{head.x, head.y + head.h + 4, head.w, 4 * (valueHeight + 4)}; };
  putSection(on, governance, "治理");
  // Governance marks its weakest value only in the player's own city; culture, below, never does.
  putValues(on, below(governance), city, getGovernanceNames(), isCity2Player(city));
  putSection(on, culture, "文教");
  putArrow(on, culture, "civillian", [city] { openCityCivilization(city); });
  putValues(on, below(culture), city, getCultureNames(), false);
  putSection(on, troops, "可募兵种");
  putTroopKinds(page, below(troops), city);
  putStory(on, {0, storyTop, page.w, page.h - storyTop - 16}, city);
}
