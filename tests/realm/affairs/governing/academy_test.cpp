#include "realm/affairs/governing/courses.hpp"
#include "realm/affairs/governing/graduation.hpp"
#include "realm/affairs/governing/two_cities.hpp"
#include "realm/world/city/residents.hpp"
#include "realm/world/officer/codes.hpp"
#include "realm/world/officer/identity.hpp"

namespace {

struct Academy : TwoCities {
  const Hero liu = ruler("LIU", home, R"({"Friendly": 400})");
  const City school = place("SCHOOL", han, R"({"LookID": "L26", "LevelID": "L4", "ShengYu": 400})");
  const Hero head = governor("HEAD", school, R"({"Control": 100, "Knowledge": 81})");

  std::vector<Hero> graduates() const {
    return story.heroes.where([](Hero hero) { return originOf(hero) == Origin::academy; });
  }
};

TEST_F(Academy, CourseStaffAndPlaceMakeTheProspect) {
  EXPECT_EQ(getHeroCount2Learning(school), 0);
  school.edit().extra.learning_type = 8;
  head.edit().extra.skill = {heroSkill::charge, heroSkill::charge, heroSkill::farming};
  const GraduateProspect prospect = getProspect2Learning(school);
  EXPECT_EQ(prospect.attributes, (std::array<double, 4>{20 + 10 + 5, 20 + 9 + 5, 50 + 9 + 6, 40 + 9 + 6}));
  EXPECT_EQ((std::array{prospect.battleSkills, prospect.intelligenceSkills, prospect.manageSkills, prospect.friendly}),
            (std::array<double, 4>{2, 16, 13, 20}));
  EXPECT_THAT(prospect.ambitions, testing::ElementsAre("A5"_id, "A2"_id, "A3"_id));
  EXPECT_EQ(getHeroCount2Learning(school), 3);
}

TEST_F(Academy, OnceSuppliedItFillsItsPostsAndGraduatesEverySeason) {
  const Hero learned = officer("LEARNED", school, R"({"Knowledge": 90, "Intelligence": 90})");
  const Hero other = officer("OTHER", school);
  const City hall = facility("HALL", school, "L600"_id);
  LookContent& house = story.reference.city_look.edit(hall->LookID)->Content;
  house.condition.familyname = "测";
  school.edit().extra.learning_type = 1;
  resetSpeciality2Learning(school, 3);
  EXPECT_EQ(getLackSpecialityCount2Influence(school, Id("兵家书籍")), 16);
  updateLearningHero(school);
  EXPECT_TRUE(graduates().empty());

  school.edit().extra.learning_resource = {};
  updateLearningHero(school);
  EXPECT_EQ(LearningDoctor(school), learned);
  EXPECT_EQ(LearningMaster(school), other);
  const std::vector<Hero> made = graduates();
  ASSERT_EQ(made.size(), 3u);
  EXPECT_TRUE(made[0]->Introduction.starts_with("测")) << made[0]->Introduction;
  const Hero plain = made[1];
  EXPECT_NE(plain->FamilyName, "测");
  EXPECT_THAT(plain->baseControl, between(57, 67));
  EXPECT_EQ(plain->extra.skill.size(), 12u);
  EXPECT_EQ(plain->Place, home->ID);
  EXPECT_EQ(plain->Position, school->ID);
  EXPECT_EQ(plain->InfluenceID, han->ID);
  EXPECT_EQ(plain->Friendly, 370);
}

}  // namespace
