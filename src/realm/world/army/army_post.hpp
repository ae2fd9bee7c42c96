#pragma once

enum class ArmyPost { leader, lieutenant, counsellor };
inline constexpr ArmyPost armyPosts[] = {ArmyPost::leader, ArmyPost::lieutenant, ArmyPost::counsellor};
