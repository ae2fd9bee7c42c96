#pragma once
#include <cstddef>

// Memory for something large, filled with zeros. It comes from the system and goes back to it: on the heap it would
// leave holes of hundreds of megabytes. It lies on large pages, for fetching small ones can take longer than filling them.
class Pages {
 public:
  // `asTouched`: there may be far more room than is ever used. `atOnce`: all of it will be.
  enum Fetch { asTouched, atOnce };
  Pages(std::size_t room, Fetch fetch);
  Pages(const Pages&) = delete;
  ~Pages();

  const std::size_t room;
  unsigned char* data() const;

 private:
  std::size_t length;
  void* start;
};
