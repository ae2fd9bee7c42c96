// The decrees that move a lord down or up by one rank.
#include "base/ranking.hpp"
#include "realm/affairs/dynasty/state_name.hpp"
#include "realm/throne/decrees/catalogue.hpp"
#include "realm/world/faction/codes.hpp"
#include "realm/world/faction/names.hpp"
#include "realm/world/faction/relations.hpp"
#include "realm/world/officer/salary.hpp"
#include "store/story.hpp"

namespace {

enum RankChoice { subject, newName };

// The merit that a lord of that rank must exceed to rise.
constexpr std::pair<Id, double> bars[] = {{factionRank::duke, 1280},      {factionRank::governor, 960},
                                          {factionRank::earl, 720},       {factionRank::prefect, 640},
                                          {factionRank::magistrate, 480}, {factionRank::general, 360},
                                          {factionRank::commandant, 240}, {factionRank::colonel, -1}};

bool deservesToRise(const Motion& motion, Influence lord) {
  if (!lord.Leader()) return false;
  const Hero proposer = motion.proposer;
  const double merit =
      std::ceil(lord->Famous + getMathSQRT(lord.Leader()->Credit) + getMathSQRT(lord->extra.king_contribution) +
                getMathSQRT(motion.faction()->extra.king_contribution) +
                getMathPow(proposer.Intelligence() + proposer.Knowledge() + getOfficalIncome(proposer), 0.2));
  for (const auto& [rank, bar] : bars)
    if (rank == lord->StyleID) return merit > bar;
  return false;
}

bool canFall(Influence lord) {
  const int level = getInfluenceLevel(lord->StyleID);
  return level > getInfluenceLevel(factionRank::emperor) && level < getInfluenceLevel(factionRank::chieftain);
}

MotionText showsRankAbove(int steps) {
  return [steps](const Motion& motion) {
    const Influence lord = motion.lord(subject);
    return lord ? "爵位 " + getInfluenceStyleName(lord) + " → " + rankNameAbove(lord, steps) : "";
  };
}

// His friends last.
DecreeOffers offerToHumble(const Motion& motion) {
  DecreeOffers lords = offerLords(motion, canFall);
  putFirst(lords, [&](const DecreeOffer& lord) { return !isLeague2Influence(motion.faction(), lord.id); });
  return lords;
}

Enactment moveRank(const Motion& motion, int steps, const std::string& verb) {
  const Influence lord = motion.lord(subject);
  lord.edit().StyleID = getInfluenceLevelID(getInfluenceLevel(lord->StyleID) - steps);
  setStateName(lord, motion.pick(newName).name);
  return {.notice = lord->InfluenceName + verb + inBrackets(getInfluenceStyleName(lord)) + "。",
          .lordDealtWith = lord->ID};
}

}  // namespace

Decree demotionDecree() {
  return {
      .title = "贬黜诸侯",
      .about = "将一路诸侯降爵一级；霸王被贬，可另赐国号",
      .help = 154,
      .choices = {{.label = "势力", .title = "选择势力", .missing = "请选择目标势力。", .offers = offerToHumble},
                  {.label = "国号",
                   .title = "请输入国号",
                   .way = DecreeChoice::stateName,
                   .follows = subject,
                   .applies = [](const Motion& m) { return m.lord(subject)->StyleID == factionRank::king; }}},
      .askedBeforeProposer = 1,
      .terms = showsRankAbove(-1),
      .memorial =
          [](const Motion& m) {
            return "启奏圣上，" + namedIn(m, subject) +
                   "所辖府郡县百业衰敝，民不聊生，且匪患猖獗。臣请贬其爵位，以儆效尤。";
          },
      .reply =
          [](const Motion& m) { return "准奏。着掌玺官即刻备齐印绶，拟懿旨将" + namedIn(m, subject) + "降爵一级。"; },
      .apply = [](const Motion& m) { return moveRank(m, -1, "已降为"); }};
}

Decree ennoblementDecree() {
  const auto worthy = [](const Motion& m) {
    return offerLords(m, [&](Influence lord) { return deservesToRise(m, lord); });
  };
  return {.title = "敕封诸侯",
          .about = "将声望与功勋足够的诸侯晋爵一级，增进友好",
          .help = 155,
          .choices = {{.label = "势力",
                       .title = "选择势力",
                       .missing = "请选择目标势力。",
                       .follows = DecreeChoice::proposer,
                       .offers = worthy,
                       .shut = untilChosen(DecreeChoice::proposer, "请先选择提案人")},
                      {.label = "国号",
                       .title = "选择国号",
                       .missing = "请选择国号。",
                       .follows = subject,
                       .offers = [](const Motion& m) { return offerStateNames({m.lord(subject)}); },
                       .applies = [](const Motion& m) { return m.lord(subject)->StyleID == factionRank::duke; },
                       .suggests = 0}},  // or two states would bear the first name of the list
          .askedBeforeProposer = 2,
          .terms = showsRankAbove(1),
          .memorial =
              [](const Motion& m) {
                return "启奏圣上，" + namedIn(m, subject) + "政绩卓著，治下黎庶安居乐业，恳请擢升为" +
                       inBrackets(rankNameAbove(m.lord(subject), 1)) + "，以彰皇恩，激励臣工。";
              },
          .reply =
              [](const Motion& m) {
                return "准奏。着掌玺官速备印绶，拟懿旨以" + inBrackets(rankNameAbove(m.lord(subject), 1)) + "授" +
                       namedIn(m, subject) + "。";
              },
          .apply =
              [](const Motion& m) {
                setInfluenceFriendly(m.faction(), m.pick(subject).id, m.story().random.randomNumber(20, 30));
                return moveRank(m, 1, "已晋升为");
              }};
}
