#include "screens/lists/situation.hpp"

#include <fmt/format.h>

#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "realm/affairs/court/halls.hpp"
#include "realm/world/city/importance.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/common/note_topics.hpp"
#include "realm/world/common/reports.hpp"
#include "realm/world/faction/scores.hpp"
#include "realm/world/ways/nearest.hpp"
#include "screens/factions/faction_summary.hpp"
#include "screens/lists/ledger_lines.hpp"
#include "screens/lists/statistics.hpp"
#include "screens/map/affairs.hpp"
#include "screens/map/map.hpp"
#include "stage/put.hpp"
#include "stage/rich.hpp"
#include "stage/theme.hpp"
#include "stage/utf8.hpp"
#include "stage/window.hpp"
#include "store/cities.hpp"
#include "store/news.hpp"
#include "store/story.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/officers/manners.hpp"
#include "toolkit/realm_map/territory_view.hpp"

using namespace stage;

namespace {

struct Heading {
  const char *name, *sign;
  unsigned colour = theme::own;
};

struct Page {
  Heading heading;
  std::vector<News> TurnNews::*lines;
  const char* empty;
};
constexpr Page pages[] = {
    {{"战报", "duel"}, &TurnNews::arrPlayerInfo, "本旬没有战事"},
    {{"敌情", "foe", theme::foe}, &TurnNews::arrBeAttackedInfo, "四境安宁，没有敌军来犯"},
    {{"异常", "warning", theme::warning}, &TurnNews::arrUnusualCity, "各城安好"},
    {{"奏报", "report"}, &TurnNews::arrMutingInfo, "本旬没有奏报"},
    {{"天下", "realm"}, &TurnNews::arrEnermyInfo, "天下无事"},
};
constexpr int pageCount = std::size(pages);

// By the category of a report.
constexpr std::pair<int, Heading> categories[] = {
    {noteTopic::happenings, {"城中时事", "city"}},
    {noteTopic::cityRank, {"城池升级", "good", theme::friendly}},
    {noteTopic::loans, {"借贷", "money"}},
    {noteTopic::transport, {"运输", "route"}},
    {noteTopic::feats, {"奇谋绝技", "star"}},
    {noteTopic::errands, {"巡查用计", "journey"}},
    {noteTopic::investment, {"建设", "works"}},
    {noteTopic::shipping, {"商旅", "caravan"}},
    {noteTopic::marches, {"行军", "army"}},
    {noteTopic::minting, {"铸币", "coin"}},
    {noteTopic::migration, {"人口流徙", "people", theme::warning}},
    {noteTopic::offspring, {"子弟", "officer"}},
    {noteTopic::officeHelp, {"官员任事", "office"}},
    {noteTopic::foreignTrade, {"外贸", "caravan"}},
    {noteTopic::produce, {"物产", "goods"}},
    {noteTopic::stoppedWorks, {"工程", "works"}},
    {noteTopic::academies, {"学宫", "officer"}},
    {noteTopic::ministers, {"参知", "counsel"}},
    {noteTopic::throne, {"朝廷", "merit"}},
    {noteTopic::damage, {"损毁", "fire", theme::warning}},
    {noteTopic::stateAffairs, {"国事", "alarm", theme::warning}},
    {noteTopic::experience, {"历练", "star"}},
    {noteTopic::prosperity, {"城中财计", "money"}},
    {noteTopic::conquest, {"攻城略地", "city", theme::warning}},
    {noteTopic::bandits, {"剿匪", "duel", theme::muted}},
};

Heading headingOf(const News& line, const Page& page) {
  for (const auto& [category, heading] : categories)
    if (category == line.info_type) return heading;
  return page.heading;
}

// Whom a report names first, in brackets: the minister who signs it, or the official who has helped.
std::string signatureOf(const News& line) {
  const bool isSigned = line.content.starts_with("【") || line.content.starts_with("在【");
  return isSigned ? line.content.substr(0, line.content.find("】")) : "";
}

std::string openingOf(const News& line) { return line.content.substr(0, line.content.find("，")); }

// What one does again and again within ten days: the official who helps in dozens of places, the minister whose command
// reaches as many, the hall that sways them, the army that strikes the same foe each day.
std::string deedOf(const News& line) {
  if (line.html || line.content.starts_with(hallsSway)) return openingOf(line);
  if (line.info_type != noteTopic::officeHelp && line.command == 0) return "";
  return fmt::format("{} {} {}", line.info_type, line.command, signatureOf(line));
}

// One line tells of each deed.
std::vector<News> withDeedsSummedUp(const std::vector<News>& all) {
  struct Deed {
    std::string key;
    std::size_t line;
    int others = 0;
  };
  std::vector<News> lines;
  std::vector<Deed> deeds;
  for (const News& line : all) {
    if (std::string key = deedOf(line); !key.empty()) {
      if (const auto known = std::ranges::find(deeds, key, &Deed::key); known != deeds.end()) {
        ++known->others;
        if (std::optional<double>& sum = lines[known->line].fallen) *sum += line.fallen.value_or(0);
        continue;
      }
      deeds.push_back({std::move(key), lines.size()});
    }
    lines.push_back(line);
  }
  for (const Deed& deed : deeds) {
    News& line = lines[deed.line];
    if (deed.others == 0) continue;
    if (line.fallen)
      line.content = fmt::format("{}{}次，{}", deed.key, deed.others + 1,
                                 *line.fallen > 0 ? "共伤亡" + inRed(doNumber(*line.fallen)) + "人" : "无人伤亡");
    else line.content += fmt::format("另有{}{}", deed.others, line.html ? "次。" : "处亦然。");
  }
  return lines;
}

bool isAboutBandits(const News& line) { return line.info_type == noteTopic::bandits; }

// What changes the map stands first, then who fell or was taken, then the blows. The fight with bandits fills hundreds
// of lines: one stands for them.
std::vector<News> byWeight(const std::vector<News>& all, bool unfolded) {
  std::vector<News> lines = withDeedsSummedUp(all);
  const auto skirmishes = std::ranges::count_if(lines, isAboutBandits);
  if (!unfolded && skirmishes > 0) {
    std::erase_if(lines, isAboutBandits);
    lines.push_back(
        {.content = fmt::format("各处与贼寇交锋{}次，点此细看。", skirmishes), .info_type = noteTopic::bandits});
  }
  std::ranges::stable_sort(lines, {}, [](const News& line) {
    constexpr int order[] = {noteTopic::conquest, noteTopic::stateAffairs, 0, noteTopic::blows, noteTopic::bandits};
    const auto place = std::ranges::find(order, line.info_type);
    return place == std::end(order) ? 2 : place - order;
  });
  return lines;
}

// The affairs of state come first, a minister's reports last: in a great realm these run to hundreds.
std::vector<News> grouped(const std::vector<News>& all) {
  std::vector<News> lines = withDeedsSummedUp(all);
  std::ranges::stable_sort(lines, {}, [](const News& line) {
    const bool isWeighty = isOneOf(line.info_type, {noteTopic::conquest, noteTopic::stateAffairs, noteTopic::other});
    return std::tuple(!isWeighty, line.info_type == noteTopic::ministers, line.info_type, signatureOf(line));
  });
  return lines;
}

class InfluenceSituationWin : public Window {
 public:
  explicit InfluenceSituationWin(const StoryInfo& story) : Window({.layout = "lists/situation"}), story_(story) {}

