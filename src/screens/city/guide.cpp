/*
 * Lays a dark veil over the city window with a hole around the pieces being explained, and a card
 * of text in the middle. Each tap clears everything and draws the next step from the table, until
 * the tap on the last one removes the guide. Pieces are looked up by name in the layout at each
 * step.
 */
#include "screens/city/guide.hpp"

#include "stage/put.hpp"
#include "stage/theme.hpp"

using namespace stage;

namespace {

struct GuideStep {
  const char *first, *last;  // the pieces that are lit, with all between them
  const char *title, *text;
};

constexpr GuideStep steps[] = {
    {"page", "page", "城景",
     "这就是你的城。点朱红的空地即可营建，点已有的建筑可以入内。再点一次“城景”，便是全城的数字。"},
    {"menu02", "menu09", "命令", "政务、人事、军事等命令分列各页。官员每旬只办一事；灰色的命令，下面写着缘由。"},
    {"figures", "msgcontent", "要务", "本城缺什么，谁在赶来，都列在这里。点一条，直接去办。"},
    {"last", "information", "巡视", "左右箭头或方向键换城。不明白的数字，把指针停在上面就有解释。"}};

// Pieces give their set size, other nodes the size of what they hold. A name that is not found
// gives an empty box.
Box boxOf(const Layout& layout, const char* name) {
  const Node* piece = layout.find(name);
  if (!piece) return {};
  const auto* sized = dynamic_cast<const Piece*>(piece);
  return sized ? Box{piece->x, piece->y, sized->w, sized->h} : Box{piece->x, piece->y, piece->own().w, piece->own().h};
}

class CityGuide : public Piece {
 public:
  explicit CityGuide(const Layout& layout) : Piece(layout.designWidth, layout.designHeight), layout_(layout) {
    rename("help_win");
    // Taps on the card and the veil count as taps on the guide itself.
    mouseChildren = false;
    on(On::click, [this](Event&) { advance(); });
    putStep();
  }

 private:
  // The step is raised before the test, so putStep never reads past the table: with four steps the
  // fourth tap makes it 4 and closes the guide.
  void advance() {
    if (++step_ < std::size(steps)) return putStep();
    remove();
  }

  void putStep() {
    constexpr double air = 8, dark = .72, cardWidth = 640, cardHeight = 300, inset = 36;
    removeAll();
    const GuideStep& step = steps[step_];
    const Box pieces = boxOf(layout_, step.first).joined(boxOf(layout_, step.last));
    const Box lit{pieces.x - air, pieces.y - air, pieces.w + 2 * air, pieces.h + 2 * air};
    const Put on(*this);
    // Above and below span the full width; left and right are only as high as the hole. No two
    // overlap, which would show as a darker patch.
    for (const Box& around : {Box{0, 0, w, lit.y}, Box{0, lit.y + lit.h, w, h - lit.y - lit.h},
                              Box{0, lit.y, lit.x, lit.h}, Box{lit.x + lit.w, lit.y, w - lit.x - lit.w, lit.h}})
      on.rect(around, theme::veil, dark);
    on.skin(lit, "focus");
    const Box card{(w - cardWidth) / 2, (h - cardHeight) / 2, cardWidth, cardHeight};
    on.skin(card, "tip");
    on.text({card.x + inset, card.y + 16, 300, 76}, step.title, {.font = "brush", .size = 54});
    on.text({card.x + inset, card.y + 100, card.w - 2 * inset, 150}, step.text, {.font = "prose"});
    on.text({card.x + inset, card.y + 30, card.w - 2 * inset, 52},
            fmt::format("点击继续　{} / {}", step_ + 1, std::size(steps)), {.font = "note", .align = 'r'});
  }

  // Held by reference: the layout must live as long as the guide, which is made inside it.
  const Layout& layout_;
  std::size_t step_ = 0;
};

}  // namespace

void showCityGuide(Layout& layout) { layout.make<CityGuide>(layout); }
