#include "realm/affairs/life/education.hpp"

#include "base/id_list.hpp"
#include "base/lists.hpp"
#include "realm/world/city/residents.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/resources.hpp"
#include "realm/world/officer/age.hpp"
#include "realm/world/officer/attributes.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/lessons.hpp"
#include "realm/world/officer/skills.hpp"
#include "realm/world/offices/offices.hpp"
#include "store/story.hpp"

namespace {

constexpr int schoolAge = 6;
constexpr double mostBooks = 99;

const std::vector<Id> ofBattle(HERO_SKILL_BATTLE.begin(), HERO_SKILL_BATTLE.end());
const std::vector<Id> ofStrategy = splitIds("S16,S17,S18,S19,S20,S21,S94,S95");
const std::vector<Id> ofGovernment(HERO_SKILL_MANAGE.begin(), HERO_SKILL_MANAGE.end());

struct Focus {
  const char* teachers;  // offices, of which the first that is held counts
  Attribute ofTeacher, ofMaster;
  std::array<double, 4> gains;
  const std::vector<Id>& skills;
};
constexpr const char* masters = "O182,O388,O299,O242,O310,O256";
const Focus focuses[] = {
    {"O303,O134,O235,O247,O353", Attribute::control, Attribute::control, {2, 1, 3, 0}, ofStrategy},
    {"O325,O12,O363,O251,O348,O257", Attribute::power, Attribute::control, {1, 2, 3, 0}, ofBattle},
    {"O183,O184,O185,O186,O247,O326", Attribute::intelligence, Attribute::knowledge, {1, 1, 2, 2}, ofGovernment},
    {"O26,O27,O272,O310,O143,O244,O250,O354", Attribute::knowledge, Attribute::knowledge, {2, 2, 1, 1}, ofStrategy},
};

double helpOf(Influence faction, const char* offices, Attribute attribute) {
  for (Id office : splitIds(offices))
    if (const Hero holder = getHero2InfluenceConferment(faction, office)) return getAttribute(holder, attribute) / 100;
  return 0;
}

// None when a group is short.
std::optional<Stock> gatherBooks(Influence faction) {
  const Stock held = getInfluenceResource(faction);
  const double needed = getBooksNeeded(faction);
  Stock taken;
  for (const BookGroup& group : getSchoolBooks()) {
    double lacking = needed;
    for (Id book : faction.story().random.randomSort(group.books)) {
      const double count = std::min(lacking, held.count(book));
      taken.add(book, count);
      lacking -= count;
    }
    if (lacking > 0) return {};
  }
  return taken;
}

double diligence(Random& random) { return random.range(0.4, 1.2); }

void teach(Hero pupil, const Focus& focus, Influence faction) {
  Random& random = pupil.story().random;
  const double help = helpOf(faction, masters, focus.ofMaster) + helpOf(faction, focus.teachers, focus.ofTeacher);
  for (Attribute attribute : allAttributes)
    learn(pupil, attribute, std::ceil((focus.gains[indexOf(attribute)] + help) * diligence(random)));
  practise(pupil, random.pickCentred(focus.skills));
}

void teachAtRandom(Hero pupil, Influence faction) {
  Random& random = pupil.story().random;
  const double help = helpOf(faction, masters, Attribute::knowledge);
  for (Attribute attribute : allAttributes) {
    const double lesson = random.range(0, 3) + help;
    learn(pupil, attribute, roundHalfUp(lesson * diligence(random)));
  }
  const std::vector<Id>* subject = random.pick(std::array{&ofBattle, &ofStrategy, &ofGovernment});
  practise(pupil, random.pickCentred(*subject));
}

}  // namespace

std::vector<Hero> getPupils(Influence faction) {
  const City capital = getCapital(faction);
  if (!capital) return {};
  return filtered(getCityHero(capital), [&](Hero child) {
    return isChild(child) && getHeroAge(child) >= schoolAge &&
           (child.Father().influence() == faction || child.Mother().influence() == faction);
  });
}

const std::array<BookGroup, 4>& getSchoolBooks() {
  static const std::array<BookGroup, 4> groups{{
      {"儒经", splitIds("谷梁传,公羊传,尧问,尚书,大学,中庸,荀子,左传,周礼,大戴礼记,孝经,诗经,乐经,国语,论语")},
      {"道医", splitIds("列子,易传,关尹子,周易,周训,淮南子,邹子,五星占,伊尹说,太初历,鬼谷子,归藏,庄子,卜算子,"
                        "太平道,文子,连山,抱朴子,三坟,紫金册,参同契,神丹经,道德经,金匮,扁鹊书,难经,青囊书,山海经")},
      {"兵书", splitIds("三略,八卦阵,六韬,出塞图,司马法,吴子,国筮子,尉缭子,巴蜀图,握奇经,武经法,苏子,阴符,阴谋")},
      {"诸子", splitIds("黄帝铭,黄帝说,韩非子,邓析子,管子,秦律,禹迹图,申子,楚辞,晏子,战国策,"
                        "张子,尸子,尔雅,大河图,商君书,周考,周书,列女传,九辩,世本")},
  }};
  return groups;
}

double getBooksNeeded(Influence faction) {
  const auto pupils = double(getPupils(faction).size());
  return std::min(mostBooks, pupils * pupils);
}

void doInfluencChildrenEducation(StoryInfo& story) {
  if (!story.date().isSecRoundOfSeason()) return;
  const Influence faction = story.player();
  const std::vector<Hero> pupils = getPupils(faction);
  const std::optional<Stock> books = pupils.empty() ? std::nullopt : gatherBooks(faction);
  if (!books) return;
  useInfluenceResource2Names(faction, *books);
  const int focus = toInt(faction->extra.child_education);
  for (Hero pupil : pupils)
    focus >= 1 && focus <= std::ssize(focuses) ? teach(pupil, focuses[focus - 1], faction)
                                               : teachAtRandom(pupil, faction);
}
