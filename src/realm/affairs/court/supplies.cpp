#include "realm/affairs/court/supplies.hpp"

#include "base/lists.hpp"
#include "realm/affairs/court/court.hpp"
#include "realm/affairs/court/halls.hpp"
#include "realm/world/common/ledgers.hpp"
#include "realm/world/common/note_topics.hpp"
#include "realm/world/common/reports.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/resources.hpp"
#include "realm/world/faction/scores.hpp"
#include "realm/world/goods/speciality.hpp"

namespace {

constexpr double moneyOfALevel = 10000, foodOfALevel = 30000, worthOfALevel = 30000;
constexpr double offence = 3;

Supply supplyOf(City palace, Tribute part, std::string_view name, Hall hall) {
  const double level = std::trunc(getHallLevel(palace, hall));
  Supply supply{part, name, level, level * moneyOfALevel, level * foodOfALevel};
  for (Speciality good : getSpecialities(palace.story(), getResourceSupport2King(part)))
    supply.goods.add(good->Name, std::ceil(level * worthOfALevel / std::max(1., good->Upgrade)));
  supply.isPaid = palace->extra.king_palace.support_enough[std::size_t(part) - 1] > 0;
  return supply;
}

void changeStanding(Influence faction, double change) {
  setInfluenceOpinion2King(faction, change);
  setInfluenceContribution2King(faction, change);
}

bool pay(Influence faction, const Supply& supply) {
  if (faction->Money <= supply.money || faction->Food <= supply.food) return false;
  if (const Id lacking = getLackingResource(faction, supply.goods)) {
    changeStanding(faction, -offence);
    addMutingInfo(faction,
                  {fmt::format("皇宫{}的供奉短缺【{}】，天子不悦。", supply.name, lacking.text()), noteTopic::throne});
    return false;
  }
  settleMoney(faction, moneyAccount::influenceSacrifice, -supply.money,
              {.name = fmt::format("向皇宫{}进贡金钱·支", supply.name)});
  settleFood(faction, foodAccount::influenceSacrifice, -supply.food,
             {.name = fmt::format("向皇宫{}进贡粮食·支", supply.name)});
  useInfluenceResource2Names(faction, supply.goods);
  changeStanding(faction, supply.level);
  return true;
}

}  // namespace

std::array<Supply, 3> getSupplies(City palace) {
  return {supplyOf(palace, Tribute::frontCourt, "前廷", Hall::gouyi),
          supplyOf(palace, Tribute::rearCourt, "后廷", Hall::dongming),
          supplyOf(palace, Tribute::harem, "后宫", Hall::jiaofang)};
}

double getSuppliesPaid(Influence faction, double Supply::*part) {
  const City palace = getPlayersPalace(getKing(faction));
  return palace ? sumOf(getSupplies(palace), [part](const Supply& one) { return one.isPaid ? one.*part : 0; }) : 0;
}

void refreshKingSupport(Hero king) {
  const City palace = getPlayersPalace(king);
  if (!palace) return;
  const Influence owner = palace.influence();
  for (const Supply& supply : getSupplies(palace))
    palace.edit().extra.king_palace.support_enough[std::size_t(supply.part) - 1] = owner && pay(owner, supply);
}
