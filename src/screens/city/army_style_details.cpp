#include "screens/city/city_tables.hpp"
#include "stage/window.hpp"
#include "store/story.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/texts.hpp"
#include "toolkit/tables/table_view.hpp"

using namespace stage;

namespace {

constexpr std::pair<const char*, double ArmyStyleRow::*> strengths[] = {
    {"attack", &ArmyStyleRow::Attack},   {"siege", &ArmyStyleRow::CityAttack}, {"navy", &ArmyStyleRow::NavyAttack},
    {"defense", &ArmyStyleRow::Defense}, {"blood", &ArmyStyleRow::Blood},      {"range", &ArmyStyleRow::AttackRange},
    {"speed", &ArmyStyleRow::Speed},     {"price", &ArmyStyleRow::Price},      {"food", &ArmyStyleRow::Food},
    {"hurt", &ArmyStyleRow::Hurt}};

class ArmyStyleDetailsWin : public Window {
 public:
  ArmyStyleDetailsWin(const StoryInfo& story, const ArmyStyleRow& style)
      : Window({.layout = "city/armystyle", .place = small}),
        reference_(story.reference),
        style_(style),
        story_(readTexts("army_style.")[style.ID.text()].Content) {}

 private:
  void fill() override {
    text("title", style_.Style);
    text("story", story_);
    picture("icon", style_.IconPath);
    for (const auto& [name, figure] : strengths) {
      double most = 0;
      for (const ArmyStyleRow& other : reference_.army_style) most = std::max(most, other.*figure);
      text(name, figureText(style_.*figure));
      share(std::string(name) + "_line", most > 0 ? style_.*figure / most : 0);
    }
    fillArms();
    button("confirm", [this] { close(); });
  }

  void fillArms() {
    constexpr double men = 100, cell = 250;
    Holder& arms = piece<Holder>("arms");
    arms.removeAll();
    show("unarmed", style_.Resource.empty());
    Box box{0, 0, std::min(cell, arms.w / std::max(1., double(style_.Resource.size()))), arms.h};
    for (const auto& [good, count] : style_.Resource) {
      putCell(
          Put(arms), box,
          {.text = good.text() + " " + figureText(men * count), .picture = reference_.city_speciality[good].IconPath},
          {});
      box.x += box.w;
    }
  }

  const Reference& reference_;
  const ArmyStyleRow& style_;
  const std::string story_;
};

}  // namespace

void openArmyStyleDetails(const StoryInfo& story, Id style) {
  const auto& styles = story.reference.army_style;
  if (styles.has(style)) open<ArmyStyleDetailsWin>(global().winContainer, story, styles[style]);
}
