#pragma once
#include "base/id.hpp"

// What the codes in a faction's row mean.

// Its StyleID, from the highest down.
namespace factionRank {
constexpr Id emperor = "S1"_id;      // 皇帝
constexpr Id king = "S2"_id;         // 霸王
constexpr Id prince = "S3"_id;       // 王
constexpr Id duke = "S4"_id;         // 国君
constexpr Id governor = "S5"_id;     // 牧
constexpr Id earl = "S6"_id;         // 方伯
constexpr Id prefect = "S7"_id;      // 郡守
constexpr Id magistrate = "S8"_id;   // 县令
constexpr Id general = "S9"_id;      // 将军
constexpr Id commandant = "S10"_id;  // 都尉
constexpr Id colonel = "S11"_id;     // 校尉
constexpr Id chieftain = "S12"_id;   // 渠帅
}  // namespace factionRank

namespace landSystem {
constexpr Id wellFields = "U1"_id;   // 井田制
constexpr Id acreTax = "U2"_id;      // 税亩制
constexpr Id pollTax = "U3"_id;      // 丁亩制
constexpr Id equalFields = "U4"_id;  // 均田制
constexpr Id households = "U5"_id;   // 户田制
}  // namespace landSystem

// The CultureID of factions, officers and cities. Places have further ones, which only choose their pictures.
namespace cultureCode {
constexpr Id heartland = "C1"_id;       // 华夏
constexpr Id nomad = "C2"_id;           // 胡
constexpr Id wa = "C3"_id;              // 倭
constexpr Id sogdian = "C4"_id;         // 粟特
constexpr Id westernRegions = "C5"_id;  // 西域
constexpr Id indian = "C6"_id;          // 身毒
constexpr Id greek = "C7"_id;           // 希腊
constexpr Id southSeas = "C8"_id;       // 南海
constexpr Id yue = "C9"_id;             // 夷越
constexpr Id roman = "C10"_id;          // 大秦
}  // namespace cultureCode
