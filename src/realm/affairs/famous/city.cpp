// Famous skills that act on the city where their user stays.
#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "realm/affairs/famous/effect.hpp"
#include "realm/affairs/soldiering/recovery.hpp"
#include "realm/world/city/garrison.hpp"
#include "realm/world/city/residents.hpp"
#include "realm/world/city/troop_kinds.hpp"
#include "realm/world/goods/lines.hpp"
#include "realm/world/goods/stocks.hpp"
#include "realm/world/officer/health.hpp"
#include "store/story.hpp"

namespace {

void heal(const FamousEffect& effect, City city, Phrases& phrases) {
  if (effect.hunt_recover > 0) {
    city.ArmyCount(city->ArmyCount + city->HurtSoldier);
    city.edit().HurtSoldier = 0;
    for (Army army : getCityArmy2Battle(city)) setArmyRecoverFull(army);
    phrases.push_back("城内伤兵全部恢复");
  }
  if (effect.hero_recover > 0) {
    for (Hero hero : getCityHero2Offical(city))
      if (isOneOf(hero->StatusID, {HeroStatus::badlyHurt, HeroStatus::hurt})) setHeroStatus(hero, HeroStatus::normal);
    phrases.push_back("城内重伤、轻伤的官员全部恢复");
  }
}

void supply(const FamousEffect& effect, City city, Phrases& phrases) {
  for (const auto& [good, amount] : effect.speciality_add) {
    if (amount <= 0) continue;
    setCitySpeciality2Name(city, good, amount);
    phrases.push_back("增加【" + good.text() + "】" + numberText(amount) + "份");
  }
  for (Id style : effect.weapon_add) {
    if (isHaveArmyStyle(city, style)) continue;
    addArmyStyle(city, style);
    if (const std::string& name = city.story().reference.army_style[style].Style; !name.empty())
      phrases.push_back("增加兵种【" + name + "】");
  }
}

}  // namespace

Phrases applyToCity(const FamousEffect& effect, City city) {
  Phrases phrases;
  if (effect.army_add != 0) city.ArmyCount(city->ArmyCount + effect.army_add);
  phrases.addChange("驻军", effect.army_add);
  heal(effect, city, phrases);
  if (effect.area_add != 0) city.edit().Area = std::max(1.0, city->Area + effect.area_add);
  phrases.addChange("耕地面积", effect.area_add);
  if (effect.people_add != 0) city.People(city->People + effect.people_add);
  phrases.addChange("人口", effect.people_add);
  city.edit().ShengYu += effect.shengyu_add;
  phrases.addChange("声誉", effect.shengyu_add);
  city.edit().ChengFang += effect.chengfang_change;
  phrases.addChange("城防", effect.chengfang_change);
  supply(effect, city, phrases);
  return phrases;
}

void teachGoods(const FamousEffect& effect, City city, Phrases& phrases) {
  for (Id good : effect.speciality) {
    if (isHaveCitySpeciality2Produce(city, good) || isHaveCitySpeciality2StopProduce(city, good)) continue;
    setNewSpeciality2City(city, good);
    phrases.push_back("增加可生产特产【" + good.text() + "】");
  }
}
