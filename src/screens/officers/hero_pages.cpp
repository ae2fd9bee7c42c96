/*
 * Gathers what the pages of an officer tell: arts, kin, acquaintances, course of life, estates and
 * facts. Plain lists are built first and then wrapped into table sources. Kin and acquaintances
 * pass through Circle, where the first bond wins, so the order of the add calls ranks the bonds.
 * Their tables keep the list made at the call, while arts, life and estates are gathered again
 * whenever the rows are asked for.
 */
#include "screens/officers/hero_pages.hpp"

#include "base/list_text.hpp"
#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "realm/affairs/life/allegiance.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/officer/affinity.hpp"
#include "realm/world/officer/age.hpp"
#include "realm/world/officer/clan.hpp"
#include "realm/world/officer/estates.hpp"
#include "realm/world/officer/history.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/kin.hpp"
#include "realm/world/officer/skills.hpp"
#include "realm/world/officer/sworn_brothers.hpp"
#include "realm/world/officer/whereabouts.hpp"
#include "screens/map/map.hpp"
#include "screens/officers/hero_details.hpp"
#include "stage/theme.hpp"
#include "store/story.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/global/texts.hpp"
#include "toolkit/officers/presence.hpp"
#include "toolkit/tables/cells.hpp"

namespace {

Art artOfSkill(Hero hero, Id skill) {
  // A skill in both lists counts as governing, and one in neither as fighting. Kind and sign
  // follow the same two tests and have to be changed together.
  const bool governs = contains(HERO_SKILL_MANAGE, skill);
  const bool schemes = contains(HERO_SKILL_INTELLIGENCE, skill);
  return {.id = skill,
          .name = getSkillName(hero.story(), skill),
          .kind = governs   ? "内政"
                  : schemes ? "计略"
                            : "战法",
          .sign = governs   ? "office"
                  : schemes ? "counsel"
                            : "duel",
          .grade = getSkillLevel(hero, skill),
          .level = isHaveSkill(hero, skill),
          .uses = getHistory2SkillCount(hero, skill),
          .kills = getHistory2SkillKill(hero, skill)};
}

// Keeps the first bond that it is told of for each person.
class Circle {
 public:
  explicit Circle(Hero centre) : centre(centre) {}
  void add(Hero hero, std::string bond) {
    // The search may run with an empty hero, as the next test drops him, along with the centre
    // himself and those not yet born. Callers can therefore add whomever they get without
    // checking.
    const bool isKnown = std::ranges::find(people, hero, &Acquaintance::hero) != people.end();
    if (hero && hero != centre && isBorn(hero) && !isKnown) people.push_back({hero, std::move(bond)});
  }
  const Hero centre;
  std::vector<Acquaintance> people;
};

// Names a relative by how many generations after the hero he stands; a negative number means
// before him.
std::string bondInFathersLine(Hero hero, Hero relative, std::ptrdiff_t generationsLater) {
  // Same generation and same father make brothers and sisters; the rest of that generation falls
  // to the general word for peers. The comparison is strict, so one born in the same round counts
  // as the younger.
  if (generationsLater == 0 && relative.Father() == hero.Father()) {
    const bool isElder = relative->BirthRound < hero->BirthRound;
    return isMale(relative) ? (isElder ? "兄长" : "弟弟") : (isElder ? "姐姐" : "妹妹");
  }
  // Tested ahead of the table, which has just the general word for that generation.
  if (relative == hero.Father().Father()) return "祖父";
  static constexpr const char* generations[] = {"先祖", "祖辈", "父辈", "同辈", "子侄", "孙辈", "后裔"};
  // Held to -3..3 and shifted by 3 into the index 0..6. So -1 gives entry 2, the fathers'
  // generation, and -5 is held at -3, entry 0, the forebears.
  return generations[std::clamp<std::ptrdiff_t>(generationsLater, -3, 3) + 3];
}

TableSource peopleTable(std::vector<Acquaintance> people, std::string empty, Column<Hero> last) {
  // Lets a column made for officers serve a table of acquaintances, by reading the officer out of
  // each row.
  const auto ofHero = [](const Column<Hero>& column) { return column.of<Acquaintance>(&Acquaintance::hero); };
  // Passes on the whole list with the place in it, so previous and next in the details walk
  // through the same people.
  const auto browse = [](const std::vector<Acquaintance>& shown, std::size_t place) {
    std::vector<Hero> heroes;
    for (const Acquaintance& one : shown) heroes.push_back(one.hero);
    openHeroDetails(std::move(heroes), place);
  };
  return TableOf<Acquaintance>{
      .rows = [people = std::move(people)] { return people; },
      .columns = {ofHero(heroColumn::name()), wordColumn<Acquaintance>("关系", 150, &Acquaintance::bond),
                  ofHero(heroColumn::faction()), ofHero(wordColumn<Hero>("所在", 220, getWhereaboutsText)),
                  ofHero(heroColumn::age()), ofHero(last)},
      .counted = "人",
      .empty = std::move(empty),
      .browse = browse};
}

struct LifeLine {
  int round;
  std::string text;
};

std::vector<LifeLine> lifeOf(Hero hero) {
  std::vector<LifeLine> lines;
  for (const ServiceEntry& entry : hero->extra.influence)
    if (entry.t != hero->ThumbPath->text()) lines.push_back({entry.r, "出仕" + entry.n + "。"});  // not his own state
  for (const PostEntry& entry : hero->extra.influence_offical)
    lines.push_back({entry.r, "【" + entry.i + "】" + entry.o + "。"});
  for (const HistoryEntry& entry : hero->extra.history) lines.push_back({entry.r, entry.h});
  for (const EndingEntry& entry : hero->extra.terminal_influence) lines.push_back({entry.r, "攻灭" + entry.i + "。"});
  // History texts come as they are stored and may lack the full stop that the other lines bring
  // along.
  for (LifeLine& line : lines)
    if (!line.text.ends_with("。")) line.text += "。";
  // Sorted oldest first and then turned round, so the newest leads. Within one round the turn also
  // puts the line gathered last in front.
  std::ranges::stable_sort(lines, {}, &LifeLine::round);
  std::ranges::reverse(lines);
  const std::string birthplace = getFullPlace(hero);
  // Added after the turn, so birth closes the list whatever its round.
  lines.push_back({hero->BirthRound, birthplace.empty() ? "出生。" : "生于" + birthplace + "。"});
  return lines;
}

// The number of places, which opens their kinds.
Fact conquestsOf(Hero hero) {
  // The kinds feed the message alone; the number shown is the officer's own counter. Without kinds
  // the fact gets no action.
  const std::vector<Conquests> kinds = getHistory2City(hero);
  if (kinds.empty()) return {"攻克据点", double{hero->extra.annihiation_city}};
  const auto kindText = [](const Conquests& places) { return places.name + numberText(places.count) + "座"; };
  // Put together now, so that the action holds a finished text and not the officer.
  const std::string told = hero.FullName() + "历次攻克：" + listText(kinds, kindText) + "。";
  return {"攻克据点", double{hero->extra.annihiation_city}, [told] { alert(told); }};
}

}  // namespace

