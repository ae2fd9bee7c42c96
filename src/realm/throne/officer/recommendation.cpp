#include "realm/throne/officer/recommendation.hpp"

#include <fmt/format.h>

#include "realm/affairs/computer/generated_officers.hpp"
#include "realm/affairs/governing/ancestral_halls.hpp"
#include "realm/affairs/life/allegiance.hpp"
#include "realm/throne/orders/refusals.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/scores.hpp"
#include "realm/world/officer/affinity.hpp"
#include "realm/world/officer/attributes.hpp"
#include "realm/world/officer/clan.hpp"
#include "realm/world/officer/codes.hpp"
#include "realm/world/officer/comments.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/new_officer.hpp"
#include "realm/world/officer/roster.hpp"
#include "store/story.hpp"

namespace {

using Gifts = std::array<double, 4>;
constexpr double devoted = 480, estranged = 250;

// A ruler draws men of his own kind; the city adds what it is good at.
Gifts drawGiftsUnder(Hero ruler, City city) {
  const double repute = city->ShengYu + city->MinZhong, unrest = 1000 - city->ZhiAn;
  Gifts gifts{getMathSQRT(city->JunShi + repute) + city->JunShi * 0.01,
              getMathSQRT(city->WuQi + city->MinZhong + unrest) + unrest * 0.01,
              getMathSQRT(city->YiShu + repute + city->KaiHua * 0.5) + city->YiShu * 0.01,
              getMathSQRT(city->XueShu + repute) + city->XueShu * 0.01};
  double unshared = 0.9;
  for (Attribute attribute : allAttributes) {
    const double share = std::min(unshared, city.story().random.range(0, 0.6));
    unshared -= share;
    double& gift = gifts[indexOf(attribute)];
    gift = std::ceil(gift + (share + 0.7) * getAttribute(ruler, attribute) * 0.2);
  }
  return gifts;
}

// `bent` is the attribute that the year favours; beyond the four, none.
Gifts drawGiftsOf(City city, std::size_t bent) {
  Gifts gifts{city->JunShi * 0.015 + city->MinZhong * 0.01, (1000 - city->ZhiAn) * 0.015 + city->WuQi * 0.01,
              city->XueShu * 0.015 + city->MinSheng * 0.01, city->KaiHua * 0.015 + city->ShengYu * 0.01};
  for (std::size_t i = 0; i < gifts.size(); ++i) {
    const double weight = bent >= gifts.size() ? 0.7 : i == bent ? 0.9 : 0.6;
    gifts[i] = std::ceil(gifts[i] * city.story().random.range(0.8, 1.2) * weight * 0.8);
  }
  return gifts;
}

void note(Hero hero, const std::string& sentence) { hero.edit().Introduction += sentence; }
void noteAppraisal(Hero hero) { note(hero, "由举孝廉出仕，评为【" + getCommentInProse(hero) + "】。"); }

void sendAway(Hero hero, Influence faction) {
  setSimpleHero(hero);
  noteAppraisal(hero);
  const Hero ruler = faction.Leader();
  if (!ruler) return;
  const double closeness = getFriendlyDValue2(ruler, hero);
  if (closeness > devoted) {
    joinFamily(hero, ruler->ID);
    note(hero, "不为【" + ruler.FullName() + "】所录，仍心存感激，设法追随。");
  } else if (closeness >= estranged) {
    note(hero, "不得赏识，自谋出路。");
  } else if (hero->extra.quality != heroQuality::loyal) {
    addEnermyInfluence(hero, faction->ID);
    note(hero, "不为【" + ruler.FullName() + "】所录，怀恨在心。");
  }
}

void takeOn(Hero hero, City city, Nominee::Choice choice) {
  const Hero ruler = city.influence().Leader();
  const City capital = choice == Nominee::inCapital ? getCapital(city.influence()) : City();
  setInfluence(hero, HeroIdentity::official, city->InfluenceID, (capital ? capital : city)->ID);
  if (capital) note(hero, "由" + ruler.FullName() + "钦点进都城为官。");
  if (choice == Nominee::atHome) note(hero, "由" + ruler.FullName() + "指定在原籍地为官。");
  noteAppraisal(hero);
  if (!ruler || getFriendlyDValue2(hero, ruler) <= devoted) return;
  joinFamily(hero, ruler->ID);
  note(hero, "感恩君主提携，立誓效忠【" + ruler.FullName() + "】。");
}

}  // namespace

int countNominees(Influence faction) { return std::min(30, toInt(std::ceil(getPeopleCount(faction) / 200000))); }
int getNomineeLimit(int nominees) { return std::max(1, nominees * 4 / 10); }

std::string TalentRecommendation::why() const {
  return refuseIf(city.influence()->extra.select_genius2 > 0, "本年度选拔人才已有人选，请过目。");
}

std::string TalentRecommendation::apply() {
  const Influence faction = city.influence();
  Random& random = city.story().random;
  faction.edit().extra.select_genius2 = 1;
  const std::vector<City> homes = getInfluenceCity(faction, Look::mainCity);
  const std::size_t bent = random.index(allAttributes.size() + 1);
  std::vector<City> halls = random.randomSort(getAncestralHalls(city));
  halls.resize(countNominees(faction));  // each hall has one son at most
  found.clear();
  std::vector<Id> faces;
  for (City hall : halls) {
    const City home = homes.empty() ? city : random.pickCentred(homes);
    const Gifts gifts = faction.Leader() ? drawGiftsUnder(faction.Leader(), city) : drawGiftsOf(city, bent);
    found.push_back({makeNominee(city, home, hall, gifts)});
    tellApart(Hero(&found.back().row), faces);
  }
  return "";
}

int NomineeDecision::taken() const {
  return int(std::ssize(nominees) - std::ranges::count(nominees, Nominee::dismissed, &Nominee::choice));
}

std::string NomineeDecision::why() const {
  return refuseIf(taken() > getNomineeLimit(int(nominees.size())), "本轮察举孝廉只能选拔不超过四成人选。");
}

std::string NomineeDecision::apply() const {
  std::string first;
  for (const Nominee& nominee : nominees) {
    const Hero hero = addHero(nominee.row);
    setOrigin(hero, Origin::inspection);
    if (nominee.choice == Nominee::dismissed) {
      sendAway(hero, city.influence());
      continue;
    }
    takeOn(hero, city, nominee.choice);
    if (first.empty()) first = hero.FullName();
  }
  if (taken() == 0) return "本轮察举孝廉没有招揽到合适的人选。";
  return "本轮察举孝廉为主公招揽到人才" + first + (taken() > 1 ? fmt::format("等{}人。", taken()) : "。");
}
