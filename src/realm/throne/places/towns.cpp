#include "realm/throne/places/towns.hpp"

#include "base/number_text.hpp"
#include "realm/affairs/actions/corvee.hpp"
#include "realm/affairs/dynasty/succession.hpp"
#include "realm/affairs/governing/owner.hpp"
#include "realm/throne/orders/destinations.hpp"
#include "realm/throne/orders/refusals.hpp"
#include "realm/world/city/garrison.hpp"
#include "realm/world/city/region.hpp"
#include "realm/world/common/action_styles.hpp"
#include "realm/world/faction/faction.hpp"
#include "store/actions.hpp"
#include "store/kinds.hpp"

namespace {

constexpr double leviedShare = 0.1, resentment = 10;

bool holds(Influence faction, City place) { return faction && place && place.influence() == faction; }

std::string weighing(const TownAbsorption& order) {
  return "本城人口是" + doNumber(order.town->People) + "，我军的军事实力是" + doNumber(order.strength()) +
         "，当军事实力大于人口，即可收编本城。";
}

}  // namespace

double TownAbsorption::strength() const {
  const City capital = getCapital2Area(town);
  if (!holds(faction, capital)) return 0;
  const double inArmies = countMen(getInfluenceArmy(faction));
  const double inGarrisons = sumOf(getInfluenceCity(faction), [](City city) -> double { return city->ArmyCount; });
  return std::ceil(capital->ArmyCount + inArmies + (inArmies + inGarrisons) / 3);
}

std::string TownAbsorption::question() const { return weighing(*this) + "是否执行收归？"; }

std::string TownAbsorption::why() const {
  const City capital = getCapital2Area(town);
  return firstOf({refuseIf(holds(faction, town), "本城已被收归"), refuseIf(!capital, "请先占领郡主城，才能收归本城"),
                  refuseIf(!holds(faction, capital), "请先占领郡主城【" + capital.Name() + "】，才能收归本城"),
                  refuseIf(strength() <= town->People, weighing(*this))});
}

std::string TownAbsorption::apply() const {
  const Influence former = town.influence();
  setInfluence(town, faction->ID);
  if (former && isInfluenceTerminal(former)) setInfluenceTerminal(former);
  return "【" + town.Name() + "】已被收归。";
}

std::string whyNotGoverned(City town, Influence faction, std::string_view deed) {
  const City capital = getCapital2Area(town);
  if (!holds(faction, town) || !capital) return fmt::format("请先占领郡主城并收归本城，才能{}。", deed);
  return refuseIf(!holds(faction, capital),
                  fmt::format("请先占领郡主城【{}】并收归【{}】后，才能{}。", capital.Name(), town.Name(), deed));
}

bool CorveeLevy::isUnderWay() const {
  return std::ranges::any_of(getAction2Style(city.story(), actionStyle::corvee),
                             [this](Action march) { return decode<Corvee>(march->Content).from == city->ID; });
}

double CorveeLevy::mostPeople() const { return std::floor(city->People * leviedShare); }

std::string CorveeLevy::why() const {
  return firstOf({refuseIf(!holds(city.influence(), capital), "两地须同属我方。"),
                  refuseIf(isUnderWay(), "民夫已在途中。"), whyNotWithin(people, 1, mostPeople())});
}

Price CorveeLevy::price() const {
  return {.days = getDaysBetween(city, capital),
          .prospects = {{"民忠", city->MinZhong, std::max(1., city->MinZhong - resentment)}}};
}

std::string CorveeLevy::apply() const {
  const int days = getDaysBetween(city, capital);
  city.edit().MinZhong -= resentment;
  addAction(city.story(), actionStyle::corvee, days, encode(Corvee{city->InfluenceID, capital->ID, people, city->ID}));
  return fmt::format("主公，{}名民夫已启程，{}天后抵达{}。", numberText(people), days, capital.Name());
}
