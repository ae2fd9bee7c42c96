#include "realm/throne/council/meeting.hpp"

#include "base/lists.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/officials.hpp"

namespace {

constexpr int rulerAndCounsellor = 2;

}  // namespace

Meeting::Meeting(City seat, std::vector<Hero> present)
    : city(seat), attendees(std::move(present)), points(rulerAndCounsellor + static_cast<int>(attendees.size())) {}

std::vector<Hero> Meeting::idleAttendees() const {
  return filtered(attendees, [this](Hero hero) {
    return hero->isAction == 0 && isLive(hero) && !isPrisoner(hero) && hero->InfluenceID == city->InfluenceID;
  });
}

std::string whyNoDebate(const Meeting& meeting) {
  if (!isCity2Player(meeting.city)) return "此城非我方所有。";
  return meeting.points > 0 ? "" : "议事次数已用完。";
}

void adjourn(const Meeting& meeting) { markUsed(meeting.faction().Leader()); }