std::vector<Art> getArts(Hero hero) {
  const StoryInfo& story = hero.story();
  std::vector<Art> arts;
  // Feats have no level of their own; one above the highest sorts them ahead of fully mastered
  // skills.
  for (Id feat : hero->extra.personal_skills)
    arts.push_back({feat, story.reference.famous_skill[feat].Name, "绝技", "star", "独门", highestLevel + 1});
  for (Id skill : getHeroSkill2(hero)) arts.push_back(artOfSkill(hero, skill));
  // All formations are gone through, and a level above zero picks those he knows.
  for (const FormationRow& formation : story.reference.army_formation)
    if (const double level = isHaveFormation(hero, formation.ID); level > 0)
      arts.push_back({formation.ID, formation.Name, "阵法", "plan", getFormationLevel(hero, formation.ID), level});
  // An id without a name would otherwise show as a blank row.
  std::erase_if(arts, [](const Art& art) { return art.name.empty(); });
  // Best first, on which putArts relies when it shows the first few. Equal levels keep the order
  // feats, skills, formations.
  std::ranges::stable_sort(arts, std::greater(), &Art::level);
  return arts;
}

std::vector<Acquaintance> getKin(Hero hero) {
  Circle kin(hero);
  // The closest kin are added first, because the tree and the family below may bring the same
  // people again under wider words.
  kin.add(hero.Father(), "父亲");
  kin.add(hero.Mother(), "母亲");
  kin.add(getHusband(hero), "夫君");
  for (Hero wife : getCouple(hero)) kin.add(wife, "妻室");
  for (Hero child : getChildren(hero)) kin.add(child, isMale(child) ? "儿子" : "女儿");
  const auto tree = getFamilyTree(hero);
  // His own generation is the zero from which the others are counted: if he stands in the second,
  // the first gives -1 and the fourth gives 2.
  const auto own = std::ranges::find_if(tree, [hero](const auto& generation) { return contains(generation, hero); });
  for (auto generation = tree.begin(); generation != tree.end(); ++generation)
    for (Hero relative : *generation) kin.add(relative, bondInFathersLine(hero, relative, generation - own));
  // The family comes last, so those already named by blood or marriage keep that bond.
  kin.add(getLeader2Family(hero), "家主");
  for (Hero member : getHero2Family(hero)) kin.add(member, "族人");
  return kin.people;
}