 private:
  std::vector<News> linesOf(int page) const {
    const auto list = pages[page].lines;
    const std::vector<News>& all = story_.news.*list;
    std::vector<News> lines = list == &TurnNews::arrMutingInfo ? grouped(all) : byWeight(all, unfolded_);
    for (News& line : lines) line.content = saidToPlayer(std::move(line.content));
    return lines;
  }

  void fill() override {
    text("date", dateText(story_.round()));
    for (int page = 0; page < pageCount; ++page) {
      const std::size_t count = linesOf(page).size();
      const char* name = pages[page].heading.name;
      text(fmt::format("tab{}", page + 1), count ? fmt::format("{} {}", name, count) : name);
    }
    putKeyFigures(piece<Holder>("changes"), figures());
    button("confirm", [this] { close(); });
    button("show", [this] { follow(*lines_[chosen_].point); });
  }

  void opened() override {
    piece<List>("content").tapped = [this](int line) {
      if (!unfolded_ && isAboutBandits(lines_[line])) return unfold(line);
      line == chosen_ ? piece<Button>("show").push() : choose(line);
    };
    int first = 0;
    while (first < pageCount && linesOf(first).empty()) ++first;
    showPage(first % pageCount);
  }

  bool takes(const std::string& key) override {
    if (stage()->focused()) return false;
    if (key == "Up" || key == "Down") choose(chosen_ + (key == "Up" ? -1 : 1));
    else if (key == "Left" || key == "Right") showPage((page_ + (key == "Left" ? pageCount - 1 : 1)) % pageCount);
    else return false;
    return true;
  }

