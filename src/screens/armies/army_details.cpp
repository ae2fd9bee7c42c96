#include "screens/armies/army_details.hpp"

#include "base/list_text.hpp"
#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "base/text.hpp"
#include "realm/affairs/soldiering/recovery.hpp"
#include "realm/throne/army/field_modes.hpp"
#include "realm/world/army/army.hpp"
#include "realm/world/army/caravan.hpp"
#include "realm/world/army/combat.hpp"
#include "realm/world/army/reach.hpp"
#include "realm/world/army/skills.hpp"
#include "realm/world/army/troops.hpp"
#include "realm/world/army/upkeep.hpp"
#include "realm/world/officer/skills.hpp"
#include "screens/armies/army_ranks.hpp"
#include "screens/armies/army_words.hpp"
#include "screens/editors/editors.hpp"
#include "screens/map/map.hpp"
#include "stage/rich.hpp"
#include "stage/theme.hpp"
#include "stage/window.hpp"
#include "store/story.hpp"
#include "toolkit/dialogs/description.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/tables/cells.hpp"

using namespace stage;

namespace {

constexpr int helpPage = 4;

bool isCaravan(Army army) { return army->ArmyType == armyType::caravan; }

std::vector<KeyFigure> figuresOf(Army army) {
  std::vector<KeyFigure> figures{{"men", "兵力", getArmyCount(army), "人"},
                                 {"realm", "士气", roundHalfUp(army->Morale)}};
  if (isCaravan(army)) {
    figures.push_back({"goods", "货值", getBusinessPrice2Buy(army), "两"});
    figures.push_back({"money", "本年增值", getBusinessFund(army), "两"});
  } else {
    std::ranges::copy(getBattleFigures(army), std::back_inserter(figures));
  }
  return figures;
}

FactGroup tradeOf(Army caravan) {
  const StoryInfo& story = caravan.story();
  std::vector<std::string> cargo;
  for (const auto& [good, count] : caravan->extra.business_store)
    cargo.push_back(good.text() + " " + figureText(count));
  return {"贸易",
          {{"起点", cityCell(story.cities[caravan->extra.business_start])},
           {"终点", cityCell(story.cities[caravan->extra.business_target])},
           {"模式", getTradeModeName(caravan)},
           {"急行", getBusinessQuickMode(caravan) ? "是" : "否"}},
          join(cargo, "、")};
}

FactGroup conditionOf(Army army) {
  const double rationDays = std::floor(ratio(army->extra.army_food, getRationsADay(army)));
  return {"军情",
          {{"出发地", cityCell(army.story().cities[army->FromCity])},
           {"阵法", wordCell(getFormation(army).Name)},
           {"舟船", wordCell(getArmyBoat(army).Name)},
           {"经验", army->Experience},
           {"带兵", getMaxArmyCount(army)},
           {"射程", getArmyAttackRange2(army)},
           {"水战", getNavyAttack(army)},
           {"每旬耗粮", doNumber(useFoodPerTurn(army) * daysPerRound, "石")},
           {"随军口粮", wordCell(rationDays > 0 ? numberText(rationDays) + "天" : "")}}};
}

FactGroup deedsOf(Army army) {
  const ArmyExtra& deeds = army->extra;
  std::vector<std::string> captives;
  for (Id id : deeds.captive_hero) captives.push_back(army.story().heroes[id].FullName());
  return {"战绩",
          {{"杀敌", countCell(deeds.kills)},
           {"阵亡", countCell(deeds.deaths)},
           {"破军", countCell(deeds.annihilation + deeds.annihilation_navy)},
           {"拔城", countCell(deeds.annihilation_city)},
           {"俘兵", countCell(deeds.captive)},
           {"成军", numberText(getMonths(army)) + "旬"}},
          captives.empty() ? "" : "押有敌将：" + join(captives, "、")};
}

FactGroup tacticsOf(Army army) {
  std::vector<std::string> names;
  for (Id skill : getArmySkill(army)) addOnce(names, getSkillName(army.story(), skill));
  return {.heading = "战法", .prose = join(names, "、")};
}

template <class Rows, class Name>
FactGroup effectsOf(const char* heading, const std::vector<Id>& ids, const Rows& rows, Name name) {
  const auto line = [&](Id id) { return coloured(name(rows[id]), theme::gold) + "　" + getEffectText(rows[id].army); };
  return {.heading = heading, .prose = listText(ids, line, "<br>")};
}

std::vector<FactGroup> factsOf(Army army) {
  if (isCaravan(army)) return {tradeOf(army), conditionOf(army)};
  const Reference& reference = army.story().reference;
  const auto badgeName = [](const BadgeRow& badge) { return badge.Name; };
  const auto goodName = [](const SpecialityRow& good) { return good.Name.text(); };
  std::vector<FactGroup> groups{conditionOf(army), deedsOf(army), tacticsOf(army),
                                effectsOf("徽章", army->extra.army_badge, reference.army_badge, badgeName),
                                effectsOf("装备", army->extra.army_equipment, reference.city_speciality, goodName)};
  for (FactGroup& group : groups) group.columns = 3;
  return groups;
}

class ArmyDetailsWin : public RanksWindow {
 public:
  explicit ArmyDetailsWin(Army army) : RanksWindow({.layout = "armies/details"}), army_(army) {}

 private:
  void fill() override {
    std::vector<std::string> note{getOwnerName(army_), getArmyType(army_)};
    addOnce(note, getArmyDoing(army_));  // a camp does what it is
    texts({{"title", army_->Name}, {"note", join(note, " · ")}, {"story", army_->Intro}});
    putRanks(army_);
    putKeyFigures(piece<Holder>("figures"), figuresOf(army_));
    putFacts(piece<EasingAction>("facts"), factsOf(army_));
    button("show_place", [army = army_] { showOnMap(army); });
    button("edit", [this] { openArmyExchange(army_, whileOpen([this] { refill(); })); });
    const auto mark = [this] {
      setGetPosition(army_, !isGetPosition(army_));
      refill();
    };
    button("get_position", mark, bool(playedGame(army_.story())));
    text("get_position", isGetPosition(army_) ? coloured("已标", theme::friendly) : "标记");
    button("help", [] { openHelp(helpPage); });
    button("confirm", [this] { close(); });
  }

  Army army_;
};

}  // namespace

void openArmyDetails(Army army) {
  if (army) open<ArmyDetailsWin>(global().winContainer, army);
}
