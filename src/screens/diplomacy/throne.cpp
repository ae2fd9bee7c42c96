#include "base/text.hpp"
#include "realm/affairs/dynasty/state_name.hpp"
#include "realm/world/faction/codes.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/names.hpp"
#include "realm/world/officer/portrait.hpp"
#include "screens/diplomacy/audiences.hpp"
#include "stage/put.hpp"
#include "stage/rich.hpp"
#include "store/factions.hpp"
#include "store/story.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/global/music.hpp"
#include "toolkit/halls/parley.hpp"
#include "toolkit/officers/manners.hpp"
#include "toolkit/pictures/emblem.hpp"

using namespace stage;

namespace {

class SetInfluenceNameWin : public Window {
 public:
  SetInfluenceNameWin(Influence faction, std::function<void()> done)
      : Window({.layout = "diplomacy/setinfluencename",
                .veil = .8,
                .closesAtVeil = false,
                .closesAtBack = false,
                .place = small}),
        faction_(faction),
        offered_(getStateNames(faction)) {
    closed = [this, done = std::move(done)] {
      if (isNamed_) alert("主公，国号已定为" + faction_->InfluenceName + "。", done);
      else if (done) done();
    };
  }

 private:
  std::string composed() const { return state_.empty() && style_.empty() ? faction_->InfluenceName : state_ + style_; }

  void fill() override {
    const std::string seat =
        offered_.provinces.empty() ? "" : "今吾等坐镇" + coloured(join(offered_.provinces, "、"), 0xFFFF00) + "。";
    text("description", softened(saidToPlayer("主公，我军已雄踞一方，立足于世。理应定出旗号，以彰出师之名。" + seat +
                                              "应取旗号为：")));
    text("influence_name", composed());
    picture("scene", shownToPlayer("images/hall/accession"), Fit::cover);
    show("no_states", offered_.states.empty());
    offer("content1", offered_.states, state_);
    offer("content0", offered_.styles, style_);
    hoist();
    button("confirm", [this] {
      isNamed_ = setStateName(faction_, composed());
      if (isNamed_) close();
      else alert("新国号不能为空。");
    });
  }

  void offer(const std::string& path, const std::vector<std::string>& names, std::string& chosen) {
    constexpr int columns = 5;
    constexpr double width = 196, height = 72, gap = 12;
    auto& grid = piece<EasingAction>(path);
    grid.content().removeAll();
    for (int i = 0; const std::string& name : names) {
      const int row = i / columns, column = i++ % columns;
      const auto choose = [this, &chosen, name] {
        chosen = name;
        refill();
      };
      Put(grid.content())
          .button({column * (width + gap), row * (height + gap), width, height}, "choice", name, choose)
          .choose(name == chosen);
    }
    grid.refreshScrollBar();
  }

  void hoist() {
    constexpr double size = 11;
    Holder& holder = piece<Holder>("banner");
    holder.removeAll();
    Put(holder).rect({0, 0, holder.w, holder.h}, 0x080403, .45);
    art::map::Faction flag = flagOf(faction_);
    flag.seal = firstCharacters(composed(), 1);
    holder.add(Emblem::flag(flag, size), (holder.w - flagSize.x * size) / 2, holder.h - flagSize.y * size - 60);
  }

  Influence faction_;
  StateNames offered_;
  std::string state_, style_;
  bool isNamed_ = false;
};

struct Urging {
  const char *plea, *refusal;
};
using Urgings = std::array<Urging, 4>;
// {室} is the house whose place he takes.
constexpr Urgings urgings{{
    {"江山半壁无主，我公岂有意乎？", "吾等{室}臣子，汝欲置我于不义？"},
    {"{室}将亡，安天下者，必我公也！", "不像话，不像话 ……"},
    {"我公已是一人之下，何不更进一步呢？", "此事之重大，非一时半刻能定夺。"},
    {"寰宇四海，{室}衰微，唯我公势大，如不更进一步，恐陛下身后……", "立国之事，容我三思。"},
}};
constexpr Urgings urgingsAbroad{{
    {"诸部纷争，久无共主，主公岂有意乎？", "诸部各有其长，汝欲置我于不义？"},
    {"安诸部者，必主公也！", "不像话，不像话……"},
    {"主公之上，唯有苍天，何不更进一步呢？", "此事之重大，非一时半刻能定夺。"},
    {"四方皆听主公号令，如不更进一步，恐人心离散……", "立国之事，容我三思。"},
}};

std::string houseBefore(Influence claimant) {
  for (Influence other : getAllInfluence2Show(claimant.story()))
    if (other != claimant && isOfHeartland(other) && other->StyleID == factionRank::emperor)
      return other->FlagName + "室";
  return "王室";
}

// He may decline as often as modesty asks, but not for good.
class ShowKingdomWin : public ParleyWindow {
 public:
  ShowKingdomWin(Influence faction, std::function<void()> done)
      : ParleyWindow("diplomacy/showkingdom"),
        faction_(faction),
        done_(std::move(done)),
        isHeartland_(isOfHeartland(faction)),
        house_(houseBefore(faction)) {
    closed = [this] {
      setGameMusic(Music::map);
      if (done_) done_();
    };
    choosePleader();
  }

