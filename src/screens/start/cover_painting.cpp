#include "screens/start/cover_painting.hpp"

#include <cmath>
#include <numbers>

using namespace stage;

namespace {

struct Layer {
  const char* name;
  double sway = 0;    // units to either side; the layer is that much wider
  double period = 1;  // seconds
  bool flies = false;
};
constexpr Layer layers[] = {{"sky"},
                            {"far"},
                            {"mist-far", 150, 70},
                            {"middle"},
                            {"army"},
                            {"water", 24, 17},
                            {"mist-near", 190, -55},
                            {"near"},
                            {"birds", 0, 46, true}};

constexpr double flightLength = 760, flightRise = 70;

}  // namespace

CoverPainting::CoverPainting() {
  mouseEnabled = mouseChildren = false;
  for (const Layer& layer : layers)
    layers_.push_back(
        &make<Picture>(std::string("images/cover/") + layer.name, paintedWidth + 2 * layer.sway, paintedHeight));
  drift(0);
}

void CoverPainting::whenLoaded(std::function<void()> done) {
  auto awaited = std::make_shared<size_t>(layers_.size());
  for (Picture* layer : layers_)
    layer->whenLoaded([awaited, done] {
      if (!--*awaited) done();
    });
}

void CoverPainting::drift(double seconds) {
  for (size_t i = 0; i < layers_.size(); ++i) {
    const Layer& layer = layers[i];
    Picture& picture = *layers_[i];
    const double turns = seconds / layer.period;
    picture.x = std::round(layer.sway * (std::sin(2 * std::numbers::pi * turns) - 1));
    if (layer.flies) {
      const double along = turns - std::round(turns);  // 0 where they were painted
      picture.x = std::round(along * flightLength);
      picture.y = -along * flightRise;
      picture.alpha = std::min(1., (.5 - std::abs(along)) * 8);
    }
  }
}
