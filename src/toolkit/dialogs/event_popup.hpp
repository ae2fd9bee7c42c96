#pragma once
// Something has happened: a picture, a title and a sentence.
#include <functional>

#include "store/news.hpp"

// `closed` runs exactly once, however the popup goes; with a delay it goes by itself after that many milliseconds.
void openEvent(news::Event event, std::function<void()> closed = {}, double delay = 0);

// The asset that it shows, "" for none.
std::string eventPictureOf(const news::Event& event, bool moving);
