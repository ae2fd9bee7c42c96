/*
 * Draws two rankings of the same officers in the two halves of a window, one by their total and
 * one by their gain. For each entry of charts the window copies the rows, sorts the copy by that
 * entry's sum, cuts it to the places of the ranking, and fills the leader's panel and the table
 * from it. The halves differ in the data of Chart alone. The story is held by reference and must
 * outlive the window.
 */
#include "screens/news/ranking.hpp"

#include "realm/world/faction/reign.hpp"
#include "realm/world/officer/identity.hpp"
#include "stage/put.hpp"
#include "stage/theme.hpp"
#include "stage/window.hpp"
#include "store/story.hpp"
#include "toolkit/dialogs/description.hpp"
#include "toolkit/global/global.hpp"

using namespace stage;
using news::ChartRow;

namespace {

constexpr int helpPage = 65;
constexpr double rowHeight = 54;

// One half of the window: three scores and their sum, by which it is sorted.
struct Chart {
  // Prefix of the half's pieces: "best" leads to best.icon, best.name and best.content, so it must
  // agree with the layout.
  const char* piece;
  // Pointers to members let one routine draw both halves. Their order is that of the three score
  // columns.
  std::array<double ChartRow::*, 3> scores;
  double (ChartRow::*sum)() const;
  const char* sumLabel;
  bool isGain;

  // A plus goes ahead of a gain above zero. Zero, a loss and the plain totals are written as
  // numberText gives them.
  std::string written(double score) const { return isGain && score > 0 ? "+" + numberText(score) : numberText(score); }
};
constexpr Chart charts[] = {{"best",
                             {&ChartRow::hero_income, &ChartRow::hero_ability, &ChartRow::hero_credit},
                             &ChartRow::total_chart,
                             "总评",
                             false},
                            {"rising",
                             {&ChartRow::hero_income2, &ChartRow::hero_ability2, &ChartRow::hero_credit2},
                             &ChartRow::add_chart,
                             "增长",
                             true}};

// Place, name, three scores, sum.
using Cells = std::array<std::string, 6>;

void putRow(const Put& on, double y, const Cells& cells, Lettering as) {
  constexpr struct {
    double x, w;
    char align;
  } columns[] = {{0, 80, 'c'}, {96, 200, 'l'}, {300, 120, 'r'}, {425, 120, 'r'}, {550, 120, 'r'}, {675, 145, 'r'}};
  // Cells and columns are matched by index, six of each; a column added to one must be added to
  // the other.
  for (std::size_t i = 0; i < cells.size(); ++i) {
    as.align = columns[i].align;
    on.text({columns[i].x, y, columns[i].w, rowHeight}, cells[i], as);
  }
}

class HeroValue2ChartWin : public Window {
 public:
  HeroValue2ChartWin(const StoryInfo& story, std::vector<ChartRow> rows)
      : Window({.layout = "news/showherochart", .veil = .8}), story_(story), rows_(std::move(rows)) {}

 private:
  void fill() override {
    constexpr const char* seasons[] = {"", "春", "夏", "秋", "冬"};
    // Seasons count from 1, and the empty first entry lets the number serve as the index: 1 gives
    // spring, 4 gives winter.
    text("date", getYear2ReignTitle(story_, story_.round()) + seasons[story_.date().season()]);
    for (const Chart& chart : charts) {
      // Each half needs its own copy, since sorting and cutting would spoil the rows for the next
      // one.
      std::vector<ChartRow> best = rows_;
      // Highest sum first; officers with equal sums keep the order in which the rows came.
      std::ranges::stable_sort(best, std::greater(), chart.sum);
      // With fewer rows than places the list keeps its length, so that resize does not pad it with
      // blank rows.
      best.resize(std::min(news::Ranking::places, best.size()));
      if (!best.empty()) showLeader(chart, best.front());
      showTable(chart, best);
    }
    button("help", [] { openHelp(helpPage); });
    button("confirm", [this] { close(); });
  }

  void showLeader(const Chart& chart, const ChartRow& row) {
    const std::string half = std::string(chart.piece) + ".";
    const Influence lord = story_.heroes[row.hero].influence();
    picture(half + "icon", row.hero_thumb);
    text(half + "name", row.hero_name);
    text(half + "faction", lord ? lord->InfluenceName : "在野");
    text(half + "score", chart.written((row.*chart.sum)()));
  }

  void showTable(const Chart& chart, const std::vector<ChartRow>& best) {
    auto& table = piece<Holder>(std::string(chart.piece) + ".content");
    table.removeAll();
    const Put on(table);
    putRow(on, 0, {"名次", "姓名", "禄位", "才干", "勋望", chart.sumLabel}, {.font = "column"});
    for (std::size_t i = 0; i < best.size(); ++i) {
      const ChartRow& row = best[i];
      // The first row starts at 54, right under the head at 0, and the third at 162.
      const double y = rowHeight * static_cast<double>(i + 1);
      const bool isOwn = isHero2Player(story_.heroes[row.hero]);
      if (i % 2 == 0) on.rect({0, y, table.w, rowHeight}, theme::line, .08);
      // (54 - 24) / 2 = 15 centres the mark in the row. It reaches from 66 to 90, clear of the
      // name column at 96.
      if (isOwn) on.icon(66, y + 15, 24, "own", theme::own);
      putRow(
          on, y,
          {getChineseNumber(static_cast<int>(i) + 1), row.hero_name, chart.written(row.*chart.scores[0]),
           chart.written(row.*chart.scores[1]), chart.written(row.*chart.scores[2]), chart.written((row.*chart.sum)())},
          {.colour = isOwn ? theme::own : 0});
    }
  }

  const StoryInfo& story_;
  std::vector<ChartRow> rows_;
};

}  // namespace

void openRanking(const StoryInfo& story, std::vector<ChartRow> chart, std::function<void()> closed) {
  open<HeroValue2ChartWin>(global().winContainer, story, std::move(chart))->closed = std::move(closed);
}
