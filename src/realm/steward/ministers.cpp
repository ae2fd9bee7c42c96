#include "realm/steward/ministers.hpp"

#include <fmt/format.h>

#include "base/lists.hpp"
#include "realm/officer/affinity.hpp"
#include "realm/officer/attributes.hpp"
#include "realm/officer/identity.hpp"
#include "realm/officer/salary.hpp"
#include "store/story.hpp"

namespace {

constexpr std::string_view titles[] = {"军政参知", "礼祭卿", "民政卿", "税课卿", "吏政卿", "漕驿卿",
                                       "织造卿",   "食殖卿", "市货卿", "财务卿", "庶务卿"};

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

double getSpirit(Influence faction, Hero minister) {
  return std::ceil(getMathSQRT(getHeroTotal(minister)) + getMathSQRT(getFriendlyDValue2(minister, faction.Leader())) +
                   getMathPow(getTotalIncome(minister), 0.3) + getMathPow(minister->Credit, 0.3) +
                   getDegreeBonus(minister));
}

}  // namespace

Hero getInfluenceAssistant(Influence faction, Ministry slot) {
  const Hero minister = faction.story().heroes[postOf(faction, slot).hero];
  return minister && minister->InfluenceID == faction->ID ? minister : Hero();
}

bool getInfluenceAssistantCommand(Influence faction, Ministry slot, int command) {
  return contains(postOf(faction, slot).command, command);
}

double getPower2InfluenceAssistant(Influence faction, Ministry slot) {
  const Hero minister = getInfluenceAssistant(faction, slot);
  if (!minister) return 0;
  const double commands = std::max<double>(1, postOf(faction, slot).command.size());
  return std::ceil(getSpirit(faction, minister) / std::sqrt(commands));
}

std::optional<ActingMinister> getActingMinister(Influence faction, Ministry slot, int command) {
  if (!getInfluenceAssistantCommand(faction, slot, command)) return {};
  const Hero minister = getInfluenceAssistant(faction, slot);
  if (!minister) return {};
  return ActingMinister{minister, getPower2InfluenceAssistant(faction, slot),
                        fmt::format("【{} · {}】", titles[indexOf(slot)], minister.FullName())};
}
