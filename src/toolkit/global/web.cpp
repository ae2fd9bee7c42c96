/*
 * Builds web requests and runs them from a clock timer that polls the transfer, until it is done
 * or has failed.
 */
#include "toolkit/global/web.hpp"

#include <fmt/format.h>

#include "base/log.hpp"
#include "base/version.hpp"
#include "toolkit/global/global.hpp"

WebRequest requestTo(const std::string& url) {
  return {url, fmt::format("{} {}", APP_ID, getGameVersion()), global().addresses.site};
}

void fetch(stage::Node& owner, const WebRequest& request, std::function<void(std::optional<std::string>)> done,
           std::function<void(int)> progress) {
  stage::Clock& clock = global().myStage.clock;
  const int waitMs = global().myStage.waits ? 20 : 0;  // virtual time must not outrun the network
  const auto transfer = std::make_shared<Transfer>(request);
  // The number of the timer is known only once every() has returned, yet the closure needs it to
  // drop itself, hence the shared cell.
  const auto timer = std::make_shared<int>();
  *timer = clock.every(owner, 0, [=, &clock] {
    const Transfer::State state = transfer->poll(waitMs);
    if (progress && state != Transfer::failed) progress(transfer->percent());
    if (state == Transfer::running) return;
    // Dropped before `done` is called, so no further tick can report the result twice.
    clock.drop(*timer);
    if (state == Transfer::done) return done(transfer->bytes());
    Log(" " + request.url + ": " + transfer->error());
    done(std::nullopt);
  });
}
