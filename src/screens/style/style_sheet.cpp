#include "screens/style/style_sheet.hpp"

#include "screens/style/samples.hpp"
#include "stage/put.hpp"
#include "stage/theme.hpp"
#include "stage/window.hpp"
#include "store/story.hpp"
#include "toolkit/dialogs/floating_number.hpp"
#include "toolkit/global/global.hpp"

using namespace stage;

namespace {

class StyleSheet : public Window {
 public:
  explicit StyleSheet(const std::optional<PlayedGame>& game) : Window({.layout = "style/sheet"}), game_(game) {}

 private:
  void fill() override {}

  void opened() override {
    buttons(Put(piece("buttons")));
    colours(Put(piece("colours")));
    type(Put(piece("type")));
    signs(Put(piece("signs")));
    samples(Put(piece("samples")));
    button("blood", [this] {
      floatNumber(piece("loss"), 1280, Blood::loss);
      floatNumber(piece("gain"), 345, Blood::gain);
    });
  }

  void samples(const Put& on) const {
    constexpr int aRow = 8;
    constexpr double width = 217, height = 66, gap = 8;
    int i = 0;
    for (const Sample& sample : allSamples(game_)) {
      Button& made = on.button({i % aRow * width, i / aRow * height, width - gap, height - gap}, "choice", sample.label,
                               sample.open);
      made.rename(std::string("sample_") + sample.name);
      made.enable(bool(sample.open));
      ++i;
    }
  }

  static void buttons(const Put& on) {
    struct Kind {
      const char *style, *label, *words;
    };
    static const Kind kinds[] = {{"main", "主要", "确定"},
                                 {"button", "普通", "取消"},
                                 {"quiet", "轻", "筛选"},
                                 {"tab", "页签", "概览"},
                                 {"choice", "选项", "四季"}};
    static const char* states[] = {"平时", "停用/选中"};
    for (int i = 0; i < 2; ++i) on.text({90 + i * 296., -8, 284, 40}, states[i], {.font = "note", .align = 'c'});
    double y = 38;
    for (auto& kind : kinds) {
      on.text({0, y, 90, 64}, kind.label, {.font = "label"});
      for (int i = 0; i < 2; ++i) on.button({90 + i * 296., y, 284, 60}, kind.style, kind.words).choose(i);
      y += 70;
    }
  }

  static void colours(const Put& on) {
    struct Tone {
      const char* sign;
      unsigned colour;
      const char* words;
    };
    static const Tone tones[] = {{"own", theme::own, "己方"},         {"friend", theme::friendly, "盟友"},
                                 {"foe", theme::foe, "敌方"},         {"neutral", theme::muted, "中立"},
                                 {"warning", theme::warning, "警示"}, {"good", theme::friendly, "增长"},
                                 {"bad", theme::foe, "减少"},         {"lock", theme::off, "停用"}};
    for (int i = 0; i < int(std::size(tones)); ++i) {
      double x = i % 4 * 206, y = i / 4 * 56;
      on.icon(x, y + 14, 38, tones[i].sign, tones[i].colour);
      on.text({x + 52, y, 140, 66}, tones[i].words, {.font = "name", .colour = tones[i].colour, .size = 34});
    }
  }

  static void type(const Put& on) {
    struct Line {
      const char *font, *words, *note;
      double height;
    };
    static const Line lines[] = {
        {"brush", "韩信 拜为大将", "brush 62：题名", 84}, {"great", "86.24 万两", "great 56：首要数字", 74},
        {"name", "萧何 太守", "name 40：名称", 58},       {"section", "可募兵种", "section 30：分组", 46},
        {"", "正文与数字 3120", "30：正文", 44},          {"note", "小注，不可再小", "note 26：小注", 42}};
    double y = 0;
    for (auto& one : lines) {
      on.text({0, y, 500, one.height}, one.words, {.font = one.font});
      on.text({500, y, 323, one.height}, one.note, {.font = "note", .align = 'r'});
      y += one.height;
    }
  }

  static void signs(const Put& on) {
    constexpr int aRow = 17;
    int i = 0;
    for (auto& name : theme::signNames()) {
      on.icon(i % aRow * 49, i / aRow * 48, 36, name, 0xE3BE78);
      ++i;
    }
  }

  const std::optional<PlayedGame> game_;
};

}  // namespace

void openStyleSheet(const std::optional<PlayedGame>& game) { open<StyleSheet>(global().winContainer, game); }
