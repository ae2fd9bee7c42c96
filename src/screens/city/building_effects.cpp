#include "screens/city/building_effects.hpp"

#include "base/number_text.hpp"
#include "base/text.hpp"
#include "realm/city/buildings.hpp"
#include "realm/city/place.hpp"
#include "realm/faction/resources.hpp"
#include "stage/rich.hpp"
#include "stage/theme.hpp"
#include "store/story.hpp"

namespace {

constexpr std::pair<const char*, double LookEffect::*> additions[] = {
    {"金钱", &LookEffect::money_add}, {"府库", &LookEffect::money_add_city},
    {"繁荣", &LookEffect::boom_add},  {"人口", &LookEffect::people_add},
    {"田地", &LookEffect::area_add},  {"役兵", &LookEffect::normalsoldier_add},
    {"驻军", &LookEffect::army_add},  {"疗伤", &LookEffect::hurtsoldier_recover}};

std::string demand(const std::string& words, bool isMet) {
  return isMet ? words : stage::coloured(words, stage::theme::foe);
}

}  // namespace

std::vector<std::string> getBuildingBenefits(const StoryInfo& story, Id look) {
  const LookEffect& effect = story.reference.city_look[look].Content.effect;
  std::vector<std::string> benefits, goods;
  if (effect.tax_add > 1) benefits.push_back("税收+" + numberText(roundHalfUp((effect.tax_add - 1) * 100)) + "%");
  for (const auto& [name, amount] : additions)
    if (effect.*amount > 0) benefits.push_back(name + ("+" + doNumber(effect.*amount)));
  if (!effect.experience_add.empty()) benefits.push_back("磨练官员");
  for (Id style : effect.army_style_add) benefits.push_back("可募" + story.reference.army_style[style].Style);
  for (Id good : effect.speciality) goods.push_back(good.text());
  if (!goods.empty()) benefits.push_back("产" + join(goods, "、"));
  return benefits;
}

std::vector<std::string> getBuildingGoods(City city, Id look, const Stock& held) {
  std::vector<std::string> goods;
  const BuildingPrice price = getBuildingPrice(city.story(), {look});
  for (const auto& [good, count] : price.goods)
    goods.push_back(demand(good.text() + doNumber(count), held.count(good) >= count));
  return goods;
}

std::vector<std::string> getBuildingDemands(City city, Id look) {
  const Reference& reference = city.story().reference;
  const LookContent& content = reference.city_look[look].Content;
  std::vector<std::string> demands;
  if (getValue2Level(city) < getValue2Level(content.city_level))
    demands.push_back(demand("城池" + reference.city_level[content.city_level].Name, false));
  if (city->People < content.people) demands.push_back(demand("人口" + doNumber(content.people), false));
  const double money = content.condition.money;
  demands.push_back(demand("金钱" + doNumber(money), city.influence()->Money >= money));
  for (std::string& good : getBuildingGoods(city, look, getInfluenceResource(city.influence())))
    demands.push_back(std::move(good));
  return demands;
}
