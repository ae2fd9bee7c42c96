#include "realm/throne/places/academy_orders.hpp"

#include "base/number_text.hpp"
#include "realm/affairs/governing/courses.hpp"
#include "realm/throne/orders/refusals.hpp"
#include "realm/world/city/academy.hpp"
#include "realm/world/faction/faction.hpp"
#include "store/story.hpp"

namespace {

// By AcademyPost; the head is the place's governor.
constexpr Id CityExtra::*chairs[academyPostCount] = {nullptr, &CityExtra::learning_doctor, &CityExtra::learning_master,
                                                     &CityExtra::learning_supervise, &CityExtra::learning_officer};

void seat(City academy, int post, Id hero) {
  if (chairs[post]) academy.edit().extra.*chairs[post] = hero;
  else academy.LeaderID(hero);
}

}  // namespace

Hero getAcademyStaff(City academy, AcademyPost post) {
  const auto chair = chairs[static_cast<int>(post)];
  return chair ? academy.holderOfPost(academy->extra.*chair) : academy.Leader();
}

void setAcademyStaff(City academy, AcademyPost post, Hero hero) {
  for (int other = 0; hero && other < academyPostCount; ++other)
    if (getAcademyStaff(academy, AcademyPost(other)) == hero) seat(academy, other, {});
  seat(academy, static_cast<int>(post), hero->ID);
}

void chooseCourse(City academy, int course) {
  academy.edit().extra.learning_type = academy->extra.learning_type == course ? 0 : course;
  resetSpeciality2Learning(academy, getHeroCount2Learning(academy));
}

std::vector<City> EducationPromotion::cities() const { return getInfluenceCity(city.influence(), Look::mainCity); }

std::string EducationPromotion::why() const {
  const bool canEnd = !city->extra.vitalize_education.empty();
  return pupils.empty() ? refuseIf(!canEnd, chooseSomething) : whyNotAmong(pupils, cities());
}

Price EducationPromotion::price() const { return {.later = "每季 " + doNumber(sumOf(pupils, getEducationFee), "两")}; }

std::string EducationPromotion::apply() const {
  std::vector<Id>& list = city.edit().extra.vitalize_education;
  list.clear();
  for (City pupil : pupils) list.push_back(pupil->ID);
  if (list.empty()) return "主公，【" + city.Name() + "】不再兴学于各城。";
  return fmt::format("主公，【{}】将每季兴学于{}座城池。", city.Name(), list.size());
}
