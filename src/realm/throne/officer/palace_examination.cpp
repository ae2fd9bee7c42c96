#include "realm/throne/officer/palace_examination.hpp"

#include "base/id_list.hpp"
#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "base/text.hpp"
#include "realm/throne/orders/refusals.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/resources.hpp"
#include "realm/world/item/codes.hpp"
#include "realm/world/item/equipment.hpp"
#include "realm/world/item/item.hpp"
#include "realm/world/officer/attributes.hpp"
#include "realm/world/officer/codes.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/officials.hpp"
#include "realm/world/officer/skills.hpp"
#include "store/story.hpp"

const std::array<PalaceTheme, 5> palaceThemes{{
    {"统帅", {85, 75, 80, 65}, 6, -1, -1, 4, Attribute::control},
    {"猛将", {90, 80, 60, 50}, 6, -1, -1, 6, Attribute::control},
    {"治臣", {30, 30, 85, 90}, -1, -1, 8, -1, Attribute::knowledge},
    {"谋主", {30, 30, 90, 85}, -1, 8, -1, -1, Attribute::intelligence},
    {"宰辅", {30, 30, 88, 88}, -1, 4, 4, -1, Attribute::knowledge},
}};

namespace {

constexpr std::size_t leastParticipants = 100, lastOfSecondClass = 10;
constexpr double costPerHead = 3000, leastTotal = 320;

bool qualifies(Hero candidate, const PalaceTheme& theme) {
  const HeroExtra& traits = candidate->extra;
  if (!isOneOf(traits.quality, {heroQuality::loyal, heroQuality::righteous}) ||
      traits.ambition == heroAmbition::hegemon)
    return false;
  const auto known = [&](const auto& skills) {
    return std::ranges::count_if(skills, [&](Id skill) { return isHaveSkill(candidate, skill) > 0; });
  };
  std::vector<Id> formations;
  for (Id formation : traits.formation) addOnce(formations, formation);
  return getHeroTotal(candidate) > leastTotal &&
         std::ranges::all_of(
             allAttributes,
             [&](Attribute one) { return getAttribute(candidate, one) > theme.attributes[indexOf(one)]; }) &&
         known(HERO_SKILL_BATTLE) > theme.battleSkills && known(HERO_SKILL_INTELLIGENCE) > theme.stratagems &&
         known(HERO_SKILL_MANAGE) > theme.governingSkills && std::ssize(formations) > theme.formations;
}

struct Laureate {
  const char *name, *deed, *jade, *icon;
  double gain;                 // the least; up to two more by luck
  double arms, men, lifespan;  // of his seal; it gives two more in letters than in arms
};
constexpr Laureate laureates[] = {{"状元", "状元及第", "红玉", "images/items/Zyyy.jpg", 3, 6, 12000, 720},
                                  {"榜眼", "登科榜眼", "碧玉", "images/items/Byyy.jpg", 1, 4, 9000, 640},
                                  {"探花", "登科探花", "蓝玉", "images/items/Tyyy.jpg", 1, 2, 6000, 560}};

// The first seal teaches every skill, the others every second one.
ItemRow sealOf(const Laureate& laureate, Id faction) {
  ItemRow seal;
  seal.Name = fmt::format("{}玉印", laureate.name);
  seal.StyleID = itemStyle::seal;
  seal.InfluenceID = faction;
  seal.IconPath = laureate.icon;
  seal.Introduction = fmt::format(
      "{0}玉印，朝堂会给予一甲{0}的{1}作印为录取凭证。用洒金粉的高档{1}"
      "制作，上面会书写考生的姓名、名次、籍贯、家族背景等信息，"
      "还会详细列出主考官的头衔、生辰、父祖大名等，并由主考官亲自签名。",
      laureate.name, laureate.jade);
  seal.Control = seal.Power = laureate.arms;
  seal.Intelligence = seal.Knowledge = laureate.arms + 2;
  seal.ArmyCount = laureate.men;
  seal.Round = laureate.lifespan;
  seal.isShow = 1;
  for (int number = 1; number <= 102; number = number == 22 ? 93 : number + 1)
    if (&laureate == laureates || number % 2 == 0) seal.extra.skill.emplace_back(fmt::format("S{}", number));
  return seal;
}

void promote(Hero graduate, Origin degree, double leastGain, double luck, const std::string& deed) {
  StoryInfo& story = graduate.story();
  for (Attribute attribute : allAttributes)
    addAttribute(graduate, attribute, roundHalfUp(leastGain + story.random.range(0, luck)));
  setOrigin(graduate, degree);
  graduate.edit().Introduction += "于公元" + getYearAndMonth2String(story.round()) + "参加京城殿试，" + deed;
}

void crown(Hero graduate, const Laureate& laureate) {
  promote(graduate, &laureate == laureates ? Origin::primus : Origin::topThree, laureate.gain, 2,
          fmt::format("高中一甲{}。", laureate.deed));
  for (std::vector<Id>* levels : {&graduate.edit().extra.skill, &graduate.edit().extra.formation}) {
    const std::vector<Id> once = *levels;
    levels->insert(levels->end(), once.begin(), once.end());
  }
  addItem(graduate, addItem(graduate.story(), sealOf(laureate, graduate->InfluenceID)));
}

}  // namespace

