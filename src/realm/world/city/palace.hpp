#pragma once
#include <string_view>

#include "store/records.hpp"

// The emperor's palace. What it holds is palace->extra.king_palace.

struct PalaceHall {
  std::string_view key, name;  // the key finds its student in building_skill and building_formation
};
// In the order of palace_building.
inline constexpr std::array<PalaceHall, 12> palaceHalls{{{"b1", "通光殿"},
                                                         {"b2", "天禄阁"},
                                                         {"b3", "宣德阁"},
                                                         {"b4", "麒麟殿"},
                                                         {"b5", "寿安塔"},
                                                         {"b6", "石渠阁"},
                                                         {"b7", "紫微宫"},
                                                         {"b8", "永寿宫"},
                                                         {"b9", "椒房殿"},
                                                         {"b10", "承明殿"},
                                                         {"b11", "东明殿"},
                                                         {"b12", "钩弋殿"}}};

// The palace attached to a city; nothing when it has none.
City getPalace(City city);
// Whether its faction's emperor stays in its city.
bool isPalaceInUse(City palace);

// Each adds a signed amount to the palace's stores, which never fall below 0.
void setMoney2King(City palace, double amount);
void setFood2King(City palace, double amount);
void setSpeciality2King(City palace, Id good, double amount);
