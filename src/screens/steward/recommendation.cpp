#include "realm/throne/officer/recommendation.hpp"

#include <fmt/format.h>

#include "realm/throne/orders/order.hpp"
#include "realm/world/faction/scores.hpp"
#include "realm/world/officer/age.hpp"
#include "realm/world/officer/attributes.hpp"
#include "realm/world/officer/comments.hpp"
#include "realm/world/officer/portrait.hpp"
#include "realm/world/officer/whereabouts.hpp"
#include "screens/steward/steward.hpp"
#include "stage/put.hpp"
#include "stage/theme.hpp"
#include "stage/window.hpp"
#include "store/story.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/tables/key_figures.hpp"
#include "toolkit/tables/table_view.hpp"

using namespace stage;

namespace {

class SelectHero2InfluenceWin : public Window {
 public:
  SelectHero2InfluenceWin(City city, PlayedGame game)
      : Window({.layout = "steward/recommendation", .veil = .8, .closesAtVeil = false, .closesAtBack = false}),
        decision_{.city = city},
        game_(game) {}

 private:
  void fill() override {
    const Influence faction = decision_.city.influence();
    const int count = isHeld_ ? int(decision_.nominees.size()) : countNominees(faction), limit = getNomineeLimit(count);
    show("before", !isHeld_);
    show("after", isHeld_);
    show("action", !isHeld_);
    show("confirm", isHeld_);
    text("city", decision_.city.Name());
    putKeyFigures(piece<Holder>("before.figures"), {{"people", "治下人口", getPeopleCount(faction)},
                                                    {"officer", "可举孝廉", double(count), "人"},
                                                    {"office", "至多录用", double(limit), "人"}});
    text("after.hero_count", decision_.taken() > limit
                                 ? fmt::format("已多选{}人", decision_.taken() - limit)
                                 : fmt::format("孝廉{}人，还可录用{}人", count, limit - decision_.taken()));
    piece<List>("after.content").refill(int(decision_.nominees.size()), [this](Node& row, int i) {
      putNominee(Put(row), i);
    });
    button("action", [this] { confirm("即将举行新一轮察举孝廉，是否执行？", whileOpen([this] { doAction(); })); });
    button(
        "confirm", [this] { decide(); }, decision_.taken() <= limit);
    button("cancel", [this] { leave(); });
    button("close", [this] { leave(); });
  }

  void putNominee(const Put& on, int number) {
    constexpr double width = 1715, height = 100, promising = 70;
    constexpr struct {
      Nominee::Choice choice;
      const char *name, *caption;
    } choices[] = {{Nominee::inCapital, "capital", "进京"},
                   {Nominee::atHome, "home", "留任"},
                   {Nominee::dismissed, "dismiss", "不录"}};
    Nominee& nominee = decision_.nominees[number];
    const Hero hero(&nominee.row);
    on.skin({0, 0, width, height}, "row");
    putCell(on, {12, 4, 290, height - 8}, {.text = hero.FullName(), .picture = getHeroIcon(hero, true), .isFace = true},
            {.font = "name", .colour = nominee.choice == Nominee::dismissed ? 0 : theme::gold, .size = 36});
    on.text({310, 0, 200, height}, fmt::format("{} · {}岁", getCity2Place(hero).Name(), getHeroAge(hero)),
            {.font = "label"});
    on.text({520, 0, 300, height}, getCommentInProse(hero), {.font = "label", .colour = theme::pale});
    for (Attribute attribute : allAttributes) {
      const double value = getAttribute(hero, attribute), x = 830 + 116 * indexOf(attribute);
      on.text({x, 18, 92, 50}, figureText(value), {.font = "value", .colour = value >= promising ? theme::own : 0});
      on.gauge({x, 72, 92, 3}, std::min(1., value / 100));
    }
    double x = 1339;
    for (const auto& option : choices) {
      Button& area = on.button({x, 22, 120, 56}, "choice", option.caption, [this, number, choice = option.choice] {
        decision_.nominees[number].choice = choice;
        refill();
      });
      area.rename(option.name + std::to_string(number + 1));
      area.choose(nominee.choice == option.choice);
      x += 120;
    }
  }

  void doAction() {
    TalentRecommendation round{.city = decision_.city};
    if (const Outcome outcome = game_.carryOut(round); !outcome.done) return alert(outcome.text);
    decision_.nominees = std::move(round.found);
    isHeld_ = true;
    refill();
  }

  // Nobody is taken at first, so a hasty key would send them all home.
  void decide() {
    if (decision_.taken() > 0 || decision_.nominees.empty()) return doSelectionAction();
    confirm(fmt::format("所举{}人，尚无一人录用。若就此定夺，则全数散归乡里，或有人怀恨在心，是否执行？",
                        decision_.nominees.size()),
            whileOpen([this] { doSelectionAction(); }));
  }

  void doSelectionAction() {
    const Outcome outcome = game_.carryOut(decision_);
    alert(outcome.text);
    if (outcome.done) close();
  }

  void leave() {
    if (!isHeld_) return close();
    confirm("本年度已进行选拔，如果关闭窗口会直接取消本轮选拔，是否执行？", whileOpen([this] { close(); }));
  }

  NomineeDecision decision_;
  const PlayedGame game_;
  bool isHeld_ = false;
};

}  // namespace

void openSelectHero2Influence(City city, PlayedGame game) {
  open<SelectHero2InfluenceWin>(global().winContainer, city, game);
}
