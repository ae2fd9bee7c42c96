#pragma once
// Once a year the ruler examines his best graduates himself.
#include <array>

#include "realm/throne/orders/order.hpp"
#include "realm/world/officer/attributes.hpp"
#include "realm/world/officer/identity.hpp"

// Those who take part, and the goods that each of them needs.
inline constexpr std::array palaceDegrees{Origin::palaceGraduate, Origin::classics, Origin::law, Origin::strategy,
                                          Origin::martial};
inline constexpr std::array palaceExaminationGoods{"毛笔,纸张,墨锭,墨砚", "铜漆案,太师椅,虎皮", "仕袍,官帽,皮靴",
                                                   "战马,丝绸"};

// What the ruler looks for. A candidate must exceed every figure.
struct PalaceTheme {
  std::string_view name;
  std::array<double, 4> attributes;
  int battleSkills, stratagems, governingSkills, formations;  // different ones; -1: none asked
  Attribute rankedBy;
};
extern const std::array<PalaceTheme, 5> palaceThemes;

struct PalaceExamination {
  City city;  // the hall
  int theme = 0;
  std::vector<Hero> placed;  // afterwards, the best first

  // Whether the hall may be entered at all.
  std::string whyClosed() const;
  std::vector<Hero> participants() const;
  std::vector<Hero> ranking() const;

  std::string why() const;
  Price price() const;
  std::string apply();
};