std::vector<Acquaintance> getAcquaintances(Hero hero) {
  constexpr std::size_t mostFriends = 6;
  constexpr double likeMinded = 25;
  Circle circle(hero);
  // The lord goes first: if he is also a sworn brother, he stays listed as lord.
  circle.add(hero.influence().Leader(), "君主");
  for (Hero brother : getSwornBrother(hero)) circle.add(brother, "结义");
  for (Hero comrade : isJoinArmy(hero).officers()) circle.add(comrade, "同袍");
  // Whom a spy reports to is known to his own lord alone.
  if (contains(hero.story().player()->extra.undercover_list, hero->ID)) circle.add(Handler(hero), "接头");
  for (Id hated : hero->extra.enermy_influence) circle.add(hero.story().influences[hated].Leader(), "死敌");
  // The like-minded are sought among colleagues, so an officer without a faction ends here.
  if (!hero.influence()) return circle.people;

  // The smaller this value, the better the two agree; sorting by it brings the best matches
  // forward.
  const auto distance = [hero](Hero other) { return getFriendlyDValue(hero, other); };
  std::vector<Hero> colleagues = getInfluenceHero(hero.influence());
  std::ranges::stable_sort(colleagues, {}, distance);
  // Six more than the ties found so far: with 4 in the circle the limit is 10. A colleague who is
  // already there adds nothing and uses up none of the six.
  const std::size_t most = circle.people.size() + mostFriends;
  for (Hero other : colleagues)
    if (distance(other) <= likeMinded && circle.people.size() < most) circle.add(other, "相投");
  return circle.people;
}

