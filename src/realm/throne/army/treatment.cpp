#include "realm/throne/army/treatment.hpp"

#include "realm/affairs/governing/wounded.hpp"
#include "realm/affairs/soldiering/recovery.hpp"
#include "realm/throne/army/garrison_orders.hpp"
#include "realm/throne/orders/refusals.hpp"
#include "realm/world/army/troops.hpp"
#include "realm/world/city/attached.hpp"
#include "realm/world/city/garrison.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/faction/resources.hpp"
#include "realm/world/officer/codes.hpp"
#include "realm/world/officer/officials.hpp"
#include "realm/world/officer/skills.hpp"
#include "store/story.hpp"

namespace {

constexpr double renownedMedicine = 600, healedByGovernor = 200, healedByLevel = 80;
constexpr std::array housesOfHealing{"L214"_id, "L215"_id, "L216"_id, "L217"_id, "L218"_id, "L219"_id,
                                     "L299"_id, "L300"_id, "L179"_id, "L181"_id, "L174"_id, "L176"_id};

std::vector<City> getHousesOfHealing(City city) {
  return filtered(getAttachedCity(city), [city](City house) {
    return house->InfluenceID == city->InfluenceID && contains(housesOfHealing, Id(house->LookID));
  });
}

struct Medicines {
  explicit Medicines(double men)
      : salve(std::ceil(men * 3 / 100)), plaster(std::ceil(men * 5 / 100)), gauze(std::ceil(men * 4 / 100)) {}
  double salve, plaster, gauze;
};

Hero overseer(const EmergencyTreatment& order) { return order.army ? order.army.Leader() : order.city.Leader(); }

double getTreatmentCapacity(City city) {
  const Hero governor = city.Leader();
  const double care = governor ? healedByGovernor + healedByLevel * isHaveSkill(governor, heroSkill::medicine) : 0;
  const auto beds = [](City house) { return lookOf(house).Content.effect.hurtsoldier_recover; };
  return std::floor(city->YiXue + care + sumOf(getHousesOfHealing(city), beds));
}

}  // namespace

bool canTreatWounded(City city) {
  return city->YiXue > renownedMedicine || isHaveSkill(city.Leader(), heroSkill::medicine) > 0 ||
         !getHousesOfHealing(city).empty();
}

std::vector<Army> EmergencyTreatment::armies() const { return getWoundedArmies(city); }

double EmergencyTreatment::healed() const {
  // Nobody is healed for whom the garrison has no room.
  const double wounded =
      army ? getHurtSoldier(army) : std::min<double>(city->HurtSoldier, MAX_ARMYCOUNT - city->ArmyCount);
  return std::min(wounded, getTreatmentCapacity(city));
}

std::string EmergencyTreatment::question() const {
  const Medicines need(healed());
  return fmt::format("主公，紧急治疗{}的{}名伤兵，需要金创药{}份、辟秽贴{}份、纱布{}份。是否执行治疗？",
                     army ? army->Name : city.Name(), healed(), need.salve, need.plaster, need.gauze);
}

std::string EmergencyTreatment::why() const {
  const Hero officer = overseer(*this);
  const std::string post = army ? "主帅" : "太守";
  const Medicines need(healed());
  return firstOf(
      {refuseIf(army ? !contains(armies(), army) : city->HurtSoldier <= 0, "本城暂无需要疗伤的对象。"),
       refuseIf(!officer, post + "暂未任命，不能进行疗伤。"),
       refuseIf(officer->isAction > 0, post + "已行动，不能进行疗伤。"), army ? "" : whyNoRoomInGarrison(city, 1),
       refuseIf(healed() <= 0, "本城缺医少药，不能进行疗伤。"),
       refuseIf(bool(getLackingResource(city.influence(), price().goods)),
                fmt::format("资源不足。（需要金创药{}，辟秽贴{}，纱布{}）", need.salve, need.plaster, need.gauze))});
}

Price EmergencyTreatment::price() const {
  const Medicines need(healed());
  Price price;
  price.goods.add(Id("金创药"), need.salve);
  price.goods.add(Id("辟秽贴"), need.plaster);
  price.goods.add(Id("纱布"), need.gauze);
  return price;
}

std::string EmergencyTreatment::apply() const {
  const double men = healed();
  if (army) setArmyRecover(army, men);
  else healGarrison(city, men);
  markUsed(overseer(*this));
  return "诺，臣马上安排。";
}
