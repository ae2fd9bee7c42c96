#pragma once
#include <cstddef>
#include <type_traits>
#include <utility>
#include <vector>

// Adds an entry to a book that keeps only the latest so many.
template <class Entry> void enter(std::vector<Entry>& book, std::type_identity_t<Entry> entry, std::size_t kept) {
  book.push_back(std::move(entry));
  if (book.size() > kept) book.erase(book.begin(), book.end() - static_cast<std::ptrdiff_t>(kept));
}
