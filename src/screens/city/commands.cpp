/*
 * Keeps the list of orders that can be given in a city, and finds and gives them. makeCommands
 * fills the list once; an entry joins its words and sign to the function that opens it and, where
 * needed, to closures for its note, for the reason why it is out of use and for whether it is
 * offered. getCityCommands sorts the entries into pages by their names and returns pointers into
 * the list. Orders given by name or by the value they raise both pass through giveFirst, which
 * tests the owner and the reason before it opens anything.
 */
#include "screens/city/commands.hpp"

#include "base/number_text.hpp"
#include "realm/affairs/court/sittings.hpp"
#include "realm/throne/army/recruiting.hpp"
#include "realm/throne/army/treatment.hpp"
#include "realm/throne/city/administration.hpp"
#include "realm/throne/city/markets.hpp"
#include "realm/throne/officer/hiring.hpp"
#include "realm/throne/officer/household.hpp"
#include "realm/throne/officer/recommendation.hpp"
#include "realm/world/city/garrison.hpp"
#include "realm/world/city/neighbours.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/city/residents.hpp"
#include "realm/world/city/value_names.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/names.hpp"
#include "realm/world/officer/identity.hpp"
#include "screens/armies/team_commands.hpp"
#include "screens/armies/war_commands.hpp"
#include "screens/city/city_tables.hpp"
#include "screens/city/figures.hpp"
#include "screens/city/preludes.hpp"
#include "screens/commands/city_commands.hpp"
#include "screens/commands/money_commands.hpp"
#include "screens/commands/people_commands.hpp"
#include "screens/commands/ruler_commands.hpp"
#include "screens/council/council.hpp"
#include "screens/diplomacy/diplomacy.hpp"
#include "screens/editors/editors.hpp"
#include "screens/errands/city_explore.hpp"
#include "screens/palace/examinations.hpp"
#include "screens/steward/steward.hpp"
#include "screens/trade/trade_commands.hpp"
#include "stage/rich.hpp"
#include "stage/theme.hpp"
#include "store/story.hpp"
#include "toolkit/dialogs/description.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/officers/manners.hpp"

