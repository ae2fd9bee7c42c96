// The whole order of a turn.
#include "realm/game/turn/turn.hpp"

#include "realm/affairs/achievements/evaluation.hpp"
#include "realm/affairs/battle/sieges.hpp"
#include "realm/affairs/events/badges.hpp"
#include "realm/affairs/events/city_titles.hpp"
#include "realm/affairs/events/divination.hpp"
#include "realm/affairs/events/invasions.hpp"
#include "realm/affairs/events/officer_chart.hpp"
#include "realm/affairs/events/sacrifices.hpp"
#include "realm/affairs/events/scripted_events.hpp"
#include "realm/affairs/events/threats.hpp"
#include "realm/affairs/events/unusual_cities.hpp"
#include "realm/affairs/examinations/cycle.hpp"
#include "realm/affairs/famous/pass.hpp"
#include "realm/affairs/governing/transformation.hpp"
#include "realm/affairs/life/conception.hpp"
#include "realm/affairs/life/education.hpp"
#include "realm/affairs/life/families.hpp"
#include "realm/affairs/map/fog.hpp"
#include "realm/affairs/trade/house_business.hpp"
#include "realm/affairs/trade/market.hpp"
#include "realm/affairs/works/upkeep.hpp"
#include "realm/game/turn/before_phase.hpp"
#include "realm/game/turn/realm_shares.hpp"
#include "realm/game/turn/running_day.hpp"
#include "realm/game/turn/schedules.hpp"
#include "realm/throne/steward/counsellor_reports.hpp"
#include "realm/world/city/census.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/common/yearly_record.hpp"
#include "realm/world/faction/resources.hpp"
#include "realm/world/offices/office_bonus.hpp"
#include "store/news.hpp"
#include "store/story.hpp"
#include "store/turn_state.hpp"

namespace {

using Process = void (*)(StoryInfo&);

// A step made of processes of the whole realm, which test the calendar themselves.
template <Process... processes> Steps run(StoryInfo& story) {
  for (Process process : {processes...}) {
    process(story);
    co_yield rest;
  }
}

// Nobody holds a record between two turns, so this is the moment to free the removed rows.
void resetAction(StoryInfo& story) {
  story.influences.clean();
  story.heroes.clean();
  story.armies.clean();
  story.cities.clean();
  story.leagues.clean();
  story.items.clean();
  story.actions.clean();
  story.news = {};
  story.turn = {.step = story.turn.step, .running = true};
  refreshInfluenceFoodPerDay(story);
}

Steps showFamousSkill(StoryInfo& story) {
  story.news.famousSkill = refreshHeroFamousSkill(story);
  if (story.news.famousSkill) co_yield look;
  story.news.famousSkill.reset();
}

Steps advanceCalendar(StoryInfo& story) {
  story.turn.nActionDays = 0;
  if (story.date().isLastRoundOfYear())
    for (City city : story.cities.all()) doSellOutCitySpeciality(city);
  story.updateRound(1);
  if (story.turn.isRefreshMap) clearMaskByInfluence(story.player());
  co_yield look;
  story.turn.isRefreshMap = false;
}

void beginYear(StoryInfo& story) {
  if (story.date().isFstRoundOfYear()) openCityRecords(story);
}

void refreshInfluenceUseResource(StoryInfo& story) {
  useInfluenceResource2Names(story.player(), story.turn.nAfterInfo.influence_use_resource);
}

void keepRecords(StoryInfo& story) {
  if (story.date().isLastRoundOfYear()) addPlayerAchievement(story);
  if (story.date().isThirdRoundOfMonth()) addThumbVicissitude(story);
}

void finishTurn(StoryInfo& story) {
  story.turn.nAfterInfo = {};
  story.turn.running = false;
  // Whoever only spurred on his men has nothing to report.
  const auto isEmpty = [&](const BattleResult& one) {
    const bool isLostCity = one.city_id && !isCity2Player(story.cities[one.city_id]);
    return one.kill + one.be_kill + one.annihilation_city == 0 && !isLostCity;
  };
  std::erase_if(story.news.objBattleResult, isEmpty);
  if (story.player()->extra.counsellor_battle <= 0) story.news.objBattleResult.clear();
  story.news.isBattleResultDue = true;
}

struct TurnStep {
  std::string_view name;
  std::string_view text;  // what the player reads while it runs
  Steps (*play)(StoryInfo&);
};

// clang-format off
constexpr TurnStep turnSteps[] = {
    // The before-phase sees the round that is about to be played.
    {"reset",           "处理事务",            run<resetAction>},
    {"offices",         "开始处理事务....",    run<refreshCity2Influence, refreshConferment2Influence>},
    {"army affairs",    "处理部队事务....20%", dealArmyAffair},
    {"city affairs",    "处理据点事务....40%", dealCityDevelopment},
    {"faction affairs", "处理势力事务...60%",  dealInfluenceAffair},
    {"food prices",     "处理据点事务....80%", run<refreshCityFoodPrice>},
    {"works",           "处理其他事务...90%",  run<refreshCityEngineering, refreshAchievement2Player>},

    {"famous skill",    "",                    showFamousSkill},
    {"ten days",        "",                    playRunningDays},
    {"calendar",        "",                    advanceCalendar},

    // The after-phase sees the round that the player is about to plan.
    {"census",          "处理事务...5%",       run<beginYear, takeCityCensus, refreshCitySurround>},
    {"officers",        "处理事务...10%",      refreshHero},
    {"factions",        "处理事务...20%",      refreshInfluence},
    {"cities",          "处理事务...35%",      refreshCity},
    {"goods used",      "处理事务...50%",      run<refreshInfluenceUseResource, refreshHeroFamily>},
    {"armies",          "处理事务...55%",      refreshArmy},
    {"ranking",         "处理事务...60%",      run<refreshHeroValueChart, refreshPrisoner2PlayerHonor>},
    {"unusual cities",  "处理事务...80%",      run<doCityEventInfo, refreshCityEngineeringDays>},
    {"trading houses",  "处理事务...85%",      run<refreshCityTrading, refreshCitySurround2>},
    {"families",        "处理事务...90%",      run<doHeroFamily, doLeaderMakeChild, doInfluencChildrenEducation,
                                                   doCityTitle>},
    {"badges and omens", "处理事务...95%",     run<doArmyBadge, refreshNomadThiefArmy, refreshAI2AttackPlayer,
                                                   doDivinationEvent>},
    {"records",         "处理事务...98%",      run<keepRecords>},
    {"events",          "处理事务...98%",      run<doInfluenceSacrifice, refreshInfluenceExamination, refreshAttackEvent,
                                                   refreshInfluenceEvent, refreshInfluenceCounsellorFunction2Player,
                                                   calmCities, getBeAttackedList, refreshCitySpeciality2Transformation>},
    {"finish",          "处理事务...100%",     run<finishTurn>},
};
// clang-format on

}  // namespace

int autosaveSlot(const StoryInfo& story) { return story.date().part(); }

Steps playTurn(StoryInfo& story) {
  constexpr int restsInOne = 16;  // most end some microseconds of work: whoever reads the clock after each pays for it
  story.turn.running = true;
  for (const TurnStep& step : turnSteps) {
    co_yield step.text;
    story.turn.step = step.name;
    int rests = 0;
    for (Steps work = step.play(story); work.next();)
      if (work.pause() == look || ++rests % restsInOne == 0) co_yield work.pause();
  }
}
