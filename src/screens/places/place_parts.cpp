/*
 * Supplies the figures, tabs, cards and tools from which the pages of places are put together, and
 * draws the portrait of a post's holder. Commands are values made of texts and callbacks: the
 * window asks `offered` whether to show one, and calls `open` with the place and the game on a
 * tap. Notes and table cells are worked out by callbacks too, so they read the state of the place
 * when they are drawn. Changes go through the game's orders or through the screens that the
 * callbacks open.
 */
#include "screens/places/place_parts.hpp"

#include "base/number_text.hpp"
#include "realm/affairs/actions/arrivals.hpp"
#include "realm/affairs/trade/deliveries.hpp"
#include "realm/throne/city/governors.hpp"
#include "realm/throne/places/site.hpp"
#include "realm/world/city/attached.hpp"
#include "realm/world/city/combat.hpp"
#include "realm/world/city/garrison.hpp"
#include "realm/world/city/households.hpp"
#include "realm/world/city/level.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/city/production.hpp"
#include "realm/world/city/residents.hpp"
#include "realm/world/goods/lines.hpp"
#include "realm/world/goods/stocks.hpp"
#include "realm/world/officer/dialogue.hpp"
#include "screens/armies/war_commands.hpp"
#include "screens/city/city_tables.hpp"
#include "screens/city/preludes.hpp"
#include "screens/commands/city_commands.hpp"
#include "screens/commands/people_commands.hpp"
#include "screens/editors/editors.hpp"
#include "screens/errands/city_explore.hpp"
#include "screens/lists/goods.hpp"
#include "screens/lists/officers.hpp"
#include "screens/officers/hero_details.hpp"
#include "stage/put.hpp"
#include "stage/rich.hpp"
#include "stage/theme.hpp"
#include "store/story.hpp"
#include "toolkit/dialogs/list_picker.hpp"
#include "toolkit/dialogs/officer_picker.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/officers/presence.hpp"
#include "toolkit/officers/speech.hpp"

using namespace stage;

namespace {

// Wraps a screen that needs only the place. No `offered` test is set, and the window shows such a
// command to everyone, owner or not.
CityCommand showing(std::string name, std::string caption, std::string sign, void (*show)(City),
                    CityCommand::Words note = {}) {
  return {std::move(name), std::move(caption), std::move(sign), [show](City place, PlayedGame) { show(place); },
          std::move(note)};
}

void pickTransferCity(City place, PlayedGame game) {
  ListEntries entries;
  // The size before each push serves as the order, so three targets get 0, 1 and 2 and the
  // cancelling row comes after them with 3.
  for (City city : TransferCity{place}.targets())
    entries.push_back({.name = city.Name(), .order = double(entries.size()), .id = city->ID});
  // This row sets no id, so picking it looks up a city by ListEntry's default id and gives the
  // transfer order with that result.
  entries.push_back({.name = "取消转移", .order = double(entries.size()), .note = "物产留在本地"});
  pickOne("选择转移城市", entries, [place, game](const ListEntry& picked) {
    game.carryOut(TransferCity{place, place.story().cities[picked.id]});
  });
}

void askToDemolish(City facility, PlayedGame game) { askAndGive(FacilityDemolition{facility}, game); }

void changeCommander(City place, PlayedGame game) {
  // One tap serves both ways: a sitting leader leads to his dismissal, and only a vacant post
  // opens the picker.
  if (place.Leader()) return askToDismissGovernor(place, game);
  pickOfficers({.heroes = CommanderAppointment{place}.candidates(), .place = place},
               [place, game](const std::vector<Hero>& chosen) {
                 // An empty choice ends here, and so does an order that was not done; the officer
                 // gives his thanks only once he really holds the post.
                 if (chosen.empty() || !game.carryOut(CommanderAppointment{place, chosen.front()}).done) return;
                 getHeroFeedback(chosen.front(), situation::takesOffice, "主公，吾必鞠躬尽瘁，死而后已！");
               });
}

}  // namespace

namespace placeFigure {

KeyFigure people(City place) { return {"people", "人口", place->People}; }
// Stopped work changes the caption as well as the last field, while the value is still shown.
KeyFigure produce(City place) {
  return {"works", isWorking(place) ? "每样产值" : "已停工", getCityProduceValue(place), "", 0, !isWorking(place)};
}
KeyFigure garrison(City place) { return {"men", "驻军", place->ArmyCount}; }
KeyFigure walls(City place) { return {"fort", "城防", place->ChengFang}; }
KeyFigure officials(City place) { return {"officer", "官员", double(getCityHero2Offical(place).size())}; }
KeyFigure land(City place) { return {"food", "田地", place->Area}; }

}  // namespace placeFigure

