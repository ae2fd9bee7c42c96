#include "realm/steward/annual_targets.hpp"

#include "store/story.hpp"

namespace {

struct Goals {
  std::string_view low, middle, high, flat;
};

constexpr Goals ARRAY_ANNUAL_TARGET[] = {
    {"增加1个", "增加3个", "增加5个", "不比当前数量少"},                   // area capitals
    {"增加5%", "增加10%", "增加20%", "不比当前数量少"},                    // fed people
    {"增加8%", "增加16%", "增加24%", "不比当前数量少"},                    // money
    {"占官员数的1%", "占官员数的0.3%", "占官员数的0.1%", "占官员数的5%"},  // corrupt officials
    {"增加3%", "增加5%", "增加10%", "不比当前数量少"},                     // city values
    {"增加1%", "增加3%", "增加5%", "不比当前数量少"},                      // diplomacy
    {"增加5%", "增加8%", "增长16%", "不是负数"},                           // city income
    {"增加1%", "增加3%", "增长5%", "不比当前数量少"},                      // family
    {"增加3%", "增加5%", "增长10%", "不比当前数量少"},                     // land
    {"增加3%", "增加5%", "增长10%", "不是负数"},                           // trade
    {"增加2个", "增加5个", "增加10个", "不比当前数量少"},                  // works
    {"增加3%", "增加6%", "增加12%", "不比当前数量少"},                     // economy
    {"增加2%", "增加5%", "增加8%", "不比当前数量少"},                      // officials
};

}  // namespace

std::string_view getInfluenceAnnualTargetText(Influence faction, int kind) {
  if (kind < 1 || kind > std::ssize(ARRAY_ANNUAL_TARGET)) return {};
  const Goals& goals = ARRAY_ANNUAL_TARGET[kind - 1];
  switch (toInt(faction->extra.annual_target[kind - 1].level)) {
    case 1: return goals.low;
    case 2: return goals.middle;
    case 3: return goals.high;
    default: return goals.flat;
  }
}
