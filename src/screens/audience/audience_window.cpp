// The throne hall: the emperor's greeting, the ruler's figures at court, and all that he can take up there.
#include "base/number_text.hpp"
#include "realm/throne/audience/court_duel.hpp"
#include "realm/throne/decrees/decree.hpp"
#include "realm/world/faction/names.hpp"
#include "realm/world/faction/scores.hpp"
#include "screens/audience/court.hpp"
#include "screens/decrees/decrees.hpp"
#include "screens/duels/duels.hpp"
#include "screens/map/map.hpp"
#include "stage/rich.hpp"
#include "stage/theme.hpp"
#include "store/story.hpp"
#include "toolkit/dialogs/description.hpp"
#include "toolkit/dialogs/event_popup.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/global/spokesman.hpp"
#include "toolkit/halls/parley.hpp"

using namespace stage;

namespace {

constexpr int firstHelpPage = 150, helpPages = 3;
constexpr std::size_t itemsOfAPage = 3;

struct MenuItem {
  const char* caption;
  DecreeKind kind;
};
// The pages behind submenu2 to submenu6; one of a single item opens it at once. Before them comes that of the hearings.
const std::vector<MenuItem> decreePages[] = {
    {{"表彰诸侯", DecreeKind::reward}, {"贬黜诸侯", DecreeKind::demotion}, {"敕封诸侯", DecreeKind::ennoblement}},
    {{"广纳贤才", DecreeKind::talentSearch},
     {"擢拔将才", DecreeKind::militaryPost},
     {"缉拿钦犯", DecreeKind::prisoner}},
    {{"讨伐", DecreeKind::expedition}},
    {{"颁诏", DecreeKind::edict}},
    {{"合并诸侯", DecreeKind::fusion}, {"划归附庸", DecreeKind::vassal}, {"兼并诸侯", DecreeKind::annexation}}};

class InfluenceMeeting2KingWin : public ParleyWindow, public HasSpokesman {
 public:
  InfluenceMeeting2KingWin(Audience audience, PlayedGame game)
      : ParleyWindow("audience/influencemeeting2king"),
        audience_(std::make_shared<Audience>(std::move(audience))),
        game_(game) {}

  Hero spokesman() const override { return audience_->firstMinister(); }

 private:
  void peopleHall() override {
    stageThroneHall(hall(), audience_->king());
    for (std::size_t place = 0; Hero hero : audience_->attendants) hall().add(hero, courtMat(place++), Stance::kneel);
    if (!audience_->isSelfKing()) hall().add(audience_->faction().Leader(), courtCarpet, Stance::bow);
  }

  void opened() override {
    const std::optional<CourtDuel> duel = beginCourtDuel(audience_->city);
    if (!duel) return greet();
    const auto ended = whileOpen([this, event = duel->event](const DuelSeries& fought) { settle(event, fought); });
    alert(duel->announcement, whileOpen([series = duel->series, ended] { openDuel(series, ended); }));
  }

  void settle(Id event, const DuelSeries& fought) {
    const auto outcome = settleCourtDuel(audience_->faction(), event, fought, global().myMember.ShowEvent > 0);
    // The prize may be a new ruler, a new rank or a new flag.
    peopleHall();
    refreshMap();
    if (outcome) openEvent(*outcome, whileOpen([this] { greet(); }));
    else greet();
  }

  void greet() {
    greeting_ = audience_->isSelfKing() ? "众卿平身。有本早奏。" : getEmperorsGreeting(*audience_);
    refill();
  }

