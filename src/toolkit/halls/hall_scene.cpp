/*
 * Puts officers as separate figures over a painted hall. A HallFigure stands with his feet at its
 * own origin, so moving the node moves the man, and each change of stance or direction loads
 * another sheet through pose(). HallScene stacks wings, painting and figures, in that order, and
 * finds a figure again by the officer's ID.
 */
#include "toolkit/halls/hall_scene.hpp"

#include <array>

#include "art/likeness/likeness.hpp"
#include "stage/put.hpp"
#include "stage/stage.hpp"
#include "stage/theme.hpp"
#include "toolkit/officers/likeness.hpp"

using namespace stage;

namespace {

constexpr double secondsToWalk = .45;

std::string pictureOf(const std::string& sitter, Stance stance, bool facesLeft) {
  constexpr std::array stances{"stand", "bow", "kneel"};
  return getCourtierPicture(sitter, stances[static_cast<std::size_t>(stance)], facesLeft);
}

}  // namespace

HallFigure::HallFigure(Hero hero, HallSpot spot, Stance stance)
    : hero_(hero),
      sitter_(sitterOf(hero)),
      home_(spot),
      homeStance_(stance),
      facesLeft_(spot.facesLeft),
      body_(make<Node>()),
      plate_(make<Node>()) {
  x = spot.x;
  y = spot.y;
  // The sheets of neighbours overlap, so the pointer meets a narrower shape.
  body_.mouseEnabled = body_.mouseChildren = false;
  Put(*this).rect({-spot.height * .22, -spot.height, spot.height * .44, spot.height}, 0, 0);
  on(On::click, [this](Event& event) {
    // Taps on the plate are left out because its button runs the same action, which would
    // otherwise run twice.
    const std::function<void()> act = action_;  // which may label him anew
    if (act && event.tap() && !plate_.contains(*event.target)) act();
  });
  pose(stance);
}

void HallFigure::pose(Stance stance) {
  using namespace art::likeness;
  // The scale comes from his home spot wherever he stands, which is why his size stays the same on
  // a walk.
  const double scale = home_.height / kHeight, side = kSheet * scale;
  auto sheet = std::make_shared<Picture>(pictureOf(sitter_, stance, facesLeft_), side, side);
  // Shifts the sheet so that the feet painted in it fall on the node's origin.
  body_.add(sheet, -kFoot.x * scale, -kFoot.y * scale);
  // The first picture has no forerunner to remove.
  if (body_.children().size() == 1) return;
  // The former stance stays until the new one is loaded, or he would flicker.
  sheet->whenLoaded([this, shown = sheet.get()] {
    while (body_.children().front().get() != shown) body_.children().front()->remove();
  });
}

void HallFigure::takeOffCrown() {
  sitter_ = sitterOf(hero_, false);
  // With nothing left in the body, pose() takes its early return, and the crowned picture does not
  // linger until the new one is loaded.
  body_.removeAll();
  pose(homeStance_);
}

void HallFigure::walkTo(HallSpot goal, Stance there) {
  // Adding him to his parent again makes him the last child, drawn over the others.
  parent()->addChild(shared_from_this());
  walk(goal, there);
}

void HallFigure::walkBack() { walk(home_, homeStance_); }

void HallFigure::walk(HallSpot goal, Stance there) {
  // The clock belongs to the stage, so off the stage he neither moves nor changes stance.
  if (!stage()) return;
  // He looks where he goes: from x 1500 to 1024 he faces left. The spot's own direction applies
  // only on arrival.
  facesLeft_ = goal.x < x;
  pose(Stance::stand);
  Clock& clock = stage()->clock;
  clock.tween(*this, &Node::y, goal.y, secondsToWalk, Ease::smooth);
  // Only one of the two equally long tweens carries the arrival, so that it happens once.
  clock.tween(*this, &Node::x, goal.x, secondsToWalk, Ease::smooth, [this, goal, there] {
    facesLeft_ = goal.facesLeft;
    pose(there);
  });
}

void HallFigure::label(const std::string& words, std::function<void()> action, bool muted) {
  constexpr double height = 42, margin = 12, widest = 190;
  // A copy for taps on his body, taken before the original is moved into the button below.
  action_ = action;
  plate_.removeAll();
  const Put on(plate_);
  Skin& ground = on.skin({}, "tip");
  Button* button = action ? &on.button({}, "quiet", "", std::move(action)) : nullptr;
  auto& name = on.text({-widest / 2, 8, widest, height}, words,
                       {.font = "note", .align = 'c', .colour = muted ? theme::off : theme::pale});
  // The words lie over the button and must let the pointer through to it.
  name.mouseEnabled = false;
  // Words 100 wide give a plate of 124; long ones stop at 190 + 24 = 214.
  const double width = std::min(widest, name.textWidth()) + 2 * margin;
  const auto fit = [&](auto& piece) {
    piece.x = -width / 2;
    piece.y = name.y;
    piece.w = width;
    piece.h = height;
  };
  fit(ground);
  if (button) fit(*button);
}

HallScene::HallScene()
    : wings_(make<Picture>("", paintedWidth * 1.5, paintedHeight)),
      painting_(make<Picture>("", paintedWidth, paintedHeight)),
      figures_(make<Node>()) {
  // The wings are 3072 wide and start at -512, so they reach 512 beyond the painting on either
  // side.
  wings_.x = -paintedWidth / 4;
  wings_.alpha = .35;
}

void HallScene::paintAs(const std::string& picture) {
  painting_.file = wings_.file = picture;
  figures_.removeAll();
}

HallFigure& HallScene::add(Hero hero, HallSpot spot, Stance stance) {
  const auto figure = std::make_shared<HallFigure>(hero, spot, stance);
  // figureOf() looks him up by this name.
  figure->rename(hero->ID.text());
  return figures_.add(figure, spot.x, spot.y);
}

HallFigure* HallScene::figureOf(Hero hero) const { return dynamic_cast<HallFigure*>(figures_.child(hero->ID.text())); }
