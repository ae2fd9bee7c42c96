#include "realm/affairs/news/queue.hpp"

#include "base/lists.hpp"
#include "base/text.hpp"
#include "realm/affairs/news/escapes.hpp"
#include "realm/world/common/event_pictures.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/relations.hpp"
#include "realm/world/officer/identity.hpp"
#include "store/story.hpp"

namespace {

constexpr std::size_t linesOfPopup = 6, linesOfSpeech = 4;
constexpr std::size_t fillsAPopup = 400;  // bytes

struct StillMatters {
  const StoryInfo& story;

  bool isPlayed() const { return static_cast<bool>(story.player()); }

  bool operator()(const news::Alert& alert) const { return !alert.content.empty(); }
  bool operator()(const news::Event& event) const { return !event.content.empty(); }
  bool operator()(const news::LostCities&) const { return true; }
  bool operator()(const news::Ranking& ranking) const { return !ranking.chart.empty(); }
  bool operator()(const news::Badge& badge) const { return static_cast<bool>(story.armies[badge.army]); }
  bool operator()(const news::CityTitles&) const {
    return isPlayed() && std::ranges::any_of(getInfluenceCity(story.player(), Look::mainCity),
                                             [](City city) { return !city->extra.city_title.empty(); });
  }
  bool operator()(const news::AnnualReview&) const { return isPlayed(); }
  bool operator()(const news::Roster&) const { return true; }
  bool operator()(const news::Epilogue&) const { return true; }
  bool operator()(const news::Council& council) const { return isPlayed() && story.cities[council.city]; }
  bool operator()(const news::BattleSummary&) const { return true; }
  bool operator()(const news::ErrandResults&) const { return true; }
  bool operator()(const news::Encounter& met) const { return story.reference.events_inside.has(met.event); }
  bool operator()(const news::Confirm& question) const { return !question.content.empty(); }
  bool operator()(const news::Proposal& proposal) const {
    return isPlayed() && story.influences[proposal.influence] &&
           (!proposal.prisoner || isPrisoner(story.heroes[proposal.prisoner]));
  }
  bool operator()(const news::Offer& offer) const {
    const Influence other = story.influences[offer.influence];
    return isPlayed() && other && !isInfluence2Player(other) &&
           (offer.kind != news::Offer::league || story.player().Leader()) &&
           // A vassal has only his land left to offer, and a league would set him free.
           (offer.kind == news::Offer::surrender || !isMain2Influence(story.player(), offer.influence));
  }
  bool operator()(const news::EnvoyMission& mission) const { return isLive(story.heroes[mission.hero]); }
  bool operator()(const news::Naming& naming) const { return isLive(story.heroes[naming.child]); }
  bool operator()(const news::ArmyNaming& naming) const { return static_cast<bool>(story.armies[naming.army]); }
  bool operator()(const news::StateName&) const { return isPlayed(); }
  bool operator()(const news::Emperorship&) const { return isPlayed(); }
  bool operator()(const news::AnnualTargets&) const { return isPlayed(); }
  bool operator()(const news::DuelChallenge& duel) const {
    return story.armies[duel.attack] && story.armies[duel.target];
  }
  bool operator()(const news::HarmSite& met) const {
    // Two teams may meet one foe in the same turn, and the first may subdue him.
    return isLive(story.heroes[met.hero]) && story.armies[met.army] &&
           story.reference.eliminate_harm.find(met.eliminate_id) &&
           !story.config->rules.eliminate_harm.find(met.eliminate_id);
  }
};

template <class T> T takeFirst(std::vector<T>& list) {
  T first = std::move(list.front());
  list.erase(list.begin());
  return first;
}

// Whether the other needs no popup of its own.
bool takesIn(const news::Event& event, const news::Event& other) {
  const bool isBrief = std::max(event.content.size(), other.content.size()) < fillsAPopup;
  return (isBrief || event.isRoutine) && std::tie(event.title, event.mode, event.image, event.html) ==
                                             std::tie(other.title, other.mode, other.image, other.html);
}

// The counsellor need not come back for each army that meets the same fate: such news end alike, "…一片混乱。".
bool takesIn(const news::Alert& alert, const news::Alert& other) {
  constexpr std::size_t ending = std::string_view("一片混乱。").size();
  return alert.content.size() > ending &&
         other.content.ends_with(alert.content.substr(alert.content.size() - ending)) &&
         std::tie(alert.hero, alert.html, alert.situation) == std::tie(other.hero, other.html, other.situation);
}

// Many of a kind are told together, and the same thing only once.
template <class Told> std::vector<std::string> gatherLikeIt(const Told& told, std::vector<Information>& waiting) {
  std::vector<std::string> lines{told.content};
  std::erase_if(waiting, [&](const Information& next) {
    const auto* other = std::get_if<Told>(&next);
    if (!other || other->content.empty() || !takesIn(told, *other)) return false;
    addOnce(lines, other->content);
    return true;
  });
  return lines;
}

std::string alsoIn(std::size_t others) { return fmt::format("另有{}处也是如此。", others); }

std::string tellBriefly(std::vector<std::string> lines, std::size_t mostLines) {
  if (const std::size_t all = lines.size(); all > mostLines) {
    lines.resize(mostLines);
    lines.back() = alsoIn(all - mostLines + 1);
  }
  return join(lines, "\n");
}

// Nobody comes a second time with the same news, however much of it there is.
void gather(news::Event& event, std::vector<Information>& waiting) {
  std::vector<std::string> lines = gatherLikeIt(event, waiting);
  const auto fillsIt = [](const std::string& line) { return line.size() >= fillsAPopup; };
  if (lines.size() > 1 && std::ranges::any_of(lines, fillsIt)) lines = {lines.front(), alsoIn(lines.size() - 1)};
  event.content = tellBriefly(std::move(lines), linesOfPopup);
}
void gather(news::Alert& alert, std::vector<Information>& waiting) {
  alert.content = tellBriefly(gatherLikeIt(alert, waiting), linesOfSpeech);
}

news::Event tellOfJailbreaks(const std::vector<std::string>& names) {
  return {"囚犯出逃", "陛下，" + names.front() + (names.size() > 1 ? "等人" : "") + "已越狱逃跑了。",
          eventPicture::jailbreak};
}

std::optional<news::Confirm> judgeEscapes(StoryInfo& story) {
  TurnNews& sources = story.news;
  std::vector<Escape> escapes = std::exchange(sources.arrEscapeHero2Player, {});
  const bool isReported = sources.isBattleResultDue && !sources.objBattleResult.empty();
  if (escapes.empty() || !isReported || isWorthAsking(story, escapes))
    return askAboutEscapes(story, std::move(escapes));
  sources.escapesInReport = std::move(escapes);
  return {};
}

}  // namespace

