#include "realm/actions/grants.hpp"

#include "base/number_text.hpp"
#include "base/text.hpp"
#include "realm/officer/attributes.hpp"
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

}  // namespace

std::string applyGrant(City place, const Grant& grant) {
  Random& random = place.story().random;
  const double effort = grant.money / std::sqrt(10000 + place->People) / grant.inertia;
  std::vector<std::string> gains;
  for (const RaisedValue& raised : raisedValues) {
    if (grant.scope < raised.from) continue;
    const double ability = grant.steward ? getAttribute(grant.steward, raised.attribute) : random.range(1, 20);
    const double luck = random.range(0.3, 1);
    Property& value = place.edit().*raised.value;
    const double wanted = std::ceil(ability * 0.03 * effort * luck * getFameFactor(grant.payer));
    const double gain = std::max(0.0, std::min(Property::high - value, wanted));
    value += gain;
    gains.push_back(raised.word + numberText(gain));
  }
  return join(gains, "，");
}

bool isFullyDeveloped(City place) {
  return std::ranges::all_of(raisedValues,
                             [&](const RaisedValue& raised) { return (*place).*raised.value >= Property::high; });
}
