/*
 * Shows both sides of a duel as cards and lets the player choose among his own. The shared base
 * lays out the cards and asks the derived window which are marked; a tap changes the derived
 * window's choice and fills everything again. Each window keeps its answer in sent_, which stays
 * empty unless the player confirms, and hands it over when it closes. They work on their own copy
 * of the series.
 */
#include "screens/duels/rosters.hpp"

#include "realm/world/officer/dialogue.hpp"
#include "screens/duels/parts.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/halls/hall_window.hpp"

using namespace stage;

namespace {

// The fewer there are, the larger they are shown.
Box cardOf(std::size_t place, std::size_t count, const Holder& room) {
  // Three cards or fewer stand in one row, more in two: 5 cards make 3 columns. The height is
  // capped by the row's share of the room. The 132 is what fillCard takes beside the portrait: a
  // margin of 10, the name's 50 and two lines of 36.
  constexpr double gap = 16;
  const std::size_t rows = count <= 3 ? 1 : 2, columns = (count + rows - 1) / rows;
  const double width = count == 1 ? 440 : count == 2 ? 360 : (room.w + gap) / 3 - gap;
  const double height = std::min(width * 1.16 + 132, (room.h + gap) / double(rows) - gap);
  const auto edge = [](double space, double side, std::size_t cells, std::size_t cell) {
    // Centres the whole run of cards, gaps included. Two cards of 360 in a space of 944 start at
    // (960 - 752) / 2 = 104 and at 480, which leaves 104 on the right as well.
    return (space + gap - double(cells) * (side + gap)) / 2 + double(cell) * (side + gap);
  };
  return {edge(room.w, width, columns, place % columns), edge(room.h, height, rows, place / columns), width, height};
}

void fillCard(Button& card, const Duellist& fighter, bool isMarked) {
  constexpr double margin = 10, line = 36, name = 50;
  const Put on(card);
  const Hero hero = fighter.hero;
  const double inner = card.w - 2 * margin, words = card.h - margin - 2 * line - name;
  Holder& portrait = putSitter(on, {margin, margin, inner, words - margin}, hero);
  on.text({margin, words, inner, name}, hero.FullName(), {"name", 'c', 0, 36});
  // Blood below zero is shown as 0 and morale without its fraction; the fighter himself is not
  // changed.
  const std::array<std::pair<const char*, double>, 4> facts{{{"武艺", hero.Power()},
                                                             {"智谋", hero.Intelligence()},
                                                             {"士气", std::trunc(fighter.morale)},
                                                             {"体力", std::max(0., fighter.blood)}}};
  for (std::size_t i = 0; i < facts.size(); ++i) {
    // The facts fill two columns by two lines: i % 2 picks the column, i / 2 the line. Wider cards
    // draw them further in, by 9 on each side at a width of 360.
    const double left = inner * .46, inset = (card.w - 270) * .1;
    const Box at{margin + inset + (i % 2 ? left + 4 : 0), words + name + line * double(i / 2),
                 (i % 2 ? inner - left - 4 : left - 10) - 2 * inset, line};
    on.text(at, facts[i].first, {"note"});
    on.text(at, numberText(facts[i].second), {"value", 0, 0, 26});
  }
  // Whoever no longer stands gets the grey seal even if he is marked, so this test must come
  // first.
  if (!fighter.stands()) {
    portrait.effect.kind = Effect::grey;
    putSeal(on, card.w - 66, 50, 60, fighter.hasFallen() ? "落败" : "退出", true);
  } else if (isMarked) {
    on.skin({-5, -5, card.w + 10, card.h + 10}, "focus");
    putSeal(on, card.w - 66, 50, 60, "出战");
  }
}

// Derived windows call fillSides from fillHall, once their own choice is set up, because it asks
// them about each card.
class RosterWin : public HallWindow {
 protected:
  RosterWin(std::string layout, DuelSeries series) : HallWindow(std::move(layout), false), series_(std::move(series)) {}

  virtual bool isSent(std::size_t place) const = 0;
  virtual bool isFoeSent(std::size_t place) const = 0;
  virtual void tapped(std::size_t place) = 0;

  void fillSides() {
    text("title", series_.isOurChallenge ? "阵前挑战" : "敌将搦战");
    putSide("ours", series_.ours);
    putSide("theirs", series_.theirs);
  }

  DuelSeries series_;

