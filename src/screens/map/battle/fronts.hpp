#pragma once
// Who fights whom, and who is winning: an arrow in his colour from each attacker to his target, and over each fight a
// bar with the men and the losses of both sides. Those of the tenth day stay while the player plans.
#include <array>
#include <span>

#include "screens/map/markers/army_markers.hpp"
#include "screens/map/markers/city_markers.hpp"

struct Combatant;

// What fights need below places and armies.
struct Battleground {
  explicit Battleground(MapView& view) : dust(view.addLayer()), arrows(view.addFloor()) {}
  MapLayer& dust;
  stage::Node& arrows;
};

class Fronts {
 public:
  // Adds the layer of the bars to the view.
  Fronts(MapView& view, const StoryInfo& story, Battleground ground, const ArmyMarkers& armies,
         const CityMarkers& cities);

  // A new turn, in which nobody has lost a man yet.
  void forgetLosses() { losses_ = {}; }
  // The blows of a day. Their arrows appear after that many ms; the bars wait for `refresh`, or they would give the
  // outcome away.
  void note(std::span<const MapEvent* const> blows, double delay);
  // Forgets those who are gone or at peace, and counts the men anew.
  void refresh();

  // In map points: what armies are to keep clear, around the places under attack; what all the bars hide.
  std::vector<stage::Box> besieged() const;
  const std::vector<stage::Box>& covered() const { return covered_; }
  // The middle of an army's figures, or of a place's picture; none for one that has no marker.
  std::optional<art::P> middleOf(Id id, bool isCity) const;

 private:
  struct Attack {
    Id army, target;
    bool isCity = false;
    unsigned colour = 0;
    double since = 0;
  };
  class Arrows;
  using Fight = std::vector<Combatant>;

  Combatant targetOf(const Attack& attack) const;
  std::vector<Fight> findFights() const;
  stage::Box groundOf(const Combatant& one) const;
  stage::Box placeBar(const Fight& fight) const;
  MapLayer::Item barOf(const Fight& fight) const;
  MapLayer::Item dustOf(const Fight& fight) const;

  MapView& view_;
  const StoryInfo& story_;
  const ArmyMarkers& armies_;
  const CityMarkers& cities_;
  MapLayer &dust_, &bars_;
  std::vector<Attack> attacks_;
  std::array<std::unordered_map<Id, double>, 2> losses_;  // of armies and of places
  std::vector<stage::Box> covered_;
};
