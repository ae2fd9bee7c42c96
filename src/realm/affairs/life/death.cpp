#include "realm/affairs/life/death.hpp"

#include "base/extremes.hpp"
#include "base/lists.hpp"
#include "base/text.hpp"
#include "realm/affairs/court/court.hpp"
#include "realm/affairs/dynasty/succession.hpp"
#include "realm/affairs/life/allegiance.hpp"
#include "realm/affairs/life/family_halls.hpp"
#include "realm/affairs/life/posthumous_title.hpp"
#include "realm/world/army/codes.hpp"
#include "realm/world/common/note_topics.hpp"
#include "realm/world/common/reports.hpp"
#include "realm/world/faction/codes.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/item/equipment.hpp"
#include "realm/world/officer/age.hpp"
#include "realm/world/officer/history.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/kin.hpp"
#include "realm/world/officer/posts.hpp"
#include "realm/world/officer/whereabouts.hpp"
#include "store/cities.hpp"
#include "store/factions.hpp"
#include "store/story.hpp"

namespace {

std::string obituary(const std::string& post, Hero hero) {
  const std::string died = fmt::format("{}{}因病去世，享年{}岁", post, hero.FullName(), getHeroAge(hero));
  if (isLeader2Influence(hero)) return died + "。举国哀悼。";
  const std::string title = partAt(hero->extra.dead_title, 0);
  return died + (title.empty() ? "。" : "，谥号【" + title + "】。");
}

// The highest post by which he is remembered; "" for one who had none.
std::string lastPost(Hero hero) {
  if (const Influence faction = hero.influence()) {
    if (isLeader2Influence(hero)) return faction->InfluenceName + "的君主";
    if (const City governed = isLeader2City(hero)) return governed.Name() + "的太守";
    return faction->InfluenceName + "的官员";
  }
  const Army army = isJoinArmy(hero);
  if (!army) return "";
  return army->Name + (army->LeaderID == hero->ID ? "的主帅" : army->LieutenantID == hero->ID ? "的副将" : "的参谋");
}

void announceDeath(Hero hero) {
  StoryInfo& story = hero.story();
  if (const std::string post = lastPost(hero); !post.empty())
    addFactionInfo(story, isHero2Player(hero), {obituary(post, hero), noteTopic::other});
  const Army army = isJoinArmy(hero);
  if (!army || army.officers() != std::vector{hero}) return;
  const char* kind = army->ArmyType == armyType::bandits ? "贼兵" : "部队";
  addFactionInfo(story, isInfluence2Player(army.influence()),
                 {kind + army->Name + "因主帅病逝，被迫解散", noteTopic::other, army.point()});
}

// Whatever he is now: a courtier who has taken other service still has his seat.
void leaveCourt(Hero member) {
  for (Hero king : member.story().courtKings.of(member->ID)) {
    PastKing court = king->extra.past_king;
    std::ranges::replace(court.king_offical, member->ID, Id());
    std::ranges::replace(court.king_queen, member->ID, Id());
    if (court.king_mother == member->ID) court.king_mother = {};
    king.past_king(std::move(court));
  }
}

// Two emperors may hold court in one city.
bool servesReigningEmperor(Hero courtier) {
  return std::ranges::any_of(getAllInfluence2Show(courtier.story()), [&](Influence faction) {
    const Hero ruler = faction.Leader();
    return faction->StyleID == factionRank::emperor &&
           (isOffical2King(ruler, courtier) || isHarem2King(ruler, courtier));
  });
}

// A deposed emperor serves nobody, so his heir leaves whatever service he is in.
void passOnDignity(Hero king) {
  if (!isPastKing(king)) return;
  resetSimpleHero2King(king);
  const auto heirs = filtered(getChildren(king), [](Hero child) {
    return isLive(child) && child.influence().Leader() != child && !isPrisoner(child);
  });
  const Hero heir = greatestOf(heirs, getHeroAge);
  if (!heir) return;
  leavePosts(heir);
  setSimpleHero(heir);
  heir.edit().IdentityID = HeroIdentity::pastKing;
  if (isAdult(heir)) heir.edit().isShow = 1;  // a student or a married daughter lives unseen
  if (!heir->Position) heir.Position(king->Position);
}

void bequeathTreasures(Hero hero, Influence heir) {
  if (heir) return setItem2Influence(hero, heir->ID);
  if (hero->extra.item.empty()) return;
  const City grave = getCity2Position(hero);
  setItem2Free(hero, (grave ? grave : getRandomMainCity(hero.story()))->ID);
}

// A wife who lived at home, unseen, is a free woman.
void leaveWidows(Hero hero) {
  for (Hero wife : getCouple(hero))
    if (isAdult(wife) && isSimple(wife)) wife.edit().isShow = 1;
}

// The scenario holds some back for a later year, which their parents may not live to see.
void forgetUnborn(Hero parent) {
  StoryInfo& story = parent.story();
  for (Hero child : filtered(story.parentHeroes.of(parent->ID), std::not_fn(isBorn))) story.heroes.remove(child);
}

void layToRest(Hero hero) {
  const Influence faction = hero.influence();
  forgetUnborn(hero);
  leaveCourt(hero);
  leaveWidows(hero);
  passOnDignity(hero);
  leavePosts(hero);
  leaveCaptors(hero);
  setSimpleHero(hero);
  HeroRow& row = hero.edit();
  row.DeathRound = std::min(row.DeathRound, hero.story().round());
  row.HealthyID = HeroLife::dead;
  row.isShow = 0;
  row.isAction = 1;

  if (!faction || faction->LeaderID != hero->ID) return;
  if (!setSuccessionLeader(faction)) {
    passCourtOn(hero, {});
    faction.edit().LeaderID = {};
  }
  if (isInfluenceTerminal(faction)) setInfluenceTerminal(faction);
}

}  // namespace

void setDeath(Hero hero) {
  if (!isLive(hero) || (hero.story().config->NoDead != 0 && !isTempHero(hero))) return;
  if (!isLeader2Influence(hero)) setDeadTitle(hero);
  if (!isTempHero(hero)) announceDeath(hero);
  bequeathTreasures(hero, hero.influence());
  foundHallsOfTheDead(hero);
  setHistory(hero, hero.story().round(), fmt::format("{}病逝，享年{}岁", hero.FullName(), getHeroAge(hero)));
  layToRest(hero);
}

void bePutToDeath(Hero hero, Id faction) {
  if (!isLive(hero)) return;
  StoryInfo& story = hero.story();
  const Influence judge = story.influences[faction];
  const Hero ruler = judge.Leader();
  setDeadTitle(hero);
  bequeathTreasures(hero, judge);
  layToRest(hero);
  if (!judge) return;
  if (ruler) setHistory(ruler, story.round(), "下令处斩" + hero.FullName() + "。", LifeEvent::execution);
  setHistory(hero, story.round(),
             fmt::format("{}被{}处死，享年{}岁", hero.FullName(), judge->InfluenceName, getHeroAge(hero)));
}

void resetSimpleHero2King(Hero king) {
  if (!isPastKing(king)) return;
  std::vector<Hero> household = getCouple(king);
  for (Hero courtier : filtered(king.story().cityHeroes.of(king->Position), isOffical2PastKing))
    if (!servesReigningEmperor(courtier)) addOnce(household, courtier);
  for (Hero member : filtered(household, isLive)) {
    leavePosts(member);
    setSimpleHero(member);
    member.edit().isShow = 1;
  }
  king.past_king({});
}
