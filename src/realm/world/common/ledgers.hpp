#pragma once
// The player's accounts of the turn. Whatever enters or leaves his treasury or his granary is booked under one of the
// categories below, so that they add up to what he has. Other factions keep no books: no caller needs to ask.
#include <string>

#include "store/records.hpp"

// An amount counts in the category's own sense: what is spent under a cost is positive. A category that goes both ways
// is a gain that takes negative amounts too.
struct LedgerAccount {
  enum Sense { cost = -1, gain = 1 };
  const char* name;
  Sense sense;
  const char* note;
};
struct MoneyAccount : LedgerAccount {};
struct FoodAccount : LedgerAccount {};

namespace moneyAccount {
inline constexpr MoneyAccount tax{{"赋税", LedgerAccount::gain, "各城每月上缴的工商之税"}};
inline constexpr MoneyAccount storeUse{{"市易", LedgerAccount::gain, "百姓在市集购买物产"}};
inline constexpr MoneyAccount food2Tax{{"田租", LedgerAccount::gain, "秋收时折钱缴纳的田租"}};
inline constexpr MoneyAccount field2Hire{{"租田", LedgerAccount::gain, "公田出租所得"}};
inline constexpr MoneyAccount resourceFull{{"售粮售货", LedgerAccount::gain, "卖出粮食与多余的物产"}};
inline constexpr MoneyAccount businessSell{{"商队回款", LedgerAccount::gain, "商队带回的本钱与盈利"}};
inline constexpr MoneyAccount tradeSell{{"外销", LedgerAccount::gain, "向外邦输出物产"}};
inline constexpr MoneyAccount tradeGain{{"采办", LedgerAccount::gain, "大宗采办的盈利"}};
inline constexpr MoneyAccount tradingTax{{"商号税", LedgerAccount::gain, "商号与航线缴纳的税"}};
inline constexpr MoneyAccount makeCoin{{"铸币", LedgerAccount::gain, "新铸的钱币"}};
inline constexpr MoneyAccount creditRate{{"放贷利息", LedgerAccount::gain, "借给各城的钱所生之息"}};
inline constexpr MoneyAccount scottare{{"贡赋", LedgerAccount::gain, "属国与诸侯所献，以及献给宗主与天子的"}};
inline constexpr MoneyAccount surrender{{"缴获", LedgerAccount::gain, "破城歼敌所得"}};
inline constexpr MoneyAccount borrowing{{"借贷", LedgerAccount::gain, "借入与贷出的本金"}};
inline constexpr MoneyAccount diplomacy{{"邦交", LedgerAccount::gain, "与诸侯往来的馈赠"}};
inline constexpr MoneyAccount transfer{{"调拨", LedgerAccount::gain, "与各城府库之间的划拨"}};
inline constexpr MoneyAccount event{{"时事", LedgerAccount::gain, "意外的得失"}};
inline constexpr MoneyAccount influenceBuilding{{"边塞驰道", LedgerAccount::gain, "边市、驰道之税与长城的维护"}};
inline constexpr MoneyAccount influenceSacrifice{{"朝政", LedgerAccount::gain, "宫廷、参知与诏令的收支"}};
inline constexpr MoneyAccount officalIncome{{"俸禄", LedgerAccount::cost, "官员每月的俸禄"}};
inline constexpr MoneyAccount resourceIncome{{"工钱", LedgerAccount::cost, "工匠每月的工钱"}};
inline constexpr MoneyAccount reward{{"赏赐", LedgerAccount::cost, "赏赐与延揽人才"}};
inline constexpr MoneyAccount armyUse{{"军饷", LedgerAccount::cost, "战斗部队每旬的开销"}};
inline constexpr MoneyAccount armySetup{{"整军", LedgerAccount::cost, "编练部队，以及成军日久的加饷"}};
inline constexpr MoneyAccount armyDead{{"抚恤", LedgerAccount::cost, "抚恤阵亡的将士"}};
inline constexpr MoneyAccount autoSoldier{{"征兵", LedgerAccount::cost, "各城征募士兵"}};
inline constexpr MoneyAccount stratagem{{"计略", LedgerAccount::cost, "用间施计的花费"}};
inline constexpr MoneyAccount cityDevelopment{{"内政", LedgerAccount::cost, "治理城池、兴建设施"}};
inline constexpr MoneyAccount technology{{"技术", LedgerAccount::cost, "钻研技术的花费"}};
inline constexpr MoneyAccount engineering{{"工程", LedgerAccount::cost, "大型工程的耗费"}};
inline constexpr MoneyAccount businessBuy{{"商队进货", LedgerAccount::cost, "商队出发时购入货物"}};
inline constexpr MoneyAccount tradeImport{{"外购", LedgerAccount::cost, "向外邦、商号与百姓购入物产"}};
inline constexpr MoneyAccount field2Rob{{"籴粮", LedgerAccount::cost, "向各城收购余粮"}};
inline constexpr MoneyAccount debitRate{{"借贷利息", LedgerAccount::cost, "向各城借钱所付之息"}};
inline constexpr MoneyAccount loanMoney{{"还贷", LedgerAccount::cost, "归还借款"}};
inline constexpr MoneyAccount influenceLevel{{"晋爵", LedgerAccount::cost, "晋升爵位的花费"}};
}  // namespace moneyAccount

