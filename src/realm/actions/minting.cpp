#include "realm/actions/minting.hpp"

#include "base/number_text.hpp"
#include "realm/actions/process.hpp"
#include "realm/city/place.hpp"
#include "realm/common/ledgers.hpp"
#include "realm/common/reports.hpp"
#include "realm/diplomacy/office_bonus.hpp"
#include "realm/diplomacy/office_help.hpp"
#include "store/kinds.hpp"
#include "store/story.hpp"

void Minting::fields(Fields& f) {
  using Self = Minting;
  F(influence, "influence"), F(city, "city"), F(money);
}

namespace {

constexpr double chanceOfHelp = 0.3;

double takeMintMastersHelp(City mint, double coins) {
  const OfficeHelp help = takeOfficeHelp(mint.influence(), OfficeSlot::coins, coins);
  if (!help.credit.empty())
    addMutingInfo(mint.story(), {help.credit + mint.Name() + "的铸币量多入库了" + numberText(help.bonus) + "枚。",
                                 noteTopic::minting});
  return help.bonus;
}

}  // namespace

void refreshMakeCoin(Action action) {
  const City mint = cityOfFaction(action.story(), action->city, action->influence);
  double coins = decode<Minting>(action->Content).money;
  if (!mint || coins <= 0) return;
  if (action.story().random.chance(chanceOfHelp)) coins += takeMintMastersHelp(mint, coins);
  settleMoney(mint.influence(), moneyAccount::makeCoin, coins, {.city = mint->ID});
  if (isCity2Player(mint)) mint.edit().extra.make_coin += coins;
}
