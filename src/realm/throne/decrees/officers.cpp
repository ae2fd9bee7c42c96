// The decrees on one man: the ruling on a prisoner, and a military post.
#include "store/officers.hpp"

#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "base/ranking.hpp"
#include "realm/affairs/life/allegiance.hpp"
#include "realm/affairs/life/death.hpp"
#include "realm/throne/decrees/catalogue.hpp"
#include "realm/world/faction/codes.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/names.hpp"
#include "realm/world/item/equipment.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/offices.hpp"
#include "realm/world/officer/officials.hpp"
#include "realm/world/officer/salary.hpp"
#include "realm/world/officer/whereabouts.hpp"
#include "store/story.hpp"

namespace {

// The weightiest first. `where` tells whose he is, or who holds him.
DecreeOffers offerOfficers(const Motion& motion, const std::function<bool(Hero)>& passes, std::string (*where)(Hero)) {
  const auto canBeOffered = [&](Hero hero) { return isLive(hero) && hero->isShow && passes(hero); };
  DecreeOffers offers;
  for (Hero hero :
       fittestFirst(filtered(getAllHero(motion.story()), canBeOffered), [](Hero one) { return +one->Credit; }))
    offers.push_back(
        {.name = hero.FullName(), .id = hero->ID, .note = where(hero) + " · 功勋 " + numberText(hero->Credit)});
  return offers;
}

// ---- prisoners. Each ruling gives the end of the notice.

std::string takeIntoService(Hero prisoner, City court) {
  setInfluence(prisoner, HeroIdentity::official, court->InfluenceID, court->ID);
  return "已加入我方。";
}

std::string bringToCourt(Hero prisoner, City court) {
  prisoner.Position(court->ID);
  return "已押送到" + inBrackets(court.Name()) + "，等候发落。";
}

std::string execute(Hero prisoner, City court) {
  bePutToDeath(prisoner, court->InfluenceID);
  return "已被处决。";
}

std::string setFree(Hero prisoner, City) {
  setSimpleHero(prisoner);
  return "已被释放，贬为庶民。";
}

std::string reinstate(Hero prisoner, City court) {
  const Influence home = prisoner.influence();
  const City seat = home ? getSeatOrAnyCity(home) : City();
  if (!seat) return setFree(prisoner, court);
  returnToService(prisoner, home, seat);
  return "已被释放，并恢复原职。";
}

struct Ruling {
  const char *name, *plea;
  std::string (*carryOut)(Hero prisoner, City court);
  bool partsHimFromHisFaction;
};
constexpr Ruling rulings[] = {{"留为己用", "被囚事属冤抑，恳请即刻将其押解至京，复职留用。", takeIntoService, true},
                              {"收押候审", "被囚事属冤抑，恳请即刻将其押解至京，重加审理。", bringToCourt, false},
                              {"就地正法", "被囚事属铁证如山，恳请即刻将其斩首。", execute, false},
                              {"革职释放", "被囚事属不得已，恳请即刻将其原地释放，贬为庶民。", setFree, true},
                              {"原地复职", "被囚事属冤抑，恳请即刻就地官复原职，复职留用。", reinstate, false}};

const Ruling& rulingOf(const Motion& motion) { return rulings[toInt(motion.pick(1).value)]; }

std::string prisonOf(Hero prisoner) {
  const City prison = getWhereabouts(prisoner);
  return prison.influence()->InfluenceName + "·" + prison.Name();
}

DecreeOffers offerPrisoners(const Motion& motion) {
  const auto isElsewhere = [&](Hero hero) {
    if (!isPrisoner(hero)) return false;
    const Influence jailer = getWhereabouts(hero).influence();
    return jailer != motion.faction() && isOfHeartland(jailer);
  };
  DecreeOffers prisoners =
      offerOfficers(motion, isElsewhere, [](Hero prisoner) { return "囚于 " + prisonOf(prisoner); });
  putFirst(prisoners,
           [&](const DecreeOffer& one) { return motion.story().heroes[one.id]->InfluenceID == motion.faction()->ID; });
  return prisoners;
}

DecreeOffers offerRulings(const Motion&) {
  std::vector<std::string> names;
  for (const Ruling& ruling : rulings) names.push_back(ruling.name);
  return offersInOrder(names);
}

// A faction must not be left with a ruler who belongs to another, or to none.
std::string whyNoRuling(const Motion& motion) {
  const Hero prisoner = motion.hero(0);
  const bool rules = prisoner.influence().Leader() == prisoner;
  return rules && rulingOf(motion).partsHimFromHisFaction ? prisoner.FullName() + "仍是一方之主，不能如此发落。" : "";
}

// ---- military posts

enum PostChoice { candidate, post, gift };
constexpr double leastControl = 85, highPostIncome = 1600;

bool isPromotable(Hero hero) {
  const Influence lord = hero.influence();
  return isOfHeartland(lord) && getInfluenceLevel(lord->StyleID) > getInfluenceLevel(factionRank::prince) &&
         !isLeader2Influence(hero) && !isPrisoner(hero) && !isHero2SpecialityIdentity(hero) &&
         hero.Control() > leastControl;
}

DecreeOffers offerPosts(const Motion& motion) {
  const Hero proposer = motion.proposer;
  const double backing = motion.hero(candidate)->Credit + motion.faction()->extra.king_contribution +
                         getMathSQRT(proposer.Intelligence() + proposer.Knowledge() + getOfficalIncome(proposer));
  DecreeOffers offers;
  for (const OfficeRow& row : motion.story().reference.influence_offical) {
    if (row.Type != static_cast<int>(OfficeKind::military) || row.Income <= highPostIncome) continue;
    DecreeOffer offer{.name = getConfermentName(motion.faction(), row.ID), .id = row.ID, .order = row.Income};
    const double margin = std::ceil(backing - row.MinCredit);
    if (margin > 0) {
      offer.note = "合适";
    } else {
      offer.unfit = proposer.FullName() + "未能满足" + inBrackets(offer.name) + "要求。";
      offer.name += "·缺" + numberText(std::abs(margin));
    }
    offers.push_back(offer);
  }
  return offers;
}

DecreeOffers offerGifts(const Motion& motion) {
  DecreeOffers offers;
  for (Item item : getInfluenceItem(motion.faction()))
    if (!item.holder() && !isHaveItem2Style(motion.hero(candidate), item->StyleID))
      offers.push_back({.name = item->Name, .id = item->ID});
  return offers;
}

std::string candidateOf(const Motion& motion) {
  const Hero hero = motion.hero(candidate), ruler = hero.influence().Leader();
  return inBrackets((ruler ? ruler.FullName() + "下属" : "") + hero.FullName());
}

std::string postOf(const Motion& motion) {
  return inBrackets(getConfermentName(motion.hero(candidate).influence(), motion.pick(post).id));
}

Enactment grantPost(const Motion& motion) {
  const Hero hero = motion.hero(candidate);
  addOffical(hero, motion.pick(post).id);
  std::string notice = candidateOf(motion) + "被授予军职" + postOf(motion) + "。";
  if (const Item item = motion.story().items[motion.pick(gift).id])
    notice += addItem(hero, item) ? "并被赠与宝物" + namedIn(motion, gift) + "。"
                                  : "宝物" + namedIn(motion, gift) + "未能授予，仍存府库。";
  return {.notice = notice};
}

}  // namespace

