#include "realm/affairs/actions/corruption.hpp"

#include <algorithm>
#include <cmath>

#include "base/lists.hpp"
#include "base/numbers.hpp"
#include "realm/affairs/actions/process.hpp"
#include "realm/affairs/computer/mutiny.hpp"
#include "realm/world/city/level.hpp"
#include "realm/world/common/action_styles.hpp"
#include "realm/world/common/reports.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/officer/attributes.hpp"
#include "realm/world/officer/clan.hpp"
#include "realm/world/officer/estates.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/whereabouts.hpp"
#include "realm/world/offices/offices.hpp"
#include "store/actions.hpp"
#include "store/kinds.hpp"
#include "store/story.hpp"

void CorruptionCase::fields(Fields& f) {
  using Self = CorruptionCase;
  F(hero, "hero"), F(influence, "influence"), F(isExposed, "exposed");
}

namespace {

// Nobody when the case has lost its ground.
Hero findCulprit(Action action) {
  const Hero hero = heroOfFaction(action.story(), action->hero, action->influence);
  return isLive(hero) && !isPrisoner(hero) ? hero : Hero();
}

// The city in which he can do harm; none for one of the ruler's family.
City findScene(Hero culprit) {
  const Id rulingFamily = isLeader2Family(culprit.influence().Leader());
  return rulingFamily && culprit->extra.family == rulingFamily ? City() : getCity2Position(culprit);
}

void rebel(Hero culprit) {
  const Influence faction = culprit.influence();
  const City city = findScene(culprit);
  if (!city || isLeader2Influence(culprit) || getHeroValue2Corruption(faction, culprit) >= 0) return;
  if (!doHeroMutiny(faction, culprit, city)) return;
  const std::string notice = getMutinyNotice(faction, culprit, city);
  if (isInfluence2Player(faction)) announceMutiny(city.story(), notice);
  addFactionInfo(faction, {notice, noteTopic::stateAffairs, city.point()});
}

struct Crime {
  CityValue harmed;
  Count Estate::*holding;
  double least, most;                         // times his greed
  double (*take)(City city, double desired);  // says what there was to take
};

double takeMoney(City city, double desired) {
  const double taken = std::min(desired, std::floor(city->extra.money));
  city.edit().extra.money -= taken;
  setBoom(city, -city.story().random.randomNumber(50, 100));
  return taken;
}

double takeLand(City city, double desired) {
  const double before = city->Area;
  city.edit().Area -= desired;
  return before - city->Area;
}

double takePeople(City city, double desired) {
  const double taken = std::min<double>(desired, city->People);
  city.People(city->People - taken);
  return taken;
}

void divert(Action action, const Crime& crime) {
  const Hero culprit = findCulprit(action);
  if (!culprit) deleteAction(action);
  const City city = culprit ? findScene(culprit) : City();
  if (!city) return;
  Random& random = city.story().random;
  city.edit().*crime.harmed -= random.randomNumber(5, 10);
  const double greed = getMathSQRT(500 - getHeroValue2Corruption(culprit.influence(), culprit));
  const double taken = crime.take(city, std::ceil(greed * random.range(crime.least, crime.most)));
  if (taken > 0) addToEstate(culprit, crime.holding, city->ID, taken);
}

}  // namespace

void refreshCorruption2Mutiny(Action action) {
  countDown(action);
  if (!isDueEvery(action, daysPerMonth)) return;
  const Hero culprit = findCulprit(action);
  if (culprit && action->Days > 0) return;
  deleteAction(action);
  if (culprit) rebel(culprit);
}

void refreshCorruption2Money(Action action) {
  divert(action, {&CityRow::ShangYe, &Estate::money, 0.8, 1.2, takeMoney});
}
void refreshCorruption2Evil(Action action) { divert(action, {&CityRow::NongYe, &Estate::area, 20, 30, takeLand}); }
void refreshCorruption2Bully(Action action) {
  divert(action, {&CityRow::MinZhong, &Estate::servant, 0.8, 1.2, takePeople});
}

bool canGrabLand(Hero official) {
  return official.story().cities[official->Position].isMatchCityLook(Look::townOrVillage);
}

std::vector<Action> getCorruptionCases(Influence faction) {
  using namespace actionStyle;
  const StoryInfo& story = faction.story();
  return filtered(getAction2Styles(story, {rebellionPlot, embezzlement, landGrabbing, bullying}), [&](Action action) {
    return action->influence == faction->ID && isLive(heroOfFaction(story, action->hero, faction->ID));
  });
}

std::string getCrime(Action accusation) {
  constexpr std::pair<Id, const char*> crimes[] = {{actionStyle::rebellionPlot, "叛变"},
                                                   {actionStyle::embezzlement, "贪污"},
                                                   {actionStyle::landGrabbing, "劣绅"},
                                                   {actionStyle::bullying, "恶霸"}};
  return std::ranges::find(crimes, Id(accusation->Style), &std::pair<Id, const char*>::first)->second;
}

void expose(Action accusation) {
  auto evidence = decode<CorruptionCase>(accusation->Content);
  evidence.isExposed = 1;
  accusation.Content(encode(evidence));
}

bool isExposed(Action accusation) { return decode<CorruptionCase>(accusation->Content).isExposed > 0; }

std::vector<Action> getExposedCases(Influence faction) {
  constexpr double able = 200;
  return filtered(getCorruptionCases(faction), [](Action accusation) {
    const Hero culprit = findCulprit(accusation);
    const bool isGrave = accusation->Style == actionStyle::rebellionPlot || getHeroTotal(culprit) < able;
    return culprit && isGrave && isExposed(accusation);
  });
}
