#include "realm/affairs/actions/grants.hpp"

#include "base/number_text.hpp"
#include "base/text.hpp"
#include "realm/world/city/codes.hpp"
#include "realm/world/officer/attributes.hpp"
#include "store/story.hpp"

namespace {

struct RaisedValue {
  CityValue value;
  const char* word;
  Attribute attribute;
  GrantScope from;  // the narrowest scope that raises it
};

constexpr RaisedValue raisedValues[] = {
    {&CityRow::MinZhong, "民忠值+", Attribute::intelligence, GrantScope::everything},
    {&CityRow::ZhiAn, "治安值+", Attribute::power, GrantScope::everything},
    {&CityRow::MinSheng, "民生值+", Attribute::knowledge, GrantScope::everything},
    {&CityRow::ChengFang, "城防值+", Attribute::control, GrantScope::walls},
    {&CityRow::NongYe, "农业值+", Attribute::power, GrantScope::wallsAndEconomy},
    {&CityRow::GongYe, "工业值+", Attribute::intelligence, GrantScope::wallsAndEconomy},
    {&CityRow::ShangYe, "商业值+", Attribute::knowledge, GrantScope::wallsAndTrade},
};

double getFameFactor(Influence faction) { return std::max(1.0, 100 / std::max(1.0, getMathSQRT(faction->Famous))); }

constexpr double worstLuck = 0.3, leastUnaided = 1, mostUnaided = 20;

double getGain(City place, const Grant& grant, CityValue value, double ability, double luck) {
  const double effort = grant.money / std::sqrt(10000 + place->People) / grant.inertia;
  const double wanted = std::ceil(ability * 0.03 * effort * luck * getFameFactor(grant.payer));
  return std::max(0.0, std::min(Property::high - (*place).*value, wanted));
}

}  // namespace

Grant fitGrant(City place, Hero steward, double money) {
  const Influence payer = place.influence();
  const Id look = place->LookID;
  if (look == placeLook::mine) return {payer, steward, money, GrantScope::everything, 1};
  if (look == placeLook::borderMarket) return {payer, {}, money, GrantScope::walls, 20};
  if (isOneOf(look, {placeLook::royalTemple, placeLook::imperialTomb}))
    return {payer, steward, money, GrantScope::nothing};
  if (isOneOf(look, {placeLook::pass, placeLook::canalStation, placeLook::builtPass}))
    return {payer, steward, money, GrantScope::wallsAndTrade, 20};
  if (isOneOf(look, {placeLook::port, placeLook::village, placeLook::paradeGround, placeLook::siegeCamp,
                     placeLook::martialAltar, placeLook::militaryFarm, placeLook::farm, placeLook::craftWorkshop,
                     placeLook::imperialAcademy, placeLook::brickworks, placeLook::clayworks, placeLook::drillPond,
                     placeLook::builtPort}))
    return {payer, steward, money, GrantScope::wallsAndEconomy, 40};
  return {payer, steward, money};
}

std::vector<GrantGain> expectGrant(City place, const Grant& grant) {
  std::vector<GrantGain> gains;
  for (const RaisedValue& raised : raisedValues) {
    if (grant.scope < raised.from) continue;
    const auto ability = [&](double unaided) {
      return grant.steward ? getAttribute(grant.steward, raised.attribute) : unaided;
    };
    gains.push_back({raised.value, getGain(place, grant, raised.value, ability(leastUnaided), worstLuck),
                     getGain(place, grant, raised.value, ability(mostUnaided), 1)});
  }
  return gains;
}

std::string applyGrant(City place, const Grant& grant) {
  Random& random = place.story().random;
  std::vector<std::string> gains;
  for (const RaisedValue& raised : raisedValues) {
    if (grant.scope < raised.from) continue;
    const double ability =
        grant.steward ? getAttribute(grant.steward, raised.attribute) : random.range(leastUnaided, mostUnaided);
    const double gain = getGain(place, grant, raised.value, ability, random.range(worstLuck, 1));
    place.edit().*raised.value += gain;
    gains.push_back(raised.word + numberText(gain));
  }
  return join(gains, "，");
}

std::string doCityConstruction(City place, Hero steward, double money) {
  return applyGrant(place, fitGrant(place, steward, money));
}

bool isFullyDeveloped(City place) {
  return std::ranges::all_of(raisedValues,
                             [&](const RaisedValue& raised) { return (*place).*raised.value >= Property::high; });
}