Decree prisonerDecree() {
  return {
      .title = "缉拿钦犯",
      .about = "请天子发落囚于其他诸侯狱中的人物",
      .help = 158,
      .choices = {{.label = "要犯",
                   .title = "选择要犯",
                   .missing = "请选择要犯。",
                   .way = DecreeChoice::officer,
                   .offers = offerPrisoners},
                  {.label = "惩戒", .title = "选择惩戒方式", .missing = "请选择惩戒方式。", .offers = offerRulings}},
      .terms = [](const Motion& m) { return m.has(0) ? "现囚于 " + prisonOf(m.hero(0)) : ""; },
      .why = whyNoRuling,
      .memorial = [](const Motion& m) { return "启奏圣上，臣闻百姓传言，" + namedIn(m, 0) + rulingOf(m).plea; },
      .reply = fixedWords("准奏。此事便着卿家亲往一趟。"),
      .apply =
          [](const Motion& m) {
            return Enactment{.notice = m.pick(0).name + rulingOf(m).carryOut(m.hero(0), m.sitting.city)};
          }};
}

Decree militaryPostDecree() {
  return {
      .title = "擢拔将才",
      .about = "破格提拔诸侯麾下统帅过85的将领，可另赠宝物",
      .help = 157,
      .choices =
          {{.label = "人员",
            .title = "选择提拔人员",
            .missing = "请选择提拔人员。",
            .way = DecreeChoice::officer,
            .follows = DecreeChoice::proposer,
            .offers =
                [](const Motion& m) {
                  return offerOfficers(m, isPromotable, [](Hero hero) { return hero.influence()->InfluenceName; });
                }},
           {.label = "职位",
            .title = "选择职位",
            .missing = "请选择晋升职位。",
            .follows = candidate,
            .offers = offerPosts,
            .shut = [](const Motion& m) { return m.proposer && m.has(candidate) ? "" : "请先选择提案人和提拔人员。"; }},
           {.label = "宝物",
            .title = "选择宝物",
            .follows = candidate,
            .offers = offerGifts,
            .shut = untilChosen(candidate, "请先选择提拔人员。")}},
      .terms =
          [](const Motion& m) {
            return m.has(candidate) ? candidateOf(m) + "功勋 " + numberText(m.hero(candidate)->Credit) : "";
          },
      .memorial =
          [](const Motion& m) {
            return "启奏圣上，" + candidateOf(m) + "剿匪有功，肃清边患，屏障疆土。臣请破格提拔为" + postOf(m) +
                   "，使其再接再厉，永固边陲。";
          },
      .reply = [](const Motion& m) { return "准奏。着掌玺官速备印绶，拟懿旨以" + postOf(m) + "授" + candidateOf(m); },
      .apply = grantPost};
}
