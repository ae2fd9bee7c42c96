/*
 * Plans one picture for each effect and two of digits, red from digits(true) and green from
 * digits(false). All start from the same key and differ by the path that addPainting adds.
 */
#include "art/effects/effects.hpp"
#include "builder/pictures/painting.hpp"
#include "builder/pictures/pictures.hpp"

namespace builder {

void planTactics(Step& step) {
  using namespace art::effects;
  const Key painters = paintersKey({"effects", "nature"});
  for (const Effect& effect : effects())
    addPainting(step, {{std::string("layouts/skill/") + effect.name}, painters, [&] { return paint(effect); }, .4});
  addPainting(step, {{"layouts/item/RedNumber"}, painters, [] { return digits(true); }});
  addPainting(step, {{"layouts/item/GreenNumber"}, painters, [] { return digits(false); }});
}

}  // namespace builder
