#pragma once
#include "realm/game/editing/draft.hpp"

// Money and food to add, the names and colours of the flag, and the fog of the map.
class FactionDraft : public RecordDraft<Influence, InfluenceRow> {
 public:
  enum class FlagPart { cloth, letter };

  explicit FactionDraft(Influence faction);
  std::string why() const override;

  static std::vector<std::string> palette(FlagPart part);
  const std::string& colour(FlagPart part) const;
  // Gives the reason when it refuses.
  std::string paint(FlagPart part, const std::string& colour);

  int countFog() const;
  bool clearsFog = false;

 private:
  void addGift(const char* name, const char* label, double held, double& amount, std::function<void(double)> give);

  double money_ = 0, food_ = 0;
};
