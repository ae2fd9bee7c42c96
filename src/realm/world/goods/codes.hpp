#pragma once
#include "base/id.hpp"

// The StyleID of a good.
namespace goodsStyle {
constexpr Id staples = "S1"_id;      // 膏粱
constexpr Id clothing = "S2"_id;     // 衣冠
constexpr Id incense = "S3"_id;      // 馥香
constexpr Id medicine = "S4"_id;     // 丹药
constexpr Id ore = "S5"_id;          // 矿料
constexpr Id drink = "S6"_id;        // 佳酿
constexpr Id books = "S7"_id;        // 经纶
constexpr Id weapons = "S8"_id;      // 剑戟
constexpr Id paintings = "S9"_id;    // 丹青
constexpr Id delicacies = "S10"_id;  // 珍馐
constexpr Id crafts = "S11"_id;      // 天工
constexpr Id jewels = "S12"_id;      // 珍宝
constexpr Id materials = "S13"_id;   // 材畜
constexpr Id talent = "S14"_id;      // 人才
}  // namespace goodsStyle