namespace {

using Words = CityCommand::Words;
using Opener = std::function<void(City, PlayedGame)>;

// ---- notes

std::string figure(const std::string& label, const std::string& value) {
  // Only the value is coloured, so the result is rich text and has to be shown as such.
  return label + " " + stage::coloured(value, stage::theme::pale);
}

// The closure keeps label and unit as bare pointers. Pass literals or other text that lasts as
// long as the commands, not the c_str of a passing string.
template <class Read> Words shows(const char* label, Read read, const char* unit = "") {
  return [=](City city) { return figure(label, doNumber(read(city), unit)); };
}
template <class Member> Words showsOwn(const char* label, Member CityRow::*member, const char* unit = "") {
  // The return type double lets members of different number types go through the same reader.
  return shows(
      label, [member](City city) -> double { return (*city).*member; }, unit);
}
// The whole list is built each time just for its size, so list should be cheap enough to run
// whenever a card is drawn.
template <class List> Words counts(const char* label, List list, const char* unit) {
  return shows(
      label, [list](City city) { return double(list(city).size()); }, unit);
}

// An empty post is told in the warning colour instead of a name, so the card itself shows that
// somebody should be appointed.
std::string holder(const char* post, Hero hero) {
  return hero ? figure(post, hero.FullName()) : stage::coloured(std::string(post) + "出缺", stage::theme::warning);
}
std::string governorNote(City city) { return holder("太守", city.Leader()); }
std::string counsellorNote(City city) { return holder("军师", city.influence().Counsellor()); }
// The price belongs to the faction, so the note reads the same in all of its cities.
std::string foodPriceNote(City city) { return figure("一两换", numberText(city.influence()->FoodPrice) + "石"); }
// Several things turn on this one test: the note of the selection card, whether that card can be
// out of use, which window it opens, and whether the preparation of examinations is still offered.
bool hasExaminations(City city) { return city.influence()->extra.open_examination > 0; }
std::string selectionNote(City city) { return hasExaminations(city) ? "科举取士" : "每季一次"; }

// why gives an empty text when the thing can be done now. Otherwise the card shows the fixed
// condition, not the reason that why found. condition is kept as a pointer and must be a lasting
// text.
Words whenOpen(std::string (*why)(City), const char* condition) {
  return [=](City city) { return why(city).empty() ? stage::coloured("此时可行", stage::theme::friendly) : condition; };
}

// ---- why a button is out of use

// In the command's own words, but for the stop.
Words asks(Words why) {
  // Wraps a reason that is written as a full sentence, for a card shows it without the stop and
  // giveFirst adds one again for its message. An empty reason must stay empty, since that is the
  // sign that the command can be used.
  return [why](City city) {
    constexpr std::string_view stop = "。";
    // The stop is one character but three bytes in UTF-8, so its size is cut off and not a single
    // byte. Only one stop goes, and those inside the text remain.
    const std::string words = saidToPlayer(why(city));
    return words.ends_with(stop) ? words.substr(0, words.size() - stop.size()) : words;
  };
}

// Where examinations are held there is never a reason, because the command then opens them instead
// of the seasonal selection.
std::string whyNoSelection(City city) { return hasExaminations(city) ? "" : HeroSelection{city}.whyNotHere(); }
std::string whyNoNewTax(City city) { return CityTax{city}.whyNotHere(); }

// Any objection from why() is given in the card's own short words. The question of the heartland
// comes up only when there is none. The texts here have no stop, so the entry needs no asks.
std::string noRecommendation(City city) {
  if (!TalentRecommendation{city}.why().empty()) return "本年已举行";
  return isOfHeartland(city.influence()) ? "" : "华夏之制";
}

// One bordering city for which isCity2Influence holds is enough to open the trade.
std::string noBorder(City city) {
  return std::ranges::any_of(getNearCity2(city), isCity2Influence) ? "" : "不与他国接壤";
}

std::string noPhysicians(City city) { return canTreatWounded(city) ? "" : "须有良医或医署"; }

// Two entries share the name of the audience and differ in caption, note and this test, which one
// takes as it is and the other negated. So a city is offered exactly one of them.
bool isOfTheEmperor(City city) { return getKing(city.influence()) == city.influence().Leader(); }

// A female ruler is refused first, before it is asked whether she is busy. The sentence ends with
// a stop like those from whyRulerIsBusy, and asks removes it in both cases.
std::string whyNoConsort(City city) {
  return isFemale(city.influence().Leader()) ? "女主不行此事。" : whyRulerIsBusy(city);
}

// ---- openers that take something else than the city

Opener forFaction(void (*open)(PlayedGame)) {
  // Fits a window that needs only the game to the common form of an opener; the city is dropped.
  return [open](City, PlayedGame game) { open(game); };
}

// Tests again at the moment of the click, so the window follows the faction's state then and not
// when the card was drawn.
void selectTalent(City city, PlayedGame game) {
  hasExaminations(city) ? openExaminations(city, game) : openHeroSelection(city, game);
}
void employ(City city, PlayedGame game) { openEmployHero(city, {}, {}, game); }
void showNeighbours(City city, PlayedGame) { openNearCity(city); }
void edit(City city, PlayedGame) { openCityExchange(city); }
void explainAffairs(City, PlayedGame) { openHelp(helpOnAffairs); }

// Builds the entry for one kind of governing work. The same kind supplies the opener, the reason
// and the value raised, so the three cannot drift apart.
CityCommand governs(const char* name, const char* caption, const char* sign, CityManage::Kind kind) {
  // No city is set here: the object serves only to learn which member of the city's row this kind
  // raises. That member is stored in raises, by which giveGoverningCommand finds the entry.
  const CityValue value = CityManage{.kind = kind}.value();
  return {.name = name,
          .caption = caption,
          .sign = sign,
          .open = [kind](City city, PlayedGame game) { openCityManage(city, kind, game); },
          .note = kind == CityManage::newFields ? shows("田地", getFreeLand) : showsOwn(getValueName(value), value),
          .dead = asks([kind](City city) {
            return CityManage{city, kind}.whyNotHere();
          }),
          .raises = value};
}

// The entries without field names go by position: name, caption, sign, open, note, dead, offered.
// An empty {} holds a place, as for the great works, which have a test for being offered but
// neither note nor reason. The digit after menu in the name chooses the page. Within a page the
// cards and their keys follow the order of this list, so moving an entry also changes its key,
// while the digits that follow have no say in the order.
std::vector<CityCommand> makeCommands() {
  const auto armiesIn = [](City city) { return getCityArmy2Battle(city); };
  // Made once and copied into the entries that need the ruler in person, so that they give the
  // same reason in the same words.
  const Words rulerBusy = asks(whyRulerIsBusy);
  return {
      {cityCommand::greatWorks, "工程", "works", askAboutEngineering, {}, {}, isEngineeringEnabled},
      {"menu12", "借入", "money", openCityDebit2Coin},
      {"menu13", "贷出", "coin", openCityCredit2Coin},
      {"menu14", "编辑", "edit", edit},

      governs("menu21", "安抚百姓", "people", CityManage::loyalty),
      governs("menu22", "劝课农桑", "food", CityManage::farming),
      governs("menu23", "开垦荒田", "place", CityManage::newFields),
      governs("menu24", "督造百工", "works", CityManage::industry),
      governs("menu25", "招徕商贾", "coin", CityManage::commerce),
      governs("menu26", "修缮城防", "fort", CityManage::walls),
      governs("menu27", "整肃治安", "patrol", CityManage::order),
      governs("menu28", "赈济民生", "friend", CityManage::livelihood),
      {cityCommand::appointGovernor, "任命太守", "office", openCityLeader, governorNote},
      {"menu210", "厘定税率", "money", openCityTax, showsOwn("税率", &CityRow::Tax, "%"), asks(whyNoNewTax)},
      {"menu211", "拨款建设", "city", openCityConstruction, says("以钱代力，每旬一次"),
       whileMarked(&CityExtra::city_construction, "本旬已拨款")},
      {"menu212", "自动采购", "turn", openCityAutoBusiness, says("按旬补足物产")},
      {"menu213", "商队", "caravan", openCityBusiness, counts("现有", getCityArmy2Business2, "支")},
      {"menu214", "货物外运", "goods", askToSellOut, says("尽数运往郡中富城"),
       whileMarked(&CityExtra::business_affair, "本旬已办")},
      {"menu216", "政务说明", "help", explainAffairs, says("何事当派何人")},

      {cityCommand::appointCounsellor, "任命军师", "counsel", openCityAppointment, counsellorNote},
      {"menu32", "参知政事", "task", forFaction(openMinisters), says("委任大臣，分理国政")},
      {"menu33", "调动", "journey", openMoveHero, says("调官员往来各城")},
      {"menu34", "召回", "retreat", openCallHero, says("召外地官员来此")},
      {"menu35", "选拔", "search", selectTalent, selectionNote, asks(whyNoSelection)},
      {"menu36", "察举", "report", openSelectHero2Influence, says("郡国荐贤，每年一次"), noRecommendation},
      {"menu37", "宴请", "friend", openHeroParty, says("增进君臣之谊")},
      {"menu38", "赏赐", "treasure", openHeroReward, says("赐以金钱、宝物")},
      {cityCommand::employ, "招揽", "officer", employ, counts("在野", getCityHero2Simple, "人")},
      {cityCommand::conferOffices, "授官", "office", openHeroConferment, says("增其俸禄与带兵")},
      {"menu311", "免官", "bad", openRemoveHeroConferment, says("收回官职")},
      {"menu312", "罢黜", "dismiss", openHeroFire, says("放归乡里")},

      {"menu41", "结盟", "friend", openSetInfluenceLeague, says("约定数年互不相攻")},
      {cityCommand::befriend, "修好", "treasure", openInfluenceFriendly, says("馈赠钱粮")},
      {"menu43", "遣使", "journey", openSendMessenger2Influence, says("出使他国，相机行事")},
      {"menu44", "边境互市", "goods", openBorderTrade, says("购入邻国物产"), noBorder},
      {"menu45", "联姻", "people", openInfluenceMarry, says("结秦晋之好")},
      {"menu46", "归附", "own", openInfluenceAttached, says("收为附庸，或称臣")},
      {"menu47", "会盟讨伐", "foe", openInfluenceFight, says("约盟友共击一国")},
      {"menu48", "劝降", "realm", openInfluenceSurrender, says("不战而并小国")},
      {"menu49", "赐地封侯", "office", askToGrantFief, says("裂土以封功臣")},
      {"menu410", "外邦贸易", "caravan", openInfluenceBusiness, says("进出口与商战")},
      {cityCommand::buyFood, "买粮", "food", openBuyInfluenceFood, foodPriceNote, asks(whyMarketClosed)},
      {cityCommand::sellFood, "卖粮", "money", openSellInfluenceFood, says("以军粮换钱"), asks(whyMarketClosed)},
      {"menu413", "邻近城池", "view", showNeighbours, counts("相邻", getNearCity, "处")},

      {"menu51", "派遣探险", "route", openInfluenceExplore, says("出城寻访山川")},
      {"menu52", "城中探访", "search", openCityExplore, says("寻宝、寻金、巡访")},
      {cityCommand::research, "研习技术", "report", openCityTechnology,
       counts(
           "已习得", [](City city) { return city->TechnologyID; }, "项")},
      {"menu54", "练兵", "duel", openCityTraining, says("操练驻城的部队")},
      {"menu55", "祭祀", "fire", forFaction(openInfluenceSacrifice), says("敬天地，免灾异")},
      {"menu56", "筹备科举", "rules", openExaminationPreparation, says("开科取士"), {}, std::not_fn(hasExaminations)},

      {"menu61", "工程队", "works", openArmy2Build, says("出城营建农场、营寨")},
      {"menu62", "新建港口", "journey", openNewPort, says("择水滨立港")},
      {"menu63", "新建关口", "tower", openNewPass, says("据险设关")},
      {"menu64", "长城", "fort", forFaction(openFrontierFortressMap), says("北边二十城")},
      {"menu66", "移民", "people", openCityImmigrant, showsOwn("人口", &CityRow::People)},

      {"menu81", "部队", "army", openCityArmy, counts("组建整编 · 现有", armiesIn, "支")},
      {"menu82", "出征", "realm", openCityArmyGo, shows("可出动", getArmyCount2Battle, "人")},
      {"menu83", "输送兵力", "caravan", openSendArmySoldier, showsOwn("驻军", &CityRow::ArmyCount)},
      {cityCommand::recruit, "征兵", "men", openArmyRecruit, showsOwn("兵役", &CityRow::NormalSoldier),
       asks(whyNoRecruits)},
      {"menu85", "裁军", "dismiss", openCitySoldierDismiss, says("解甲归田")},
      {"menu86", "弃城", "retreat", openCityRevoke, says("撤走官员，放弃此城")},
      {"menu87", "救援增兵", "add", openArmyRescue, says("为在外的部队补兵")},
      {"menu88", "劳军", "good", openArmyEncourage, says("鼓舞在外的部队")},
      {"menu89", "扰敌", "trap", openArmyDisturb, says("使敌军陷入混乱")},
      {"menu810", "伪报", "plan", openArmyFakeOrder, says("诱使敌军撤退")},
      {"menu811", "处决", "foe", openHeroKill, counts("俘虏", getCityHero2Prisoner, "人")},
      {"menu812", "急行军", "route", openForcedMarch, says("轻装赶赴他城")},
      {"menu813", "紧急治疗", "alarm", openEmergencyTreatment, showsOwn("伤兵", &CityRow::HurtSoldier), noPhysicians},

      {"menu91", "纳妃", "star", openLeaderMarry, says("聘城中淑女"), asks(whyNoConsort)},
      {"menu92", "赐婚", "friend", openHeroMarry, says("为臣下主婚"), rulerBusy},
      {"menu93", "访贤", "officer", openLeaderVisitFriend, says("亲自登门"), rulerBusy},
      {"menu94", "召幸", "fire", openLeaderCallWife, says("以广子嗣"), asks(whyNoConsort)},
      {"menu95", "教养子女", "report", openLeaderChildEducation, says("定其所学"), rulerBusy},
      {"menu96", "延师", "counsel", openLeaderChild2Teacher, says("为子女择师"), rulerBusy},
      {cityCommand::meeting, "议政", "task", askToHoldMeeting, whenOpen(whyNoMeeting, "上旬，须军师同城"), rulerBusy},
      {cityCommand::audience, "觐见天子", "office", askForAudience, whenOpen(whyNoAudience, "中旬，须天子在宫"),
       rulerBusy, std::not_fn(isOfTheEmperor)},
      {cityCommand::audience, "临朝听政", "office", askForAudience, whenOpen(whyNoAudience, "中旬，须居于皇宫"),
       rulerBusy, isOfTheEmperor},
      {"menu99", "卧底", "view", openInfluenceUndercover, says("遣人潜入他国")},
      {"menu910", "大赦", "yes", openInfluenceAmnesty, says("释放境内囚犯"), rulerBusy},
      {"menu911", "赐药", "goods", forFaction(openMedication), says("以丹药调养臣下")},
      {"menu912", "退位让贤", "retreat", askToRetire, says("传位于继嗣"), rulerBusy},
  };
}

const std::vector<CityCommand>& allCommands() {
  // Built on the first call and constant from then on. The pointers from getCityCommands and the
  // references kept by the cards rely on the list never being rebuilt or changed.
  static const std::vector<CityCommand> all = makeCommands();
  return all;
}

// The first command whose member is this one.
template <class T> void giveFirst(T CityCommand::*member, const T& wanted, City city, PlayedGame game) {
  // The member may be the name or the value raised. Of several matches the first in the list
  // counts. The two audience entries have one name, but the same opener and the same reason, so
  // either will do here.
  const auto command = std::ranges::find(allCommands(), wanted, member);
  // The end of the list is tested first, because command must not be followed after that. An
  // unknown order, or one for a city that is not the player's, is dropped without a word.
  if (command == allCommands().end() || !isCity2Player(city)) return;
  // Asked again although the card was already disabled by it: an order can also come by commandIn
  // or giveGoverningCommand, with no card before it, and things may have changed since the card
  // was drawn. The stop is added here, so a reason must come without one. Whether the command is
  // offered is not tested.
  if (const std::string why = command->dead ? command->dead(city) : ""; !why.empty()) return alert(why + "。");
  command->open(city, game);
}

}  // namespace

