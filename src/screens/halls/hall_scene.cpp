#include "screens/halls/hall_scene.hpp"

#include <array>

#include "realm/faction/codes.hpp"
#include "realm/officer/age.hpp"
#include "realm/officer/attributes.hpp"
#include "realm/officer/identity.hpp"
#include "stage/put.hpp"
#include "stage/stage.hpp"
#include "stage/theme.hpp"

using namespace stage;

namespace {

// The sheet on which the builder paints each figure, and the height of a man on it.
constexpr double sheetWidth = 380, sheetHeight = 380, sheetFoot = 360, paintedMan = 290;
constexpr double secondsToWalk = .45;

struct Wardrobe {
  const char* name;
  int dresses;
};

Wardrobe wardrobeOf(Hero hero) {
  constexpr int oldAge = 58, beardedAge = 28;
  const bool isNomad = hero->CultureID == cultureCode::nomad, isAbroad = hero->CultureID != cultureCode::heartland;
  const bool isYoung = getHeroAge(hero) < beardedAge;
  if (isPrisoner(hero)) return {isFemale(hero) ? "captive-lady" : "captive", 1};
  if (isFemale(hero)) return {isNomad ? "herdswoman" : "lady", 3};
  const bool isEmperor = isLeader2Influence(hero) && hero.influence()->StyleID == factionRank::emperor;
  if (isPastKing(hero) || (isEmperor && !isAbroad)) return {isYoung ? "young-emperor" : "emperor", 1};
  if (isLeader2Influence(hero)) return {isNomad ? "chief" : isAbroad ? "headman" : "lord", 1};
  if (isAbroad) return {isNomad ? "herdsman" : "foreigner", 3};
  if (getHeroAge(hero) >= oldAge) return {"elder", 3};
  if (isMartial(hero)) return {"general", 5};
  return isYoung ? Wardrobe{"youth", 3} : Wardrobe{"minister", 5};
}

std::string pictureOf(Hero hero, Stance stance, bool facesLeft) {
  constexpr std::array stances{"stand", "bow", "kneel"};
  const Wardrobe wardrobe = wardrobeOf(hero);
  return fmt::format("images/courtier/{}{}-{}{}", wardrobe.name, hero->ID.number() % wardrobe.dresses + 1,
                     stances[static_cast<std::size_t>(stance)], facesLeft ? "-left" : "");
}

}  // namespace

HallFigure::HallFigure(Hero hero, HallSpot spot, Stance stance)
    : hero_(hero),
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
    const std::function<void()> act = action_;  // which may label him anew
    if (act && event.tap() && !plate_.contains(*event.target)) act();
  });
  pose(stance);
}

void HallFigure::pose(Stance stance) {
  const double scale = home_.height / paintedMan;
  auto sheet = std::make_shared<Picture>(pictureOf(hero_, stance, facesLeft_), sheetWidth * scale, sheetHeight * scale);
  body_.add(sheet, -sheet->w / 2, -sheetFoot * scale);
  if (body_.children().size() == 1) return;
  // The former stance stays until the new one is loaded, or he would flicker.
  sheet->whenLoaded([this, shown = sheet.get()] {
    while (body_.children().front().get() != shown) body_.children().front()->remove();
  });
}

void HallFigure::walkTo(HallSpot goal, Stance there) {
  parent()->addChild(shared_from_this());
  walk(goal, there);
}

void HallFigure::walkBack() { walk(home_, homeStance_); }

void HallFigure::walk(HallSpot goal, Stance there) {
  if (!stage()) return;
  facesLeft_ = goal.x < x;
  pose(Stance::stand);
  Clock& clock = stage()->clock;
  clock.tween(*this, &Node::y, goal.y, secondsToWalk, Ease::smooth);
  clock.tween(*this, &Node::x, goal.x, secondsToWalk, Ease::smooth, [this, goal, there] {
    facesLeft_ = goal.facesLeft;
    pose(there);
  });
}

void HallFigure::label(const std::string& words, std::function<void()> action, bool muted) {
  constexpr double height = 42, margin = 12, widest = 190;
  action_ = action;
  plate_.removeAll();
  const Put on(plate_);
  Skin& ground = on.skin({}, "tip");
  Button* button = action ? &on.button({}, "quiet", "", std::move(action)) : nullptr;
  auto& name = on.text({-widest / 2, 8, widest, height}, words,
                       {.font = "note", .align = 'c', .colour = muted ? theme::off : theme::pale});
  name.mouseEnabled = false;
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
  wings_.x = -paintedWidth / 4;
  wings_.alpha = .35;
}

void HallScene::paintAs(const std::string& picture) {
  painting_.file = wings_.file = picture;
  figures_.removeAll();
}

HallFigure& HallScene::add(Hero hero, HallSpot spot, Stance stance) {
  const auto figure = std::make_shared<HallFigure>(hero, spot, stance);
  figure->rename(hero->ID.text());
  return figures_.add(figure, spot.x, spot.y);
}

HallFigure* HallScene::figureOf(Hero hero) const { return dynamic_cast<HallFigure*>(figures_.child(hero->ID.text())); }
