/*
 * Fills a holder with lines, each made of a sign, a title, a button for each option and the
 * meaning of the chosen one. A tap runs the option's choose and then asks all options of that line
 * again, so the marks follow the value outside and not the tap. The changed callback comes last
 * and finds the new value in place.
 */
#include "toolkit/dialogs/option_rows.hpp"

#include "stage/theme.hpp"

namespace {

class OptionLine : public stage::Node {
 public:
  OptionLine(OptionRow row, double w, double h, const std::function<void()>& changed) : row_(std::move(row)) {
    constexpr double indent = 76, upper = 50, lower = 38, buttonWidth = 128, signSize = 48;
    const stage::Put on(*this);
    const double top = (h - upper - lower) / 2;
    // The buttons end at the right edge: with w = 1000 and three options they start at 1000 - 3 *
    // 128 = 616, which leaves the title 540.
    double x = w - buttonWidth * double(row_.options.size());
    on.skin({0, 0, w, h}, "row");
    on.icon(8, (h - signSize) / 2, signSize, row_.sign);
    on.text({indent, top, x - indent, upper}, row_.title, {.font = "name", .size = 32});
    meaning_ = &on.text({indent, top + upper + 2, w - indent, lower}, "", {.font = "note"});
    for (const Option& option : row_.options) {
      // The reference to option points into row_, which belongs to this line and is const, so it
      // holds as long as the line does.
      buttons_.push_back(&on.button({x, top, buttonWidth, upper}, "choice", option.caption, [this, &option, changed] {
        option.choose();
        show();
        if (changed) changed();
      }));
      buttons_.back()->rename(option.name);
      x += buttonWidth;
    }
    show();
  }

 private:
  void show() {
    for (size_t i = 0; i < buttons_.size(); ++i) {
      const bool isChosen = row_.options[i].isChosen();
      buttons_[i]->choose(isChosen);
      // Where no option is chosen, the sentence shown before stays.
      if (isChosen) meaning_->set(row_.options[i].meaning);
    }
  }

  const OptionRow row_;
  std::vector<stage::Button*> buttons_;
  stage::Text* meaning_;
};

}  // namespace

void putOptionRows(stage::Holder& holder, std::vector<OptionRow> rows, std::function<void()> changed) {
  const double height = holder.h / double(rows.size());
  for (size_t i = 0; i < rows.size(); ++i)
    holder.add(std::make_shared<OptionLine>(std::move(rows[i]), holder.w, height, changed), 0, height * double(i));
}
