#include "screens/duels/duel_field.hpp"

#include "art/effects/effects.hpp"
#include "art/likeness/likeness.hpp"
#include "base/folders.hpp"
#include "realm/world/officer/dialogue.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/offices.hpp"
#include "screens/duels/parts.hpp"
#include "stage/utf8.hpp"
#include "toolkit/global/music.hpp"
#include "toolkit/officers/likeness.hpp"
#include "toolkit/officers/speech.hpp"
#include "toolkit/pictures/emblem.hpp"
#include "toolkit/pictures/looks.hpp"

using namespace stage;
using art::Point;

// Where one side comes from, halts to speak and fights.
struct DuelField::Post {
  Point start, challenge, fight;
  Point bubble;    // its upper corner that is nearest to him
  double forward;  // the sign of x towards the other
  int facing, facingAway;
  unsigned colour;

  static const Post ours, theirs;
};
const DuelField::Post DuelField::Post::ours{{2300, 790}, {1560, 830}, {1260, 862}, {1350, 330}, -1, 3, 1, 0xFFC23D};
const DuelField::Post DuelField::Post::theirs{{-250, 950}, {480, 925}, {790, 900}, {680, 500}, 1, 1, 3, 0xE0553A};

namespace {

using enum DuelAction;

constexpr double rideMs = 3000, speechMs = 1000, strideMs = 560, breathMs = 1300;
constexpr double invokeMs = 800, actMs = 950, impactMs = 480, fallMs = 1100, flightMs = 1000, lingerMs = 600;
constexpr double lunge = 70, recoil = 46;
constexpr double faintLight = .3, fullLight = 1;
constexpr double sparkSize = 1.1, skillSize = 1.7;
constexpr const char* spark = "layouts/skill/clash";

struct Manner {
  const char *name, *pose;
  std::optional<Sound> sound;
  std::vector<double> strikes;  // ms after it begins
};

const Manner& mannerOf(DuelAction action) {
  static const std::array<Manner, 6> manners{{{"攻击", "attack", Sound::attack, {impactMs}},
                                              {"连击", "double", Sound::doubleHit, {300, 700}},
                                              {"防御", "defend", Sound::defence, {}},
                                              {"蓄力", "gather", Sound::gatherPower, {}},
                                              {"特技", "skill", {}, {impactMs}},
                                              {"退出", "walk", {}, {}}}};
  return manners[std::size_t(action) - 1];
}

Footage clipOf(const std::string& path, double size) {
  const auto read = [path] {
    art::Picture strip;
    strip.surface = loadPicture(path);
    if (!strip.surface) return strip;
    strip.frames = std::max(1, strip.width() / strip.height());
    strip.foot = art::effects::kGround * (strip.height() / art::effects::kSide);
    return strip;
  };
  return {fmt::format("{} {}", path, size), read, size};
}

const ArmySkillRow& skillOf(Hero hero, Id id) { return hero.story().reference.army_skill[id]; }

}  // namespace

std::string getDuelMoveName(const StoryInfo& story, DuelMove move) {
  return move.action == skill && move.skill ? story.reference.army_skill[move.skill].Name : mannerOf(move.action).name;
}

DuelField::DuelField()
    : figures_(std::make_shared<art::figures::Duellists>(dataFolder() / "duellists")),
      studio_(make<Studio>()),
      flags_(make<Node>()),
      dusk_(make<Shape>(Shape::box, 2048, 1152, theme::veil, .55)),
      riders_(make<Node>()),
      effects_(make<Node>()),
      script_(&make<Node>()),
      ours_{&Post::ours, {}},
      theirs_{&Post::theirs, {}} {
  mouseEnabled = mouseChildren = false;
  dusk_.alpha = 0;
}

// ---- the figures

void DuelField::expect(Hero ours, Hero theirs) {
  riders_.removeAll();
  effects_.removeAll();
  ours_ = {&Post::ours, ours};
  theirs_ = {&Post::theirs, theirs};
  raiseFlags();
  std::vector<Footage> wanted;
  for (const char* pose : {"walk", "stand", "attack", "double", "defend", "gather", "skill", "fall"})
    for (const Rider* rider : {&ours_, &theirs_}) wanted.push_back(poseOf(*rider, pose));
  wanted.push_back(clipOf(spark, sparkSize));
  for (const Rider* rider : {&theirs_, &ours_}) wanted.push_back(poseOf(*rider, "walk", true));
  studio_.prepare(std::move(wanted));
}

