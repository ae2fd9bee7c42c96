#include "screens/commands/selection_result.hpp"

#include <fmt/format.h>

#include <cmath>

#include "base/text.hpp"
#include "realm/affairs/errands/errands.hpp"
#include "realm/world/officer/age.hpp"
#include "realm/world/officer/character.hpp"
#include "realm/world/officer/codes.hpp"
#include "realm/world/officer/portrait.hpp"
#include "realm/world/officer/skills.hpp"
#include "stage/theme.hpp"
#include "stage/window.hpp"
#include "toolkit/dialogs/description.hpp"
#include "toolkit/dialogs/officer_picker.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/tables/officer_columns.hpp"
#include "toolkit/tables/table_view.hpp"

using namespace stage;

namespace {

constexpr double air = 16;

void putAttributeLines(const Put& on, const Box& box, Hero hero) {
  constexpr double promising = 70, best = 100;
  const double height = box.h / allAttributes.size();
  for (Attribute attribute : allAttributes) {
    const double value = getAttribute(hero, attribute);
    const Box line{box.x, box.y + indexOf(attribute) * height, box.w, height - 6};
    on.text(line, getAttributeName(attribute), {.font = "note"});
    on.text(line, figureText(value), {.font = "value", .colour = value >= promising ? theme::own : 0});
    on.gauge({line.x, line.y + line.h, line.w, 3}, std::min(1., value / best));
  }
}

// A tall card has the portrait above the figures, a low one beside them.
void putCandidate(const Put& on, double width, double height, Hero hero) {
  constexpr double nameHeight = 52, traitsHeight = 40, figuresHeight = 168;
  const double inner = width - 2 * air;
  const bool isTall = height > width + figuresHeight;
  const double rest = height - air - nameHeight - traitsHeight - air / 2;
  const Box portrait{air, air, isTall ? inner : std::min(inner * .46, rest * .9), isTall ? rest - figuresHeight : rest};
  on.skin(portrait, "sitter");
  on.picture(portrait, getHeroIcon(hero, !isTall)).fit = Fit::cover;
  on.skin(portrait, "frame");
  const Box name{air, air + portrait.h, inner, nameHeight};
  on.text(name, hero.FullName(), {.font = "name", .size = 36});
  on.text(name, fmt::format("{} · {}岁", hero->Sex, getHeroAge(hero)), {.font = "note", .align = 'r'});
  const double beside = air + portrait.w + air;
  putAttributeLines(
      on, isTall ? Box{air, name.y + name.h, inner, figuresHeight} : Box{beside, air, width - air - beside, portrait.h},
      hero);
  on.text({air, height - traitsHeight - air / 2, inner, traitsHeight},
          join({getQuality(hero), getAmbition(hero), getPersonality(hero)}, " · "), {.font = "note"});
}

std::string lessonsText(const HeroEnrolment& order) {
  std::vector<std::string> lessons;
  for (Attribute attribute : allAttributes)
    if (const double points = std::ceil(order.lessonIn(attribute)); points > 0)
      lessons.push_back(fmt::format("{}+{}", getAttributeName(attribute), points));
  return join(lessons, " ");
}

class SetHeroSelectionResultWin : public Window {
 public:
  SetHeroSelectionResultWin(Candidates candidates, Hero promoter, City city, PlayedGame game)
      : Window({.layout = "commands/setheroselectionresult", .veil = .8, .closesAtVeil = false, .closesAtBack = false}),
        candidates_(std::move(candidates)),
        order_{.city = city, .promoter = promoter},
        game_(game) {}

 private:
  void opened() override { piece<Button>("close").key.clear(); }  // a hasty Escape would send them all away

  void fill() override {
    text("count", fmt::format("已选 {} / {}", picked_.size(), getSelectionLimit(order_.city.influence())));
    putCandidates();
    fillTeacher();
    button("select_hero", [this] { chooseTeacher(); });
    button("help", [] { openHelp(helpOnSelection); });
    button("cancel", [this] { close(); });
    offer(
        "confirm", [this] { doAction(); }, whyRefused(enrolment()));
  }

  void putCandidates() {
    constexpr std::size_t mostInOneRow = 5;
    auto& cards = piece<Holder>("content");
    cards.removeAll();
    const std::size_t rows = candidates_.size() > mostInOneRow ? 2 : 1;
    const std::size_t columns = (candidates_.size() + rows - 1) / rows;
    const double width = (cards.w + air) / double(columns) - air;
    const double height = (cards.h + air) / double(rows) - air;
    for (std::size_t i = 0; i < candidates_.size(); ++i) {
      const Put card(cards.add(std::make_shared<Node>(), double(i % columns) * (width + air),
                               double(i / columns) * (height + air)));
      const bool isPicked = ::contains(picked_, i);
      card.skin({0, 0, width, height}, isPicked ? "item.on" : "item");
      Button& face = card.button({0, 0, width, height}, "figure", "", [this, i] { setChosen(i); });
      face.rename("candidate" + std::to_string(i + 1));
      putCandidate(Put(face), width, height, Hero(&candidates_[i]));
      if (isPicked) Put(face).icon(width - 52, height - 48, 34, "yes", theme::gold);
    }
  }

  void setChosen(std::size_t candidate) {
    if (!removeFirst(picked_, candidate)) picked_.push_back(candidate);
    refill();
  }

  void fillTeacher() {
    const Hero teacher = order_.teacher;
    const auto level = [teacher](Id skill) { return teacher ? getSkillLevel(teacher, skill) : "—"; };
    auto& face = piece<Holder>("hero");
    face.removeAll();
    putCell(Put(face), {0, 0, face.w, face.h},
            teacher ? heroCell(teacher) : TableCell{.text = "尚未指定", .colour = theme::off},
            {.font = "name", .size = 34});
    texts({{"skill1", level(heroSkill::benevolence)},
           {"skill2", level(heroSkill::winHearts)},
           {"skill3", level(heroSkill::eloquence)},
           {"lessons", lessonsText(order_)}});
  }

  void chooseTeacher() {
    const auto lessons = [city = order_.city](Hero hero) { return lessonsText({.city = city, .teacher = hero}); };
    OfficerChoice choice{
        .heroes = order_.teachers(), .order = OfficerChoice::asGiven, .title = "选择老师", .note = lessons};
    if (order_.teacher) choice.chosen = {order_.teacher};
    pickOfficers(choice, whileOpen([this](const std::vector<Hero>& chosen) {
                   order_.teacher = chosen.empty() ? Hero() : chosen.front();
                   refill();
                 }));
  }

  HeroEnrolment enrolment() const {
    HeroEnrolment order = order_;
    for (const std::size_t candidate : picked_) order.picked.push_back(candidates_[candidate]);
    return order;
  }

  void doAction() {
    HeroEnrolment order = enrolment();
    const Outcome outcome = game_.carryOut(order);
    if (!outcome.done) return alert(outcome.text);
    const auto encounter = [order] {
      activeEventAction(Errand::encounter, order.drawFortunate(), errandScene::recommendation, false);
    };
    addInformationWin({.content = outcome.text, .hero = order.enrolled.front(), .action = encounter});
    close();
  }

  Candidates candidates_;
  std::vector<std::size_t> picked_;  // in the order of picking
  HeroEnrolment order_;
  const PlayedGame game_;
};

}  // namespace

void openHeroSelectionResult(Candidates candidates, Hero promoter, City city, PlayedGame game) {
  open<SetHeroSelectionResultWin>(global().winContainer, std::move(candidates), promoter, city, game);
}
