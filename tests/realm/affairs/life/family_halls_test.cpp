#include "realm/affairs/life/family_halls.hpp"

#include "realm/affairs/governing/ancestral_halls.hpp"
#include "support/officer_fixture.hpp"

using testing::ElementsAre;

class FamilyHalls : public OfficerFixture {
 protected:
  std::vector<int> kindsAt(City city) const {
    std::vector<int> kinds;
    for (City hall : getAncestralHalls(city))
      kinds.push_back(story.reference.city_look[hall->LookID].Content.condition.type);
    return kinds;
  }
};

TEST_F(FamilyHalls, ALargeFamilyBuildsEachHallOnce) {
  hero.edit().FamilyName = "刘";
  hero.father(rival->ID);
  childOf(rival, "H4", 25);
  const Hero boy = childOf(hero, "H5", 1);
  boy.edit().HealthyID = HeroLife::child;
  initAncestralHall2Child(boy);
  EXPECT_EQ(story.cities.size(), 2u);

  childOf(rival, "H6", 20);
  childOf(hero, "H7", 4);
  initAncestralHall2Child(boy);
  initAncestralHall2Child(boy);
  EXPECT_THAT(kindsAt(abroad), ElementsAre(2));
  ASSERT_THAT(kindsAt(capital), ElementsAre(4, 3));
  const City hall = getAncestralHalls(capital).front();
  EXPECT_EQ(hall.influence(), han);
  EXPECT_EQ(hall->extra.builder, hero->ID);
  EXPECT_NEAR(hall->ZhiAn, 325, 75);
}