// The callbacks hold copies of the place and fetch rows and cells anew, so one tab can be reloaded
// without being rebuilt. The name and price columns dereference the good's row unchecked: every id
// from getSiteGoods must have one.
TableOf<Id> goodsTab(City place) {
  const auto row = [place](Id good) { return getSpeciality(place.story(), good); };
  const auto name = [row](Id good) { return TableCell{.text = good.text(), .picture = row(good)->IconPath}; };
  // Stock is counted in the main city but output at the place itself. The total value thus goes by
  // the city's stock: 20 pieces that sell at 30 show 600.
  const auto stock = [place](Id good) { return getCitySpecialityCount2Name(getMainCity(place), good); };
  const auto output = [place](Id good) {
    const double made = getSiteOutput(place, good);
    // A good counts as stopped only if it is not also being produced. Its key of 0 ranks it with
    // goods that yield nothing.
    if (isHaveCitySpeciality2StopProduce(place, good) && !isHaveCitySpeciality2Produce(place, good))
      return TableCell{.text = "停产", .key = 0., .colour = theme::warning};
    return TableCell{.text = numberText(made), .key = made};
  };
  return {.label = "物产",
          .rows = [place] { return getSiteGoods(place); },
          .columns = {nameColumn<Id>("物产", 230, name), figureColumn<Id>("库存", 140, stock),
                      figureColumn<Id>("买价", 125, [row](Id good) { return row(good)->Buy; }),
                      figureColumn<Id>("卖价", 125, [row](Id good) { return row(good)->Sell; }),
                      figureColumn<Id>("旬产", 130, output),
                      figureColumn<Id>("总值", 150, [=](Id good) { return stock(good) * row(good)->Sell; })},
          .empty = "此地尚无物产",
          .choosing = Choosing::atOnce,
          .open = [place](Id good) { openSpecialityDetails(place, good); }};
}

FactsTab placeFacts(City place, std::function<FactGroup(City)> first) {
  // `first` is copied into the callback and called again whenever the groups are asked for, so its
  // facts are as fresh as the local ones.
  const auto groups = [place, first] {
    FactGroup own = first ? first(place) : FactGroup();
    // Zero columns means that `first` left the number open. Without `first` the group stays empty
    // but still comes before the local one.
    if (own.columns == 0) own.columns = 3;
    const FactGroup local{.heading = "本地",
                          .facts = {{"等级", getLevelName(place)},
                                    {"官员", double(getCityHero2Offical(place).size()), [=] { openCityHero(place); }},
                                    {"工匠", getCityWorker(place)},
                                    {"每样产值", getCityProduceValue2(place)},
                                    {"治理", place.DealValue()},
                                    {"府库", doNumber(place->extra.money, "两")}},
                          .columns = 3};
    return std::vector{own, local};
  };
  return {"概况", groups};
}

CityCommand ownersCommand(std::string name, std::string caption, std::string sign,
                          std::function<void(City, PlayedGame)> open, CityCommand::Words note,
                          CityCommand::Words dead) {
  // The last member is the `offered` test. Callers that need a stricter one must replace it and
  // ask for the owner again themselves.
  return {std::move(name), std::move(caption), std::move(sign), std::move(open),
          std::move(note), std::move(dead),    isCity2Player};
}

namespace placeCommand {

CityCommand armies() {
  return ownersCommand("armies", "部队", "army", openCityArmy,
                       [](City place) { return fmt::format("组建出征 · {}支", getCityArmy2Battle(place).size()); });
}

CityCommand officers() {
  return ownersCommand("officers", "调动官员", "journey", openMoveHero,
                       [](City place) { return fmt::format("在此 {}人", getCityHero2Offical(place).size()); });
}

CityCommand level() {
  return showing("level", "等级", "good", openCityLevel,
                 [](City place) { return getLevelName(place) + (canRise(place) ? " · 升级所需" : " · 不再升级"); });
}

CityCommand funding() {
  // The tap and the note below test the same counter and have to agree: once it is above 0 the
  // card says that funds were given, and a tap explains why no more can be.
  const auto fund = [](City place, PlayedGame game) {
    place->extra.city_construction > 0 ? alert(CityConstruction{place}.why()) : openCityConstruction(place, game);
  };
  return ownersCommand("funding", "拨款", "money", fund, [](City place) {
    return place->extra.city_construction > 0 ? "本旬已拨款" : "以钱代力，每旬一次";
  });
}

CityCommand working() {
  return ownersCommand("working_status", "开工", "works", openInfluenceResource2Working, [](City place) {
    return isWorking(place) ? coloured("开工中", theme::friendly) : coloured("已停工", theme::warning);
  });
}

CityCommand transferCity() {
  CityCommand command = ownersCommand("transport_city", "转移城市", "caravan", pickTransferCity, [](City place) {
    const City target = getTransferCity(place);
    return target ? "每月运往 " + coloured(target.Name(), theme::gold) : "物产留在本地";
  });
  // This replaces the test set by ownersCommand, so ownership is asked again here; with canDeliver
  // alone the card would also show to others.
  command.offered = [](City place) { return isCity2Player(place) && canDeliver(place); };
  return command;
}

CityCommand exploring() {
  return ownersCommand("explore", "探访", "search", openCityExplore, says("寻宝、寻金、采买"));
}

CityCommand walls() {
  return ownersCommand(
      "walls", "修缮城防", "fort", [](City place, PlayedGame game) { openCityManage(place, CityManage::walls, game); },
      [](City place) { return "城防 " + numberText(place->ChengFang); });
}

CityCommand defences() {
  return showing("defences", "守备", "tower", openCityBattleProperty,
                 [](City place) { return "射程 " + numberText(getCityAttackRange(place)); });
}

CityCommand details() { return showing("details", "详情", "report", openCityDetails); }
CityCommand goods() { return showing("city_store", "特产", "goods", openCitySpecialityDetails); }
CityCommand neighbours() { return showing("near_city", "邻城", "city", openNearCity); }
CityCommand editor() {
  return ownersCommand("edit_city", "编辑", "edit", [](City place, PlayedGame) { openCityExchange(place); });
}

CityCommand mark(City place) {
  const bool isMarked = isGetPosition(place);
  // The command keeps the state it was built with, so a second tap on the same button would set
  // the same value again. Caption and action turn round only when the page is described anew,
  // hence the report of a change.
  return {"get_position", isMarked ? "已标" : "标记", "place", [isMarked](City marked, PlayedGame game) {
            setGetPosition(marked, !isMarked);
            game.changed();
          }};
}

CityCommand demolition() {
  // Built by hand because two conditions must hold: the place is the player's and isNewBuilding
  // accepts it.
  return {.name = "city_clear", .caption = "拆除", .sign = "delete", .open = askToDemolish, .offered = [](City place) {
            return isCity2Player(place) && isNewBuilding(place);
          }};
}

}  // namespace placeCommand

