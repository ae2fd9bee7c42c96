#pragma once
// What its owner decides about an academy: who teaches, what, and for whom.
#include "realm/throne/orders/order.hpp"

enum class AcademyPost { head, doctor, master, supervisor, officer };
constexpr int academyPostCount = 5;

Hero getAcademyStaff(City academy, AcademyPost post);
// He leaves the post that he held there before. Nobody: the post falls vacant.
void setAcademyStaff(City academy, AcademyPost post, Hero hero);

// Choosing the present course again ends it. What was delivered for the old one is lost.
void chooseCourse(City academy, int course);

// 兴学: the cities whose culture it raises every season, for a fee.
struct EducationPromotion {
  City city;
  std::vector<City> pupils;

  std::vector<City> cities() const;
  std::string why() const;
  Price price() const;
  std::string apply() const;
};
