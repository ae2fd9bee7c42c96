#pragma once
// An arrow in his colour from each attacker to his target.
#include "screens/map/markers/army_markers.hpp"
#include "screens/map/markers/city_markers.hpp"

// An army or a place that takes part in a fight.
struct Fighter {
  Id id;
  bool isCity = false;
  friend bool operator==(Fighter, Fighter) = default;
};

struct Attack {
  Fighter army, target;
  double since = 0;  // on the stage's clock
};

// The middle of an army's figures, or of a place's picture; none for one that has no marker.
std::optional<art::P> middleOf(Fighter fighter, const ArmyMarkers& armies, const CityMarkers& cities);

class AttackArrows : public stage::Node {
 public:
  AttackArrows(const MapView& view, const ArmyMarkers& armies, const CityMarkers& cities)
      : view_(view), armies_(armies), cities_(cities) {}

  std::vector<Attack> attacks;

  stage::Box own() const override { return attacks.empty() ? stage::Box{} : view_.near(); }
  void paint(stage::Painter& painter, const stage::View& view) override;

 private:
  const MapView& view_;
  const ArmyMarkers& armies_;
  const CityMarkers& cities_;
};
