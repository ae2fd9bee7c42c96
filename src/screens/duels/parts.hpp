#pragma once
// What the windows of duels and of the tournament share.
#include <functional>
#include <string>

#include "stage/put.hpp"
#include "store/records.hpp"

// The painting of a duel's ground; the first for a number that has none.
std::string getDuelGround(int scene);

// Laid over a ground, so that cards and words stand out.
inline constexpr unsigned lacquerShade = 0x1E0A06;

// A framed portrait.
stage::Holder& putSitter(const stage::Put& on, stage::Box at, Hero hero);
// A vermilion seal of one or two characters; grey for bad news.
void putSeal(const stage::Put& on, double x, double y, double side, const std::string& words, bool isGrey = false);

// For a window's `closed`: acts on the next frame, unless the window has gone with its game.
void afterClosing(std::function<void()> act);
