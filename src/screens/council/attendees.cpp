// Who attends the council, with the skills from which memorials spring.
#include "base/text.hpp"
#include "realm/world/officer/offices.hpp"
#include "realm/world/officer/skills.hpp"
#include "screens/council/officer_cards.hpp"
#include "screens/council/rites.hpp"
#include "stage/theme.hpp"
#include "stage/window.hpp"
#include "toolkit/global/global.hpp"

using namespace stage;

namespace {

constexpr std::array shownSkills{heroSkill::divination, heroSkill::exploration, heroSkill::craftsmanship,
                                 heroSkill::farming,    heroSkill::trade,       heroSkill::eloquence,
                                 heroSkill::winHearts};

void describe(const Put& card, Box below, Hero hero) {
  constexpr double nameHeight = 46, line = 38;
  constexpr std::size_t perLine = 4;
  card.text({below.x, below.y, below.w, nameHeight}, FullName2Offical(hero), {.align = 'c'});
  std::vector<std::string> skills;
  for (Id skill : shownSkills)
    if (const int level = toInt(isHaveSkill(hero, skill)); level > 0)
      skills.push_back(getSkillName(hero.story(), skill) + std::to_string(level));
  if (skills.empty()) card.text({below.x, below.y + nameHeight, below.w, line}, "无可奏议", {"note", 'c'});
  for (std::size_t first = 0; first < skills.size(); first += perLine) {
    const std::vector some(skills.begin() + first, skills.begin() + std::min(skills.size(), first + perLine));
    card.text({below.x, below.y + nameHeight + double(first / perLine) * line, below.w, line}, join(some, "　"),
              {"note", 'c', theme::gold});
  }
  if (hero->isAction == 0) return;
  const Box seal{below.x + below.w - 50, below.x, 50, 50};
  card.skin(seal, "seal");
  card.text(seal, "毕", {.font = "brush.seal"});
}

class ShowHero2InfluenceMeetingWin : public Window {
 public:
  explicit ShowHero2InfluenceMeetingWin(std::vector<Hero> attendees)
      : Window({.layout = "council/attendees", .veil = .8}), attendees_(std::move(attendees)) {}

 private:
  void fill() override {
    constexpr std::size_t perRow = 5;
    show("empty", attendees_.empty());
    putOfficerCards(piece<List>("content"), attendees_, perRow, [this](const Put& card, Box below, std::size_t number) {
      describe(card, below, attendees_[number]);
    });
  }

  std::vector<Hero> attendees_;
};

}  // namespace

void openAttendees(std::vector<Hero> attendees) {
  open<ShowHero2InfluenceMeetingWin>(global().winContainer, std::move(attendees));
}
