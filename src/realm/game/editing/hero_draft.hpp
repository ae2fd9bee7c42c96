#pragma once
// An officer, changed by hand.
#include <array>

#include "realm/game/editing/draft.hpp"
#include "realm/game/editing/relatives.hpp"

class HeroDraft : public RecordDraft<Hero, HeroRow> {
 public:
  explicit HeroDraft(Hero hero);

  // Here it is no fault that nothing has changed.
  std::string why() const override;
  // apply(), and what follows from it for the troops that he can lead.
  ChangeLines applyHeroChanges();

  // One level more; after the highest, none of his own.
  void stepSkill(Id skill);
  void stepFormation(Id formation);
  // All at the highest level; or, when they are, none at all.
  void setFullSkill();
  void setFullFormation();
  void setFullProperty();

  // The fields of which any number of choices can be had.
  struct Collection {
    std::string field, title;
    Indexed<std::vector<Id>> HeroExtra::*codes;
    void (Hero::*write)(std::vector<Id>) const;
    std::vector<EditChoice> choices;
  };
  std::vector<Collection> collections() const;

  struct Bond {
    const char *field, *label;
    Relative kind;
  };
  static constexpr std::array<Bond, 4> bonds{{{"father", "父亲", Relative::father},
                                              {"mother", "母亲", Relative::mother},
                                              {"brother", "结义", Relative::swornBrother},
                                              {"wife", "妻妾", Relative::wife}}};

 private:
  void addNames();
  void addFigures();
  void addTraits();
  void addLevels();
  void addGifts();
  void addFamily();
  void addCircumstances();
  void addBonds();
  // What no list outside a scenario can keep: it is set once he has entered one.
  void leaveToScenario(EditField& field);

  // `tell` gets the name of the new code, which is empty for none.
  void addTrait(std::string name, std::string label, Id HeroExtra::*code, std::vector<EditChoice> choices,
                std::function<std::string(const std::string&)> tell);
};

// The figures that an officer can be given, in the text order of their codes.
std::vector<const SoloRow*> getOfferedFigures(const StoryInfo& story);
