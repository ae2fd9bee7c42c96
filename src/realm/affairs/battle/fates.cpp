#include "realm/affairs/battle/fates.hpp"

#include "base/lists.hpp"
#include "realm/affairs/battle/dispatches.hpp"
#include "realm/affairs/life/allegiance.hpp"
#include "realm/affairs/life/prisoners.hpp"
#include "realm/world/army/army.hpp"
#include "realm/world/city/combat.hpp"
#include "realm/world/common/reports.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/inner_circle.hpp"
#include "realm/world/item/codes.hpp"
#include "realm/world/item/equipment.hpp"
#include "realm/world/officer/affinity.hpp"
#include "realm/world/officer/duellist.hpp"
#include "realm/world/officer/history.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/names.hpp"
#include "realm/world/officer/persuasion.hpp"
#include "realm/world/ways/nearest.hpp"
#include "store/history.hpp"
#include "store/story.hpp"

namespace {

constexpr double rewardInTheField = 1000, rewardInACity = 300;  // for each officer taken
// In the streets the captors' skill tells against them.
constexpr double skillInTheField = 1, skillInACity = -1;

double captureSkill(const Victor& victor) {
  if (victor.isCity) {
    const Hero commander = getCommander(victor.city);
    return commander ? 0.12 * getCatchPrisoner2Solo(commander) : 0;
  }
  return sumOf(getPostHolders(victor.army), [](const PostHolder& holder) {
    return holder.of(0.08, 0.05, 0.03) * getCatchPrisoner2Solo(holder.hero);
  });
}

void carryAlong(Army army, Hero captive) {
  std::vector<Id> captives = army->extra.captive_hero;
  captives.push_back(captive->ID);
  army.captive_hero(std::move(captives));
  captive.Position({});
}

// Another lord's commander for a single campaign does not outlive it: no prison will ever hold him.
bool isOfTheDay(Hero hero) { return isTempHero(hero) && !isHero2Player(hero); }

bool isFree(City city) { return !city->InfluenceID; }

// One defeat, and the cities to which its officers can go.
class Rout {
 public:
  Rout(const Combatant& beaten, const Victor& victor) : beaten_(beaten), victor_(victor) {
    if (victor.faction()) victorsCity_ = nearestOf(victor.factionID());
    home_ = nearestOf(beaten.factionID());
    if (!home_ && beaten.isCity && beaten.faction()) home_ = getInfluenceTargetCity(beaten.faction(), beaten.id());
  }

  // `post` stands between the name of the beaten and his. The one who led them bears a grudge when he flees.
  void settle(Hero hero, const std::string& post, bool hasLed) {
    isDear_ = beaten_.isPlayers() && isProminent(hero);
    decide(hero, post, hasLed);
    if (isDear_) lament(hero);
  }

  // The victor's own people are freed; the others change their keeper.
  void takeOverCaptive(Hero captive) {
    const Influence faction = victor_.faction();
    if (captive->InfluenceID != faction->ID) return imprison(captive);
    const City refuge = victor_.isCity ? victor_.city : getInfluenceTargetCity(faction);
    if (!refuge) return void(retire(captive));
    returnToService(captive, faction, refuge);
    freed_.push_back(captive);
  }

  void finish() {
    tellOfRescue(freed_, beaten_.name());
    if (!mourned_.empty()) tellOfCaptivity();
    if (beaten_.isPlayers() && !fled_.empty())
      beaten_.story().news.arrEscapeHero2Player.push_back({fled_, home_->ID, beaten_.city->ID, beaten_.army->Name});
    payForCaptures(victor_, captures_ * (beaten_.isCity ? rewardInACity : rewardInTheField));
  }

 private:
  City nearest(Id faction, bool (*accept)(City) = nullptr) const {
    return getNearestCity(beaten_.story(), beaten_.point(), {Look::mainCity, faction, beaten_.city->ID}, accept);
  }
  // Without a faction, of the cities that nobody holds.
  City nearestOf(Id faction) const { return nearest(faction, faction ? nullptr : isFree); }

  void decide(Hero hero, const std::string& post, bool hasLed) {
    const bool yields = getSurrenderOrFree(hero, victor_.faction()) < 0;
    if (yields && victorsCity_) return tell(hero, post, OfficerFate::defected, defect(hero));
    if (!yields && isCaught(hero))
      return tell(hero, post, isOfTheDay(hero) ? OfficerFate::slain : OfficerFate::captured, capture(hero));
    if (!home_) return tell(hero, post, OfficerFate::retired, retire(hero));
    if (hasLed && victor_.faction()) addEnermyInfluence(hero, victor_.factionID());
    tell(hero, post, OfficerFate::fled, flee(hero));
  }

  // The fall of a main city has a notice of its own, which names them first.
  bool isToldWithCity() const { return beaten_.isCity && beaten_.city.isMatchCityLook(Look::mainCity); }

  std::string defeat() const { return "【" + beaten_.name() + "】" + (beaten_.isCity ? "失守。" : "全军覆没。"); }

