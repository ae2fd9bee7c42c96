#pragma once
#include <functional>
#include <string>

#include "store/information.hpp"

struct ConfigRow;

// A scenario's introduction, page by page. The text "OPENING.<scenario>:<first words of a paragraph>" begins a chapter
// there, with its title and its picture; before the first stands `picture`.
// `closed` is called once; at once when there is nothing to read.
void openStoryOpenning(const ConfigRow& scenario, const std::string& picture, std::function<void()> closed = {});
// The same book, for how the player's own story ends.
void openEpilogue(const news::Epilogue& epilogue, std::function<void()> closed);