void DuelField::raiseFlags() {
  constexpr double size = 3.4, ground = 752, apart = 96;
  constexpr std::array unevenness{0., 9., -4., 6.};
  flags_.removeAll();
  const Influence own = ours_.hero.influence(), foe = theirs_.hero.influence();
  if (own == foe) return;  // a contest among friends
  for (std::size_t i = 0; i < unevenness.size(); ++i) {
    const double inwards = 130 + double(i) * apart, top = ground + unevenness[i] - flagSize.y * size;
    flags_.add(Emblem::flag(flagOf(foe), size), inwards, top);
    flags_.add(Emblem::flag(flagOf(own), size), 2048 - inwards - flagSize.x * size, top);
  }
}

Footage DuelField::poseOf(const Rider& rider, const char* pose, bool turnsAway) const {
  const std::string figure = rider.hero->SoloID.text(), sitter = sitterOf(rider.hero);
  const int facing = turnsAway ? rider.post->facingAway : rider.post->facing;
  const auto rides = [this](const Rider& one) { return figures_->figureOf(one.hero->SoloID.text()).rides; };
  const bool isBesideHorse = !rides(rider) && (rides(ours_) || rides(theirs_));
  const double size = isBesideHorse ? 1 / art::figures::kNearerToWalkers : 1;
  return {fmt::format("{} {} {} {} {}", figure, sitter, pose, facing, size),
          [figures = figures_, figure, sitter, pose, facing] {
            return figures->strip(art::likeness::fighterFrom(sitter, figures->figureOf(figure)), pose, facing);
          },
          size, turnsAway || pose == std::string_view("fall")};
}

void DuelField::after(double ms, Done act) { stage()->clock.after(*script_, ms, std::move(act)); }

void DuelField::soundBlow(const std::string& effect, double ms) {
  after(std::max(0., ms - timeToBlow(effect)), [effect] { setGameVoice2URL(effect); });
}

void DuelField::place(Rider& rider) {
  rider.body = &riders_.add(std::make_shared<Node>(), rider.post->start.x, rider.post->start.y);
  rider.light = &rider.body->make<Node>();
  for (double width = 160; width <= 440; width += 40)  // brightest in the middle
    rider.light->add(std::make_shared<Shape>(Shape::oval, width, width / 4, rider.post->colour, .16), -width / 2,
                     -width / 8);
  rider.light->alpha = faintLight;
  rider.figure = &rider.body->make<Film>(studio_);
}

void DuelField::stand(Rider& rider) { rider.figure->play(poseOf(rider, "stand"), breathMs, Film::loops); }

void DuelField::ride(Rider& rider, Point goal, double ms, bool turnsAway) {
  rider.figure->play(poseOf(rider, "walk", turnsAway), strideMs, Film::loops);
  stage()->clock.tween(*rider.body, &Node::x, goal.x, ms / 1000, Ease::linear);
  stage()->clock.tween(*rider.body, &Node::y, goal.y, ms / 1000, Ease::linear);
}

void DuelField::slide(Rider& rider, double towardsFoe, double ms, Done done) {
  const double goal = rider.post->fight.x + rider.post->forward * towardsFoe;
  stage()->clock.tween(*rider.body, &Node::x, goal, ms / 1000, Ease::smooth, std::move(done));
}

// ---- the entrance

void DuelField::enter(const DuelBout& bout, bool weSpeakFirst, Done arrived) {
  expect(bout.ours.hero, bout.theirs.hero);
  arrived_ = std::move(arrived);
  for (Rider* rider : {&ours_, &theirs_}) {
    place(*rider);
    if ((rider == &ours_ ? bout.ours : bout.theirs).power_mode) rider->light->alpha = fullLight;
    ride(*rider, rider->post->challenge, rideMs);
    after(rideMs, [this, rider] { stand(*rider); });
    after(rideMs + ((rider == &ours_) == weSpeakFirst ? 0 : speechMs), [this, rider] { defy(*rider); });
    after(rideMs + 2 * speechMs, [this, rider] { ride(*rider, rider->post->fight, rideMs); });
  }
  // The words outlast the halt, or nobody could read the second speech.
  after(rideMs + 4 * speechMs, [this] { effects_.removeAll(); });
  after(2 * rideMs + 2 * speechMs, [this] { takeUpPosts(); });
}

