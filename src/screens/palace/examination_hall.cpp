#include "base/id_list.hpp"
#include "base/number_text.hpp"
#include "base/text.hpp"
#include "realm/throne/city/demolition.hpp"
#include "realm/throne/officer/palace_examination.hpp"
#include "realm/throne/orders/order.hpp"
#include "realm/world/faction/resources.hpp"
#include "realm/world/goods/speciality.hpp"
#include "realm/world/officer/attributes.hpp"
#include "realm/world/officer/identity.hpp"
#include "screens/lists/goods.hpp"
#include "screens/palace/palace.hpp"
#include "stage/put.hpp"
#include "stage/theme.hpp"
#include "stage/window.hpp"
#include "store/story.hpp"
#include "toolkit/dialogs/description.hpp"
#include "toolkit/dialogs/event_popup.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/orders/makers.hpp"
#include "toolkit/tables/officer_columns.hpp"

using namespace stage;

namespace {

constexpr int helpOnExamination = 167, helpOnThemes = 168;

std::string demandsOf(const PalaceTheme& theme) {
  std::vector<std::string> abilities{"四项总和320"}, learning;
  for (Attribute attribute : allAttributes)
    abilities.push_back(heroColumn::attribute(attribute).head.label + numberText(theme.attributes[indexOf(attribute)]));
  for (const auto& [name, count] : {std::pair{"战斗技能", theme.battleSkills},
                                    {"谋略技能", theme.stratagems},
                                    {"内政技能", theme.governingSkills},
                                    {"阵法", theme.formations}})
    if (count >= 0) learning.push_back(fmt::format("{}{}种", name, count + 1));
  return fmt::format("须超过：{}。\n须通晓：{}。按{}定名次。", join(abilities, "、"), join(learning, "、"),
                     heroColumn::attribute(theme.rankedBy).head.label);
}

class CityAffairL501Win : public Window {
 public:
  CityAffairL501Win(City hall, PlayedGame game)
      : Window({.layout = "palace/examinationhall", .veil = .8}), order_{hall}, game_(game) {}

 private:
  void fill() override {
    const std::vector<Hero> all = order_.participants();
    for (std::size_t group = 0; group < palaceDegrees.size(); ++group) {
      text(fmt::format("count{}", group + 1), std::to_string(std::ranges::count(all, palaceDegrees[group], originOf)));
      text(fmt::format("title{}", group + 1), std::string(palaceThemes[group].name));
    }
    text("total", std::to_string(all.size()));
    text("demands", demandsOf(palaceThemes[order_.theme]) + fmt::format("\n眼下合格者{}人。", order_.ranking().size()));
    tabs("title", int(palaceThemes.size()), order_.theme + 1, [this](int title) {
      order_.theme = title - 1;
      refill();
    });
    fillConditions();
    button("help1", [] { openHelp(helpOnExamination); });
    button("help2", [] { openHelp(helpOnThemes); });
    button("delete_building", [this] { demolish(); });
    offer(
        "confirm", [this] { hold(); }, whyRefused(order_));
  }

  void fillConditions() {
    constexpr double rowHeight = 77, cellWidth = 216, left = 56;
    auto& holder = piece<Holder>("conditions");
    holder.removeAll();
    const Put on(holder);
    const Influence faction = order_.city.influence();
    const Price price = order_.price();
    const Stock held = getInfluenceResource(faction);
    text("makers", describeMakersOfLacking(faction, price.goods));
    const auto lamp = [&](double top, bool isCovered) {
      on.icon(0, top + 20, 36, isCovered ? "yes" : "warning", isCovered ? theme::friendly : theme::warning);
    };
    lamp(0, faction->Money >= price.money);
    on.text({left, 0, holder.w - left, rowHeight}, "经费 " + doNumber(price.money, "两"));
    double top = 0;
    for (const char* group : palaceExaminationGoods) {
      top += rowHeight;
      bool isCovered = true;
      double x = left;
      for (Id good : splitIds(group)) {
        const bool isShort = held.count(good) < price.goods.count(good);
        isCovered = isCovered && !isShort;
        const Put cell(on.button({x, top, cellWidth - 8, rowHeight}, "figure", "",
                                 [faction, good] { openSpecialityDetails(faction, good); }));
        cell.picture({0, 6, 64, 64}, getSpeciality(faction.story(), good)->IconPath);
        cell.text({72, 4, cellWidth - 80, 36}, good.text(), {.font = "small", .align = 'l'});
        cell.text({72, 38, cellWidth - 80, 34},
                  figureText(held.count(good)) + " / " + figureText(price.goods.count(good)),
                  {.font = "note", .colour = isShort ? theme::warning : 0});
        x += cellWidth;
      }
      lamp(top, isCovered);
    }
  }

  void hold() {
    const Outcome outcome = game_.carryOut(order_);
    if (order_.placed.empty()) alert(outcome.text);
    else openEvent({.title = "三甲及第", .content = outcome.text, .mode = 202});
    if (outcome.done) close();
  }

  void demolish() {
    const BuildingDemolition demolition{order_.city};
    confirm(demolition.question(), whileOpen([this, demolition] {
              const Outcome outcome = game_.carryOut(demolition);
              if (outcome.done) close();
              if (!outcome.text.empty()) alert(outcome.text);
            }));
  }

  PalaceExamination order_;
  const PlayedGame game_;
};

}  // namespace

void openExaminationHall(City place, PlayedGame game) { open<CityAffairL501Win>(global().winContainer, place, game); }