 private:
  void peopleHall() override {
    hall().paintAs(getDuelGround(series_.scene));
    Put(hall()).rect({0, 0, HallScene::paintedWidth, HallScene::paintedHeight}, lacquerShade, .7);
  }

  void putSide(const std::string& name, const std::vector<Duellist>& side) {
    // Compares addresses, not contents, so putSide must be given the member of series_ itself. A
    // copy would count as the other side, and its cards would get neither key nor action.
    const bool isOurs = &side == &series_.ours;
    auto& room = piece<Holder>(name);
    room.removeAll();
    for (std::size_t place = 0; place < side.size(); ++place) {
      Button& card = Put(room).button(cardOf(place, side.size(), room), "button", "");
      card.rename(fmt::format("card{}", place + 1));
      fillCard(card, side[place], isOurs ? isSent(place) : isFoeSent(place));
      card.mouseChildren = false;
      card.enable(side[place].stands());
      if (!isOurs) continue;
      card.key = std::to_string(place + 1);
      card.action = [this, place] {
        tapped(place);
        refill();
      };
    }
  }
};

class SetSolo2ArmyWin : public RosterWin {
 public:
  // The parameter has been moved into the base by the time isPicked_ is sized, hence the count
  // comes from series_.
  SetSolo2ArmyWin(DuelSeries series, std::function<void(std::vector<Duellist>)> chosen)
      : RosterWin("duels/choice", std::move(series)), isPicked_(series_.ours.size()) {
    // Reads sent_ at the moment of closing and copies it, since the answer is given a frame later,
    // when the window may be gone.
    closed = [this, chosen] { afterClosing([chosen, sent = sent_] { chosen(sent); }); };
  }

 private:
  bool isSent(std::size_t place) const override { return isPicked_[place]; }
  bool isFoeSent(std::size_t) const override { return true; }
  void tapped(std::size_t place) override { isPicked_[place].flip(); }

  void fillHall() override {
    fillSides();
    button("foot.confirm", [this] { send(); });
    button("foot.cancel", [this] {
      // Retreat closes with sent_ still empty, which the opener reads as nobody going.
      addInformationWin({Message::confirm, "主人，战前撤退会影响士气，是否执行？", false, getHeroImage(Nameless::clerk),
                         whileOpen([this] { close(); })});
    });
  }

  // With nobody picked the window stays open and sent_ is still empty, so the next try starts
  // afresh. Otherwise it closes at once, and nobody is added twice.
  void send() {
    for (std::size_t place = 0; place < isPicked_.size(); ++place)
      if (isPicked_[place]) sent_.push_back(series_.ours[place]);
    if (sent_.empty()) alert("请选择我方出战武将。");
    else close();
  }

  std::vector<bool> isPicked_;
  std::vector<Duellist> sent_;
};

// The foe is fixed as the first who stands; only our own fighter can be changed, starting from our
// first who stands. Both sides need someone standing, because fillHall uses these places as
// indices.
class BattleHeroList2SoloWin : public RosterWin {
 public:
  BattleHeroList2SoloWin(DuelSeries series, std::function<void(std::optional<std::size_t>)> paired)
      : RosterWin("duels/pairing", std::move(series)), chosen_(firstStanding(series_.ours)) {
    closed = [this, paired] { afterClosing([paired, sent = sent_] { paired(sent); }); };
  }

 private:
  bool isSent(std::size_t place) const override { return place == chosen_; }
  bool isFoeSent(std::size_t place) const override { return place == firstStanding(series_.theirs); }
  void tapped(std::size_t place) override { chosen_ = place; }

  void fillHall() override {
    fillSides();
    text("foot.hint",
         fmt::format("敌将【{}】出阵，由【{}】迎战。", series_.theirs[firstStanding(series_.theirs)].hero.FullName(),
                     series_.ours[chosen_].hero.FullName()));
    button("foot.refuse", [this] { close(); });
    button("foot.start", [this] {
      // Set only here. A refusal closes without it and so answers with none.
      sent_ = chosen_;
      close();
    });
  }

  std::size_t chosen_;
  std::optional<std::size_t> sent_;
};

}  // namespace

void openDuellistChoice(DuelSeries series, std::function<void(std::vector<Duellist>)> chosen) {
  open<SetSolo2ArmyWin>(global().winContainer, std::move(series), std::move(chosen));
}

void openDuelPairing(DuelSeries series, std::function<void(std::optional<std::size_t>)> paired) {
  open<BattleHeroList2SoloWin>(global().winContainer, std::move(series), std::move(paired));
}
