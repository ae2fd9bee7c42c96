/*
 * Shows the born officers of a scenario, and adds or deletes them. Both ways of adding meet in
 * offerToImport: self-made officers go there directly, an online pack after it has been chosen,
 * downloaded and written to a file in the asset folder. There the rows are fitted to the scenario,
 * offered in a picker and imported. The callbacks hold the story by reference, so it must outlive
 * the windows and any request still under way.
 */
#include <fmt/format.h>

#include "base/clock.hpp"
#include "base/files.hpp"
#include "base/folders.hpp"
#include "realm/game/editing/scenario_records.hpp"
#include "screens/account/online.hpp"
#include "screens/editors/scenario_lists.hpp"
#include "screens/editors/scenario_parts.hpp"
#include "store/custom_lists.hpp"
#include "store/officers.hpp"
#include "toolkit/dialogs/list_picker.hpp"
#include "toolkit/dialogs/officer_filter.hpp"
#include "toolkit/dialogs/roster_picker.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/tables/officer_columns.hpp"
#include "toolkit/tables/table_window.hpp"

namespace {

using Heroes = std::vector<Hero>;

constexpr const char* packFile = "TempHero.sqlite";
// Index into the table's columns. Name, faction, identity and location take 0 to 3, so 4 is the
// first of allAttributes; a column added before it must move this number.
constexpr int controlAt = 4;

void offerToImport(StoryInfo& story, const CustomList<HeroRow>& list, HeroSource source) {
  const Listed<HeroRow> listed = list.list();
  if (!listed.error.empty()) return alert(listed.error);
  // The picker's records point into these, so its callback keeps them.
  const auto rows = std::make_shared<std::vector<HeroRow>>();
  for (const HeroRow& row : listed.rows) rows->push_back(fitToScenario(story, row, source));
  Heroes offered;
  // A second loop on purpose: the handles point into the vector, and push_back could still move
  // its rows while it grows.
  for (HeroRow& row : *rows) offered.emplace_back(&row);
  openScenarioHeroPicker("添加人物", offered, {}, true, [&story, rows, source](const Heroes& chosen) {
    const Imported count = importHeroes(story, chosen);
    alert(
        fmt::format("已成功添加人物{}位{}，失败{}"
                    "位。注：仅已出生人物，如不显示，可能该任务尚未出世。如添加失败，可能该人物已存在于剧本。",
                    count.added, source == HeroSource::pack ? "民众" : "", count.failed));
  });
}

void downloadPack(StoryInfo& story, const std::string& url) {
  if (url.empty()) return;
  // The changing text after the question mark makes each address new, so a cache that goes by
  // address has no older copy to give.
  runOnline([&story, address = url + "?" + getFileName2RandomTime()](Connection& service) -> Sequel {
    // The download runs while this Sequel is being built, inside the work given to runOnline; the
    // messages and the picker wait until the Sequel itself is called.
    return [&story, bytes = service.download(address)] {
      // True means that writing failed. The file name is fixed, so each pack replaces the one
      // before, and the rows must be read after this step.
      if (replaceFile(dataAssetFolder() / packFile, bytes)) return alert("文件无法写入，本机文件未变。");
      offerToImport(story, NewHeroInfo(packFile), HeroSource::pack);
    };
  });
}

void choosePack(StoryInfo& story) {
  runOnline([&story](Connection& service) -> Sequel {
    return [&story, packs = getHeroStore(service)["heros"].list()] {
      if (packs.empty()) return alert("暂无人物库。");
      ListEntries entries;
      // The size is read before the entry is added, so value is the pack's index: 0 for the first,
      // 2 for the third. The answer uses it to find the url again.
      for (const Reply& pack : packs)
        entries.push_back({.name = pack["name"].shown(), .value = double(entries.size())});
      pickOne("选择人物库", entries, [&story, packs](const ListEntry& entry) {
        downloadPack(story, packs[static_cast<std::size_t>(entry.value)]["url"].text());
      });
    };
  });
}

void chooseSource(StoryInfo& story) {
  // The answer is told apart by order: 0 is the self-made list, anything else goes online.
  pickOne("添加人物", {{.name = "从自建人物添加", .order = 0}, {.name = "从在线人物库添加", .order = 1}},
          [&story](const ListEntry& entry) {
            if (entry.order == 0) offerToImport(story, NewHeroInfo(), HeroSource::customList);
            else choosePack(story);
          });
}

void askToDelete(const Heroes& heroes, const Refresh& changed) {
  // A single officer is asked about by name, several by their number.
  confirm(heroes.size() == 1 ? "是否删除人物【" + heroes.front().FullName() + "】？"
                             : fmt::format("是否需要删除{}位人物的数据，注意，删除后数据不可恢复？", heroes.size()),
          [heroes, changed] {
            for (Hero hero : heroes) deleteScenarioHero(hero);
            alert("已成功删除。");
            // The callback may be empty. It runs once, after the last deletion.
            if (changed) changed();
          });
}

}  // namespace

void openScenarioHeroPicker(std::string title, Heroes offered, Heroes chosen, bool several,
                            std::function<void(const Heroes&)> answer) {
  // asGiven keeps the officers in the order in which the caller offered them.
  pickFromRoster({.heroes = std::move(offered),
                  .chosen = std::move(chosen),
                  .several = several,
                  .order = OfficerChoice::asGiven,
                  .title = std::move(title)},
                 std::move(answer));
}

void openScenarioHeroes(StoryInfo& story, Refresh changed) {
  using namespace heroColumn;
  // One filter shared by the closures below, which outlive this function. What keep writes into it
  // is what rows and isFiltered read next.
  const auto filter = std::make_shared<HeroFilter>();
  const auto keep = [filter](const HeroFilter& chosen) { *filter = chosen; };
  TableOf<Hero> table{.rows = [&story, filter] { return getHeroFilter(getAllHero(story), *filter); },
                      .counted = "人",
                      .empty = "暂无人物",
                      .browse = browseOfficers,
                      .keywords = namesOf,
                      .filter = [&story, filter, keep] { openHeroFilter(story, *filter, keep); },
                      .isFiltered = [filter] { return hasConditions(*filter); }};
  table.columns = {name(), faction(), identity(), location()};
  for (Attribute one : allAttributes) table.columns.push_back(attribute(one));
  table.columns.push_back(age());
  table.sorted = controlAt;
  table.choosing = Choosing::several;
  table.actions = {{.label = "添加",
                    .run = [&story](const Heroes&) { chooseSource(story); },
                    .sign = "add",
                    .needsRow = false,
                    .isMain = true},
                   {.label = "自建", .run = [&story](const Heroes&) { openCustomHeroes(story); }, .needsRow = false},
                   {.label = "删除", .run = [changed](const Heroes& chosen) { askToDelete(chosen, changed); }}};
  openTable({.title = "剧本人物", .tabs = {table}, .note = "只列出已出生的人物"});
}
