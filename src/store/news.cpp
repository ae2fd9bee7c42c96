#include "store/news.hpp"

#include "store/information.hpp"

TurnNews::TurnNews() = default;
TurnNews& TurnNews::operator=(TurnNews&&) noexcept = default;
TurnNews::~TurnNews() = default;
