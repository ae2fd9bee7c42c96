#include "screens/city/building.hpp"

#include "base/list_text.hpp"
#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "base/text.hpp"
#include "realm/affairs/governing/buildings.hpp"
#include "realm/affairs/governing/slots.hpp"
#include "realm/affairs/treasury/income.hpp"
#include "realm/world/city/attached.hpp"
#include "realm/world/faction/faction.hpp"
#include "screens/city/building_effects.hpp"
#include "screens/city/building_list.hpp"
#include "screens/palace/palace.hpp"
#include "screens/places/places.hpp"
#include "stage/rich.hpp"
#include "stage/theme.hpp"
#include "store/story.hpp"
#include "toolkit/dialogs/list_picker.hpp"
#include "toolkit/global/announcement.hpp"
#include "toolkit/global/messages.hpp"

namespace theme = stage::theme;
using stage::coloured;

namespace {

const CityLookRow& lookRow(City city, Id look) { return city.story().reference.city_look[look]; }

// Those that share a site with this one, where there are several.
std::vector<City> hallsBeside(City building) {
  if (!building.isMatchCityLook(Look::ancestralHall)) return {};
  const std::vector<City> halls = getAttachedCity2Main(building, Look::ancestralHall);
  return halls.size() > 1 ? halls : std::vector<City>();
}

void pickHall(const std::vector<City>& halls, PlayedGame game) {
  ListEntries entries;
  for (City hall : halls) entries.push_back({.name = hall.Name(), .id = hall->ID});
  pickOne("宗祠", entries, [game](const ListEntry& picked) { openBuilding(game.story().cities[picked.id], game); });
}

void openStanding(City building, PlayedGame game) {
  if (const std::vector<City> halls = hallsBeside(building); !halls.empty()) return pickHall(halls, game);
  if (building.isMatchCityLook(Look::examinationHall)) return openExaminationHall(building, game);
  if (!building.isMatchCityLook(Look::palace)) return openBuilding(building, game);
  if (getKing(building.influence())) return openPalace(building, game);
  alert("必须身为皇帝或拥立天子，才能执行皇宫操作。");
}

// What the buildings go on costing once they stand; "" when nothing.
std::string describeWages(const std::vector<CityPlan>& plans) {
  const double wages = sumOf(plans, [](const CityPlan& plan) { return getWagesToCome(plan.city, plan.looks); });
  return wages > 0 ? "\n" + coloured("此后　", theme::muted) + "工匠每月工钱约" + doNumber(wages, "两") : "";
}

void askToBuild(City city, Id look, PlayedGame game) {
  if (const std::string refusal = whyNotBuild(city, look); !refusal.empty())
    return alert(refusal + "\n" + describeDemands(city, look));
  const std::string& name = lookRow(city, look).Level;
  std::string question = "陛下，是否在本城新增【" + name + "】？\n";
  if (const std::string& purpose = lookRow(city, look).Content.effect.text; !purpose.empty())
    question += purpose + "\n";
  if (const auto benefits = getBuildingBenefits(city.story(), look); !benefits.empty())
    question += coloured(join(benefits, "，"), theme::friendly) + "\n";
  question += coloured("所需　", theme::muted) + describeDemands(city, look) + describeWages({{city, {look}}});
  confirm(question, [=] {
    if (!buildInCity(city, look)) return alert(whyNotBuild(city, look));
    game.changed();
    announce("主公，" + name + "已建成。");
  });
}

std::vector<Id> getLooks(const std::vector<CityPlan>& plans) {
  std::vector<Id> looks;
  for (const CityPlan& plan : plans) looks.insert(looks.end(), plan.looks.begin(), plan.looks.end());
  return looks;
}

// Of the goods, which are dozens for a whole realm, those of which most is needed.
std::string describeCosts(const StoryInfo& story, const std::vector<Id>& looks) {
  constexpr std::size_t mostGoods = 6;
  const BuildingPrice price = getBuildingPrice(story, looks);
  std::vector<std::pair<Id, double>> goods(price.goods.begin(), price.goods.end());
  std::ranges::stable_sort(goods, std::greater(), &std::pair<Id, double>::second);
  std::vector<std::string> costs{doNumber(price.money, "两")};
  for (const auto& [good, count] : goods)
    if (costs.size() <= mostGoods) costs.push_back(good.text() + doNumber(count));
  return coloured("所需　", theme::muted) + join(costs, "，") +
         (goods.size() > mostGoods ? fmt::format("等{}种物料", goods.size()) : "");
}

void askToCarryOut(const std::vector<CityPlan>& plans, const std::string& question, PlayedGame game) {
  const std::vector<Id> looks = getLooks(plans);
  confirm(question + "\n" + describeCosts(game.story(), looks) + describeWages(plans), [=] {
    build(plans);
    game.changed();
    announce(fmt::format("主公，{}处建筑已建成。", looks.size()));
  });
}

}  // namespace

