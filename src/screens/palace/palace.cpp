#include "screens/palace/palace.hpp"

#include "base/number_text.hpp"
#include "base/text.hpp"
#include "realm/affairs/court/supplies.hpp"
#include "realm/world/city/attached.hpp"
#include "realm/world/city/palace.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/goods/speciality.hpp"
#include "realm/world/officer/identity.hpp"
#include "screens/palace/palace_commands.hpp"
#include "screens/palace/palace_pages.hpp"
#include "stage/theme.hpp"
#include "stage/window.hpp"
#include "store/story.hpp"
#include "toolkit/dialogs/list_picker.hpp"
#include "toolkit/global/changes.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/officers/presence.hpp"

namespace {

class CityAffairL500Win : public stage::Window {
 public:
  CityAffairL500Win(City palace, PlayedGame game) : Window({.layout = "palace/palace"}), palace_(palace), game_(game) {}

 private:
  enum Page { halls = 1, supplies, court };

  void opened() override {
    whenChanged(*this, [this] { refill(); });
  }

  void fill() override {
    const Influence host = palace_.influence();
    const Hero king = getKing(host);
    const Palace& stores = palace_->extra.king_palace;
    // What an emperor thinks of himself is nobody's concern.
    const auto owed = [&](double figure) { return king == host.Leader() ? "—" : numberText(figure); };
    putPortrait(piece<stage::Holder>("icon"), king);
    texts({{"king", king.FullName()},
           {"dignity", isPastKing(king) ? "寄居天子" : "当今皇帝"},
           {"opinion", owed(host->extra.king_opinion)},
           {"contribution", owed(host->extra.king_contribution)},
           {"money", doNumber(stores.money, "两")},
           {"food", doNumber(stores.food, "石")},
           {"store", fmt::format("{}种", stores.store.size())},
           {"supplied", getMainCity(palace_).Name() + " · " + supplyNote()}});
    button("show_store", [this] { showStore(); });
    button("relocate", [this] { openCourtRelocation(palace_, game_); });
    button("supervise", [this] { openMineSupervision(palace_, game_); });
    button("rally", [this] { openVolunteerCall(palace_, game_); });
    tabs("tab", court, page_, [this](int page) { change(page_, Page(page)); });
    fillPage(king);
  }

  void fillPage(Hero king) {
    auto& page = piece<stage::Holder>("page");
    page.removeAll();
    button("study", [this] { openHallStudy(palace_, hall_, game_); }).visible = page_ == halls;
    show("confirm", page_ != supplies);
    switch (page_) {
      case halls:
        putHalls(page, palace_, hall_, [this](Hall hall) { change(hall_, hall); });
        return offer(fmt::format("扩建{}", palaceHalls[std::size_t(hall_)].name),
                     [this] { openHallExtension(palace_, hall_, game_); });
      case supplies: return putSupplies(page, palace_);
      case court: putCourt(page, king); return offer("荐官入朝", [this] { openCourtAppointment(palace_, game_); });
    }
  }

  void offer(const std::string& caption, std::function<void()> action) {
    text("confirm", caption);
    button("confirm", std::move(action));
  }

  template <class T> void change(T& member, T value) {
    member = value;
    refill();
  }

  std::string supplyNote() const {
    std::vector<std::string> unpaid;
    for (const Supply& supply : getSupplies(palace_))
      if (!supply.isPaid) unpaid.emplace_back(supply.name);
    return unpaid.empty() ? "本月供奉齐备" : join(unpaid, "、") + "本月未供";
  }

  void showStore() const {
    ListEntries goods;
    for (const auto& [good, count] : palace_->extra.king_palace.store)
      goods.push_back({.name = good.text(),
                       .note = doNumber(count),
                       .emblem = {.picture = getSpeciality(palace_.story(), good)->IconPath}});
    pickOne("御府所藏", std::move(goods));
  }

  City palace_;
  const PlayedGame game_;
  Page page_ = halls;
  Hall hall_{};
};

}  // namespace

void openPalace(City place, PlayedGame game) { stage::open<CityAffairL500Win>(global().winContainer, place, game); }
