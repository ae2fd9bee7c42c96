#include "base/clock.hpp"
#include "realm/affairs/computer/generated_officers.hpp"
#include "realm/game/editing/scenario_records.hpp"
#include "screens/editors/editors.hpp"
#include "screens/editors/scenario_parts.hpp"
#include "store/custom_lists.hpp"
#include "toolkit/dialogs/keypad.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/tables/officer_columns.hpp"
#include "toolkit/tables/table_window.hpp"

namespace {

using OwnHero = Own<HeroRow>;
using OwnHeroes = std::vector<OwnHero>;

constexpr int youngest = 16, oldest = 80, usualAge = 25;

int ageOf(const HeroRow& row) {
  return row.DeathRound == 0 ? row.BirthRound : (row.story->round() - row.DeathRound) / roundsPerYear;
}

OwnHeroes readOwn(StoryInfo& story) {
  OwnHeroes heroes;
  for (const HeroRow& row : NewHeroInfo().list().rows) heroes.emplace_back(fitToScenario(story, row, HeroSource::pack));
  return heroes;
}

void edit(StoryInfo& story, const HeroRow& listed, bool isNew) {
  const auto row = std::make_shared<HeroRow>(fitToScenario(story, listed, HeroSource::customList));
  openHeroExchange(Hero(row.get()), keepingMarkers(story, [row, listed, isNew] {
                     HeroRow kept = toCustomHero(*row, listed.BirthRound);
                     kept.DeathRound = listed.DeathRound;
                     tellIfFailed(isNew ? NewHeroInfo().add(kept) : NewHeroInfo().edit(kept));
                   }));
}

// The editor starts from a made-up officer, so that whatever the player leaves alone is sound.
void create(StoryInfo& story) {
  askForAmount({oldest, youngest, usualAge, "请输入年龄"}, [&story](double age) {
    const auto homes = story.cities.where([](City city) { return city.isMatchCityLook(Look::mainCity); });
    if (homes.empty()) return alert("数据异常。");
    HeroRow row = makeHero2GiveFriendly(homes.front(), Calling::commander, false);
    row.Introduction = {}, row.extra.influence = {};  // they tell of the man who was made up, and of his lord
    row.ID = Id("U" + getFileName2RandomTime().substr(2) + std::to_string(global().random.whole(10, 99)));
    edit(story, toCustomHero(row, toInt(age)), true);
  });
}

void askToDelete(const OwnHeroes& chosen) {
  const OwnHero row = chosen.front();
  confirm("是否删除人物【" + Hero(row.get()).FullName() + "】？",
          [row] { tellIfFailed(NewHeroInfo().remove(row->ID)); });
}

}  // namespace

void openCustomHeroes(StoryInfo& story) {
  if (const std::string fault = NewHeroInfo().list().error; !fault.empty()) return alert(fault);
  const auto recordOf = [](const OwnHero& row) { return Hero(row.get()); };
  TableOf<OwnHero> table{.rows = [&story] { return readOwn(story); },
                         .columns = {heroColumn::name().of<OwnHero>(recordOf), heroColumn::sex().of<OwnHero>(recordOf)},
                         .counted = "人",
                         .empty = "还没有自建人物",
                         .hint = "新建的人物可以加入任何剧本",
                         .open = [&story](const OwnHero& row) { edit(story, *row, false); },
                         .openLabel = "编辑",
                         .actions = {{.label = "新建",
                                      .run = [&story](const OwnHeroes&) { create(story); },
                                      .sign = "add",
                                      .needsRow = false,
                                      .isMain = true},
                                     {.label = "删除", .run = askToDelete}}};
  for (Attribute one : allAttributes) table.columns.push_back(heroColumn::attribute(one).of<OwnHero>(recordOf));
  table.columns.push_back(figureColumn<OwnHero>("年龄", 120, [](const OwnHero& row) { return ageOf(*row); }));
  openTable({.title = "自建人物", .tabs = {table}, .note = "寿命在加入剧本时决定"});
}
