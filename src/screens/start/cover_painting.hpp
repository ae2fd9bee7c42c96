#pragma once
// The painting behind the front cover, in layers: mist and water drift, cranes cross the sky.
#include "stage/pieces.hpp"

class CoverPainting : public stage::Node {
 public:
  static constexpr double paintedWidth = 2048, paintedHeight = 1536;
  CoverPainting();
  void whenLoaded(std::function<void()> done);  // all its layers
  void drift(double seconds);                   // as it stands that long after its beginning

 private:
  std::vector<stage::Picture*> layers_;
};
