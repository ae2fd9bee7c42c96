#include <fmt/format.h>

#include "base/lists.hpp"
#include "realm/affairs/dynasty/accession.hpp"
#include "realm/throne/envoys/petitions.hpp"
#include "realm/world/common/questions.hpp"
#include "realm/world/faction/codes.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/names.hpp"
#include "realm/world/faction/scores.hpp"
#include "realm/world/item/equipment.hpp"
#include "realm/world/item/item.hpp"
#include "realm/world/officer/character.hpp"
#include "realm/world/officer/command_size.hpp"
#include "realm/world/officer/history.hpp"
#include "store/story.hpp"

namespace {

constexpr Id imperialSeal = "T193"_id;
constexpr int accessionPicture = 190;

struct Kingdom {
  Id seal, province;
  const char *land, *title, *state, *flag;
  const char* proposedAs = state;
};
constexpr Kingdom kingdoms[] = {
    {"TS01"_id, "A12"_id, "扬州大地", "吴王", "吴国", "吴"},
    {"TS02"_id, "A9"_id, "益州大地", "蜀王", "蜀国", "蜀"},
    {"TS03"_id, "A4"_id, "徐州大地", "霸王", "西楚国", "楚"},
    {"TS04"_id, "A2"_id, "豫州大地", "魏王", "魏国", "魏"},
    {"TS05"_id, "A1"_id, "关中大地", "秦王", "秦国", "秦"},
    {"TS06"_id, "A5"_id, "青州大地", "渤海王", "渤海国", "渤"},
    {"TS07"_id, "A5"_id, "齐鲁大地", "齐王", "齐国", "齐"},
    {"TS08"_id, "A5"_id, "齐鲁大地", "鲁王", "鲁国", "鲁"},
    {"TS09"_id, "A1"_id, "洛阳", "周王", "周国", "周"},
    {"TS10"_id, "A7"_id, "并州大地", "卫王", "卫国", "卫"},
    {"TS11"_id, "A3"_id, "兖州大地", "宋王", "宋国", "宋"},
    {"TS12"_id, "A7"_id, "并州大地", "唐王", "唐国", "唐"},
    {"TS13"_id, "A6"_id, "冀州大地", "赵王", "赵国", "赵"},
    {"TS14"_id, "A10"_id, "荆州大地", "楚王", "楚国", "楚"},
    {"TS15"_id, "A3"_id, "兖州大地", "韩王", "韩国", "韩"},
    {"TS16"_id, "A11"_id, "岭南大地", "南越王", "南越国", "越"},
    {"TS17"_id, "A7"_id, "并州大地", "晋王", "晋国", "晋"},
    {"TS18"_id, "A8"_id, "凉州大地", "凉王", "凉国", "凉"},
    {"TS19"_id, "A13"_id, "幽云大地", "燕王", "燕国", "燕"},
    {"TS20"_id, "A3"_id, "兖州大地", "梁王", "梁国", "梁"},
    {"TS21"_id, "A9"_id, "汉中大地", "汉中王", "汉中国", "汉", "汉国"},
    {"TS22"_id, "A13"_id, "幽云大地", "朝鲜王", "朝鲜国", "朝"},
    {"TS23"_id, "A27"_id, "东瀛大地", "倭王", "倭国", "倭"},
};

// Null for the imperial seal.
const Kingdom* kingdomOf(Item seal) {
  const Kingdom* kingdom = std::ranges::find(kingdoms, seal->ID, &Kingdom::seal);
  return kingdom == std::end(kingdoms) ? nullptr : kingdom;
}

bool feelsChosen(Influence faction) {
  const auto following =
      static_cast<double>(50 * getInfluenceCity(faction, Look::mainCity).size() + 5 * getInfluenceHero(faction).size());
  return std::ceil(getMathSQRT(getArmyCount(faction)) + std::cbrt(getPeopleCount(faction)) + following +
                   faction->Famous + byTrait(faction.Leader()->extra.ambition, {300, 100, 0, -500, -1000})) > 1200;
}

void crown(Influence faction, Item seal) {
  StoryInfo& story = faction.story();
  const Hero ruler = faction.Leader();
  const Kingdom* kingdom = kingdomOf(seal);
  faction.edit().StyleID = kingdom ? factionRank::king : factionRank::emperor;
  if (kingdom) {
    faction.edit().InfluenceName = kingdom->state;
    faction.edit().FlagName = kingdom->flag;
  } else {
    beginReign(faction);
  }
  discoverItem(seal, faction);
  addItem(ruler, seal);
  refreshArmyCount(ruler);
  setHistory2Offical(ruler, story.round(), faction->InfluenceName, kingdom ? kingdom->title : faction->FlagName + "帝");

  const std::string deed =
      fmt::format("公元{}年，{}拥【{}】", getYeartoString(story.round()), ruler.FullName(), seal->Name);
  if (!kingdom) return addReply(story, news::Event{"称王称帝", deed + "后称帝。", accessionPicture});
  addReply(story, news::Event{.title = "称王称帝",
                              .content = deed + "，自封为" + kingdom->title + "。",
                              .image = "layouts/event/" + seal->ID.text()});
}

}  // namespace

std::vector<Item> getInvestitures(const Embassy& embassy) {
  std::vector<Item> seals;
  const auto offer = [&](Id id) {
    const Item seal = embassy.sender.story().items[id];
    if (seal && seal->InfluenceID == embassy.sender->ID && !getEquipment2Hero(seal)) seals.push_back(seal);
  };
  if (embassy.host->StyleID != factionRank::emperor) offer(imperialSeal);
  if (isKingOrEmperor(embassy.host)) return seals;
  const std::vector<Id> provinces = getWholeArea(embassy.host);
  for (const Kingdom& kingdom : kingdoms)
    if (contains(provinces, kingdom.province)) offer(kingdom.seal);
  return seals;
}

std::string getInvestitureSpeech(const Embassy& embassy, Item seal) {
  const std::string lord = embassy.host.Leader()->FamilyName + "公";
  const std::string offer = "吾主" + embassy.sender.Leader().FullName() + "欲献【" + seal->Name + "】";
  if (const Kingdom* kingdom = kingdomOf(seal))
    return fmt::format("{0}已统领{1}，拥兵卅万。{2}，奉{0}为{3}，号{4}。", lord, kingdom->land, offer, kingdom->title,
                       kingdom->proposedAs);
  return fmt::format(
      "{0}带甲百万、拓土千里、威震华夏、胡虏怯之。今纲纪尽丧、天下无主，{1}敢奏，奉{0}称尊，袭承周、汉以来之一系，"
      "领袖亿兆生灵。",
      lord, offer);
}

Ruling urgeTitle(const Embassy& embassy, Item seal) {
  if (!contains(getInvestitures(embassy), seal) || !feelsChosen(embassy.host)) return {"吾何德何能，请回。"};
  return {"哈哈，吾实在是天命所归，人心所向。", Ruling::gracious, [host = embassy.host, seal] { crown(host, seal); }};
}
