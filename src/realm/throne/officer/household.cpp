#include "realm/throne/officer/household.hpp"

#include <fmt/format.h>

#include <cmath>

#include "base/ranking.hpp"
#include "realm/affairs/dynasty/succession.hpp"
#include "realm/affairs/life/allegiance.hpp"
#include "realm/affairs/life/conception.hpp"
#include "realm/throne/officer/hiring.hpp"
#include "realm/throne/orders/refusals.hpp"
#include "realm/world/city/residents.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/relations.hpp"
#include "realm/world/item/equipment.hpp"
#include "realm/world/officer/affinity.hpp"
#include "realm/world/officer/age.hpp"
#include "realm/world/officer/estates.hpp"
#include "realm/world/officer/history.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/kin.hpp"
#include "realm/world/officer/lessons.hpp"
#include "realm/world/officer/names.hpp"
#include "realm/world/officer/officials.hpp"
#include "realm/world/officer/opinion.hpp"
#include "realm/world/officer/whereabouts.hpp"
#include "store/story.hpp"

namespace {

constexpr double favourOfAttention = 20, closenessOfVisit = 5;
// A child takes some five hundred: about a season of the ruler's rounds.
constexpr double favourOfSummons = 80;
constexpr double bridePrice = 10000, farthestBride = 100;
constexpr int youngestPupil = 6;
constexpr int leastLesson = 2, bestLesson = 4;
constexpr double goodwillOfAmnesty = 5;

Hero rulerOf(City city) { return city.influence().Leader(); }

Prospect moreFavour(Hero hero, const std::string& whose = "", double gain = favourOfAttention) {
  return {whose + "好感", getHeroGoodOpinion(hero), getHeroGoodOpinion(hero) + gain};
}

std::vector<Hero> getBridesFor(Hero groom, City city) {
  std::vector<Hero> women = getSubjects(city);
  for (Hero free : getCityHero2Simple(city)) women.push_back(free);
  const auto fits = [&](Hero hero) {
    return groom && hero->isShow && isMiss(hero) && isOfAgeToBear(hero) && !isCloseKin(groom, hero);
  };
  return fittestFirst(filtered(women, fits),
                      [&](Hero hero) { return -std::abs(getHeroAge(hero) - getHeroAge(groom)); });
}

std::string wed(Hero groom, Hero bride) {
  const int now = groom.story().round();
  addCouple(groom, bride);
  setHistory(groom, now, "迎娶" + bride.FullName() + "。", LifeEvent::married);
  setHistory(bride, now, "嫁与" + groom.FullName() + "。", LifeEvent::married);
  return groom.FullName() + "迎娶" + bride.FullName() + "。";
}

double getJoyOfAmnesty(std::size_t freed) { return std::ceil(std::sqrt(double(freed))); }

}  // namespace

std::string whyRulerIsBusy(City city) {
  const Hero ruler = rulerOf(city);
  return firstOf({refuseIf(!isLive(ruler) || isPrisoner(ruler) || ruler->Position != city->ID, "陛下不在本城。"),
                  refuseIf(ruler->isAction > 0, "陛下本旬已理过政事。")});
}

std::vector<Hero> LeaderMarry::brides() const {
  const Hero ruler = rulerOf(city);
  return filtered(getBridesFor(ruler, city),
                  [&](Hero hero) { return getFriendlyDValue(hero, ruler) <= farthestBride; });
}

std::string LeaderMarry::why() const {
  const Hero ruler = rulerOf(city);
  return firstOf({whyRulerIsBusy(city), refuseIf(!isMale(ruler) || !isOfAgeToWoo(ruler), "陛下不宜婚娶。"),
                  refuseIf(!hasRoomForWife(ruler), "后宫已满。"),
                  whyNotAmong(bride, brides(), "本城没有与陛下相投的未嫁女子。")});
}

Price LeaderMarry::price() const { return {.money = bridePrice, .account = &moneyAccount::reward}; }

std::string LeaderMarry::apply() const {
  setInfluence(bride, HeroIdentity::consort, city->InfluenceID, city->ID);
  addToEstate(bride, &Estate::money, city->ID, bridePrice);
  markUsed(rulerOf(city));
  return wed(rulerOf(city), bride);
}

std::vector<Hero> HeroMarry::grooms() const {
  const auto wives = [](Hero hero) { return filtered(getCouple(hero), isLive).size(); };
  std::vector<Hero> men = filtered(getFreeOfficers(city.influence()), [](Hero hero) {
    return isMale(hero) && !isLeader2Influence(hero) && !isHero2SpecialityIdentity(hero) && hasRoomForWife(hero);
  });
  std::ranges::stable_sort(men, {}, [&](Hero hero) { return std::pair(wives(hero), getHeroAge(hero)); });
  return men;
}

