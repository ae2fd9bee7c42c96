#include "realm/world/offices/ministers.hpp"

#include <fmt/format.h>

#include "base/lists.hpp"
#include "realm/world/common/reports.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/officer/affinity.hpp"
#include "realm/world/officer/attributes.hpp"
#include "realm/world/officer/health.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/officials.hpp"
#include "realm/world/officer/salary.hpp"
#include "store/story.hpp"

namespace {

constexpr std::string_view titles[] = {"军政参知", "礼祭卿", "民政卿", "税课卿", "吏政卿", "漕驿卿",
                                       "织造卿",   "食殖卿", "市货卿", "财务卿", "庶务卿"};
static_assert(std::size(titles) == ministryCount);

std::size_t indexOf(Ministry slot) { return static_cast<std::size_t>(slot) - 1; }
const Minister& postOf(Influence faction, Ministry slot) { return faction->extra.counsellor_assistant[indexOf(slot)]; }

double getDegreeBonus(Hero minister) {
  switch (originOf(minister)) {
    case Origin::primus:
    case Origin::topThree: return 100;
    case Origin::palaceGraduate: return 50;
    case Origin::provincialGraduate: return 20;
    case Origin::classics:
    case Origin::law:
    case Origin::strategy:
    case Origin::martial: return 30;
    default: return 0;
  }
}

}  // namespace

double getMinisterSpirit(Influence faction, Hero minister) {
  return std::ceil(getMathSQRT(getHeroTotal(minister)) + getMathSQRT(getFriendlyDValue2(minister, faction.Leader())) +
                   getMathPow(getTotalIncome(minister), 0.3) + getMathPow(minister->Credit, 0.3) +
                   getDegreeBonus(minister));
}

double getMinisterPower(double spirit, int commands) { return std::ceil(spirit / std::sqrt(std::max(1, commands))); }

std::string_view getMinisterTitle(Ministry slot) { return titles[indexOf(slot)]; }

std::vector<MinisterCommand> getMinisterCommands(Ministry slot) {
  constexpr int lastCommand[ministryCount] = {15, 12, 6, 6, 6, 8, 8, 8, 9, 9, 11};
  constexpr int idleOfWar = 2;  // nothing asks for it
  std::vector<MinisterCommand> commands;
  for (int number = 1; number <= lastCommand[indexOf(slot)]; ++number)
    if (slot != Ministry::war || number != idleOfWar) commands.push_back({slot, number});
  return commands;
}

Hero getInfluenceAssistant(Influence faction, Ministry slot) {
  const Hero minister = faction.story().heroes[postOf(faction, slot).hero];
  return minister && minister->InfluenceID == faction->ID ? minister : Hero();
}

std::vector<Ministry> getVacantMinistries(Influence faction) {
  std::vector<Ministry> vacant;
  for (int slot = 1; slot <= ministryCount; ++slot)
    if (!getInfluenceAssistant(faction, Ministry(slot))) vacant.push_back(Ministry(slot));
  return vacant;
}

bool getInfluenceAssistantCommand(Influence faction, MinisterCommand command) {
  return contains(postOf(faction, command.ministry).command, command.number);
}

int getCommands2InflluenceAssistant(Influence faction, Ministry slot) {
  return static_cast<int>(postOf(faction, slot).command.size());
}

void setInfluenceAssistant(Influence faction, Ministry slot, Id hero) {
  faction.edit().extra.counsellor_assistant[indexOf(slot)].hero = hero;
}

void setInfluenceAssistantCommand(Influence faction, MinisterCommand command, bool isOn) {
  setContained(faction.edit().extra.counsellor_assistant[indexOf(command.ministry)].command, command.number, isOn);
}

std::vector<Hero> getMinisterCandidates(Influence faction, Ministry slot) {
  const auto isFree = [&](Hero hero) {
    const bool isMinister = std::ranges::count(faction->extra.counsellor_assistant, hero->ID, &Minister::hero) > 0;
    if (isMinister) return hero->ID == postOf(faction, slot).hero;
    return !isLeader2Influence(hero) && !isHero2SpecialityIdentity(hero) && !isTempHero(hero) && !isDying(hero);
  };
  return fittestFirst(filtered(getFreeOfficers(faction), isFree),
                      [&](Hero hero) { return getMinisterSpirit(faction, hero); });
}

double getSprit2InflluenceAssistant(Influence faction, Ministry slot) {
  const Hero minister = getInfluenceAssistant(faction, slot);
  return minister ? getMinisterSpirit(faction, minister) : 0;
}

double getPower2InfluenceAssistant(Influence faction, Ministry slot) {
  return getMinisterPower(getSprit2InflluenceAssistant(faction, slot), getCommands2InflluenceAssistant(faction, slot));
}

std::optional<ActingMinister> getActingMinister(Influence faction, MinisterCommand command) {
  if (!getInfluenceAssistantCommand(faction, command)) return {};
  const Ministry slot = command.ministry;
  const Hero minister = getInfluenceAssistant(faction, slot);
  if (!minister) return {};
  return ActingMinister{minister, getPower2InfluenceAssistant(faction, slot),
                        fmt::format("【{} · {}】", titles[indexOf(slot)], minister.FullName()), command.number};
}

void ActingMinister::report(const std::string& deed) const {
  addMutingInfo(hero.influence(), {.content = signature + deed, .info_type = noteTopic::ministers, .command = command});
}
