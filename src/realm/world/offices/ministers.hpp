#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "realm/world/offices/minister_commands.hpp"
#include "store/records.hpp"

// A faction's eleven ministers, each with numbered commands that can be switched on.

inline constexpr int ministryCount = 11;

std::string_view getMinisterTitle(Ministry slot);
// All that he can be given.
std::vector<MinisterCommand> getMinisterCommands(Ministry slot);

// The minister, while he belongs to the faction.
Hero getInfluenceAssistant(Influence faction, Ministry slot);
std::vector<Ministry> getVacantMinistries(Influence faction);
bool getInfluenceAssistantCommand(Influence faction, MinisterCommand command);
int getCommands2InflluenceAssistant(Influence faction, Ministry slot);
// Id() leaves the post vacant. The commands belong to the post, and stay.
void setInfluenceAssistant(Influence faction, Ministry slot, Id hero);
void setInfluenceAssistantCommand(Influence faction, MinisterCommand command, bool isOn);
// Who may take the post, the ablest first: its holder, and the free officials but the ruler who hold no other.
std::vector<Hero> getMinisterCandidates(Influence faction, Ministry slot);

// What an officer would bring to any of the posts, and what is left of that for each of so many commands.
double getMinisterSpirit(Influence faction, Hero hero);
double getMinisterPower(double spirit, int commands);
double getSprit2InflluenceAssistant(Influence faction, Ministry slot);
// How strongly he acts: the more commands he carries, the less; 0 for a vacant post.
double getPower2InfluenceAssistant(Influence faction, Ministry slot);

// All that a rule needs of a minister who has this command switched on; nothing when he has not, or the post is vacant.
struct ActingMinister {
  Hero hero;
  double power;
  std::string signature;  // "【军政参知 · 萧何】", with which his notes begin
  int command;

  void report(const std::string& deed) const;
};
std::optional<ActingMinister> getActingMinister(Influence faction, MinisterCommand command);
