// One window for every decree and edict: the choices, then the memorial, then the emperor's consent.
#include "realm/throne/decrees/decree.hpp"
#include "realm/world/officer/officials.hpp"
#include "screens/audience/court.hpp"
#include "screens/decrees/decrees.hpp"
#include "store/story.hpp"
#include "toolkit/dialogs/description.hpp"
#include "toolkit/dialogs/list_picker.hpp"
#include "toolkit/dialogs/officer_picker.hpp"
#include "toolkit/dialogs/text_entry.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/halls/parley.hpp"
#include "toolkit/tables/cells.hpp"

using namespace stage;

namespace {

constexpr std::size_t longestStateName = 2;

ListEntries entriesOf(const StoryInfo& story, const DecreeOffers& offers) {
  ListEntries entries;
  for (const DecreeOffer& offer : offers)
    entries.push_back({.name = offer.name,
                       .order = offer.order,
                       .id = offer.id,
                       .value = offer.value,
                       .note = offer.note,
                       .emblem = story.influences[offer.id] ? factionCell(story.influences[offer.id]) : TableCell(),
                       .dead = offer.unfit});
  return entries;
}

DecreeOffers picksOf(const ListEntries& entries) {
  DecreeOffers picks;
  for (const ListEntry& entry : entries) picks.push_back({.name = entry.name, .id = entry.id, .value = entry.value});
  return picks;
}

class DecreeWindow : public ParleyWindow {
 public:
  DecreeWindow(Motion motion, DecreeIssued issued)
      : ParleyWindow("decrees/decree", true), motion_(std::move(motion)), issued_(std::move(issued)) {
    const std::vector<Hero> able = fittestFirst(getFreeProposers(motion_.sitting),
                                                [](Hero hero) { return hero.Intelligence() + hero.Knowledge(); });
    if (!able.empty()) chooseProposer(motion_, able.front());
    takeUsualOffers();
  }

 private:
  enum class Step { choosing, submitted, replied };

  void peopleHall() override {
    stageThroneHall(hall(), motion_.sitting.king);
    std::size_t place = 0;
    for (Hero hero : motion_.sitting.proposers) hall().add(hero, courtMat(place++), Stance::kneel);
  }

  void fillHall() override {
    const Decree decree = describeDecree(motion_);
    texts({{"top.title", decree.title}, {"top.about", decree.about}});
    const auto& about = piece<Text>("top.about");
    auto& ground = piece<Skin>("top.ground");
    ground.h = about.y - ground.y + about.textHeight() + 24;
    seat(left, motion_.proposer);
    seat(right, motion_.sitting.king);
    show("foot.form", step_ == Step::choosing);
    button("foot.help", [page = decree.help] { openHelp(page); });
    button("foot.cancel", [this] { close(); });
    offer(
        "foot.proceed", [this] { proceed(); }, step_ == Step::choosing ? whyNotMoved(motion_) : "");
    text("foot.proceed", step_ == Step::choosing ? "上奏" : step_ == Step::submitted ? "恭请圣裁" : "领旨");
    if (step_ == Step::choosing) fillForm(decree);
    else if (step_ == Step::submitted) say(left, decree.memorial(motion_));
    else say(right, decree.reply(motion_));
  }

  void fillForm(const Decree& decree) {
    say(left, "");
    text("foot.form.proposer", motion_.proposer ? motion_.proposer.FullName() : "请选择");
    button("foot.form.proposer", [this] { pickProposer(); });
    text("foot.form.terms", decree.terms ? decree.terms(motion_) : "");
    for (int index = 0; index < Motion::mostChoices; ++index) {
      const std::string number = std::to_string(index + 1), label = "foot.form.label" + number,
                        field = "foot.form.choice" + number;
      const DecreeChoice* choice = index < std::ssize(decree.choices) ? &decree.choices[index] : nullptr;
      const bool isAsked = choice && (!choice->applies || choice->applies(motion_));
      show(label, isAsked);
      show(field, isAsked);
      if (!isAsked) continue;
      text(label, choice->label);
      text(field, captionOf(*choice, index));
      button(
          field, [this, index] { pick(index); }, choice->way != DecreeChoice::fixed);
    }
  }

  // All that is asked for is filled in, so that the usual decree needs only 上奏.
  void takeUsualOffers() {
    for (int index = 0; index < std::ssize(describeDecree(motion_).choices); ++index) {
      const DecreeChoice choice = describeDecree(motion_).choices[index];
      const bool isOpen = !motion_.has(index) && !choice.missing.empty() &&
                          (!choice.applies || choice.applies(motion_)) &&
                          (!choice.shut || choice.shut(motion_).empty());
      DecreeOffers offers = isOpen ? choice.offers(motion_) : DecreeOffers();
      std::erase_if(offers, [](const DecreeOffer& offer) { return !offer.unfit.empty(); });
      offers.resize(std::min<std::size_t>(offers.size(), choice.suggests));
      if (!offers.empty()) chooseForDecree(motion_, index, std::move(offers));
    }
  }

