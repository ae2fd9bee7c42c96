#include "realm/throne/council/measure.hpp"

#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "realm/world/common/ledgers.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/officer/skills.hpp"
#include "store/story.hpp"

namespace {

double totalOf(const MeasureEntries& chosen, double MeasureEntry::*figure) {
  return sumOf(chosen, std::mem_fn(figure));
}

std::string word(const MeasureWording& wording, const MeasureEntries& chosen) {
  const double money = totalOf(chosen, &MeasureEntry::money);
  const bool isPlural = chosen.size() > 1 && !wording.several.empty();
  return fmt::format(fmt::runtime(isPlural ? wording.several : wording.one), fmt::arg("first", chosen.front().subject),
                     fmt::arg("entry", chosen.front().name), fmt::arg("count", chosen.size()),
                     fmt::arg("money", numberText(money)), fmt::arg("amount", doNumber(money)),
                     fmt::arg("area", numberText(totalOf(chosen, &MeasureEntry::area))),
                     fmt::arg("heads", numberText(totalOf(chosen, &MeasureEntry::heads))),
                     fmt::arg("harvest", doNumber(totalOf(chosen, &MeasureEntry::harvest))));
}

void pay(Influence faction, const CouncilMeasure& measure, const MeasureEntries& chosen) {
  const double money = totalOf(chosen, &MeasureEntry::money);
  settleMoney(faction, moneyAccount::influenceSacrifice, -money, {.name = measure.name});
  if (measure.payment == CouncilMeasure::byAnyCity) {
    getInfluenceTargetCity(faction).edit().extra.money += money;
    return;
  }
  for (const MeasureEntry& entry : chosen) entry.city.edit().extra.money += entry.money;
}

}  // namespace

std::string getMeasureQuestion(const CouncilMeasure& measure, const MeasureEntries& chosen) {
  return word(measure.question, chosen);
}

std::string enactMeasure(Meeting& meeting, const CouncilMeasure& measure, const MeasureEntries& chosen) {
  if (chosen.empty()) return measure.none;
  if (std::string refusal = whyNoDebate(meeting); !refusal.empty()) return refusal;
  if (measure.payment != CouncilMeasure::ownWay) {
    if (meeting.faction()->Money < totalOf(chosen, &MeasureEntry::money)) return "金钱不足。";
    pay(meeting.faction(), measure, chosen);
  }
  for (const MeasureEntry& entry : chosen)
    if (entry.effect) entry.effect();
  if (measure.finish) measure.finish(chosen);
  --meeting.points;
  return word(measure.result, chosen);
}

Random lotsFor(Influence faction) { return faction.story().random; }

Hero getIdleGovernor(City city) { return city.Leader()->isAction == 0 ? city.Leader() : Hero(); }

std::vector<AreaDrive> getAreaDrives(Influence faction) {
  const StoryInfo& story = faction.story();
  const auto isOwn = [&](City city) { return city && city->InfluenceID == faction->ID; };
  std::vector<AreaDrive> drives;
  for (const Area2Row& area : story.reference.area2) {
    const City capital = story.cities[area.Capital];
    if (!isOwn(capital) || !getIdleGovernor(capital)) continue;
    const std::vector<City> places = filtered(story.areaCities.view(area.ID), isOwn);
    const double people = sumOf(places, [](City place) { return place->People; });
    if (!places.empty()) drives.push_back({area.Name, capital, places, std::ceil(getMathSQRT(people) * 100)});
  }
  return drives;
}

void learnByDoing(Hero governor, std::initializer_list<Id> skills) {
  constexpr double chance = 0.1;
  if (!governor) return;
  for (Id skill : skills)
    if (governor.story().random.chance(chance)) addSkill(governor, skill);
}
