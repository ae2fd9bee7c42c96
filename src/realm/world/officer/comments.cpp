#include "realm/world/officer/comments.hpp"

#include <span>

#include "base/text.hpp"
#include "realm/world/officer/attributes.hpp"
#include "realm/world/officer/character.hpp"
#include "realm/world/officer/codes.hpp"

namespace {

// Of a list of verdicts the first holds whose four numbers his attributes all exceed.
struct Verdict {
  double control, power, intelligence, knowledge;
  const char* text;
};

// clang-format off
constexpr Verdict ofCommander[] = {
    {90, 0, 80, 0, "文韬武略"},
    {90, 80, 0, 0, "冠军之才"},
    {90, 0, 0, 0, "万军统帅"},
    {80, 80, 0, 0, "大将之风"},
    {80, 0, 80, 0, "治军有术"},
    {80, 0, 0, 0, "御军有道"},
    {70, 70, 0, 0, "颇有将风"},
    {70, 0, 0, 0, "领兵之才"},
    {60, 0, 0, 0, "练兵之才"},
    {0, 0, 0, 0, "平庸之辈"},
};
constexpr Verdict ofWarrior[] = {
    {90, 100, 0, 0, "龙落凡间"},
    {80, 100, 0, 0, "武勇非凡"},
    {0, 100, 80, 0, "智勇双全"},
    {0, 100, 0, 0, "勇冠三军"},
    {90, 90, 0, 0, "龙城飞将"},
    {80, 90, 0, 0, "万夫莫开"},
    {0, 90, 80, 0, "动若蛟龙"},
    {0, 90, 0, 0, "先锋闯将"},
    {70, 80, 0, 0, "阵前杀器"},
    {0, 80, 70, 0, "有勇有谋"},
    {0, 80, 0, 0, "副将之选"},
    {0, 70, 0, 0, "守关之才"},
    {0, 0, 0, 0, "难当大任"},
};
constexpr Verdict ofStrategist[] = {
    {90, 0, 100, 0, "飞龙在天"},
    {80, 0, 100, 0, "出将入相"},
    {0, 0, 100, 90, "天下奇谋"},
    {0, 0, 100, 80, "经天纬地"},
    {0, 0, 100, 0, "揽月之能"},
    {80, 0, 90, 0, "军帐明决"},
    {0, 0, 90, 80, "献计大才"},
    {0, 0, 90, 0, "运筹帷幄"},
    {0, 0, 80, 0, "颇有谋略"},
    {0, 0, 70, 0, "胜任参谋"},
    {0, 0, 0, 0, "勉强入仕"},
};
constexpr Verdict ofScholar[] = {
    {0, 0, 90, 100, "国之栋梁"},
    {0, 0, 80, 100, "治国能臣"},
    {0, 0, 0, 100, "出类拔萃"},
    {0, 0, 80, 90, "才高八斗"},
    {0, 0, 70, 90, "满腹经纶"},
    {0, 0, 0, 90, "博古通今"},
    {0, 0, 0, 80, "博学多闻"},
    {0, 0, 0, 70, "博览群书"},
    {0, 0, 0, 0, "文笔流畅"},
};
constexpr Verdict forBiography[] = {
    {100, 0, 0, 0, "是世间少有的将才。"},
    {95, 98, 0, 0, "是举世无双的将才。"},
    {95, 0, 0, 0, "是可靠的领军人才。"},
    {90, 0, 0, 0, "是不可多得的将才。"},
    {80, 90, 0, 0, "是阵前杀敌的战将。"},
    {80, 0, 80, 0, "是文韬武略的帅才。"},
    {80, 0, 0, 0, "是可靠的领军人才。"},
    {0, 100, 0, 0, "拥有举世无双的武艺。"},
    {0, 90, 0, 0, "是阵前杀敌的良将。"},
    {0, 80, 80, 0, "是智勇双全的帅才。"},
    {0, 80, 0, 0, "是可依赖的副将人选。"},
    {0, 0, 100, 0, "是世间少有的王佐之才。"},
    {0, 0, 90, 0, "是不可多得的王佐之才。"},
    {0, 0, 80, 80, "是治国之能人。"},
    {0, 0, 80, 0, "是可靠的参谋人选。"},
    {0, 0, 0, 100, "是世间少有的治国能人。"},
    {0, 0, 0, 90, "是不可多得的治国能人。"},
    {0, 0, 0, 80, "是可靠的治国人选。"},
};
// clang-format on

std::string judge(Hero hero, std::span<const Verdict> verdicts) {
  for (const Verdict& verdict : verdicts)
    if (hero.Control() > verdict.control && hero.Power() > verdict.power &&
        hero.Intelligence() > verdict.intelligence && hero.Knowledge() > verdict.knowledge)
      return verdict.text;
  return "";
}

std::string describeCharacter(Hero hero) {
  struct Sentence {
    Id quality, ambition;  // no ambition: any
    const char* text;
  };
  static constexpr Sentence sentences[] = {
      {heroQuality::loyal, heroAmbition::hegemon, "为人忠义，但野心不小。奉君则忠诚，在野则自立。"},
      {heroQuality::loyal, heroAmbition::minister, "为人忠义，但自命不凡，需多予关怀，嘘寒问暖。"},
      {heroQuality::loyal, heroAmbition::hermit, "为人忠义，赤心奉君，甘为主人赴汤蹈火。"},
      {heroQuality::loyal, {}, "为人忠义，值得托付。"},
      {heroQuality::wavering, heroAmbition::hegemon, "为人摇摆，且野心很大。若有实力，必反自立。"},
      {heroQuality::wavering, heroAmbition::minister, "为人摇摆，且野心不少，不能独理一城，免生变故。"},
      {heroQuality::wavering, {}, "为人圆滑世故，但不误大事。"},
      {heroQuality::selfish, heroAmbition::hegemon, "为人自私自利，见异思迁，且野心很大，不能重用。"},
      {heroQuality::selfish, {}, "为人洁身自保，但不误大事。"},
      {heroQuality::righteous, {}, "为人正直，值得信赖。"},
      {heroQuality::treacherous, heroAmbition::hegemon, "为人阴险，不甘为臣子，造反必然，只待时日。"},
      {heroQuality::treacherous, heroAmbition::minister, "为人狡诈，不能重用，需安插亲信管制。"},
      {heroQuality::treacherous, heroAmbition::content, "为人狡诈，不能重用。"},
      {heroQuality::treacherous, {}, "为人狡猾，但不误大事。"},
  };
  for (const Sentence& sentence : sentences)
    if (sentence.quality == hero->extra.quality && (!sentence.ambition || sentence.ambition == hero->extra.ambition))
      return sentence.text;
  return "";
}

std::string describeManner(Hero hero) {
  return byTrait<std::string>(hero->extra.personality,
                              {"做事鲁莽，立场不坚定，但作战英勇。", "做事有条不紊，稳中求进。",
                               "做事稳重，但效率不高。", "做事谨慎，不求有功，但求无过。"});
}

// A word for each 30 points: up to 30, up to 60, ... above 180.
std::string grade(double value, const std::array<const char*, 7>& words) {
  return words[std::clamp(toInt(std::ceil(value / 30) - 1), 0, 6)];
}

std::string getComment2Property(Hero hero) {
  static constexpr std::span<const Verdict> byLeadingAttribute[] = {ofCommander, ofWarrior, ofStrategist, ofScholar};
  return judge(hero, byLeadingAttribute[indexOf(getLeadingAttribute(hero))]);
}

std::string getComment2Quality(Hero hero) {
  return byTrait<std::string>(hero->extra.quality, {"忠义", "见利", "自保", "厚德", "险诈"});
}

std::string getComment2Personality(Hero hero) {
  return byTrait<std::string>(hero->extra.personality, {"莽撞", "决断", "稳重", "谨慎"});
}

std::string getChildComment(double value) {
  return grade(value, {"驽钝", "笨拙", "可望", "平常", "有为", "优秀", "奇迹"});
}

}  // namespace

