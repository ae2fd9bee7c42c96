#include "screens/steward/annual_targets.hpp"

#include <fmt/format.h>

#include "base/number_text.hpp"
#include "realm/throne/steward/annual_targets.hpp"
#include "realm/world/faction/reign.hpp"
#include "stage/put.hpp"
#include "stage/theme.hpp"
#include "stage/window.hpp"
#include "store/story.hpp"
#include "toolkit/dialogs/description.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/global/texts.hpp"
#include "toolkit/officers/manners.hpp"
#include "toolkit/tables/table_view.hpp"

using namespace stage;

namespace {

constexpr int helpOnTargets = 191;
constexpr const char* difficulties[] = {"低", "中", "高"};

std::string difficultyText(double level) { return difficulties[std::clamp(toInt(level), 1, 3) - 1]; }

std::string measureText(int kind, double value) {
  return getAnnualTargetTest(kind) == TargetTest::ceiling ? numberText(value) + "%" : doNumber(std::ceil(value));
}

// Thirteen rows, and beside them the plan as a whole.
class TargetsWindow : public Window {
 protected:
  TargetsWindow(Form form, Influence faction) : Window(std::move(form)), faction_(faction) {}

  void fillPlan() {
    auto& rows = piece<Holder>("targets");
    rows.removeAll();
    const double height = rows.h / annualTargetCount;
    for (int kind = 1; kind <= annualTargetCount; ++kind) {
      const Put on(rows.add(std::make_shared<Node>(), 0, (kind - 1) * height));
      on.skin({0, 0, rows.w, height}, "row");
      on.text({16, 0, 150, height}, wordsOf(kind).Title, {.font = "name", .size = 32});
      putTarget(on, height, kind);
    }
    text("year", getYear2ReignTitle(faction_.story(), faction_.story().round()));
    button("help", [] { openHelp(helpOnTargets); });
  }

  virtual void putTarget(const Put& on, double height, int kind) = 0;
  const GameText& wordsOf(int kind) { return texts_[std::to_string(kind)]; }
  std::string goalOf(int kind) const { return std::string(getInfluenceAnnualTargetText(faction_, kind)); }
  std::string difficulty() const { return difficultyText(getMainLevel2InfluenceAnnualTarget(faction_)) + "难度"; }

  void listPastYears() {
    const std::vector<TargetEntry> years = getInfluenceAnnualTargetRecords(faction_);
    auto& list = piece<List>("past");
    show("no_past", years.empty());
    list.fill(int(years.size()), [years, width = list.w - 16, height = list.rowHeight](Node& row, int i) {
      const bool isMet = years[i].d > 0;
      const Put on(row);
      on.skin({0, 0, width, height}, "row");
      on.text({8, 0, width - 130, height}, years[i].ty, {.font = "label"});
      on.text({width - 110, 0, 50, height}, difficultyText(years[i].l), {.font = "value"});
      on.icon(width - 40, height / 2 - 14, 28, isMet ? "yes" : "close", isMet ? theme::friendly : theme::foe);
    });
  }

  const Influence faction_;

 private:
  std::map<std::string, GameText> texts_ = readTexts("GOAL.");
};

class SetInfluenceAnnualTargetWin : public TargetsWindow {
 public:
  explicit SetInfluenceAnnualTargetWin(Influence faction)
      : TargetsWindow({.layout = "steward/targets", .veil = .8, .closesAtVeil = false, .closesAtBack = false},
                      faction) {
    for (int kind = 1; kind <= annualTargetCount; ++kind) bases_.push_back(measureAnnualTargetBase(faction, kind));
  }

 private:
  void opened() override {
    picture("scene", shownToPlayer("images/event/council"), Fit::cover);
    listPastYears();
  }

  void fill() override {
    constexpr const char* prizes[] = {"全部达成，可得一件宝物。", "全部达成，可得两件宝物；连年达成，另有天赐。",
                                      "全部达成，可得三件宝物；连年达成，另有天赐。"};
    fillPlan();
    show("close", false);
    texts({{"difficulty", difficulty()}, {"stakes", prizes[getMainLevel2InfluenceAnnualTarget(faction_) - 1]}});
    button("confirm", [this] {
      confirmAnnualTargets(faction_);
      closeWith("臣，马上安排。");
    });
    // Who only reads on signs nothing that costs him loyalty when the year is out.
    isPlanned_ ? lead("confirm", "stop_action") : lead("stop_action", "confirm");
    button("stop_action", [this] {
      confirm("陛下，本年度的施政计划即将关闭，是否继续？", whileOpen([this] {
                stopAnnualTargets(faction_);
                closeWith("本年度施政计划已关闭。");
              }));
    });
  }

