#include <fmt/format.h>

#include "base/number_text.hpp"
#include "realm/affairs/actions/arrivals.hpp"
#include "realm/affairs/actions/loans.hpp"
#include "realm/affairs/actions/process.hpp"
#include "realm/affairs/governing/city_events.hpp"
#include "realm/affairs/treasury/forecast.hpp"
#include "realm/affairs/works/upkeep.hpp"
#include "realm/throne/army/campaigns.hpp"
#include "realm/throne/army/caravan_orders.hpp"
#include "realm/throne/city/administration.hpp"
#include "realm/throne/city/developing.hpp"
#include "realm/throne/city/markets.hpp"
#include "realm/throne/rites/worship.hpp"
#include "realm/throne/steward/advice_findings.hpp"
#include "realm/world/city/combat.hpp"
#include "realm/world/city/garrison.hpp"
#include "realm/world/city/granary.hpp"
#include "realm/world/city/harvest.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/city/value_names.hpp"
#include "realm/world/common/action_styles.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/food.hpp"
#include "realm/world/officer/officials.hpp"
#include "realm/world/officer/posts.hpp"
#include "realm/world/officer/whereabouts.hpp"
#include "store/actions.hpp"
#include "store/story.hpp"

namespace {

constexpr const char* nobodyAtHand = "城中官员本旬皆有差遣";

std::string whyNoGrainDeal(Influence faction) { return isGrainMarketClosed(faction) ? "本旬粮市已闭" : ""; }

void addFoodTroubles(Findings& found) {
  constexpr int season = roundsPerSeason * daysPerRound;
  const Influence faction = found.faction;
  if (const FoodForecast& food = found.food; food.isFamineNear()) {
    found.lines.push_back(
        {.kind = food.days <= season ? Advice::starvation : Advice::armyFood,
         .trouble = food.days > 0 ? fmt::format("军粮只够{}天，粮尽则全军溃散", food.days) : "军粮已尽，本旬便有人溃散",
         .remedy = canBuyLackingFood(faction) ? "买粮，或裁减兵员" : "召回部队，裁减兵员",
         .matter = "军粮"});
  }
  // Before the last season much of it may still be needed.
  const bool isYearEnding = getLastDays2Year(faction.story()) <= season;
  if (const double excess = faction->Food - getInfluenceFoodCapacity(faction); isYearEnding && excess > 0)
    found.lines.push_back({.kind = Advice::fullGranary,
                           .trouble = "仓满，年底将弃" + doNumber(excess) + "石",
                           .remedy = "卖粮，赠与邻国，或增建粮仓",
                           .matter = "军粮",
                           .waits = whyNoGrainDeal(faction)});
}

void addEmptyTreasury(Findings& found) {
  constexpr double monthsOfWarning = 12;
  const Influence faction = found.faction;
  const double loss = std::ceil(-getMonthsBalance(faction)),
               money = faction->Money - getRepayments(faction, daysPerMonth);
  if (loss <= 0 || money >= monthsOfWarning * loss) return;
  const double months = std::floor(money / loss);
  found.lines.push_back({.kind = Advice::money,
                         .trouble = fmt::format("每月亏空{}，存钱{}", doNumber(loss, "两"),
                                                months > 0 ? fmt::format("只够{}个月", months) : "不足一月"),
                         .remedy = "减工钱，加税，或停产滞销之物",
                         .matter = "金钱"});
}

void addIdleMoney(Findings& found) {
  const std::optional<CityConstruction> grant = suggestGrant(found.faction);
  if (!grant) return;
  found.lines.push_back({.kind = Advice::idleMoney,
                         .city = grant->city,
                         .trouble = fmt::format("国库存钱{}，半年也用不完", doNumber(found.faction->Money, "两")),
                         .remedy = "拨款建设，此处得益最多"});
}

void addCityTroubles(Findings& found) {
  const Influence faction = found.faction;
  const auto add = [&found](Advice::Kind kind, City city, std::string trouble, std::string remedy, std::string waits) {
    found.lines.push_back({.kind = kind,
                           .city = city,
                           .trouble = std::move(trouble),
                           .remedy = std::move(remedy),
                           .waits = std::move(waits)});
  };
  std::vector<City> hungriestFirst = getInfluenceCity(faction, Look::mainCity);
  std::ranges::stable_sort(hungriestFirst, {}, getCityFoodDays);
  for (City city : hungriestFirst) {
    const bool isExposed = isOnBorder(city) || city == getCapital(faction);
    if (isExposed && getArmyCount2Defense(city) <= 0 &&
        std::ranges::find(found.lines, city, &Advice::city) == found.lines.end())
      add(Advice::undefended, city, "城中无兵驻守", "输送兵力，或留军镇守", whyNoHelp(found, city, "本旬已无兵可调"));
    // A well governed city gets over it by itself.
    if (const CityValue harmed = getHarmedValue(city);
        getCityEventValue(city) < 0 && (*city).*harmed < Property::high / 2)
      add(Advice::calamity, city, "正逢" + getCityEvent(city), std::string("遣官恢复") + getValueName(harmed),
          getGovernorAndIdle(city).empty() ? nobodyAtHand : "");
    if (isShortOfGrain(city)) {
      const double days = getCityFoodDays(city);
      add(Advice::hunger, city,
          days > 0 ? fmt::format("存粮只够{}天，收获还有{}天", days, getNextHarvestDays(city)) : "百姓已经断粮",
          "把军粮卖给百姓", found.food.isFamineNear() ? "军粮亦将告罄，无从接济" : whyNoGrainDeal(faction));
    }
    if (!city.Leader() && getCityActions(city, {actionStyle::governorJourney}).empty() && !isHopeless(city))
      add(Advice::noGovernor, city, "无人主政", "任命太守",
          CityLeader{city}.candidates().empty() ? "暂无合适的人选" : "");
    if (city->extra.business_speciality.empty() && !CityTradeList::suggested(city).goods.empty())
      add(Advice::nothingOnSale, city, "无货在售", "列出贸易清单", "");
  }
}

// How the player gets it, and why that must wait.
struct Supply {
  std::string remedy, waits = "";
};

Supply findOverseer(City city) {
  if (!CityEngineering{city}.overseers().empty()) return {"指派监造"};
  const auto isFreeSoon = [](Hero hero) { return hero->isAction > 0 && !isLeader2City(hero) && !isJoinArmy(hero); };
  if (std::ranges::any_of(getSubjects(city), isFreeSoon)) return {"指派监造", nobodyAtHand};
  const bool isComing =
      std::ranges::any_of(getArrivals(city), [](const Arrival& one) { return one.kind == Arriving::officers; });
  return {"召官员来监造", isComing ? "官员已在途中" : ""};
}

Supply findSupply(City city, const WorkShortage& lacking) {
  const City home = getBuildersHome(city);
  switch (lacking.kind) {
    case WorkShortage::overseer: return findOverseer(city);
    case WorkShortage::money: return {"开源节流，或终止工程"};
    case WorkShortage::food: return {"买粮，或终止工程", whyNoGrainDeal(city.influence())};
    case WorkShortage::reserves:
      return {"令太守自动征兵", home->extra.auto_soldier > 0 ? "太守季初征兵，足数即复工" : ""};
    case WorkShortage::goods:
      return {"令太守自动采购", isBeingBought(city.influence(), lacking.good) ? "太守正在采购"
                                : !findBuyer(home)                            ? "没有太守可去采购"
                                                                              : ""};
    default: return {"", "待人口滋长，自会复工"};
  }
}

void addStoppedWorks(Findings& found) {
  const StoryInfo& story = found.faction.story();
  for (Action work : getAction2Style(story, actionStyle::engineering)) {
    const City city = cityOfFaction(story, work->city, found.faction->ID);
    const WorkShortage shortage = city ? findWorkShortage(city) : WorkShortage();
    if (!shortage.kind) continue;
    const auto [remedy, waits] = findSupply(city, shortage);
    found.lines.push_back({.kind = Advice::stoppedWork,
                           .city = city,
                           .trouble = "工程停工，缺" + shortage.name(),
                           .remedy = remedy,
                           .waits = waits});
  }
}

// Who lets the month pass brings heaven's anger on the realm.
void addSacrifices(Findings& found) {
  for (const Sacrifice& one : getSacrifices())
    if (whyNoSacrifice(found.faction, one).empty())
      found.lines.push_back({.kind = Advice::sacrifice,
                             .city = found.faction.story().cities[one.temple],
                             .trouble = "本月当" + std::string(one.name) + "，供品已备",
                             .remedy = "举行祭祀"});
}

}  // namespace

void adviseOnAffairs(Findings& found) {
  addFoodTroubles(found);
  addEmptyTreasury(found);
  addIdleMoney(found);
  addCityTroubles(found);
  addSacrifices(found);
  addStoppedWorks(found);
}
