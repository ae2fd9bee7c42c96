/*
 * Opens a window with one text field and hands over what was typed. Each edit passes through
 * filter, which cleans the text and renews the count; confirming then strips the blanks at the
 * edges and the markup, unless the entry is secret.
 */
#include "toolkit/dialogs/text_entry.hpp"

#include <fmt/format.h>

#include "base/lists.hpp"
#include "base/markup.hpp"
#include "base/text.hpp"
#include "stage/utf8.hpp"
#include "stage/window.hpp"
#include "toolkit/dialogs/word_filter.hpp"
#include "toolkit/global/global.hpp"

using namespace stage;

namespace {

// Without the blanks around it, also the wide ones of Chinese input.
std::string withoutEdges(const std::string& typed) {
  const auto isBlank = [](const std::string& letter) { return isOneOf(letter, {" ", "\n", "\u00A0", "\u3000"}); };
  std::vector<std::string> letters = characters(typed);
  // Works on whole characters, as the wide blanks take several bytes each. The end is cut first; a
  // text of blanks alone is empty after that, and the second cut finds nothing.
  letters.erase(std::find_if_not(letters.rbegin(), letters.rend(), isBlank).base(), letters.end());
  letters.erase(letters.begin(), std::ranges::find_if_not(letters, isBlank));
  return join(letters, "");
}

class InputKeyboardWin : public Window {
 public:
  InputKeyboardWin(TextRequest request, std::function<void(const std::string&)> confirmed)
      : Window({.layout = "dialogs/textentry", .closesAtVeil = false, .place = free}),
        request_(std::move(request)),
        confirmed_(std::move(confirmed)) {
    closed = request_.closed;
  }

 private:
  // At the top: a keyboard on the screen and the choices of an input method come up below it.
  void fill() override {
    constexpr double fromTop = 20;
    layout().x = (stage()->unitsWide() - layout().designWidth) / 2;
    layout().y = fromTop;
  }

  void opened() override {
    constexpr double severalLinesHeight = 380;
    if (request_.severalLines) resize("room", severalLinesHeight);
    text("title", request_.title);
    auto& entry = piece<Field>("entry");
    entry.look.wrap = request_.severalLines;
    entry.look.size = request_.severalLines ? 32 : 40;
    entry.longest = request_.longest;
    entry.allowed = request_.allowed;
    entry.secret = request_.secret;
    entry.keepsEscape = false;
    entry.set(request_.text);
    // Typing then replaces a short text at once. With several lines a single key would wipe out a
    // long one.
    if (!request_.severalLines) entry.selectAll();
    // Attached after the text is set, so that it does not run on what the caller gave.
    entry.on(On::change, [this, &entry](Event&) { filter(entry); });
    showCount(entry);
    focus("entry");
    button("cancel", [this] { close(); });
    // A secret is handed over untouched, since blanks and markup signs may belong to it. With
    // several lines Return is needed for line breaks, so confirming takes Ctrl as well.
    button("confirm", [this, &entry] {
      answer(confirmed_, request_.secret ? entry.text() : withoutMarkup(withoutEdges(entry.text())));
    }).key = request_.severalLines ? "Ctrl+Return" : "Return";
  }

  void filter(Field& entry) {
    const std::string clean = useTextFilter(entry.text());
    if (utf8::length(entry.text()) > 1 && clean != entry.text()) entry.set(clean);
    showCount(entry);
  }

  void showCount(const Field& entry) {
    text("count", entry.longest ? fmt::format("{} / {}", utf8::length(entry.text()), entry.longest) : "");
  }

  TextRequest request_;
  std::function<void(const std::string&)> confirmed_;
};

}  // namespace

void askForText(TextRequest request, std::function<void(const std::string&)> confirmed) {
  open<InputKeyboardWin>(global().winContainer, std::move(request), std::move(confirmed));
}
