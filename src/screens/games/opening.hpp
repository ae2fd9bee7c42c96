#pragma once
#include <functional>
#include <string>

/// A scenario's introduction under its picture, page by page. `closed` is called once, at once when there is no text.
void openStoryOpenning(const std::string& introduction, std::string picture, std::function<void()> closed = {});
