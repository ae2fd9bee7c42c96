#pragma once
#include "realm/throne/council/measure.hpp"
#include "realm/world/officer/skills.hpp"
#include "support/officer_fixture.hpp"

// The player's council in his capital, the seat of a sub-region, with its governor as the one attendee.
class CouncilFixture : public OfficerFixture {
 protected:
  CouncilFixture() {
    story.reference.area2.add({.ID = "PX"_id, .Name = "京兆", .Capital = capital->ID});
    capital.AreaID("PX"_id);
    capital.LeaderID(hero->ID);
    capital.edit().extra.money = 0;
    han.edit().Money = 1000000;
    meeting.points = 20;
  }

  std::string enactAll(const CouncilMeasure& measure) { return enactMeasure(meeting, measure, measure.entries); }
  static void teach(Hero pupil, Id skill, int level) {
    while (isHaveSkill(pupil, skill) < level) addSkill(pupil, skill);
  }

  Meeting meeting{capital, {hero}};
};
