/*
 * Lists the families of a scenario and edits them in tables. Each Trait pairs a column with the
 * question that changes its value: the list uses the columns, and a family's own window turns the
 * same traits into rows, so one entry in traits() serves both. Answers are written into the story
 * at once, with no draft to confirm or drop. The callbacks keep a pointer to the story, which must
 * therefore outlive the tables.
 */
#include "base/text.hpp"
#include "realm/game/editing/scenario_records.hpp"
#include "screens/editors/scenario_lists.hpp"
#include "stage/theme.hpp"
#include "store/families.hpp"
#include "toolkit/dialogs/keypad.hpp"
#include "toolkit/dialogs/officer_picker.hpp"
#include "toolkit/dialogs/text_entry.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/tables/cells.hpp"

namespace {

using Heroes = std::vector<Hero>;

constexpr std::size_t longestName = 6, longestIntroduction = 300;
constexpr double mostFriendly = 100;

// Holds the story and an id instead of a row, so a copy kept in a callback looks the row up afresh
// at each use. Equality compares these two, and a renamed family is still the same one.
struct Family {
  StoryInfo* story = nullptr;
  Id id;
  const FamilyRow* operator->() const { return &story->families[id]; }
  template <class T> void set(T FamilyRow::*member, T value) const {
    // When edit gives no row for the id, nothing is written and nobody is told.
    if (FamilyRow* row = story->families.edit(id)) row->*member = std::move(value);
  }
  Hero leader() const { return story->heroes[(*this)->HeroID]; }
  Heroes members() const { return getFamilyMembers(*story, id); }
  friend bool operator==(const Family&, const Family&) = default;
};

// Line breaks become spaces so that a long text stays on one line of the table; an empty one shows
// a muted hint.
TableCell orHint(const std::string& words) {
  return words.empty() ? TableCell{.text = "未设置", .colour = stage::theme::muted}
                       : TableCell{.text = ReplaceAll(words, "\n", " ")};
}

void askName(Family family) {
  askForText({.title = "请输入效忠关系名称", .text = family->Family, .longest = longestName},
             [family](const std::string& name) { family.set(&FamilyRow::Family, name); });
}

void askIntroduction(Family family) {
  askForText({.title = "请输入效忠关系介绍",
              .text = family->Introduction,
              .longest = longestIntroduction,
              .severalLines = true},
             [family](const std::string& words) { family.set(&FamilyRow::Introduction, words); });
}

void askFriendly(Family family) {
  askForAmount({mostFriendly, 0, double(family->Friendly), "友好度"},
               [family](double amount) { family.set(&FamilyRow::Friendly, toInt(amount)); });
}

void askLeader(Family family) {
  // Choosing nobody clears the leader, as HeroID then becomes an empty Id.
  pickOfficers(
      {.heroes = getFamilyLeaderCandidates(*family.story),
       .chosen = family.leader() ? Heroes{family.leader()} : Heroes{},
       .title = "选择首领"},
      [family](const Heroes& chosen) { family.set(&FamilyRow::HeroID, chosen.empty() ? Id() : chosen[0]->ID); });
}

void askMembers(Family family) {
  // The picker starts from the present members and the whole answer is passed on, so it stands for
  // the full membership and not for additions.
  pickOfficers({.heroes = getFamilyMemberCandidates(*family.story, family.id),
                .chosen = family.members(),
                .several = true,
                .title = "选择成员"},
               [family](const Heroes& chosen) { setFamilyMembers(*family.story, family.id, chosen); });
}

// A column of the list, and a row of the family's own window.
struct Trait {
  Column<Family> column;
  void (*ask)(Family);
};

std::vector<Trait> traits() {
  // The order here is both the order of the list's columns and that of the rows in a family's
  // window.
  return {
      {nameColumn<Family>("名称", 200, [](Family one) { return orHint(one->Family); }), askName},
      {wordColumn<Family>("首领", 210, [](Family one) { return one.leader() ? heroCell(one.leader()) : orHint(""); }),
       askLeader},
      {figureColumn<Family>("成员", 110, [](Family one) { return countCell(double(one.members().size())); }),
       askMembers},
      {figureColumn<Family>("友好度", 130, [](Family one) { return countCell(one->Friendly); }), askFriendly},
      {wordColumn<Family>("介绍", 880, [](Family one) { return orHint(one->Introduction); }), askIntroduction}};
}

void openFamily(Family family) {
  const TableOf<Trait> table{
      .rows = traits,
      .columns = {nameColumn<Trait>("项目", 200, [](const Trait& trait) { return trait.column.head.label; }),
                  wordColumn<Trait>("内容", 700,
                                    [family](const Trait& trait) {
                                      // Reuses the list column's own cell function, so a value
                                      // looks the same in both tables.
                                      TableCell cell = trait.column.cell(family);
                                      // This column mixes names, counts and texts from different
                                      // traits, so the key that a cell carried for its own list
                                      // column means nothing here.
                                      cell.key = {};
                                      return cell;
                                    })},
      .choosing = Choosing::atOnce,
      .open = [family](const Trait& trait) { trait.ask(family); },
      .openLabel = "修改"};
  openTable({.title = "编辑效忠关系", .tabs = {table}, .narrow = true, .rowHeight = roomyRow});
}

void askToDelete(const std::vector<Family>& chosen) {
  // front() needs a chosen row. The delete action relies on that, and so does not switch needsRow
  // off as 新建 does.
  const Family family = chosen.front();
  // Taken before the deletion, because the closing message still needs the name when the row is
  // gone.
  const std::string name = family->Family.empty() ? "未知关系" : family->Family;
  confirm("即将删除效忠关系【" + name + "】，是否执行？", [family, name] {
    deleteFamily(*family.story, family.id);
    alert("已删除效忠关系【" + name + "】");
  });
}

}  // namespace

void openScenarioFamilies(StoryInfo& story, Refresh changed) {
  // Builds the rows from the story at each call, so families added or deleted meanwhile are taken
  // into account.
  const auto all = [&story] {
    std::vector<Family> families;
    for (const FamilyRow& row : story.families) families.push_back({&story, row.ID});
    return families;
  };
  // The family is in the story before its window opens, so closing that window without filling
  // anything in leaves a blank family in the list.
  const auto create = [&story](const std::vector<Family>&) { openFamily({&story, addHeroFamily(story, {})}); };
  TableOf<Family> table{.rows = all,
                        .empty = "还没有效忠关系",
                        .open = openFamily,
                        .openLabel = "编辑",
                        .actions = {{.label = "新建", .run = create, .sign = "add", .needsRow = false, .isMain = true},
                                    {.label = "删除", .run = askToDelete}}};
  for (const Trait& trait : traits()) table.columns.push_back(trait.column);
  // The caller's refresh is handed over as the table's closed callback and not run after each
  // edit.
  openTable({.title = "效忠关系", .tabs = {table}, .closed = std::move(changed), .rowHeight = roomyRow});
}
