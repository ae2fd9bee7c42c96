#include "realm/game/editing/played_faction.hpp"

#include "realm/affairs/governing/owner.hpp"
#include "realm/affairs/map/fog.hpp"
#include "realm/game/turn/faction_counters.hpp"
#include "realm/game/turn/turn.hpp"
#include "realm/world/common/ledgers.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/watcher.hpp"
#include "realm/world/officer/history.hpp"
#include "store/factions.hpp"

namespace {

void switchPlayedFaction(StoryInfo& story, Id target) {
  if (const Influence before = story.player()) {
    for (City city : story.influenceCities.of(before->ID)) resetCityProperty(city);
    resetInfluenceProperty(before);
  }
  story.config->InfluenceID = target;
  clearMoneyAndFood(story);
  if (const Influence now = story.player()) {
    takeUpRule(now);
    for (Hero officer : getInfluenceHero(now))  // while a game is only watched, nobody opens their records
      if (officer->extra.influence.empty()) openServiceRecord(officer);
    clearMaskByInfluence(now);
  } else clearAllMask(story);
}

}  // namespace

PlayedFactionDraft::PlayedFactionDraft(StoryInfo& game) : EditDraft(game) {
  if (story.config->InfluenceID != watcher) targets_.push_back({"观看模式", watcher});
  for (Influence faction : getAllInfluence2Show(story))
    if (faction != story.player()) targets_.push_back({faction->InfluenceName, faction->ID});

  add({.name = "target",
       .label = "势力名称",
       .differs = [this] { return bool(target.id); },
       .write =
           [this](ChangeLines& lines) {
             switchPlayedFaction(story, target.id);
             lines.push_back("已经成功切换势力为“" + target.name + "”");
           }});
}

std::string PlayedFactionDraft::why() const { return target.id ? "" : "请选择目标势力。"; }
