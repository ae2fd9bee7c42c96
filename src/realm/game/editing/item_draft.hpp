#pragma once
// A treasure, changed by hand.
#include "realm/game/editing/draft.hpp"

class ItemDraft : public RecordDraft<Item, ItemRow> {
 public:
  explicit ItemDraft(Item item);

  // Here it is no fault that nothing has changed.
  std::string why() const override;
  // apply(); whoever carries it gains or loses the difference, since he will lose the new bonuses with the treasure.
  ChangeLines applyItemChanges();

  void toggleSkill(Id skill);

  // It goes to the player's treasury as it is, without what is pending, which only counts as tried. Ask why not first.
  std::string whyNotTaken() const;
  ChangeLines take();
};
