/*
 * Shows the windows that speak to the player: an alert, a passing announcement, a question and an
 * officer's petition. The three with a speaker share SpeechWin, which writes name and words, draws
 * the portrait and stretches the band across the stage; each adds its own buttons and keys. The
 * announcement stands apart, since it measures its text, sizes its card to it and closes on a
 * timer. Callers get their answer through callbacks that run as the window closes.
 */
#include "toolkit/dialogs/message.hpp"

#include "base/lists.hpp"
#include "base/text.hpp"
#include "stage/utf8.hpp"
#include "stage/window.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/officers/manners.hpp"

using namespace stage;

namespace {

// A message must be readable and answerable even when the layout files are not.
constexpr const char* plainLayout = R"(
<layout w="2048" h="400">
  <panel name="band" style="band" w="2048" h="400"/>
  <text name="heroname" font="name" x="108" y="40" w="600" h="60"/>
  <text name="content" font="speech" x="108" y="110" w="1832" h="170"/>
  <row x="1940" y="290" align="r">
    <button name="cancel" key="N">取消</button>
    <button name="confirm" style="main" key="Return">确定</button>
  </row>
</layout>)";

// What is too long for one line is set in about equal ones, which end only where a clause does.
std::string brokenAtCommas(const std::string& words) {
  constexpr std::size_t longestLine = 32;
  const std::vector<std::string> letters = characters(words);
  // Rounded up: 50 letters need (50 + 31) / 32 = 2 lines.
  const std::size_t lines = (letters.size() + longestLine - 1) / longestLine;
  std::string broken;
  for (std::size_t i = 0, begun = 0; i < letters.size(); ++i) {
    broken += letters[i];
    const bool endsClause = isOneOf(letters[i], {"，", "。", "；", "！", "？"});
    // A line ends at the first mark where it holds at least its even share, 25 letters in a text
    // of 50 on two lines. Multiplying instead of dividing avoids rounding. The last letter gets no
    // break, and a text without such marks stays in one piece.
    if (!endsClause || i + 1 == letters.size() || (i + 1 - begun) * lines < letters.size()) continue;
    broken += "<br>";
    begun = i + 1;
  }
  return broken;
}

class SpeechWin : public Window {
 protected:
  SpeechWin(Form form, Speech speech) : Window(std::move(form)), speech_(std::move(speech)) {}
  // For windows that must open even without their layout file: plainLayout stands in for it.
  SpeechWin(const char* layout, bool closesAtBack, Speech speech)
      : SpeechWin({.layout = layout,
                   .closesAtVeil = false,
                   .closesAtBack = closesAtBack,
                   .place = bottom,
                   .builtIn = plainLayout},
                  std::move(speech)) {}

  void fill() override {
    const Speaker& speaker = speech_.speaker;
    text("heroname", speaker.name);
    piece<Text>("content").set(saidToPlayer(speech_.content), speech_.html);
    // The band comes before the check because the plain layout has it too; shadow, portrait and
    // seal are missing there.
    stretch("band", 0);
    if (!has("icon")) return;  // the plain layout
    stretch("shadow", shadowReach);
    picture("icon", speaker.portrait);
    show("seal", !speaker.faction.empty());
    text("seal.flag", std::string(firstCharacters(speaker.faction, 1)));
  }

 private:
  static constexpr double shadowReach = 48;

  // From edge to edge, also of a stage that is wider than the layout.
  void stretch(const char* name, double beyond) {
    // Turns the stage's left edge into the layout's units. With the layout at x 100 and a scale of
    // .5, x becomes -200 and the width 2048 + 400, which reaches the right edge as long as the
    // layout stands in the middle.
    auto& skin = piece<Skin>(name);
    skin.x = -layout().x / layout().scaleX - beyond;
    skin.w = layout().designWidth - 2 * skin.x;
  }

  Speech speech_;
};

class AlertWin : public SpeechWin {
 public:
  explicit AlertWin(Speech speech) : SpeechWin("dialogs/alert", true, std::move(speech)) {
    on(On::click, [this](Event&) { close(); });
  }

 private:
  void opened() override {
    // The plain layout also serves ConfirmWin and therefore has a cancel button, which an alert
    // has no use for.
    if (has("cancel")) show("cancel", false);
  }

  bool takes(const std::string& key) override {
    if (key == "Return" || key == "Space") close();
    // Claims all keys, so that none reaches what lies beneath.
    return true;
  }
};

// A short notice on a card, closed by a click, by Return or Space, or by its timer. When nothing
// waits for it, a press or a back anywhere on the stage closes it as well.
class AnnouncementWin : public Window {
 public:
  AnnouncementWin(std::string content, bool isAwaited)
      : Window({.layout = "dialogs/announcement", .veil = 0, .place = isAwaited ? free : sheet}),
        content_(std::move(content)),
        isAwaited_(isAwaited) {
    on(On::click, [this](Event&) { close(); });
  }

 private:
  // Below the buttons of a window that lies beneath, or above the map's bar and the report that waits over it.
  void fill() override {
    constexpr double air = 60, toEdge = 6, aboveBar = 234;
    const std::string lines = brokenAtCommas(saidToPlayer(content_));
    auto& words = piece<Text>("content");
    auto& card = piece<Skin>("card");
    // Without wrapping, textWidth() measures the words as they are broken here, and the field can
    // grow to hold the longest line.
    words.look.wrap = false;
    words.set(lines, true);
    words.w = std::max(words.w, words.textWidth() + words.look.size);
    if (lines.find("<br>") != lines.npos) {
      words.look.wrap = true;  // each line stands in the middle
      words.set(lines, true);
      // A text of several lines sets its own height, with 15 above and below: the card adds
      // words.y twice.
      words.y = air / 4;
      words.h = words.textHeight();
    }
    card.w = words.w + air;
    card.h = words.h + 2 * words.y;
    layout().x = (stage()->unitsWide() - card.w) / 2;
    layout().y = stage()->unitsHigh() - card.h - (global().winContainer.children().empty() ? aboveBar : toEdge);
  }

