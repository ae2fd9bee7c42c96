#pragma once
#include <optional>
#include <string>

#include "store/records.hpp"

// A faction's eleven ministers, each with numbered commands that can be switched on.

enum class Ministry { war = 1, rites, people, taxes, officials, transport, weaving, food, markets, finance, works };

// The minister, while he belongs to the faction.
Hero getInfluenceAssistant(Influence faction, Ministry slot);
bool getInfluenceAssistantCommand(Influence faction, Ministry slot, int command);
// How strongly he acts: the more commands he carries, the less; 0 for a vacant post.
double getPower2InfluenceAssistant(Influence faction, Ministry slot);

// All that a rule needs of a minister who has this command switched on; nothing when he has not, or the post is vacant.
struct ActingMinister {
  Hero hero;
  double power;
  std::string signature;  // "【军政参知 · 萧何】", with which his notes begin
};
std::optional<ActingMinister> getActingMinister(Influence faction, Ministry slot, int command);
