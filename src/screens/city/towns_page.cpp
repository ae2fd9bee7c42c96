#include "base/lists.hpp"
#include "realm/affairs/governing/conscription.hpp"
#include "realm/affairs/treasury/income.hpp"
#include "realm/world/city/harvest.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/city/region.hpp"
#include "screens/city/pages.hpp"
#include "screens/city/sites.hpp"
#include "screens/commands/money_commands.hpp"
#include "stage/theme.hpp"
#include "toolkit/tables/cells.hpp"
#include "toolkit/tables/table_view.hpp"

using namespace stage;

namespace {

constexpr double headHeight = 56, rowHeight = 76, toolWidth = 120;

struct TownColumn {
  const char* label;
  double x, width;
  Lettering lettering;
  TableCell (*cell)(City);
};

const TownColumn townColumns[] = {
    {"村镇",
     8,
     250,
     {.font = "name", .size = 32},
     [](City town) { return TableCell{.text = town.Name(), .picture = getCityViewPath(town)}; }},
    {"势力", 270, 170, {}, [](City town) { return factionCell(town.influence()); }},
    {"人口", 440, 130, {.align = 'r'}, [](City town) { return countCell(town->People); }},
    {"税入", 580, 120, {.align = 'r'}, [](City town) { return countCell(getExpectedTax(town)); }},
    {"粮赋", 710, 130, {.align = 'r'}, [](City town) { return countCell(getCityPerFood2(town)); }},
    {"新兵", 850, 110, {.align = 'r'}, [](City town) { return countCell(getSeasonsConscripts(town)); }}};

}  // namespace

void putTowns(Holder& page, City city, PlayedGame game) {
  auto towns = filtered(getCity2Area(city), [](City place) { return isAnyLook(place, {Look::town, Look::village}); });
  std::ranges::stable_sort(towns, {}, [](City town) { return town.Name(); });
  const Put on(page);
  on.skin({0, 0, page.w, headHeight}, "inset");
  for (const TownColumn& column : townColumns)
    on.text({column.x, 0, column.width, headHeight}, column.label,
            {.font = "column", .align = column.lettering.align ? column.lettering.align : 'l'});
  if (towns.empty()) {
    on.text({0, 0, page.w, page.h}, "本郡没有村镇",
            {.font = "brush", .align = 'c', .colour = theme::muted, .size = 48});
    return;
  }
  auto& list = page.add(std::make_shared<stage::List>(page.w, page.h - headHeight, rowHeight), 0, headHeight);
  list.fill(int(towns.size()), [=, end = page.w - 24](Node& row, int i) {
    const Put in(row);
    const City town = towns[i];
    for (const TownColumn& column : townColumns)
      putCell(in, {column.x, 0, column.width, rowHeight}, column.cell(town), column.lettering);
    putTool(in, {end - 2 * toolWidth - 8, 8, toolWidth, rowHeight - 16}, "goods", "运输", [=] {
      openCityAction2Speciality(city, town, game);
    }).rename(fmt::format("speciality_supply6{}", i + 1));
    putTool(in, {end - toolWidth, 8, toolWidth, rowHeight - 16}, "task", "事务", [=] {
      openCityAction2Attached(city, town, game);
    }).rename(fmt::format("action6{}", i + 1));
  });
}
