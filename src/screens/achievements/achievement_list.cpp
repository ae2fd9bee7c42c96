#include "screens/achievements/achievement_list.hpp"

#include <fmt/format.h>

#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "base/text.hpp"
#include "realm/affairs/achievements/evaluation.hpp"
#include "realm/affairs/achievements/rewards.hpp"
#include "realm/world/common/achievements.hpp"
#include "screens/achievements/tier_views.hpp"
#include "stage/rich.hpp"
#include "stage/theme.hpp"
#include "stage/window.hpp"
#include "store/story.hpp"
#include "toolkit/global/announcement.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/tables/choice_list.hpp"

using namespace stage;

namespace {

constexpr struct {
  const char *piece, *record, *unit;
} bestYears[] = {{"common.top_food", bestYear::food, "石"},
                 {"common.top_people", bestYear::people, "人"},
                 {"common.top_economy", bestYear::economy, "两"}};

class AchievementListWin : public Window {
 public:
  explicit AchievementListWin(StoryInfo& story)
      : Window({.layout = "achievements/achievementlist", .veil = .8}), story_(story) {}

 private:
  void opened() override {
    goToReward();
    constexpr double width = 220;
    auto& line = piece<Holder>("tabs");
    for (size_t page = 0; page <= campaign_.size(); ++page) {
      const std::string number = std::to_string(page + 1);
      Button& tab = Put(line).button({width * double(page), 0, width, line.h}, "tab",
                                     page < campaign_.size() ? campaign_[page]->name : "天下功业", [this, page] {
                                       page_ = page;
                                       refill();
                                     });
      tab.rename("tab" + number);
      tab.key = number;
      tabs_.push_back(&tab);
    }
    fill();
  }

  // A star over the map calls him here: he sees at once what it is for.
  void goToReward() {
    claimable_ = getClaimableTiers(story_);
    if (claimable_.empty()) return;
    const auto waits = [this](const auto& achievement) {
      return std::ranges::any_of(achievement.content,
                                 [this](const auto& tier) { return ::contains(claimable_, tier.id); });
    };
    while (isCampaignShown() && !waits(*campaign_[page_])) ++page_;
    const auto& all = story_.reference.global_achievement;
    if (!isCampaignShown()) list_.chooseNext(int(std::find_if(all.begin(), all.end(), waits) - all.begin()));
  }

  void fill() override {
    claimable_ = getClaimableTiers(story_);
    for (size_t page = 0; page < tabs_.size(); ++page) tabs_[page]->choose(page == page_);
    show("campaign", isCampaignShown());
    show("common", !isCampaignShown());
    isCampaignShown() ? fillCampaign(*campaign_[page_]) : fillCommon();
    text("reckoning", reckoning());
    for (const auto& best : bestYears) {
      const double amount = getAchievement2Name(story_, best.record);
      text(best.piece, amount > 0 ? doNumber(amount, best.unit) : coloured("待岁末", theme::muted));
    }
    text("claim_all", claimable_.empty() ? "全部领取" : fmt::format("全部领取（{}）", claimable_.size()));
    button(
        "claim_all", [this] { claim(claimable_); }, !claimable_.empty());
  }

  bool takes(const std::string& key) override { return !isCampaignShown() && list_.takes(key); }
  bool isCampaignShown() const { return page_ < campaign_.size(); }

  std::string reckoning() const {
    if (story_.config->rules.modify_data > 0) return coloured("本局改过数值，不再按季核算", theme::warning);
    const int rounds = roundsPerSeason - story_.date().roundOfSeason();
    return rounds == 1 ? "每季末核算，就在本旬" : fmt::format("每季末核算，还有{}旬", rounds);
  }

  void fillCampaign(const StoryAchievementRow& achievement) {
    constexpr double gap = 16;
    auto& cards = piece<Holder>("campaign.cards");
    const double step = (cards.w + gap) / double(achievement.content.size());
    text("campaign.intro", achievement.intro);
    putTiers(cards, achievement.content, {0, 0, step - gap, cards.h}, {step, 0}, putTierCard);
  }

  void fillCommon() {
    const auto& all = story_.reference.global_achievement;
    list_.fill(piece<List>("common.content"), int(all.size()),
               [this, &all](const Put& on, int i, unsigned quiet) { putEntry(on, all.begin()[i], quiet); });
    if (all.empty()) return;
    const GlobalAchievementRow& chosen = all.begin()[list_.chosen()];
    picture("common.picture", chosen.picture, Fit::cover);
    texts({{"common.name", chosen.name}, {"common.intro", chosen.intro}});
    auto& rows = piece<Holder>("common.tiers");
    const double step = rows.h / double(chosen.content.size());
    putTiers(rows, chosen.content, {0, 0, rows.w, step}, {0, step}, putTierRow);
  }

  // A mark for each tier: a star while its reward waits.
  void putEntry(const Put& on, const GlobalAchievementRow& achievement, unsigned quiet) const {
    on.text({20, 0, 190, 55}, achievement.name, {.font = "name", .size = 32});
    double x = 222;
    for (const AchievementTier& tier : achievement.content) {
      if (::contains(claimable_, tier.id)) on.icon(x - 2, 12, 30, "star", theme::warning);
      else if (isTierReached(story_, tier.id)) on.icon(x, 14, 26, "done", quiet ? quiet : theme::gold);
      else on.icon(x + 5, 19, 16, "done", theme::off);
      x += 34;
    }
  }

  void putTiers(Holder& holder, const auto& tiers, Box at, MapPoint step, decltype(putTierRow)* put) {
    const FactionMeasures measures = measureFaction(story_.player());
    holder.removeAll();
    bool isNextFound = false;
    int number = 0;
    for (const auto& tier : tiers) {
      const TierView view = viewOf(measures, tier, ++number);
      const bool isNext = view.state == TierView::open && !std::exchange(isNextFound, true);
      put(Put(holder), at, view, isNext, [this, id = view.id] { claim({id}); });
      at.x += step.x;
      at.y += step.y;
    }
  }

  void claim(const std::vector<Id>& tiers) {
    const Influence player = story_.player();
    const std::string name = player->InfluenceName;
    const double money = player->Money, food = player->Food;
    for (Id tier : tiers) claimReward(story_, tier);
    std::vector<std::string> gains{fmt::format("已领取{}项奖赏", tiers.size())};
    if (player->Money > money) gains.push_back("金钱+" + doNumber(player->Money - money, "两"));
    if (player->Food > food) gains.push_back("粮食+" + doNumber(player->Food - food, "石"));
    if (player->InfluenceName != name) gains.push_back("国号改为" + player->InfluenceName);
    announce(join(gains, "，") + "。");
    refill();
  }

  StoryInfo& story_;
  const std::vector<const StoryAchievementRow*> campaign_ = getStoryAchievements(story_);
  std::vector<Id> claimable_;
  std::vector<Button*> tabs_;
  size_t page_ = 0;  // one for each of the campaign's, then the common ones
  ChoiceList list_{[this] { refill(); }};
};

}  // namespace

void openAchievementList(StoryInfo& story) {
  if (!isExist2AchievementSytem(story)) return alert("此功能需新开局游戏才能正常使用。");
  if (!story.player()) return alert("坐观天下，不立功业。");
  open<AchievementListWin>(global().winContainer, story);
}
