#pragma once
// Who fights whom, and who is winning: dust under each fight, the attackers' arrows, and a bar with the men and the
// losses of both sides. The fights of the tenth day stay on the map while the player plans.
#include <span>

#include "screens/map/battle/attack_arrows.hpp"

// What fights need below places and armies.
struct Battleground {
  explicit Battleground(MapView& view) : dust(view.addFloor()), arrows(view.addFloor()) {}
  stage::Node &dust, &arrows;
};

class Fronts {
 public:
  // Adds the layer of the bars to the view.
  Fronts(MapView& view, const StoryInfo& story, Battleground ground, const ArmyMarkers& armies,
         const CityMarkers& cities);

  // A new turn, in which nobody has lost a man yet.
  void forgetLosses() {
    losses_.clear();
    countsLosses_ = true;
  }
  // The fights of a day, as they stand before its first blow. New arrows appear after that many ms.
  void begin(std::span<const MapEvent* const> blows, double delay);
  // A blow has been seen to land.
  void setMen(Fighter fighter, double men);
  // A place has been seen to fall.
  void giveUp(Id city);
  // Forgets those who are gone or at peace, and counts the men as the story has them.
  void refresh();
  // Puts dust and bars where the markers are going to stand.
  void layOut();

  // In map points: the ground around places under attack, which armies are to keep clear; what the bars hide.
  std::vector<stage::Box> besieged() const;
  const std::vector<stage::Box>& covered() const { return covered_; }

 private:
  struct Member {
    Fighter who;
    art::map::Faction flag;
    bool defends = false;           // he is on the side of the fight's first member
    double men = 0, menAtDusk = 0;  // as shown; when all blows of the day have landed
  };
  using Fight = std::vector<Member>;  // a place comes first

  Member enlist(Fighter fighter) const;
  Member* find(Fighter fighter);
  void recallAttacks();
  void pointArrows(std::span<const MapEvent* const> blows, double delay);
  void countLosses(std::span<const MapEvent* const> blows);
  void findFights();
  void bequeathLosses(const Fight& fight);
  stage::Box groundOf(Fighter fighter) const;
  stage::Box barOver(const stage::Box& area) const;
  stage::Box placeBar(const Fight& fight, const std::vector<stage::Box>& taken) const;
  Artwork barOf(Fighter first) const;
  void raiseDust();

  MapView& view_;
  const StoryInfo& story_;
  const ArmyMarkers& armies_;
  const CityMarkers& cities_;
  stage::Node& dustFloor_;
  AttackArrows& arrows_;
  MapLayer& bars_;
  std::vector<Fight> fights_;
  bool isNew_ = true, countsLosses_ = false;              // a loaded game knows no blows and losses of its last turn
  std::unordered_map<Id, double> losses_;                 // of this turn, up to this day's dusk
  std::unordered_map<Id, std::shared_ptr<Sprite>> dust_;  // by the fight's first member
  std::vector<stage::Box> covered_;
};