std::vector<Hero> HeroMarry::brides() const { return getBridesFor(groom, city); }

std::string HeroMarry::why() const {
  return firstOf({whyRulerIsBusy(city), whyNotAmong(groom, grooms(), "我方没有可以婚娶的官员。"),
                  whyNotAmong(bride, brides(), "本城没有可许配的未嫁女子。")});
}

Price HeroMarry::price() const {
  if (!groom || !bride) return {};
  return {.gain = isSimple(bride) ? bride.FullName() + "随之加入我方" : "",
          .prospects = {moreFavour(groom, groom.FullName()), moreFavour(bride, bride.FullName())}};
}

std::string HeroMarry::apply() const {
  if (isSimple(bride)) setInfluence(bride, HeroIdentity::official, city->InfluenceID, city->ID);
  for (Hero spouse : {groom, bride}) setHeroGoodOpinion(spouse, favourOfAttention);
  markUsed(rulerOf(city));
  return wed(groom, bride);
}

std::vector<Hero> LeaderVisitFriend::hosts() const {
  std::vector<Hero> heroes = EmployHero{city}.targets();
  for (Hero own : fittestFirst(getSubjects(city), getHeroTotal)) heroes.push_back(own);
  return heroes;
}

std::string LeaderVisitFriend::why() const {
  return firstOf({whyRulerIsBusy(city), whyNotAmong(host, hosts(), "本城没有可以拜访的人。")});
}

Price LeaderVisitFriend::price() const {
  if (!host) return {};
  if (host.influence() != city.influence()) {
    const Odds odds = getOdds(host, {rulerOf(city)});
    return {.gain = "亲自延请：" + odds.words, .outlook = odds.outlook};
  }
  return {.gain = canBeDrawnTo(host, rulerOf(city)) ? fmt::format("与主公的亲密度拉近{}", closenessOfVisit) : "",
          .prospects = {moreFavour(host)}};
}

std::string LeaderVisitFriend::apply() const {
  const Hero ruler = rulerOf(city);
  if (host.influence() != city.influence()) return callToService(city, host, {ruler});
  setHeroGoodOpinion(host, favourOfAttention);
  if (canBeDrawnTo(host, ruler)) setCloseFriendly2Hero(host, ruler, closenessOfVisit);
  markUsed(ruler);
  return fmt::format("与【{}】促膝长谈，好感+{}。", host.FullName(), favourOfAttention);
}

std::vector<Hero> LeaderCallWife::wives() const {
  const Hero ruler = rulerOf(city);
  const auto isHere = [this](Hero hero) { return isLive(hero) && !isPrisoner(hero) && hero->Position == city->ID; };
  std::vector<Hero> here = fittestFirst(filtered(getCouple(ruler), isHere), [&](Hero hero) {
    return getHeroGoodOpinion(hero) - getFavourToConceive(ruler, hero).first;
  });
  putFirst(here, mayConceive);
  return here;
}

std::string LeaderCallWife::why() const {
  return firstOf({whyRulerIsBusy(city),
                  refuseIf(std::ranges::none_of(getCouple(rulerOf(city)), isLive), "陛下身边没有妻妾。"),
                  whyNotAmong(wife, wives(), "陛下的妻妾都不在本城。")});
}

Price LeaderCallWife::price() const {
  if (!wife) return {};
  const double least = getFavourToConceive(rulerOf(city), wife).first;
  return {.gain = isPregnant(wife)     ? "已有身孕"
                  : !mayConceive(wife) ? "已难有子嗣"
                                       : fmt::format("好感过{}便可能有孕，越高越有望",
                                                     std::ceil(std::max(leastFavourToConceive, least))),
          .outlook = isPregnant(wife) || !mayConceive(wife) ? Outlook::plain : Outlook::good,
          .prospects = {moreFavour(wife, "", favourOfSummons)}};
}

std::string LeaderCallWife::apply() const {
  setHeroGoodOpinion(wife, favourOfSummons);
  markUsed({wife, rulerOf(city)});
  return fmt::format("【{}】好感+{}。", wife.FullName(), favourOfSummons);
}

std::string LeaderChildEducation::why() const {
  return firstOf({whyRulerIsBusy(city), whyNotWithin(focus, 0, allAttributes.size()),
                  refuseIf(focus == city.influence()->extra.child_education, "学中所重未变。")});
}

std::string LeaderChildEducation::apply() const {
  city.influence().edit().extra.child_education = focus;
  markUsed(rulerOf(city));
  return "学中功课已照此更定。";
}

std::vector<Hero> LeaderChild2Teacher::children() const {
  std::vector<Hero> pupils = filtered(getChildren(rulerOf(city)), [this](Hero hero) {
    return isLive(hero) && hero->Position == city->ID && getHeroAge(hero) >= youngestPupil;
  });
  std::ranges::stable_sort(pupils, {}, getHeroAge);
  return pupils;
}

