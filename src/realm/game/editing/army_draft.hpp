#pragma once
#include "realm/game/editing/draft.hpp"

// Name, boat, formation, condition, and the main troops; the other units belong to its officers.
class ArmyDraft : public RecordDraft<Army, ArmyRow> {
 public:
  explicit ArmyDraft(Army army);
  std::string why() const override;

  static constexpr const char* fixedUnitText = "此部队数量不能更改。";
  // What its officers can command beside the other units.
  double roomForMainTroops() const;

 private:
  void addStatus();
  void addMainTroops();
};
