#pragma once
#include "base/id.hpp"

// What the codes in an army's row mean.

namespace armyType {
constexpr Id battle = "T1"_id;
constexpr Id caravan = "T2"_id;
constexpr Id explorers = "T3"_id;
constexpr Id transport = "T4"_id;
constexpr Id camp = "T5"_id;
constexpr Id tower = "T6"_id;
constexpr Id fortress = "T7"_id;
constexpr Id trap = "T8"_id;
constexpr Id ambush = "T9"_id;
constexpr Id exploring = "T10"_id;  // explorers who search where they stand
constexpr Id builders = "T11"_id;
constexpr Id bandits = "T12"_id;
constexpr Id buildingSite = "T13"_id;  // builders at work
constexpr Id loneOfficer = "T15"_id;
}  // namespace armyType

namespace armyStatus {
constexpr Id normal = "S1"_id;
constexpr Id encouraged = "S2"_id;
constexpr Id chaos = "S3"_id;
}  // namespace armyStatus

// What the player's army does at the end of its way: extra.reach_action.
enum class ReachAction { none, camp, fortress, tower, trap, ambush };

// The five units of an army: army->ArmyCount[armySlot::main].
namespace armySlot {
constexpr int leader = 0, lieutenant = 1, main = 2, counsellor = 3, spare = 4;
constexpr int count = 5;
}  // namespace armySlot

namespace armyFormation {
constexpr Id snake = "F1"_id;       // 长蛇
constexpr Id fishScales = "F2"_id;  // 鱼鳞
constexpr Id charge = "F3"_id;      // 冲锋
constexpr Id wedge = "F4"_id;       // 锥行
constexpr Id guard = "F5"_id;       // 护主
constexpr Id square = "F6"_id;      // 方圆
constexpr Id craneWings = "F7"_id;  // 鹤翼
constexpr Id basket = "F8"_id;      // 箕形
constexpr Id blade = "F9"_id;       // 剑刃
constexpr Id arrowhead = "F10"_id;  // 锋矢
constexpr Id geese = "F11"_id;      // 雁行
constexpr Id crescent = "F12"_id;   // 偃月
constexpr Id mirage = "F13"_id;     // 玄襄
constexpr Id tigerJaws = "F14"_id;  // 虎口
constexpr Id hook = "F15"_id;       // 钩行
constexpr Id convoy = "F16"_id;     // 运输
}  // namespace armyFormation

namespace armyBadge {
constexpr Id vanguard = "H1"_id;    // 摧锋
constexpr Id conquest = "H2"_id;    // 拔城
constexpr Id assault = "H3"_id;     // 攻坚
constexpr Id waves = "H4"_id;       // 凌波
constexpr Id wholeness = "H5"_id;   // 全师
constexpr Id duels = "H6"_id;       // 斩将
constexpr Id victories = "H7"_id;   // 破军
constexpr Id veterans = "H8"_id;    // 百战
constexpr Id captives = "H9"_id;    // 受降
constexpr Id unharmed = "H10"_id;   // 无伤
constexpr Id surprise = "H11"_id;   // 奇胜
constexpr Id matchless = "H12"_id;  // 万人敌
constexpr Id blood = "H13"_id;      // 浴血
}  // namespace armyBadge

// The Type of a troop style: the aptitude by which it is led.
namespace troopKind {
constexpr Id foot = "T1"_id, horse = "T2"_id, archers = "T3"_id, horseArchers = "T4"_id, marines = "T5"_id;
constexpr Id engines = "T6"_id;
}  // namespace troopKind

constexpr Id standardArmyStyle = "B002"_id;  // every city can raise it, every officer lead it
constexpr Id siegeTowers = "B022"_id, leatherArmour = "B047"_id;
