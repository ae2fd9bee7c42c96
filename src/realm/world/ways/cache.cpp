#include "realm/world/ways/cache.hpp"

#include "store/story.hpp"

WayCache& wayCache(const StoryInfo& story) {
  if (!story.ways) story.ways = std::make_shared<WayCache>();
  return *story.ways;
}
