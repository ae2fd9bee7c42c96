#include "screens/facilities/range_strips.hpp"

#include "base/number_text.hpp"
#include "realm/throne/places/headquarters.hpp"
#include "realm/world/army/troops.hpp"
#include "stage/put.hpp"
#include "stage/stage.hpp"
#include "stage/theme.hpp"
#include "toolkit/orders/asking.hpp"
#include "toolkit/tables/officer_columns.hpp"
#include "toolkit/tables/table_view.hpp"

using namespace stage;

namespace {

constexpr double cardWidth = 272, gap = 10, labelWidth = 56, inset = 14, line = 40;

class Strip : public Holder {
 public:
  Strip(double w, double h) : Holder(w, h) {
    make<Shape>(Shape::box, w, h, theme::gaugeGround, .03);
    cards_ = &make<Node>();
    cards_->mask = Box{0, 0, w, h};
    on(On::press, [this](Event& e) { grip_ = Grip{across(e), cards_->x}; });
    on(On::wheel, [this](Event& e) { moveTo(cards_->x + e.wheel * cardWidth / 6); });
    on(On::added, [this](Event&) {
      overhear(*stage(), On::release, [this](Event&) {
        grip_.reset();
        cards_->mouseEnabled = true;
      });
      overhear(*stage(), On::move, [this](Event& e) {
        if (!grip_) return;
        const double pulled = across(e) - grip_->pointer;
        moveTo(grip_->cards + pulled);
        // A button moves with the pointer, and would take the end of the drag for a click.
        if (std::abs(pulled) >= Event::tapTravel) cards_->mouseEnabled = false;
      });
    });
  }

  template <class Record, class Fill> void show(const std::vector<Record>& records, const char* empty, Fill fill) {
    cards_->removeAll();
    length_ = 0;
    for (Record record : records) {
      const Put card(cards_->add(std::make_shared<Node>(), length_, 0));
      card.skin({0, 0, cardWidth, h}, "inset");
      fill(card, record);
      length_ += cardWidth + gap;
    }
    if (records.empty()) Put(*cards_).text({0, 0, w, h}, empty, {.font = "note", .align = 'c'});
    moveTo(cards_->x);
  }

 private:
  struct Grip {
    double pointer, cards;  // where they were at the press
  };

  double across(const Event& e) const { return fromStage({e.x, e.y}).x; }
  void moveTo(double left) { cards_->x = std::clamp(left, std::min(0., w - length_ + gap), 0.); }

  Node* cards_;
  double length_ = 0;
  std::optional<Grip> grip_;  // while it is held
};

Strip& stripIn(Holder& holder, int number, const char* label) {
  const std::string name = fmt::format("content{}", number + 1);
  if (auto* made = dynamic_cast<Strip*>(holder.find(name))) return *made;
  const double height = (holder.h + gap) / 3 - gap, top = number * (height + gap);
  Put(holder).text({0, top + 18, labelWidth - gap, height - 18}, label, {.font = "section"}).look.wrap = true;
  Strip& strip = holder.add(std::make_shared<Strip>(holder.w - labelWidth, height), labelWidth, top);
  strip.rename(name);
  return strip;
}

Box lineOf(int number, double width = cardWidth - 2 * inset) { return {inset, 6 + number * line, width, line}; }

void putPlaceCard(const Put& on, City place, City headquarters) {
  const bool isWeaker = place->ArmyCount < headquarters->ArmyCount;
  on.text(lineOf(0), place.Name(), {.font = "name", .size = 32});
  putCell(on, lineOf(1), factionCell(place.influence()), {.font = "note"});
  on.text(lineOf(2, 140), "驻军 " + doNumber(place->ArmyCount), {.font = "note"});
  on.text(lineOf(2), isWeaker ? "弱于我" : "强于我", {"note", 'r', isWeaker ? theme::friendly : theme::foe});
}

template <class Mission> void putArmyCard(const Put& on, Mission mission, const char* deed, PlayedGame game) {
  constexpr double buttonWidth = 96;
  const Army army = mission.target;
  const double far = std::ceil(distance(army.point(), mission.city.point()));
  putCell(on, lineOf(0), {.text = army->Name, .flag = factionCell(army.influence()).flag},
          {.font = "name", .size = 30});
  on.text(lineOf(1), numberText(far) + "里 · 士气" + numberText(army->Morale), {.font = "note"});
  on.text(lineOf(2, 140), doNumber(getArmyCount(army), "人"), {.font = "note", .colour = theme::pale});
  Button& send = on.button({cardWidth - buttonWidth - 8, lineOf(2).y, buttonWidth, line}, "choice", deed,
                           [mission, game] { askAndGive(mission, game); });
  send.caption->look.size = 26;
  send.enable(mission.isOffered());
}

}  // namespace

void putRangeStrips(Holder& holder, City headquarters, PlayedGame game) {
  stripIn(holder, 0, "敌城")
      .show(getForeignPlacesInRange(headquarters), "范围内没有别家的城池",
            [&](const Put& on, City place) { putPlaceCard(on, place, headquarters); });
  stripIn(holder, 1, "敌军")
      .show(getForeignArmiesInRange(headquarters), "范围内没有别家的部队", [&](const Put& on, Army army) {
        putArmyCard(on, SabotageMission{headquarters, army}, "破坏", game);
      });
  stripIn(holder, 2, "我军")
      .show(getOwnArmiesInRange(headquarters), "范围内没有我方的部队", [&](const Put& on, Army army) {
        putArmyCard(on, ReliefMission{headquarters, army}, "支援", game);
      });
}
