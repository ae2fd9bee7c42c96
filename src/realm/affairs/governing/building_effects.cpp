#include "realm/affairs/governing/building_effects.hpp"

#include <fmt/format.h>

#include <cmath>

#include "base/text.hpp"
#include "realm/affairs/governing/conscription.hpp"
#include "realm/affairs/governing/wounded.hpp"
#include "realm/affairs/soldiering/recovery.hpp"
#include "realm/world/army/troops.hpp"
#include "realm/world/city/attached.hpp"
#include "realm/world/city/garrison.hpp"
#include "realm/world/city/level.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/common/ledgers.hpp"
#include "realm/world/common/reports.hpp"
#include "realm/world/officer/aptitudes.hpp"
#include "store/story.hpp"

namespace {

constexpr double peopleToSpare = 50000;  // a smaller city gives its buildings nobody
constexpr double mostPractice = 49;      // a month, as on the best day of a drill site

// The garrison comes first, then the armies in their order.
void heal(City city, double beds) {
  beds -= healGarrison(city, beds);
  for (Army army : getCityArmy2Battle(city)) {
    const double men = std::min(beds, getHurtSoldier(army));
    if (men > 0) setArmyRecover(army, men);
    beds -= men;
  }
}

void raiseMen(City city, const LookEffect& effect, Date date) {
  if (effect.army_add > 0) draftToGarrison(city, city, effect.army_add);
  if (!date.isFstRoundOfSeason()) return;
  city.edit().Area += effect.area_add;
  if (effect.normalsoldier_add > 0) draftToReserves(city, city, effect.normalsoldier_add);
}

void earn(City building, City city, const LookEffect& effect) {
  if (effect.money_add > 0)
    settleMoney(city.influence(), moneyAccount::influenceSacrifice, effect.money_add,
                {.city = city->ID, .name = city.Name() + building.Name(), .note = "库金·收"});
  if (effect.money_add_city <= 0) return;
  city.edit().extra.money += effect.money_add_city;
  if (isCity2Player(city))
    addMutingInfo(city.story(), {fmt::format("【{}】库金增加{}两。", building.Name(), effect.money_add_city),
                                 noteTopic::prosperity, city.point()});
}

void train(Hero officer, const std::vector<Id>& kinds) {
  std::vector<std::string> gains;
  for (Id kind : kinds) {
    const auto aptitude = std::ranges::find(allAptitudes, kind.text(), &Aptitude::key);
    if (aptitude == std::end(allAptitudes)) continue;
    Count& value = officer.edit().*aptitude->value;
    const double gain = std::clamp(std::ceil(value * officer.story().random.range(0.03, 0.05)), 1.0, mostPractice);
    value += gain;
    gains.push_back(fmt::format("{}经验+{}", aptitude->name, gain));
  }
  if (!gains.empty())
    addMutingInfo(officer.influence(),
                  {"【" + officer.FullName() + "】" + join(gains, "、") + "。", noteTopic::experience});
}

void prosper(City building, City city, double boom) {
  setBoom(city, boom);
  addMutingInfo(city.story(),
                {fmt::format("【{}】繁荣度增加{}。", building.Name(), boom), noteTopic::prosperity, city.point()});
}

}  // namespace

void refreshAttachedEffect(City building) {
  if (!building->BuildingID || isAnyLook(building, {Look::attachedSite, Look::outpost})) return;
  const City city = isAttachedCity(building);
  if (!city || city->InfluenceID != building->InfluenceID) return;
  const LookEffect& effect = lookOf(building).Content.effect;
  const Date date = city.story().date();

  if (effect.hurtsoldier_recover > 0) heal(city, effect.hurtsoldier_recover);
  if (city->People > peopleToSpare) raiseMen(city, effect, date);
  if (!date.isFstRoundOfMonth()) return;
  earn(building, city, effect);
  if (!effect.experience_add.empty())
    for (Army army : getCityArmy2Battle(city))
      for (Hero officer : army.officers()) train(officer, effect.experience_add);
  if (date.isFstRoundOfSeason() && effect.boom_add > 0 && isCity2Player(city)) prosper(building, city, effect.boom_add);
}

std::vector<std::string> getPractisedAptitudes(const StoryInfo& story, Id look) {
  std::vector<std::string> names;
  for (Id key : story.reference.city_look[look].Content.effect.experience_add)
    for (const Aptitude& aptitude : allAptitudes)
      if (aptitude.key == key.text()) names.emplace_back(aptitude.name);
  return names;
}
