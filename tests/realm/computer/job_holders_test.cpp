#include "realm/computer/job_holders.hpp"

#include "support/officer_fixture.hpp"

using testing::ElementsAre;
using JobHolders = OfficerFixture;

TEST_F(JobHolders, GovernorsComeFirstAndNobodyTwice) {
  capital.LeaderID(hero->ID);
  army("A1", lord, R"({"CounsellorID": "H3"})");
  EXPECT_THAT(getJob2Hero(han), ElementsAre(hero->ID, lord->ID));
  EXPECT_THAT(getJob2Hero(han, Jobs::governors), ElementsAre(hero->ID));
  EXPECT_THAT(getJob2Hero(han, Jobs::armyOfficers), ElementsAre(lord->ID, hero->ID));
  EXPECT_THAT(getJob2Hero(chu), ElementsAre());
}
