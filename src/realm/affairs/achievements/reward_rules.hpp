#pragma once
#include <functional>
#include <string>
#include <vector>

#include "base/lists.hpp"
#include "realm/affairs/achievements/terms.hpp"
#include "store/records.hpp"

// The keys that the rules of a reward may use on one kind of record. Effects are applied in the order added.
template <class T> struct RewardKeys {
  // How an effect is put to the player. Without `names` its value is an amount; with it, codes that are looked up.
  struct Wording {
    std::string label;
    std::function<std::string(const StoryInfo&, Id)> names = {};
  };
  struct Effect {
    std::string key;
    Wording wording;
    std::function<void(T, JsonIn)> apply;
  };
  std::vector<std::function<bool(T, JsonIn condition)>> tests;
  std::vector<Effect> effects;
  std::function<std::string(const StoryInfo&, JsonIn condition)> audience;  // whom a condition means, in words

  void test(std::string key, std::function<bool(T, JsonIn)> passes) {
    tests.push_back([=](T record, JsonIn condition) {
      const auto value = findKey(condition, key);
      return !value || passes(record, *value);
    });
  }
  void oneOf(std::string key, std::function<Id(T)> code) {
    test(key, [=](T record, JsonIn list) { return contains(idsOf(list), code(record)); });
  }
  // "min_" and "max_" before the name.
  void within(const std::string& name, std::function<double(T)> value) {
    test("min_" + name, [=](T record, JsonIn least) { return value(record) >= least.asNumber(); });
    test("max_" + name, [=](T record, JsonIn most) { return value(record) <= most.asNumber(); });
  }

  void add(std::string key, std::string label, std::function<void(T, double)> change) {
    effects.push_back({key, {label}, [=](T record, JsonIn amount) { change(record, amount.asNumber()); }});
  }
  template <class Row, class Number> void add(std::string key, std::string label, Number Row::*column) {
    add(key, label, [=](T record, double amount) { record.edit().*column += amount; });
  }
  // Takes one code or text, or a list of them.
  void each(std::string key, Wording wording, std::function<void(T, Id)> use) {
    effects.push_back({key, wording, [=](T record, JsonIn codes) {
                         for (Id code : idsOf(codes)) use(record, code);
                       }});
  }
};

const RewardKeys<Hero>& officerRewardKeys();
const RewardKeys<City>& cityRewardKeys();
const RewardKeys<Influence>& factionRewardKeys();

// Whether a condition's `influence_id` names the faction, by its ID or as "player".
bool isFactionListed(Influence faction, JsonIn list);
// For a wording whose codes are words themselves.
inline std::string asWritten(const StoryInfo&, Id word) { return word.text(); }
// The names of the codes under that key of a condition, joined; "" without the key.
std::string namesUnder(JsonIn condition, std::string_view key, const std::function<std::string(Id)>& name);
