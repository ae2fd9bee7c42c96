#include "store/news.hpp"

#include "store/information.hpp"
#include "store/map_event.hpp"

TurnNews::TurnNews() = default;
TurnNews& TurnNews::operator=(TurnNews&&) noexcept = default;
TurnNews::~TurnNews() = default;
