/*
 * Works out what the written rows imply and puts it into them in place: prices, mounts, governors,
 * great works and the measures of the map. Each function reads its columns as they stand at the
 * time of the call, so holders, positions and posts in armies must be settled before governors and
 * great works are given out. The description of the map adds rows with every call and so belongs
 * in a build once.
 */
#include "builder/tables/derived.hpp"

#include <set>

#include "base/lists.hpp"
#include "base/text.hpp"

namespace builder {
namespace {

// Works out a price from the prices of the materials, going down through them first, and remembers
// each, so that a shared material is reckoned once.
class Prices {
 public:
  Prices(const Rows& goods, const Value& dials) : goods(goods, "Name"), dials(dials) {}

  double of(const Value& good) {
    constexpr double kLeastPrice = 2, kBeingWorkedOut = -1;
    // The mark goes in before the materials are looked at. Whoever meets it again has come round
    // in a circle, as when A needs B and B needs A. No real price can be mistaken for it, since
    // they start at 2. The iterator stays good while the calls below add to the map.
    const auto [known, isNew] = prices.emplace(good["Name"].text(), kBeingWorkedOut);
    if (!isNew && known->second == kBeingWorkedOut) good.fail(known->first + " is made of itself");
    if (!isNew) return known->second;
    double materials = 0;
    for (const auto& [name, amount] : good["Resource"].members())
      materials += amount.number() * of(goods.at(name, good));
    const double work = dials.at("coinsPerWork").number() * good["Capacity"].number();
    // With work worth 10, materials worth 8 and a worthOfMaterials of .8 this is 16.4, hence 16.
    return known->second =
               std::max(kLeastPrice, std::nearbyint(work + dials.at("worthOfMaterials").number() * materials));
  }

 private:
  const Index goods;
  const Value& dials;
  std::map<std::string, double> prices;
};

// Tuples compare from the left, so an I2 goes before any other whatever their abilities, and
// ability counts only among equals in the first two. Control 60, Knowledge 80, Intelligence 70 and
// Credit 100 make 60 + 104 + 35 + 10 = 209. The ID settles ties, so that the order of the rows
// does not matter.
auto worthAsGovernor(const Value& hero) {
  const double ability =
      hero["Control"].number() + 1.3 * hero["Knowledge"].number() + .5 * hero["Intelligence"].number();
  return std::tuple(hero["IdentityID"].text() == "I2", hero["Sex"].text() != "女",
                    ability + std::sqrt(hero["Credit"].number()), hero["ID"].text());
}

}  // namespace

void setPrices(Rows& goods, const Value& dials) {
  Prices prices(goods, dials);
  for (Value& good : goods) {
    if (good["Sell"].isGiven() || good["Buy"].isGiven()) good.fail("prices follow from Capacity and Resource");
    const double price = prices.of(good);
    good.edit("Sell") = price;
    // At a price of 2 and a share of .3 the floor would be 0; the least is 1.
    good.edit("Buy") = std::max(1., std::floor(dials.at("buyingShare").number() * price));
  }
}

// A style that the row itself gives is kept.
void mountSteppeOfficers(Rows& heroes) {
  for (Value& hero : heroes)
    if (hero["CultureID"].text() == "C2" && !hero["PhotoPath"]["army_style_building"].isGiven())
      hero.edit("PhotoPath").edit("army_style_building") = std::vector<std::string>{"B032"};
}

void appointGovernors(Tables& tables) {
  std::set<std::string> inArmies;
  for (const Value& army : tables["army"])
    for (const char* post : {"LeaderID", "LieutenantID", "CounsellorID"}) inArmies.insert(army[post].text());
  std::map<std::pair<std::string, std::string>, const Value*> best;  // by place and faction
  for (const Value& hero : tables["hero"]) {
    const bool inOffice = hero["HealthyID"].text() == "H2" && isOneOf(hero["IdentityID"].text(), {"I2", "I5"});
    if (!inOffice || !hero["isShow"].number() || inArmies.contains(hero["ID"].text())) continue;
    // A reference into the map, null at the first candidate. With the faction in the key, a guest
    // from another faction cannot take the seat.
    const Value*& rival = best[{hero["Position"].text(), hero["InfluenceID"].text()}];
    if (!rival || worthAsGovernor(hero) > worthAsGovernor(*rival)) rival = &hero;
  }
  // Where nobody qualifies the pointer is null and the city keeps the LeaderID it has.
  for (Value& city : tables["city"])
    if (const Value* governor = best[{city["ID"].text(), city["InfluenceID"].text()}])
      city.edit("LeaderID") = (*governor)["ID"];
}

void grantGreatWorks(Tables& tables) {
  const Index cities(tables["city"]);
  for (Value& faction : tables["influence"]) {
    // Works that the faction's row already names stay in front, and none is added twice. Of an
    // event's cities only the first decides: "C9,C10" goes to the holder of C9.
    std::vector<std::string> works = faction["Events"].texts();
    for (const Value& event : tables["influence_event"])
      if (cities[partAt(event["AchievementCity"].text(), 0)]["InfluenceID"].text() == faction["ID"].text())
        addOnce(works, event["ID"].text());
    faction.edit("Events") = join(works, ",");
  }
}

void describeMap(Tables& tables, const Matrix& matrix) {
  const Value::Members measures = {
      {"MapColumns", kTileColumns}, {"MapRows", kTileRows},        {"MapUnitWidth", kTileSide},
      {"MapUnitHeight", kTileSide}, {"MoveColumns", kColumns},     {"MoveRows", kRows},
      {"MoveUnitWidth", kCellSide}, {"MoveUnitHeight", kCellSide}, {"MapMatrix", matrix.text()}};
  Value& config = tables["config"].at(0);
  for (const auto& [column, value] : measures) config.edit(column) = value;
  // IDs run from 0. The rows take the origin of the settings, so a fault in one of them names that
  // place.
  for (int tile = 0; tile < kTileColumns * kTileRows; tile++)
    tables["map"].push_back(Value::object(config.where(), {{"ID", tile}, {"MapPath", tilePath(tile)}}));
}

}  // namespace builder
