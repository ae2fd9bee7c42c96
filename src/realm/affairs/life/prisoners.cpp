#include "realm/affairs/life/prisoners.hpp"

#include "realm/affairs/life/allegiance.hpp"
#include "realm/affairs/life/death.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/common/note_topics.hpp"
#include "realm/world/common/reports.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/inner_circle.hpp"
#include "realm/world/faction/relations.hpp"
#include "realm/world/officer/affinity.hpp"
#include "realm/world/officer/age.hpp"
#include "realm/world/officer/attributes.hpp"
#include "realm/world/officer/character.hpp"
#include "realm/world/officer/codes.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/names.hpp"
#include "realm/world/officer/skills.hpp"
#include "realm/world/officer/whereabouts.hpp"
#include "realm/world/ways/nearest.hpp"
#include "store/news.hpp"
#include "store/story.hpp"

namespace {

constexpr int executionPicture = 105, defectionPicture = 106;

// Above 1000 he may yield; below 0 he provokes his death.
double pliancy(Hero prisoner, Influence captor) {
  const Hero ruler = captor.Leader();
  const double charm = 100 * isHaveSkill(ruler, heroSkill::benevolence) + 40 * isHaveSkill(ruler, heroSkill::eloquence);
  const double pride = byTrait(prisoner->extra.quality, {1600, 0, 300, 500, 200});
  return 1000 - getFriendlyDValue(prisoner, ruler) + captor->Famous + charm - pride + getHeroTotal(prisoner);
}

void tellFate(Hero prisoner, City jail, const char* title, const std::string& content, int picture) {
  const Influence home = prisoner.influence();
  if (isInfluence2Player(home) && isProminent(prisoner)) addEvent(jail.story(), title, content, picture);
  addFactionInfo(home, {content, noteTopic::other, jail.point()});
}

void execute(Hero prisoner, City jail) {
  tellFate(
      prisoner, jail, "处斩极刑",
      fmt::format("{}被{}处死，享年{}岁", prisoner.FullName(), jail.influence()->InfluenceName, getHeroAge(prisoner)),
      executionPicture);
  bePutToDeath(prisoner, jail->InfluenceID);
}

void goOver(Hero prisoner, City jail) {
  tellFate(prisoner, jail, "叛离投诚",
           fmt::format("{}在{}向{}投诚。", prisoner.FullName(), jail.Name(), jail.influence()->InfluenceName),
           defectionPicture);
  setInfluence(prisoner, HeroIdentity::official, jail->InfluenceID);
}

void escape(Hero prisoner, City jail) {
  StoryInfo& story = prisoner.story();
  const Influence home = prisoner.influence();
  const City refuge = home ? getNearestCity(story, jail.point(), {Look::mainCity, home->ID, jail->ID}) : City();
  if (!refuge) return setSimpleHero(prisoner);
  returnToService(prisoner, home, refuge);
  if (isInfluence2Player(home)) tellOfEscape(prisoner);
  addFactionInfo(home, {fmt::format("关押在【{0}】的{1}在{0}越狱逃跑了。", jail.Name(), prisoner.FullName()),
                        noteTopic::stateAffairs, jail.point()});
}

}  // namespace

void tellOfEscape(Hero escaper) {
  StoryInfo& story = escaper.story();
  if (!isProminent(escaper)) return;
  if (isHero2Player(escaper))
    addEvent(story, "脱身归来", "我方被俘的" + escaper.FullName() + "已从敌营脱身归来。", eventPicture::jailbreak);
  else story.news.arrPrisonerStatus.push_back(escaper.FullName());
}

void tellOfRescue(const std::vector<Hero>& freed, const std::string& captor) {
  if (freed.empty() || !isHero2Player(freed.front())) return;
  addAlert(freed.front().story(), "主公，被囚于【" + captor + "】的" + namesText(freed) + "已获救，回到我方。");
}

void refreshPrisoner(Hero prisoner) {
  if (!isPrisoner(prisoner)) return;
  const City jail = getWhereabouts(prisoner);
  if (!jail || jail->InfluenceID == prisoner->InfluenceID || isCity2Player(jail)) return;
  const Influence captor = jail.influence();
  if (!captor.Leader()) return setSimpleHero(prisoner);

  Random& random = prisoner.story().random;
  const double score = pliancy(prisoner, captor), distance = getFriendlyDValue(prisoner, captor.Leader());
  const double regard = getInfluenceFriendly2League(captor, prisoner->InfluenceID) * 0.01;  // between the two factions
  const bool mayYield = prisoner.influence().Leader() != prisoner;                          // a ruler bows to no captor
  if (score < 0 && regard + random.range(0.6, 1.4) < 1 && distance > 300) execute(prisoner, jail);
  else if (mayYield && score > 1000 && regard + random.range(0.5, 1.3) < 1 && distance < 200) goOver(prisoner, jail);
  else if (random.chance(0.2)) escape(prisoner, jail);
}