  std::string captionOf(const DecreeChoice& choice, int index) const {
    if (choice.way == DecreeChoice::fixed) return choice.title;
    const DecreeOffers& picks = motion_.chosen[index];
    if (picks.empty()) return choice.missing.empty() ? "可不选" : "请选择";
    if (picks.size() == 1) return picks.front().name;
    return picks.front().name + "等" + (motion_.city(index) ? std::to_string(picks.size()) + "城" : "");
  }

  void pickProposer() {
    OfficerChoice choice{.heroes = getFreeProposers(motion_.sitting), .title = "选择提案人"};
    if (motion_.proposer) choice.chosen = {motion_.proposer};
    pickOfficers(choice, whileOpen([this](const std::vector<Hero>& heroes) {
                   chooseProposer(motion_, heroes.empty() ? Hero() : heroes.front());
                   takeUsualOffers();
                   refill();
                 }));
  }

  void pick(int index) {
    const DecreeChoice choice = describeDecree(motion_).choices[index];
    if (const std::string shut = choice.shut ? choice.shut(motion_) : ""; !shut.empty()) return alert(shut);
    const auto take = whileOpen([this, index](const DecreeOffers& picks) {
      chooseForDecree(motion_, index, picks);
      takeUsualOffers();
      refill();
    });
    if (choice.way == DecreeChoice::stateName)
      return askForText(
          {.title = choice.title, .text = motion_.pick(index).name, .longest = longestStateName},
          [take](const std::string& name) { take(name.empty() ? DecreeOffers() : DecreeOffers{{.name = name}}); });
    const DecreeOffers offers = choice.offers(motion_);
    if (offers.empty()) return alert("“" + choice.label + "”一项，眼下没有合乎此诏所求的。");
    if (choice.way == DecreeChoice::officer) return pickOfficer(choice.title, offers, motion_.hero(index), take);
    if (choice.way == DecreeChoice::several)
      return pickFromList({.title = choice.title,
                           .entries = entriesOf(motion_.story(), offers),
                           .chosen = entriesOf(motion_.story(), motion_.chosen[index]),
                           .several = true},
                          [take](const ListEntries& entries) { take(picksOf(entries)); });
    pickOne(choice.title, entriesOf(motion_.story(), offers),
            [take](const ListEntry& entry) { take(picksOf({entry})); });
  }

  void pickOfficer(const std::string& title, const DecreeOffers& offers, Hero chosen,
                   const std::function<void(const DecreeOffers&)>& take) {
    OfficerChoice choice{.order = OfficerChoice::asGiven, .title = title};
    for (const DecreeOffer& offer : offers) choice.heroes.push_back(motion_.story().heroes[offer.id]);
    choice.note = [offers](Hero hero) { return std::ranges::find(offers, hero->ID, &DecreeOffer::id)->note; };
    if (chosen) choice.chosen = {chosen};
    pickOfficers(choice, [take](const std::vector<Hero>& heroes) {
      DecreeOffers picks;
      for (Hero hero : heroes) picks.push_back({.name = hero.FullName(), .id = hero->ID});
      take(picks);
    });
  }

  void proceed() {
    if (step_ == Step::replied) return enact();
    if (step_ == Step::submitted) return goTo(Step::replied);
    if (const std::string refusal = whyNotMoved(motion_); !refusal.empty()) return alert(refusal);
    const MotionText question = describeDecree(motion_).question;
    if (question) confirm(question(motion_), whileOpen([this] { goTo(Step::submitted); }));
    else goTo(Step::submitted);
  }

  void goTo(Step step) {
    step_ = step;
    if (HallFigure* figure = hall().figureOf(motion_.proposer); figure && step == Step::submitted)
      figure->walkTo(courtCarpet, Stance::bow);
    refill();
  }

  void enact() {
    const Enactment enactment = issueDecree(motion_);
    const Hero speaker = motion_.kind == DecreeKind::edict ? motion_.proposer : Hero();
    if (!enactment.notice.empty()) addInformationWin({.content = enactment.notice, .hero = speaker});
    answer(enactment.done ? issued_ : DecreeIssued(), enactment.lordDealtWith);
  }

  Motion motion_;
  DecreeIssued issued_;
  Step step_ = Step::choosing;
};

}  // namespace

void openDecree(DecreeKind kind, DecreeSitting sitting, DecreeIssued issued) {
  open<DecreeWindow>(global().winContainer, Motion{.kind = kind, .sitting = std::move(sitting)}, std::move(issued));
}
