#include "realm/affairs/court/sittings.hpp"

#include <fmt/format.h>

#include "base/lists.hpp"
#include "base/text.hpp"
#include "realm/world/city/palace.hpp"
#include "realm/world/city/residents.hpp"
#include "realm/world/faction/faction.hpp"
#include "store/story.hpp"

namespace {

std::size_t seatsOf(Influence faction) {
  constexpr int leastSeats = 14, seatsARank = 2, lowestRank = 12;
  const int rank = faction->StyleID.number();
  return leastSeats + (rank >= 1 && rank <= lowestRank ? seatsARank * (lowestRank + 1 - rank) : 0);
}

}  // namespace

std::string whyNoMeeting(City city) {
  const Hero counsellor = city.influence().Counsellor();
  if (city.story().date().isFstRoundOfMonth() && counsellor && counsellor->Position == city->ID) return "";
  return "议政必须在每月上旬举行，君主和军师必须同城。";
}

std::vector<Hero> drawAttendees(City city) {
  const Influence faction = city.influence();
  std::vector<Hero> attendees = filtered(getCityHero2Offical(city), [&](Hero hero) {
    return hero->ID != faction->LeaderID && hero->ID != faction->CounsellorID;
  });
  if (attendees.size() <= seatsOf(faction)) return attendees;
  attendees = city.story().random.randomSort(std::move(attendees));
  attendees.resize(seatsOf(faction));
  return attendees;
}

std::string callToCouncil(const std::vector<Hero>& attendees, const std::string& seat) {
  constexpr int rulerAndCounsellor = 2;
  return fmt::format(
      "主公，目前{}城下共有{}人参会，请问是否开始议政？会后，主公本旬不再亲办访贤、教子等事，其余政令照常。",
      seat.empty() ? "" : "【" + seat + "】", attendees.size() + rulerAndCounsellor);
}

std::string whyNoAudience(City city) {
  const City palace = getPalace(city);
  const Hero emperor = getKing(city.influence());
  std::vector<std::string> lacking;
  if (!emperor || emperor->Position != city->ID) lacking.push_back("天子不在本城");
  if (!palace) lacking.push_back("城中没有皇宫");
  else if (palace->extra.king_palace.support_enough[0] <= 0) lacking.push_back("前廷供给不足");
  if (!city.story().date().isSecRoundOfMonth()) lacking.push_back("尚非中旬");
  if (lacking.empty()) return "";
  return "眼下" + join(lacking, "，") +
         "。觐见天子必须在每月中旬举行，天子和君主必须同城且城内必须建成皇宫，同时皇宫的前廷供给要满足。";
}
