// The observatories, what they have measured, and what a revised calendar would bring.
#include "base/number_text.hpp"
#include "realm/throne/rites/almanac.hpp"
#include "realm/world/city/attached.hpp"
#include "screens/council/rites.hpp"
#include "stage/put.hpp"
#include "stage/window.hpp"
#include "toolkit/dialogs/description.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"

using namespace stage;

namespace {

constexpr int helpPage = 74;

class CalendarSystemWin : public Window {
 public:
  explicit CalendarSystemWin(Influence faction)
      : Window({.layout = "council/calendarsystem", .veil = .8}), faction_(faction), survey_(surveySky(faction)) {}

 private:
  void fill() override {
    const bool isRevised = isCalendarRevised(faction_);
    texts({{"value1", fixedText(survey_.northSouth, 1)},
           {"value2", fixedText(survey_.eastWest, 1)},
           {"value3", fixedText(survey_.density, 4)},
           {"value4", fixedText(survey_.baseline, 1)},
           {"value5", std::to_string(survey_.observatories.size())},
           {"value6", numberText(survey_.technologies)},
           {"value7", fixedText(survey_.officials, 1)},
           {"value8", fixedText(survey_.bonus, 4)},
           {"state", isRevised ? "本年已修订，粮产增加" : "修订之后，本年粮产增加"},
           {"bonus", percent(isRevised ? static_cast<double>(faction_->extra.calendar_effect) : survey_.bonus)}});
    putObservatories();
    button(
        "confirm", [this] { ask(); }, !isRevised);
    button("help", [] { openHelp(helpPage); });
  }

  static std::string percent(double share) { return fixedText(share * 100, 2) + "%"; }

  void putObservatories() {
    constexpr std::size_t perRow = 6;
    constexpr double pictureWidth = 170, pictureHeight = 184;
    List& list = piece<List>("content");
    const std::vector<City>& all = survey_.observatories;
    const double width = list.w / perRow;
    list.refill(static_cast<int>((all.size() + perRow - 1) / perRow), [&all, width](Node& row, int line) {
      const std::size_t first = static_cast<std::size_t>(line) * perRow;
      for (std::size_t i = first; i < std::min(all.size(), first + perRow); ++i) {
        const double left = static_cast<double>(i - first) * width;
        Put(row).picture({left + (width - pictureWidth) / 2, 0, pictureWidth, pictureHeight},
                         "layouts/attached/" + all[i]->LookID->text());
        Put(row).text({left, pictureHeight, width, 44}, getFullName(all[i]), {.align = 'c'});
      }
    });
  }

  void ask() {
    confirm("即将执行本年度历法修订，执行后粮食产量将会提升" + percent(survey_.bonus) + "，是否执行？",
            whileOpen([this] {
              reviseCalendar(faction_);
              alert("臣，马上去实施。");
              close();
            }));
  }

  Influence faction_;
  SkySurvey survey_;
};

}  // namespace

void openCalendarSystem(PlayedGame game) { open<CalendarSystemWin>(global().winContainer, game.player()); }
