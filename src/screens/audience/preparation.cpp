// Who goes with the ruler to the emperor.
#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/officer/health.hpp"
#include "realm/world/officer/names.hpp"
#include "realm/world/officer/officials.hpp"
#include "screens/audience/audience.hpp"
#include "screens/audience/court.hpp"
#include "store/story.hpp"
#include "toolkit/dialogs/description.hpp"
#include "toolkit/dialogs/officer_picker.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/halls/parley.hpp"

using namespace stage;

namespace {

constexpr int helpOnAudience = 150;

class InfluenceMeeting2KingReadyWin : public ParleyWindow {
 public:
  InfluenceMeeting2KingReadyWin(City city, PlayedGame game)
      : ParleyWindow("audience/ready", true),
        city_(city),
        game_(game),
        offered_(fittestFirst(filtered(getSubjects(city), [](Hero hero) { return !hero->isAction && !isDying(hero); }),
                              [](Hero hero) { return hero.Intelligence() + hero.Knowledge(); })),
        chosen_(offered_) {
    chosen_.resize(std::min<std::size_t>(chosen_.size(), mostAttendants));
  }

 private:
  void peopleHall() override {
    constexpr double first = 640, step = 190, floor = 740, height = 230;
    stageThroneHall(hall(), getKing(city_.influence()));
    double x = first;
    for (Hero hero : chosen_) {
      hall().add(hero, {x, floor, height, x > HallScene::paintedWidth / 2}).label(hero.FullName());
      x += step;
    }
  }

  void fillHall() override {
    const Influence faction = city_.influence();
    const Hero king = getKing(faction);
    seat(left, faction.Leader());
    seat(right, king == faction.Leader() ? Hero() : king);
    if (king == faction.Leader()) {
      texts({{"top.title", "临朝听政"}, {"foot.confirm", "临朝"}});
      useEmperorsPlace();
    }
    text("top.standing", "实力与权威之和 " + numberText(getCourtStanding(faction)));
    text("foot.content",
         chosen_.empty() ? "无人随行：可以接见使者与诸侯，却没有人能奏请诏令。<br>上朝之后，君主本旬不再理事。"
                         : fmt::format("{}随行。<br>每人可奏请一道诏令，至多可带{}人。<br>上朝之后，君主本旬不再理事。",
                                       namesText(chosen_), mostAttendants));
    button(
        "foot.choose", [this] { choose(); }, !offered_.empty());
    button("foot.help", [] { openHelp(helpOnAudience); });
    button("foot.confirm", [this] { enter(); });
    button("top.close", [this] { close(); });
  }

  // Nobody sits at the right: the buttons move to the edge.
  void useEmperorsPlace() {
    constexpr double edge = 1992, gap = 16;
    auto &confirm = piece<Button>("foot.confirm"), &choose = piece<Button>("foot.choose");
    confirm.x = edge - confirm.w;
    choose.x = confirm.x - gap - choose.w;
  }

  void choose() {
    pickOfficers(
        {.heroes = offered_, .chosen = chosen_, .several = true, .order = OfficerChoice::asGiven, .title = "随行官员"},
        whileOpen([this](const std::vector<Hero>& picked) {
          if (std::ssize(picked) > mostAttendants) return alert(fmt::format("至多可带{}人随行。", mostAttendants));
          chosen_ = picked;
          peopleHall();
          refill();
        }));
  }

  void enter() { answer(openInfluenceMeeting2King, beginAudience(city_, chosen_), game_); }

  City city_;
  const PlayedGame game_;
  std::vector<Hero> offered_, chosen_;
};

}  // namespace

void openInfluenceMeeting2KingReady(City city, PlayedGame game) {
  open<InfluenceMeeting2KingReadyWin>(global().winContainer, city, game);
}
