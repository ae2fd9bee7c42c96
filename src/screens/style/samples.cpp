#include "screens/style/samples.hpp"

#include <fmt/format.h>

#include "base/number_text.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/resources.hpp"
#include "screens/map/map.hpp"
#include "stage/theme.hpp"
#include "store/cities.hpp"
#include "store/officers.hpp"
#include "store/story.hpp"
#include "toolkit/dialogs/colour_picker.hpp"
#include "toolkit/dialogs/description.hpp"
#include "toolkit/dialogs/event_popup.hpp"
#include "toolkit/dialogs/keypad.hpp"
#include "toolkit/dialogs/list_picker.hpp"
#include "toolkit/dialogs/officer_picker.hpp"
#include "toolkit/dialogs/text_entry.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/global/path_request.hpp"
#include "toolkit/orders/order_form.hpp"
#include "toolkit/tables/officer_columns.hpp"
#include "toolkit/tables/table_window.hpp"

namespace {

void say(const std::string& answer) { addInformationWin({.content = "答复：" + answer}); }

void showText() {
  std::string text = "统领各州详情，红色字为未占领的府郡：\r\r";
  for (int year = 1; year <= 12; ++year)
    text += fmt::format(
        "第{}年：内史、三川、河东、上党、太原、<font "
        "color='#F08468'>南阳、颍川、泗水、琅邪、会稽</font>、汉中、巴郡、蜀郡、陇西、北地。\r\r",
        year);
  openDescription({.text = text, .html = true});
}

void showLongEvent() {
  const std::string content =
      "【项羽】发动【破釜沉舟】。王离军、苏角军、涉间军、章邯军、司马欣军、董翳军、李由军、杨熊军、赵贲军、王龁军、蒙恬"
      "旧部、上郡戍卒、北地骑士、陇西材官、骊山刑徒受到影响。诸侯军无不人人惴恐，入辕门，无不膝行而前，莫敢仰视。";
  openEvent({.title = "巨鹿之战九战九捷破秦军", .content = content, .mode = 2}, {}, 5000);
}

void showEvent() {
  openEvent({.title = "秋收大熟",
             .content = "南阳风调雨顺，禾稼满野。宛城父老负米来谢，愿助军粮。",
             .image = "images/event/harvest"},
            [] { say("已阅"); });
}

ListEntries someEntries() {
  return {{.name = "训诫", .order = 1, .note = "忠诚略降", .emblem = {.sign = "report"}},
          {.name = "罚俸", .order = 2, .note = "半年俸禄入库", .emblem = {.sign = "money"}},
          {.name = "免官", .order = 3, .note = "收回官职与宝物", .emblem = {.sign = "office"}},
          {.name = "流放", .order = 4, .emblem = {.sign = "journey"}, .dead = "尚无边郡。"}};
}

void showList(PlayedGame game) {
  ListEntries entries;
  for (City city : getAllCity(game.story(), Look::mainCity))
    entries.push_back({.name = city.Name(),
                       .id = city->ID,
                       .note = "驻军 " + doNumber(city->ArmyCount),
                       .emblem = factionCell(city.influence())});
  pickFromList({.title = "选择城市", .entries = entries, .several = true},
               [](const ListEntries& chosen) { say(fmt::format("{}城", chosen.size())); });
}

void showOfficers(PlayedGame game) {
  pickOfficers({.heroes = getAllHero(game.story()), .several = true},
               [](const std::vector<Hero>& chosen) { say(fmt::format("{}人", chosen.size())); });
}

TableOf<City> cityTable(PlayedGame game) {
  constexpr double bestWalls = 999;
  const auto walls = [](City city) {
    return TableCell{
        .text = figureText(city->ChengFang), .key = 1. * city->ChengFang, .share = city->ChengFang / bestWalls};
  };
  return {.label = "城池",
          .rows = [game] { return getAllCity(game.story(), Look::mainCity); },
          .columns = {nameColumn<City>("城池", 200, &City::Name),
                      wordColumn<City>("势力", 220, [](City city) { return factionCell(city.influence()); }),
                      wordColumn<City>("太守", 240, [](City city) { return heroCell(city.Leader()); }),
                      figureColumn<City>("人口", 200, &CityRow::People).summed(),
                      figureColumn<City>("驻军", 200, &CityRow::ArmyCount).in("人").summed(),
                      figureColumn<City>("税率", 160, &CityRow::Tax).in("%"), figureColumn<City>("城防", 160, walls)},
          .sorted = 3,
          .counted = "城",
          .choosing = Choosing::several,
          .actions = {{"地图所在", [](const std::vector<City>& chosen) { showOnMap(chosen.front()); }, "place", "M"}}};
}

std::vector<FactGroup> factsOf(Influence faction) {
  FactGroup goods{"物资"};
  for (const auto& [good, count] : getInfluenceResource(faction)) goods.facts.emplace_back(good.text(), count);
  const auto openRuler = [faction] { browseOfficers({faction.Leader()}, 0); };
  return {{"势力",
           {{"名号", factionCell(faction)},
            {"君主", heroCell(faction.Leader()), openRuler},
            {"金钱", faction->Money},
            {"军粮", faction->Food}}},
          {.heading = "君主生平", .prose = faction.Leader()->Introduction},
          goods};
}

void showTable(PlayedGame game) {
  openTable({.title = "天下",
             .tabs = {officerTable("人物", [game] { return getAllHero(game.story()); }), cityTable(game),
                      FactsTab{"概况", [game] { return factsOf(game.player()); }}},
             .note = game.player()->InfluenceName,
             .help = 3});
}

// ---- a command with every kind of field

struct SampleLevy {
  City city;
  Hero officer;
  bool isForced = false, isHurried = false;
  double men = 0;
  Stock gear;
  std::vector<City> garrisons;
  std::string name;
  PathChoice goal;

