// From a word such as "bow" to bones. A new stance is a line of the table, and its name in crowd.cpp.
#include <algorithm>

#include "art/scenes/civilians.hpp"
#include "art/table.hpp"

namespace art::scenes {
namespace {

// Centimetres from the foot point: x forward, y towards the viewer, z up.
struct Stance {
  Legs legs;
  V hip;
  double lean, nod;  // degrees forward: of the back, and of the head against it
  V nearHand, farHand;
};

const Words<Stance> kStances = {{"stand", {Legs::stand, {0, 0, 93}, 1, 0, {25, 1, 112}, {26, -3, 114}}},
                                {"bow", {Legs::stand, {-9, 0, 92}, 36, -6, {54, 3, 115}, {55, -3, 116}}},
                                {"walk", {Legs::stride, {0, 0, 90}, 6, -3, {-8, 25, 88}, {30, -17, 104}}},
                                {"point", {Legs::stand, {0, 0, 93}, 4, -4, {18, 6, 108}, {60, -24, 146}}},
                                {"gaze", {Legs::stand, {0, 0, 93}, -7, -18, {18, 14, 108}, {38, -26, 178}}},
                                {"raise", {Legs::stand, {0, 0, 93}, -5, -10, {0, 52, 172}, {22, -48, 176}}},
                                {"kneel", {Legs::kneel, {-12, 0, 27}, 4, 0, {20, 4, 47}, {21, -4, 48}}},
                                {"weep", {Legs::kneel, {-14, 0, 27}, 26, 12, {31, 4, 72}, {26, -16, 30}}},
                                {"kowtow", {Legs::kneel, {-30, 0, 31}, 98, 4, {60, 11, 5}, {60, -11, 5}}},
                                {"sit", {Legs::sit, {-9, 0, 46}, 0, 0, {22, 19, 60}, {22, -19, 60}}},
                                {"work", {Legs::stride, {-10, 0, 86}, 34, -10, {50, 4, 88}, {30, -2, 104}}},
                                {"reap", {Legs::stride, {-18, 0, 80}, 66, -30, {54, 18, 52}, {50, -12, 48}}},
                                {"carry", {Legs::stride, {0, 0, 90}, 8, -4, {-6, 26, 88}, {36, -18, 144}}},
                                {"thrust", {Legs::lunge, {4, 0, 78}, 18, -12, {66, 10, 112}, {-22, -30, 104}}},
                                {"shoot", {Legs::lunge, {0, 0, 80}, 2, 0, {6, 12, 136}, {58, -8, 134}}},
                                {"run", {Legs::lunge, {6, 0, 82}, 24, -16, {-14, 26, 94}, {58, -14, 122}}}};

const std::string kOneHanded[] = {"staff", "lantern", "parasol", "banner", "fan",
                                  "hoe",   "hammer",  "sword",   "spear",  "halberd"};

// Hands go where the thing wants them, unless the stance has other work for them.
Stance withHandsFor(Stance stance, const Person& who) {
  if (who.pose != "stand" && who.pose != "walk" && who.pose != "sit") return stance;
  const double hip = stance.hip.z;
  const bool inOneHand = std::ranges::count(kOneHanded, who.hold) > 0;
  if (inOneHand) stance.nearHand = {44, 8, hip + 24};
  else if (!who.hold.empty()) {
    stance.nearHand = {stance.hip.x + 31, 6, hip + 24};
    stance.farHand = {stance.hip.x + 31, -6, hip + 24};
  } else if (who.narrow && who.pose == "stand") {  // no sleeves to fold them in
    stance.nearHand = {8, 24, hip - 8};
    stance.farHand = {10, -24, hip - 8};
  }
  return stance;
}

void setLegs(figures::ManBones& bones, Legs legs, int near) {
  const double step = legs == Legs::lunge ? 40 : legs == Legs::stride ? 22 : 4;
  for (int leg : {0, 1}) {
    const double side = leg ? 1 : -1;
    bones.hip[leg] = bones.pelvis.at({0, side * 9, -2});
    V ankle{legs == Legs::sit ? 34 : leg == near ? -step : step, side * 12, 9};
    bones.knee[leg] = joint(bones.hip[leg], ankle, 44, 43, {1, side * .2, .2});
    bones.ankle[leg] = ankle;
    bones.toe[leg] = ankle + V{14, side * 3, -5};
  }
}

void setArm(figures::ManBones& bones, int arm, V hand, V aim) {
  const double side = arm ? 1 : -1;
  bones.shoulder[arm] = bones.chest.at({0, side * 16.5, -3});
  bones.elbow[arm] = joint(bones.shoulder[arm], hand, 30, 28, {-.3, side * .9, -1});
  bones.hand[arm] = hand;
  bones.arm[arm] = figures::pointing(hand, aim, {-1, 0, .5});
}

}  // namespace

Posture postureOf(const Person& who, int audience) {
  Stance usual = kStances.at("stand");  // for a rider's pose without a horse
  lookUp(kStances, who.pose, usual);
  const Stance stance = withHandsFor(usual, who);
  Dice dice(who.seed);
  const double stoop = who.old && stance.lean < 10 ? 9 : 0;
  const double lean = stance.lean + stoop + dice.in(-2, 3);
  const double nod = stance.nod - stoop * .6 + (who.temper == "sad" ? 9 : 0) + dice.in(-3, 3);
  const double glance = dice.in(4, 20);  // on a stage one turns the head a little to the audience

  Posture posture{{}, stance.legs, audience > 0 ? 1 : 0};
  figures::ManBones& bones = posture.bones;
  bones.time = dice();
  bones.wind = stance.legs == Legs::lunge ? .4 : stance.legs == Legs::stride ? .12 : .02;
  bones.cry = who.temper == "fierce" ? .6 : 0;
  bones.pelvis = Frame{stance.hip}.turned(0, lean * (lean > 80 ? .6 : .3));
  const Frame waist = Frame{bones.pelvis.at({0, 0, 12})}.turned(0, lean * .8);
  bones.chest = Frame{waist.at({0, 0, 16})}.turned(0, lean).moved({0, 0, 18});

  // A head that is a little too large tells its temper; a child is told by a larger one still.
  const double large = who.child ? 1.5 : 1.16;
  const Frame head = Frame{}.turned(0, lean + nod).turned(audience * glance);
  bones.head = {bones.chest.at({2, 0, 7}) + head.way({2, 0, 13}) * large, head.x * large, head.y * large,
                head.z * large};

  setLegs(bones, stance.legs, posture.near);
  const auto seen = [&](V hand) { return V{hand.x, hand.y * audience, hand.z}; };
  const V aim = who.pose == "thrust" ? V{1, 0, .2} : who.hold == "sword" ? V{.6, 0, 1} : V{.05, 0, 1};
  setArm(bones, posture.near, seen(stance.nearHand), aim);
  setArm(bones, 1 - posture.near, seen(stance.farHand), {1, 0, 0});
  return posture;
}

}  // namespace art::scenes