void DuelField::defy(const Rider& rider) {
  constexpr double margin = 26, letter = 34, widest = 14;
  const std::string name = rider.hero.FullName();
  const std::string line =
      getHeroDialog(rider.hero, situation::challengesToDuel,
                    &rider == &ours_ ? name + "：不知天高地厚！看我三招把你拿下！"
                                     : name + "：吾乃" + FullName2Offical(rider.hero) + "，看我开山斧劈你两半！");
  const double width = std::min(widest, double(utf8::length(line)) + .5) * letter + 2 * margin;
  const Point corner = rider.post->bubble - Point{rider.post->forward > 0 ? 0 : width, 0};
  const Put on(effects_.add(std::make_shared<Node>(), corner.x, corner.y));
  Skin& ground = on.skin({0, 0, width, 0}, "silk");
  auto& words = on.text({margin, margin, width - 2 * margin, 0}, line, {"prose", 0, theme::ink, letter});
  words.h = words.textHeight() + margin;
  ground.h = words.h + margin;
  putSeal(on, rider.post->forward > 0 ? -16 : width + 16, 0, 56, &rider == &ours_ ? "我" : "敌");
}

void DuelField::hurry() {
  if (arrived_) takeUpPosts();
}

void DuelField::takeUpPosts() {
  script_->remove();
  script_ = &make<Node>();
  effects_.removeAll();
  for (Rider* rider : {&ours_, &theirs_}) {
    stage()->clock.tween(*rider->body, &Node::y, rider->post->fight.y, .2, Ease::smooth);
    slide(*rider, 0, 200);
    stand(*rider);
  }
  std::exchange(arrived_, {})();
}

// ---- a round

void DuelField::show(const DuelBout& bout, const DuelExchange& exchange, Done landed, Done ended) {
  const bool hasSkill = exchange.ours.move.action == skill || exchange.theirs.move.action == skill;
  const double start = hasSkill ? invokeMs : 0;
  const auto perform = [&](Rider* rider, Rider* other, const Duellist& fighter, const DuelDeed& own,
                           const DuelDeed& blow) {
    callOut(*rider, own);
    if (own.move.action == skill) invoke(*rider, own.move.skill);
    after(start, [=, this] { act(*rider, *other, own); });
    after(start + impactMs, [=, this] { suffer(*rider, own, blow); });
    after(start + actMs, [=, this] { recover(*rider, fighter); });
  };
  perform(&ours_, &theirs_, bout.ours, exchange.ours, exchange.theirs);
  perform(&theirs_, &ours_, bout.theirs, exchange.theirs, exchange.ours);
  if (hasSkill) {
    stage()->clock.tween(dusk_, &Node::alpha, 1, .25, Ease::smooth);
    after(start + actMs, [this] { stage()->clock.tween(dusk_, &Node::alpha, 0, .35, Ease::smooth); });
  }
  after(start + impactMs, std::move(landed));
  after(start + actMs + (bout.isOver() ? fallMs + lingerMs : 20), std::move(ended));
}

void DuelField::callOut(const Rider& rider, const DuelDeed& deed) {
  const bool isSkill = deed.move.action == skill;
  const std::string name = getDuelMoveName(rider.hero.story(), deed.move);
  const double size = isSkill ? 120 : 52, height = size * (double(utf8::length(name)) + (isSkill ? .7 : 1.3)),
               width = size * 1.7;
  const double middle = rider.post->fight.x - rider.post->forward * (isSkill ? 380 : 290);
  Node& slip = effects_.add(std::make_shared<Node>(), middle, isSkill ? 290 : 400);
  const Put on(slip);
  const Box at{-width / 2, 0, width, height};
  on.skin(at, isSkill ? "seal" : "slip");
  static_cast<BrushText&>(on.text(at, name, {.font = isSkill ? "brush.seal" : "brush.ink", .size = size})).upright =
      true;
  slip.x -= rider.post->forward * 80;
  stage()->clock.tween(slip, &Node::x, middle, .18, Ease::smooth);
  stage()->clock.after(slip, actMs + (isSkill ? invokeMs : 0), [&slip] {
    slip.stage()->clock.tween(slip, &Node::alpha, 0, .2, Ease::linear, [&slip] { slip.remove(); });
  });
}

void DuelField::invoke(Rider& rider, Id id) {
  const ArmySkillRow& row = skillOf(rider.hero, id);
  setGameVoice(Sound::skill);
  rider.figure->play(poseOf(rider, "gather"), invokeMs, Film::stays);
  playClip(row.AttackMovie, rider.post->fight, skillSize, invokeMs);
  if (!row.TargetMovie.empty()) studio_.reelOf(clipOf(row.TargetMovie, skillSize));
}