  Price price() const {
    return {.money = men * (isForced ? 2 : 4),
            .food = men * 3,
            .goods = gear,
            .days = isHurried ? 3 : 6,
            .prospects = {{"驻军", city->ArmyCount, city->ArmyCount + men}}};
  }
  // Refused, so that a sample takes nothing from the game behind it.
  std::string why() const { return "答复：" + numberText(men) + "人"; }
  std::string apply() const { return ""; }
};

void showCommand(PlayedGame game, bool everyKind) {
  const Influence faction = game.player();
  OrderForm form("募兵", "images/event/levy", "各种栏目的式样。此令不会真正下达。");
  auto& order = form.fills(SampleLevy{getSeatOrAnyCity(faction)});
  form.help = 4;
  form.choice("主事", order.officer, choicesOf(getInfluenceHero(faction)));
  form.option("方式", order.isForced,
              Choices{{.text = "招募", .note = "自愿从军，不伤民忠"},
                      {.text = "征发", .note = "费钱减半"},
                      {.text = "赦囚", .dead = "狱中无人。"}});
  form.amount("人数", order.men, Limits{4200, 3000}).in("人");
  form.goods("装备", order.gear, choicesOf(game.story(), getInfluenceResource(faction))).optional().atMost(5);
  if (everyKind) {
    form.choice("送往", order.garrisons, choicesOf(getInfluenceCity(faction, Look::mainCity))).optional();
    form.toggle("急行", order.isHurried, "日程减半");
    form.text("军名", order.name, 6);
    form.map("去向", order.goal).optional();
    form.confirms = [&order] { return "募兵【" + order.name + "】"; };
  }
  openCommand(form, game);
}

}  // namespace

std::vector<Sample> allSamples(const std::optional<PlayedGame>& game) {
  const auto inGame = [&](auto open) -> std::function<void()> {
    if (!game || !game->player()) return {};
    return [open, game = *game] { open(game); };
  };
  return {
      {"help", "说明", [] { openHelp(194); }},
      {"description", "长文", showText},
      {"event", "事件", showEvent},
      {"timed", "限时事件", showLongEvent},
      {"line", "输入", [] { askForText({.title = "请输入城市名称", .text = "咸阳", .longest = 5}, say); }},
      {"lines", "多行输入", [] { askForText({.title = "请输入人物简介", .severalLines = true}, say); }},
      {"keypad", "数字",
       [] { askForAmount({.max = 2500000, .reset = 250}, [](double amount) { say(numberText(amount)); }); }},
      {"colour", "颜色", [] { pickColour(Palette::flag, say); }},
      {"one", "单选", [] { pickOne("选择惩戒方式", someEntries(), [](const ListEntry& entry) { say(entry.name); }); }},
      {"several", "多选", inGame(showList)},
      {"officers", "选人", inGame(showOfficers)},
      {"table", "表格", inGame(showTable)},
      {"command", "命令", inGame([](PlayedGame played) { showCommand(played, false); })},
      {"fields", "各式命令", inGame([](PlayedGame played) { showCommand(played, true); })},
  };
}