  void putTarget(const Put& on, double height, int kind) override {
    constexpr std::pair<const char*, const char*> levels[] = {
        {"flat", "平"}, {"low", "低"}, {"middle", "中"}, {"high", "高"}};
    const TargetLevel chosen = getInfluenceAnnualTargetLevel(faction_, kind);
    on.text({170, 0, 470, height}, wordsOf(kind).Content, {.font = "note"});
    on.text({640, 0, 150, height}, measureText(kind, bases_[kind - 1]), {.font = "value"});
    on.text({822, 0, 230, height}, goalOf(kind),
            {.font = "label", .colour = chosen == TargetLevel::flat ? 0 : theme::gold});
    for (int level = 0; level < int(std::size(levels)); ++level) {
      Button& choice =
          on.button({1059 + 68. * level, 4, 68, height - 8}, "choice", levels[level].second, [this, kind, level] {
            setInfluenceAnnualTargetLevel(faction_, kind, TargetLevel(level));
            isPlanned_ = true;
            refill();
          });
      choice.rename(fmt::format("target{}_{}", kind, levels[level].first));
      choice.choose(TargetLevel(level) == chosen);
    }
  }

  // Whoever waits for this window waits for its last word too.
  void closeWith(std::string words) {
    alert(std::move(words), std::exchange(closed, {}));
    close();
  }

  std::vector<double> bases_;
  bool isPlanned_ = false;  // the player has set a level
};

class ShowInfluenceAnnualTargetWin : public TargetsWindow {
 public:
  ShowInfluenceAnnualTargetWin(Influence faction, news::AnnualReview review, bool isFinal)
      : TargetsWindow({.layout = "steward/review", .veil = .8}, faction),
        review_(std::move(review)),
        isFinal_(isFinal) {
    review_.standings.resize(annualTargetCount);
  }

 private:
  void opened() override { listPastYears(); }

  void fill() override {
    const auto met = std::ranges::count(review_.standings, true, &news::TargetStanding::isMet);
    const bool isMet = met == annualTargetCount;
    fillPlan();
    texts({{"verdict", !isFinal_ ? "施行之中"
                       : isMet   ? "大功告成"
                                 : "功亏一篑"},
           {"tally", fmt::format("{} · 达成 {} / {}", difficulty(), met, annualTargetCount)},
           {"outcome", !isFinal_ ? "十二月下旬清点，十三项须全部达成。"
                       : isMet   ? "官员好感、寿命与各城声誉、人口增加。"
                                 : "官员好感、功绩与各城声誉、民忠下降。"}});
    picture("scene",
            !isFinal_ ? "images/event/archives"
            : isMet   ? "images/event/good-omen"
                      : "images/event/fallow",
            Fit::cover);
    putTreasures();
    button("confirm", [this] { close(); });
  }

  void putTreasures() {
    constexpr double width = 270;
    auto& shelf = piece<Holder>("treasures");
    shelf.removeAll();
    double x = 0;
    for (Id id : review_.treasures) {
      const Item treasure = faction_.story().items[id];
      putCell(Put(shelf), {x, 0, width - 16, shelf.h}, {.text = treasure->Name, .picture = treasure->IconPath},
              {.font = "name", .colour = theme::gold, .size = 32});
      x += width;
    }
  }

  void putTarget(const Put& on, double height, int kind) override {
    const news::TargetStanding& standing = review_.standings[kind - 1];
    const TargetTest test = getAnnualTargetTest(kind);
    const unsigned colour = standing.isMet ? theme::friendly : theme::foe;
    const std::string change = (standing.progress > 0 ? "+" : "") + numberText(standing.progress);
    on.text({190, 0, 260, height}, goalOf(kind), {.font = "label"});
    on.text({460, 0, 200, height}, test == TargetTest::ceiling ? "—" : measureText(kind, standing.base),
            {.font = "label", .align = 'r'});
    on.text({690, 0, 200, height}, measureText(kind, standing.measure), {.font = "value"});
    if (test != TargetTest::ceiling)
      on.text({920, 0, 170, height}, change + (test == TargetTest::growth ? "%" : ""),
              {.font = "value", .colour = colour});
    on.icon(1170, height / 2 - 14, 28, standing.isMet ? "yes" : "close", colour);
    on.text({1210, 0, 110, height}, standing.isMet ? "达成" : "未达", {.font = "label", .colour = colour});
  }

  news::AnnualReview review_;
  const bool isFinal_;
};

}  // namespace

void openAnnualTargets(Influence faction, std::function<void()> closed) {
  open<SetInfluenceAnnualTargetWin>(global().winContainer, faction)->closed = std::move(closed);
}

void openAnnualReview(Influence faction, const news::AnnualReview& review, std::function<void()> closed) {
  open<ShowInfluenceAnnualTargetWin>(global().winContainer, faction, review, true)->closed = std::move(closed);
}

void openAnnualProgress(Influence faction) {
  if (faction->extra.stop_annual_target > 0) return alert("今年没有经岁之策，待来年一月议定。");
  if (faction.story().date().isLastRoundOfYear() || faction.story().date().isFstRoundOfYear())
    return alert("旧岁已经清点，新岁之策待一月中旬议定。");
  open<ShowInfluenceAnnualTargetWin>(global().winContainer, faction,
                                     news::AnnualReview{.standings = getAnnualTargetStandings(faction)}, false);
}