void DuelField::act(Rider& rider, Rider& other, const DuelDeed& deed) {
  const Manner& manner = mannerOf(deed.move.action);
  if (manner.sound) soundBlow(takeOf(*manner.sound), manner.strikes.empty() ? impactMs : manner.strikes.back());
  if (deed.move.action == quit) return ride(rider, rider.post->fight - Point{rider.post->forward * 90, 0}, actMs, true);
  if (deed.move.action == skill) {
    const ArmySkillRow& row = skillOf(rider.hero, deed.move.skill);
    soundBlow(row.SkillVoice, impactMs);
    playClip(row.TargetMovie, (row.To > 0 ? rider : other).post->fight, skillSize, actMs + 200);
    if (row.To > 0) return stand(rider);
  }
  rider.figure->play(poseOf(rider, manner.pose), actMs, Film::stays);
  if (manner.strikes.empty()) return;
  slide(rider, lunge, manner.strikes.front() - 40);
  // A blow that is turned aside strikes sparks between the two; one that goes home, on the man.
  const Point where = other.post->fight + Point{other.post->forward * (deed.damage > 0 ? 70 : 170), -150};
  for (double strike : manner.strikes)
    after(strike - 60, [this, &other, where, isHit = deed.damage > 0] {
      playClip(spark, where, sparkSize, 400);
      if (isHit) other.figure->flash(0xFF3018);
    });
}

void DuelField::suffer(Rider& rider, const DuelDeed& own, const DuelDeed& blow) {
  constexpr unsigned red = 0xFF4A36, green = 0x62E07C;
  constexpr double heavyBlow = 400;
  const double weight = std::min(1., blow.damage / heavyBlow);
  if (blow.damage > 0) letRise(rider, "-" + numberText(blow.damage), red, 64 + 44 * weight, 470);
  else if (blow.values.attack > 0) letRise(rider, "格挡", theme::pale, 60, 470);
  if (own.healing > 0) letRise(rider, "+" + numberText(own.healing), green, 60, 640);
  if (own.heartening > 0) letRise(rider, "士气 +" + numberText(own.heartening), theme::gold, 52, 570);
  if (blow.damage > 0 && own.move.action != quit) slide(rider, -recoil * (.3 + 1.7 * weight), 220);
}

void DuelField::recover(Rider& rider, const Duellist& fighter) {
  const double light = !fighter.stands() ? 0 : fighter.power_mode ? fullLight : faintLight;
  stage()->clock.tween(*rider.light, &Node::alpha, light, .3, Ease::linear);
  if (fighter.hasFallen()) {
    setGameVoice(isMale(rider.hero) ? Sound::manFalls : Sound::womanFalls);
    rider.figure->play(poseOf(rider, "fall"), fallMs, Film::stays);
    slide(rider, 0, fallMs);
    // The nearer one falls towards the viewer, and would lie under the buttons.
    if (&rider == &theirs_)
      stage()->clock.tween(*rider.body, &Node::y, rider.post->fight.y - 80, fallMs / 1000, Ease::smooth);
  } else if (!fighter.stands()) {
    ride(rider, rider.post->start, flightMs + lingerMs, true);
  } else {
    stand(rider);
    slide(rider, 0, 300);
  }
}

void DuelField::playClip(const std::string& path, Point foot, double size, double ms) {
  if (!path.empty())
    effects_.add(std::make_shared<Film>(studio_), foot.x, foot.y).play(clipOf(path, size), ms, Film::leaves);
}

void DuelField::letRise(const Rider& rider, const std::string& words, unsigned colour, double size, double height) {
  constexpr double width = 520, rise = 90, seconds = 1;
  Node& figure = effects_.add(std::make_shared<Node>(), rider.post->fight.x - rider.post->forward * 50 - width / 2,
                              rider.post->fight.y - height);
  const auto write = [&](Point at, unsigned ink) {
    Put(figure).text({at.x, at.y, width, size * 1.5}, words, {"great", 'c', ink, size});
  };
  // An outline: a soft shadow of this size takes longer than a frame.
  for (Point offset : {Point{-3, -3}, Point{3, -3}, Point{-3, 4}, Point{4, 4}}) write(offset, theme::ink);
  write({}, colour);
  Clock& clock = stage()->clock;
  clock.tween(figure, &Node::y, figure.y - rise, seconds, Ease::smooth, [&figure, &clock] {
    clock.tween(figure, &Node::alpha, 0, .3, Ease::linear, [&figure] { figure.remove(); });
  });
}
