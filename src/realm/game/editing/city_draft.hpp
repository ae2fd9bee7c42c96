#pragma once
#include "realm/game/editing/draft.hpp"

// The figures of a place, where it stands, and its stock of goods.
class CityDraft : public RecordDraft<City, CityRow> {
 public:
  explicit CityDraft(City city);

  // The twenty values of government and culture go to their ceiling.
  void fillValues();

  // The kinds of one style of goods, by their IDs as text.
  std::vector<Id> goodsOf(Id style) const;
  // The pending stock of one kind, to show and to ask for.
  EditField stockOf(Id good);
  void fillGoods(Id style);

  // Empty for the few kinds of places that can move.
  std::string whyFixed() const;
  // Gives the reason when it refuses; the point chosen before then stays.
  std::string moveTo(MapPoint point);

 private:
  EditField& addFigure(const char* name, const char* label, Number number, double max, const char* unit = "");
  void addSizes();
  void addLevel();
  void addName();
  void addSoil();
  void addEvent();
  void addTroopKind();
  void addPosition();
  void addGoods();

  Id newTroopKind_;
};
