/*
 * Draws the knock-out bracket of a tournament and fights it bout by bout at the player's press.
 * Each bout changes the shared tournament, then a card shows its end, and once that is closed the
 * bracket is drawn again. After the last bout the tournament is settled, and the button closes the
 * window instead of fighting. Leaving early fights the remaining bouts unseen and settles then;
 * isSettled_ keeps this from happening twice.
 */
#include "realm/world/faction/codes.hpp"
#include "screens/duels/duels.hpp"
#include "screens/duels/odds_sheet.hpp"
#include "screens/duels/parts.hpp"
#include "screens/duels/result_card.hpp"
#include "toolkit/dialogs/description.hpp"
#include "toolkit/global/changes.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/global/music.hpp"
#include "toolkit/halls/hall_window.hpp"

using namespace stage;

namespace {

constexpr int helpPage = 88, palaceYard = 2, boutPictures = 9;
constexpr std::array stageNames{"八强赛", "半决赛", "决赛"};
static_assert(std::size(stageNames) == Tournament::stages);

// The bracket grows from both sides towards the middle. `wins`: 0 the outermost column, 3 the champion's place.
Box slotOf(std::size_t place, int wins, const Holder& room) {
  constexpr std::array widths{138., 168., 190., 270.}, insets{.045, .2, .335, .5};
  constexpr double shape = 7. / 6, plate = 44;
  const double width = widths[std::size_t(wins)], height = width * shape;
  // Each win doubles the places that share a slot, up to the four of one half. Place 5 without a
  // win is second on the right: down (1 + .5) / 4 = .375, across .955. Place 2 after one win: (1 +
  // .5) * 2 / 4 = .75. With three wins both halves meet at .5.
  const std::size_t perSlot = std::size_t{1} << std::min(wins, 2), half = 4;
  const double across = place < half ? insets[std::size_t(wins)] : 1 - insets[std::size_t(wins)];
  const double down = (double(place % half / perSlot) + .5) * double(perSlot) / half;
  return {room.w * across - width / 2, room.h * down - (height + plate) / 2, width, height + plate};
}

// Three strokes: out of the near edge, up or down at the midpoint, and into the facing edge. In
// the right half of the bracket the path runs leftwards, so the edges swap.
void putPath(const Put& on, Box from, Box to, bool isTaken) {
  const double line = isTaken ? 6 : 2, opacity = isTaken ? 1 : .6;
  const bool isRightwards = from.x < to.x;
  const double start = isRightwards ? from.x + from.w : from.x, end = isRightwards ? to.x : to.x + to.w;
  const double turn = (start + end) / 2;
  // Each stroke reaches half a line beyond both ends, so that corners close without a notch. This
  // also lets one formula serve level and upright strokes, in either direction.
  const auto stroke = [&](double x1, double y1, double x2, double y2) {
    on.rect(
        {std::min(x1, x2) - line / 2, std::min(y1, y2) - line / 2, std::abs(x2 - x1) + line, std::abs(y2 - y1) + line},
        isTaken ? theme::own : theme::line, opacity);
  };
  stroke(start, from.middleY(), turn, from.middleY());
  stroke(turn, from.middleY(), turn, to.middleY());
  stroke(turn, to.middleY(), end, to.middleY());
}

void putEntrant(const Put& on, Box slot, const Entrant& entrant) {
  // Must equal the plate in slotOf, which adds this height to the slot for the name below the
  // portrait.
  constexpr double plate = 44;
  Holder& portrait = putSitter(on, {slot.x, slot.y, slot.w, slot.h - plate}, entrant.hero);
  portrait.alpha = entrant.over ? .6 : 1;
  if (entrant.over) portrait.effect.kind = Effect::grey;
  on.text({slot.x, slot.y + slot.h - plate, slot.w, plate}, entrant.hero.FullName(),
          {"name", 'c', entrant.over ? theme::off : 0, 30});
}

class InfluenceCombatTrialWin : public HallWindow {
 public:
  InfluenceCombatTrialWin(Tournament tournament, std::function<void()> ended)
      : HallWindow("duels/tournament", false), tournament_(std::make_shared<Tournament>(std::move(tournament))) {
    // Copies what it needs, because the act runs a frame later, when the window may be gone.
    closed = [this, ended] {
      afterClosing([tournament = tournament_, isSettled = isSettled_, ended] {
        // Who has taken the bets must see it through.
        while (!tournament->isOver()) fightNextBout(*tournament);
        // Also reached when the last bout was fought but its card was still open: the loop then
        // does nothing, and the settlement is made here. The callback may be empty, hence the test
        // before it is called.
        if (!isSettled) alert(settleTournament(*tournament), ended);
        else if (ended) ended();
      });
    };
  }

 private:
  void peopleHall() override {
    const bool isInCamp = tournament_->faction->CultureID == cultureCode::nomad;
    hall().paintAs(isInCamp ? "images/hall/steppe" : getDuelGround(palaceYard));
    Put(hall()).rect({0, 0, HallScene::paintedWidth, HallScene::paintedHeight}, lacquerShade, .72);
    // The bracket and the totals are filled again whenever a change is reported, not only after a
    // bout.
    whenChanged(*this, [this] { refill(); });
  }