  std::vector<KeyFigure> figures() const {
    const Influence faction = story_.player();
    if (!faction) return realmFigures(story_);
    return {{"money", "金钱", faction->Money, "两", getBalance(getMoneyLines(story_))},
            {"food", "粮食", faction->Food, "石", getBalance(getFoodLines(story_))},
            {"men", "兵力", getArmyCount(faction), "人"},
            {"city", "城池", countCities(faction), "座"}};
  }

  void showPage(int page) {
    page_ = page;
    lines_ = linesOf(page);
    tabs("tab", pageCount, page + 1, [this](int tab) { showPage(tab - 1); });
    text("empty", lines_.empty() ? pages[page].empty : "");
    text("show", leadsIntoCities() ? "进城处置" : "地图所在");
    chosen_ = 0;
    piece<List>("content").fill(int(lines_.size()), [this](Node& row, int line) { putLine(Put(row), line); });
    choose(0);
  }

  void unfold(int line) {
    unfolded_ = true;
    refill();
    showPage(page_);
    choose(line);
  }

  void choose(int line) {
    chosen_ = std::clamp(line, 0, std::max(0, int(lines_.size()) - 1));
    const News chosen = lines_.empty() ? News() : lines_[chosen_];
    piece<List>("content").reveal(chosen_);
    piece<List>("content").refresh();
    piece<Button>("show").enable(chosen.point.has_value());
    text("text", softened(chosen.content));
    showPlace(chosen.point);
  }

  // The window of a city in trouble names what helps.
  bool leadsIntoCities() const {
    return pages[page_].lines == &TurnNews::arrUnusualCity && playedGame(story_).has_value();
  }

  void follow(MapPoint point) {
    if (!leadsIntoCities()) return showOnMap(point);
    showCityAffair(getNearestCity(story_, point, {Look::mainCity}), *playedGame(story_));
  }

  // The land around it; for a report without a place, the player's own.
  void showPlace(std::optional<MapPoint> point) {
    const std::vector<City> all = getAllCity(story_, Look::mainCity);
    const auto own = filtered(all, isCity2Player);
    TerritoryView::Subject subject{
        .coloured = all, .lit = own, .framed = own, .named = byImportance(own), .pin = point};
    if (point) {
      subject.named = all;
      std::ranges::stable_sort(subject.named, {}, [&](City city) { return distance(city.point(), *point); });
    }
    putTerritoryView(piece<Holder>("map"), story_, std::move(subject)).tapped = [](City city) { showOnMap(city); };
  }

  void putLine(const Put& on, int number) {
    constexpr double width = 1084, height = 84;
    const News& line = lines_[number];
    const Heading heading = headingOf(line, pages[page_]);
    const bool isChosen = number == chosen_;
    const City near = line.point ? getNearestCity(story_, *line.point, {Look::inhabitedPlace}) : City();
    on.skin({0, 0, width, height}, isChosen ? "row.on" : "row");
    on.icon(22, 24, 36, heading.sign, heading.colour);
    const std::string plain = type::plain(line.content), brief = shortened(plain);
    on.text({80, 4, 950, 44}, "").set(isChosen || brief != plain ? brief : softened(line.content), true);
    const Influence lord = isCity2Player(near) ? Influence() : near.influence();
    on.text({80, 46, 950, 34},
            heading.name + (lord ? " · " + lord->InfluenceName : "") + (near ? " · " + near.Name() + "一带" : ""),
            {.font = "note", .colour = isChosen ? theme::onVermilion : 0});
    if (line.point) on.icon(width - 44, 29, 26, "place");
  }

  // The whole text stands under the map.
  static std::string shortened(const std::string& text) {
    constexpr std::size_t longest = 34;
    return utf8::length(text) <= longest ? text : std::string(firstCharacters(text, longest - 1)) + "…";
  }

  const StoryInfo& story_;
  std::vector<News> lines_;
  int page_ = 0, chosen_ = 0;
  bool unfolded_ = false;
};

}  // namespace

void openInfluenceSituation(const StoryInfo& story) { open<InfluenceSituationWin>(global().winContainer, story); }
