/*
 * Keeps finished pictures by key and hands missing ones to the workers. find returns an empty
 * print at first; arrive takes in what they have made, so that a later find has it.
 */
#include "toolkit/pictures/album.hpp"

#include <utility>

#include "art/brush/picture.hpp"

namespace {

size_t bytesOf(cairo_surface_t* surface) {
  return size_t(cairo_image_surface_get_stride(surface)) * size_t(cairo_image_surface_get_height(surface));
}

}  // namespace

// Empties the picture's pointer, so the surface now belongs to the caller.
cairo_surface_t* release(art::Picture picture) {
  cairo_surface_set_device_offset(picture.surface, picture.foot.x, picture.foot.y);
  return std::exchange(picture.surface, nullptr);
}

Print Album::find(const std::string& key, const stage::Loader::Draw& draw) {
  const auto known = prints_.find(key);
  if (known != prints_.end()) return known->second;
  workers_.want(key, draw);
  return {};
}

bool Album::arrive(bool wait) {
  const auto made = workers_.take(wait);
  if (made.empty()) return false;
  tidy();  // first: what comes now has not been fetched by anybody yet
  for (auto& [key, surface] : made) {
    if (!surface) continue;
    bytes_ += bytesOf(surface);
    prints_.emplace(key, Print(surface, cairo_surface_destroy));
  }
  return true;
}

void Album::tidy() {
  if (bytes_ <= limit_) return;
  std::erase_if(prints_, [this](auto& entry) {
    // A second holder means that somebody still uses the print, so it stays even above the limit.
    if (entry.second.use_count() > 1) return false;
    bytes_ -= bytesOf(entry.second.get());
    return true;
  });
}
