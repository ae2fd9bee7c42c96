#include "screens/city/preludes.hpp"

#include "base/number_text.hpp"
#include "realm/affairs/court/sittings.hpp"
#include "realm/affairs/diplomacy/fief.hpp"
#include "realm/affairs/trade/sell_out.hpp"
#include "realm/throne/city/administration.hpp"
#include "realm/throne/city/governors.hpp"
#include "realm/throne/officer/household.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/whereabouts.hpp"
#include "screens/audience/audience.hpp"
#include "screens/commands/city_commands.hpp"
#include "screens/commands/people_commands.hpp"
#include "screens/commands/ruler_commands.hpp"
#include "screens/council/council.hpp"
#include "screens/diplomacy/diplomacy.hpp"
#include "screens/lists/works.hpp"
#include "store/story.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/officers/presence.hpp"
#include "toolkit/orders/asking.hpp"

namespace {

void askIn(Hero speaker, std::string question, std::function<void()> yes) {
  addInformationWin(
      {.type = Message::confirm, .content = std::move(question), .hero = speaker, .action = std::move(yes)});
}

}  // namespace

void askAboutEngineering(City city, PlayedGame game) {
  if (!isEngineeringDone(city)) return openCityEngineering(city, game);
  confirm(CityEngineering{city}.why() + "是否需要查看工程统计？", [game] { openEngineeringRecord(game); });
}

void askToSellOut(City city, PlayedGame game) {
  if (refuses(whyNoSellOut(city))) return;
  const City target = getSellOutTarget(city);
  const auto sellOut = [city, target, game] {
    const double fee = setSellOutCitySpeciality(city, target);
    alert("主公，臣已转移本矿所有资源到" + target.Name() + "，共计消耗金钱" + numberText(fee) + "两。");
    game.changed();
  };
  confirm("本地的所有特产，将转移到附近最富有的" + target.Name() + "。运输费用为" + numberText(getSellOutFee(city)) +
              "两（每1件特产算一两，入矿的库），是否执行？",
          sellOut);
}

void askToDismissGovernor(City city, PlayedGame game) {
  const Hero governor = city.Leader();
  askIn(governor, isLeader2Influence(governor) ? "此地换人镇守？" : "本将尚能坚守，望陛下三思！",
        [city, game] { game.carryOut(GovernorDismissal{city}); });
}

void askToGrantFief(City city, PlayedGame game) {
  if (!refuses(whyNoFief(city.influence()))) openNewInfluenceAttached(city, game);
}

void askToHoldMeeting(City city, PlayedGame game) {
  const Hero counsellor = city.influence().Counsellor();
  const std::string refusal = whyNoMeeting(city);
  if (counsellor && counsellor->Position != city->ID) {
    const bool isOnTheRoad = !counsellor->Position && !getArmyAround(counsellor);
    if (isOnTheRoad) return alert(refusal + "\n臣正" + getWhereaboutsText(counsellor) + "。");
    return confirm(refusal + "\n是否召回军师？", [game] { openCallCounsellor(game); });
  }
  if (refuses(refusal)) return;
  const std::vector<Hero> attendees = drawAttendees(city);
  askIn(counsellor, callToCouncil(attendees), [=] { openInfluenceMeeting(city, attendees, game); });
}

void askForAudience(City city, PlayedGame game) {
  if (!refuses(whyNoAudience(city))) openInfluenceMeeting2KingReady(city, game);
}

void askToRetire(City city, PlayedGame game) {
  if (isJoinArmy(city.influence().Leader())) return alert(LeaderRetire{city}.why());
  openLeaderRetire(city, game);
}
