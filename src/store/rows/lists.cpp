#include "store/rows/lists.hpp"

#include "store/kinds.hpp"

void StoryListRow::fields(Fields& f) {
  using Self = StoryListRow;
  F(ID), F(StoryName), F(Path), F(Introduction), F(Thumb), F(BeginRound), F(Selectable);
}

void ItemIconRow::fields(Fields& f) {
  using Self = ItemIconRow;
  F(ID), F(Name), F(IconPath);
}

void CustomItemRow::fields(Fields& f) {
  ItemRow::fields(f);
  f("HeroID", &CustomItemRow::HeroID);
}
