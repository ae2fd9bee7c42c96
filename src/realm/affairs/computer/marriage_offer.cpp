#include "realm/affairs/computer/marriage_offer.hpp"

#include <fmt/format.h>

#include "base/lists.hpp"
#include "realm/affairs/life/allegiance.hpp"
#include "realm/world/common/questions.hpp"
#include "realm/world/faction/codes.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/officer/affinity.hpp"
#include "realm/world/officer/age.hpp"
#include "realm/world/officer/attributes.hpp"
#include "realm/world/officer/codes.hpp"
#include "realm/world/officer/health.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/kin.hpp"
#include "realm/world/officer/new_officer.hpp"
#include "realm/world/officer/posts.hpp"
#include "realm/world/officer/roster.hpp"
#include "realm/world/officer/whereabouts.hpp"
#include "store/story.hpp"

namespace {

constexpr int fathersLeastAge = 35, oneGeneration = 10;
constexpr double tooDistant = 30;  // on the circle of affinity

constexpr std::array bridePortraits{"F001", "F002", "F003", "F029", "F046", "F052", "F082", "F090", "F114", "F118",
                                    "F008", "F009", "F132", "F135", "F167", "F187", "F206", "F234", "Fa14", "F086",
                                    "F014", "F124", "F013", "F019", "F023", "F033", "F062", "F072", "F088", "F131",
                                    "F137", "F150", "F156", "F161", "F164", "F183", "F190", "F198", "F233"};

void drawGifts(Hero daughter, Hero father) {
  Random& random = father.story().random;
  HeroRow& row = daughter.edit();
  row.baseControl = random.whole(10, 19);
  row.basePower = random.whole(1, 8);
  row.baseIntelligence = getHeroTotal(father) / 12 + random.range(30, 50);
  row.baseKnowledge = getHeroTotal(father) / 10 + random.range(30, 40);
  daughter.ThumbPath(daughter->CultureID == cultureCode::heartland
                         ? Id(std::string("images/role/promote/") + random.pickCentred(bridePortraits))
                         : getHeroNewImage(daughter));
  row.SoloID = getHeroNewSolo(daughter);
  daughter.Friendly(random.whole(1, 998));
  row.extra.personality = heroPersonality::cautious;
  row.extra.ambition = heroAmbition::hermit;
  row.extra.gift = heroGift::lateBloomer;
  row.extra.quality = heroQuality::loyal;
  initHeroNewSkill(daughter);
  initHeroNewFormation(daughter);
  initHeroNewLike(daughter);
}

HeroRow makeDaughter(Hero father) {
  StoryInfo& story = father.story();
  HeroRow row = newHeroRow(story);
  const Hero daughter(&row);
  const int age = marriageAge * roundsPerYear + story.random.whole(1, 2 * roundsPerYear);
  initHeroNewLifespan(daughter, story.round() - age);
  row.Sex = "女";
  row.CultureID = father->CultureID;
  row.FamilyName = father->FamilyName;
  row.Place = father->Place;
  row.HealthyID = HeroLife::adult;
  row.StatusID = HeroStatus::normal;
  row.isShow = row.isAction = 1;
  daughter.father(father->ID);
  initHeroNewNames(daughter);
  drawGifts(daughter, father);
  return row;
}

bool mayOfferDaughter(Hero hero, Hero ruler) {
  if (hero == ruler || !isMale(hero) || getHeroAge(hero) < fathersLeastAge || hero->extra.eunuch ||
      isCloseKin(hero, ruler))
    return false;
  if (hero->OfficalID.empty() && !isLeader2City(hero)) return false;
  return std::ranges::none_of(getCouple(ruler), [&](Hero wife) { return wife.Father() == hero; });
}

// Once the ruler has said no for himself or for a son, no other father tries.
bool isSought(Hero groom, Hero ruler) {
  return hasRoomForWife(groom) && !contains(ruler.influence()->extra.refused_hero, groom->ID);
}

Hero findSonToMarry(Hero ruler) {
  return ruler.story().random.pick(filtered(getChildren(ruler), [&](Hero son) {
    return isLive(son) && isMale(son) && getHeroAge(son) > marriageAge && isSought(son, ruler);
  }));
}

// The official's daughter comes into the game as the groom's wife, in that city. Nobody when one of the three is gone.
Hero marryDaughterOf(Hero official, Hero groom, City city) {
  const Influence faction = city.influence();
  if (!official || !isLive(groom) || !faction) return {};
  const Hero bride = addHero(makeDaughter(official));
  const bool isConsort = groom == faction.Leader();
  bride.edit().Introduction = fmt::format(
      "{}，生于{}年，{}的女儿。在{}年许配给{}作为{}。", bride.FullName(), getYeartoString(bride->BirthRound),
      official.FullName(), getYeartoString(city.story().round()), groom.FullName(), isConsort ? "妃子" : "妻子");
  addCouple(groom, bride);
  setInfluence(bride, isConsort ? HeroIdentity::consort : HeroIdentity::official, faction->ID, city->ID);
  return bride;
}

struct Match {
  Id official, groom, ruler, city;

  void operator()(StoryInfo& story, bool yes) const {
    if (!yes) return decline(story);
    const Hero father = story.heroes[official], husband = story.heroes[groom];
    if (marryDaughterOf(father, husband, story.cities[city]))
      addReply(story, news::Event{.title = "娶妻纳妾",
                                  .content = husband.FullName() + "迎娶" + father.FullName() + "之女。",
                                  .image = "layouts/event/e3"});
  }

  void decline(StoryInfo& story) const {
    const Hero speaker = story.heroes[ruler];
    if (!speaker) return;
    addOnce(speaker.influence().edit().extra.refused_hero, groom);
    const char* ownExcuse = getHeroAge(speaker) > 40 ? "今年事已高，精力不足，岂能耽误汝家小女呢？"
                                                     : "今大业未成，壮志未酬，岂能受缚于儿女之情？";
    addReply(story,
             news::Alert{
                 .content = groom == ruler ? ownExcuse : "吾家犬儿生性顽劣，才疏学浅，实在不可断送汝家小女的前程啊！",
                 .hero = ruler});
  }
};

}  // namespace

void refreshGetWifebyOffical(Influence faction) {
  const Hero ruler = faction.Leader();
  if (!isInfluence2Player(faction) || !isMale(ruler)) return;
  const City seat = getCity2Position(ruler);
  if (!seat.isMatchCityLook(Look::mainCity) || seat.influence() != faction) return;
  StoryInfo& story = faction.story();
  const Hero official =
      story.random.pickCentred(filtered(getFreeOfficers(faction), [&](Hero h) { return mayOfferDaughter(h, ruler); }));
  if (!official || getFriendlyDValue(official, ruler) >= tooDistant) return;

  const auto offer = [&](Hero groom, const std::string& plea) {
    const std::string last = isDying(official) ? "臣病笃，恐不久于人世。" : "";
    addInformation(story, news::Confirm{"主公，" + last + "臣有小女初成，" + plea, official->ID,
                                        Match{official->ID, groom->ID, ruler->ID, seat->ID}});
  };
  const int age = getHeroAge(ruler);
  if (const Hero son = std::abs(age - getHeroAge(official)) < oneGeneration ? findSonToMarry(ruler) : Hero())
    offer(son, "亭亭玉立，知书达理，仰慕公子" + son.FullName() + "多时，不知能否高攀，与主公结为亲家？");
  else if (isOfAgeToWoo(ruler) && isSought(ruler, ruler))
    offer(ruler, "端庄大方，知书达理，仰慕主公多时，不知能否高攀？");
}
