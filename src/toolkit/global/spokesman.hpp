#pragma once
#include "store/records.hpp"

// A window with a scene that the counsellor may be far from: another speaks for him while it is open.
class HasSpokesman {
 public:
  virtual ~HasSpokesman() = default;
  virtual Hero spokesman() const = 0;  // nobody: the steward speaks
};
