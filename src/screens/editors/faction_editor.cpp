#include "realm/game/editing/faction_draft.hpp"
#include "screens/editors/editor_window.hpp"
#include "screens/editors/editors.hpp"
#include "stage/put.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/pictures/emblem.hpp"
#include "toolkit/pictures/looks.hpp"

using namespace stage;

namespace {

class SetMoneyExchangeWin : public EditorWindow {
 public:
  SetMoneyExchangeWin(Influence edited, Refresh applied)
      : EditorWindow("editors/setmoneyexchange", std::make_shared<FactionDraft>(edited), helpPage, std::move(applied)) {
  }

 private:
  using FlagPart = FactionDraft::FlagPart;
  static constexpr int helpPage = 56;

  FactionDraft& faction() const { return draft<FactionDraft>(); }

  void fill() override {
    EditorWindow::fill();
    texts({{"money_held", "现有 " + doNumber(std::trunc(faction().live->Money), "两")},
           {"food_held", "现有 " + doNumber(std::trunc(faction().live->Food), "石")},
           {"title_clear_mask", "当前地图迷雾共" + numberText(faction().countFog()) + "片"}});
    tabs("clear_mask", 2, faction().clearsFog ? 2 : 1, [this](int choice) {
      faction().clearsFog = choice == 2;
      refill();
    });
    putPalette("flag_color", FlagPart::cloth);
    putPalette("text_color", FlagPart::letter);
    setFlag();
  }

  void setFlag() {
    constexpr double size = 8;
    Holder& holder = piece<Holder>("flag");
    holder.removeAll();
    holder.add(Emblem::flag(flagOf(faction().copy), size), (holder.w - flagSize.x * size) / 2,
               (holder.h - flagSize.y * size) / 2);
    piece<Text>("state").set(faction().copy->InfluenceName, false);
  }

  void putPalette(const std::string& name, FlagPart part) {
    constexpr int columns = 8;
    constexpr double rim = 7;
    Holder& holder = piece<Holder>(name);
    holder.removeAll();
    const double side = holder.w / columns;
    int i = 0;
    for (const std::string& colour : FactionDraft::palette(part)) {
      Button& square = Put(holder).button({i % columns * side, i / columns * side, side, side}, "choice", "",
                                          [this, part, colour] { paintFlag(part, colour); });
      square.rename(name + std::to_string(i++));
      square.choose(colour == faction().colour(part));
      Put(square).rect({rim, rim, side - 2 * rim, side - 2 * rim}, unsigned(std::stoul(colour, nullptr, 16)));
    }
  }

  void paintFlag(FlagPart part, const std::string& colour) {
    if (const std::string why = faction().paint(part, colour); !why.empty()) alert(why);
    refill();
  }
};

}  // namespace

void openMoneyExchange(Influence faction, Refresh applied) {
  open<SetMoneyExchangeWin>(global().winContainer, faction, std::move(applied));
}
