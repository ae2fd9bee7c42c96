// The six state sacrifices, before the altar.
#include "base/number_text.hpp"
#include "realm/throne/rites/worship.hpp"
#include "screens/council/council.hpp"
#include "screens/council/requirement_table.hpp"
#include "stage/put.hpp"
#include "stage/theme.hpp"
#include "store/story.hpp"
#include "toolkit/dialogs/description.hpp"
#include "toolkit/dialogs/event_popup.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/halls/hall_window.hpp"

using namespace stage;

namespace {

constexpr int helpPage = 86, eventPicture = 187;
constexpr HallSpot officiant{880, 880, 320}, attendant{700, 930, 290};

class InfluenceSacrificeWin : public HallWindow {
 public:
  explicit InfluenceSacrificeWin(Influence faction) : HallWindow("council/influencesacrifice"), faction_(faction) {
    // Picks the sacrifice to show first. Tuples compare from the left and false comes before true,
    // so one that can be held now wins, then one whose temple is held, then the one whose month
    // comes soonest. From month 10 to month 1 the wait wraps round the year to 3. The list must
    // not be empty, since the result is dereferenced at once.
    chosen_ = &*std::ranges::min_element(getSacrifices(), {}, [this](const Sacrifice& one) {
      return std::tuple(!whyNoSacrifice(faction_, one).empty(), !holdsTemple(one),
                        modulo(one.month - faction_.story().date().month(), 12));
    });
  }

 private:
  void peopleHall() override {
    hall().paintAs("images/hall/altar");
    // Either post may be vacant, and then its place before the altar stays empty.
    if (faction_.Leader()) hall().add(faction_.Leader(), officiant, Stance::bow);
    if (faction_.Counsellor()) hall().add(faction_.Counsellor(), attendant, Stance::kneel);
  }

  void fillHall() override {
    constexpr double height = 116, gap = 8;
    Holder& list = piece<Holder>("sacrifices");
    // This runs again at every refill, so the old cards must go first or the new ones would be
    // laid on top of them.
    list.removeAll();
    double top = 0;
    for (const Sacrifice& one : getSacrifices()) {
      putSacrifice(Put(list).button({0, top, list.w, height}, "quiet", ""), one);
      top += height + gap;
    }
    // One answer serves twice: it is shown at the foot, and the confirm button works only while it
    // is empty.
    const std::string refusal = whyNoSacrifice(faction_, *chosen_);
    texts({{"name", chosen_->name}, {"intro", getSacrificeIntro(*chosen_)}, {"foot.refusal", refusal}});
    putRequirements(piece<Holder>("offerings"), faction_, getOfferingsInStock(faction_, *chosen_));
    button(
        "foot.confirm", [this] { hold(); }, refusal.empty());
    button("foot.help", [] { openHelp(helpPage); });
    button("close", [this] { close(); });
  }

  bool holdsTemple(const Sacrifice& one) const { return faction_.story().cities[one.temple].influence() == faction_; }

  void putSacrifice(Button& card, const Sacrifice& one) {
    constexpr double edge = 20;
    // The card remembers the address of its sacrifice, the same address putSacrifice compares with
    // chosen_ to mark the row. The refill then brings the name, the offerings and the refusal into
    // line with the new choice.
    card.action = [this, &one] {
      chosen_ = &one;
      refill();
    };
    const Put on(card);
    // The lower line starts 36 further in, which leaves room for the 28-wide icon at its left.
    const Box upper{edge, 8, card.w - 2 * edge, 56}, lower{edge + 36, 64, card.w - 2 * edge - 36, 42};
    const bool isChosen = &one == chosen_, isHeld = holdsTemple(one);
    const bool isDue = one.month == faction_.story().date().month();
    if (isChosen) on.skin({0, 0, card.w, card.h}, "row.on");
    on.text(upper, one.name, {.font = "name"});
    // Months count from zero, so month 0 is written as the first month. It takes the faction's own
    // colour when it is the current month.
    on.text(upper, getChineseNumber(one.month + 1) + "月",
            {.font = "value", .colour = isDue ? theme::own : theme::muted});
    on.icon(edge, lower.y + 7, 28, isHeld ? "own" : "lock", isHeld ? theme::own : theme::off);
    on.text(lower, faction_.story().cities[one.temple].Name(), {.font = "note", .colour = isHeld ? theme::own : 0});
    on.text(lower, fmt::format("已隔{}天", getDaysSinceSacrifice(faction_.story(), one)),
            {.font = "note", .align = 'r'});
  }

  void hold() {
    // The rite is held before the window closes, and its result is kept in a local. After close()
    // the code reads just that local and a constant, no member of the window.
    const Blessing blessing = holdSacrifice(faction_, *chosen_);
    close();
    // A blessing without a title is a plain message; one with a title gets the event popup and its
    // picture.
    if (blessing.title.empty()) alert(blessing.words);
    else openEvent({blessing.title, blessing.words, eventPicture});
  }

  Influence faction_;
  // Set by the constructor and afterwards by a tap on a card, so it is not null when fillHall
  // reads it.
  const Sacrifice* chosen_;
};

}  // namespace

void openInfluenceSacrifice(PlayedGame game) { open<InfluenceSacrificeWin>(global().winContainer, game.player()); }