TableSource artsTable(Hero hero) {
  const auto name = [](const Art& art) { return TableCell{.text = art.name, .sign = art.sign}; };
  // The key is the level negated, so a higher level has a lower key. The share is held at 1,
  // because a feat stands one level above the highest.
  const auto grade = [](const Art& art) {
    return TableCell{.text = art.grade, .key = -art.level, .share = std::min(1., art.level / highestLevel)};
  };
  // Three sets of texts are joined under their ids; merging leaves an id that is already there
  // with its first text.
  auto meanings = readTexts("army_skill.");
  meanings.merge(readTexts("army_formation."));
  meanings.merge(readTexts("famous_skill."));
  // The texts are moved into the function, which outlives this call. An id without a text gives an
  // empty cell.
  const auto meaning = [meanings = std::move(meanings)](const Art& art) {
    const auto found = meanings.find(art.id.text());
    return TableCell{found == meanings.end() ? "" : found->second.Content};
  };
  return TableOf<Art>{.rows = [hero] { return getArts(hero); },
                      .columns = {nameColumn<Art>("技能", 260, name), wordColumn<Art>("类别", 120, &Art::kind),
                                  wordColumn<Art>("要义", 500, meaning), wordColumn<Art>("造诣", 170, grade),
                                  countColumn<Art>("施展", 150, &Art::uses).in("次"),
                                  countColumn<Art>("杀敌", 150, &Art::kills).in("人")},
                      .empty = "尚未习得任何技能"};
}

TableSource kinTable(Hero hero) { return peopleTable(getKin(hero), "孑然一身，没有亲族", heroColumn::identity()); }

TableSource acquaintanceTable(Hero hero) {
  // Not the measure that getAcquaintances picks by, so the figures need not follow the order of
  // the rows.
  const auto closeness = [hero](Hero other) { return getFriendlyDValue2(hero, other); };
  return peopleTable(getAcquaintances(hero), "未有交游", figureColumn<Hero>("亲密", 120, closeness));
}

TableSource lifeTable(Hero hero) {
  // The round goes along as a number beside the written date.
  const auto date = [](const LifeLine& line) {
    return TableCell{getYearAndMonth2String(line.round), 1. * line.round, stage::theme::muted};
  };
  return TableOf<LifeLine>{
      .rows = [hero] { return lifeOf(hero); },
      .columns = {wordColumn<LifeLine>("年月", 240, date), wordColumn<LifeLine>("事迹", 640, &LifeLine::text)},
      .counted = "条"};
}

TableSource estateTable(Hero hero) {
  // Makes a column from a label and a member of Estate, looking up his estate in the city of each
  // row.
  const auto figure = [hero](std::string label, Count Estate::*part) {
    const auto read = [hero, part](City city) -> double { return getHero2CityExtraContent(hero, city->ID).*part; };
    return countColumn<City>(std::move(label), 180, read);
  };
  return TableOf<City>{.rows = [hero] { return getCity2HeroProperty(hero); },
                       .columns = {nameColumn<City>("所在", 240, cityCell), figure("宅院", &Estate::house),
                                   figure("家口", &Estate::people), figure("仆役", &Estate::servant),
                                   figure("田地", &Estate::area), figure("家财", &Estate::money).in("两")},
                       .counted = "处",
                       .empty = "未置产业",
                       .open = [](City city) { showOnMap(city); }};
}

std::vector<FactGroup> lifeFacts(Hero hero) {
  const HeroExtra& extra = hero->extra;
  // Set if he heads a family, which then goes before the one he is recorded in; otherwise the
  // recorded one is used below.
  const Id family = isLeader2Family(hero);
  const auto duels = numberText(extra.solo_win) + "胜 " + numberText(extra.solo_lost) + "负";
  // In the second group, defeats are the sum of two counters: the times he was wiped out and the
  // times he retreated.
  return {{"生平",
           {{"属相", getHeroZodiac(hero)},
            {"文化", hero.story().reference.culture[hero->CultureID].Name},
            {"出身", wordCell(getHeroOrigin(hero))},
            {"家族", wordCell(hero.story().families[family ? family : Id(extra.family)].Family)}}},
          {"战绩",
           {{"征战", numberText(extra.battle_days) + "天"},
            {"歼敌部队", double{extra.annihiation_army}},
            conquestsOf(hero),
            {"败退", extra.be_annihiation + extra.retreat_count},
            {"单挑", duels}}}};
}