std::string getComment(Hero hero) {
  return getComment2Property(hero) + "," + getComment2Quality(hero) + getComment2Personality(hero);
}

std::string getCommentInProse(Hero hero) { return ReplaceAll(getComment(hero), ",", "，"); }

std::string getNewHeroIntroduction(Hero hero) {
  return judge(hero, forBiography) + describeCharacter(hero) + describeManner(hero);
}

void becomeLoyal(Hero hero) {
  const std::string before = describeCharacter(hero);
  HeroRow& row = hero.edit();
  row.extra.quality = heroQuality::loyal;
  if (const std::size_t at = row.Introduction.find(before); !before.empty() && at != std::string::npos)
    row.Introduction.replace(at, before.size(), describeCharacter(hero));
}

std::string getChildIntelligence(Hero child) { return getChildComment(child.Intelligence() + child.Knowledge()); }

std::string getChildPower(Hero child) { return getChildComment(child.Control() + child.Power()); }

std::string showHeroCharge(Hero hero) {
  static constexpr std::array charges{"",         "密谋叛乱", "贪污敛财", "侵占土地",
                                      "欺凌百姓", "诬告忠良", "部队所歼", "城池失守"};
  const auto charge = static_cast<std::size_t>(toInt(hero->extra.prison_charge));
  return charge < charges.size() ? charges[charge] : "";
}
