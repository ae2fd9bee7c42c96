#pragma once
#include <optional>

#include "realm/throne/audience/audience.hpp"
#include "realm/throne/decrees/decree.hpp"

// The ten decrees and each edict that the palace allows, without their choices.
inline std::vector<Motion> listMotions(const Audience& audience) {
  std::vector<Motion> motions;
  for (int kind = 0; kind <= static_cast<int>(DecreeKind::edict); ++kind) {
    Motion motion{.kind = DecreeKind(kind), .sitting = getSitting(audience)};
    const std::vector<Hero> proposers = getFreeProposers(motion.sitting);
    if (proposers.empty()) break;
    chooseProposer(motion, proposers.front());
    if (motion.kind != DecreeKind::edict) {
      motions.push_back(motion);
      continue;
    }
    for (const DecreeOffer& edict : describeDecree(motion).choices.front().offers(motion)) {
      chooseForDecree(motion, 0, {edict});
      if (motion.has(0)) motions.push_back(motion);
    }
  }
  return motions;
}

// Tries the offers of one choice after the other until the decree would pass; none when it cannot.
inline std::optional<Motion> completed(const Motion& motion, int choice = 0) {
  const Decree decree = describeDecree(motion);
  if (choice == std::ssize(decree.choices)) return whyNotMoved(motion).empty() ? std::optional(motion) : std::nullopt;
  const DecreeChoice& asked = decree.choices[choice];
  if (motion.has(choice) || asked.missing.empty() || (asked.applies && !asked.applies(motion)))
    return completed(motion, choice + 1);
  for (const DecreeOffer& offer : asked.offers(motion)) {
    Motion next = motion;
    chooseForDecree(next, choice, {offer});
    if (!next.has(choice)) continue;
    if (const auto whole = completed(next, choice + 1)) return whole;
  }
  return {};
}
