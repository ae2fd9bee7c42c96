/*
 * Describes the things drawn on the map as Artworks: a key, a function that paints a frame, the
 * box covered around the foot, and the scale. Painting waits until `draw` is called, which may be
 * long after the builder has returned, so what it uses must be copied or live on. The key has to
 * name whatever changes the picture, or two different pictures would pass for one.
 */
#include "toolkit/pictures/artworks.hpp"

#include "art/battle/fights.hpp"
#include "art/map/ships.hpp"
#include "art/map/signals.hpp"
#include "art/map/troops.hpp"

namespace {

using art::Brush;
using art::P;

stage::Box times(const stage::Box& box, double size) {
  return {box.x * size, box.y * size, box.w * size, box.h * size};
}

// A recording surface without extents has no edge, so nothing is cut off before it is measured.
// The foot is the origin, so what lies left of it or above it has negative coordinates.
stage::Box inkOf(const art::map::Place& place) {
  stage::Box box;
  cairo_surface_t* tape = cairo_recording_surface_create(CAIRO_CONTENT_COLOR_ALPHA, nullptr);
  cairo_t* pen = cairo_create(tape);
  Brush brush(pen);
  brush.shadows = false;
  art::map::Mapmaker maker(brush);
  place.draw(maker);
  cairo_destroy(pen);
  cairo_recording_surface_ink_extents(tape, &box.x, &box.y, &box.w, &box.h);
  cairo_surface_destroy(tape);
  return box;
}

// How far the pictures of places reach from their feet, without their shadows: found once, by drawing them on no sheet.
const std::map<std::string_view, stage::Box>& reaches() {
  // Filled at the first call and only read afterwards. The keys are views of the places' own
  // names, which must therefore outlive the table.
  static const auto all = [] {
    std::map<std::string_view, stage::Box> found;
    for (const art::map::Place& place : art::map::places()) found[place.name] = inkOf(place);
    return found;
  }();
  return all;
}

Artwork lettering(const std::string& key, P size, double letters, double scale, std::function<void(Brush&)> write) {
  return letteringArtwork(key, {0, 0, size.x, size.y}, letters, scale, std::move(write));
}

// The fall is asked first because a place can fall too; for any other deed a place is a single
// still picture.
int countFrames(const Figure& figure, Deed deed) {
  if (deed == Deed::fall) return 8;
  if (deed == Deed::stand || figure.kind == Figure::place) return 1;
  return deed == Deed::march ? 4 : 6;
}

art::map::Pose poseOf(const Figure& figure, Deed deed, int frame) {
  // One entry for each of the six frames of a strike: raise the count in countFrames and this must
  // grow with it.
  constexpr double swing[] = {.25, .45, .6, .85, 1, .6};
  // Starts at 0 and stays below 1: frame 3 of 4 gives .75.
  const double share = 1. * frame / countFrames(figure, deed);
  if (deed == Deed::strike)
    return {.stride = weaponOf(figure) == Weapon::blade ? 2. : 0., .strike = swing[frame], .beat = share};
  // Frame 0 starts at .15, and frames 6 and 7 of the 8 both lie at 1. What is wrecked stays
  // upright here, since drawFigure lets it sink or collapse as a whole.
  if (deed == Deed::fall) return {.fall = isWrecked(figure) ? 0 : std::min(1., .15 + share * 1.2)};
  return {.stride = deed == Deed::march ? 1. : 0., .beat = share};
}

void drawFigure(Brush& brush, const Figure& figure, art::Colour colour, int heading, Deed deed, int frame) {
  const std::string name(figure.name);
  const art::map::Pose pose = poseOf(figure, deed, frame);
  // A function, so that the drawings of sinking and collapse can paint the whole figure within
  // their own work.
  const auto whole = [&] {
    art::map::Mapmaker maker(brush);
    if (figure.kind == Figure::ship) art::map::drawShip(brush, {0, 0}, name, colour, heading, 1, pose.beat);
    else if (figure.kind == Figure::place) art::map::place(name).draw(maker);
    else drawTroop(brush, {0, 0}, art::map::troop(name), colour, heading, pose);
  };
  // Counts from the end of the frame, unlike the share in poseOf: 1/8 at first and 1 at the last,
  // so the wreck is complete.
  const double share = (frame + 1.) / countFrames(figure, deed);
  if (deed != Deed::fall || !isWrecked(figure)) whole();
  else if (figure.kind == Figure::ship) art::battle::drawSinking(brush, share, whole);
  else art::battle::drawCollapse(brush, share, whole);
}

}  // namespace

// Things change size more slowly than the map: at a scale of .25 they keep about .38 of their
// size, at 4 they grow to about 3.5. Both branches give 1 at 1, so nothing jumps there.
double sizeOfThings(double scale) { return scale < 1 ? std::pow(scale, .7) : std::pow(scale, .9); }

// Fills the table ahead of time, so that the first placeBox need not wait for it.
void measurePlaces() { reaches(); }

// Throws for a place that is not among art::map::places().
stage::Box placeBox(const art::map::Place& place, double size) { return times(reaches().at(place.name), size); }

Artwork placeArtwork(const art::map::Place& place, double size, double scale, art::map::Season season) {
  // Holds the place by reference, so it must outlive the artwork.
  const auto draw = [&place, size, season](int) {
    return release(art::map::paint(size, [&](Brush& brush) {
      art::map::Mapmaker maker(brush, season);
      place.draw(maker);
    }));
  };
  // The scale is left out of the key because the painting depends on the size alone.
  return {.key = fmt::format("place {} {}@{}", place.name, int(season), size),
          .draw = draw,
          .box = placeBox(place, size),
          .scale = scale};
}

