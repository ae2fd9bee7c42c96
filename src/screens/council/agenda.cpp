#include "screens/council/agenda.hpp"

#include "realm/throne/council/culture.hpp"
#include "realm/throne/council/denunciation.hpp"
#include "realm/throne/council/economy.hpp"
#include "realm/throne/council/land.hpp"
#include "realm/throne/council/military.hpp"
#include "realm/throne/council/personnel.hpp"
#include "realm/throne/orders/refusals.hpp"
#include "realm/throne/rites/almanac.hpp"
#include "realm/throne/rites/trial.hpp"
#include "realm/world/officer/comments.hpp"
#include "realm/world/officer/identity.hpp"
#include "screens/council/rites.hpp"
#include "screens/duels/duels.hpp"
#include "screens/factions/officials_catalogue.hpp"
#include "store/story.hpp"
#include "toolkit/dialogs/list_picker.hpp"
#include "toolkit/dialogs/officer_picker.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/tables/officer_columns.hpp"

namespace {

TableCell emblemOf(Hero hero) { return hero ? heroCell(hero) : TableCell{}; }

void debate(const Sitting& meeting, CouncilMeasure draft) {
  if (draft.entries.empty()) return alert(draft.none);
  const auto measure = std::make_shared<const CouncilMeasure>(std::move(draft));
  ListEntries rows;
  for (const MeasureEntry& entry : measure->entries)
    rows.push_back({.name = entry.name,
                    .order = entry.order,
                    .value = static_cast<double>(rows.size()),
                    .note = entry.gain,
                    .emblem = emblemOf(entry.hero)});
  const auto ask = [meeting, measure](const ListEntries& picked) {
    MeasureEntries chosen;
    for (const ListEntry& row : picked) chosen.push_back(measure->entries[static_cast<std::size_t>(row.value)]);
    if (chosen.empty()) return;
    confirm(getMeasureQuestion(*measure, chosen), [=] { alert(enactMeasure(*meeting, *measure, chosen)); });
  };
  pickFromList({.title = measure->title, .entries = rows, .several = measure->several, .wide = true}, ask);
}

std::string always(Influence) { return ""; }

template <CouncilMeasure (*draft)(Influence), std::string (*whyNot)(Influence) = always>
void debateOn(const Sitting& meeting) {
  const std::string refusal = whyNot(meeting->faction());
  if (refusal.empty()) debate(meeting, draft(meeting->faction()));
  else alert(refusal);
}

// A card of the agenda that opens a list of offers, and says beforehand why there are none.
template <CouncilMeasure (*draft)(Influence), std::string (*whyNot)(Influence) = always>
AgendaItem listed(const char* name, const char* about, const char* picture) {
  const auto refusal = [](Influence faction) { return firstOf({whyNot(faction), whyNothingOffered<draft>(faction)}); };
  return {name, about, picture, debateOn<draft, whyNot>, AgendaItem::point, refusal};
}

template <void (*open)(Influence)> void openFor(const Sitting& meeting) { open(meeting->faction()); }
template <void (*open)(PlayedGame)> void openFor(const Sitting& meeting) { open(meeting.game); }

template <OfficeKind kind> void appoint(const Sitting& meeting) {
  std::vector<Hero> officers = getOfficersWithout(meeting->faction(), kind);
  if (officers.empty()) return alert("暂无合适的人选。");
  // Nobody is chosen at first: who is picked first has the first choice among the offices. Of all, that is the worthiest.
  std::ranges::stable_sort(officers, std::greater(), [](Hero officer) { return officer->Credit; });
  std::ranges::stable_sort(officers, {}, isLeader2Influence);  // the ruler takes no office that another could hold
  pickOfficers({.heroes = officers, .several = true, .order = OfficerChoice::asGiven},
               [meeting](const std::vector<Hero>& chosen) {
                 if (chosen.empty()) return;
                 const OfficeMatches matches = draftAppointments(meeting->faction(), kind, chosen);
                 const auto goOn = [meeting, measure = matches.measure] { debate(meeting, measure); };
                 if (matches.remark.empty()) goOn();
                 else alert(matches.remark, goOn);
               });
}

template <OfficeKind kind> AgendaItem appointments(const char* name, const char* about, const char* picture) {
  const auto refusal = [](Influence faction) -> std::string {
    return getOfficersWithout(faction, kind).empty() ? "人人都已授官" : "";
  };
  return {name, about, picture, appoint<kind>, AgendaItem::point, refusal};
}

std::string whyNoResearch(Influence faction) {
  const auto isBarren = [faction](Id style) { return draftResearch(faction, style).entries.empty(); };
  return std::ranges::all_of(getResearchStyles(), isBarren) ? "没有集齐原料的新品" : "";
}

void research(const Sitting& meeting) {
  ListEntries styles;
  for (Id style : getResearchStyles())
    styles.push_back({meeting->story().reference.city_speciality_style[style].Name, style.number(), style});
  pickOne("研发种类", styles,
          [meeting](const ListEntry& style) { debate(meeting, draftResearch(meeting->faction(), style.id)); });
}

void levyGrain(const Sitting& meeting) {
  const Influence faction = meeting->faction();
  const std::string question = getLevyQuestion(faction);
  if (question.empty()) debateOn<draftGrainLevy>(meeting);
  else confirm(question, [faction] { alert(settleGrainLevy(faction)); });
}

std::string whyNoLevy(Influence faction) {
  return getLevyQuestion(faction).empty() ? whyNothingOffered<draftGrainLevy>(faction) : "";
}

void askAboutCalendar(PlayedGame game) {
  const std::string refusal = whyNoSkySurvey(game.player());
  if (refusal.empty()) openCalendarSystem(game);
  else alert(refusal);
}

std::string whyNoCalendar(Influence faction) { return whyNoSkySurvey(faction).empty() ? "" : "须有两处观星或司天"; }

void askAboutTournament(Influence faction) {
  if (faction->extra.combat_trial > 0) return alert("本年度比武大会已经举办了。");
  confirm("主公，是否举办本年度的比武大会？", [faction] { openInfluenceCombatTrial(faction); });
}

void denounce(const Sitting& meeting) {
  const std::optional<Denunciation> report = hearDenunciation(*meeting);
  if (!report) return alert("主公，已经无可检举之事也。");
  Message message{.content = report->words, .hero = report->accuser};
  if (report->accused) {
    message.type = Message::confirm;
    message.action = [meeting, report] { alert(arrestAccused(*meeting, *report)); };
  }
  addInformationWin(std::move(message));
}

void pickDefendant(PlayedGame game) {
  ListEntries prisoners;
  for (Hero prisoner : getDefendants(game.player())) {
    const std::string charge = showHeroCharge(prisoner);
    prisoners.push_back({.name = prisoner.FullName() + (charge.empty() ? "" : "·" + charge),
                         .id = prisoner->ID,
                         .emblem = heroCell(prisoner)});
  }
  if (prisoners.empty()) return alert("主公，暂无可审的囚犯。");
  pickOne("选择囚犯", prisoners,
          [game](const ListEntry& one) { openInfluenceTrial(game.story().heroes[one.id], game); });
}

std::string whyNoTrial(Influence faction) { return getDefendants(faction).empty() ? "没有可审的囚犯" : ""; }

constexpr auto gratis = AgendaItem::gratis, point = AgendaItem::point;

// clang-format off
const AgendaCategory agenda[] = {
    {"人事", {
      {"官员名录", "群臣的年齿与籍贯", "images/event/archives", openFor<openInfluenceHeroCatalogue>, gratis},
      listed<draftFiefFunds>("封邑拨款", "令列侯治理封邑", "images/event/welcome"),
      appointments<OfficeKind::civil>("补授文职", "无职者授官，先选先得", "images/event/examination"),
      appointments<OfficeKind::military>("补授将位", "无位者拜将，先选先得", "images/event/investiture")}},
    {"经济", {
      listed<draftProductionBoost>("激励生产", "一郡太守士气高昂", "images/event/weaving"),
      {"研发新品", "以本城物产制新货", "images/event/pottery", research, point, whyNoResearch},
      {"募集军粮", "向各城借粮，按月偿还", "images/event/supply-train", levyGrain, point, whyNoLevy},
      listed<draftIrrigation, whyNoIrrigation>("引水灌溉", "近水之城，土地更肥", "images/event/dike"),
      {"营造都城", "大城升为都城", "images/event/new-capital", openFor<openInfluenceCapital>, gratis}}},
    {"田地", {
      listed<draftReclamation>("开垦荒地", "全郡增加耕地", "images/event/ploughing"),
      listed<draftFieldLease>("出租官田", "租给佃农，期满收租", "images/event/fallow"),
      listed<draftFieldSale>("出售官田", "卖给富户，立得现钱", "images/event/market"),
      listed<draftHiredFarmers>("雇农耕作", "付给工钱，收成归官", "images/event/harvest"),
      listed<draftVagrantCensus>("清点流民", "地广人稀处编户", "images/event/refugees")}},
    {"文教", {
      listed<draftOrphanGifts, whyNoOrphanGifts>("抚恤学子", "孤儿感念君主", "images/event/idle-pupil"),
      listed<draftAcademyFunds, whyNoAcademyFunds>("资助学府", "学府各项俱增", "images/event/scholars"),
      listed<draftVillageSchools>("村镇学堂", "村镇港添建农业设施", "images/event/building"),
      {"编修典籍", "成一书，增声望", "images/event/archives", openFor<openInfluenceBook>, gratis},
      {"修订历法", "农时准，当年增产", "images/event/stars", openFor<askAboutCalendar>, gratis, whyNoCalendar}}},
    {"军事", {
      listed<draftSelfSupply>("驻军补给", "就地补员，扰民", "images/event/levy"),
      {"比武大会", "每年一次，选出魁首", "images/event/bout-on-horse", openFor<askAboutTournament>, gratis},
      listed<draftTacticsLessons>("兵法训练", "名将传授同僚兵法", "images/event/archery"),
      listed<draftFormationLessons>("阵法训练", "名将传授同僚阵法", "images/event/host"),
      listed<draftNavalLessons>("水战训练", "宿将传授同僚水战", "images/event/ships")}},
    {"纲纪", {
      {"功臣阁", "图画功臣，一月行赏", "images/event/coronation", openInfluenceTemple, AgendaItem::gratisWhileDebating},
      {"太守政绩", "考课郡守，一月行赏", "images/event/works-done", openCityLeaderAchievements, gratis},
      {"将帅战绩", "核计军功，一月行赏", "images/event/triumph", openArmyLeaderAchievements, gratis},
      {"检举", "听群臣举发，真伪自辨", "images/event/quarrel", denounce},
      {"审囚", "发落在押的官员", "images/event/trial", openFor<pickDefendant>, gratis, whyNoTrial}}},
};
// clang-format on

}  // namespace

std::span<const AgendaCategory> getAgenda() { return agenda; }

std::string whyNotTakeUp(const Meeting& meeting, const AgendaItem& item) {
  return firstOf(
      {item.cost == AgendaItem::gratis ? "" : whyNoDebate(meeting), item.whyNot ? item.whyNot(meeting.faction()) : ""});
}
