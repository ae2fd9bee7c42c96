#pragma once
// The windows that are still to be written. A button that leads to one calls notYet(), which says so to the player.
// Who writes the window takes its line out: the compiler then shows him every button to wire.
#include <string>

// clang-format off
#define WINDOWS_TO_COME(WINDOW)                 \
  /* the front cover */                         \
  WINDOW(SetInfluence2CustomStoryWin, "剧本编辑")           \
  WINDOW(GameLoginWin, "账号登录")              \
  WINDOW(ShowPermissionWin, "权限说明") \
  WINDOW(GameNoticeWin, "账号公告")             \
  /* the top bar */                                         \
  WINDOW(AchievementListWin, "功业")                        \
  WINDOW(CounsellorSugestionWin, "军师建言")                \
  /* commands in the lists and details */                   \
  WINDOW(SetHeroConfermentWin, "授官")                      \
  WINDOW(RemoveHeroConfermentWin, "免官")                   \
  WINDOW(GiveItemForm, "赏赐宝物")                          \
  WINDOW(TakeItemForm, "收回宝物")                          \
  WINDOW(StopActionForm, "终止任务")                        \
  WINDOW(LeagueTradeForm, "通商")                           \
  WINDOW(MintingForm, "开炉铸币")                           \
  WINDOW(ExpressWayForm, "修建驰道")                        \
  WINDOW(SetHeroExchangeWin, "编辑人物")                    \
  WINDOW(SetItemExchangeWin, "编辑宝物")                    \
  /* the menu of a game */                                  \
  WINDOW(SetMoneyExchangeWin, "增加钱粮")                   \
  WINDOW(SetInfluenceExchangeWin, "切换势力")               \
  /* places on the map */                                   \
  WINDOW(CityAffairWin, "城市政务")                         \
  WINDOW(CityAffairL9Win, "村镇事务")                       \
  WINDOW(CityAffairL11Win, "关隘事务")                      \
  WINDOW(CityAffairL13Win, "名胜")                          \
  WINDOW(CityAffairL14Win, "矿山")                          \
  WINDOW(CityAffairL26Win, "学宫")                          \
  WINDOW(CityAffairL32Win, "互市")                          \
  WINDOW(CityAffairL37Win, "海港")                          \
  WINDOW(CityAffairL40Win, "漕驿")                          \
  WINDOW(CityAffairL500Win, "皇宫")                         \
  WINDOW(CityAffairL501Win, "殿试")                         \
  WINDOW(CityAffair2AttachedWin, "城中设施")                \
  WINDOW(SetAttachedCity2BuildWin, "营建设施")              \
  WINDOW(CityAffairN100Win, "大营")                         \
  WINDOW(CityAffairN102Win, "障塞")                         \
  WINDOW(CityAffairN103Win, "粮屯")                         \
  WINDOW(CityAffairN104Win, "学舍")                         \
  WINDOW(CityAffairN107Win, "货栈")                         \
  WINDOW(CityAffairN108Win, "演武场")                       \
  WINDOW(CityAffairN109Win, "医庐")                         \
  WINDOW(CityAffairN110Win, "百工营")                       \
  WINDOW(CityAffairN111Win, "伐木场")                       \
  WINDOW(CityAffairN112Win, "军营")                         \
  WINDOW(CityAffairN113Win, "军器场")                       \
  WINDOW(CityAffairN114Win, "灵祠")                         \
  WINDOW(CityAffairN115Win, "船厂")                         \
  WINDOW(CityAffairN116Win, "浮桥")                         \
  WINDOW(CityAffairN117Win, "箭楼")                         \
  WINDOW(CityAffairN118Win, "关垒")                         \
  WINDOW(CityAffairN119Win, "驿馆")                         \
  /* armies and fleets on the map */                        \
  WINDOW(SetBattleArmyActionWin, "作战指令")                \
  WINDOW(SetBusinessArmyActionWin, "商队指令")              \
  WINDOW(SetExploreArmyActionWin, "探索指令")               \
  WINDOW(SetTransportArmyActionWin, "运输指令")             \
  WINDOW(SetBuildArmyActionWin, "营建指令")                 \
  WINDOW(SetOtherArmyActionWin, "部队指令")                 \
  WINDOW(InfluenceTrade2ShipDetailsWin, "船队")             \
  /* what a turn leaves to be decided */                    \
  WINDOW(ServeMission2InfluenceWin, "出使")                 \
  WINDOW(SetChildNameWin, "取名")                           \
  WINDOW(SetSolo2ArmyWin, "单挑")                           \
  WINDOW(ShowArmyBadgeWin, "部队勋章")                      \
  WINDOW(ShowLeague2ReadyWin, "接见来使")                   \
  /* end of the list */
// clang-format on

enum class ToCome {
#define WINDOW(name, title) name,
  WINDOWS_TO_COME(WINDOW)
#undef WINDOW
};

void notYet(ToCome window);
// What notYet() says, for a message that has more to tell.
std::string getNotYetText(ToCome window);
