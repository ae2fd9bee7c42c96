/*
 * Builds the cells and columns that tables of officers share, and a ready table made of them. A
 * column pairs a heading and a width with a function that reads one officer into a cell. The
 * cell's text is what is shown, and its key, where one is given, is what the table sorts by, so
 * the two may differ. officerTable joins the usual columns with a filter whose state its functions
 * share.
 */
#include "toolkit/tables/officer_columns.hpp"

#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "base/text.hpp"
#include "realm/world/officer/affinity.hpp"
#include "realm/world/officer/age.hpp"
#include "realm/world/officer/character.hpp"
#include "realm/world/officer/clan.hpp"
#include "realm/world/officer/health.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/opinion.hpp"
#include "realm/world/officer/portrait.hpp"
#include "realm/world/officer/salary.hpp"
#include "realm/world/officer/tags.hpp"
#include "realm/world/officer/whereabouts.hpp"
#include "stage/theme.hpp"
#include "store/story.hpp"
#include "toolkit/dialogs/officer_filter.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/officers/presence.hpp"
#include "toolkit/pictures/looks.hpp"

namespace theme = stage::theme;

namespace {

// The explicit key keeps the dash itself from being sorted as if it were a name.
const TableCell nobody{.text = "—", .key = std::string(), .colour = theme::off};

// Sorted by the code, whose order is that of the scale.
Column<Hero> traitColumn(std::string label, std::string (*nameOf)(Hero), Id HeroExtra::*code) {
  return wordColumn<Hero>(std::move(label), 170, [=](Hero hero) {
    return TableCell{.text = nameOf(hero), .key = (hero->extra.*code).text()};
  });
}

// Through std::invoke, read may be a member pointer such as &HeroRow::Credit or a function such as
// getTotalIncome. The text comes from doNumber, while the key keeps the exact amount for sorting
// and sums.
template <class Read> Column<Hero> amountColumn(std::string label, Read read) {
  return figureColumn<Hero>(std::move(label), 160, [=](Hero hero) {
    const double amount = std::invoke(read, hero);
    return TableCell{.text = doNumber(amount), .key = amount};
  });
}

}  // namespace

// The test for nobody comes first, because everything after it reads from the officer. Those who
// are not live are greyed.
TableCell heroCell(Hero hero) {
  if (!hero) return nobody;
  return {.text = hero.FullName(), .picture = getHeroIcon(hero, true), .isFace = true, .grey = !isLive(hero)};
}

TableCell factionCell(Influence faction) {
  if (!faction) return nobody;
  const std::string letter(firstCharacters(faction->FlagName, 1));
  return {.text = faction->InfluenceName, .flag = TableCell::Flag{letter, colourOf(faction), textColourOf(faction)}};
}

