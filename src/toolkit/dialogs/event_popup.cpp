#include "toolkit/dialogs/event_popup.hpp"

#include "stage/multi_loader.hpp"
#include "stage/utf8.hpp"
#include "stage/window.hpp"
#include "store/news.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/music.hpp"
#include "toolkit/officers/manners.hpp"

using namespace stage;

namespace {

class CityEventWin : public Window {
 public:
  CityEventWin(news::Event event, double delay)
      : Window({.layout = "dialogs/cityevent", .veil = .7, .place = small}), event_(std::move(event)), delay_(delay) {}

 private:
  void fill() override {}

  void opened() override {
    showTitle();
    showContent();
    showPicture();
    button("confirm", [this] { close(); });
    if (!event_.sound.empty()) setGameVoice2URL(event_.sound);
    show("time", delay_ > 0);
    if (delay_ <= 0) return;
    stage()->clock.after(*this, delay_, [this] {
      if (!global().isExitAsked) piece<Button>("confirm").push();  // else it lies unread under the question
    });
    stage()->clock.tween(piece("time"), &Node::scaleX, 0, delay_ / 1000, Ease::linear);
  }

  // The slip is as long as the title.
  void showTitle() {
    constexpr double longest = 540, ends = 50;
    auto& title = piece<Text>("title");
    title.set(event_.title);
    title.h = std::min(longest, double(utf8::length(event_.title)) * title.look.size);
    piece<Skin>("slip").h = title.h + ends;
    show("slip", !event_.title.empty());
  }

  // A long text makes the popup higher; beyond that it is set smaller.
  void showContent() {
    constexpr double highest = 330;
    auto& content = piece<Text>("content");
    content.set(saidToPlayer(event_.content), event_.html);
    if (content.textHeight() < 2 * content.look.size) {
      content.look.align = 'c';
      content.set(saidToPlayer(event_.content), event_.html);
    }
    resize("words", std::clamp(content.textHeight() + 8, content.h, std::max(content.h, highest)));
  }

  // The moving version drifts across a picture that is a little larger than its frame. It loses sky: people stand at
  // the lower edge.
  void showPicture() {
    constexpr double beyond = .06, driftSeconds = 7, fadeSeconds = .2;
    const bool moving = global().myMember.ShowEvent > 0;
    const std::string name = shownToPlayer(eventPictureOf(event_, moving));
    if (name.empty()) return;
    auto& frame = piece<Holder>("icon");
    const double scale = moving ? 1 + beyond : 1;
    const Placing placing{.y = frame.h * (1 - scale),
                          .width = frame.w * scale,
                          .height = frame.h * scale,
                          .fit = Fit::cover,
                          .fade = fadeSeconds};
    Node& shown = MultiLoader(name, frame, placing);
    shown.mask = Box{0, 0, frame.w, frame.h};
    if (moving) stage()->clock.tween(shown, &Node::x, -frame.w * beyond, driftSeconds, Ease::smooth);
  }

  bool takes(const std::string& key) override {
    if (key != "Space") return false;
    piece<Button>("confirm").push();
    return true;
  }

  news::Event event_;
  double delay_;
};

}  // namespace

std::string eventPictureOf(const news::Event& event, bool moving) {
  if (event.mode <= 0) return event.image;
  return "layouts/event/e" + std::to_string(event.mode) + (moving ? "" : "v");
}

void openEvent(news::Event event, std::function<void()> closed, double delay) {
  open<CityEventWin>(global().winContainer, std::move(event), delay)->closed = std::move(closed);
}
