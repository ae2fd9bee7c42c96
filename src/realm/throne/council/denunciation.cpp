#include "realm/throne/council/denunciation.hpp"

#include "base/lists.hpp"
#include "realm/world/army/codes.hpp"
#include "realm/world/common/action_styles.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/officer/age.hpp"
#include "realm/world/officer/codes.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/officials.hpp"
#include "realm/world/officer/whereabouts.hpp"
#include "realm/world/offices/offices.hpp"
#include "store/actions.hpp"
#include "store/story.hpp"

namespace {

using Suspects = std::vector<Hero>;

Suspects getGovernors(Influence faction) {
  Suspects governors;
  for (City city : getInfluenceCity(faction, Look::mainCity)) governors.push_back(city.Leader());
  return governors;
}

Suspects onlyOfficials(const Suspects& officers) {
  return filtered(officers, [](Hero hero) { return hero->IdentityID == HeroIdentity::official; });
}

Suspects getOfficials(Influence faction) { return onlyOfficials(getInfluenceHero(faction)); }

Suspects getArmyOfficers(Influence faction) {
  Suspects officers;
  for (Army army : getInfluenceArmy(faction, {armyType::battle}))
    for (Hero officer : army.officers()) officers.push_back(officer);
  return onlyOfficials(officers);
}

// Each temper has an eye for one kind of it.
struct Misconduct {
  Id personality, style;
  Charge charge;
  Suspects (*scapegoats)(Influence);
  const char* words;  // of the accused and his city
};
constexpr Misconduct misconducts[] = {
    {heroPersonality::rash, actionStyle::rebellionPlot, Charge::rebellion, getGovernors,
     "主公，臣察觉【{0}】有反意，建议立即将其收监，如不收监就做好安抚笼络，以免生变。请问是否将【{0}】收监？"},
    {heroPersonality::resolute, actionStyle::embezzlement, Charge::embezzlement, getOfficials,
     "主公，臣察觉【{0}】在【{1}】为官不正，贪财索利，建议立即将其收监，以绝后患。请问是否将【{0}】收监？"},
    {heroPersonality::steady, actionStyle::landGrabbing, Charge::landGrabbing, getOfficials,
     "主公，臣察觉【{0}】在【{1}】欺民作恶，霸占土地，建议立即将其收监，以绝后患。请问是否将【{0}】收监？"},
    {heroPersonality::cautious, actionStyle::bullying, Charge::bullying, getArmyOfficers,
     "主公，臣察觉【{0}】在行军驻地【{1}】横行霸道，抓男为仆，抢女为奴，建议立即将其收监，以绝后患。请问是否将【{0}"
     "】收监？"},
};

Suspects getCulprits(const StoryInfo& story, Id style) {
  Suspects culprits;
  for (Action process : getAction2Style(story, style)) culprits.push_back(story.heroes[process->hero]);
  return culprits;
}

Hero drawSuspect(Influence faction, const Suspects& suspects, Hero spared = {}) {
  return faction.story().random.pick(filtered(suspects, [&](Hero hero) {
    return isLive(hero) && hero != spared && hero != faction.Leader() && !isPrisoner(hero) &&
           hero->InfluenceID == faction->ID && getCity2Position(hero);
  }));
}

std::optional<Denunciation> warn(Influence faction, Hero accuser) {
  Suspects culprits;
  for (const Misconduct& kind : misconducts)
    for (Hero culprit : getCulprits(faction.story(), kind.style)) culprits.push_back(culprit);
  const Hero culprit = drawSuspect(faction, culprits);
  if (!culprit) return {};
  return Denunciation{accuser,
                      "主公，臣察觉【" + getCity2Position(culprit).Name() + "】有治理问题，肯请主公多加留意。"};
}

std::optional<Denunciation> findReport(Influence faction, Hero accuser) {
  constexpr double upright = 100, honest = 50, perceptive = 120;
  const double integrity = getHeroValue2Corruption(faction, accuser);
  const bool lies = integrity < 0;
  if (!lies && (integrity <= honest || accuser.Intelligence() + getHeroAge(accuser) <= perceptive)) return {};
  if (!lies && integrity <= upright) return warn(faction, accuser);

  const Misconduct* kind = std::ranges::find(misconducts, accuser->extra.personality, &Misconduct::personality);
  if (kind == std::end(misconducts)) return {};
  const Hero accused =
      drawSuspect(faction, lies ? kind->scapegoats(faction) : getCulprits(faction.story(), kind->style), accuser);
  if (!accused) return {};
  return Denunciation{accuser,
                      fmt::format(fmt::runtime(kind->words), accused.FullName(), getCity2Position(accused).Name()),
                      accused, kind->charge};
}

}  // namespace

std::optional<Denunciation> hearDenunciation(Meeting& meeting) {
  if (!whyNoDebate(meeting).empty()) return {};
  for (Hero accuser : meeting.story().random.randomSort(meeting.idleAttendees()))
    if (std::optional<Denunciation> report = findReport(meeting.faction(), accuser)) {
      markUsed(accuser);
      --meeting.points;
      return report;
    }
  return {};
}

std::string arrestAccused(const Meeting& meeting, const Denunciation& denunciation) {
  arrest(denunciation.accused, denunciation.charge, denunciation.accuser, meeting.city);
  return "主公，" + denunciation.accused.FullName() + "已被收监。";
}
