#include <fmt/format.h>

#include "base/list_text.hpp"
#include "realm/affairs/actions/corruption.hpp"
#include "realm/affairs/actions/sedition.hpp"
#include "realm/affairs/computer/mutiny.hpp"
#include "realm/affairs/computer/unrest.hpp"
#include "realm/throne/officer/favours.hpp"
#include "realm/throne/officer/postings.hpp"
#include "realm/throne/steward/advice_findings.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/names.hpp"
#include "realm/world/officer/affinity.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/whereabouts.hpp"
#include "realm/world/offices/ministers.hpp"

namespace {

std::string whyNoDismissal(Hero hero) {
  if (isJoinArmy(hero)) return "此人身在军中，须先解其军职";
  return whyRefused(HeroFire::of(hero)).empty() ? "" : "此人不在我方城中";
}

std::string whyNoFavour(Advice::Kind kind, Hero hero) {
  if (kind == Advice::ambition && !canBeDrawnTo(hero, hero.influence().Leader())) return whyNoDismissal(hero);
  const City city = getCity2Position(hero);
  if (city.influence() != hero.influence()) return "此人不在我方城中";
  if (hero->isAction > 0) return "此人本旬已受赏，或有差遣";
  HeroReward reward{city, hero};
  reward.money = reward.moneyFor(1);
  const std::string refusal = kind == Advice::ambition ? whyRefused(HeroParty{city, {hero}}) : whyRefused(reward);
  return refusal.empty() ? "" : "眼下无法行赏";
}

// Whatever is to be done about him begins with a gift; with a feast, if he is too great a stranger for money; or with
// his dismissal, if no feast brings him any closer.
void addDoubtful(Findings& found, Advice::Kind kind, Hero hero, std::string trouble, std::string remedy) {
  found.lines.push_back({.kind = kind,
                         .hero = hero,
                         .trouble = std::move(trouble),
                         .remedy = std::move(remedy),
                         .waits = whyNoFavour(kind, hero)});
}

void addAmbitious(Findings& found, Hero hero, std::string trouble, std::string remedy) {
  if (!canBeDrawnTo(hero, found.faction.Leader())) remedy = "难以亲近，将其罢黜";
  addDoubtful(found, Advice::ambition, hero, std::move(trouble), std::move(remedy));
}

void addDisloyalty(Findings& found) {
  constexpr double lowLoyalty = 60;
  constexpr const char* remedy = "赏赐，或授以官职";
  const std::vector<Malcontent> malcontents = getMalcontents(found.faction);
  for (const auto& [hero, city] : malcontents)
    if (city) addDoubtful(found, Advice::mutiny, hero, fmt::format("心怀异志，恐据{}自立", city.Name()), remedy);
    else addDoubtful(found, Advice::disloyalty, hero, "去意已萌，恐将辞官", remedy);
  for (Hero hero : getFreeOfficers(found.faction))
    if (hero->Honor < lowLoyalty && owesLoyalty(hero) && !isLeader2Influence(hero) &&
        std::ranges::find(malcontents, hero, &Malcontent::hero) == malcontents.end())
      addDoubtful(found, Advice::disloyalty, hero, fmt::format("忠诚只有{}", double(hero->Honor)), remedy);
}

void addCrimes(Findings& found) {
  for (Action accusation : getExposedCases(found.faction)) {
    const Hero culprit = found.faction.story().heroes[accusation->hero];
    found.lines.push_back({.kind = Advice::crime,
                           .hero = culprit,
                           .trouble = "【" + getCrime(accusation) + "】证据确凿",
                           .remedy = "将其罢黜",
                           .waits = whyNoDismissal(culprit)});
  }
}

// While he can still be won before he begins to plot: once he does, the counsellor hears of it round by round.
void addPretender(Findings& found) {
  if (!isTimeBeforePlots(found.faction.story().date())) return;
  const Pretender pretender = getPretender(found.faction);
  if (!pretender.hero || !isTemptingRealm(found.faction)) return;
  const std::string grievances = listText(pretender.grievances, [](Grievance one) { return nameOf(one); });
  addAmbitious(found, pretender.hero, (grievances.empty() ? "素有称霸之志" : grievances) + "，恐煽动众将",
               "宴请亲近，或授以官职");
}

void addPlotters(Findings& found) {
  for (const auto& [hero, isInstigator] : getKnownPlotters(found.faction))
    if (std::ranges::find(found.lines, hero, &Advice::hero) == found.lines.end())
      addAmbitious(found, hero, isInstigator ? "暗结众将，图谋自立" : "与人密谋，恐将叛变", "宴请亲近，或更易其人");
}

void addVacantMinistries(Findings& found) {
  const std::vector<Ministry> vacant = getVacantMinistries(found.faction);
  // Who has fewer men needs them elsewhere.
  if (vacant.empty() || getMinisterCandidates(found.faction, vacant.front()).size() < vacant.size()) return;
  found.lines.push_back({.kind = Advice::ministers,
                         .trouble = fmt::format("{}职空缺，其事无人掌管", vacant.size()),
                         .remedy = "委任大臣",
                         .matter = "参知政事"});
}

// Every round somebody has earned a better one: a few can wait until there are more.
void addVacantOffices(Findings& found) {
  constexpr std::size_t worthAWord = 5;
  const std::vector<HeroConferment> best = VacantOffices{found.faction}.appointments(worthAWord);
  if (best.size() < worthAWord) return;
  found.lines.push_back(
      {.kind = Advice::offices,
       .trouble = fmt::format("【{}】等职出缺，尚有官员可任", getConfermentName(found.faction, best.front().office)),
       .remedy = "按才授官，增其俸禄与带兵",
       .matter = "官职"});
}

}  // namespace

void adviseOnPeople(Findings& found) {
  addDisloyalty(found);
  addCrimes(found);
  addPretender(found);
  addPlotters(found);
  addVacantMinistries(found);
  addVacantOffices(found);
}