// The string is copied into the closure, so unlike the labels of shows it may be a passing one.
Words says(std::string words) {
  return [words](City) { return words; };
}

// Gives the words as a reason while the mark is above 0, and an empty text otherwise, which leaves
// the command in use.
Words whileMarked(Mark CityExtra::*marker, std::string words) {
  return [marker, words](City city) { return city->extra.*marker > 0 ? words : ""; };
}

std::vector<const CityCommand*> getCityCommands(City city, CityPage page) {
  // Page 2 gives the prefix menu2, which takes in menu21 as well as menu210. This works only while
  // page numbers have one digit: the prefix of page 1 would also catch the names of a page 10.
  const std::string prefix = fmt::format("menu{}", static_cast<int>(page));
  std::vector<const CityCommand*> offered;
  // The loop must go by reference, since the address of each entry is handed out and a copy would
  // be gone after its turn. An entry that is not offered is left out altogether, while one that
  // has a reason against it still gets its card.
  for (const CityCommand& command : allCommands())
    if (command.name.starts_with(prefix) && (!command.offered || command.offered(city))) offered.push_back(&command);
  return offered;
}

void giveCityCommand(const std::string& name, City city, PlayedGame game) {
  giveFirst(&CityCommand::name, name, city, game);
}

// Nothing is checked until the returned function is called, so it may be made before the order is
// possible. name is kept as a pointer and has to last until then.
std::function<void()> commandIn(City city, const char* name, PlayedGame game) {
  return [=] { giveCityCommand(name, city, game); };
}

// value should be one that an entry made by governs raises. If two kinds of work raise the same
// value, the one that stands earlier in the list is opened.
void giveGoverningCommand(CityValue value, City city, PlayedGame game) {
  giveFirst(&CityCommand::raises, value, city, game);
}
