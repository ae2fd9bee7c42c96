#pragma once
#include "base/id.hpp"

// What the codes in an officer's row mean. His life, identity and status are named in store/rows/hero.hpp.

// Rows of army_skill: what officers know, which their armies use as tactics.
namespace heroSkill {
// Blows
constexpr Id charge = "S1"_id;        // 冲锋
constexpr Id assault = "S2"_id;       // 突击
constexpr Id volley = "S3"_id;        // 飞射
constexpr Id crossbows = "S4"_id;     // 狂弩
constexpr Id skyFire = "S5"_id;       // 天火
constexpr Id slaughter = "S6"_id;     // 灭绝
constexpr Id thunderBolts = "S7"_id;  // 震矢
constexpr Id havoc = "S8"_id;         // 毁天
constexpr Id breach = "S9"_id;        // 毁墙
constexpr Id hiddenFire = "S10"_id;   // 伏焰
constexpr Id fireStones = "S11"_id;   // 炬石
constexpr Id blades = "S12"_id;       // 锋刃
constexpr Id stampede = "S13"_id;     // 奔兽
constexpr Id lastStand = "S14"_id;    // 玉碎
constexpr Id chariots = "S15"_id;     // 车灭
constexpr Id raid = "S16"_id;         // 偷袭

// Stratagems
constexpr Id burnSupplies = "S17"_id;  // 焚粮
constexpr Id confusion = "S18"_id;     // 扰乱
constexpr Id winHearts = "S19"_id;     // 攻心
constexpr Id medicine = "S20"_id;      // 医术
constexpr Id rally = "S21"_id;         // 激励
constexpr Id discipline = "S22"_id;    // 军心
constexpr Id speed = "S93"_id;         // 神速
constexpr Id ambush = "S94"_id;        // 伏兵
constexpr Id trap = "S95"_id;          // 陷阱

// Gifts for peace
constexpr Id trade = "S96"_id;           // 商才
constexpr Id eloquence = "S97"_id;       // 说客
constexpr Id benevolence = "S98"_id;     // 仁德
constexpr Id farming = "S99"_id;         // 神农
constexpr Id divination = "S100"_id;     // 天机
constexpr Id craftsmanship = "S101"_id;  // 神工
constexpr Id exploration = "S102"_id;    // 探索
constexpr Id renown = "S103"_id;         // 威名
}  // namespace heroSkill

namespace heroAmbition {
constexpr Id hegemon = "A1"_id;   // 称霸
constexpr Id minister = "A2"_id;  // 王佐
constexpr Id content = "A3"_id;   // 安分
constexpr Id selfless = "A4"_id;  // 无欲
constexpr Id hermit = "A5"_id;    // 修行
}  // namespace heroAmbition

namespace heroPersonality {
constexpr Id rash = "P1"_id;      // 莽撞
constexpr Id resolute = "P2"_id;  // 决断
constexpr Id steady = "P3"_id;    // 稳重
constexpr Id cautious = "P4"_id;  // 谨慎
}  // namespace heroPersonality

namespace heroQuality {
constexpr Id loyal = "Q1"_id;        // 忠义
constexpr Id wavering = "Q2"_id;     // 摇摆
constexpr Id selfish = "Q3"_id;      // 利己
constexpr Id righteous = "Q4"_id;    // 正义
constexpr Id treacherous = "Q5"_id;  // 险诈
}  // namespace heroQuality

namespace heroGift {
constexpr Id precocious = "G1"_id;   // 早慧
constexpr Id bright = "G2"_id;       // 颖悟
constexpr Id average = "G3"_id;      // 中材
constexpr Id gradual = "G4"_id;      // 渐进
constexpr Id lateBloomer = "G5"_id;  // 晚成
}  // namespace heroGift
