#pragma once
#include <vector>

#include "store/records.hpp"

// Men who have sworn to be brothers, and what they learn from each other.

std::vector<Hero> getSwornBrother(Hero hero);
bool isSwornBrother(Hero hero, Id other);
// These two change his side of the bond only.
void addSwornBrother(Hero hero, Id other);
bool removeSwornBrother(Hero hero, Id other);

// The men of the heartland by affinity, gathered once for a round in which every officer looks for his equals.
class BrotherCandidates {
 public:
  explicit BrotherCandidates(const StoryInfo& story);
  const std::vector<Hero>& of(Hero hero) const;

 private:
  std::vector<std::vector<Hero>> byAffinity;
};

// Monthly: a man of the heartland swears brotherhood with up to two candidates of just his affinity. Says whether he
// did.
bool refreshSetupBrother(Hero hero, const std::vector<Hero>& candidates);
// Seasonal: an officer of the player learns what his brothers are best at. Says whether he gained anything.
bool refreshSwornBrother2Skill(Hero hero);
