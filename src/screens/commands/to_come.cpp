// Stand-ins: whoever writes one of these windows takes its line out.
#include "screens/to_come.hpp"

#include "screens/commands/city_commands.hpp"
#include "screens/commands/money_commands.hpp"
#include "screens/commands/people_commands.hpp"
#include "screens/commands/ruler_commands.hpp"

void openCityManage(City, int, Refresh) { notYet("内政"); }
void openCityLeader(City, Refresh) { notYet("太守"); }
void openCityTax(City, Refresh) { notYet("税率"); }
void openCityConstruction(City, Refresh) { notYet("拨款"); }
void openCityInvestment(City, Refresh) { notYet("投资"); }
void openInfluenceResource2Working(City, Refresh) { notYet("开工"); }
void openCityEngineering(City, Refresh) { notYet("工程"); }
void openCityDepartment(City, Refresh) { notYet("百工"); }
void openCityImmigrant(City, Refresh) { notYet("移民"); }
void openCityTechnology(City, Refresh) { notYet("科技"); }
void openBuyInfluenceFood(City, Refresh) { notYet("买粮"); }
void openSellInfluenceFood(City, Refresh) { notYet("卖粮"); }
void openCityDebit2Coin(City, Refresh) { notYet("借款"); }
void openCityCredit2Coin(City, Refresh) { notYet("放贷"); }
void openCityAutoBusiness(City, Refresh) { notYet("采购"); }
void openCityAction2Speciality(City, City, Refresh) { notYet("运输"); }
void openCityAppointment(City, Refresh) { notYet("军师"); }
void openMoveHero(City, Refresh) { notYet("调动"); }
void openCallHero(City, Refresh) { notYet("召唤"); }
void openHeroSelection(City, Refresh) { notYet("选拔"); }
void openHeroParty(City, Refresh) { notYet("宴请"); }
void openHeroReward(City, Refresh) { notYet("赏赐"); }
void openEmployHero(City, Hero, Hero, Refresh) { notYet("登用"); }
void openHeroConferment(City, Refresh) { notYet("授官"); }
void openRemoveHeroConferment(City, Refresh) { notYet("免官"); }
void openHeroFire(City, Refresh) { notYet("解雇"); }
void openLeaderMarry(City, Refresh) { notYet("纳妃"); }
void openHeroMarry(City, Refresh) { notYet("赐婚"); }
void openLeaderVisitFriend(City, Refresh) { notYet("访友"); }
void openLeaderCallWife(City, Refresh) { notYet("召幸"); }
void openLeaderChildEducation(City, Refresh) { notYet("教子"); }
void openLeaderChild2Teacher(City, Refresh) { notYet("拜师"); }
void openInfluenceUndercover(City, Refresh) { notYet("卧底"); }
void openInfluenceAmnesty(City, Refresh) { notYet("大赦"); }
void openMedication(Influence, Refresh) { notYet("赐药"); }
void openLeaderRetire(City, Refresh) { notYet("退位"); }
void openCityAction2Attached(City, City, Refresh) { notYet("村镇事务"); }
