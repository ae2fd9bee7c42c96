/*
 * Lists the entrants of a tournament in rows, with their strength, both odds, and the stake and
 * payout of the bets on them. Each filling reads the tournament afresh. A press on odds asks for a
 * number, writes it into the entrant and fills again, so that totals and payouts are worked out
 * anew. The tournament is shared with whoever opened the window, who sees new odds without being
 * told.
 */
#include "screens/duels/odds_sheet.hpp"

#include "screens/duels/parts.hpp"
#include "toolkit/dialogs/keypad.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"

using namespace stage;

namespace {

// Tells one kind of bet from the other: the member that holds its odds, the function that works
// out its wager, and the left edge of its three cells.
struct BetColumns {
  const char *name, *title;
  double Entrant::*odds;
  Wager (*wager)(const Tournament&, const Entrant&);
  double x;
};
constexpr std::array<BetColumns, 2> bets{{{"set_fst_rate", "夺冠", &Entrant::fst_rate, getChampionWager, 510},
                                          {"set_sec_rate", "亚军", &Entrant::sec_rate, getRunnerUpWager, 1140}}};

class InfluenceCombatRateWin : public Window {
 public:
  explicit InfluenceCombatRateWin(std::shared_ptr<Tournament> tournament)
      : Window({.layout = "duels/odds"}), tournament_(std::move(tournament)) {}

 private:
  void fill() override {
    const WagerTotals totals = getWagerTotals(*tournament_);
    texts({{"total_money", doNumber(totals.stakes)},
           {"total_lost", doNumber(totals.lost)},
           {"most_win", doNumber(totals.dearestPayout)},
           {"hint", tournament_->takesNewOdds() ? "点赔率可改，四强产生后封盘。" : "已经封盘，赔率不能再改。"}});
    auto& rows = piece<Holder>("rows");
    rows.removeAll();
    const double height = rows.h / double(tournament_->entrants.size());
    for (std::size_t place = 0; place < tournament_->entrants.size(); ++place)
      putRow(rows.add(std::make_shared<Holder>(rows.w, height), 0, height * double(place)), place);
    button("confirm", [this] { close(); });
  }

  void putRow(Holder& row, std::size_t place) {
    const Entrant& entrant = tournament_->entrants[place];
    const Put on(row);
    const unsigned colour = entrant.over ? theme::off : theme::pale;
    on.skin({0, 0, row.w, row.h}, "row");
    putSitter(on, {8, 5, 66, row.h - 10}, entrant.hero).alpha = entrant.over ? .6 : 1;
    on.text({92, 0, 200, row.h}, entrant.hero.FullName(), {"name", 0, colour, 34});
    on.text({300, 0, 150, row.h}, entrant.over ? "已出局" : fixedText(entrant.strength, 0), {"value", 0, colour});
    for (const BetColumns& bet : bets) {
      const Wager wager = bet.wager(*tournament_, entrant);
      // The press keeps a reference to bet, which holds because bets is a constant that outlives
      // the window. Place is copied, as the loop moves on.
      Button& odds = on.button({bet.x, 14, 150, row.h - 28}, "button", fmt::format("1 : {}", entrant.*bet.odds),
                               [this, place, &bet] { askForOdds(place, bet); });
      odds.rename(fmt::format("{}{}", bet.name, place + 1));
      odds.enable(tournament_->takesNewOdds());
      on.text({bet.x + 160, 0, 200, row.h}, doNumber(wager.stake), {"value", 0, colour});
      on.text({bet.x + 370, 0, 200, row.h}, doNumber(wager.payout), {"value", 0, colour});
    }
  }

  void askForOdds(std::size_t place, const BetColumns& bet) {
    Entrant& entrant = tournament_->entrants[place];
    // Odds below the lowest bring a message and are still taken, raised to lowestOdds. The
    // reference points into the entrants, so that list must not be resized while the keypad is
    // open.
    askForAmount({highestOdds, 0, entrant.*bet.odds, entrant.hero.FullName() + bet.title + "的赔率"},
                 whileOpen([this, &odds = entrant.*bet.odds](double wanted) {
                   if (wanted < lowestOdds) alert("赔率最低为1 : 2");
                   odds = std::clamp(wanted, lowestOdds, highestOdds);
                   refill();
                 }));
  }

  std::shared_ptr<Tournament> tournament_;
};

}  // namespace

void openOddsSheet(std::shared_ptr<Tournament> tournament) {
  open<InfluenceCombatRateWin>(global().winContainer, std::move(tournament));
}
