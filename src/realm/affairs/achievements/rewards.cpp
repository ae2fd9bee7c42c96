#include "realm/affairs/achievements/rewards.hpp"

#include "base/text.hpp"
#include "realm/affairs/achievements/reward_rules.hpp"
#include "realm/affairs/works/new_places.hpp"
#include "realm/world/common/achievements.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/officer/identity.hpp"
#include "store/factions.hpp"
#include "store/officers.hpp"
#include "store/story.hpp"

namespace {

std::vector<JsonIn> listUnder(JsonIn reward, std::string_view key) {
  const auto list = findKey(reward, key);
  return list ? elementsOf(*list) : std::vector<JsonIn>();
}

// An earlier rule of the same reward may have killed the officer, or ended the faction.
bool canReceive(Hero hero, JsonIn) { return isLive(hero); }
bool canReceive(City city, JsonIn) { return static_cast<bool>(city); }
bool canReceive(Influence faction, JsonIn rule) { return faction && findKey(rule, "condition"); }

template <class T> void applyRule(const RewardKeys<T>& keys, T record, JsonIn rule) {
  const auto condition = findKey(rule, "condition"), effects = findKey(rule, "effect");
  if (!effects || !canReceive(record, rule)) return;
  for (const auto& passes : keys.tests)
    if (condition && !passes(record, *condition)) return;
  for (const auto& effect : keys.effects)
    if (const auto value = findKey(*effects, effect.key)) effect.apply(record, *value);
}

template <class T>
void applyRules(const RewardKeys<T>& keys, const std::vector<T>& records, const std::vector<JsonIn>& rules) {
  for (T record : records)
    for (JsonIn rule : rules) applyRule(keys, record, rule);
}

void foundRewardedPlace(StoryInfo& story, JsonIn plan) {
  const auto idUnder = [&](std::string_view key) {
    const auto value = findKey(plan, key);
    return value ? idOf(*value) : Id();
  };
  if (!story.cities.has(idUnder("cityid"))) foundPlace(story, {plan.dump()}, idUnder("influenceid"), {});
}

// ---- in words

std::string signedAmount(JsonIn amount) { return (amount.asNumber() < 0 ? "" : "+") + roundAmount(amount.asNumber()); }

template <class Wording> std::string describeEffect(const StoryInfo& story, const Wording& wording, JsonIn value) {
  if (value.kind() == JsonIn::number) return wording.label + signedAmount(value);
  std::vector<std::string> parts;
  for (std::size_t i = 0; value.kind() == JsonIn::object && i < value.size(); ++i)
    parts.push_back(std::string(value.name(i)) + signedAmount(value[i]));
  for (Id code : idsOf(value))
    if (const std::string name = wording.names ? wording.names(story, code) : ""; !name.empty()) parts.push_back(name);
  return parts.empty() ? "" : wording.label + join(parts, "、");
}

template <class T> std::string describeRule(const StoryInfo& story, const RewardKeys<T>& keys, JsonIn rule) {
  const auto condition = findKey(rule, "condition"), effects = findKey(rule, "effect");
  std::vector<std::string> parts;
  for (const auto& effect : keys.effects)
    if (const auto value = effects ? findKey(*effects, effect.key) : std::nullopt)
      parts.push_back(describeEffect(story, effect.wording, *value));
  std::erase(parts, "");
  const std::string audience = condition && keys.audience ? keys.audience(story, *condition) + "：" : "";
  return parts.empty() ? "" : audience + join(parts, "、");
}

// ---- claims

struct Prize {
  Id tier;
  const Json* reward;
};

std::vector<Prize> unclaimedPrizes(const StoryInfo& story) {
  std::vector<Prize> prizes;
  const auto collect = [&](const auto& tiers) {
    for (const auto& tier : tiers)
      if (isTierReached(story, tier.id) && !isAchievementReward2Name(story, tier.id) && !wasMetAtStart(story, tier.id))
        prizes.push_back({tier.id, &tier.reward});
  };
  if (!story.player()) return prizes;
  for (const StoryAchievementRow* achievement : getStoryAchievements(story)) collect(achievement->content);
  for (const GlobalAchievementRow& achievement : story.reference.global_achievement) collect(achievement.content);
  return prizes;
}

}  // namespace

bool isFactionListed(Influence faction, JsonIn list) {
  static const Id player("player");
  const std::vector<Id> ids = idsOf(list);
  return contains(ids, faction->ID) || (isInfluence2Player(faction) && contains(ids, player));
}

std::string namesUnder(JsonIn condition, std::string_view key, const std::function<std::string(Id)>& name) {
  std::vector<std::string> names;
  if (const auto list = findKey(condition, key))
    for (Id id : idsOf(*list)) names.push_back(name(id));
  return join(names, "、");
}

void getAchievementReward(StoryInfo& story, const Json& reward) {
  readJson(reward.text, [&](JsonIn lists) {
    applyRules(officerRewardKeys(), getAllHero(story), listUnder(lists, "hero"));
    applyRules(cityRewardKeys(), story.cities.where([](City) { return true; }), listUnder(lists, "city"));
    applyRules(factionRewardKeys(), getAllInfluence2Show(story), listUnder(lists, "influence"));
    for (JsonIn plan : listUnder(lists, "new_city")) foundRewardedPlace(story, plan);
  });
}

std::vector<std::string> describeReward(const StoryInfo& story, const Json& reward) {
  std::vector<std::string> lines;
  readJson(reward.text, [&](JsonIn lists) {
    for (JsonIn rule : listUnder(lists, "influence")) lines.push_back(describeRule(story, factionRewardKeys(), rule));
    for (JsonIn rule : listUnder(lists, "city")) lines.push_back(describeRule(story, cityRewardKeys(), rule));
    for (JsonIn rule : listUnder(lists, "hero")) lines.push_back(describeRule(story, officerRewardKeys(), rule));
    for (JsonIn plan : listUnder(lists, "new_city")) lines.push_back("新城" + namesUnder(plan, "name", &Id::text));
  });
  std::erase(lines, "");
  return lines;
}

bool isAchievementReward2Name(const StoryInfo& story, Id tier) { return contains(story.config->rules.reward2, tier); }

bool wasMetAtStart(const StoryInfo& story, Id tier) { return contains(story.config->rules.met_at_start, tier); }

std::vector<Id> getClaimableTiers(const StoryInfo& story) {
  std::vector<Id> tiers;
  for (const Prize& prize : unclaimedPrizes(story)) addOnce(tiers, prize.tier);
  return tiers;
}

bool claimReward(StoryInfo& story, Id tier) {
  const std::vector<Prize> prizes = unclaimedPrizes(story);
  const auto prize = std::ranges::find(prizes, tier, &Prize::tier);
  if (prize == prizes.end()) return false;
  story.config->rules.reward2.push_back(tier);
  getAchievementReward(story, *prize->reward);
  return true;
}
