// The portraits of the deserving, hall by hall.
#include "realm/throne/rites/merit_halls.hpp"

#include "base/lists.hpp"
#include "screens/council/officer_cards.hpp"
#include "screens/council/rites.hpp"
#include "stage/theme.hpp"
#include "toolkit/dialogs/description.hpp"
#include "toolkit/global/changes.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/halls/hall_window.hpp"

using namespace stage;

namespace {

constexpr int helpPage = 78;

// Writes one laureate's card: the rank on a seal, then the name, the score and a gauge. A share of
// 0.42 is written as 42, while the gauge takes the share itself.
void describe(const Put& card, Box below, const Laureate& laureate, std::size_t rank) {
  // below.x serves for both coordinates, so the seal stands as far from the top of the card as
  // from its left edge. With the margin putOfficerCards uses that is 12, 12: the upper corner, not
  // the room under the portrait.
  const Box seal{below.x, below.x, 54, 54};
  card.skin(seal, "seal");
  card.text(seal, std::to_string(rank), {.font = "caption"});
  const Box line{below.x + 8, below.y + 6, below.w - 16, 52};
  constexpr double roomForScore = 56;
  card.text({line.x, line.y, line.w - roomForScore, line.h}, laureate.hero.FullName(), {.font = "name", .size = 36});
  card.text(line, std::to_string(toInt(laureate.share * 100)), {.font = "value", .colour = theme::gold});
  card.gauge({line.x, line.y + line.h + 4, line.w, 6}, laureate.share);
}

class InfluenceTempleWin : public HallWindow {
 public:
  // The first hall the faction has built is chosen. If it has built none, chosen_ stays null, and
  // whatever reads it below has to allow for that.
  explicit InfluenceTempleWin(Sitting meeting) : HallWindow("council/influencetemple"), meeting_(std::move(meeting)) {
    for (const MeritHall& one : getMeritHalls())
      if (!chosen_ && hasMeritHall(meeting_->faction(), one)) chosen_ = &one;
  }

 private:
  void peopleHall() override { hall().paintAs("images/hall/merit"); }
  void opened() override {
    whenChanged(*this, [this] { refill(); });
  }

  void fillHall() override {
    constexpr std::size_t perRow = 6;
    for (const MeritHall& one : getMeritHalls()) {
      const std::string path = "top." + one.look.text();
      text(path, one.name);
      button(
          path, [this, &one] { choose(one); }, hasMeritHall(meeting_->faction(), one))
          .choose(&one == chosen_);
    }
    // With no hall chosen there is nothing to ask for, and the empty list also brings up the
    // "empty" words further down.
    const auto laureates = chosen_ ? getLaureates(meeting_->faction(), *chosen_) : std::vector<Laureate>();
    std::vector<Hero> heroes;
    for (const Laureate& one : laureates) heroes.push_back(one.hero);
    // Heroes and laureates run in the same order, so one number serves both; the rank is that
    // number plus one. The laureates are captured by copy because the rows may be drawn after this
    // function has returned.
    putOfficerCards(piece<List>("content"), heroes, perRow,
                    [laureates](const Put& card, Box below, std::size_t number) {
                      describe(card, below, laureates[number], number + 1);
                    });
    show("empty", laureates.empty());
    texts({{"empty.words", chosen_ ? "尚无人可图形于此阁。" : "尚未建成任何一阁。五级以上的大城方可营建。"},
           {"foot.description", chosen_ ? chosen_->honours : ""}});
    const bool isAwarded = chosen_ && ::contains(meeting_->hallsAwarded, chosen_->look);
    // The same refusal is shown and decides whether the button works. It is left unsaid when no
    // hall is chosen or the award has been made, since the empty words or the button's label tell
    // that already.
    const std::string refusal = whyNoHallAward(*meeting_, chosen_);
    texts({{"foot.confirm", isAwarded ? "已行赏" : "行赏"}, {"foot.refusal", chosen_ && !isAwarded ? refusal : ""}});
    button(
        "foot.confirm", [this] { alert(awardMeritHall(*meeting_, chosen_)); }, refusal.empty());
    button("foot.help", [] { openHelp(helpPage); });
    button("top.close", [this] { close(); });
  }

  void choose(const MeritHall& one) {
    // The address is kept and compared on later fills, so getMeritHalls must give out the same
    // lasting objects at each call.
    chosen_ = &one;
    piece<List>("content").scrollTo(0);
    refill();
  }

  Sitting meeting_;
  const MeritHall* chosen_ = nullptr;
};

}  // namespace

void openInfluenceTemple(const Sitting& meeting) { open<InfluenceTempleWin>(global().winContainer, meeting); }
