#include "realm/throne/officer/favours.hpp"

#include <fmt/format.h>

#include "base/number_text.hpp"
#include "realm/affairs/computer/mutiny.hpp"
#include "realm/world/goods/effects.hpp"
#include "realm/world/item/equipment.hpp"
#include "realm/world/officer/health.hpp"
#include "realm/world/officer/opinion.hpp"
#include "realm/world/officer/whereabouts.hpp"
#include "screens/commands/people_commands.hpp"
#include "screens/commands/ruler_commands.hpp"
#include "store/story.hpp"
#include "toolkit/orders/order_form.hpp"

namespace {

constexpr auto thanks = [] { return std::string("臣，谢主公厚恩！"); };
constexpr int helpOnTreasures = 15;

std::string feelingsOf(Hero hero) {
  return fmt::format("忠诚 {} · 好感 {}", numberText(hero->Honor), numberText(getHeroGoodOpinion(hero)));
}

// A town, or else the city that he is nearest to.
City placeOf(Hero hero) {
  const City place = hero.story().cities[hero->Position];
  return place ? place : getCity2Position(hero);
}

OrderForm moneyForm(City city, Hero officer = {}) {
  OrderForm form("金钱", "images/event/investiture", "赏钱入其私家。俸禄越高的人，越要厚赏才能动心。");
  auto& order = form.fills(HeroReward{city, officer});
  const auto limits = [&order] {
    constexpr double leastPoints = 5, mostPoints = 30;
    const double usualPoints = order.officer ? std::max(leastPoints, loyalFrom - order.officer->Honor) : leastPoints;
    return Limits{std::min<double>(order.city.influence()->Money, order.moneyFor(mostPoints)),
                  order.moneyFor(usualPoints)};
  };
  std::vector<Hero> officers = order.candidates();
  std::ranges::stable_sort(officers, {}, [](Hero hero) { return hero->isAction > 0; });  // the others must wait
  form.reports = announceOutcome;
  form.choice("官员", order.officer, choicesOf(officers, feelingsOf));
  form.amount("赏钱", order.money, limits).in("两");
  return form;
}

OrderForm treasureForm(std::string title, Influence faction, Item treasure = {}, Hero officer = {}) {
  OrderForm form(std::move(title), "images/event/investiture", "宝物佩在身上才有效用，每类只能佩一件。");
  auto& order = form.fills(TreasureReward{faction, treasure, officer});
  const auto note = [&order](Hero hero) {
    const Item worn = getItem2Style(hero, order.treasure->StyleID);
    return feelingsOf(hero) + (worn ? " · 已佩" + worn->Name : "");
  };
  form.answer = {};
  form.plainAnswer = thanks;
  form.help = helpOnTreasures;
  form.choice("宝物", order.treasure, choicesOf(order.treasures())).suggests(1);
  form.choice("官员", order.officer, [&order, note] { return choicesOf(order.candidates(), note); });
  return form;
}

void openParty(HeroParty party, PlayedGame game) {
  OrderForm form("宴请", "images/event/sword-dance",
                 "置酒高会，以结君臣之欢。好感高的人办事更加得力；赴宴的人本旬不再理事。");
  auto& order = form.fills(std::move(party));
  const auto note = [](Hero hero) { return fmt::format("{} · 席资 {}两", feelingsOf(hero), HeroParty::costOf(hero)); };
  form.answer = {};
  form.plainAnswer = thanks;
  form.choice("宾客", order.guests, choicesOf(order.candidates(), note)).atMost(HeroParty::mostGuests);
  openCommand(form, game);
}

}  // namespace

void openHeroParty(City city, PlayedGame game) { openParty({city}, game); }
void openPartyFor(Hero guest, PlayedGame game) { openParty({placeOf(guest), {guest}}, game); }

void openHeroReward(City city, PlayedGame game) {
  openCommands("赏赐", {moneyForm(city), treasureForm("宝物", city.influence())}, game);
}

void openRewardOf(Hero officer, PlayedGame game) {
  openCommands("赏赐", {moneyForm(placeOf(officer), officer), treasureForm("宝物", officer.influence(), {}, officer)},
               game);
}

void openRewardWith(Item treasure, PlayedGame game) {
  openCommand(treasureForm("赏赐", game.player(), treasure), game);
}

void openRecallOf(Item treasure, PlayedGame game) {
  OrderForm form("收回", "images/event/council", "宝物收归府库，佩戴者随之失去它的效用。");
  auto& order = form.fills(TreasureRecall{game.player(), treasure});
  const auto wearer = [](Item item) { return item.holder().FullName() + "所佩"; };
  form.help = helpOnTreasures;
  form.choice("宝物", order.treasure, choicesOf(std::vector{treasure}, wearer));
  openCommand(form, game);
}

void openMedication(PlayedGame game) {
  OrderForm form("赐药", "images/event/physician", "丹药、典籍或珍物，赐给臣下一份，一旬之后见效。");
  auto& order = form.fills(HeroMedication{game.player()});
  const auto effect = [game](Id good) { return getEffectOnOfficerText(game.story(), good); };
  const auto state = [](Hero hero) { return getHeroStatus(hero) + " · " + attributesText(hero); };
  form.answer = {};
  form.plainAnswer = thanks;
  form.choice("所赐", order.good, choicesOf(game.story(), order.remedies(), effect)).suggests(1);
  form.choice("受者", order.officer, choicesOf(order.patients(), state));
  openCommand(form, game);
}