std::vector<Hero> LeaderChild2Teacher::teachers() const {
  const Attribute taught = allAttributes.at(subject);
  if (getAttribute(child, taught) >= allThatIsTaught) return {};
  const auto knowsMore = [&](Hero hero) { return getAttribute(hero, taught) > getAttribute(child, taught); };
  return fittestFirst(filtered(getIdleOfficials(city), knowsMore), taught);
}

std::string LeaderChild2Teacher::why() const {
  return firstOf({whyRulerIsBusy(city), whyNotAmong(child, children(), "本城没有年满六岁的子女。"),
                  whyNotAmong(teacher, teachers(), whyNobodyIsIdle(city))});
}

Price LeaderChild2Teacher::price() const {
  if (!child) return {};
  const Attribute taught = allAttributes.at(subject);
  const double now = getAttribute(child, taught);
  return {.prospects = {{getAttributeName(taught), now, now + std::floor(getWhatStays(child, taught, leastLesson)),
                         now + std::ceil(getWhatStays(child, taught, bestLesson))}}};
}

std::string LeaderChild2Teacher::apply() const {
  const Attribute taught = allAttributes.at(subject);
  const double before = getAttribute(child, taught);
  learn(child, taught, city.story().random.whole(leastLesson, bestLesson));
  markUsed({teacher, rulerOf(city)});
  const double gain = getAttribute(child, taught) - before;
  return fmt::format("【{}】师从{}，{}。", child.FullName(), teacher.FullName(),
                     gain > 0 ? fmt::format("{}+{}", getAttributeName(taught), gain) : "本旬尚无长进");
}

std::vector<Hero> InfluenceAmnesty::prisoners() const { return getInfluencePrisoner(city.influence()); }

std::string InfluenceAmnesty::why() const {
  return firstOf({whyRulerIsBusy(city), refuseIf(prisoners().empty(), "狱中并无囚犯。")});
}

Price InfluenceAmnesty::price() const {
  const std::size_t freed = prisoners().size();
  if (freed == 0) return {};
  return {.gain = fmt::format("开释{}人；各主城民忠+{}；每放一名他国之人，与其国友好+{}", freed, getJoyOfAmnesty(freed),
                              goodwillOfAmnesty)};
}

std::string InfluenceAmnesty::apply() const {
  const Influence faction = city.influence();
  const std::vector<Hero> freed = prisoners();
  for (Hero hero : freed) {
    const Influence home = hero.influence();
    if (home && home != faction) setInfluenceFriendly(faction, home->ID, goodwillOfAmnesty);
    if (home == faction) returnToService(hero, faction, getCity2Position(hero));
    else if (home.Leader() == hero) returnToService(hero, home, getInfluenceTargetCity(home));
    else setInfluence(hero, HeroIdentity::commoner, Id());
  }
  for (City own : getInfluenceCity(faction, Look::mainCity)) own.edit().MinZhong += getJoyOfAmnesty(freed.size());
  markUsed(rulerOf(city));
  return fmt::format("大赦天下，{}重获自由。", namesText(freed));
}

std::vector<Hero> LeaderRetire::heirs() const {
  const Influence faction = city.influence();
  const auto isOfTheBlood = [&](Hero hero) { return hero.Father() == faction.Leader(); };
  std::vector<Hero> heroes = fittestFirst(getFreeOfficers(faction), getHeroTotal);
  std::erase_if(heroes, [&](Hero hero) {
    return hero == faction.Leader() || isHero2SpecialityIdentity(hero) || !mayInherit(faction, hero);
  });
  putFirst(heroes, isOfTheBlood);
  return heroes;
}

std::string LeaderRetire::why() const {
  return firstOf(
      {whyRulerIsBusy(city), refuseIf(bool(isJoinArmy(rulerOf(city))), "陛下仍在部队中任职，不能进行退位让贤的操作。"),
       refuseIf(heir && !contains(heirs(), heir), "此人不能继位。"), whyNotAmong(heir, heirs(), "没有可以继位的人。")});
}

Price LeaderRetire::price() const {
  if (!heir) return {};
  const City seat = getCity2Position(heir);
  return {.gain = heir.FullName() + "继位为主，" + rulerOf(city).FullName() + "归隐为民，所佩宝物留归府库" +
                  (seat && seat != city ? "；都城移至" + seat.Name() : ""),
          .outlook = Outlook::plain};
}

std::string LeaderRetire::apply() const {
  const Hero former = rulerOf(city);
  removeAllItem(former);  // or whoever calls him back has what they gave him, and the treasures to give again
  setSuccessionLeader(city.influence(), heir->ID);
  return former.FullName() + "退位让贤，" + heir.FullName() + "继承大业。";
}
