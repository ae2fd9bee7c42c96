#pragma once
// The two fighters on the ground of a duel, in the measures of its painting. It shows what the rules have settled, each
// scene in a time of its own, and then calls back.
#include "art/figures/duellists.hpp"
#include "realm/affairs/duels/bout.hpp"
#include "screens/duels/films.hpp"
#include "stage/pieces.hpp"

// "连击", or the name of the skill.
std::string getDuelMoveName(const StoryInfo& story, DuelMove move);

class DuelField : public stage::Node {
 public:
  using Done = std::function<void()>;

  DuelField();
  void rescale() { studio_.rescale(); }
  // Empties the field, and has the figures of the likely next pair painted.
  void expect(Hero ours, Hero theirs);

  // They ride in, defy each other and close.
  void enter(const DuelBout& bout, bool weSpeakFirst, Done arrived);
  // Cuts the entrance short; at any other time nothing happens.
  void hurry();
  // The bout as the round has left it. `landed`: the moment of the blows; `ended`: after any fall or flight.
  void show(const DuelBout& bout, const DuelExchange& exchange, Done landed, Done ended);

 private:
  struct Post;
  struct Rider {
    const Post* post;
    Hero hero;
    Node* body = nullptr;
    Node* light = nullptr;
    Film* figure = nullptr;
  };

  void after(double ms, Done act);
  void soundBlow(const std::string& effect, double ms);
  void raiseFlags();
  Footage poseOf(const Rider& rider, const char* pose, bool turnsAway = false) const;
  void place(Rider& rider);
  void stand(Rider& rider);
  void ride(Rider& rider, art::Point goal, double ms, bool turnsAway = false);
  void slide(Rider& rider, double towardsFoe, double ms, Done done = {});
  void defy(const Rider& rider);
  void takeUpPosts();

  void callOut(const Rider& rider, const DuelDeed& deed);
  void invoke(Rider& rider, Id skill);
  void act(Rider& rider, Rider& other, const DuelDeed& deed);
  void suffer(Rider& rider, const DuelDeed& own, const DuelDeed& blow);
  void recover(Rider& rider, const Duellist& fighter);
  void playClip(const std::string& path, art::Point foot, double size, double ms);
  void letRise(const Rider& rider, const std::string& words, unsigned colour, double size, double height);

  std::shared_ptr<const art::figures::Duellists> figures_;
  Studio& studio_;
  stage::Node& flags_;  // of both armies, at the edges of the ground
  stage::Shape& dusk_;  // falls over the ground while a skill is used
  Node &riders_, &effects_;
  Node* script_;  // owns the timers of the scene that is playing
  Rider ours_, theirs_;
  Done arrived_;
};
