#pragma once
#include "realm/world/goods/speciality.hpp"
#include "store/records.hpp"

// The goods in a city: its own stock (speciality), which is its faction's to use, and its market (store).
// The setters add a signed amount without its fraction; taking more than there is takes what there is.
// A loop that changes a stock goes through a copy of it.

// Of all kinds together.
double countPieces(const Stock& goods);

const Stock& getCitySpeciality(City city);
double getCitySpecialityCount2Name(City city, Id good);
bool isHaveCitySpeciality(City city, Id good);
void setCitySpeciality2Name(City city, Id good, double amount);
// How much more of it the city lays in by itself. Gifts, spoils and purchases have no such bound.
double getRoomInStock(City city, Id good);
// For a gain that is reckoned from the stock itself, which would else grow like a debt. Returns what has come.
double growStock(City city, Id good, double gain);
void clearCitySpeciality(City city);
// A whole delivery comes into its own stock; counts below 0 bring nothing.
void receiveGoods(City city, const Stock& goods);
// The known goods of these styles, and their sum; no styles: of every style.
Stock getCitySpeciality2Style(City city, const std::vector<Id>& styles = {});
double getCitySpecialityCount2Style(City city, const std::vector<Id>& styles);

const Stock& getCityStore(City city);
double getCityStoreCount2Name(City city, Id good);
void setCityStore2Name(City city, Id good, double amount);

// What its own stock is worth: to buy, to sell, and to sell as far as it is offered to caravans.
double getCitySpeciality2BuyValue(City city);
double getCitySpeciality2SellValue(City city);
double getCitySpecialityValue2Business(City city);
