#pragma once
// What the ruler does with the candidates of his examinations.
#include "realm/throne/orders/order.hpp"

// They enter his service, or go home as commoners. A degree stays, and limits the offices that its holder may take.
struct CandidateDecision {
  Influence faction;
  std::vector<Hero> candidates;
  bool employs = true;
  std::string why() const;
  std::string apply() const;
};

struct ExaminationRules {
  Influence faction;
  bool admitsWomen = true, isSuspended = false, admitsSons = false;
  std::string apply() const;
};
