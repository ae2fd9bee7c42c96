/*
 * Sets up and takes down the one object that holds what the whole program shares: the stage with
 * its layers, the settings and the running game. global() returns it through a pointer that is set
 * in the constructor and cleared in the destructor, so it may be called only between the two.
 * resetGame ends a game but keeps the object.
 */
#include "toolkit/global/global.hpp"

#include <algorithm>
#include <stdexcept>
#include <utility>

#include "art/table.hpp"
#include "base/folders.hpp"
#include "service/service_settings.hpp"
#include "service/transfer.hpp"
#include "stage/fonts.hpp"
#include "stage/painter.hpp"
#include "toolkit/global/music.hpp"
#include "toolkit/officers/likeness.hpp"
#include "toolkit/officers/manners.hpp"

using stage::Node;

namespace {

GlobalConstant* running = nullptr;

std::filesystem::path settingsFileUnder(const std::filesystem::path& storageRoot) {
  setStorageRoot(storageRoot);
  return pathInside(dataFolder(), "settings.json");
}

// Those given, or else those of the site that the account's settings name.
WebAddresses addressesOf(const Launch& launch) {
  // The service settings are read while the members are being initialised, before the
  // constructor's body, so the root has to be set here.
  setStorageRoot(launch.storageRoot);
  if (!launch.addresses.site.empty()) return launch.addresses;
  const std::string site = loadServiceSettings().site;
  // A site without an accepted host leaves both addresses empty. The path is joined on without a
  // slash, so the site must end in one.
  return getSafeHost(site).empty() ? WebAddresses() : WebAddresses{site, site + "home/game/version"};
}

void clearContainer() {
  GlobalConstant& all = global();
  // The layer of messages is not among these, so messages outlive the game. The late windows are
  // gone through in a copy, because discarding them changes the list of children.
  const auto layers = {&all.objContainer, &all.ctrlContainer, &all.winContainer, &all.openningContainer};
  for (Node* layer : layers) layer->removeAll();
  // A window that closes may have opened the next of its queue: that one goes without calling back.
  for (Node* layer : layers)
    for (const stage::Ref& late : std::vector(layer->children())) late->discard();
  // The windows may still be hidden from the choosing of a path.
  all.winContainer.visible = true;
  all.myMainGame = {};
}

}  // namespace

OS getOS(std::string description) {
  // The order counts, as the first sign found decides: Android also names Linux, and an iPhone
  // also speaks of Mac. An unknown system is taken for a Mac.
  static constexpr std::pair<const char*, OS> signs[] = {{"IPHONE", OS::ios},      {"IPAD", OS::ios},
                                                         {"ANDROID", OS::android}, {"LINUX", OS::android},
                                                         {"MAC", OS::mac},         {"WINDOWS", OS::windows}};
  for (char& letter : description) letter = char(std::toupper(static_cast<unsigned char>(letter)));
  for (auto [sign, system] : signs)
    if (description.find(sign) != description.npos) return system;
  return OS::mac;
}

GlobalConstant::GlobalConstant(stage::Host& host, const Launch& launch)
    : host(host),
      myStage(host.stage()),
      myOS(getOS(launch.system)),
      addresses(addressesOf(launch)),
      timesItsWork(launch.timesItsWork),
      myMember(settingsFileUnder(launch.storageRoot)),
      random{launch.seed},
      mainContainer(myStage.make<Node>()),
      objContainer(mainContainer.make<Node>()),
      openningContainer(mainContainer.make<Node>()),
      winContainer(mainContainer.make<Node>()),
      ctrlContainer(mainContainer.make<Node>()),
      infoContainer(mainContainer.make<Node>()) {
  // Throwing leaves the first object in charge, as no destructor runs for one whose constructor
  // failed.
  if (running) throw std::logic_error("one application at a time");
  // Has to precede isMobile and applySettings, which go through global().
  running = this;
  art::dataFolder = shippedAssetFolder() / "art";
  employPainters();
  myStage.touch = isMobile();
  myStage.address = saidToPlayer;
  applySettings();
}

GlobalConstant::~GlobalConstant() {
  // What is on the stage refers to the game, so it goes first, and without calling anybody back.
  myStage.clock = {};
  arrInformationWin.clear();
  myMainGame = {};
  mainContainer.discard();
  // Cleared last, so that whatever is taken down above can still call global().
  running = nullptr;
}

GlobalConstant& global() { return *running; }

Steps::State workFor(Steps& work, std::chrono::milliseconds budget) {
  constexpr int pausesPerMillisecond = 200;
  // Without the clock, 5 ms become 1000 pauses, so the amount of work does not depend on the speed
  // of the machine.
  return global().timesItsWork ? work.step(budget) : work.step(int(budget.count()) * pausesPerMillisecond);
}

bool isMobile() { return global().myOS == OS::android || global().myOS == OS::ios; }

void applySettings() {
  using stage::type::Typeface;
  const Member& member = global().myMember;
  const bool ownTypeface = member.TextFont.empty() || member.TextFont == LIBIAN_SIMPLIFIED;
  stage::type::use(ownTypeface ? Typeface::own : Typeface::system);
  global().myStage.painter.smooth = member.GameSmooth > 0;
  global().myStage.changed = true;
}

void exitApplication() { global().host.ended = true; }

// runningGame is null as soon as this returns, so callbacks from whileGameRuns fall silent at
// once, while the old game lives on until the clock lets go of it.
void resetGame() {
  GlobalConstant& all = global();
  closeGameMusic();
  clearContainer();
  all.isNewGame = all.myActionStatus = all.myArmyMoveStatus = false;
  all.dataStoryInfoURL.clear();
  // Whoever asked for this may still hold records of the game.
  all.myStage.clock.later([ended = std::exchange(all.runningGame, nullptr)] {});
}
