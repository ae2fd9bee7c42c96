/*
 * Brings up a card with a few words once the pointer has rested on a piece. Entering the piece
 * starts a timer that builds the card; leaving, pressing or removing it drops the timer and the
 * card. The handlers share the timer and a weak link to the card through one Hovering.
 */
#include "toolkit/dialogs/tip.hpp"

#include "stage/layout.hpp"
#include "stage/put.hpp"
#include "stage/stage.hpp"

using namespace stage;

namespace {

constexpr double cardWidth = 440, inset = 20, titleHeight = 52, apart = 8, edge = 24;

Layout* layoutAround(Node& piece) {
  for (Node* around = piece.parent(); around; around = around->parent())
    if (auto* layout = dynamic_cast<Layout*>(around)) return layout;
  return nullptr;
}

// Above the piece where there is room, else below it.
Ref showCard(Node& piece, const Tip& tip) {
  Layout* layout = layoutAround(piece);
  // The empty result is harmless to the caller: hide finds no card and stops.
  if (!layout || tip.text.empty()) return {};
  const auto card = std::make_shared<Node>();
  // A card that took the pointer could draw it off the piece, and that would hide the card again.
  card->mouseEnabled = card->mouseChildren = false;
  const Put on(*card);
  // The ground is laid first so that it lies beneath the words; its height is known only once they
  // have grown.
  Skin& ground = on.skin({0, 0, cardWidth, 0}, "tip");
  on.text({inset, apart, cardWidth - 2 * inset, titleHeight}, "", {.font = "name", .size = 32}).set(tip.title, true);
  stage::Text& words =
      on.text({inset, apart + titleHeight, cardWidth - 2 * inset, 0}, "", {.font = "prose", .size = 26});
  words.look.leading = 8;
  words.set(tip.text, true);
  words.grow();
  ground.h = words.y + words.h + apart;
  const Box beside = layout->fromStage(piece.toStage(piece.bounds()));
  // In a layout 1000 wide, left lies between 24 and 536: a piece centred at 100 would give -120,
  // so its card starts at 24.
  const double left = std::clamp(beside.middleX() - cardWidth / 2, edge, layout->designWidth - cardWidth - edge);
  const double above = beside.y - ground.h - apart;
  layout->add(card, left, above >= edge ? above : beside.y + beside.h + apart);
  return card;
}

struct Hovering {
  int timer = 0;
  std::weak_ptr<Node> card;
};

}  // namespace

void addTip(Node& piece, std::function<Tip()> tip, double delayMs) {
  const auto hovering = std::make_shared<Hovering>();
  const auto hide = [&piece, hovering](Event&) {
    if (piece.stage()) piece.stage()->clock.drop(hovering->timer);
    const Ref card = hovering->card.lock();
    if (!card || !card->stage()) return;
    card->visible = false;
    card->stage()->clock.later(*card, [&shown = *card] { shown.remove(); });  // its layout may be leaving just now
  };
  piece.on(On::over, [&piece, hovering, tip = std::move(tip), delayMs](Event&) {
    if (!piece.stage()) return;
    // The words are asked for when the time is up, not when the pointer arrives, so they are those
    // of that moment.
    hovering->timer = piece.stage()->clock.after(piece, delayMs,
                                                 [&piece, hovering, tip] { hovering->card = showCard(piece, tip()); });
  });
  for (On ending : {On::out, On::press, On::removed}) piece.on(ending, hide);
}
