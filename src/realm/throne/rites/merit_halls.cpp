#include "realm/throne/rites/merit_halls.hpp"

#include "base/lists.hpp"
#include "realm/throne/rites/service_records.hpp"
#include "realm/world/city/statistics.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/officer/affinity.hpp"
#include "realm/world/officer/codes.hpp"
#include "realm/world/officer/history.hpp"
#include "realm/world/officer/opinion.hpp"
#include "realm/world/officer/salary.hpp"
#include "store/story.hpp"

namespace {

using namespace HeroRecord;

// The halls also weigh achievements that nothing notes yet: those without a name.
double achieved(Hero hero, std::initializer_list<Id> records) {
  return sumOf(records, [&](Id record) { return getAdd2Record(hero, record); });
}

double scoreGoverning(Hero hero) {
  return sumOf(std::array{agriculture, commerce, industry, walls, loyalty, order, livelihood, "R8"_id}, [&](Id record) {
    const double amount = getAdd2Record(hero, record);
    return amount + std::pow(amount / std::max(1.0, getCount2Record(hero, record)), 2);
  });
}

double scoreWar(Hero hero) {
  const HeroExtra& deeds = hero->extra;
  const auto times = [&](Id event) { return getCount2History(hero, event); };
  return deeds.battle_days + 30 * deeds.annihiation_army + 10 * deeds.annihiation_city - deeds.retreat_count -
         50 * deeds.be_annihiation + 20 * times(LifeEvent::armyDestroyed) + 300 * times(LifeEvent::factionDestroyed) +
         10 * times(LifeEvent::cityTaken) + 60 * times(LifeEvent::wounded);
}

// It is the distance from the ruler that counts: loyalty is worth more in one who is not his friend.
double scoreLoyalty(Hero hero) {
  return (hero->extra.quality == heroQuality::loyal ? 300 : 0) + getHeroGoodOpinion(hero) + hero->Honor +
         getFriendlyDValue(hero, hero.influence().Leader()) + getMathSQRT(hero->Credit) +
         getMathSQRT(getTotalIncome(hero)) + 10 * achieved(hero, {peopleWonOver}) + achieved(hero, {"R9"_id, "R10"_id});
}

double scoreErrands(Hero hero) {
  return 50 * achieved(hero, {"R17"_id, "R18"_id, "R19"_id, "R20"_id, "R21"_id}) + 0.01 * achieved(hero, {"R25"_id}) +
         achieved(hero, {"R26"_id}) / 30 + achieved(hero, {recruits}) / 50;
}

double scoreFinds(Hero hero) {
  return 10 * achieved(hero, {talentsRecommended, talentsTaught}) + 300 * achieved(hero, {treasuresFound}) +
         0.01 * achieved(hero, {goldFound}) + achieved(hero, {"R24"_id}) + getMathSQRT(achieved(hero, {"R31"_id}));
}

template <double (*score)(Hero)> std::vector<Laureate> scoreFaithful(Influence faction) {
  std::vector<Laureate> scored;
  for (Hero hero : getFreeOfficers(faction))
    if (hero != faction.Leader() && isOnlyService2Influence(hero)) scored.push_back({hero, score(hero)});
  return scored;
}

double weighYear(const CityYear& year) {
  return year.p + 0.1 * year.a + 20 * sumOfGovernance(year) + 50 * sumOfCulture(year) + year.bo;
}

std::vector<Laureate> scoreGovernors(Influence faction) {
  Map<double> gains;
  for (City city : getInfluenceCity(faction, Look::mainCity))
    for (const auto& [number, year] : getYearsLatestFirst(city)) {
      const CityYear* before = getCityData(city, number == 1 ? -1 : number - 1);
      if (before && year->id == faction->ID && before->id == faction->ID && year->lid == before->lid)
        gains[year->lid] += weighYear(*year) - weighYear(*before);
    }
  std::vector<Laureate> scored;
  for (const auto& [id, gain] : gains)
    if (const Hero hero = faction.story().heroes[id]; hero && hero->InfluenceID == faction->ID)
      scored.push_back(
          {hero, hero->extra.annihiation_army + 100 * getCount2History(hero, LifeEvent::governor) + getMathSQRT(gain)});
  return scored;
}

constexpr MeritHall meritHalls[] = {
    {"L330"_id, "麒麟阁", "记治绩：农工商贾，城防民生，做得多，又件件做得好。", 12, scoreFaithful<scoreGoverning>},
    {"L331"_id, "云台阁", "记牧守：所治之城逐年的成长，加上破敌之功。", 24, scoreGovernors},
    {"L332"_id, "功臣阁", "记战功：征战之久，歼敌、破城、灭国之多。", 18, scoreFaithful<scoreWar>},
    {"L333"_id, "凌烟阁", "记忠节：忠义之性，君臣之谊，功绩与招贤之劳。", 24, scoreFaithful<scoreLoyalty>},
    {"L334"_id, "昭勋阁", "记勤劳：为国征兵之多。", 16, scoreFaithful<scoreErrands>},
    {"L335"_id, "紫光阁", "记进献：荐人、授徒、寻宝、探金。", 28, scoreFaithful<scoreFinds>},
};

}  // namespace

std::span<const MeritHall> getMeritHalls() { return meritHalls; }

bool hasMeritHall(Influence faction, const MeritHall& hall) {
  for (City building : faction.story().lookCities.of(hall.look))
    if (building->InfluenceID == faction->ID) return true;
  return false;
}

std::vector<Laureate> getLaureates(Influence faction, const MeritHall& hall) {
  auto ranked = filtered(hall.candidates(faction), [](const Laureate& one) { return one.score > 0; });
  std::ranges::stable_sort(ranked, std::greater(), &Laureate::score);
  if (ranked.size() > hall.places) ranked.resize(hall.places);
  for (Laureate& one : ranked) one.share = one.score / std::max(1.0, ranked.front().score);
  return ranked;
}

std::string whyNoHallAward(const Meeting& meeting, const MeritHall* hall) {
  if (!isMonthOfHonours(meeting.story())) return "每年一月才能实施各阁的奖励。";
  if (!hall || !hasMeritHall(meeting.faction(), *hall)) return "请选择实施奖励的阁楼。";
  if (contains(meeting.hallsAwarded, hall->look)) return hall->name + std::string("已完成奖励。");
  return getLaureates(meeting.faction(), *hall).empty() ? hall->name + std::string("暂无合适的奖励人选。") : "";
}

std::string awardMeritHall(Meeting& meeting, const MeritHall* hall) {
  constexpr double mostMerit = 1000, mostFavour = 100;
  if (std::string refusal = whyNoHallAward(meeting, hall); !refusal.empty()) return refusal;
  for (const Laureate& one : getLaureates(meeting.faction(), *hall)) {
    one.hero.edit().Credit += std::floor(one.share * mostMerit);
    if (const double favour = std::floor(one.share * mostFavour); favour > 0) setHeroGoodOpinion(one.hero, favour);
  }
  meeting.hallsAwarded.push_back(hall->look);
  return fmt::format("已完成{}的奖励。", hall->name);
}
