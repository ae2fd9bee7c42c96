#pragma once
// The realm at a glance: the land washed in its holders' colours, their names in brush. It is dragged and zoomed like
// the great map, and keeps a copy of what it shows, so the game may end before it does.
#include <unordered_map>

#include "stage/pieces.hpp"
#include "stage/surface.hpp"
#include "store/records.hpp"
#include "toolkit/realm_map/realm_picture.hpp"

class RealmView : public stage::Piece {
 public:
  RealmView(double w, double h);
  std::function<void(Id faction)> tapped;

  // Who holds what now. Without the scenario's realm map it stays blank.
  void show(const StoryInfo& story);
  // Lights a faction and glides to it; nobody: the whole realm. The first choice after show() is there at once.
  void choose(Id faction);
  // Draws a way, in place of the last, and glides to it.
  struct Way {
    std::vector<art::P> points;
    std::string from, to;  // written at its ends
  };
  void trace(Way way);

  void paint(stage::Painter& painter, const stage::View& view) override;

 private:
  struct Holder {
    std::string name;
    unsigned colour = 0;
    std::vector<std::string> cities;
  };
  using Dyes = std::unordered_map<std::string, art::RealmMap::Dye>;  // by city
  // A picture of a part of the map; the part is in map points, like all boxes here.
  struct Sheet {
    stage::Box part;
    int width = 0;
    std::shared_ptr<const Dyes> dyes;
    std::string key;
    std::shared_ptr<stage::Surface> surface;  // a worker fills it
    friend bool operator==(const Sheet&, const Sheet&) = default;
  };
  struct Sheets {
    Sheet shown, coming;
  };
  struct Name {
    Node* node;
    art::P point;
  };

  void listen();
  Id holderAt(art::P point) const;
  art::P pointAt(double pixelX, double pixelY) const;
  stage::Box framed(art::P centre, double across) const;
  stage::Box frameOf(Id faction) const;
  stage::Box frameOf(const Way& way) const;
  void goTo(const stage::Box& part);
  void look(const stage::Box& part);
  void glide();
  void writeNames(const stage::Box& part);
  std::vector<stage::Box> writeEndsOfWay(const stage::Box& part);
  void placeNames();
  void paintLand(stage::Painter& painter, const stage::View& view);
  void paintWay(stage::Painter& painter, const stage::View& view) const;
  void ask(stage::Painter& painter, Sheets& sheets, const stage::Box& part, int width) const;
  void stretch(stage::Painter& painter, const stage::View& view, cairo_surface_t* picture,
               const stage::Box& part) const;
  void dye();

  std::shared_ptr<const RealmPicture> picture_;
  std::unordered_map<Id, Holder> holders_;
  std::unordered_map<std::string, Id> holderOfCity_;
  std::shared_ptr<const Dyes> dyes_;
  Id chosen_;
  Way way_;
  bool placed_ = false;

  Sheets rough_, fine_;  // all of it, to show while it moves; what is seen, dot for dot, once it rests
  stage::Box seen_;
  std::optional<stage::Box> goal_;
  std::optional<art::P> grabbed_;
  double movedAt_ = 0;
  bool resting_ = true;
  Node& lettering_;
  std::vector<Name> names_;
};

// The view that fills a holder of a layout; made when it is first asked for.
RealmView& realmViewIn(stage::Holder& holder);
