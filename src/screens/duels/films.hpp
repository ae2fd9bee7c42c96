#pragma once
// Moving pictures that workers paint, or read, at the size at which they are shown.
#include <atomic>
#include <map>

#include "art/brush/picture.hpp"
#include "stage/loader.hpp"
#include "stage/node.hpp"
#include "stage/surface.hpp"

struct Footage {
  std::string key;                      // the same key: the same picture
  std::function<art::Picture()> strip;  // all frames side by side; runs on a worker
  double size = 1;                      // units for a dot of the strip
  bool isRare = false;                  // made ahead, but not kept in memory before it is played
};

// Must hang on the stage, in the units of its films.
class Studio : public stage::Node {
 public:
  struct Reel {
    std::vector<stage::Surface> frames;  // not to be touched before it is ready
    std::atomic<bool> isReady = false;
    double scale = 1;  // pixels a unit
  };

  Studio();
  // Has these made ahead, in this order, and forgets all others.
  void prepare(std::vector<Footage> wanted);
  // After a change of the screen's size.
  void rescale();
  // None while it is being made.
  std::shared_ptr<const Reel> reelOf(const Footage& footage);

 private:
  std::shared_ptr<Reel> order(const Footage& footage);
  void rehearse(const Footage& footage);

  std::vector<Footage> wanted_;
  std::map<std::string, std::shared_ptr<Reel>> reels_;
  double scale_ = 0;
  int orders_ = 0;
  stage::Loader workers_;
};

// Stands on its origin. Time never waits for a picture: until one has come, the one before stays.
class Film : public stage::Node {
 public:
  enum Ending { loops, stays, leaves };

  explicit Film(Studio& studio);
  void play(Footage footage, double ms, Ending ending);
  // Lights up in one colour, for a moment.
  void flash(unsigned colour);

  stage::Box own() const override { return {-500, -800, 1000, 1100}; }
  void paint(stage::Painter& painter, const stage::View& view) override;

 private:
  double progress() const;

  Studio& studio_;
  Footage footage_;
  std::shared_ptr<const Studio::Reel> reel_;
  double start_ = 0, length_ = 1, flashEnd_ = 0;
  Ending ending_ = stays;
  unsigned flashColour_ = 0;
};
