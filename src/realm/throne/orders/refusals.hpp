#pragma once
// What a command's why() is made of. Each gives a refusal, or "" for none:
//
//   return firstOf({refuseIf(city->extra.recruit_soldier > 0, "本旬已征兵。"),
//                   whyNotAmong(officer, getIdleOfficials(city), whyNobodyIsIdle(city)),
//                   whyNotWithin(men, 1, mostMen())});
#include <string>
#include <vector>

#include "base/lists.hpp"
#include "store/records.hpp"

inline constexpr const char *nobodyFits = "暂无合适的人选。", *nothingFits = "暂无合适的目标。";
inline constexpr const char *chooseSomebody = "请选择人选。", *chooseSomething = "请选择目标。";
inline constexpr const char* enterAmount = "请输入数量。";

std::string firstOf(std::initializer_list<std::string> refusals);
inline std::string refuseIf(bool refused, std::string why) { return refused ? why : ""; }

// A whole number from `least` to `most`.
std::string whyNotWithin(double amount, double least, double most = Amount::high);

// Some goods are chosen, in whole pieces, and no more of any than there is.
std::string whyNotInStock(const Stock& wanted, const Stock& there);

// At least one and at most `most` are chosen, each once, and all are on offer. `lacking` says why nothing is.
template <class T> std::string whyNotAmong(const std::vector<T>& chosen, const std::vector<T>& offered,
                                           const std::string& lacking = "", std::size_t most = -1) {
  constexpr bool ofPeople = std::is_same_v<T, Hero>;
  if (offered.empty()) return !lacking.empty() ? lacking : ofPeople ? nobodyFits : nothingFits;
  const auto fits = [&](const T& one) { return contains(offered, one) && std::ranges::count(chosen, one) == 1; };
  const bool isSound = !chosen.empty() && chosen.size() <= most && std::ranges::all_of(chosen, fits);
  return refuseIf(!isSound, ofPeople ? chooseSomebody : chooseSomething);
}
template <class T>
std::string whyNotAmong(const T& chosen, const std::vector<T>& offered, const std::string& lacking = "") {
  return whyNotAmong(std::vector<T>{chosen}, offered, lacking);
}
