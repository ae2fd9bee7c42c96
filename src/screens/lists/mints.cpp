#include "screens/lists/mints.hpp"

#include "realm/affairs/actions/minting.hpp"
#include "realm/world/common/action_styles.hpp"
#include "realm/world/faction/resources.hpp"
#include "screens/commands/money_commands.hpp"
#include "screens/lists/cities.hpp"
#include "screens/map/map.hpp"
#include "stage/theme.hpp"
#include "store/actions.hpp"
#include "store/story.hpp"
#include "toolkit/tables/cells.hpp"

namespace {

Action mintingIn(City city) { return findAction(city, actionStyle::minting); }

TableCell furnaceCell(City city) {
  const Action minting = mintingIn(city);
  if (!minting) return {"未开炉", 0., stage::theme::muted};
  return {"铸造中 · 余" + figureText(minting->Days) + "天", 1. * minting->Days, stage::theme::friendly, "fire"};
}

double dailyCoins(City city) { return mintingIn(city) ? double{decode<Minting>(mintingIn(city)->Content).money} : 0; }

}  // namespace

void openInfluenceCoin(PlayedGame game) {
  const Realm realm(game);
  auto table = cityTable(
      "", [realm] { return getListedCities(realm, Look::mainCity); },
      {wordColumn<City>("钱炉", 280, furnaceCell), countColumn<City>("每日铸成", 210, dailyCoins).in("两"),
       countColumn<City>("本年已铸", 210, [](City city) -> double { return city->extra.make_coin; }).in("两")});
  if (game.player()) {
    table.actions = {{.label = "前往", .run = [](const std::vector<City>& chosen) { showOnMap(chosen.front()); }}};
    table.open = [game](City city) { openMinting(city, game); };
    table.openLabel = "铸币";
  }
  TableWindow::Figures copper;
  if (const Influence lord = game.player())
    copper = [lord] {
      return std::vector<KeyFigure>{{"goods", "全境铜料", getInfluenceResource2Name(lord, Id("铜料")), "份"}};
    };
  openTable({.title = "铸币", .tabs = {table}, .note = ownerNote(realm), .narrow = true, .figures = copper});
}
