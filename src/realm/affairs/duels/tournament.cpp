#include "realm/affairs/duels/tournament.hpp"

#include "realm/world/city/treasury.hpp"
#include "realm/world/common/ledgers.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/officer/health.hpp"
#include "realm/world/officer/whereabouts.hpp"
#include "store/story.hpp"

namespace {

constexpr std::size_t fieldSize = 1 << Tournament::stages;
constexpr std::array looksThatDrawBets{"L161"_id, "L175"_id};

bool mayEnter(Hero hero) { return hero->StatusID == HeroStatus::normal && getCity2Position(hero); }

double strengthOf(Hero hero) {
  const bool isLieutenant = isJoinArmy(hero).Lieutenant() == hero;
  return hero.Power() + getMathSQRT(hero.Intelligence()) + (isLieutenant ? 10 : 0) +
         (hero->extra.army_style_building.empty() ? 0 : 5) + (hero->extra.personal_skills.empty() ? 0 : 5);
}

Wager wagerOf(const Tournament& tournament, double odds, double lure, double fame) {
  const double stake = std::ceil(lure * tournament.baseStake / odds + tournament.baseStake * (1 + fame));
  return {stake, stake * odds};
}

const Entrant& withWins(const Tournament& tournament, int wins) {
  return *std::ranges::find(tournament.entrants, wins, &Entrant::wins);
}

// Each city has staked, and is paid, by its share of their wealth.
void settleWithCities(const Tournament& tournament, double stakes, double payout) {
  double stakesLeft = stakes, payoutLeft = payout;
  for (City city : getInfluenceCity(tournament.faction, Look::mainCity)) {
    const double share = city->extra.money / std::max(1., tournament.wealth);
    const double staked = std::min(stakesLeft, roundHalfUp(share * stakes));
    const double paid = std::min(payoutLeft, roundHalfUp(share * payout));
    city.edit().extra.money -= staked;
    city.edit().extra.money += paid;
    stakesLeft -= staked;
    payoutLeft -= paid;
  }
}

}  // namespace

std::optional<Tournament> drawTournament(Influence faction) {
  std::vector<Entrant> field;
  for (Hero hero : filtered(getFreeOfficers(faction), mayEnter)) field.push_back({hero, strengthOf(hero)});
  if (!faction || field.size() < fieldSize) return {};
  std::ranges::stable_sort(field, std::greater(), &Entrant::strength);
  field.resize(fieldSize);
  for (std::size_t seed = 0; seed < fieldSize; ++seed)
    field[seed].fst_rate = field[seed].sec_rate = lowestOdds + double(seed);

  const double wealth = sumOfTreasuries(getInfluenceCity(faction, Look::mainCity));
  const double grounds =
      sumOf(getInfluenceCity(faction), [](City place) { return contains(looksThatDrawBets, place->LookID); });
  return Tournament{.faction = faction,
                    .entrants = faction.story().random.randomSort(field),
                    .wealth = wealth,
                    .baseStake = wealth * .001 * (1 + .01 * getMathSQRT(grounds))};
}

Wager getChampionWager(const Tournament& tournament, const Entrant& entrant) {
  return wagerOf(tournament, entrant.fst_rate, 1, .05 * entrant.strength);
}

Wager getRunnerUpWager(const Tournament& tournament, const Entrant& entrant) {
  return wagerOf(tournament, entrant.sec_rate, .5, .03 * entrant.strength);
}

WagerTotals getWagerTotals(const Tournament& tournament) {
  WagerTotals totals;
  const Entrant* dearest = nullptr;
  double toChampion = 0, toRunnerUp = 0;
  for (const Entrant& entrant : tournament.entrants) {
    const Wager first = getChampionWager(tournament, entrant);
    const double stakes = first.stake + getRunnerUpWager(tournament, entrant).stake;
    totals.stakes += stakes;
    if (entrant.over) totals.lost += stakes;
    if (entrant.over || first.payout <= toChampion) continue;
    dearest = &entrant;
    toChampion = first.payout;
  }
  for (const Entrant& entrant : tournament.entrants)
    if (!entrant.over && &entrant != dearest)
      toRunnerUp = std::max(toRunnerUp, getRunnerUpWager(tournament, entrant).payout);
  totals.dearestPayout = toChampion + toRunnerUp;
  return totals;
}

std::pair<std::size_t, std::size_t> getNextPair(const Tournament& tournament) {
  const auto waits = [&](const Entrant& entrant) { return !entrant.over && entrant.wins == tournament.stage; };
  const auto begin = tournament.entrants.begin(), end = tournament.entrants.end();
  const auto first = std::find_if(begin, end, waits), second = std::find_if(first + 1, end, waits);
  return {std::size_t(first - begin), std::size_t(second - begin)};
}

TournamentBout fightNextBout(Tournament& tournament) {
  Random& random = tournament.faction.story().random;
  const auto pair = getNextPair(tournament);
  Entrant &first = tournament.entrants[pair.first], &second = tournament.entrants[pair.second];
  const double firstsForm = first.strength * random.range(.9, 1.1);
  const bool firstWins = firstsForm > second.strength * random.range(.9, 1.1);
  Entrant &winner = firstWins ? first : second, &loser = firstWins ? second : first;
  ++winner.wins;
  loser.over = true;
  if (std::ranges::all_of(tournament.entrants, [&](const Entrant& one) { return one.over || one.wins == winner.wins; }))
    ++tournament.stage;

  TournamentBout bout{first.hero, second.hero, winner.hero};
  bout.report = fmt::format("【{}】与【{}】的赛事经过角逐，由【{}】获胜。", first.hero.FullName(),
                            second.hero.FullName(), winner.hero.FullName());
  if (random.chance(.1)) {
    setHeroStatus(loser.hero, HeroStatus::hurt);
    bout.report += fmt::format("【{}】不幸负伤，伤情不重。", loser.hero.FullName());
  }
  bout.merit = 3 * loser.hero.Power();
  winner.hero.edit().Credit += bout.merit;
  return bout;
}

std::string settleTournament(const Tournament& tournament) {
  const Influence faction = tournament.faction;
  faction.edit().extra.combat_trial = 1;
  const Entrant& champion = withWins(tournament, Tournament::stages);
  const Entrant& runnerUp = withWins(tournament, Tournament::stages - 1);
  const double stakes = getWagerTotals(tournament).stakes;
  const double won = getChampionWager(tournament, champion).payout + getRunnerUpWager(tournament, runnerUp).payout;
  settleMoney(faction, moneyAccount::event, stakes, {.name = "比武大会赌注"});
  const double payout = -settleMoney(faction, moneyAccount::event, -won, {.name = "比武大会奖金"});
  settleWithCities(tournament, stakes, payout);
  return fmt::format("恭喜主公，本次比武大会，冠军是【{}】，本次大会收获支持金额{}两，送出奖金{}两。",
                     champion.hero.FullName(), doNumber(stakes), doNumber(std::abs(payout)));
}
