#include "screens/overview/wash.hpp"

#include "stage/painter.hpp"

void Wash::order(Dyes dyes) {
  constexpr int fine = 2560, rough = 640;
  widthsToCome_ = dyes.empty() ? std::vector<int>() : std::vector{fine, rough};
  dyes_ = std::make_shared<const Dyes>(std::move(dyes));
  coming_ = nullptr;
  surface_ = nullptr;
}

bool Wash::arrive(stage::Painter& painter, const std::shared_ptr<const RealmPicture>& picture) {
  if (widthsToCome_.empty()) return false;
  if (!coming_) {
    static int orders = 0;
    key_ = "wash " + std::to_string(++orders);
    coming_ = std::make_shared<stage::Surface>();
  }
  const auto work = [picture, dyes = dyes_, width = widthsToCome_.back(), result = coming_]() -> cairo_surface_t* {
    const art::Picture washes =
        picture->districts.washes({{0, 0}, {picture->whole.w, picture->whole.h}}, width, [&](const std::string& city) {
          const auto found = dyes->find(city);
          return found == dyes->end() ? art::RealmMap::Dye{} : found->second;
        });
    *result = stage::own(cairo_surface_reference(washes.surface));
    return nullptr;
  };
  if (!painter.prepare(key_, work)) return false;
  surface_ = *std::exchange(coming_, nullptr);
  widthsToCome_.pop_back();
  arrive(painter, picture);
  return true;
}
