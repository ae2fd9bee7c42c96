#pragma once
#include "store/kinds.hpp"

// For a column that holds a list or a map, where decode() wants a struct.
template <class T> T decodeWhole(const Json& json) {
  T value;
  readJson(json.text, [&](JsonIn from) { fromJson(from, value); });
  return value;
}

template <class T> Json encodeWhole(const T& value) {
  JsonOut to;
  toJson(to, value);
  return {to.out};
}
