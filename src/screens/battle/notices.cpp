// The notices of war that have no buttons.
#include "base/calendar.hpp"
#include "base/text.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/faction/faction.hpp"
#include "screens/armies/army_words.hpp"
#include "screens/battle/fates_text.hpp"
#include "screens/battle/reports.hpp"
#include "screens/start/splashes.hpp"
#include "stage/rich.hpp"
#include "stage/theme.hpp"
#include "stage/window.hpp"
#include "store/news.hpp"
#include "store/story.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/officers/manners.hpp"

using namespace stage;

namespace {

class Notice : public Window {
 protected:
  explicit Notice(std::string layout) : Window({.layout = std::move(layout), .veil = .8, .place = small}) {}

  void opened() override {
    layout().on(On::click, [this](Event&) { close(); });
  }

  bool takes(const std::string& key) override {
    if (key != "Return" && key != "Space") return false;
    close();
    return true;
  }
};

class ShowInfluenceArmy2WinWin : public Notice {
 public:
  ShowInfluenceArmy2WinWin(const StoryInfo& story, std::string content)
      : Notice("battle/influencewin"), story_(story), content_(std::move(content)) {}

 private:
  void fill() override {
    constexpr double highest = 220;
    picture("scene", pictureAmong(firstLost()->CultureID, "images/event/lost-city"), Fit::cover);
    auto& content = piece<Text>("content");
    content.set(content_ + "。", false);
    resize("words", std::min(content.textHeight() + 8, highest));
    text("fates", join(describeFates(story_, isOfLostCity), "\n"));
    const auto isCaptured = [](const OfficerFate& fate) {
      return isOfLostCity(fate) && fate.kind == OfficerFate::captured;
    };
    if (std::ranges::any_of(story_.news.officerFates, isCaptured))
      text("advice", "被俘者，遣使前去或可讨还　·　点击任意处继续");
    if (getInfluenceCity(story_.player(), Look::mainCity).empty())
      text("advice", coloured("我方已无城池。趁部队尚在，早取一城立足！", theme::warning));
  }

  static bool isOfLostCity(const OfficerFate& fate) { return fate.wasPlayers && fate.city; }

  City firstLost() const {
    for (const BattleResult& result : story_.news.objBattleResult)
      if (const City city = story_.cities[result.city_id]; city.isMatchCityLook(Look::mainCity) && !isCity2Player(city))
        return city;
    return {};
  }

  const StoryInfo& story_;
  std::string content_;
};

class ShowArmyBadgeWin : public Notice {
 public:
  ShowArmyBadgeWin(const StoryInfo& story, Army army, Id badge)
      : Notice("battle/showarmybadge"), story_(story), army_(army), badge_(badge) {}

 private:
  void fill() override {
    const BadgeRow& row = story_.reference.army_badge[badge_];
    if (army_) text("army_name", army_->Name);
    if (!row.Name.empty()) text("content", "获得【" + row.Name + "】勋章");
    text("effect", getEffectText(row.army));
    if (const std::string file = "images/badge/" + badge_.text(); !findPicture(file).empty()) picture("badge", file);
  }

  const StoryInfo& story_;
  Army army_;
  Id badge_;
};

// The cities and the armies that the player has lost in the turn, and to whom.
std::string describeLosses(const TurnNews& news) {
  std::vector<std::string> losses = news.arrCitySurrender2Player;
  losses.insert(losses.end(), news.mutinies.begin(), news.mutinies.end());
  for (const BattleResult& result : news.objBattleResult) {
    const auto isOfIts = [&](const OfficerFate& fate) { return fate.wasPlayers && fate.army == result.army_id; };
    if (result.army_id && std::ranges::any_of(news.officerFates, isOfIts))
      losses.push_back("【" + result.name + "】覆没");
  }
  return losses.empty() ? "" : join(losses, "，") + "。";
}

class InfluenceTerminalWin : public Notice {
 public:
  InfluenceTerminalWin(const StoryInfo& story, const std::string& faction)
      : Notice("battle/influenceterminal"),
        end_(fmt::format("公元{}，{}势力灭亡", getYearAndMonth2String(story.round()), faction)),
        losses_(describeLosses(story.news)),
        fates_(join(describeFates(story, &OfficerFate::wasPlayers), "\n")) {}

 private:
  void opened() override {}  // a tap on the notice leaves it open: nobody shall miss how his game has ended
  void fill() override {
    texts({{"content", end_}, {"losses", losses_}, {"fates", fates_}});
    show("way_back", global().myMember.AutoSave > 0);
  }

  std::string end_, losses_, fates_;
};

}  // namespace

void openLostCities(const StoryInfo& story, std::string content, std::function<void()> closed) {
  open<ShowInfluenceArmy2WinWin>(global().winContainer, story, std::move(content))->closed = std::move(closed);
}

void openArmyBadge(const StoryInfo& story, Army army, Id badge, std::function<void()> closed) {
  open<ShowArmyBadgeWin>(global().winContainer, story, army, badge)->closed = std::move(closed);
}

void openDownfall(const StoryInfo& story, const std::string& faction) {
  open<InfluenceTerminalWin>(global().winContainer, story, faction)->closed = [] {
    alert("很不幸，您的势力已经被消灭，请再接再厉，重塑辉煌！", gotoBeginning);
  };
}
