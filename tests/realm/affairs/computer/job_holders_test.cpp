#include "realm/affairs/computer/job_holders.hpp"

#include "support/officer_fixture.hpp"

using JobHolders = OfficerFixture;

TEST_F(JobHolders, GovernTheirLordsCitiesOrServeInHisArmies) {
  const Hero counsellor = officer("H4", capital), idle = officer("H5", capital);
  for (const char* atHome : {"I1", "I6"})  // a grown daughter, a consort
    officer(atHome, capital).edit().IdentityID = Id(atHome);
  capital.LeaderID(hero->ID);
  abroad.LeaderID(idle->ID);
  army("A1", lord, R"({"CounsellorID": "H4"})");
  EXPECT_TRUE(holdsPost(hero) && holdsPost(lord) && holdsPost(counsellor));
  EXPECT_THAT(getIdleOfficers(han), testing::ElementsAre(idle));
}
