#pragma once
// What the forms of trade share.
#include "toolkit/orders/order_form.hpp"

constexpr int helpOnTrade = 9;

// A form with a scene of images/event, whose 说明 opens the page on trade.
OrderForm tradeForm(std::string title, const std::string& scene, std::string about);
// Those that the faction has dealt in lately come first, then the most plentiful.
Choices goodsChoices(Influence faction, const Stock& goods, const std::function<std::string(Id)>& note = {});
// "丝绸、茶叶"
std::string goodsText(const std::vector<Id>& goods);
// Their names, each with the days that it takes to get there.
Choices destinationChoices(City from, const std::vector<City>& cities);
