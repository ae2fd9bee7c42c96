#pragma once
// The fighting of a day, played on the map after the rules have settled it. Nothing here can change its outcome.
#include "art/brush/chance.hpp"
#include "screens/map/battle/fronts.hpp"
#include "screens/map/battle/spectacles.hpp"

struct Cue;
struct Impact;

class BattleShow {
 public:
  // Adds its layers to the view.
  BattleShow(MapView& view, const StoryInfo& story, Battleground ground, ArmyMarkers& armies, CityMarkers& cities);

  Fronts& fronts() { return fronts_; }
  // Plays those of the blows that can be seen, after `delay` ms and `pace` times as fast as usual. Gives the ms from now
  // until it is over; 0 when there is nothing to see.
  double play(std::span<const MapEvent* const> blows, double delay, double pace);

 private:
  bool sees(const MapEvent& blow) const;
  Moment during(double start, double length) const;
  Moment lingering(double start, double length) const;
  void at(double time, std::function<void()> act);
  enum class Rank { common, great };  // what is common keeps its distance from other sounds
  void sound(double blow, const std::string& effect, Rank rank = Rank::common);
  art::P footOf(Id id, bool isCity, MapPoint otherwise) const;
  double sizeOnMap() const;

  void stageBlow(const Cue& cue);
  void stageTactic(const Cue& cue, art::P from);
  void stageImpact(const Cue& cue, size_t index, Weapon weapon);
  void stageLosses(const std::vector<Cue>& cues);
  void stageArmyHit(const Impact& impact, double men, double time);
  void stageCityHit(const Impact& impact, double men, double time);
  void stageConquest(const Impact& impact, art::P foot, double time);

  MapView& view_;
  const StoryInfo& story_;
  ArmyMarkers& armies_;
  CityMarkers& cities_;
  stage::Node& effects_;
  Fronts fronts_;
  stage::Node& words_;
  art::Dice dice_{1};
  double origin_ = 0, pace_ = 1;  // of the day that is being staged
  double quietUntil_ = 0;
};
