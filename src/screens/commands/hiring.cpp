#include "realm/throne/officer/hiring.hpp"

#include <fmt/format.h>

#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/names.hpp"
#include "realm/world/faction/scores.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/officials.hpp"
#include "screens/commands/people_commands.hpp"
#include "screens/commands/selection_result.hpp"
#include "screens/palace/examinations.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/orders/order_form.hpp"
#include "toolkit/orders/price_view.hpp"

void openHeroSelection(City city, PlayedGame game) {
  OrderForm form("选拔", "images/event/scholars", "由一位官员荐举本地的后生，每季一次。我方主城越多，能录用的越多。");
  auto& order = form.fills(HeroSelection{city});
  form.help = helpOnSelection;
  form.reports = [&order, game](const std::string&) {
    openHeroSelectionResult(order.found, order.promoter, order.city, game);
  };
  form.choice("荐举人", order.promoter, choicesOf(order.promoters()));
  openCommand(form, game);
}

void openExaminationPreparation(City city, PlayedGame game) {
  const Influence faction = city.influence();
  OrderForm form("筹备科举", "images/event/examination", "开科取士，天下的读书人与武人都可应试。");
  form.fills(ExaminationPreparation{faction});
  form.help = helpOnExaminations;
  form.place = city;
  form.facts =
      OrderForm::Facts{{"须为皇帝或霸王", "现为" + getInfluenceStyleName(faction)},
                       {"须建有射策殿", getInfluenceCity(faction, Look::examinationHall).empty() ? "尚无" : "已有"},
                       {"须全据三州", fmt::format("已有{}州", getWholeArea(faction).size())}};
  openCommand(form, game);
}

void openEmployHero(City city, Hero target, Hero envoy, PlayedGame game) {
  OrderForm form("招揽", "images/event/hermit", "遣人劝说本城的闲士或囚犯。一次不成，也能使他渐渐倾心于主公。");
  auto& order = form.fills(EmployHero{city, target, envoy ? std::vector{envoy} : std::vector<Hero>()});
  const auto standing = [](Hero hero) { return (isPrisoner(hero) ? "囚犯 · " : "闲士 · ") + attributesText(hero); };
  const auto odds = [&order](Hero hero) {
    const Odds its = order.target ? getOdds(order.target, {hero}) : Odds();
    return coloured(its.words, its.outlook);
  };
  form.reports = [&order](const std::string& notice) { addInformationWin({.content = notice, .hero = order.target}); };
  std::vector<Hero> targets = order.targets();
  const std::vector<Hero> envoys = getIdleOfficials(city);
  std::ranges::stable_sort(targets, {}, [&envoys](Hero wooed) {
    Outlook best = Outlook::poor;
    for (Hero one : envoys) best = std::min(best, getOdds(wooed, {one}).outlook);
    return best;
  });
  form.choice("对象", order.target, choicesOf(targets, standing));
  form.choice("说客", order.envoys, [&order, odds] { return choicesOf(order.speakers(), odds); })
      .atMost(EmployHero::mostEnvoys);
  openCommand(form, game);
}
