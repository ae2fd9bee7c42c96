#include "realm/world/goods/speciality.hpp"

#include <algorithm>
#include <cmath>

#include "base/id_list.hpp"
#include "base/lists.hpp"
#include "realm/world/goods/codes.hpp"
#include "store/story.hpp"

namespace {

// How many units a production value is good for, fraction and all.
double unitsOf(Speciality good, double value, double factor) {
  return good->Capacity > 0 ? std::max(0.0, value * factor / std::max(1.0, good->Capacity)) : 0;
}

}  // namespace

Speciality::Speciality() {
  static const SpecialityRow nothing;
  row = &nothing;
}

Speciality getSpeciality(const StoryInfo& story, Id name) { return Speciality(story.reference.city_speciality[name]); }

std::vector<Speciality> getSpecialities(const StoryInfo& story, const std::vector<Id>& names) {
  std::vector<Speciality> goods;
  goods.reserve(names.size());
  for (Id name : names)
    if (const Speciality good = getSpeciality(story, name)) goods.push_back(good);
  return goods;
}

const std::string& getStyleName(const StoryInfo& story, Speciality good) {
  return story.reference.city_speciality_style[good->StyleID].Name;
}

bool isFood(Speciality good) {
  return isOneOf(good->StyleID, {goodsStyle::staples, goodsStyle::drink, goodsStyle::delicacies});
}

bool isBusinessFood(Id name) {
  static const std::vector<Id> CITYSPECIALITY_BUSINESS_FOOD = splitIds(
      "羊肉,牛肉,猪肉,鸡肉,海鱼,鱼肉,鳙鱼,湟鱼,河鱼,河虾,兔肉,海蟹,糖果,谷芽,豆丝,豆蔻,食盐,贡盐,"
      "乳酪,人参,山楂,山竹,曲酒,松露,枸杞,柠檬,核桃,桂圆,梅子,椰油,榴莲,槟榔,沙枣,沙蛤,油脂,油菜,"
      "海盐,海带,海参,清酒,湖盐,灵芝,熊胆,瑶柱,番桃,石斛,石榴,砂糖,紫苏,罗望,肉桂,胡桃,胡椒,腌肉,"
      "腰果,芒果,苦丁,茯苓,荔枝,莲雾,菠萝,葡萄,葡萄酒,雪松,雪莲,香茶,香蕉,马奶,鱼干,鱼油,鹿茸,黄皮,"
      "黄酒,黍子,稻米,小麦,谷子,岩盐,哈密瓜,香梨,大枣,泥鳅,鲫鱼,鲤鱼,鲶鱼");
  return contains(CITYSPECIALITY_BUSINESS_FOOD, name);
}

bool isArmyResource(const StoryInfo& story, Id name) {
  for (const ArmyStyleRow& style : story.reference.army_style)
    for (const auto& [good, perMan] : style.Resource)
      if (good == name) return true;
  return false;
}

bool isMerchandise(const StoryInfo& story, Speciality good) {
  using namespace goodsStyle;
  return !isOneOf(good->StyleID, {ore, weapons, materials, talent}) && !isArmyResource(story, good->Name);
}

const Stock& getSpecialityResource(const StoryInfo& story, Speciality good) {
  static const Stock nothing;
  return story.config->rules.need_resource > 0 ? good->Resource : nothing;
}

double getSpecialityAdd(Speciality good, double value, double factor) {
  return std::floor(unitsOf(good, value, factor));
}

double getSpecialityAdd2(Speciality good, double value, double factor) {
  return roundTo(unitsOf(good, value, factor), 2);
}

double getSpeciality2Food(Speciality good, double units) {
  return std::ceil(units * good->Sell * good->Upgrade * 0.000001 * getMathSQRT(good->Capacity));
}
