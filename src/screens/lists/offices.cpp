#include "screens/lists/offices.hpp"

#include "base/number_text.hpp"
#include "base/text.hpp"
#include "realm/world/faction/names.hpp"
#include "realm/world/offices/conferment.hpp"
#include "realm/world/offices/offices.hpp"
#include "screens/commands/people_commands.hpp"
#include "screens/lists/faction_columns.hpp"
#include "screens/map/map.hpp"
#include "screens/officers/hero_details.hpp"
#include "stage/theme.hpp"
#include "store/story.hpp"
#include "toolkit/dialogs/description.hpp"
#include "toolkit/tables/cells.hpp"

namespace {

using Office = const OfficeRow*;

// Those that are held first, each by its pay.
std::vector<Office> officesOf(Influence faction, OfficeKind kind) {
  const auto isHeld = [faction](Office office) { return bool(getHero2InfluenceConferment(faction, office->ID)); };
  std::vector<Office> offices = faction.story().reference.influence_offical.where([&](const OfficeRow& office) {
    return office.Type == static_cast<int>(kind) && (isOpenOffice(faction, office) || isHeld(&office));
  });
  std::ranges::stable_sort(offices, std::greater(),
                           [&](Office office) { return std::pair(isHeld(office), office->Income); });
  return offices;
}

std::string dutiesOf(Office office) {
  std::vector<std::string> served;
  for (Id service : office->Serves) served.push_back(service.text());
  return office->Content.intro + (served.empty() ? "" : "益：" + join(served, "、") + "。");
}

TableOf<Office> officeTable(std::string label, Influence faction, OfficeKind kind) {
  const auto holderOf = [faction](Office office) { return getHero2InfluenceConferment(faction, office->ID); };
  const auto holder = [holderOf](Office office) {
    return holderOf(office) ? heroCell(holderOf(office)) : TableCell{"空缺", std::string(), stage::theme::off};
  };
  const auto effect = [faction](Office office) {
    const double factor = getAddValue2Conferment(faction, office->ID);
    return factor > 1 ? TableCell{"×" + fixedText(factor, 2), factor, stage::theme::friendly} : countCell(0);
  };
  const auto tell = [faction](Office office) {
    openDescription({.title = getConfermentName(faction, office->ID), .text = dutiesOf(office)});
  };
  const auto terms = [faction](Office office) {
    return TableCell{join(getTerms(faction.story(), *office), "  "), office->MinCredit, stage::theme::muted};
  };
  const auto isHeld = [holderOf](Office office) { return bool(holderOf(office)); };
  TableOf<Office> table{
      .label = std::move(label),
      .rows = [faction, kind] { return officesOf(faction, kind); },
      .columns = {nameColumn<Office>("官职", 270,
                                     [faction](Office office) { return getConfermentName(faction, office->ID); }),
                  wordColumn<Office>("现任", 250, holder),
                  figureColumn<Office>("俸禄", 150, [](Office office) { return countCell(office->Income); }),
                  figureColumn<Office>("带兵", 150, [](Office office) { return countCell(office->ArmyCount); }),
                  figureColumn<Office>("成效", 150, effect), wordColumn<Office>("任职条件", 560, terms)},
      .counted = "职",
      .empty = "现有爵位尚不能授予此类官职",
      .open = tell,
      .openLabel = "职掌",
      .actions = {{.label = "现任",
                   .run =
                       [holderOf](const std::vector<Office>& chosen) { openHeroDetails({holderOf(chosen.front())}); },
                   .sign = "officer",
                   .key = "E",
                   .allows = isHeld}},
      .keywords = dutiesOf};
  const auto game = playedGame(faction);
  if (!game) return table;
  const auto remove = [=](const std::vector<Office>& chosen) { openRemovalOf(chosen.front()->ID, *game); };
  const auto confer = [=](const std::vector<Office>& chosen) { openConfermentOf(chosen.front()->ID, *game); };
  table.actions.push_back({.label = "免官", .run = remove, .allows = isHeld});
  table.actions.push_back({.label = "授官", .run = confer, .allows = std::not_fn(isHeld)});
  return table;
}

void chooseCourt(const StoryInfo& story) {
  auto table = factionTable(story, "", {factionColumn::officials(), factionColumn::rank()});
  table.open = openInfluencePosition;
  openTable({.title = "官职", .tabs = {table}, .note = ownerNote(Realm(story)), .narrow = true});
}

}  // namespace

void openInfluencePosition(Realm realm) {
  const Influence faction = realm.faction;
  if (!faction) return chooseCourt(realm.story);
  openTable(
      {.title = "官职",
       .tabs = {officeTable("文职", faction, OfficeKind::civil), officeTable("武职", faction, OfficeKind::military),
                officeTable("爵位", faction, OfficeKind::fief)},
       .note = faction->InfluenceName + " · " + getInfluenceStyleName(faction)});
}
