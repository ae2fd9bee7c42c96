#include <span>

#include "realm/affairs/computer/generated_officers.hpp"
#include "realm/affairs/court/court.hpp"
#include "realm/affairs/life/allegiance.hpp"
#include "realm/throne/decrees/catalogue.hpp"
#include "realm/world/city/residents.hpp"
#include "realm/world/faction/codes.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/officer/age.hpp"
#include "realm/world/officer/codes.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/new_officer.hpp"
#include "realm/world/officer/roster.hpp"
#include "realm/world/officer/skills.hpp"
#include "store/cities.hpp"

namespace {

enum SearchChoice { placement, profile, region };
enum class Placement { capital, onTheSpot, palace, atLarge };
constexpr std::size_t skillsOfARecruit = 5;

struct TalentProfile {
  const char* name;
  double control, power, intelligence, knowledge;
  Id personality, ambition, quality;
  std::span<const Id> skills;
};
using namespace heroPersonality;
using namespace heroQuality;
constexpr TalentProfile profiles[] = {
    {"忠诚可靠 · 领兵之才", 65, 50, 30, 20, resolute, heroAmbition::content, loyal, HERO_SKILL_BATTLE},
    {"忠义刚烈 · 先锋之才", 50, 70, 20, 10, rash, heroAmbition::selfless, loyal, HERO_SKILL_BATTLE},
    {"刚正谨慎 · 王佐之才", 25, 15, 70, 55, cautious, heroAmbition::content, righteous, HERO_SKILL_INTELLIGENCE},
    {"正直廉洁 · 理政之才", 20, 15, 50, 75, steady, heroAmbition::hermit, righteous, HERO_SKILL_MANAGE},
    {"行为怪异 · 诡诈之才", 20, 15, 65, 60, steady, heroAmbition::hermit, selfish, HERO_SKILL_INTELLIGENCE},
    {"鞠躬尽瘁 · 治国之才", 65, 15, 60, 65, resolute, heroAmbition::minister, righteous, HERO_SKILL_INTELLIGENCE}};

DecreeOffers offerProfiles(const Motion&) {
  std::vector<std::string> names;
  for (const TalentProfile& one : profiles) names.push_back(one.name);
  return offersInOrder(names);
}

DecreeOffers offerRegions(const Motion& motion) {
  DecreeOffers offers;
  for (int number = 1; number <= 13; ++number) {
    const Id id("A" + std::to_string(number));
    const std::size_t districts = getAllCityArea2Area(motion.story(), id).size();
    offers.push_back({.name = motion.story().reference.area[id].Area,
                      .id = id,
                      .value = static_cast<double>(districts),
                      .order = number,
                      .note = std::to_string(districts) + " 郡"});
  }
  std::ranges::stable_sort(offers, std::greater(), &DecreeOffer::value);
  return offers;
}

void drawAbilities(HeroRow& row, const TalentProfile& bent, Hero seeker, City city) {
  const auto draw = [&](double base, double seekers, double culture, double moreCulture) {
    return std::ceil(base + getMathSQRT(seekers) + getMathPow(culture, 0.3) + getMathPow(moreCulture, 0.3) +
                     city.story().random.range(0, 6));
  };
  row.baseControl = draw(bent.control, seeker.Control(), city->JunShi, 0);
  row.basePower = draw(bent.power, seeker.Power(), city->WuQi, 1000 - city->ZhiAn);
  row.baseIntelligence = draw(bent.intelligence, seeker.Intelligence(), city->XueShu, city->YiShu);
  row.baseKnowledge = draw(bent.knowledge, seeker.Knowledge(), city->XueShu, city->ZongJiao);
}

Hero findTalent(City city, const TalentProfile& bent, Hero seeker) {
  Random& random = city.story().random;
  HeroRow row = makeHero2GiveFriendly(city, Calling::commander);
  const Hero recruit(&row);
  row.BirthRound = city.story().round() - toInt(random.randomNumber(20 * roundsPerYear, 30 * roundsPerYear));
  row.DeathRound = row.BirthRound + toInt(random.randomNumber(40, 70)) * roundsPerYear;
  row.CultureID = cultureCode::heartland;
  row.Place = city->ID;
  row.extra.personality = bent.personality;
  row.extra.ambition = bent.ambition;
  row.extra.quality = bent.quality;
  drawAbilities(row, bent, seeker, city);
  recruit.ThumbPath(getHeroNewImage(recruit));
  row.SoloID = getHeroNewSolo(recruit);
  initHeroNewFormation(recruit);
  initHeroNewLike(recruit);
  row.isShow = 1;
  row.extra.skill = {};
  const std::vector<Id> skills = random.randomSort(std::vector<Id>(bent.skills.begin(), bent.skills.end()));
  for (Id skill : std::span(skills).first(skillsOfARecruit)) addSkill(recruit, skill);
  writeBiography(recruit);
  return addHero(row);
}

void findFather(Hero recruit, const std::vector<Hero>& residents) {
  for (Hero elder : residents) {
    const int older = getHeroAge(elder) - getHeroAge(recruit);
    if (!isMale(elder) || elder->FamilyName != recruit->FamilyName || older <= 20 || older >= 40) continue;
    recruit.father(elder->ID);
    recruit.family(elder->extra.family);
    return;
  }
}

void place(Hero recruit, City home, const Motion& motion, City capital) {
  const auto wish = static_cast<Placement>(toInt(motion.pick(placement).value));
  const Hero king = motion.sitting.king;
  if (wish == Placement::palace && king && addOffical2King(king, recruit)) return enterCourt(recruit, king);
  const City post = wish == Placement::atLarge ? City() : wish == Placement::onTheSpot ? home : capital;
  if (post.influence()) return setInfluence(recruit, HeroIdentity::official, post->InfluenceID, post->ID);
  setSimpleHero(recruit);
  recruit.Position(home->ID);
}

Enactment searchForTalent(const Motion& motion) {
  StoryInfo& story = motion.story();
  const City capital = getSeatOrAnyCity(motion.faction());
  int total = 0;
  for (const Area2Row* district : getAllCityArea2Area(story, motion.pick(region).id)) {
    const City city = story.cities[district->Capital];
    if (!city) continue;
    const std::vector<Hero> residents = getCityHero(city);
    for (int left = story.random.chance(.5) ? 2 : 1; left > 0; --left, ++total) {
      const Hero recruit = findTalent(city, profiles[toInt(motion.pick(profile).value)], motion.proposer);
      findFather(recruit, residents);
      place(recruit, city, motion, capital);
    }
  }
  return {.notice = "本次纳贤已完成，共招募" + std::to_string(total) + "人。"};
}

}  // namespace

Decree talentSearchDecree() {
  const auto placements = [](const Motion&) { return offersInOrder({"京师留用", "就地任用", "皇宫内侍", "在野候命"}); };
  return {
      .title = "广纳贤才",
      .about = "遣提案人往一州寻访，每郡可得贤才一至二人",
      .help = 156,
      .choices = {{.label = "任用", .title = "选择任命方向", .missing = "请选择任用方向。", .offers = placements},
                  {.label = "能力", .title = "选择能力偏向", .missing = "请选择能力偏向。", .offers = offerProfiles},
                  {.label = "选材", .title = "选择选材偏向", .missing = "请选择选材偏向。", .offers = offerRegions}},
      .memorial =
          [](const Motion& m) {
            return "启奏圣上，方今天下多事，正是需才之际。臣恳请圣恩，允臣往" + namedIn(m, region) + "寻访" +
                   namedIn(m, profile) + "，以" + namedIn(m, placement) + "。";
          },
      .reply = [](const Motion& m) { return "准奏。着卿即刻启程" + namedIn(m, region) + "，为朕广搜贤才！"; },
      .apply = searchForTalent};
}
