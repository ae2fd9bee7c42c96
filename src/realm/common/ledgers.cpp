#include "realm/common/ledgers.hpp"

#include <cmath>

#include "realm/faction/faction.hpp"
#include "store/story.hpp"

void addUseMoney(StoryInfo& story, std::string_view key, double amount) {
  story.news.ledgers.objUseMoney[std::string(key)] += std::trunc(amount);
}

void addUseFood(StoryInfo& story, std::string_view key, double amount) {
  story.news.ledgers.objUseFood[std::string(key)] += std::trunc(amount);
}

void addUseInfo(StoryInfo& story, std::string_view key, std::string_view subKey, double value) {
  story.news.ledgers.objUseInfo[std::string(key)][std::string(subKey)] += value;
}

void addUseInfo2(StoryInfo& story, std::string_view key, LedgerEntry entry) {
  story.news.ledgers.objUseInfo2[std::string(key)].push_back(std::move(entry));
}

void addUseMoney(Influence faction, std::string_view key, double amount) {
  if (isInfluence2Player(faction)) addUseMoney(faction.story(), key, amount);
}

void addUseFood(Influence faction, std::string_view key, double amount) {
  if (isInfluence2Player(faction)) addUseFood(faction.story(), key, amount);
}

void addUseInfo(Influence faction, std::string_view key, std::string_view subKey, double value) {
  if (isInfluence2Player(faction)) addUseInfo(faction.story(), key, subKey, value);
}

void addUseInfo2(Influence faction, std::string_view key, LedgerEntry entry) {
  if (isInfluence2Player(faction)) addUseInfo2(faction.story(), key, std::move(entry));
}

void clearMoneyAndFood(StoryInfo& story) {
  story.news.ledgers.objUseMoney.clear();
  story.news.ledgers.objUseFood.clear();
}
