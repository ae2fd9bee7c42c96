/*
 * Shows a text and a shuttle in constant motion over a veil that neither a tap nor the back key
 * closes.
 */
#include "toolkit/dialogs/loading.hpp"

using namespace stage;

namespace {

// Built in: it is needed before any asset is known to be there.
constexpr const char* panel = R"(
<layout w="900" h="160">
  <panel style="card" w="900" h="160"/>
  <text name="txtInfo" size="36" align="c" x="40" y="28" w="820" h="72"/>
  <panel style="line" x="330" y="118" w="240" h="2" opacity=".5"/>
  <gauge name="shuttle" x="330" y="117" w="60" h="4"/>
</layout>)";

// The right end is the line's end less the shuttle's width: 330 + 240 - 60 = 510.
constexpr double shuttleLeft = 330, shuttleRight = 510, shuttleSeconds = .9;

// The end of each tween starts the next: from 330 it heads for 510, and from there back.
void swing(Node& shuttle) {
  const double to = shuttle.x < shuttleRight ? shuttleRight : shuttleLeft;
  shuttle.stage()->clock.tween(shuttle, &Node::x, to, shuttleSeconds, Ease::smooth, [&shuttle] { swing(shuttle); });
}

}  // namespace

LoadingMC::LoadingMC()
    : Window({.veil = .45, .closesAtVeil = false, .closesAtBack = false, .place = small, .builtIn = panel}) {}

void LoadingMC::setLoadingText(std::string text) {
  nInformation = std::move(text);
  // The text may come before the panel exists; it is kept for a later fill().
  if (has("txtInfo")) fill();
  stage()->changed = true;
}

void LoadingMC::fill() { text("txtInfo", nInformation); }

void LoadingMC::opened() {
  share("shuttle", 1);
  swing(piece("shuttle"));
}
