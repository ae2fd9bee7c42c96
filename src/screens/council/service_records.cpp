// The records of governors and of commanders, and their new year's gifts.
#include "base/list_text.hpp"
#include "base/number_text.hpp"
#include "realm/throne/rites/honours.hpp"
#include "realm/world/army/troops.hpp"
#include "screens/council/rites.hpp"
#include "stage/theme.hpp"
#include "toolkit/dialogs/description.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/tables/cells.hpp"
#include "toolkit/tables/officer_columns.hpp"
#include "toolkit/tables/table_window.hpp"

using namespace stage;

namespace {

// Chooses a gift for one officer and asks before giving it. If no good could be chosen, the same
// text is shown as a plain message and nothing is given. The confirmation keeps its own copies of
// the meeting and the gift, as it is answered after this function has returned.
void giveOne(const Sitting& meeting, const Honour& honour) {
  const NewYearGift gift = chooseGift(*meeting, honour);
  if (!gift.good) return alert(getGiftQuestion(gift));
  confirm(getGiftQuestion(gift),
          [meeting, gift] { addInformationWin({.content = giveGift(*meeting, gift), .hero = gift.honour.receiver}); });
}

// Plans the whole round before anything is handed over. An empty plan ends with its remark; a plan
// with a remark shows that first and gives once it has been read; a plan without one is carried
// out at once. The account of what was given opens after the closing message.
void giveAll(const Sitting& meeting, const std::vector<Honour>& honours) {
  const GiftRound round = planGifts(*meeting, honours);
  if (round.gifts.empty()) return alert(round.remark);
  const auto give = [meeting, round] {
    const std::string account = giveGifts(*meeting, round);
    alert("臣，已安排妥当。", [account] { openDescription({.title = "赏赐", .text = account}); });
  };
  if (round.remark.empty()) give();
  else alert(round.remark, give);
}

// The part both record windows share: it adds the gift column and the two reward actions to the
// caller's table. Row can be any type for which getHonour has an overload, since that is how a row
// becomes something to reward.
template <class Row> void openRecords(const Sitting& meeting, const char* title, int helpPage, TableOf<Row> table) {
  const auto isDue = [meeting](const Row& row) { return isHonourDue(*meeting, getHonour(row)); };
  // There are three cases: a gift still due, a gift already given if this is the month of honours,
  // and a blank cell in the rest of the year.
  const auto giftCell = [meeting, isDue](const Row& row) -> TableCell {
    if (isDue(row)) return {.text = "可赏", .colour = theme::own, .sign = "treasure"};
    return isMonthOfHonours(meeting->story()) ? TableCell{.text = "已赏", .colour = theme::friendly, .sign = "done"}
                                              : wordCell("");
  };
  const auto toAll = [meeting](const std::vector<Row>& rows) {  // in the order shown: the goods may run short
    std::vector<Honour> honours;
    for (const Row& row : rows) honours.push_back(getHonour(row));
    giveAll(meeting, honours);
  };
  // The column goes on at the end, so the column numbers the callers give in .sorted keep their
  // meaning.
  table.columns.push_back(wordColumn<Row>("赏赐", 150, giftCell));
  const bool isEmpty = table.rows().empty();  // then there is nobody to reward
  // With rows present the first action works on the whole list and needs none picked. With no rows
  // it asks for one that cannot be picked, which keeps it out of use. The second action takes the
  // picked row and is allowed while a gift is due to it.
  table.actions = {{.label = "全部赏赐", .run = toAll, .key = "A", .needsRow = isEmpty},
                   {.label = "赏赐",
                    .run = [meeting](const std::vector<Row>& rows) { giveOne(meeting, getHonour(rows.front())); },
                    .sign = "treasure",
                    .key = "G",
                    .allows = isDue}};
  openTable(
      {.title = title, .tabs = {table}, .note = "每年一月，可赐其所好之物", .help = helpPage, .rowHeight = roomyRow});
}

// One builder serves all the growth figures; the member pointer says which field of the record to
// read.
Column<GovernorRecord> growthColumn(std::string label, double GovernorRecord::*figure) {
  return figureColumn<GovernorRecord>(std::move(label), 165, [figure](const GovernorRecord& record) {
    const double share = record.*figure;
    // The key holds the bare number, so sorting goes by value and not by text, where 10.00% would
    // come before 9.00%. A share of 0.0325 reads 3.25%, and a loss takes the foe's colour.
    return TableCell{.text = fixedText(share * 100, 2) + "%", .key = share, .colour = share < 0 ? theme::foe : 0};
  });
}

// Starts from the leader's cell and then replaces both text and key with the names of all the
// officers, so the column sorts by what it shows.
TableCell officersCell(Army army) {
  TableCell cell = heroCell(army.Leader());
  cell.key = cell.text = listText(army.officers(), &Hero::FullName, "·");
  return cell;
}

}  // namespace

void openCityLeaderAchievements(const Sitting& meeting) {
  using Record = GovernorRecord;
  // These records are read once, when the window opens, and the table is given the same copy each
  // time it asks for rows.
  const std::vector<Record> records = getGovernorRecords(meeting->faction());
  openRecords<Record>(meeting, "太守政绩", 84,
                      {.rows = [records] { return records; },
                       .columns = {heroColumn::name().of<Record>(&Record::governor).called("太守"),
                                   wordColumn<Record>("郡治", 150, [](const Record& one) { return one.city.Name(); }),
                                   figureColumn<Record>("任期", 130, &Record::years).in("年"),
                                   growthColumn("人口", &Record::people), growthColumn("耕地", &Record::area),
                                   growthColumn("粮产", &Record::food), growthColumn("治理", &Record::values),
                                   growthColumn("繁荣", &Record::boom), growthColumn("经济", &Record::economy)},
                       .sorted = 2,
                       .reversed = true,
                       .counted = "人",
                       .empty = "暂无可考的太守",
                       .hint = "郡治的太守连任两年以上，才有政绩可考"});
}

void openArmyLeaderAchievements(const Sitting& meeting) {
  // Here the rows are asked for anew at each call, unlike the governors' records, so an army that
  // has come to qualify or ceased to can be taken into account when the table reads them again.
  openRecords<Army>(
      meeting, "将帅战绩", 85,
      {.rows = [faction = meeting->faction()] { return getSeasonedArmies(faction); },
       .columns = {nameColumn<Army>("部队", 250, &ArmyRow::Name), wordColumn<Army>("将帅", 440, officersCell),
                   countColumn<Army>("兵力", 170, [](Army army) { return getArmyCount(army); }),
                   countColumn<Army>("杀敌", 170, [](Army army) { return army->extra.kills; }),
                   countColumn<Army>("歼军", 140, [](Army army) { return army->extra.annihilation; }),
                   countColumn<Army>("破城", 140, [](Army army) { return army->extra.annihilation_city; })},
       .sorted = 0,
       .counted = "支",
       .empty = "暂无可考的部队",
       .hint = "成军一年以上、未经改编的部队，才有战绩可考"});
}
