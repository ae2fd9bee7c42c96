#include "realm/affairs/examinations/cycle.hpp"

#include "base/id_list.hpp"
#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "realm/affairs/examinations/candidates.hpp"
#include "realm/affairs/examinations/county.hpp"
#include "realm/world/common/note_topics.hpp"
#include "realm/world/common/reports.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/names.hpp"
#include "realm/world/faction/resources.hpp"
#include "realm/world/officer/attributes.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/offices/offices.hpp"
#include "store/story.hpp"

namespace {

using enum Attribute;
constexpr std::size_t mostCandidates = 300;
constexpr int countyExamPicture = 195;

void announce(StoryInfo& story, const char* title, const std::string& content, int picture) {
  addMutingInfo(story, {content, noteTopic::happenings});
  addEvent(story, title, content, picture);
}

// Why an examination has brought nobody forward; "" when it has.
std::string explainFailure(std::size_t examinees, std::size_t passed, const std::string& bar) {
  if (passed > 0) return "";
  return examinees == 0 ? "今年无人应试。"
                        : fmt::format("应试者{}人，无一及格：须{}。多设学舍，慎选教习，后进方能出众。", examinees, bar);
}

void useWritingGoods(Influence faction, double examinees) {
  Stock goods;
  goods.add(Id("毛笔"), examinees);
  goods.add(Id("纸张"), 3 * examinees);
  goods.add(Id("墨锭"), std::ceil(0.2 * examinees));
  useInfluenceResource2Names(faction, goods);
}

void useArms(Influence faction, double examinees) {
  Stock goods;
  for (Id arms : splitIds("轻弓,大刀,战马")) goods.add(arms, examinees);
  useInfluenceResource2Names(faction, goods);
}

// The best of those who qualify, up to a share of all who sat.
std::vector<Hero> whoPasses(const std::vector<Hero>& examinees, double share, auto qualifies, auto score) {
  std::vector<Hero> passed = filtered(examinees, qualifies);
  std::ranges::stable_sort(passed, std::greater(), score);
  passed.resize(std::min(passed.size(), std::size_t(std::ceil(double(examinees.size()) * share))));
  return passed;
}

void award(Hero graduate, Origin degree, const char* deed) {
  setOrigin(graduate, degree);
  graduate.edit().Introduction += "于公元" + getYearAndMonth2String(graduate.story().round()) + deed;
}

void holdCounty(Influence faction) {
  StoryInfo& story = faction.story();
  if (faction->extra.stop_examination != 0) return;
  if (getInfluenceHero2Examination(faction).size() >= mostCandidates)
    return addAlert(story, "陛下，【贡生】数量已超300人，本届选拔暂停举行。");
  if (const std::optional<int> found = holdCountyExamination(faction))
    announce(story, "举行乡试",
             fmt::format("各地举办乡试选拔【贡生】，共有{}名学子入选。他们将在本年七月前自愿参加【 明经科 · 明法科 · "
                         "军谋科 · 武举科】的考试，"
                         "落榜者或未参加者，全部参加【解试】考取【举人】功名。",
                         *found) +
                 (*found == 0 ? "境内尚无学府，故无人可取。" : ""),
             countyExamPicture);
}

// ---- the four subjects

struct Gain {
  Attribute of;
  double share;
};
struct Subject {
  int month, picture;
  Id examiner;
  Origin degree;
  Attribute chief, second;  // the first must be the greater
  double share;
  Gain toKnowledge, toIntelligence;
  void (*supply)(Influence, double);
  const char *title, *deed, *stillToCome;
};
constexpr Subject subjects[] = {
    {2,
     196,
     "O193"_id,
     Origin::classics,
     knowledge,
     intelligence,
     0.03,
     {knowledge, 0.2},
     {intelligence, 0.05},
     useWritingGoods,
     "明经选拔",
     "参加明经科考，成绩优异获得【明经】功名。",
     "明法科 · 军谋科 · 武举科"},
    {3,
     197,
     "O194"_id,
     Origin::law,
     intelligence,
     knowledge,
     0.05,
     {knowledge, 0.05},
     {intelligence, 0.2},
     useWritingGoods,
     "明法选拔",
     "参加明法科考，成绩优异获得【明法】功名。",
     "军谋科 · 武举科"},
    {4,
     198,
     "O195"_id,
     Origin::strategy,
     intelligence,
     control,
     0.08,
     {control, 0.05},
     {intelligence, 0.2},
     useWritingGoods,
     "军谋选拔",
     "参加军谋科考，成绩优异获得【军谋】功名。",
     "武举科"},
    {5,
     199,
     "O196"_id,
     Origin::martial,
     power,
     control,
     0.12,
     {control, 0.05},
     {power, 0.2},
     useArms,
     "武举选拔",
     "参加武举科考，成绩优异获得【武举】功名。",
     nullptr},
};

void hold(Influence faction, const Subject& subject) {
  const Hero examiner = getHero2InfluenceConferment(faction, subject.examiner);
  if (!examiner) return;
  const double bar = 0.7 * (examiner.Intelligence() + examiner.Knowledge());
  const auto score = [&](Hero one) { return getAttribute(one, subject.chief) + getAttribute(one, subject.second); };
  const auto qualifies = [&](Hero one) {
    return getAttribute(one, subject.chief) > getAttribute(one, subject.second) && score(one) > bar;
  };
  const std::vector<Hero> examinees = getExaminees(faction, Origin::tributeStudent);
  const std::vector<Hero> passed = whoPasses(examinees, subject.share, qualifies, score);
  subject.supply(faction, double(examinees.size()));
  for (Hero graduate : passed) {
    const auto points = [&](Gain gain) { return std::ceil(gain.share * getAttribute(graduate, gain.of)); };
    addAttributes(graduate, 0, 0, points(subject.toIntelligence), points(subject.toKnowledge));
    award(graduate, subject.degree, subject.deed);
  }
  const std::string others =
      subject.stillToCome ? fmt::format("六月前，还会自愿参加【{}】的考试，落榜者或未参加者", subject.stillToCome)
                          : "七月前";
  announce(faction.story(), subject.title,
           fmt::format("各地贡生参加【{0}】选拔，由【{1}·{2}】主考。共有{3}名学子获取【{0}"
                       "】功名，可以授官出仕。其他学子将在{4}，全部参加【解试】考取【举人】功名。",
                       getOriginName(subject.degree), getConfermentName(faction, subject.examiner), examiner.FullName(),
                       passed.size(), others) +
               explainFailure(examinees.size(), passed.size(),
                              fmt::format("{0}高于{1}，两项之和过{2}", getAttributeName(subject.chief),
                                          getAttributeName(subject.second), numberText(std::floor(bar)))),
           subject.picture);
}

// ---- the two higher degrees

struct Degree {
  int month, picture;
  Origin entry, degree;
  double leastTotal, leastBest, share;
  double bestGain, otherGain;
  const char *title, *deed, *notice;
};
constexpr Degree degrees[] = {
    {6, 200, Origin::tributeStudent, Origin::provincialGraduate, 230, 75, 0.2, 0.1, 0.04, "【解试】选拔",
     "参加解试，成绩优异获得【举人】功名。",
     "各地贡生参加【解试】选拔，共有{}名学子获取【举人】功名，获得上京考试的资格，由州府出具 "
     "“推荐状”，送往京城。可以授官出仕。"},
    {10, 201, Origin::provincialGraduate, Origin::palaceGraduate, 100, 85, 0.3, 0.08, 0.02, "【贡院】选拔",
     "参加会试，成绩优异获得【进士】功名。",
     "各地举人参加【贡院】考试选拔，共有{}"
     "名举人获晋升【进士】功名，可以授官出仕。或待进士人数达壹佰名后，君主亲自主持【殿试】，"
     "未授官的【进士】可以参加。考取三甲，包括状元、探花和榜眼。"},
};

void hold(Influence faction, const Degree& exam) {
  const auto qualifies = [&](Hero one) {
    return getHeroTotal(one) > exam.leastTotal && getAttribute(one, getLeadingAttribute(one)) > exam.leastBest;
  };
  const std::vector<Hero> examinees = getExaminees(faction, exam.entry);
  const std::vector<Hero> passed = whoPasses(examinees, exam.share, qualifies, getHeroTotal);
  useWritingGoods(faction, double(examinees.size()));
  for (Hero graduate : passed) {
    award(graduate, exam.degree, exam.deed);
    const Attribute best = getLeadingAttribute(graduate);
    for (Attribute attribute : allAttributes)
      addAttribute(graduate, attribute,
                   std::ceil((attribute == best ? exam.bestGain : exam.otherGain) * getAttribute(graduate, attribute)));
  }
  announce(faction.story(), exam.title,
           fmt::format(fmt::runtime(exam.notice), passed.size()) +
               explainFailure(examinees.size(), passed.size(),
                              fmt::format("四项总和过{}，且有一项过{}", exam.leastTotal, exam.leastBest)),
           exam.picture);
}

}  // namespace

void refreshInfluenceExamination(StoryInfo& story) {
  const Influence faction = story.player();
  if (faction->extra.open_examination <= 0 || !story.date().isSecRoundOfMonth()) return;
  const int month = story.date().month();
  if (month == 0) holdCounty(faction);
  for (const Subject& subject : subjects)
    if (subject.month == month) hold(faction, subject);
  for (const Degree& degree : degrees)
    if (degree.month == month) hold(faction, degree);
}

std::vector<Examiner> getExaminers(Influence faction) {
  std::vector<Examiner> examiners;
  for (const Subject& subject : subjects)
    examiners.push_back({subject.month, getOriginName(subject.degree), getConfermentName(faction, subject.examiner),
                         getHero2InfluenceConferment(faction, subject.examiner)});
  return examiners;
}
