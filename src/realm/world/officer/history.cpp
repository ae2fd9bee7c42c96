#include "realm/world/officer/history.hpp"

#include "base/calendar.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/offices.hpp"
#include "realm/world/officer/skills.hpp"
#include "store/story.hpp"

namespace {

constexpr std::size_t longestForeignHistory = 100;

Achievement achievementOf(Hero hero, Id record) {
  const Achievement* achievement = hero->extra.hero_record.find(record);
  return achievement ? *achievement : Achievement{};
}

SkillUse useOf(Hero hero, Id skill) {
  const SkillUse* use = hero->extra.skill_kills.find(skill);
  if (!use) return {};
  return {.c = use->c != 0 ? use->c : use->count, .k = use->k != 0 ? use->k : use->kill};
}

void addSkillResult(Hero hero, Id skill, double damage) {
  if (isHaveSkill(hero, skill) == 0) return;
  const SkillUse before = useOf(hero, skill);
  hero.edit().extra.skill_kills[skill] = {.c = before.c + 1, .k = before.k + damage};
}

}  // namespace

void setHistory(Hero hero, int round, std::string text, Id type) {
  std::vector<HistoryEntry>& history = hero.edit().extra.history;
  history.push_back({round, std::move(text), type});
  if (history.size() > longestForeignHistory && !isHero2Player(hero)) history.erase(history.begin());
}

double getCount2History(Hero hero, Id type) {
  return type ? static_cast<double>(std::ranges::count(hero->extra.history, type, &HistoryEntry::t)) : 0;
}

void setHistory2Influence(Hero hero, int round, std::string rulerPortrait, std::string factionName) {
  hero.edit().extra.influence.push_back({round, std::move(rulerPortrait), std::move(factionName)});
}

bool isOnlyService2Influence(Hero hero) {
  const std::vector<ServiceEntry>& service = hero->extra.influence;
  if (service.empty()) return false;
  const ServiceEntry& latest = *std::ranges::max_element(service, {}, &ServiceEntry::r);
  return hero.story().round() - latest.r >= 3 * roundsPerYear ||
         std::ranges::all_of(service, [&](const ServiceEntry& entry) { return entry.n == latest.n; });
}

void setHistory2Offical(Hero hero, int round, std::string factionName, std::string officeName) {
  if (isHero2Player(hero))
    hero.edit().extra.influence_offical.push_back({round, std::move(factionName), std::move(officeName)});
}

void openServiceRecord(Hero hero) {
  const Influence faction = hero.influence();
  if (!faction) return;
  const int now = hero.story().round();
  setHistory2Influence(hero, now, faction.Leader()->ThumbPath->text(), faction->InfluenceName);
  if (const std::string standing = getOfficalFullName(hero); !standing.empty())
    setHistory2Offical(hero, now, faction->InfluenceName, standing);
}

void setRecord(Hero hero, Id record, double count, double amount) {
  if (!record) return;
  Achievement& achievement = hero.edit().extra.hero_record[record];
  achievement.c += count;
  achievement.a += amount;
}

double getCount2Record(Hero hero, Id record) { return achievementOf(hero, record).c; }
double getAdd2Record(Hero hero, Id record) { return achievementOf(hero, record).a; }

void setHistory2City(Hero hero, Id look) { hero.edit().extra.city_surrender.add(look, 1); }

std::vector<Conquests> getHistory2City(Hero hero) {
  std::vector<Conquests> conquests;
  for (const auto& [id, count] : hero->extra.city_surrender)
    if (const CityLookRow& look = hero.story().reference.city_look[id]; look.ID)
      conquests.push_back({look.Level, count});
  return conquests;
}

void setHistory2Skill(Hero hero, Id skill, double damage) {
  if (hero.story().reference.army_skill.has(skill)) addSkillResult(hero, skill, std::trunc(damage));
}

double getHistory2SkillCount(Hero hero, Id skill) { return useOf(hero, skill).c; }
double getHistory2SkillKill(Hero hero, Id skill) { return useOf(hero, skill).k; }

void setHistory2BattleDays(Hero hero, double days) { hero.edit().extra.battle_days += days; }
void setHistory2AnnihiationArmy(Hero hero, double count) { hero.edit().extra.annihiation_army += count; }
void setHistory2AnnihiationCity(Hero hero, double count) { hero.edit().extra.annihiation_city += count; }
void setHistory2BeAnnihiation(Hero hero, double count) { hero.edit().extra.be_annihiation += count; }
void setHistory2RetreatCount(Hero hero, double count) { hero.edit().extra.retreat_count += count; }