SiteState getSiteState(City city, const CitySite& site, const Stock& held) {
  if (site.isBuilt()) return SiteState::standing;
  const auto canBeBuilt = [&](Id look) { return whyNotBuild(city, look, held).empty(); };
  if (site.place)
    return std::ranges::any_of(getPlotOffers(site.place), canBeBuilt) ? SiteState::ready : SiteState::wanting;
  if (!hasGrownFor(city, site.look)) return SiteState::locked;
  return canBeBuilt(site.look) ? SiteState::ready : SiteState::wanting;
}

std::string getSiteName(City city, const CitySite& site) {
  if (!hallsBeside(site.place).empty()) return "诸氏宗祠";
  return site.look ? lookRow(city, site.look).Level : "待建地";
}

std::string describeSite(City city, const CitySite& site) {
  if (const auto halls = hallsBeside(site.place); !halls.empty()) return listText(halls, &City::Name);
  std::vector<std::string> lines;
  if (const std::string& text = lookRow(city, site.look).Content.effect.text; !text.empty()) lines.push_back(text);
  if (const auto benefits = getBuildingBenefits(city.story(), site.look); !benefits.empty())
    lines.push_back(coloured(join(benefits, "，"), theme::friendly));
  if (!site.place) lines.push_back(coloured("所需　", theme::muted) + describeDemands(city, site.look));
  else if (!site.isBuilt())
    lines.push_back(coloured(fmt::format("有{}种建筑可选。", getPlotOffers(site.place).size()), theme::gold));
  return join(lines, "\n");
}

void openCitySite(City city, const CitySite& site, PlayedGame game) {
  if (site.isBuilt()) openStanding(site.place, game);
  else if (site.place) openEmptyPlot(site.place, game);
  else askToBuild(city, site.look, game);
}

void askToBuildAll(City city, PlayedGame game) {
  const std::vector<Id> slots = getCitySlots(city);
  if (const std::string refusal = whyNotBuildAll(city, slots); !refusal.empty()) {
    const std::vector<CityPlan> possible = getWithinMeans({{city, slots}});
    if (possible.empty()) return alert(refusal);
    return askToCarryOut(possible, fmt::format("{}\n是否先建成钱料已足的{}处？", refusal, getLooks(possible).size()),
                         game);
  }
  const std::vector<Id> missing = getUnbuilt(city, slots);
  const std::string money = doNumber(getBuildingPrice(city.story(), missing).money, "两");
  const std::string question = "主公，需要消耗金钱" + money + "，并且所需资源已齐备，是否开始建造所有建筑？";
  confirm(question + describeWages({{city, missing}}), [=] {
    if (!buildAllInCity(city, slots)) return alert(whyNotBuildAll(city, slots));
    game.changed();
    announce(city.isMatchCityLook(Look::townOrVillage) ? "主公，所有建筑已建成。"
                                                       : "主公，所有建筑已建成或先修建内城。");
  });
}

void askToBuildIn(const std::vector<City>& cities, PlayedGame game) {
  std::vector<CityPlan> plans;
  for (City city : cities) plans.push_back({city, getCitySlots(city)});
  plans = getWithinMeans(plans);
  if (plans.empty()) return alert("主公，各城眼下没有可以营建之处：或已建成，或城池尚小，或钱料不足。");
  askToCarryOut(
      plans, fmt::format("主公，{}城共有{}处钱料已足，可以营建。是否一并动工？", plans.size(), getLooks(plans).size()),
      game);
}

void openCityLooks(City city, PlayedGame game) {
  constexpr const char* names[] = {"临江", "环湖", "依山", "滨海", "江湖之间", "原上", "山水之间"};
  ListEntries entries;
  for (const char* name : names) {
    const std::string path = "layouts/cityview6/city-n101" + std::string(1, char('a' + entries.size()));
    entries.push_back({.name = name,
                       .order = double(entries.size()),
                       .note = path == city->extra.city_view ? "现用" : "",
                       .emblem = {.picture = path}});
  }
  pickOne("城貌", entries, [city, game](const ListEntry& picked) {
    city.edit().extra.city_view = picked.emblem.picture;
    game.changed();
  });
}