  void fillHall() override {
    const Influence faction = audience_->faction();
    // An emperor owes himself nothing.
    const auto owed = [this](double amount) { return audience_->isSelfKing() ? "—" : numberText(amount); };
    seat(left, audience_->isSelfKing() ? audience_->firstMinister() : faction.Leader());
    seat(right, audience_->king());
    text("foot.greeting", greeting_);
    texts({{"top.hero_name", getInfluenceStyleName(faction) + "·" + faction.Leader().FullName()},
           {"top.power", doNumber(getInfluencePower2(faction))},
           {"top.authority", doNumber(getInfluenceAuthority(faction))},
           {"top.energy", doNumber(getInfluenceEnergy(faction))},
           {"top.opinion", owed(faction->extra.king_opinion)},
           {"top.contribution", owed(faction->extra.king_contribution)}});
    button("top.map", [faction] { openInfluenceMeeting2King2Map(faction.story()); });
    button("top.show_data", [faction] { openInfluenceMeeting2King2Data(faction.story()); });
    for (int i = 0; i < helpPages; ++i) button(fmt::format("top.help{}", i + 1), [i] { openHelp(firstHelpPage + i); });
    button("top.close", [this] { close(); });
    putMenu();
  }

  void putMenu() {
    for (std::size_t page = 0; page <= std::size(decreePages); ++page)
      button(fmt::format("foot.submenu{}", page + 1), [this, page] { turnTo(page); }).choose(page == page_);
    for (std::size_t place = 0; place < itemsOfAPage; ++place) {
      const std::string path = fmt::format("foot.menu{}", place + 1);
      const bool isUsed = page_ > 0 || place < 2;
      show(path, isUsed);
      if (page_ > 0) putDecree(path, decreePages[page_ - 1][place]);
      else if (isUsed) putHearing(path, place == 0);
    }
    show("foot.standing", page_ > 0 && std::ranges::any_of(decreePages[page_ - 1], [this](const MenuItem& item) {
                            return isOutOfReach(item.kind);
                          }));
    text("foot.standing",
         fmt::format("实力与权威之和 {}，须超过所示之数", numberText(getCourtStanding(audience_->faction()))));
  }

  bool isOutOfReach(DecreeKind kind) const { return bool(whyNotMove(*audience_, kind).speaker); }

  void turnTo(std::size_t page) {
    if (page > 0 && decreePages[page - 1].size() == 1) moveDecree(decreePages[page - 1].front().kind);
    else page_ = page;
    refill();
  }

  void hear(bool envoys) {
    openCourtHearing(audience_, envoys, whileOpen([this] { reportBack(); }),
                     whileOpen([this, envoys] { hear(envoys); }));
  }

  void putHearing(const std::string& path, bool envoys) {
    const std::size_t waiting = getWaiting(*audience_, envoys).size();
    text(path, fmt::format("{} {}", envoys ? "外邦使者" : "诸侯奏请", waiting));
    button(
        path, [this, envoys] { hear(envoys); }, waiting > 0);
  }

  // One that is out of reach shows the standing it takes, and can still be pressed: the emperor says why not.
  void putDecree(const std::string& path, const MenuItem& item) {
    const std::string needed = coloured(" " + numberText(getStandingNeeded(item.kind)), theme::warning);
    text(path, item.caption + (isOutOfReach(item.kind) ? needed : ""));
    button(
        path, [this, kind = item.kind] { moveDecree(kind); }, true);
  }

  void moveDecree(DecreeKind kind) {
    if (const DecreeBar bar = whyNotMove(*audience_, kind); !bar.words.empty())
      return addInformationWin({.content = bar.words, .hero = bar.speaker});
    if (getFreeProposers(getSitting(*audience_)).empty()) return alert("随行官员皆已奏请，今日再无人可奏。");
    openDecree(kind, getSitting(*audience_), whileOpen([this, kind](Id lord) {
                 noteDecree(*audience_, kind, lord);
                 reportBack();
               }));
  }

  void reportBack() {
    refill();
    game_.changed();
  }

  const std::shared_ptr<Audience> audience_;
  const PlayedGame game_;
  std::string greeting_;  // none before a duel is over
  std::size_t page_ = 0;
};

}  // namespace

void stageThroneHall(HallScene& hall, Hero king) {
  constexpr HallSpot throne{1024, 438, 226, true};
  hall.paintAs("images/hall/audience");
  if (king) hall.add(king, throne, Stance::kneel);
}

void openInfluenceMeeting2King(Audience audience, PlayedGame game) {
  open<InfluenceMeeting2KingWin>(global().winContainer, std::move(audience), game);
}