  void fillHall() override {
    refreshCombat();
    const WagerTotals totals = getWagerTotals(*tournament_);
    texts({{"stage", tournament_->isOver() ? "大会已毕" : stageNames[std::size_t(tournament_->stage)]},
           {"foot.stakes", "赌注共 " + doNumber(totals.stakes, "两")},
           {"foot.fight", isSettled_ ? "散会" : "比试"}});
    button("foot.help", [] { openHelp(helpPage); });
    button("foot.rate", [this] { openOddsSheet(tournament_); });
    button("foot.fight", [this] { isSettled_ ? close() : fight(); });
  }

  // Goes column by column. A slot stands for 1 << wins neighbours, and whoever among them has that
  // many wins is shown in it: after one win, slot 4 holds entrant 4 or 5. This needs eight
  // entrants in bracket order, as the last column looks through eight from place 0.
  void refreshCombat() {
    auto& room = piece<Holder>("bracket");
    room.removeAll();
    const Put on(room);
    const std::vector<Entrant>& entrants = tournament_->entrants;
    for (int wins = 0; wins <= Tournament::stages; ++wins)
      for (std::size_t place = 0; place < entrants.size(); place += std::size_t{1} << wins) {
        const Box slot = slotOf(place, wins, room);
        const auto group = entrants.begin() + std::ptrdiff_t(place), end = group + (1 << wins);
        const auto holder = std::find_if(group, end, [wins](const Entrant& one) { return one.wins >= wins; });
        // The path is bold once the holder has won again from here. It is drawn before the slots
        // at its ends, which thus lie over it.
        if (wins < Tournament::stages)
          putPath(on, slot, slotOf(place, wins + 1, room), holder != end && holder->wins > wins);
        on.skin({slot.x - 4, slot.y - 4, slot.w + 8, slot.h + 8}, "tip");
        // In the outermost column a holder is always found, as nobody has fewer than 0 wins; its
        // empty word is never shown.
        if (holder != end) putEntrant(on, slot, *holder);
        else on.text(slot, std::array{"", "四强", "决赛", "冠军"}[std::size_t(wins)], {"brush", 'c', theme::off, 48});
      }
    if (!tournament_->isOver()) return markNextPair(room);
    const Box throne = slotOf(0, Tournament::stages, room);
    putSeal(on, throne.middleX(), throne.y - 40, 96, "冠军");
  }

  void markNextPair(Holder& room) {
    const auto pair = getNextPair(*tournament_);
    for (std::size_t place : {pair.first, pair.second}) {
      // Any place within a slot's group leads to the same box: at stage 1, places 2 and 3 both
      // give the second slot of the left half.
      const Box slot = slotOf(place, tournament_->stage, room);
      Put(room).skin({slot.x - 8, slot.y - 8, slot.w + 16, slot.h + 16}, "focus");
      putSeal(Put(room), slot.x + slot.w - 8, slot.y + 24, 52, "战");
    }
  }

  void fight() {
    if (tournament_->isOver()) return;
    // Read before the bout, since fighting it can move the tournament to its next stage.
    const std::string title = stageNames[std::size_t(tournament_->stage)];
    const TournamentBout bout = fightNextBout(*tournament_);
    const auto sideOf = [&](Hero hero) -> BoutCard::Side {
      if (hero == bout.winner) return {hero, "胜", true, "功绩 +" + numberText(bout.merit)};
      // The status is read after the bout has been fought, so a wound from it can show on the
      // card.
      return {hero, "负", false, hero->StatusID == HeroStatus::hurt ? "轻伤" : ""};
    };
    setGameVoice(Sound::doubleHit);
    openBoutCard({sideOf(bout.first), sideOf(bout.second), title, bout.report,
                  fmt::format("layouts/event/result{}", global().random.whole(1, boutPictures))},
                 whileOpen([this] { afterBout(); }));
  }

  void afterBout() {
    refill();
    // The exchange runs only when the tournament is over. It marks it settled and returns the old
    // value, so a second call stops here and the settlement is made once.
    if (!tournament_->isOver() || std::exchange(isSettled_, true)) return;
    setGameVoice2URL("sound/effect/story_triumph");
    alert(settleTournament(*tournament_));
  }

  std::shared_ptr<Tournament> tournament_;
  bool isSettled_ = false;
};

}  // namespace

void openInfluenceCombatTrial(Influence faction, std::function<void()> closed) {
  // With too few entrants no window opens, but the callback is still handed on, to the message.
  if (std::optional<Tournament> tournament = drawTournament(faction))
    open<InfluenceCombatTrialWin>(global().winContainer, std::move(*tournament), std::move(closed));
  else alert("主公，本次比武大会因参与人员数量不足，需要延后待办。", std::move(closed));
}
