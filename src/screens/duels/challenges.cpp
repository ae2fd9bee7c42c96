// From a challenge to its outcome.
#include <fmt/format.h>

#include "realm/world/officer/dialogue.hpp"
#include "screens/duels/duels.hpp"
#include "screens/duels/rosters.hpp"
#include "screens/map/map.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/global/music.hpp"

namespace {

using Done = std::function<void()>;

void report(const std::string& words, const Done& done) {
  refreshMap();
  if (!words.empty()) addInformationWin({Message::alert, words, false, getHeroImage(Nameless::clerk), done});
  else if (done) done();
}

void chooseAndFight(const DuelSeries& series, std::function<void(const DuelSeries&)> ended, Done retreated) {
  setGameMusic(Music::choosingDuel);
  openDuellistChoice(series, [=](std::vector<Duellist> picked) {
    if (picked.empty()) {
      setGameMusic(Music::map);
      return report(shunDuel(series.ours), retreated);
    }
    openDuel({std::move(picked), series.theirs, series.scene, series.isOurChallenge}, ended);
  });
}

void challenge(Army attacker, Combatant target, bool isPlayersChallenge, Done done) {
  const std::optional<DuelSeries> series = gatherDuellists(attacker, target, isPlayersChallenge);
  if (!series) return done ? done() : alert("双方没有合适的武将发起单挑。");
  const auto fight = [series = *series, done] {
    chooseAndFight(
        series, [done](const DuelSeries& fought) { report(settleChallenge(fought), done); }, done);
  };
  if (isPlayersChallenge) fight();
  else alert(fmt::format("{}对我方{}发起单挑。", attacker->Name, target.army->Name), fight);
}

}  // namespace

void setBattleSolo(Army attacker, Army target, bool isPlayersChallenge, Done done) {
  challenge(attacker, target, isPlayersChallenge, std::move(done));
}

void setBattleSolo(Army attacker, City target, Done done) { challenge(attacker, target, true, std::move(done)); }

void setBattleSolo2(Hero hero, Hero foe, double morale, double foesMorale, int scene,
                    std::function<void(DuelOutcome)> done) {
  const std::optional<DuelSeries> series = pairDuellists(hero, foe, morale, foesMorale, scene);
  if (!series) return done(DuelOutcome::none);
  const auto ended = [done](const DuelSeries& fought) {
    recordBouts(fought.ours);
    done(getDuelOutcome(fought));
  };
  chooseAndFight(*series, ended, [done] { done(DuelOutcome::none); });
}
