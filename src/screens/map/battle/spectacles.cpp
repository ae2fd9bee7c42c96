/*
 * Plays the brief effects of a battle: clips, rising or leaping words, seals and flying missiles.
 * Each function adds one node to the given floor and hands it to animate, which keeps it hidden
 * until its moment, poses it frame by frame and removes it at the end. Callers therefore have
 * nothing to clean up. Missiles have no artwork; Volley draws them from the share that animate
 * passes on.
 */
#include "screens/map/battle/spectacles.hpp"

#include "art/brush/chance.hpp"
#include "stage/painter.hpp"
#include "stage/stage.hpp"

namespace {

using art::P;

// Calls `pose` in every frame of the moment, with the share of it that has passed.
void animate(stage::Node& node, Moment moment, std::function<void(double share)> pose) {
  // A moment that starts at 1000 and lasts 400 gives share .25 at 1100. The pose never sees a
  // share of 1, as the node is removed first; changed is set before that, so the removal counts as
  // a change too.
  node.visible = false;
  node.on(stage::On::frame, [&node, moment, pose = std::move(pose)](stage::Event&) {
    const double share = (node.stage()->clock.now() - moment.start) / moment.length;
    if (share < 0) return;
    node.stage()->changed = true;
    if (share >= 1) return node.remove();
    node.visible = true;
    pose(share);
  });
}

Sprite& addSprite(stage::Node& floor, Album& album, Artwork artwork, P at) {
  Sprite& sprite = floor.add(std::make_shared<Sprite>(album), at.x, at.y);
  sprite.show(std::move(artwork));
  sprite.fetch();
  return sprite;
}

// Full until `from`, then falling evenly to 0: with .7, a share of .85 gives .15 / .3 = .5.
double fadeOut(double share, double from) { return std::min(1., (1 - share) / (1 - from)); }

// Its missiles leave one after the other and come down around the target.
class Volley : public stage::Node {
 public:
  Volley(Weapon weapon, P way, double size) : stones_(weapon == Weapon::stones), way_(way), size_(size) {}

  double share = 0;

  // The way may run left or up, hence the minimum with 0. The margin leaves room for the arc, the
  // scatter and the streaks.
  stage::Box own() const override {
    const double margin = 40 * size_ + arcHeight();
    return {std::min(0., way_.x) - margin, std::min(0., way_.y) - margin, std::abs(way_.x) + 2 * margin,
            std::abs(way_.y) + 2 * margin};
  }

  void paint(stage::Painter& painter, const stage::View& view) override {
    constexpr unsigned ink = 0x2A1814, pale = 0xFFF3D6, stone = 0x9C9482, flame = 0xF0913A;
    if (stones_) {
      // Later shapes cover earlier ones, so the larger dark disc remains as a rim around the
      // stone.
      painter.shape(strokes(-34, 0), flame, 5 * size_, view.faded(.6));
      painter.shape(discs(6.5), ink, 0, view);
      painter.shape(discs(5), stone, 0, view);
    } else {
      painter.shape(strokes(-40, 1), pale, 3.6 * size_, view.faded(.55));
      painter.shape(strokes(-19, 0), ink, 1.7 * size_, view);
      painter.shape(discs(1.9), ink, 0, view);
    }
  }

 private:
  double arcHeight() const { return length(way_) * (stones_ ? .4 : .22); }

  // The head of each missile that is in the air, and where it points.
  template <class Draw> void eachMissile(Draw draw) const {
    constexpr double scatter = 22, lag = .3;
    // The seed depends on the way alone, so each frame and each shape within it finds the same
    // missiles.
    art::Dice dice(art::seedAt(way_.x * 7 + way_.y));
    for (int i = 0; i < (stones_ ? 2 : 7); ++i) {
      const P from{dice.in(-scatter, scatter), dice.in(-scatter, scatter) / 2};
      const P miss{dice.in(-scatter, scatter), dice.in(-scatter, scatter) / 2};
      // Each missile starts up to .3 late and flies for .7 of the moment: one that is .15 late
      // leaves at share .15 and lands at .85.
      const double t = (share - dice.in(0, lag)) / (1 - lag), high = 4 * arcHeight();
      const P start = from * size_, flight = way_ + miss * size_ - start;
      // The arc is highest at t = .5, where 4 * t * (1 - t) is 1. The heading is the slope of that
      // path, so missiles tip over as they fall.
      if (t > 0 && t < 1) draw(start + flight * t - P{0, high * t * (1 - t)}, unit(flight - P{0, high * (1 - 2 * t)}));
    }
  }

  stage::Painter::Path strokes(double tail, double tip) const {
    return [=, this](cairo_t* pen) {
      eachMissile([&](P head, P heading) {
        const P from = head + heading * (tail * size_), to = head + heading * (tip * size_);
        cairo_move_to(pen, from.x, from.y);
        cairo_line_to(pen, to.x, to.y);
      });
    };
  }

  stage::Painter::Path discs(double radius) const {
    return [=, this](cairo_t* pen) {
      eachMissile([&](P head, P) {
        // Without a new sub-path, cairo would join each disc to the one before with a line.
        cairo_new_sub_path(pen);
        cairo_arc(pen, head.x, head.y, radius * size_, 0, 2 * M_PI);
      });
    };
  }

  bool stones_;
  P way_;
  double size_;
};

}  // namespace

void playOnce(stage::Node& floor, Album& album, Artwork clip, P foot, Moment moment) {
  if (clip.key.empty()) return;
  Sprite& sprite = addSprite(floor, album, std::move(clip), foot);
  animate(sprite, moment, [&sprite](double share) { sprite.hold(share); });
}

void letRise(stage::Node& floor, Album& album, Artwork words, P from, double height, Moment moment) {
  Sprite& sprite = addSprite(floor, album, std::move(words), from);
  // Rises fast and then slows: three quarters of the height are reached at half time.
  animate(sprite, moment, [&sprite, from, height](double share) {
    sprite.y = from.y - height * (1 - std::pow(1 - share, 2));
    sprite.alpha = fadeOut(share, .7);
  });
}

void letLeap(stage::Node& floor, Album& album, Artwork words, P at, Moment moment) {
  Sprite& sprite = addSprite(floor, album, std::move(words), at);
  animate(sprite, moment, [&sprite, at](double share) { sprite.y = at.y - 4 * std::sin(share * M_PI); });
}

void stamp(stage::Node& floor, Album& album, Artwork seal, P middle, Moment moment) {
  constexpr double descent = .1;
  seal.lettering = false;  // so that it can be scaled
  Sprite& sprite = addSprite(floor, album, std::move(seal), middle);
  // Comes down from 2.4 times its size within the first tenth. At share .05, above is .5, which
  // gives scale 1.35 and alpha .5.
  animate(sprite, moment, [&sprite](double share) {
    const double above = std::max(0., 1 - share / descent);
    sprite.scaleX = sprite.scaleY = 1 + 1.4 * above * above;
    sprite.alpha = std::min(1 - above, fadeOut(share, .8));
  });
}

void letFly(stage::Node& floor, Weapon weapon, P from, P to, double size, Moment moment) {
  // With other weapons nothing flies, and no node is added.
  if (weapon != Weapon::arrows && weapon != Weapon::stones) return;
  Volley& volley = floor.add(std::make_shared<Volley>(weapon, to - from, size), from.x, from.y);
  animate(volley, moment, [&volley](double share) { volley.share = share; });
}
