#pragma once
// Pictures that workers make while the game goes on.
#include <memory>
#include <string>
#include <unordered_map>

#include "stage/loader.hpp"
#include "stage/surface.hpp"

namespace art {
class Picture;
}

// A finished picture. Its device offset is the point that it stands on.
using Print = stage::Surface;
// Hands a painter's picture over, to become a print.
cairo_surface_t* release(art::Picture picture);

class Album {
 public:
  // Pictures that nobody shows are let go once all together take more than `limit` bytes.
  explicit Album(size_t limit) : limit_(limit) {}
  // None yet: a worker draws it, and `arrive` tells of it. A draw that is no longer wanted may return nullptr.
  Print find(const std::string& key, const stage::Loader::Draw& draw);
  // Takes in what has been finished; true: there was something.
  bool arrive(bool wait);
  // Lets go now, to make room for what has been asked for.
  void tidy();

 private:
  size_t limit_, bytes_ = 0;
  std::unordered_map<std::string, Print> prints_;
  stage::Loader workers_;
};