bool isInformationWaiting(const StoryInfo& story) {
  const TurnNews& sources = story.news;
  return !sources.arrCitySurrender2Player.empty() || !sources.arrInformation.empty() ||
         !sources.arrPrisonerStatus.empty() || !sources.arrEscapeHero2Player.empty() || sources.isBattleResultDue ||
         sources.epilogue;
}

std::optional<Information> takeInformation(StoryInfo& story) {
  TurnNews& sources = story.news;
  if (!sources.arrCitySurrender2Player.empty())
    return news::LostCities{join(std::exchange(sources.arrCitySurrender2Player, {}), "，")};
  while (!sources.arrInformation.empty())
    if (Information next = takeFirst(sources.arrInformation); std::visit(StillMatters{story}, next)) {
      if (auto* event = std::get_if<news::Event>(&next)) gather(*event, sources.arrInformation);
      if (auto* alert = std::get_if<news::Alert>(&next)) gather(*alert, sources.arrInformation);
      return next;
    }
  if (!sources.arrPrisonerStatus.empty()) return tellOfJailbreaks(std::exchange(sources.arrPrisonerStatus, {}));
  if (auto question = judgeEscapes(story)) return std::move(*question);
  if (std::exchange(sources.isBattleResultDue, false) && !sources.objBattleResult.empty()) return news::BattleSummary{};
  if (auto epilogue = std::exchange(sources.epilogue, {})) return std::move(*epilogue);
  return {};
}
