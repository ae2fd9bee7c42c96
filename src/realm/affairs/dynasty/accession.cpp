#include "realm/affairs/dynasty/accession.hpp"

#include <fmt/format.h>

#include "realm/affairs/life/allegiance.hpp"
#include "realm/affairs/life/death.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/city/residents.hpp"
#include "realm/world/common/questions.hpp"
#include "realm/world/common/reports.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/names.hpp"
#include "realm/world/faction/relations.hpp"
#include "realm/world/officer/age.hpp"
#include "realm/world/officer/history.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/whereabouts.hpp"
#include "store/factions.hpp"
#include "store/history.hpp"
#include "store/story.hpp"

namespace {

// What the death of a man of his rank is called.
const char* passingOf(Influence faction) {
  if (!isOfHeartland(faction)) return "归天";
  const int level = getInfluenceLevel(faction->StyleID);
  return level == 1 ? "驾崩" : level <= 4 ? "薨逝" : "去世";
}

std::string whereaboutsOf(Hero former) {
  const Influence jailer = isPrisoner(former) ? getWhereabouts(former).influence() : Influence();
  if (jailer) return "落入【" + jailer->InfluenceName + "】手中";
  return former.influence() ? "归附【" + former.influence()->InfluenceName + "】" : "流落民间";
}

std::string farewellTo(Influence faction, Hero former) {
  if (isLive(former)) return former.FullName() + whereaboutsOf(former) + "，不复为我方之主。";
  const double cities = former->extra.annihiation_city, armies = former->extra.annihiation_army;
  const std::string deeds =
      cities + armies > 0 ? fmt::format("\n戎马一生，攻取据点{}处，破敌{}军。", cities, armies) : "";
  return fmt::format("{}，我主{}{}，享年{}岁。\n{}{}", dateText(former.story().round()), former.FullName(),
                     passingOf(faction), getHeroAge(former), former->Introduction, deeds);
}

std::string whereHeIs(Hero ruler, City formerSeat) {
  if (const Army army = isJoinArmy(ruler); army && army->isOut)
    return "新主尚在【" + army->Name + "】军中，国中无都，宜早日入城。";
  const City seat = getCity2Position(ruler);
  if (!seat) return "新主尚在途中，国中无都。";
  return seat == formerSeat ? "仍以" + seat.Name() + "为都。" : "都城随之移至【" + seat.Name() + "】。";
}

}  // namespace

void endOldReign(City city, Influence emperor) {
  StoryInfo& story = city.story();
  for (Hero king : getCityHero2King(city)) {
    resetSimpleHero2King(king);
    setSimpleHero(king);
    king.edit().isShow = 1;
    setHistory(king, story.round(), "去帝号，居于" + city.Name() + "为民。", LifeEvent::career);
    const std::string text = fmt::format("{}既为天子，旧帝{}去其帝号，赐宅{}，从此为民。", emperor.Leader().FullName(),
                                         king.FullName(), city.Name());
    if (isInfluence2Player(emperor) || isCity2Player(city))
      addEvent(story, {.title = "旧帝去号", .content = text, .image = "images/event/resignation"});
    else addEnermyInfo(story, {text, noteTopic::throne, city.point()});
  }
}

void beginReign(Influence emperor) {
  StoryInfo& story = emperor.story();
  for (City city : getInfluenceCity(emperor)) endOldReign(city, emperor);
  for (Influence master : getAllInfluence2Show(story)) {
    if (!isMain2Influence(master, emperor->ID)) continue;
    setInfluenceLeague(emperor, master->ID, 0, Tie::league, roundsPerYear);
    if (isInfluence2Player(emperor))
      addAlert(story, "主公既即帝位，自今不再向【" + master->InfluenceName + "】称臣纳贡，两家结盟一年。");
  }
  if (!emperor->ReignTitle.empty()) return;
  emperor.edit().ReignTitle = emperor->InfluenceName;
  emperor.edit().ReignTitleTime = story.round();
}

void announceNewRuler(Influence faction, Hero former, const std::string& state) {
  StoryInfo& story = faction.story();
  const Hero ruler = faction.Leader();
  const bool isChildOfHis = ruler->extra.father == former->ID;
  const std::string accession =
      (isChildOfHis ? isMale(ruler) ? "其子" : "其女" : "众臣拥立") + ruler.FullName() + greatTurn::accession;
  addInformationVicissitude(
      story, former.FullName() + (isLive(former) ? "去位" : passingOf(faction)) + "，" + accession + "。");
  std::string news =
      fmt::format("{}，年{}岁。{}", accession, getHeroAge(ruler), whereHeIs(ruler, getCity2Position(former)));
  if (faction->InfluenceName != state) news += "\n自此我方号为【" + faction->InfluenceName + "】。";
  if (!faction.Counsellor()) news += "\n军师之位出缺，请择贤者任之。";
  addReply(story, news::Event{.title = "新君继位",
                              .content = news,
                              .image = "images/event/coronation",
                              .sound = "sound/effect/story_court.ogg"});
  addReply(story, news::Event{.title = isLive(former) ? "易主" : "国丧",
                              .content = farewellTo(faction, former),
                              .image = "images/event/funeral",
                              .sound = "sound/effect/story_lament.ogg"});
}
