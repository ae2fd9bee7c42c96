#include "realm/affairs/examinations/county.hpp"

#include "base/id_list.hpp"
#include "base/lists.hpp"
#include "realm/affairs/computer/generated_officers.hpp"
#include "realm/affairs/life/allegiance.hpp"
#include "realm/world/city/residents.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/officer/age.hpp"
#include "realm/world/officer/attributes.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/kin.hpp"
#include "realm/world/officer/new_officer.hpp"
#include "realm/world/officer/roster.hpp"
#include "realm/world/officer/whereabouts.hpp"
#include "store/story.hpp"

namespace {

constexpr double mostGraduates = 300;
constexpr int ageOfGraduates = 18;
constexpr Id seatOfLearning = "C445"_id;

// What raises each of a graduate's four attributes besides his city: the faction's officials and its schools.
using GraduateBonus = std::array<double, 4>;

void takeAfter(Hero graduate, Hero father) {
  HeroRow& row = graduate.edit();
  graduate.father(father->ID);
  if (getCity2Place(father)) row.Place = father->Place;
  if (father.story().families.has(father->extra.family)) graduate.family(father->extra.family);
  row.extra.like = father->extra.like;
  row.FamilyName = father->FamilyName;
  for (Attribute attribute : allAttributes)
    addAttribute(graduate, attribute, std::ceil(getMathSQRT(getAttribute(father, attribute)) * 0.2));
}

HeroRow makeGraduate(City city, const GraduateBonus& bonus) {
  StoryInfo& story = city.story();
  const bool isWoman = city.influence() && city.influence()->extra.examination_sex > 0 && story.random.chance(0.1);
  HeroRow row = makeHero2GiveFriendly(city, Calling::commander, true, isWoman ? "女" : "男");
  initHeroNewLifespan(Hero(&row),
                      story.round() - ageOfGraduates * roundsPerYear - story.random.whole(1, roundsPerYear));
  row.Place = city->ID;
  const auto talent = [&](Attribute attribute, double chief, double lesser) {
    return std::ceil(getMathSQRT(chief) * 0.4 + getMathSQRT(lesser) * 0.2 + bonus[indexOf(attribute)] + 10 -
                     story.random.range(0, 20));
  };
  row.baseControl = talent(Attribute::control, city->JunShi, city->WuQi);
  row.basePower = talent(Attribute::power, city->WuQi, 1000 - city->ZhiAn);
  row.baseIntelligence = talent(Attribute::intelligence, city->XueShu, city->YiShu);
  row.baseKnowledge = talent(Attribute::knowledge, city->XueShu, city->GongYi);
  return row;
}

double countLooks(const std::vector<City>& places, std::string_view looks) {
  const std::vector<Id> wanted = splitIds(looks);
  return double(std::ranges::count_if(places, [&](City place) { return contains(wanted, Id(place->LookID)); }));
}

double countGraduates(const std::vector<City>& places, const std::vector<City>& cities) {
  const double learning =
      sumOf(cities,
            [](City city) {
              return (city->XueShu + city->ShengYu + city->MinZhong + 10. * double(city->TechnologyID.size())) *
                     city->People;
            }) /
      sumOf(cities, [](City city) { return 1. * city->People; });
  const double schools =
      countLooks(places, "L170,L194,L137,L112,L262,L245,L244,L231,L230,L229,L228,L195,L135,L110,L38,L26") +
      8 * sumOf(places, [](City place) { return place.isMatchCityLook(Look::academy); });
  const double sights = sumOf(places, [](City place) {
    return 3000 * (place->ID == seatOfLearning) + 100 * place.isMatchCityLook(Look::landmark);
  });
  return std::min(mostGraduates, std::ceil(getMathSQRT(schools * learning + sights)));
}

GraduateBonus bonusOf(Influence faction, const std::vector<City>& places) {
  struct Source {
    const char *looks, *offices;
  };
  constexpr Source sources[] = {
      {"L159,L174,L176,L161,L175", "O219,O256,O310"},
      {"L105,L107,L118,L119,L130,L132,L143,L144,L180,L190,L214,L215,L216,L217,L218,L219,L250,L255,L161,L175",
       "O270,O389,O269,O251,O301"},
      {"L262,L194,L228,L229,L232,L233,L226,L227,L230,L231,L110,L135,L170,L195,L153,L313,L314,L156,L155,L224,L225",
       "O182,O242,O388"},
      {"L173,L252,L159,L142,L169", "O183,O184,O185,O186"}};
  const std::vector<Hero> officers = getInfluenceHero(faction);
  const auto lastHolder = [&](std::string_view offices) {
    const auto holders = filtered(
        officers, [wanted = splitIds(offices)](Hero officer) { return compareArray(*officer->OfficalID, wanted); });
    return holders.empty() ? Hero() : holders.back();
  };
  const Hero chancellor = lastHolder("O16");
  GraduateBonus bonus{};
  for (Attribute attribute : allAttributes) {
    const Source& source = sources[indexOf(attribute)];
    double& sum = bonus[indexOf(attribute)];
    sum = std::ceil(getMathSQRT(countLooks(places, source.looks)));
    if (chancellor) sum += 0.3 * getMathSQRT(getAttribute(chancellor, attribute));
    if (const Hero teacher = lastHolder(source.offices)) sum += getMathSQRT(teacher.Control());
  }
  return bonus;
}

std::vector<Hero> fathersIn(City city) {
  // A son of the ruler would stand in line to the throne.
  return filtered(getServants(city), [](Hero man) {
    return isMale(man) && getHeroAge(man) >= 40 && getHeroAge(man) <= 60 && getChildren(man).size() < 3;
  });
}

// The first of them become children of these fathers.
void makeHero2Examination(City city, int count, std::vector<Hero> fathers, const GraduateBonus& bonus) {
  if (count <= 0) return;
  fathers = city.story().random.randomSort(std::move(fathers));
  for (int number = 0; number < count; ++number) {
    const Hero graduate = addHero(makeGraduate(city, bonus));
    if (number < std::ssize(fathers)) takeAfter(graduate, fathers[number]);
    writeBiography(graduate);
    graduate.edit().Introduction +=
        "于" + getYeartoString(city.story().round()) + "年一月参加岁考成绩优异，获得贡生资格。";
    setInfluence(graduate, HeroIdentity::candidate, city->InfluenceID, city->ID);
    graduate.edit().isShow = 0;
    setOrigin(graduate, Origin::tributeStudent);
  }
}

}  // namespace

std::optional<int> holdCountyExamination(Influence faction) {
  const std::vector<City> places = getInfluenceCity(faction), cities = getInfluenceCity(faction, Look::mainCity);
  const double people = sumOf(cities, [](City city) { return 1. * city->People; });
  if (people <= 0) return {};
  const double graduates = countGraduates(places, cities);
  const GraduateBonus bonus = bonusOf(faction, places);
  int found = 0;
  for (City city : cities) {
    const int count = toInt(roundHalfUp(graduates * city->People / people));
    makeHero2Examination(city, count, fathersIn(city), bonus);
    found += count;
  }
  return found;
}