  // An envoy can ask for those whom an army has brought home; who destroys it frees them before.
  void tellOfCaptivity() const {
    const std::string advice = victor_.isCity
                                   ? "遣使前去，或可讨还。"
                                   : "趁【" + victor_.name() + "】还在途中，击破它便能救回；等押到城里，只好遣使讨还。";
    addEvent(beaten_.story(), {.title = "陷于敌手",
                               .content = defeat() + namesText(mourned_) + "落入【" + victor_.faction()->InfluenceName +
                                          "】手中。" + advice,
                               .image = "images/event/prison"});
  }

  // The player's ruler has had to run, or one of his own is in the victor's hands.
  void lament(Hero hero) {
    if (isPrisoner(hero)) {
      if (!isToldWithCity()) mourned_.push_back(hero);
    } else if (isLeader2Influence(hero) && beaten_.isCity) {
      addInformationVicissitude(hero.story(),
                                beaten_.name() + "失守，" + hero.FullName() + greatTurn::flight + home_.Name() + "。");
      addEvent(hero.story(), {.title = "都城陷落",
                              .content = defeat() + "主公连夜出走，左右扶老携幼相随，暂驻【" + home_.Name() + "】。",
                              .image = "images/event/sack",
                              .sound = "sound/effect/story_lament.ogg"});
    } else if (isLeader2Influence(hero))
      addEvent(hero.story(), {.title = "主公突围",
                              .content = defeat() + "大旗倒下时，亲兵把主公推上了马。十余骑连夜奔往【" + home_.Name() +
                                         "】，身后再没有人跟来。",
                              .image = "images/event/raid",
                              .sound = "sound/effect/story_lament.ogg"});
  }

  bool isCaught(Hero hero) const {
    const Influence faction = victor_.faction();
    if (!faction || (!faction.Leader() && !victor_.leader())) return false;
    if (isLeader2Influence(hero) || isHaveItem2Style(hero, itemStyle::mount)) return false;
    return hero.story().random.chance(0.5 + captureSkill(victor_) * (beaten_.isCity ? skillInACity : skillInTheField));
  }

  City prison() const { return beaten_.isCity ? beaten_.city : victor_.city; }

  void imprison(Hero captive) const {
    if (prison()) captive.Position(prison()->ID);
    else carryAlong(victor_.army, captive);
  }

  // Each of these four gives the end of the sentence that tells of it.

  std::string defect(Hero hero) const {
    setInfluence(hero, HeroIdentity::official, victor_.factionID(), victorsCity_->ID);
    return "已向" + inGreen(victor_.faction()->InfluenceName) + "投诚。";
  }

  std::string capture(Hero hero) {
    const Influence faction = victor_.faction();
    bePrisoner(hero, faction->ID, prison()->ID);
    imprison(hero);
    ++captures_;
    return "被" + inGreen(faction.Leader() ? faction->InfluenceName : victor_.leader().FullName()) +
           (isOfTheDay(hero) ? "擒斩。" : "抓获。");
  }

  std::string flee(Hero hero) {
    hero.Position(home_->ID);
    if (!isLeader2Influence(hero)) fled_.push_back(hero->ID);
    return "成功逃脱，前往" + inGreen(home_.Name()) + "。";
  }

  std::string retire(Hero hero) const {
    City refuge = nearestOf({});
    if (!refuge) refuge = nearest({});
    if (!refuge) refuge = beaten_.city;
    setInfluence(hero, HeroIdentity::commoner, Id(), refuge ? refuge->ID : hero->Place);
    return "成功逃脱，成为民众。";
  }

  void tell(Hero hero, const std::string& post, OfficerFate::Kind fate, const std::string& outcome) const {
    announceBattleNews(beaten_, victor_, inYellow(beaten_.name()) + post + "【" + hero.FullName() + "】" + outcome,
                       beaten_.point());
    const Combatant& own = beaten_.isPlayers() ? beaten_ : victor_;
    if (own.isPlayers())
      own.story().news.officerFates.push_back(
          {fate, hero.FullName(), beaten_.isPlayers(), own.army->ID, own.city->ID, isDear_});
  }

  const Combatant beaten_;
  const Victor& victor_;
  City victorsCity_, home_;
  std::vector<Id> fled_;
  std::vector<Hero> freed_, mourned_;
  bool isDear_ = false;  // he whose fate is being settled
  double captures_ = 0;
};

}  // namespace

void settleOfficers(Army beaten, const Victor& victor) {
  Rout rout(beaten, victor);
  const std::vector<Id> captives = beaten->extra.captive_hero;
  beaten.captive_hero({});
  for (Id id : captives)
    if (const Hero captive = beaten.story().heroes[id]; isLive(captive)) rout.takeOverCaptive(captive);

  // They step out of their posts first, or the next would take the lead of an army that is no more.
  const std::vector<PostHolder> officers = getPostHolders(beaten);
  clearOfficers(beaten);
  for (const PostHolder& holder : officers) {
    setHistory2BeAnnihiation(holder.hero, 1);
    rout.settle(holder.hero, holder.of("主帅", "副将", "军师"), holder.rank == 0);
  }
  rout.finish();
}

void settleOfficials(City fallen, const std::vector<Hero>& officials, const Victor& victor) {
  const Id governor = fallen->LeaderID;
  Rout rout(fallen, victor);
  for (Hero official : officials) rout.settle(official, "的", official->ID == governor);
  rout.finish();
}
