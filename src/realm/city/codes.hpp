#pragma once
#include "base/id.hpp"

// What the codes in a city's row mean.

namespace cityEvent {
constexpr Id none = "E1"_id;  // a place that never has one
constexpr Id calm = "E2"_id, war = "E3"_id, harvest = "E4"_id, flood = "E5"_id, earthquake = "E6"_id;
constexpr Id locusts = "E7"_id, storm = "E8"_id, plague = "E9"_id, riot = "E10"_id;
constexpr Id openGranaries = "E11"_id;
constexpr Id famousScholar = "E12"_id;  // on a visit
constexpr Id greatMine = "E13"_id, newTemple = "E14"_id;

// Festivals
constexpr Id newYear = "E15"_id;          // 正旦
constexpr Id lanterns = "E16"_id;         // 上元
constexpr Id startOfSummer = "E17"_id;    // 立夏
constexpr Id dragonBoats = "E18"_id;      // 端午
constexpr Id firstFruits = "E19"_id;      // 尝新
constexpr Id autumnAltar = "E20"_id;      // 秋社
constexpr Id doubleNinth = "E21"_id;      // 重九
constexpr Id winterSacrifice = "E22"_id;  // 腊日
constexpr Id exorcism = "E23"_id;         // 大傩
}  // namespace cityEvent

// DevelopmentID: what its governor sees to.
namespace cityPolicy {
constexpr Id production = "D1"_id, welfare = "D2"_id, defence = "D3"_id, recruiting = "D4"_id, everything = "D5"_id;
}  // namespace cityPolicy

// The styles into which the buildings of a city fall.
namespace buildingStyle {
constexpr Id religion = "S1"_id, farming = "S2"_id, seafaring = "S3"_id, weapons = "S4"_id, architecture = "S5"_id;
constexpr Id medicine = "S6"_id, herding = "S7"_id, arts = "S8"_id, armoury = "S9"_id, military = "S10"_id;
constexpr Id foodstuffs = "S11"_id, crafts = "S12"_id, learning = "S13"_id, entertainment = "S14"_id;
}  // namespace buildingStyle

// The looks of what build teams raise on the map.
namespace builtLook {
constexpr Id headquarters = "N100"_id;  // 大营
constexpr Id newCity = "N101"_id;       // 新邑
constexpr Id fort = "N102"_id;          // 障塞
constexpr Id granary = "N103"_id;       // 粮屯
constexpr Id school = "N104"_id;        // 学舍
constexpr Id pasture = "N105"_id;       // 牧场
constexpr Id fishery = "N106"_id;       // 渔场
constexpr Id warehouse = "N107"_id;     // 货栈
constexpr Id drillGround = "N108"_id;   // 演武场
constexpr Id infirmary = "N109"_id;     // 医庐
constexpr Id workshops = "N110"_id;     // 百工营
constexpr Id lumberYard = "N111"_id;    // 伐木场
constexpr Id camp = "N112"_id;          // 军营
constexpr Id arsenal = "N113"_id;       // 军器场
constexpr Id shrine = "N114"_id;        // 灵祠
constexpr Id shipyard = "N115"_id;      // 船厂
constexpr Id pontoon = "N116"_id;       // 浮桥
constexpr Id arrowTower = "N117"_id;    // 箭楼
constexpr Id barrier = "N118"_id;       // 关垒
constexpr Id postHouse = "N119"_id;     // 驿馆
}  // namespace builtLook