std::vector<CityCommand> usualCards(std::vector<CityCommand> own) {
  using namespace placeCommand;
  // A kind's own cards stay in front. The window hands out its keys by position, so what a kind
  // adds or what is not offered shifts the keys of those that follow: with two own cards shown,
  // armies move from Q to E.
  own.insert(own.end(), {armies(), officers(), funding(), working(), transferCity(), level()});
  return own;
}

std::vector<CityCommand> usualTools() {
  using namespace placeCommand;
  return {details(), goods(), neighbours(), editor(), demolition()};
}

void putPostHolder(Holder& holder, Hero hero, const std::string& post, std::function<void()> change) {
  // The portrait takes 196 and the two lines of text 42 each, which makes the full height of 280.
  constexpr double high = 196, plate = 42;
  // The holder is filled again on every refresh, so the former portrait and button have to go
  // first.
  holder.removeAll();
  const Put on(holder);
  on.skin({0, 0, holder.w, high}, "sitter");
  // The portrait gets a holder of its own above the plates. A vacant post shows an icon centred in
  // the same space: at a width of 168 it starts at 52 across and 66 down.
  if (hero) putPortrait(holder.make<Holder>(holder.w, high), hero, true);
  else on.icon((holder.w - 64) / 2, (high - 64) / 2, 64, "add", theme::muted);
  on.rect({0, high, holder.w, 2 * plate}, 0x1B0E0B, .9);
  on.text({4, high + 4, holder.w - 8, plate}, hero ? hero.FullName() : "请选择人物",
          {.font = hero ? "name" : "note", .align = 'c', .size = hero ? 30. : 26.});
  on.text({4, high + plate - 2, holder.w - 8, plate}, post, {.font = "note", .align = 'c', .colour = theme::gold});
  on.skin({0, 0, holder.w, holder.h}, "frame");
  // Made last and as large as the holder, so a tap on the portrait, the name or the post runs the
  // same callback.
  on.button({0, 0, holder.w, holder.h}, "figure", "", std::move(change)).rename("select_hero");
}

// The owner always gets a holder that can be tapped. Others see a sitting commander, whose details
// open on a tap, or an emptied holder if there is none.
void putCommander(Holder& holder, City place, const std::string& post, PlayedGame game) {
  const Hero commander = place.Leader();
  if (isCity2Player(place)) {
    const auto change = [place, game] { changeCommander(place, game); };
    const std::vector<Arrival> coming = getArrivals(place);
    // Looks for the first arrival of the governor kind; other arrivals at the place are passed
    // over.
    const auto successor = std::ranges::find(coming, Arriving::governors, &Arrival::kind);
    // A sitting commander goes before one on his way. The other branch is reached only with a
    // successor found, so reading it is valid; 3 days left show as 3天后到任, and a tap still opens
    // the picker because the post has no leader yet.
    if (commander || successor == coming.end()) putPostHolder(holder, commander, post, change);
    else putPostHolder(holder, successor->hero, numberText(successor->days) + "天后到任", change);
  } else if (commander) {
    putPostHolder(holder, commander, post, [commander] { openHeroDetails({commander}); });
  } else {
    holder.removeAll();
  }
}
