// The one list of what is still to come. Each process is declared in the to_come.hpp of its subject; whoever builds it
// moves the declaration into a header of its own and takes the line out of this list.
#include "realm/to_come.hpp"

#include "realm/battle/to_come.hpp"
#include "realm/computer/to_come.hpp"
#include "realm/court/to_come.hpp"
#include "realm/diplomacy/to_come.hpp"
#include "realm/events/to_come.hpp"
#include "realm/governing/to_come.hpp"
#include "realm/life/to_come.hpp"
#include "realm/steward/to_come.hpp"
#include "realm/trade/to_come.hpp"

static std::vector<ToCome>& list() {
  static std::vector<ToCome> all;
  return all;
}

const std::vector<ToCome>& stillToCome() { return list(); }

// Defines the process so that it answers "nothing happened", and enters it into the list.
#define TO_COME(subject, Result, name, parameters) \
  Result name parameters { return Result(); }      \
  [[maybe_unused]] static const ToCome& JOIN(entry, __LINE__) = list().emplace_back(ToCome{#subject, #name})
#define JOIN(a, b) JOIN_NOW(a, b)
#define JOIN_NOW(a, b) a##b

// clang-format off

// ---- Battle on the map
TO_COME(battle, bool, chooseTargetAndAttack, (Army));

// ---- The computer's decisions
TO_COME(computer, bool, doHeroMutiny, (Influence, Hero, City));
TO_COME(computer, void, sendAllArmy2AttackCity2, (City, double, City, const Route&));
TO_COME(computer, void, sendArmyToAttackArmy, (City, Army));
TO_COME(computer, void, setEnemyArmyChaos, (City, Army));
TO_COME(computer, void, sendRescueArmyToCity2AI, (City, Army));
TO_COME(computer, bool, sendArmyToAttackCity, (City));
TO_COME(computer, std::vector<Id>, getInfluenceDangerousCity, (Influence));
TO_COME(computer, void, refreshInfluenceEvents, (Influence));
TO_COME(computer, void, refreshCorruption, (Influence));
TO_COME(computer, void, getNewHero, (Influence));
TO_COME(computer, void, refreshSetItem2Hero, (Influence));
TO_COME(computer, void, refreshAttachedInfluenceResign, (Influence));
TO_COME(computer, void, refreshGetWifebyOffical, (Influence));
TO_COME(computer, void, setFree2ArmyCount, (Influence));
TO_COME(computer, void, refreshTeacherAndStudent, (Influence));
TO_COME(computer, void, refreshInfluenceDependenceAndResilience, (Influence));
TO_COME(computer, void, refreshEmbodyCity2Area2, (Influence));
TO_COME(computer, void, updateLeaderCredit, (Influence));
TO_COME(computer, void, setFriendlyMatchLeader, (Influence));
TO_COME(computer, void, refreshInfluenceMoveHero, (Influence));
TO_COME(computer, void, refreshInfluenceArmyDistribution, (Influence));
TO_COME(computer, void, refreshInfluenceCounsellor, (Influence));
TO_COME(computer, void, refreshInfluenceOfficalCommission, (Influence));
TO_COME(computer, void, takeBackPrisoner, (Influence));
TO_COME(computer, void, refreshCitySpeciality2Consumption, (Influence));
TO_COME(computer, void, refreshInfluenceFocusAttackCity, (Influence));
TO_COME(computer, void, refreshHeroResign, (Influence));
TO_COME(computer, bool, refreshInfluenceRevoke, (Influence));
TO_COME(computer, bool, makeThief2City, (City, double));

// ---- The emperor's court
TO_COME(court, void, refreshKingSupport, (Hero));
TO_COME(court, void, refreshKingEffect, (Hero));
TO_COME(court, void, refreshKingEffect2, (Hero));
TO_COME(court, void, refreshPalace2KingEffect, (Hero));
TO_COME(court, void, refreshPalace2KingEffect2, (Hero));
TO_COME(court, void, refreshHarem2King, (Hero));

// ---- Diplomacy, rank and offices
TO_COME(diplomacy, bool, refreshInfluenceLeague, (Influence));
TO_COME(diplomacy, void, updateInfluenceLevel, (Influence));
TO_COME(diplomacy, void, refreshInfluenceConfermentEffect2Season, (Influence));
TO_COME(diplomacy, void, refreshInfluenceConfermentEffect2Month, (Influence));
TO_COME(diplomacy, void, refreshAttachedInfluence, (Influence));
TO_COME(diplomacy, void, refreshChaoGong, (Influence));
TO_COME(diplomacy, void, refreshInfluenceLeagueAction, (Influence));
TO_COME(diplomacy, void, refreshInfluenceLeagueAction2Trade, (Influence));

// ---- Events of the realm
TO_COME(events, void, refreshCityEngineering, (StoryInfo&));
TO_COME(events, void, refreshCityEngineeringDays, (StoryInfo&));
TO_COME(events, void, refreshHeroValueChart, (StoryInfo&));
TO_COME(events, void, doCityEventInfo, (StoryInfo&));
TO_COME(events, void, doCityTitle, (StoryInfo&));
TO_COME(events, void, doArmyBadge, (StoryInfo&));
TO_COME(events, void, refreshNomadThiefArmy, (StoryInfo&));
TO_COME(events, void, refreshAI2AttackPlayer, (StoryInfo&));
TO_COME(events, void, doDivinationEvent, (StoryInfo&));
TO_COME(events, void, doInfluenceSacrifice, (StoryInfo&));
TO_COME(events, void, refreshInfluenceExamination, (StoryInfo&));
TO_COME(events, void, refreshAttackEvent, (StoryInfo&));
TO_COME(events, void, refreshInfluenceEvent, (StoryInfo&));
TO_COME(events, void, refreshCitySpeciality2Transformation, (StoryInfo&));

// ---- Governors, facilities and works
TO_COME(governing, void, cityDevelopmentAction, (City));
TO_COME(governing, void, cityDevelopmentAction2, (City));
TO_COME(governing, void, cityDevelopmentAction3, (City));
TO_COME(governing, void, refreshCityDevelopment, (City));
TO_COME(governing, void, setCityEvent, (City));
TO_COME(governing, void, refreshInfluenceAssistantEffect, (City));
TO_COME(governing, void, recoverHurtSoldier, (City));
TO_COME(governing, void, refreshAttachedEffect, (City));
TO_COME(governing, void, refreshCityEarth, (City));
TO_COME(governing, void, updateLeaderCredit, (City));
TO_COME(governing, void, refreshCityDebitAndCredit, (City));
TO_COME(governing, void, setCityCoin2AreaCity1, (City));
TO_COME(governing, void, setEmployHeroAI, (City));
TO_COME(governing, void, refreshCityLeader, (City));
TO_COME(governing, void, refreshPrisonerEscape, (City));
TO_COME(governing, void, refreshNewBuilding, (City));
TO_COME(governing, void, refreshTrainningArmyExperience, (City));
TO_COME(governing, void, refreshAutoSoldier2N110, (City));
TO_COME(governing, void, updateNormalSoldier, (City));
TO_COME(governing, void, updateLearningHero, (City));
TO_COME(governing, void, refreshMoney2AncestralHall, (City));
TO_COME(governing, void, refreshCityEffect2N4Month, (City));
TO_COME(governing, void, refreshCityEffect2N4Season, (City));
TO_COME(governing, bool, getNongGengZhiTao, (City));

// ---- Birth, growth, prison and death
TO_COME(life, void, addHeroChild, (Hero));
TO_COME(life, void, refreshChildrenStatus, (Hero));
TO_COME(life, void, setFriendly2CityLeader, (Hero));
TO_COME(life, void, refreshHeroProperty2InfluenceExamination, (Hero));
TO_COME(life, void, setDeath, (Hero));
TO_COME(life, void, refreshPrisoner, (Hero));
TO_COME(life, void, refreshHeroFamily, (StoryInfo&));
TO_COME(life, void, doHeroFamily, (StoryInfo&));
TO_COME(life, void, doLeaderMakeChild, (StoryInfo&));
TO_COME(life, void, doInfluencChildrenEducation, (StoryInfo&));
TO_COME(life, void, refreshPrisoner2PlayerHonor, (StoryInfo&));

// ---- Counsellor, ministers and achievements
TO_COME(steward, void, refreshInfluenceCounsellorFunction, (Influence));
TO_COME(steward, void, refreshInfluenceAssistantEffect, (Influence));
TO_COME(steward, void, refreshInfluenceCounsellorFunction2Player, (StoryInfo&));
TO_COME(steward, void, refreshAchievement2Player, (StoryInfo&));

// ---- Caravans, ships and trading houses
TO_COME(trade, void, refreshBusinessTeam, (City));
TO_COME(trade, void, refreshTradeShip, (City));
TO_COME(trade, void, refreshMonthMoney2TradeShip, (City));
TO_COME(trade, void, refreshSeasonMoney2TradeShip, (City));
TO_COME(trade, void, refreshTransportSpeciality, (City));
TO_COME(trade, void, refreshFood2Employ, (City));
TO_COME(trade, bool, refreshBorderTrade, (City));
TO_COME(trade, void, refreshCityTrading, (StoryInfo&));
