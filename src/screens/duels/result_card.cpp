/*
 * Shows the end of one bout: a picture in the middle, and on each side a fighter with his verdict
 * and a note. The card is handed over whole and only read; closing it passes control back to the
 * opener through afterClosing.
 */
#include "screens/duels/result_card.hpp"

#include "screens/duels/parts.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/officers/manners.hpp"

using namespace stage;

namespace {

class Snapshot : public Piece {
 public:
  Snapshot(Surface picture, double width, double height) : Piece(width, height), picture_(std::move(picture)) {}
  void paint(Painter& painter, const View& view) override {
    // The width alone sets the scale, and the height follows: a width of 300 in a view scaled by
    // 2, from a surface 1200 wide, gives 0.5.
    painter.surface(picture_.get(), view, w * view.scaleX / boxOf(picture_.get()).w);
  }

 private:
  Surface picture_;
};

class BoutCardWin : public Window {
 public:
  explicit BoutCardWin(BoutCard card)
      : Window({.layout = "duels/result", .closesAtBack = false, .place = small}), card_(std::move(card)) {}

 private:
  void fill() override {
    texts({{"title", card_.title}, {"content", card_.content}});
    picture("icon", shownToPlayer(card_.picture), Fit::cover);
    auto& frame = piece<Holder>("icon");
    // A snapshot goes into the same holder as the picture and so covers it.
    if (card_.snapshot) frame.make<Snapshot>(card_.snapshot, frame.w, frame.h);
    putSide(piece<Holder>("left"), card_.left);
    putSide(piece<Holder>("right"), card_.right);
    button("confirm", [this] { close(); });
  }

  static void putSide(Holder& room, const BoutCard::Side& side) {
    room.removeAll();
    const Put on(room);
    putSitter(on, {0, 0, room.w, room.h}, side.hero).effect.kind = side.hasWon ? Effect::none : Effect::grey;
    // The winner's seal is larger, 110 against 76, but both are centred on the same spot near the
    // lower right corner.
    putSeal(on, room.w - 76, room.h - 62, side.hasWon ? 110 : 76, side.verdict, !side.hasWon);
    on.text({0, room.h + 14, room.w, 72}, side.hero.FullName(), {"brush", 'c'});
    on.text({0, room.h + 90, room.w, 40}, side.note, {"label", 'c'});
  }

  BoutCard card_;
};

}  // namespace

void openBoutCard(BoutCard card, std::function<void()> closed) {
  open<BoutCardWin>(global().winContainer, std::move(card))->closed = [closed] { afterClosing(closed); };
}
