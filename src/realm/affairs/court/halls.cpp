#include "realm/affairs/court/halls.hpp"

#include "base/text.hpp"
#include "realm/affairs/court/court.hpp"
#include "realm/world/city/palace.hpp"
#include "realm/world/common/note_topics.hpp"
#include "realm/world/common/reports.hpp"
#include "realm/world/officer/codes.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/skills.hpp"
#include "store/story.hpp"

namespace {

using namespace heroSkill;
constexpr HallTeaching teachings[] = {
    {{divination, skyFire, exploration}, {"F5"_id, "F12"_id}},
    {{craftsmanship, farming, winHearts}, {"F1"_id, "F7"_id}},
    {{eloquence, benevolence, winHearts}, {"F10"_id, "F11"_id}},
    {{eloquence, rally, trade}, {"F13"_id, "F5"_id}},
    {{medicine, confusion, winHearts}, {"F7"_id, "F10"_id}},
    {{craftsmanship, crossbows, exploration}, {"F7"_id, "F3"_id}},
    {{discipline, speed, benevolence}, {"F4"_id, "F8"_id}},
    {{medicine, divination, winHearts}, {"F14"_id, "F15"_id}},
    {{ambush, confusion, winHearts}, {"F13"_id, "F2"_id}},
    {{rally, discipline, eloquence}, {"F1"_id, "F9"_id}},
    {{craftsmanship, divination, exploration}, {"F5"_id, "F12"_id}},
    {{charge, volley, raid}, {"F2"_id, "F10"_id}},
};
static_assert(std::size(teachings) == std::size(palaceHalls));

Map<Id> Palace::*seatsOf(HallCourse course) {
  return course == HallCourse::skills ? &Palace::building_skill : &Palace::building_formation;
}

Id keyOf(Hall hall) { return Id(palaceHalls[std::size_t(hall)].key); }

void study(City palace, Hall hall, HallCourse course) {
  const Hero student = getHallStudent(palace, hall, course);
  if (!student) return;
  StoryInfo& story = palace.story();
  const bool ofSkills = course == HallCourse::skills;
  const HallTeaching& teaching = getHallTeaching(hall);
  std::vector<std::string> raised;
  for (Id subject : ofSkills ? std::span<const Id>(teaching.skills) : std::span<const Id>(teaching.formations)) {
    const int levels = toInt(roundHalfUp(getHallLevel(palace, hall) * 0.7 * story.random.unit()));
    for (int level = 0; level < std::min(levels, highestLevel); ++level)
      ofSkills ? addSkill(student, subject) : addFormation(student, subject);
    if (levels > 0)
      raised.push_back("【" + (ofSkills ? getSkillName(story, subject) : getFormationName(story, subject)) + "】");
  }
  if (raised.empty()) return;
  reportHall(story, hall,
             fmt::format("【{}】提升了{}{}", student.FullName(), join(raised, "、"),
                         ofSkills ? "的技能级别。" : "的阵型级别。"));
}

}  // namespace

double getHallLevel(City palace, Hall hall) { return palace->extra.king_palace.palace_building[std::size_t(hall)]; }

void reportHall(StoryInfo& story, Hall hall, const std::string& what, City where) {
  addMutingInfo(story, {fmt::format("{} · {}影响下，{}", hallsSway, palaceHalls[std::size_t(hall)].name, what),
                        noteTopic::throne, where ? std::optional(where.point()) : std::nullopt});
}

const HallTeaching& getHallTeaching(Hall hall) { return teachings[std::size_t(hall)]; }

Hero getHallStudent(City palace, Hall hall, HallCourse course) {
  const Id* seat = (palace->extra.king_palace.*seatsOf(course)).find(keyOf(hall));
  const Hero student = seat ? palace.story().heroes[*seat] : Hero();
  return isHero2Player(student) ? student : Hero();
}

void setHallStudent(City palace, Hall hall, HallCourse course, Hero student) {
  Map<Id>& seats = palace.edit().extra.king_palace.*seatsOf(course);
  if (student) seats[keyOf(hall)] = student->ID;
  else seats.erase(keyOf(hall));
}

void refreshPalace2KingEffect(Hero king) {
  const City palace = getPlayersPalace(king);
  if (!palace) return;
  for (HallCourse course : {HallCourse::skills, HallCourse::formations})
    for (std::size_t hall = 0; hall < palaceHalls.size(); ++hall) study(palace, Hall(hall), course);
}
