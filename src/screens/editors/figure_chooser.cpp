#include "screens/editors/figure_chooser.hpp"

#include <fmt/format.h>

#include "art/figures/duellists.hpp"
#include "art/likeness/likeness.hpp"
#include "base/folders.hpp"
#include "base/text.hpp"
#include "realm/game/editing/hero_draft.hpp"
#include "screens/duels/films.hpp"
#include "stage/put.hpp"
#include "stage/theme.hpp"
#include "stage/window.hpp"
#include "store/story.hpp"
#include "toolkit/dialogs/description.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/officers/likeness.hpp"

namespace {

namespace theme = stage::theme;

constexpr std::size_t across = 4, perPage = 8;
constexpr double cellWidth = 420, cellHeight = 372, cellGap = 17, lineHeight = 33;
constexpr double figureSize = .46, poseMs = 950;
constexpr int towardsTheLeft = 3, figureHelp = 59;

constexpr std::pair<const char*, double SoloRow::*> factors[] = {
    {"士气", &SoloRow::Morale}, {"恢复", &SoloRow::Recover},    {"擒将", &SoloRow::CatchPrisoner},
    {"攻击", &SoloRow::Attack}, {"攻城", &SoloRow::CityAttack}, {"水战", &SoloRow::NavyAttack},
    {"防御", &SoloRow::Defense}};

unsigned colourOf(double factor) { return factor > 1 ? theme::friendly : factor < 1 ? theme::foe : theme::muted; }

class SelectSoloWin : public stage::Window {
 public:
  SelectSoloWin(Hero sitter, std::function<void(Id)> chosen)
      : Window({.layout = "editors/selectsolo", .veil = .8}),
        story_(sitter.story()),
        sitter_(sitterOf(sitter)),
        figures_(getOfferedFigures(story_)),
        chosen_(std::move(chosen)) {}

 private:
  void fill() override {
    const std::size_t pages = std::max<std::size_t>(1, (figures_.size() + perPage - 1) / perPage);
    text("page", fmt::format("{} / {}", page_ + 1, pages));
    button(
        "last", [this] { turnTo(page_ - 1); }, page_ > 0);
    button(
        "next", [this] { turnTo(page_ + 1); }, page_ + 1 < pages);
    button("help", [] { openHelp(figureHelp); });
    button("cancel", [this] { close(); });
    refreshSolo();
  }

  bool takes(const std::string& key) override {
    if ((key != "Left" && key != "Right") || stage()->focused()) return false;
    piece<stage::Button>(key == "Left" ? "last" : "next").push();
    return true;
  }

  void turnTo(std::size_t page) {
    page_ = page;
    refill();
  }

  void refreshSolo() {
    auto& content = piece<stage::Holder>("content");
    content.removeAll();
    if (!studio_) studio_ = &layout().make<Studio>();
    std::vector<Footage> wanted;
    for (std::size_t i = page_ * perPage; i < std::min(figures_.size(), (page_ + 1) * perPage); ++i) {
      const std::size_t column = i % across, row = i % perPage / across;
      const stage::Box at{double(column) * (cellWidth + cellGap), double(row) * (cellHeight + cellGap), cellWidth,
                          cellHeight};
      const Id figure = figures_[i]->SoloID;
      auto& cell = stage::Put(content).button(at, "choice", "", [this, figure] { answer(chosen_, figure); });
      putValues(stage::Put(cell), *figures_[i]);
      wanted.push_back(footageOf(figure));
      cell.add(std::make_shared<Film>(*studio_), 172, 274).play(wanted.back(), poseMs, Film::stays);
    }
    studio_->rescale();
    studio_->prepare(std::move(wanted));
  }

  Footage footageOf(Id figure) const {
    const auto paint = [painters = painters_, code = figure.text(), sitter = sitter_] {
      return painters->strip(art::likeness::fighterFrom(sitter, painters->figureOf(code)), "double", towardsTheLeft);
    };
    return {figure.text(), paint, figureSize};
  }

  void putValues(const stage::Put& put, const SoloRow& figure) const {
    put.skin({14, 58, 250, 228}, "silk");
    put.text({18, 8, 300, 48}, figure.Name, {.font = "name", .size = 34});
    put.text({330, 8, 72, 48}, figure.Sex > 0 ? "女" : "男", {.font = "note", .align = 'r'});
    double top = 58;
    for (const auto& [label, factor] : factors) {
      put.text({274, top, 60, lineHeight}, label, {.font = "note"});
      put.text({330, top, 72, lineHeight}, fmt::format("{}", figure.*factor),
               {.font = "note", .align = 'r', .colour = colourOf(figure.*factor)});
      top += lineHeight;
    }
    std::vector<std::string> skills;
    for (Id code : figure.Skill)
      if (const ArmySkillRow* skill = story_.reference.army_skill.find(code)) skills.push_back(skill->Name);
    const auto lit = [](double value) { return value > 0 ? theme::friendly : theme::muted; };
    put.skin({18, 294, cellWidth - 36, 2}, "line");
    put.text({18, 298, 190, lineHeight}, figure.Chaos > 0 ? "混乱 免疫" : "混乱 寻常",
             {.font = "note", .colour = lit(figure.Chaos)});
    put.text({212, 298, 190, lineHeight}, figure.Excited > 0 ? "激励 是" : "激励 否",
             {.font = "note", .align = 'r', .colour = lit(figure.Excited)});
    put.text({18, 331, cellWidth - 36, lineHeight}, join(skills, "·"), {.font = "note", .colour = theme::gold});
  }

  const StoryInfo& story_;
  const std::string sitter_;
  std::vector<const SoloRow*> figures_;
  std::function<void(Id)> chosen_;
  std::shared_ptr<art::figures::Duellists> painters_ =
      std::make_shared<art::figures::Duellists>(dataFolder() / "duellists");
  Studio* studio_ = nullptr;
  std::size_t page_ = 0;
};

}  // namespace

void openSelectSolo(Hero sitter, std::function<void(Id)> chosen) {
  stage::open<SelectSoloWin>(global().winContainer, sitter, std::move(chosen));
}