Artwork figureArtwork(const Figure& figure, const art::map::Faction& owner, int heading, Deed deed, double scale) {
  constexpr double largerThanLife = 1.3;
  const double size = sizeOfThings(scale) * largerThanLife;
  const art::map::Place* place = figure.kind == Figure::place ? &art::map::place(std::string(figure.name)) : nullptr;
  // Unless it falls, a place looks the same for any owner, so owners share one picture and the
  // owner is not in the key.
  if (place && deed != Deed::fall) return placeArtwork(*place, size, scale);
  // Copies only the colour of the owner, who need not live until the painting.
  const auto draw = [=, colour = owner.colour](int frame) {
    return release(
        art::map::paint(size, [&](Brush& brush) { drawFigure(brush, figure, colour, heading, deed, frame); }));
  };
  return {.key = fmt::format("figure {} {} {} {} {}@{}", int(figure.kind), figure.name, keyOf(owner), heading,
                             int(deed), size),
          .draw = draw,
          .box = place ? placeBox(*place, size) : times({-28, -36, 56, 48}, size),
          .scale = scale,
          .frames = countFrames(figure, deed)};
}

Artwork sightArtwork(const art::map::Sight& sight, const std::string& caption, double scale, art::map::Season season) {
  const auto draw = [=](int) {
    return release(art::map::paint(scale, [&](Brush& brush) {
      art::map::Mapmaker maker(brush, season);
      drawSight(maker, sight);
      // In map units, which the painting multiplies by the scale, so the caption grows with the
      // power .3 of it: 14 at a scale of 1, about 21 at 4.
      const double size = 14 / std::pow(scale, .7);
      if (!caption.empty())
        brush.outlined(caption, {0, 10 + size / 2}, size, art::kPine, thin(art::kSilk, .8), size / 8);
    }));
  };
  // A square around the origin that holds both ends: with ends 40 and 110 away, the reach is 140
  // and the box 280 wide before scaling.
  const double reach = std::max({length(sight.from), length(sight.to), 90.}) + 30;
  return {.key = fmt::format("sight {} {} {} {} {} {} {} {}@{}", sight.name, sight.level, sight.from.x, sight.from.y,
                             sight.to.x, sight.to.y, caption, int(season), scale),
          .draw = draw,
          .box = times({-reach, -reach, 2 * reach, 2 * reach}, scale),
          .scale = scale};
}

// The name must be one of art::map::signals, as its entry is read straight away.
Artwork signalArtwork(std::string_view name, double size, double scale) {
  const auto signal = std::ranges::find(art::map::signals, name, &art::map::Signal::name);
  const auto draw = [signal, size](int frame) {
    // Each frame shows the middle of its span: of four, the first is at .125 and the last at .875.
    return release(art::map::paint(size, [&](Brush& brush) { signal->draw(brush, (frame + .5) / signal->frames); }));
  };
  return {.key = fmt::format("signal {}@{}", name, size),
          .draw = draw,
          .box = times({-50, -70, 100, 100}, size),
          .scale = scale,
          .frames = signal->frames};
}

Artwork letteringArtwork(const std::string& key, const stage::Box& box, double letters, double scale,
                         std::function<void(Brush&)> write) {
  const auto draw = [=](int) {
    constexpr double rim = 14;  // for shadows, pole tops and what flutters
    // The rim is not part of the artwork's box, only of the sheet. With 2 for letters and a box
    // from -10 that is 50 wide, the margin is 28, the foot lies at 48 and the sheet is 156 wide.
    const double margin = std::round(rim * letters);
    const P foot{margin - std::round(box.x * letters), margin - std::round(box.y * letters)};
    art::Picture sheet(int(box.w * letters + 2 * margin), int(box.h * letters + 2 * margin), foot);
    {
      // The pen lives only in this block, so it is done with the sheet before that is cropped.
      art::Pen pen(sheet);
      // Moves before it scales, because the foot is already in pixels of the sheet.
      cairo_translate(pen, foot.x, foot.y);
      cairo_scale(pen, letters, letters);
      Brush brush(pen);
      write(brush);
    }
    return release(art::cropped(sheet));
  };
  return {.key = fmt::format("{}@{}", key, letters),
          .draw = draw,
          .box = times(box, letters),
          .scale = scale,
          .lettering = true};
}

Artwork plateArtwork(const art::map::Plate& plate, double letters, double scale) {
  // The plate is captured as a copy, since the caller's may be gone when it is painted; the flag
  // and the banner copy their owner likewise.
  return lettering("plate " + keyOf(plate), plateSize(plate), letters, scale, [plate](Brush& brush) {
    drawPlate(brush, {0, 0}, plate);
  });
}

Artwork flagArtwork(const art::map::Faction& owner, double letters, double scale) {
  return lettering("flag " + keyOf(owner), flagSize, letters, scale, [owner](Brush& brush) {
    drawFlag(brush, {2, 46}, owner, 44);
  });
}

Artwork bannerArtwork(const art::map::Faction& owner, double letters, double scale) {
  return lettering("banner " + keyOf(owner), {32, 56}, letters, scale, [owner](Brush& brush) {
    drawBanner(brush, {2, 56}, owner, 48);
  });
}
