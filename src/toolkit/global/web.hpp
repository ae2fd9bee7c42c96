#pragma once
// Requests that run beside the frames.
#include <functional>
#include <optional>

#include "service/transfer.hpp"
#include "stage/node.hpp"

// With this build's user agent, and the maker's site as the referer.
WebRequest requestTo(const std::string& url);

// Calls `done` once with the bytes, or with nothing after a failure, which is logged. It is abandoned without a word
// when its owner leaves the stage.
void fetch(stage::Node& owner, const WebRequest& request, std::function<void(std::optional<std::string>)> done,
           std::function<void(int percent)> progress = {});
