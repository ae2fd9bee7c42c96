#include "realm/world/city/academy.hpp"

#include "base/number_text.hpp"
#include "realm/affairs/governing/courses.hpp"
#include "realm/affairs/governing/graduation.hpp"
#include "realm/throne/places/academy_orders.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/city/region.hpp"
#include "realm/world/city/residents.hpp"
#include "realm/world/goods/speciality.hpp"
#include "screens/lists/goods.hpp"
#include "screens/lists/officers.hpp"
#include "screens/places/place_parts.hpp"
#include "screens/places/places.hpp"
#include "stage/put.hpp"
#include "stage/rich.hpp"
#include "stage/theme.hpp"
#include "stage/window.hpp"
#include "store/story.hpp"
#include "toolkit/dialogs/description.hpp"
#include "toolkit/dialogs/officer_picker.hpp"
#include "toolkit/dialogs/tip.hpp"
#include "toolkit/global/changes.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/texts.hpp"

using namespace stage;

namespace {

constexpr int helpOnAcademies = 66;

// By AcademyPost.
constexpr std::pair<const char*, const char*> chairs[academyPostCount] = {
    {"leader", "主官"}, {"doctor", "博士"}, {"master", "祭酒"}, {"supervise", "监丞"}, {"officer", "学官"}};

void pickStaff(City academy, AcademyPost post, const std::string& title) {
  OfficerChoice choice{.heroes = getCityHero2Offical(academy), .title = "选择" + title, .place = academy};
  if (const Hero holder = getAcademyStaff(academy, post)) choice.chosen = {holder};
  pickOfficers(choice, [academy, post](const std::vector<Hero>& chosen) {
    setAcademyStaff(academy, post, chosen.empty() ? Hero() : chosen.front());
  });
}

void openVitalizeEducation(City academy, PlayedGame game) {
  OrderForm form("兴学", "images/event/scholars", "每季派人到各城讲学。城中每座建筑，都使与它相应的文明有所增长。");
  auto& order = form.fills(EducationPromotion{academy});
  order.pupils =
      filtered(order.cities(), [&](City city) { return contains(academy->extra.vitalize_education, city->ID); });
  const auto fee = [](City city) { return "每季 " + doNumber(getEducationFee(city), "两"); };
  OrderField& cities = form.choice("城池", order.pupils, choicesOf(order.cities(), fee));
  if (!order.pupils.empty()) cities.optional();  // none ends it
  openCommand(form, game);
}

std::string readinessOf(City academy) {
  if (academy->extra.learning_type == 0) return coloured("请先选定教育方向", theme::warning);
  if (!isDone2Learning(academy)) return coloured("文具未齐，逐旬从存货支取", theme::warning);
  return academy.Leader() ? coloured("齐备，每季首旬出师", theme::friendly)
                          : coloured("文具齐备，尚缺主官", theme::warning);
}

class CityAffairL26Win : public Window {
 public:
  CityAffairL26Win(City academy, PlayedGame game)
      : Window({.layout = "places/academy", .veil = .8}), academy_(academy), game_(game) {}

 private:
  void opened() override {
    whenChanged(*this, [this] { refill(); });
    for (const auto& [course, words] : readTexts("COURSE."))
      addTip(piece("type" + course), [words = words] { return Tip{words.Title, words.Content}; });
  }

  void fill() override {
    texts({{"title", academy_.Name()},
           {"area", getFullAreaName(academy_) + " · " + getCityLook(academy_)},
           {"done", readinessOf(academy_)},
           {"working_status", isWorking(academy_) ? "开工" : coloured("停工", theme::warning)},
           {"get_position", placeCommand::mark(academy_).caption}});
    fillCourses();
    fillProspect();
    fillNeeds();
    for (int post = 0; post < academyPostCount; ++post) {
      const auto [name, title] = chairs[post];
      putPostHolder(piece<Holder>(name), getAcademyStaff(academy_, AcademyPost(post)), title,
                    [academy = academy_, post] { pickStaff(academy, AcademyPost(post), chairs[post].second); });
    }
    using namespace placeCommand;
    for (const CityCommand& command : {officers(), funding(), working(), mark(academy_)})
      button(command.name, [this, give = command.open] { give(academy_, game_); });
    button("city_hero", [this] { openCityHero(academy_); });
    // First it needs a head and a course of its own.
    const bool isTeaching = academy_.Leader() && academy_->extra.learning_type > 0;
    Button& promote = button("promote", [this] { openVitalizeEducation(academy_, game_); });
    promote.style = isTeaching ? "main" : "button";
    promote.key = isTeaching ? "Return" : "";
    button("help", [] { openHelp(helpOnAcademies); });
  }

  void fillCourses() {
    for (int course = 1; course <= courseCount; ++course)
      button(fmt::format("type{}", course), [academy = academy_, course] {
        confirm("主公，如需转变学宫的教育方向，有可能损失之前投入的资源，是否继续？",
                [=] { chooseCourse(academy, course); });
      }).choose(academy_->extra.learning_type == course);
  }

  void fillProspect() {
    const GraduateProspect prospect = getProspect2Learning(academy_);
    texts({{"count", numberText(getHeroCount2Learning(academy_))},
           {"control", numberText(prospect.attributes[0])},
           {"power", numberText(prospect.attributes[1])},
           {"intelligence", numberText(prospect.attributes[2])},
           {"knowledge", numberText(prospect.attributes[3])},
           {"skill_count1", numberText(prospect.battleSkills)},
           {"skill_count2", numberText(prospect.intelligenceSkills)},
           {"skill_count3", numberText(prospect.manageSkills)},
           {"friendly", numberText(prospect.friendly)}});
  }

  void fillNeeds() {
    constexpr double rowHeight = 86, icon = 72, gap = 24;
    auto& holder = piece<Holder>("needs");
    holder.removeAll();
    const Put on(holder);
    const double width = (holder.w - gap) / 2;
    int place = 0;
    for (const auto& [need, goods] : DATA_LEARNING()) {
      const double x = place % 2 * (width + gap), y = place / 2 * rowHeight;
      const double lack = getLackSpecialityCount2City(academy_, need);
      on.rect({x, y, width, rowHeight - 6}, theme::gaugeGround, .05);
      const Put row(on.button({x, y, width, rowHeight - 6}, "figure", "",
                              [academy = academy_, good = goods.front()] { openSpecialityDetails(academy, good); }));
      row.picture({6, 4, icon, icon}, getSpeciality(academy_.story(), goods.front())->IconPath);
      row.text({92, 2, 200, 42}, need.text());
      row.text({92, 42, 240, 34}, "各学宫共缺 " + doNumber(getLackSpecialityCount2Influence(academy_, need)),
               {.font = "note"});
      if (lack > 0)
        row.text({width - 170, 0, 154, rowHeight - 6}, "缺 " + doNumber(lack), {"value", 'r', theme::warning});
      else if (academy_->extra.learning_type > 0) row.icon(width - 54, 22, 36, "yes", theme::friendly);
      ++place;
    }
  }

  City academy_;
  const PlayedGame game_;
};

}  // namespace

void openAcademy(City place, PlayedGame game) {
  fillLearningPosts(place);
  open<CityAffairL26Win>(global().winContainer, place, game);
}