  void opened() override {
    constexpr double fade = .2, shortest = 1100, eachLetter = 40;
    constexpr std::size_t readAtOnce = 16;
    // Up to 16 letters get the shortest time, and each further one adds 40: 41 letters stay for
    // 1100 + 25 * 40 = 2100. The maximum also keeps the unsigned subtraction below from wrapping
    // around for short texts.
    const std::size_t letters = std::max(readAtOnce, utf8::length(content_));
    const double shown = shortest + eachLetter * double(letters - readAtOnce);
    layout().alpha = 0;
    stage()->clock.tween(layout(), &Node::alpha, 1, fade, Ease::smooth);
    stage()->clock.after(*this, 1, [this] { refill(); });  // a window may open with it, whose foot it must not cover
    stage()->clock.after(*this, shown, [this] { close(); });
    if (isAwaited_) return;
    for (const On step : {On::press, On::back}) overhear(*stage(), step, [this](Event&) { close(); });
  }

  // Return puts it away; any other key is for what lies beneath, as a tap is.
  bool takes(const std::string& key) override {
    const bool isRead = key == "Return" || key == "Space";
    if (isRead) close();
    // When something waits for the announcement, the other keys are held back too.
    return isRead || isAwaited_;
  }

  std::string content_;
  bool isAwaited_;
};

class ConfirmWin : public SpeechWin {
 public:
  // Whoever waits for the answer hears a no when the window goes without one, as a broken one may.
  ConfirmWin(Speech speech, std::function<void()> yes, std::function<void()> no, std::function<void()> gone,
             Answers answers)
      : SpeechWin("dialogs/confirm", false, std::move(speech)),
        yes_(std::move(yes)),
        no_(std::move(no)),
        answers_(std::move(answers)) {
    // The answer is settled here and not in the buttons, which merely set isAgreed_ and close. Any
    // other way of closing leaves it false and so counts as a no. Either callback may be empty.
    closed = [this, gone = std::move(gone)] {
      if (gone) gone();
      if (const auto& chosen = isAgreed_ ? yes_ : no_) chosen();
    };
  }

 private:
  void opened() override {
    // A harmful yes swaps the roles: the main button then carries the no, and "cancel" carries the
    // yes. Texts, answers and keys below must all follow the same swap.
    const bool doesHarm = answers_.isYesHarmful();
    if (!answers_.yes.empty())
      texts({{doesHarm ? "cancel" : "confirm", answers_.yes}, {doesHarm ? "confirm" : "cancel", answers_.no}});
    const auto answers = [this](bool isAgreed) {
      return [this, isAgreed] {
        isAgreed_ = isAgreed;
        close();
      };
    };
    Button& main = button("confirm", answers(!doesHarm));
    Button& other = button("cancel", answers(doesHarm));
    if (doesHarm) other.key = "Y";  // N must never agree
    // A question that came unasked gets a letter as its main key and no focus, so a Return meant
    // for something else does not answer it.
    if (answers_.isUnasked) main.key = doesHarm ? "N" : "Y";
    else focus("confirm");
  }

  bool takes(const std::string& key) override {
    const bool refuses = key == "Escape" && !answers_.mustAnswer;
    // Closing is enough to refuse, as isAgreed_ is still false.
    if (refuses) close();
    return refuses;
  }

  std::function<void()> yes_, no_;
  Answers answers_;
  bool isAgreed_ = false;
};

class PetitionWin : public SpeechWin {
 public:
  explicit PetitionWin(Petition petition)
      : SpeechWin({.layout = "dialogs/petition", .veil = .25, .place = bottom}, petition.speech),
        petition_(std::move(petition)) {
    closed = petition_.closed;
  }

 private:
  void fill() override {
    SpeechWin::fill();
    texts({{"office", petition_.office}, {"confirm", petition_.isOffer ? "准奏" : "知道了"}});
    // An offer is granted with Y, while a notice, which has no second button, is put away with
    // Return.
    button("confirm", [this] { answer(petition_.granted); }).key = petition_.isOffer ? "Y" : "Return";
    button("cancel", [this] { close(); }).visible = petition_.isOffer;
  }

  Petition petition_;
};

}  // namespace

void openPetition(Node& layer, Petition petition) { open<PetitionWin>(layer, std::move(petition)); }

void openAlert(Node& layer, Speech speech, std::function<void()> closed) {
  open<AlertWin>(layer, std::move(speech))->closed = std::move(closed);
}

void openAnnouncement(Node& layer, std::string content, bool isAwaited, std::function<void()> closed) {
  open<AnnouncementWin>(layer, std::move(content), isAwaited)->closed = std::move(closed);
}

void openConfirm(Node& layer, Speech speech, std::function<void()> yes, std::function<void()> no,
                 std::function<void()> closed, Answers answers) {
  open<ConfirmWin>(layer, std::move(speech), std::move(yes), std::move(no), std::move(closed), std::move(answers));
}
