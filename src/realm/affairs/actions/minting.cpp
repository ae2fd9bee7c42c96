#include "realm/affairs/actions/minting.hpp"

#include "base/number_text.hpp"
#include "realm/affairs/actions/process.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/common/ledgers.hpp"
#include "realm/world/common/reports.hpp"
#include "realm/world/offices/office_bonus.hpp"
#include "realm/world/offices/office_help.hpp"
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
