// Envoys or lords step before the throne, and one of them is answered.
#include "base/number_text.hpp"
#include "realm/throne/audience/hearing.hpp"
#include "realm/world/faction/relations.hpp"
#include "screens/audience/court.hpp"
#include "store/story.hpp"
#include "toolkit/global/changes.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/halls/parley.hpp"
#include "toolkit/tables/cells.hpp"

using namespace stage;

namespace {

constexpr std::size_t seats = 8;

class InfluenceMeeting2King2ServeWin : public ParleyWindow {
 public:
  InfluenceMeeting2King2ServeWin(std::shared_ptr<Audience> audience, bool envoys, std::function<void()> answered,
                                 std::function<void()> next)
      : ParleyWindow("audience/influencemeeting2king2serve", true),
        audience_(std::move(audience)),
        waiting_(getWaiting(*audience_, envoys)),
        chosen_(waiting_.front()) {
    // The answer holds from the moment it is given; however the window goes, it is told once.
    closed = whileGameRuns([this, answered = std::move(answered), next = std::move(next)] {
      if (!answer_) return;
      const std::function<void()> after = isNextCalled_ ? next : std::function<void()>();
      if (!answer_->result.empty()) alert(answer_->result, after);
      answered();
      if (answer_->result.empty() && after) after();
    });
  }

 private:
  void peopleHall() override {
    stageThroneHall(hall(), audience_->king());
    for (std::size_t place = 0; const CourtEntry* entry : waiting_) hall().add(entry->hero, courtMat(place++));
    hall().figureOf(chosen_->hero)->walkTo(courtCarpet, Stance::bow);
  }

  void opened() override {
    for (const char* ground : {"hall", "foot.band", "foot.content", "foot.left", "foot.right"})
      piece(ground).on(On::click, [this](Event&) {
        if (answer_) callNext();
      });
  }

  void fillHall() override {
    const CourtPlea plea = getCourtPlea(*chosen_);
    const Influence player = audience_->faction(), guest = chosen_->faction;
    seat(left, chosen_->hero);
    seat(right, audience_->king());
    if (answer_) say(right, answer_->reply);
    else say(left, plea.words);
    texts({{"top.title", guest->InfluenceName + "·" + plea.title},
           {"top.standing",
            fmt::format("与我方 {}　　天子好感 {}　　贡献 {}", tieCell(player, guest).text,
                        numberText(guest->extra.king_opinion), numberText(guest->extra.king_contribution))}});
    texts({{"foot.choices.ifGranted", "准：" + plea.ifGranted}, {"foot.choices.ifRefused", "驳：" + plea.ifRefused}});
    putWaiting();
    show("foot.choices", !answer_);
    show("foot.proceed", bool(answer_));
    button("foot.choices.confirm", [this] { decide(true); });
    button("foot.choices.cancel", [this] { decide(false); });
    button("foot.proceed", [this] { callNext(); });
    button("top.close", [this] { close(); });
  }

  void putWaiting() {
    for (std::size_t place = 0; place < seats; ++place) {
      const std::string path = fmt::format("top.entry{}", place + 1);
      show(path, place < waiting_.size());
      if (place >= waiting_.size()) continue;
      CourtEntry* entry = waiting_[place];
      const double friendliness = getInfluenceFriendly2League(audience_->faction(), entry->faction->ID);
      text(path, entry->faction->InfluenceName + "·" + numberText(std::trunc(friendliness)));
      button(
          path, [this, entry] { call(entry); }, !answer_ || entry == chosen_)
          .choose(entry == chosen_);
    }
  }

  void call(CourtEntry* entry) {
    if (answer_ || entry == chosen_) return;
    hall().figureOf(chosen_->hero)->walkBack();
    chosen_ = entry;
    hall().figureOf(chosen_->hero)->walkTo(courtCarpet, Stance::bow);
    refill();
  }

  void callNext() {
    isNextCalled_ = true;
    close();
  }

  void decide(bool isGranted) {
    if (answer_) return;
    answer_ = answerAtCourt(*audience_, *chosen_, isGranted);
    hall().figureOf(chosen_->hero)->pose(isGranted ? Stance::kneel : Stance::stand);
    refill();
  }

  const std::shared_ptr<Audience> audience_;
  const std::vector<CourtEntry*> waiting_;
  CourtEntry* chosen_;
  std::optional<CourtAnswer> answer_;
  bool isNextCalled_ = false;  // else he has had enough for now
};

}  // namespace

void openCourtHearing(std::shared_ptr<Audience> audience, bool envoys, std::function<void()> answered,
                      std::function<void()> next) {
  if (getWaiting(*audience, envoys).empty()) return;
  open<InfluenceMeeting2King2ServeWin>(global().winContainer, std::move(audience), envoys, std::move(answered),
                                       std::move(next));
}
