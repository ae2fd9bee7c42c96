#include "realm/throne/rites/almanac.hpp"

#include "base/lists.hpp"
#include "realm/world/city/attached.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/scores.hpp"
#include "realm/world/officer/skills.hpp"
#include "realm/world/offices/offices.hpp"

namespace {

constexpr double pointsAMapPoint = 0.3;
constexpr Id calendarTechnologies[] = {"T72"_id, "T89"_id, "T96"_id};

// One inside the walls has no point of its own.
MapPoint getStandpoint(City observatory) {
  return (observatory->PositionX > 0 ? observatory : getMainCity(observatory)).point();
}

double getAstronomersScore(Influence faction) {
  const auto astronomers =
      filtered(getInfluenceHero(faction), [offices = getOfficesServing(faction.story(), "历法")](Hero hero) {
        return compareArray(offices, hero->OfficalID);
      });
  const double wit = sumOf(astronomers, [](Hero hero) {
    return hero.Intelligence() + hero.Knowledge() + 10 * isHaveSkill(hero, heroSkill::divination);
  });
  return 100 * static_cast<double>(astronomers.size()) + getMathSQRT(wit);
}

}  // namespace

std::string whyNoSkySurvey(Influence faction) {
  if (getInfluenceCity(faction, Look::observatory).size() >= 2) return "";
  return "天文建筑数量不足。建设有两个或以上的【观星】或【司天】，可以测量天文，制定历法，增进农业生产。";
}

SkySurvey surveySky(Influence faction) {
  SkySurvey survey{getInfluenceCity(faction, Look::observatory)};
  for (City one : survey.observatories)
    for (City other : survey.observatories) {
      const MapPoint from = getStandpoint(one), to = getStandpoint(other);
      const double east = (to.x - from.x) * pointsAMapPoint, south = (to.y - from.y) * pointsAMapPoint;
      survey.eastWest = std::max(survey.eastWest, east);
      survey.northSouth = std::max(survey.northSouth, south);
      survey.baseline = std::max(survey.baseline, distance({}, {east, south}));
    }
  survey.density = static_cast<double>(survey.observatories.size()) / std::max(1.0, getMathSQRT(getArea(faction)));
  for (City city : getInfluenceCity(faction, Look::mainCity))
    survey.technologies += sumOf(calendarTechnologies, [&](Id one) { return contains(city->TechnologyID, one); });
  survey.officials = getAstronomersScore(faction);
  survey.bonus = getMathSQRT(survey.northSouth + survey.eastWest + survey.baseline + survey.officials) *
                 survey.density * (1 + 0.001 * survey.technologies);
  return survey;
}

bool isCalendarRevised(Influence faction) { return faction->extra.calendar_effect >= 0; }

void reviseCalendar(Influence faction) {
  if (!isCalendarRevised(faction)) faction.edit().extra.calendar_effect = surveySky(faction).bonus;
}
