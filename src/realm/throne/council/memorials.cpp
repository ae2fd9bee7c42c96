#include "realm/throne/council/memorials.hpp"

#include "base/lists.hpp"
#include "realm/affairs/actions/massing.hpp"
#include "realm/affairs/actions/omens.hpp"
#include "realm/affairs/actions/process.hpp"
#include "realm/affairs/events/sacrifices.hpp"
#include "realm/throne/council/services.hpp"
#include "realm/world/common/action_styles.hpp"
#include "realm/world/officer/affinity.hpp"
#include "realm/world/officer/officials.hpp"
#include "realm/world/officer/skills.hpp"
#include "store/story.hpp"

namespace {

// ---- reminders

struct Reminder {
  int number;
  std::vector<Id> sacrifices;  // all of them are due, in temples that the faction holds
  const char* words;
};
const Reminder reminders[] = {
    {1,
     {"S1"_id, "S6"_id},
     "主公，本月就是祭祀黄帝，女娲的日子，请早作准备。祭祀黄帝可以避免仓库被盗、百业萧条及官员突发重病。"
     "祭祀女娲可以避免百姓逃亡、孩儿夭折和愚钝。"},
    {1, {"S1"_id}, "主公，本月就是祭祀黄帝的日子，请早作准备。祭祀黄帝可以避免仓库被盗、百业萧条及官员突发重病。"},
    {1, {"S6"_id}, "主公，本月就是祭祀女娲的日子，请早作准备。祭祀女娲可以避免百姓逃亡、孩儿夭折和愚钝。"},
    {2,
     {"S2"_id, "S4"_id},
     "主公，本月就是祭祀炎帝，尧帝的日子，请早作准备。祭祀炎帝可以避农田荒废和百姓逃亡。"
     "祭祀尧帝可以避免农田荒废、朋党相争和劣绅侵吞农地。"},
    {2, {"S2"_id}, "主公，本月就是祭祀炎帝的日子，请早作准备。祭祀炎帝可以避农田荒废和百姓逃亡。"},
    {2, {"S4"_id}, "主公，本月就是祭祀尧帝的日子，请早作准备。祭祀尧帝可以避免农田荒废、朋党相争和劣绅侵吞农地。"},
    {3, {"S5"_id}, "本月即祭舜之期，请早备之。祭舜，则可弭友邦之隙，息士子焚书弃学之风。"},
    {4, {"S3"_id}, "本月乃祭白帝之期，请早为备。祭白帝，则盗贼屏息，百业复兴。"},
};

std::optional<Memorial> findReminder(Meeting& meeting) {
  StoryInfo& story = meeting.story();
  std::vector<Id> due;
  for (const Sacrifice& sacrifice : getSacrifices())
    if (sacrifice.month == story.date().month() && cityOfFaction(story, sacrifice.temple, meeting.faction()->ID))
      due.push_back(sacrifice.code);
  const Reminder* reminder = std::ranges::find(reminders, due, &Reminder::sacrifices);
  if (reminder == std::end(reminders) || contains(meeting.memorialsHeard, reminder->number)) return {};
  const Hero proposer = story.random.pick(meeting.idleAttendees());
  if (!proposer) return {};
  meeting.memorialsHeard.push_back(reminder->number);
  return Memorial{Memorial::reminder, proposer, reminder->words};
}

// ---- omens

// Each names what the omen is about; "" when that is no more.
std::string nameMassing(Action omen) {
  const StoryInfo& story = omen.story();
  const auto massing = decode<Massing>(omen->Content);
  const Influence attacker = story.influences[massing.attack_influence];
  const City camp = story.cities[massing.attack_city];
  return attacker && camp && story.cities[massing.city] ? attacker->InfluenceName + "聚兵于" + camp.Name() : "";
}
std::string nameArea(Action omen) {
  return omen.story().reference.area2[decode<RegionalOmen>(omen->Content).area].Name;
}
std::string nameFaction(Action omen) { return omen.story().influences[omen->influence]->InfluenceName; }

struct Portent {
  Id style;
  int number;
  std::string (*subject)(Action);
  const char* words;
  double daysAhead = 30;
};
constexpr const char* ofConquest = "主公，臣夜观星象，天象示警{}将兼并邻邦、拓土外扩，主公宜早为之备。";
constexpr Portent portents[] = {
    {actionStyle::massing, 6, nameMassing, "主公，臣夜观星象，天象示警：{}，意在窥我疆境，愿主公早为之备。", 90},
    {actionStyle::harvestOmen, 7, nameArea, "主公，臣夜观天象，天意昭示【{}】必五谷丰登、仓廪实足。"},
    {actionStyle::locustOmen, 8, nameArea, "主公，臣夜观星象，天象示警【{}】将有蝗灾，愿主公早为之备。"},
    {actionStyle::riotOmen, 9, nameArea, "主公，臣夜观星象，天象示警【{}】将有暴乱，愿主公早为之备。"},
    {actionStyle::plagueOmen, 10, nameArea, "主公，臣夜观星象，天示【{}】将会发生瘟疫。"},
    {actionStyle::earthquakeOmen, 11, nameArea, "主公，臣夜观星象，天示【{}】将会发生地震。"},
    {actionStyle::stormOmen, 12, nameArea, "主公，臣夜观星象，天示【{}】将会发生风灾。"},
    {actionStyle::floodOmen, 13, nameArea, "主公，臣夜观星象，天示【{}】将会发生洪水。"},
    {actionStyle::collapseOmen, 14, nameFaction, "主公，臣夜观星象，天象昭示{}将衰微破败，主公可早图之。"},
    {actionStyle::sicknessOmen, 15, nameFaction, "主公，臣夜观星象，天象示警{}官场将有邪祟流布，愿主公早为之备。"},
    {actionStyle::riseOmen, 16, nameFaction, "主公，臣夜观星象，天象示警{}将骤兴而外扩，主公宜早为之备。"},
    {actionStyle::annexationOmen, 17, nameFaction, ofConquest},
    {actionStyle::allianceOmen, 18, nameFaction, ofConquest},
    {actionStyle::splitOmen, 19, nameFaction, "主公，臣夜观星象，天象示警{}将四分五裂、国势崩解，主公可早为之备。"},
};

std::optional<Memorial> findOmen(Meeting& meeting) {
  const Hero seer = meeting.story().random.pick(
      filtered(meeting.idleAttendees(), [](Hero hero) { return isHaveSkill(hero, heroSkill::divination) > 0; }));
  if (!seer) return {};
  for (Action omen : meeting.story().actions.all()) {
    const Portent* portent = std::ranges::find(portents, Id(omen->Style), &Portent::style);
    if (portent == std::end(portents) || !addOnce(meeting.omensExamined, omen->ID)) continue;
    const std::string subject = omen->Days < portent->daysAhead ? portent->subject(omen) : "";
    if (!subject.empty() && addOnce(meeting.memorialsHeard, portent->number))
      return Memorial{Memorial::omen, seer, fmt::format(fmt::runtime(portent->words), subject)};
  }
  return {};
}

std::optional<Memorial> findMemorial(Meeting& meeting) {
  if (!whyNoDebate(meeting).empty()) return {};
  for (const auto find : {findReminder, findOmen, findService})
    if (std::optional<Memorial> memorial = find(meeting)) return memorial;
  return {};
}

}  // namespace

bool isMemorialWaiting(Meeting meeting) {
  StoryInfo& story = meeting.story();
  const Random chance = story.random;
  const bool isWaiting = findMemorial(meeting).has_value();
  story.random = chance;
  return isWaiting;
}

std::optional<Memorial> hearMemorial(Meeting& meeting) {
  std::optional<Memorial> memorial = findMemorial(meeting);
  if (!memorial) return {};
  markUsed(memorial->proposer);
  --meeting.points;
  if (const Hero ruler = meeting.faction().Leader(); ruler && memorial->kind != Memorial::offer)
    setCloseFriendly2Hero(memorial->proposer, ruler, meeting.story().random.randomNumber(3, 5));
  return memorial;
}
