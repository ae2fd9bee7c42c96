#include "base/lists.hpp"
#include "base/text.hpp"
#include "realm/diplomacy/state_name.hpp"
#include "realm/faction/faction.hpp"
#include "screens/diplomacy/audiences.hpp"
#include "screens/diplomacy/parley.hpp"
#include "screens/global/global.hpp"
#include "screens/global/messages.hpp"
#include "screens/global/music.hpp"
#include "screens/map/markers/emblem.hpp"
#include "stage/put.hpp"
#include "stage/rich.hpp"
#include "store/story.hpp"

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
    text("description",
         softened("主公，我军已雄踞一方，立足于世。理应定出旗号，以彰出师之名。" + seat + "应取旗号为："));
    text("influence_name", composed());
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
constexpr Urging urgings[] = {
    {"江山半壁无主，我公岂有意乎?", "吾等大汉臣子，汝欲置我与不义？"},
    {"汉室将亡，安天下者，必我公也！", "不像话，不像话 ……"},
    {"我公已是一人之下，何不更进一步呢？", "此事之重大，非一时半刻能定夺。"},
    {"寰宇四海，汉室衰微，唯我公势大，如不更进一步，恐陛下身后……", "立国之事，容我三思。"},
};

// He may decline as often as modesty asks, but not for good.
class ShowKingdomWin : public ParleyWindow {
 public:
  ShowKingdomWin(Influence faction, std::function<void()> done)
      : ParleyWindow("diplomacy/showkingdom"), faction_(faction), done_(std::move(done)) {
    closed = [this] {
      setGameMusic(Music::map);
      if (done_) done_();
    };
    choosePleader();
  }

 private:
  enum Step { pleading, declining, enthroned };

  void peopleHall() override {
    hall().paintAs("images/hall/plea");
    hall().add(faction_.Leader(), {1024, 438, 226, true}, Stance::kneel);
    lineUp(faction_, Stance::kneel, pleader_);
    if (pleader_) hall().add(pleader_, {900, 776, 250}, Stance::kneel);
  }

  void fillHall() override {
    seat(left, pleader_);
    seat(right, faction_.Leader());
    if (step_ == pleading) say(left, urgings[urging_].plea);
    else if (step_ == declining) say(right, urgings[urging_].refusal);
    else
      say(left, "陛下治内国富民强，四夷臣服，沃野千里，兵甲百万。今即皇帝位，立国号为“" + faction_->InfluenceName +
                    "”，乃天命所属，民心所归。");
    if (step_ == enthroned) light({});
    show("foot.question", step_ == pleading);
    show("foot.decline", step_ == pleading);
    text("foot.proceed", step_ == pleading ? "即皇帝位" : step_ == declining ? "继续" : "定国号");
    button("foot.decline", [this] { turnTo(declining); });
    button("foot.proceed", [this] { proceed(); });
  }

  void proceed() {
    if (step_ == pleading) return enthrone();
    if (step_ == declining) {
      urging_ = (urging_ + 1) % std::size(urgings);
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
    hall().paintAs("images/hall/accession");
    hall().alpha = 0;
    stage()->clock.tween(hall(), &Node::alpha, 1, unveiling / 2, Ease::smooth);
    stage()->clock.tween(piece("top.mandate"), &Node::alpha, 1, unveiling, Ease::smooth);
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
