#include "realm/affairs/actions/ocean_voyage.hpp"

#include "realm/affairs/actions/process.hpp"
#include "realm/affairs/trade/trade_books.hpp"
#include "realm/world/common/reports.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/goods/stocks.hpp"
#include "store/kinds.hpp"

void OceanVoyage::fields(Fields& f) {
  using Self = OceanVoyage;
  F(city, "city"), F(influence, "influence"), F(name), F(money), F(speciality), F(count), F(days);
}

namespace {

void unload(City port, const OceanVoyage& voyage) {
  const Influence owner = port.influence();
  if (voyage.money > 0) {
    // The books know it as an import that has cost less than nothing.
    setMoney(owner, voyage.money);
    bookImport(port, {.money = -voyage.money, .area = voyage.name, .carrier = "远洋", .period = "单程"});
  }
  const double each = std::floor(ratio(voyage.count, static_cast<double>(voyage.speciality.size())));
  if (voyage.count > 0)
    for (Id good : voyage.speciality) setCitySpeciality2Name(port, good, std::max(1.0, each));
  addMutingInfo(owner, {.content = "远洋任务【" + voyage.name + "】已完成，获得金钱" + doNumber(voyage.money) +
                                   "两以及货物一批。",
                        .info_type = noteTopic::shipping});
}

}  // namespace

void refreshOcean(Action action) {
  countDown(action);
  const City port = cityOfFaction(action.story(), action->city, action->influence);
  if (port && action->Days == 0) {
    const auto voyage = decode<OceanVoyage>(action->Content);
    unload(port, voyage);
    runAgain(action, voyage.days);
  }
  if (!port || action->Days == 0) deleteAction(action);
}