 private:
  enum Step { pleading, declining, enthroned };

  void peopleHall() override {
    hall().paintAs(shownToPlayer("images/hall/plea"));
    hall().add(faction_.Leader(), seatOfLord(faction_, true), Stance::kneel).takeOffCrown();
    lineUp(faction_, Stance::kneel, pleader_);
    if (pleader_) hall().add(pleader_, {900, 776, 250}, Stance::kneel);
  }

  void fillHall() override {
    seat(left, pleader_);
    seat(right, faction_.Leader());
    // He has the rank already, but takes the crown only now.
    const Hero lord = faction_.Leader();
    picture("foot.right.portrait", step_ == enthroned ? getHeroIcon(lord) : lord->ThumbPath->text(), Fit::cover);
    const Urging& urging = (isHeartland_ ? urgings : urgingsAbroad)[urging_];
    if (step_ == pleading) say(left, saidToPlayer(ReplaceAll(urging.plea, "{室}", house_)));
    else if (step_ == declining) say(right, ReplaceAll(urging.refusal, "{室}", house_));
    else say(left, saidToPlayer(acclamation()));
    if (step_ == enthroned) light({});
    show("foot.question", step_ == pleading);
    show("foot.decline", step_ == pleading);
    if (!isHeartland_) text("foot.question", "是否接受劝谏，即日即位？");
    text("foot.proceed", step_ == declining   ? "继续"
                         : step_ == enthroned ? "定国号"
                         : isHeartland_       ? "即皇帝位"
                                              : "即位");
    button("foot.decline", [this] { turnTo(declining); });
    button("foot.proceed", [this] { proceed(); });
  }

  std::string acclamation() const {
    const std::string state = "立国号为“" + faction_->InfluenceName + "”，乃天命所属，民心所归。";
    return isHeartland_
               ? "陛下治内国富民强，四夷臣服，沃野千里，兵甲百万。今即皇帝位，" + state
               : "主公威加四方，诸部臣服，牛羊遍野，控弦百万。今号" + getInfluenceStyleName(faction_) + "，" + state;
  }

  void proceed() {
    if (step_ == pleading) return enthrone();
    if (step_ == declining) {
      urging_ = (urging_ + 1) % urgings.size();
      choosePleader();
      peopleHall();
      return turnTo(pleading);
    }
    // The scene stays behind the naming, and goes with it.
    show("foot.proceed", false);
    openStateName(faction_, whileOpen([this] { close(); }));
  }

  void enthrone() {
    constexpr double unveiling = 2.5;  // seconds
    if (faction_.Counsellor()) pleader_ = faction_.Counsellor();
    setGameMusic(Music::cover);
    constexpr HallSpot terrace{1024, 548, 180}, rug{1024, 640, 196};
    hall().paintAs(shownToPlayer("images/hall/accession"));
    hall().add(faction_.Leader(), faction_->CultureID == cultureCode::nomad ? rug : terrace);
    hall().alpha = 0;
    stage()->clock.tween(hall(), &Node::alpha, 1, unveiling / 2, Ease::smooth);
    // The words on the seal of the heartland's emperors.
    if (isHeartland_) stage()->clock.tween(piece("top.mandate"), &Node::alpha, 1, unveiling, Ease::smooth);
    turnTo(enthroned);
  }

  void turnTo(Step step) {
    step_ = step;
    refill();
  }

  void choosePleader() {
    std::vector<Hero> court = getFreeOfficers(faction_);
    std::erase(court, faction_.Leader());
    pleader_ = urging_ == 0 && faction_.Counsellor() ? faction_.Counsellor() : global().random.pickCentred(court);
  }

  Influence faction_;
  std::function<void()> done_;
  const bool isHeartland_;
  const std::string house_;
  Step step_ = pleading;
  std::size_t urging_ = 0;
  Hero pleader_;
};

}  // namespace

void openStateName(Influence faction, std::function<void()> closed) {
  if (faction) open<SetInfluenceNameWin>(global().winContainer, faction, std::move(closed));
  else if (closed) closed();
}

void openEmperorship(Influence faction, std::function<void()> closed) {
  if (faction) open<ShowKingdomWin>(global().winContainer, faction, std::move(closed));
  else if (closed) closed();
}