namespace heroColumn {

Column<Hero> name() {
  return nameColumn<Hero>("姓名", 260, [](Hero hero) {
    // Starts from the shared cell, so face and greying match other tables; just the colour is
    // replaced here.
    TableCell cell = heroCell(hero);
    if (isGetPosition(hero)) cell.colour = theme::gold;
    return cell;
  });
}

Column<Hero> sex() { return wordColumn<Hero>("性别", 110, &HeroRow::Sex); }

Column<Hero> attribute(Attribute attribute) {
  constexpr double outstanding = 90;
  constexpr unsigned shining = 0xFFD25A;
  return figureColumn<Hero>(getAttributeName(attribute), 120, [attribute](Hero hero) {
    const double value = getAttribute(hero, attribute);
    // The unrounded value is compared: 90 shines, 89.9 does not. Colour 0 asks for no special
    // colour.
    return TableCell{.text = figureText(value), .key = value, .colour = value >= outstanding ? shining : 0};
  });
}

Column<Hero> age() {
  return figureColumn<Hero>("年龄", 120, [](Hero hero) {
    const double years = getHeroAge(hero);
    // The dead show 已故 in place of a number but keep their years as key, so they sort among the
    // living by age.
    return isLive(hero) ? TableCell{figureText(years), years} : TableCell{"已故", years, theme::off};
  });
}

Column<Hero> loyalty() {
  constexpr double wavering = 60;
  return figureColumn<Hero>("忠诚", 120, [](Hero hero) {
    const double honor = hero->Honor;
    // All three must hold: below 60, under the player, and an official. 59 warns and 60 does not;
    // a low value of anyone else is shown in the usual colour.
    const bool warns = honor < wavering && isHero2Player(hero) && hero->IdentityID == HeroIdentity::official;
    return TableCell{figureText(honor), honor, warns ? theme::warning : 0};
  });
}

Column<Hero> merit() { return amountColumn("功绩", &HeroRow::Credit).wide(140); }

Column<Hero> faction() {
  return wordColumn<Hero>("势力", 200, [](Hero hero) { return factionCell(hero.influence()); });
}

Column<Hero> identity() { return wordColumn<Hero>("身份", 140, getHeroIdentity); }

Column<Hero> office() {
  return wordColumn<Hero>("官职", 220, [](Hero hero) {
    const std::string title = getOfficalFullName2(hero);
    // Without a title the identity stands in, muted to tell it from a real office. Neither cell
    // has a key, so both sort by their text.
    return title.empty() ? TableCell{.text = getHeroIdentity(hero), .colour = theme::muted} : TableCell{title};
  });
}

Column<Hero> office(OfficeKind kind) {
  // Indexed by the value of OfficeKind, so the labels must keep the order of that enum.
  static constexpr const char* labels[] = {"文职", "武职", "爵位"};
  // The return type is written out because the braced lists below could not be deduced as a
  // TableCell.
  return wordColumn<Hero>(labels[static_cast<int>(kind)], 200, [kind](Hero hero) -> TableCell {
    if (isHero2Player(hero)) return {getOfficalName(hero, kind)};
    if (kind == OfficeKind::civil) return {getHeroIdentity(hero)};
    return {"", getOfficalName(hero, kind)};
  });
}

Column<Hero> location() { return wordColumn<Hero>("所在", 230, getWhereaboutsText); }

Column<Hero> birthplace() {
  return wordColumn<Hero>("籍贯", 170, [](Hero hero) {
    const City city = getCity2Place(hero);
    // Sorted by the code of the place, not by the city's name; the text is blank if no city is
    // found.
    return TableCell{city ? city.Name() : "", hero->Place.text()};
  });
}

Column<Hero> ambition() { return traitColumn("志向", getAmbition, &HeroExtra::ambition); }
Column<Hero> personality() { return traitColumn("性格", getPersonality, &HeroExtra::personality); }
Column<Hero> quality() { return traitColumn("理义", getQuality, &HeroExtra::quality); }

Column<Hero> closeness() {
  return figureColumn<Hero>("亲密", 120, [](Hero hero) {
    const Hero ruler = hero.influence().Leader();
    const double closeness = getFriendlyDValue2(hero, ruler);
    return TableCell{ruler ? figureText(closeness) : "", closeness};
  });
}

Column<Hero> commandSize() { return amountColumn("带兵", &HeroRow::ArmyCount); }
Column<Hero> salary() { return amountColumn("俸禄", getTotalIncome).wide(140); }
Column<Hero> opinion() { return amountColumn("好感", getHeroGoodOpinion).wide(130); }

Column<Hero> family() {
  return wordColumn<Hero>("家族", 190, [](Hero hero) {
    // The family's id as key brings its members together when the column is sorted, whatever name
    // is shown.
    return TableCell{getName2Family(hero), Id(hero->extra.family).text()};
  });
}

Column<Hero> health() {
  return wordColumn<Hero>("状态", 130, [](Hero hero) {
    const bool ails = isOneOf(hero->StatusID, {HeroStatus::dying, HeroStatus::badlyHurt, HeroStatus::hurt});
    const bool thrives = isOneOf(hero->StatusID, {HeroStatus::fine, HeroStatus::splendid});
    // Ailing is tested before thriving, and a status in neither list is muted. The key below is
    // the status code, so sorting does not depend on the wording.
    const unsigned colour = ails ? theme::foe : thrives ? theme::friendly : theme::muted;
    return TableCell{getHeroStatus(hero), hero->StatusID.text(), colour};
  });
}

Column<Hero> used() {
  return wordColumn<Hero>("本旬", 130, [](Hero hero) {
    // Prisoners are tested first, so one who has also acted still reads 在押.
    if (isPrisoner(hero)) return TableCell{.text = "在押", .colour = theme::foe};
    return hero->isAction ? TableCell{.text = "已行动", .colour = theme::off} : TableCell{"待命"};
  });
}

}  // namespace heroColumn

// The line breaks keep a search from matching the end of one name joined to the start of the next.
std::string namesOf(Hero hero) { return hero.FullName() + '\n' + hero->Name2 + '\n' + hero->Name3; }

void browseOfficers(const std::vector<Hero>& heroes, std::size_t index) { global().browseOfficers(heroes, index); }

TableOf<Hero> officerTable(std::string label, std::function<std::vector<Hero>()> heroes) {
  using namespace heroColumn;
  // Shared by the functions of the table below, which keep it alive. Copies of the table share it
  // too, so conditions set through one hold for the others.
  const auto filter = std::make_shared<HeroFilter>();
  const auto choose = [filter, heroes] {
    const auto all = heroes();
    // The dialog takes its story from the first officer, so with an empty list nothing opens. The
    // list is the unfiltered one: a filter that lets nobody through can still be opened and
    // changed. The chosen conditions take effect when the rows are next read.
    if (!all.empty()) openHeroFilter(all.front().story(), *filter, [filter](const auto& chosen) { *filter = chosen; });
  };
  return {.label = std::move(label),
          .rows = [filter, heroes] { return getHeroFilter(heroes(), *filter); },
          .columns = {name(), office(), location(), attribute(Attribute::control), attribute(Attribute::power),
                      attribute(Attribute::intelligence), attribute(Attribute::knowledge), loyalty(), merit(), age(),
                      health(), used()},
          .counted = "人",
          .empty = "暂无人物",
          .browse = browseOfficers,
          .keywords = namesOf,
          .filter = choose,
          .isFiltered = [filter] { return hasConditions(*filter); }};
}