std::string PalaceExamination::whyClosed() const {
  const Influence faction = city.influence();
  if (faction->extra.palace_examination > 0) return "本年度的殿试已经结束。";
  return refuseIf(!faction.Leader() || faction.Leader()->Position != city->BuildingID, "君主需在本城才能举办殿试。");
}

std::vector<Hero> PalaceExamination::participants() const {
  return filtered(getInfluenceHero2Examination(city.influence()),
                  [](Hero candidate) { return contains(palaceDegrees, originOf(candidate)); });
}

std::vector<Hero> PalaceExamination::ranking() const {
  const PalaceTheme& wanted = palaceThemes.at(std::size_t(theme));
  return fittestFirst(filtered(participants(), [&](Hero candidate) { return qualifies(candidate, wanted); }),
                      wanted.rankedBy);
}

std::string PalaceExamination::why() const {
  const Price cost = price();
  const Id lacking = getLackingResource(city.influence(), cost.goods);
  return firstOf(
      {whyClosed(), refuseIf(participants().size() < leastParticipants, "参加殿试的进士及四科总人数不足百人。"),
       refuseIf(city.influence()->Money < cost.money, "金钱不足，需要经费" + doNumber(cost.money, "两") + "。"),
       refuseIf(bool(lacking),
                "物资【" + lacking.text() + "】不足，需要" + numberText(cost.goods.count(lacking)) + "份。")});
}

Price PalaceExamination::price() const {
  const auto heads = double(participants().size());
  Price cost{.money = costPerHead * heads, .account = &moneyAccount::influenceSacrifice, .payee = city};
  for (const char* group : palaceExaminationGoods)
    for (Id good : splitIds(group)) cost.goods.add(good, heads);
  return cost;
}

std::string PalaceExamination::apply() {
  city.influence().edit().extra.palace_examination = 1;
  placed = ranking();
  if (placed.empty()) return "陛下，本次殿试没合适的良才可选。";
  std::vector<std::string> names;
  for (std::size_t place = 0; place < placed.size(); ++place) {
    if (place < std::size(laureates)) {
      crown(placed[place], laureates[place]);
      names.push_back(fmt::format("【{}】{}", laureates[place].name, placed[place].FullName()));
    } else if (place < lastOfSecondClass) {
      promote(placed[place], Origin::topThree, 1, 1, fmt::format("高中进士出身二甲第{}名。", place + 1));
    } else {
      promote(placed[place], Origin::topThree, 0, 1, "中同进士出身三甲。");
    }
  }
  if (placed.size() > std::size(laureates)) names.emplace_back("【三甲】若干");
  return "恭喜陛下，本次殿试结果为" + join(names, "、") + "。";
}