namespace foodAccount {
inline constexpr FoodAccount tax{{"田赋", LedgerAccount::gain, "收获时征收的粮食"}};
inline constexpr FoodAccount taxAdd{{"田赋加征", LedgerAccount::gain, "官员督办多征的粮食"}};
inline constexpr FoodAccount farm{{"屯田", LedgerAccount::gain, "屯田所产"}};
inline constexpr FoodAccount field2Employ{{"雇农", LedgerAccount::gain, "雇人耕种公田所得"}};
inline constexpr FoodAccount business{{"粮食买卖", LedgerAccount::gain, "商队运回，或与各城买卖"}};
inline constexpr FoodAccount resourceFull{{"物产折粮", LedgerAccount::gain, "多余的物产折成粮食"}};
inline constexpr FoodAccount scottare{{"贡粮", LedgerAccount::gain, "属国所献，以及献给宗主与天子的"}};
inline constexpr FoodAccount surrender{{"缴获", LedgerAccount::gain, "破城歼敌所得"}};
inline constexpr FoodAccount borrowing{{"借贷", LedgerAccount::gain, "借入与贷出的粮食"}};
inline constexpr FoodAccount diplomacy{{"邦交", LedgerAccount::gain, "与诸侯往来的馈赠"}};
inline constexpr FoodAccount transfer{{"调拨", LedgerAccount::gain, "与各城粮仓之间的划拨"}};
inline constexpr FoodAccount event{{"丰歉赈济", LedgerAccount::gain, "城中时事与赈济"}};
inline constexpr FoodAccount influenceSacrifice{{"朝政", LedgerAccount::gain, "宫廷与诏令的收支"}};
inline constexpr FoodAccount armyUse{{"军粮", LedgerAccount::cost, "部队与驻军的口粮"}};
inline constexpr FoodAccount shipping{{"航运", LedgerAccount::cost, "船队的口粮"}};
inline constexpr FoodAccount engineering{{"工程", LedgerAccount::cost, "大型工程的耗费"}};
inline constexpr FoodAccount spoilage{{"仓耗", LedgerAccount::cost, "仓中霉烂、溢出的粮食"}};
inline constexpr FoodAccount loanFood{{"还贷", LedgerAccount::cost, "归还借粮及其利息"}};
}  // namespace foodAccount

// What a booking is called among the details, where equal items of one category add up. Without a name it is called
// after its army, its city or its category.
struct LedgerItem {
  Id city, army;
  std::string name, note;
};

// Change the faction's stock and book what has really moved, which they return: a cost takes no more than there is.
double settleMoney(Influence faction, const MoneyAccount& account, double amount, const LedgerItem& item = {});
double settleFood(Influence faction, const FoodAccount& account, double amount, const LedgerItem& item = {});

// Only book, for what the caller has moved himself. The fraction is dropped.
void addUseMoney(Influence faction, const MoneyAccount& account, double amount, const LedgerItem& item = {});
void addUseFood(Influence faction, const FoodAccount& account, double amount, const LedgerItem& item = {});

// The turn's sum so far, in the category's own sense.
double getBookedMoney(const StoryInfo& story, const MoneyAccount& account);
double getBookedFood(const StoryInfo& story, const FoodAccount& account);

// Empties the accounts, for the player has changed his faction.
void clearMoneyAndFood(StoryInfo& story);
