#include "realm/affairs/life/posthumous_title.hpp"

#include <span>

#include "base/lists.hpp"
#include "realm/world/officer/affinity.hpp"
#include "realm/world/officer/character.hpp"
#include "realm/world/officer/clan.hpp"
#include "realm/world/officer/history.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/kin.hpp"
#include "realm/world/officer/salary.hpp"
#include "realm/world/officer/skills.hpp"

namespace {

constexpr double leastMerit = 6000;

struct Title {
  const char* name;
  double value;  // the lowest score that earns it
};
constexpr Title civilAndMilitaryTitles[] = {{"忠武", 480}, {"忠文", 465}, {"忠定", 450}, {"忠肃", 435}, {"忠毅", 420},
                                            {"忠敬", 405}, {"忠节", 390}, {"忠介", 375}, {"忠安", 365}};
constexpr Title civilTitles[] = {
    {"文正", 300}, {"文贞", 285}, {"文忠", 271}, {"文端", 257}, {"文定", 244}, {"文简", 232}, {"文懿", 221},
    {"文肃", 210}, {"文毅", 199}, {"文宪", 189}, {"文庄", 180}, {"文敬", 171}, {"文裕", 162}, {"文节", 154},
    {"文清", 146}, {"文洁", 125}, {"文敏", 119}, {"文达", 113}, {"文瓴", 108}, {"文宜", 102}, {"文祺", 97},
    {"文沃", 92},  {"文迩", 88},  {"文仁", 83},  {"文品", 79},  {"文守", 75},  {"文奋", 71},  {"文刚", 68},
    {"文和", 64},  {"文晋", 61},  {"文康", 58},  {"文则", 55},  {"文修", 52},  {"文策", 50},  {"文博", 47},
    {"文宁", 45},  {"文谬", 43}};
constexpr Title militaryTitles[] = {
    {"武忠", 360}, {"武勇", 338}, {"武毅", 318}, {"武敏", 299}, {"武肃", 281}, {"武靖", 264}, {"武烈", 248},
    {"武襄", 233}, {"武顺", 219}, {"武僖", 206}, {"武正", 194}, {"武昭", 182}, {"武章", 171}, {"武尊", 161},
    {"武权", 151}, {"武威", 142}, {"武阿", 134}, {"武荣", 126}, {"武泰", 118}, {"武英", 111}, {"武佩", 104},
    {"武守", 98},  {"武尚", 92},  {"武登", 87},  {"武冠", 82},  {"武豪", 77},  {"武怀", 72},  {"武晃", 68},
    {"武净", 64},  {"武俊", 60},  {"武克", 56},  {"武坤", 53},  {"武伦", 50},  {"武佐", 47},  {"武修", 44},
    {"武信", 41},  {"武策", 39},  {"武贲", 36},  {"武宁", 34}};

std::string highestEarned(std::span<const Title> titles, double score) {
  for (const Title& title : titles)
    if (title.value <= score) return title.name;
  return "";
}

// What he merely found, which is noted without a count, is no service.
double civilScore(Hero hero) {
  double amounts = 0;
  double averages = 0;
  for (const auto& [record, achievement] : hero->extra.hero_record) {
    if (achievement.c == 0 || isOneOf(record, {"R25"_id, "R26"_id, HeroRecord::recruits, "R31"_id})) continue;
    amounts += std::trunc(achievement.a);
    averages += std::trunc(achievement.a) / std::max(1.0, std::trunc(achievement.c));
  }
  return getMathSQRT(amounts) + 0.1 * averages + getMathSQRT(hero.Intelligence() + hero.Knowledge());
}

double militaryScore(Hero hero) {
  const HeroExtra& extra = hero->extra;
  const double victories = extra.annihiation_army + extra.annihiation_city;
  const double defeats = extra.be_annihiation + extra.retreat_count;
  return getMathSQRT(extra.battle_days) * victories / std::max(1.0, victories + defeats) + victories - defeats +
         getMathSQRT(hero.Control() + hero.Power());
}

double loyaltyScore(Hero hero) {
  const Hero ruler = hero.influence().Leader();
  const double kinship = ruler && getLeader2Family(hero) == ruler ? 10 : 0;
  return getMathSQRT(hero->extra.good_opinion) + kinship + getMathPow(getFriendlyDValue2(hero, ruler), 0.4) +
         byTrait(hero->extra.quality, {10, -5, 0, 2, -20});
}

double careerScore(Hero hero) {
  const double places = sumOf(hero->extra.history_evaluate, [](const RankingEntry& ranking) { return ranking.n; });
  const double learning = getMathSQRT(getHeroSkill(hero).size()) + getMathSQRT(hero->extra.formation.size());
  return getMathPow(hero->Credit, 0.3) + getMathPow(getTotalIncome(hero), 0.3) + learning - getMathSQRT(places);
}

bool isDistinguished(Hero hero) {
  const Influence faction = hero.influence();
  return isHero2Player(hero) && isLive(hero) && faction && faction->LeaderID != hero->ID && hero->Credit > leastMerit &&
         !hero->OfficalID.empty();
}

}  // namespace

std::string getDeadTitle(double score, bool civil) {
  if (std::string title = highestEarned(civilAndMilitaryTitles, score); !title.empty()) return title;
  return civil ? highestEarned(civilTitles, score) : highestEarned(militaryTitles, score);
}

std::string getDeadTitle(Hero hero) {
  if (!isDistinguished(hero)) return "";
  const double civil = civilScore(hero);
  const double military = militaryScore(hero);
  return getDeadTitle(careerScore(hero) + civil + military + loyaltyScore(hero), civil > military);
}

void setDeadTitle(Hero hero) {
  if (hasKin(hero)) return;
  if (std::string title = getDeadTitle(hero); !title.empty()) hero.edit().extra.dead_title = std::move(title);
}
