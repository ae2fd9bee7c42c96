#include "screens/errands/city_explore.hpp"

#include "base/list_text.hpp"
#include "realm/affairs/errands/finds.hpp"
#include "realm/throne/officer/exploring.hpp"
#include "realm/world/item/search.hpp"
#include "realm/world/officer/officials.hpp"
#include "store/story.hpp"
#include "toolkit/orders/order_form.hpp"

namespace {

Choices describeErrands(City ground) {
  const std::size_t hidden = getHiddenTreasures(ground).size();
  const char* noFacility = getErrandFacilities(ground).empty() ? "此地没有设施。" : "";
  const char* noWorkshop = getWorkshops(ground).empty() ? "此地没有出产的设施。" : "";
  return {{.text = "寻宝",
           .note = fmt::format("此地尚有{}件宝物", hidden),
           .emblem = {.sign = "treasure"},
           .dead = hidden == 0 ? "此地已无宝物可寻。" : ""},
          {.text = "寻金", .note = "得些黄金，或有奇遇", .emblem = {.sign = "money"}},
          {.text = "搜刮", .note = "设施多出物产，工人流失", .emblem = {.sign = "goods"}, .dead = noWorkshop},
          {.text = "巡访", .note = "增进设施的文明或人口", .emblem = {.sign = "works"}, .dead = noFacility},
          {.text = "采买", .note = "各依所好，带回物产", .emblem = {.sign = "caravan"}}};
}

double getFitness(Errand errand, Hero hero) {
  if (errand == Errand::treasure) return std::floor(-getSuccess2Item(hero));
  return errand == Errand::visit ? hero.Knowledge() + hero.Intelligence() : hero.Knowledge();
}

std::string describeTaste(Hero hero) {
  const auto& styles = hero.story().reference.city_speciality_style;
  const std::string sought = listText(getSoughtStyles(hero), [&](Id style) { return styles[style].Name; });
  return sought.empty() ? "别无所好" : fmt::format("{} · {}份", sought, getSoughtAmount(hero));
}

Choices describeOfficers(const CityExplore& order) {
  const Errand errand = order.errand();
  const auto note = [errand](Hero hero) {
    if (errand == Errand::treasure) return fmt::format("寻宝能力 {}", getFitness(errand, hero));
    if (errand == Errand::goods) return describeTaste(hero);
    return fmt::format("学识 {} · 智谋 {}", hero.Knowledge(), hero.Intelligence());
  };
  return choicesOf(fittestFirst(order.candidates(), [errand](Hero hero) { return getFitness(errand, hero); }), note);
}

}  // namespace

void openCityExplore(City city, PlayedGame game) {
  OrderForm form("探索", "images/event/treasure-found",
                 "派官员就地走访。学识高者更易得宝；寻金途中常有奇遇，去的人越多，机会越大。");
  auto& order = form.fills(CityExplore{city});
  form.reports = [](const std::string&) {};  // the officers report for themselves
  form.option("差事", order.kind, describeErrands(city));
  form.choice("人选", order.officers, [&order] { return describeOfficers(order); }).atMost(CityExplore::mostOfficers);
  openCommand(form, game);
}
