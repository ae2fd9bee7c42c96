// The ruler hears a prisoner and his judges, and passes sentence.
#include "realm/throne/rites/trial.hpp"

#include "base/number_text.hpp"
#include "realm/world/faction/codes.hpp"
#include "realm/world/faction/names.hpp"
#include "realm/world/officer/age.hpp"
#include "realm/world/officer/comments.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/offices.hpp"
#include "realm/world/officer/whereabouts.hpp"
#include "realm/world/offices/offices.hpp"
#include "screens/council/rites.hpp"
#include "store/story.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/halls/hall_window.hpp"
#include "toolkit/officers/manners.hpp"
#include "toolkit/officers/presence.hpp"

using namespace stage;

namespace {

constexpr HallSpot bench{1240, 506, 250}, dock{1240, 770, 250, true};
// They fill from the bench outwards.
constexpr HallSpot advisersPlaces[] = {{985, 610, 210},        {1495, 610, 210, true}, {855, 610, 210},
                                       {1615, 610, 210, true}, {725, 610, 210},        {1735, 610, 210, true},
                                       {1060, 800, 225},       {1420, 800, 225, true}, {1560, 800, 225, true}};

// The window turns on speaker_ and words_: hear() sets both and refills, and putSpeaker() shows
// them. A sentence ends the hearing and closes the window.
class InfluenceTrialWin : public HallWindow {
 public:
  // speaker_ is left empty, so these first words are shown as the jailer's until somebody is
  // heard.
  InfluenceTrialWin(Hero prisoner, PlayedGame game)
      : HallWindow("council/influencetrial"),
        game_(game),
        prisoner_(prisoner),
        words_("回禀陛下，犯人" + prisoner.FullName() + "已经带到，请陛下发落。") {}

 private:
  void peopleHall() override {
    const Influence faction = prisoner_.influence();
    hall().paintAs(faction->CultureID == cultureCode::nomad ? "images/hall/trial-steppe" : "images/hall/trial");
    if (faction.Leader()) hall().add(faction.Leader(), bench, Stance::kneel);
    const HallSpot* place = advisersPlaces;
    for (Id office : getJudicialOffices()) {
      // A place is used up only when somebody is put in it, so vacant offices leave no gaps.
      // Whoever already has a figure is passed over, be it the ruler on the bench or a holder of
      // two offices, and so is a holder who is a prisoner. There are nine places, so the offices
      // must not bring more than nine people.
      const Hero holder = getHero2InfluenceConferment(faction, office);
      if (holder && !hall().figureOf(holder) && !isPrisoner(holder))
        hall().add(holder, *place++).label(holder.FullName(), [this, holder] { hear(holder); });
    }
    hall().add(prisoner_, dock, Stance::kneel).label(prisoner_.FullName(), [this] { hear(prisoner_); });
  }

  void fillHall() override {
    putFile();
    putSpeaker();
    button("foot.hero1", [this] { hear(prisoner_); }).choose(speaker_ == prisoner_);
    // The first button is the prisoner's. The number is raised before use, so the offices start at
    // foot.hero2, and the layout needs one such button for each judicial office.
    int number = 1;
    for (Id office : getJudicialOffices()) {
      const Hero holder = getHero2InfluenceConferment(prisoner_.influence(), office);
      const std::string path = fmt::format("foot.hero{}", ++number);
      text(path, getConfermentName(prisoner_.influence(), office));
      // A vacant office keeps its name, but its button does not work. The holder is tested before
      // the comparison because at the opening speaker_ is empty too, and vacant offices would
      // otherwise be marked as speaking.
      button(
          path, [this, holder] { hear(holder); }, bool(holder))
          .choose(holder && speaker_ == holder);
    }
    button("foot.action1", [this] { sentence(Sentence::execution); });
    button("foot.action2", [this] { sentence(Sentence::exile); });
    button("foot.action3", [this] { sentence(Sentence::reinstatement); });
    button("top.close", [this] { close(); });
  }

  void putFile() {
    // Charge, informer and office may each come back as empty text; a plain "none" is written
    // then.
    const auto orNone = [](const std::string& words) { return words.empty() ? "无" : words; };
    // A prisoner in no city gives an empty home, and the age is then written without a place after
    // it.
    const City home = getCity2Place(prisoner_);
    putPortrait(piece<Holder>("top.prisoner_icon"), prisoner_);
    texts({{"top.prisoner_name", "犯人·" + prisoner_.FullName()},
           {"top.charge", orNone(showHeroCharge(prisoner_))},
           {"top.informer", orNone(prisoner_.story().heroes[prisoner_->extra.informer_charge].FullName())},
           {"top.time", numberText(getMonthsInPrison(prisoner_)) + "个月"},
           {"top.offical", orNone(getOfficalFullName2(prisoner_))},
           {"top.age", fmt::format("{}岁{}", getHeroAge(prisoner_), home ? "·" + home.Name() : "")}});
  }

  void putSpeaker() {
    if (speaker_) putPortrait(piece<Holder>("foot.hero_icon"), speaker_, true);
    else picture("foot.hero_icon", "images/waiter", Fit::cover);
    // The name is worked out even when nobody has been heard yet, but the next line then puts the
    // jailer in its stead.
    const std::string name = speaker_ == prisoner_ ? "犯人·" + prisoner_.FullName() : getOfficalFullName(speaker_);
    texts({{"foot.hero_name", speaker_ ? name : "狱卒"}, {"foot.hero_talk", saidToPlayer(words_)}});
  }

  void hear(Hero speaker) {
    // Asking the same person twice changes nothing, so pressing again does not draw another
    // opinion. Hearing somebody else and coming back does.
    if (speaker == speaker_) return;
    // The former speaker straightens up before the new one bows. This must come before speaker_ is
    // overwritten, as that is the last record of who spoke.
    if (HallFigure* former = standingFigure(speaker_)) former->pose(Stance::stand);
    if (HallFigure* figure = standingFigure(speaker)) figure->pose(Stance::bow);
    speaker_ = speaker;
    // The prisoner makes his plea, while a judge gives one opinion drawn at random from those he
    // holds.
    words_ = speaker == prisoner_ ? getPlea(prisoner_) : global().random.pick(getOpinions(prisoner_, speaker));
    if (words_.empty()) words_ = "……";
    refill();
  }

  // Gives the figure whose pose may be changed, or null. The prisoner and the ruler are left out
  // because they kneel throughout, and a judge who can be heard may have no figure in the hall.
  HallFigure* standingFigure(Hero hero) {
    return hero && hero != prisoner_ && !isLeader2Influence(hero) ? hall().figureOf(hero) : nullptr;
  }

  void sentence(Sentence passed) {
    // A refused sentence leaves the window open and the prisoner's case as it was, so another can
    // be tried.
    if (const std::string refusal = whyNotSentence(prisoner_, passed); !refusal.empty()) return alert(refusal);
    alert(passSentence(prisoner_, passed));
    // The change is announced after the sentence has taken effect, so that those who listen read
    // the new state.
    game_.changed();
    close();
  }

  const PlayedGame game_;
  Hero prisoner_, speaker_;  // nobody: the jailer
  std::string words_;
};

}  // namespace

void openInfluenceTrial(Hero prisoner, PlayedGame game) {
  open<InfluenceTrialWin>(global().winContainer, prisoner, game);
}
