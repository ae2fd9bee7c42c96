#include "screens/city/building_effects.hpp"

#include "base/number_text.hpp"
#include "base/text.hpp"
#include "realm/affairs/governing/building_effects.hpp"
#include "realm/affairs/governing/buildings.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/faction/resources.hpp"
#include "stage/rich.hpp"
#include "stage/theme.hpp"
#include "store/story.hpp"
#include "toolkit/orders/makers.hpp"

namespace {

constexpr std::pair<const char*, double LookEffect::*> additions[] = {
    {"金钱", &LookEffect::money_add}, {"府库", &LookEffect::money_add_city},
    {"繁荣", &LookEffect::boom_add},  {"人口", &LookEffect::people_add},
    {"田地", &LookEffect::area_add},  {"兵役", &LookEffect::normalsoldier_add},
    {"驻军", &LookEffect::army_add},  {"疗伤", &LookEffect::hurtsoldier_recover}};

}  // namespace

std::vector<std::string> getBuildingBenefits(const StoryInfo& story, Id look) {
  const LookEffect& effect = story.reference.city_look[look].Content.effect;
  std::vector<std::string> benefits, goods;
  if (effect.tax_add > 1) benefits.push_back("税收+" + numberText(roundHalfUp((effect.tax_add - 1) * 100)) + "%");
  for (const auto& [name, amount] : additions)
    if (effect.*amount > 0) benefits.push_back(name + ("+" + doNumber(effect.*amount)));
  if (const auto aptitudes = getPractisedAptitudes(story, look); !aptitudes.empty())
    benefits.push_back("磨练" + join(aptitudes, "、"));
  for (Id style : effect.army_style_add) benefits.push_back("可募" + story.reference.army_style[style].Style);
  for (Id good : effect.speciality) goods.push_back(good.text());
  if (!goods.empty()) benefits.push_back("产" + join(goods, "、"));
  return benefits;
}

std::vector<BuildingDemand> getBuildingDemands(City city, Id look) {
  const Reference& reference = city.story().reference;
  const LookContent& content = reference.city_look[look].Content;
  std::vector<BuildingDemand> demands;
  if (getValue2Level(city) < getValue2Level(content.city_level))
    demands.push_back({"城池", reference.city_level[content.city_level].Name, getLevelName(city), false});
  const auto asks = [&](std::string name, double asked, double held, Id good = {}) {
    demands.push_back({std::move(name), doNumber(asked), doNumber(held), held >= asked, good});
  };
  if (city->People < content.people) asks("人口", content.people, city->People);
  const BuildingPrice price = getBuildingPrice(city.story(), {look});
  asks("金钱", price.money, city.influence()->Money);
  for (const auto& [good, count] : price.goods)
    asks(good.text(), count, getInfluenceResource2Name(city.influence(), good), good);
  return demands;
}

std::string describeDemands(City city, Id look) {
  std::vector<std::string> all;
  for (const BuildingDemand& demand : getBuildingDemands(city, look))
    all.push_back(demand.isMet ? demand.name + demand.asked
                               : stage::coloured(demand.name + demand.asked, stage::theme::foe));
  const std::string makers = describeMakersOfLacking(city.influence(), getBuildingPrice(city.story(), {look}).goods);
  return join(all, "，") + (makers.empty() ? "" : "\n" + makers);
}
