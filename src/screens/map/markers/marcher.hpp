#pragma once
// The marker of one army or fleet: its figures, its banner and its plate. It walks, strikes, is hit and falls.
#include "art/brush/path.hpp"
#include "screens/map/canvas/map_view.hpp"
#include "toolkit/pictures/artworks.hpp"

// All that a marker shows, so that it can finish its day when its army is no more.
struct Party {
  Id id;
  bool fleet = false;
  MapPoint point;
  std::optional<MapPoint> facing;
  Figure onLand, onWater;
  art::map::Faction banner;
  std::optional<art::map::Plate> plate;
  std::string name;
};

class Marcher : public stage::Node {
 public:
  // `formation` is one of the ways in which the bodies of a host stand.
  static constexpr int formationCount = 6;
  Marcher(MapView& view, const StoryInfo& story, const int& formation);

  // It is no child of the marker: all plates lie above all figures.
  const std::shared_ptr<Sprite>& plate() const { return plate_; }
  const Party& party() const { return party_; }
  const Figure& figure() const { return onWater_ ? party_.onWater : party_.onLand; }
  void show(Party party);
  // For the view's present scale.
  void dress();
  // It stands so far from its army's own point, to be seen in a crowd.
  void stepAside(art::P offset);
  art::P aside() const { return aside_; }
  // Where its figures stand now, and where they will when it has walked there.
  art::P stand() const { return art::P{x, y} + shift_; }
  art::P finalStand() const { return goal() + aside_; }
  // The end of its march.
  art::P goal() const { return way_.empty() ? art::P{x, y} : way_.back(); }

  // Times are in ms.
  void march(const std::vector<MapPoint>& way, double length);
  // Has the pictures of a deed painted before they are needed.
  void rehearse(Deed deed, std::optional<art::P> towards = {});
  // The blow lands after two thirds of the time. Those who fight hand to hand run at the target and back.
  void strike(art::P target, double length);
  void flinch();
  void fall(double length);
  void setPlate(art::map::Plate plate);

  bool covers(MapPoint point) const;
  // In map points: its figures; what it needs for itself, around the point on which it stands; all that it hides.
  stage::Box area() const;
  stage::Box room() const;
  std::vector<stage::Box> pieces() const;

 private:
  static constexpr int mostGroups = 3;
  struct Spell {
    double start = 0, length = 0;
    double share(double now) const { return length > 0 ? std::min(1., (now - start) / length) : 1; }
  };

  std::vector<art::P> standsOf(int groups) const;
  Artwork bodyFor(Deed deed, int heading) const;
  int headingTo(art::P point) const;
  void begin(Deed deed, double length);
  void prepare();
  void walk();
  void act();
  void place();

  MapView& view_;
  const StoryInfo& story_;
  const int& formation_;
  std::array<Sprite*, mostGroups> groups_;
  Sprite* banner_;
  std::shared_ptr<Sprite> plate_;
  std::vector<Sprite*> sprites_;  // all of these
  std::vector<std::shared_ptr<Sprite>> rehearsed_;
  Party party_;
  art::Path way_;
  art::P aside_, shift_;  // where it is to stand, and how far it has got
  art::P lunge_;
  Deed deed_ = Deed::stand;
  Spell spell_, flinch_;
  double lastFrame_ = 0;
  int heading_ = 45;
  bool onWater_ = false, near_ = false;
};
