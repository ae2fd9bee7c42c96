#include "realm/world/offices/offices.hpp"

#include "base/lists.hpp"
#include "realm/world/officer/affinity.hpp"
#include "realm/world/officer/attributes.hpp"
#include "realm/world/officer/character.hpp"
#include "realm/world/officer/opinion.hpp"
#include "store/officers.hpp"
#include "store/story.hpp"

std::vector<Id> getOfficesServing(const StoryInfo& story, std::string_view service) {
  const Id word(service);
  std::vector<Id> offices;
  for (const OfficeRow& office : story.reference.influence_offical)
    if (contains(office.Serves, word)) offices.push_back(office.ID);
  return offices;
}

Hero getHero2InfluenceConferment(Influence faction, Id office) {
  return faction->ID && office ? getInfluenceHero2Offical(faction.story(), faction->ID, office) : Hero();
}

double getAddValue2Conferment(Influence faction, Id office) {
  const Hero holder = getHero2InfluenceConferment(faction, office);
  if (!holder) return 1;
  const OfficeRow* row = faction.story().reference.influence_offical.find(office);
  const double divisor = row ? 100 - getMathSQRT(std::trunc(row->Income)) : 0;
  if (divisor <= 0) return 1;
  return 1 + std::sqrt(getAttribute(holder, getLeadingAttribute(holder)) + 0.25 * getHeroTotal(holder)) / divisor;
}

double getAddValue2TotalOffical(Influence faction, OfficeGroup group) {
  static const std::vector storage{"O133"_id, "O211"_id, "O232"_id};
  static const std::vector tax{"O253"_id, "O268"_id, "O306"_id, "O307"_id, "O308"_id, "O309"_id, "O373"_id};
  double product = 1;
  for (Id office : group == OfficeGroup::storage ? storage : tax) product *= getAddValue2Conferment(faction, office);
  return product;
}

double getAddValue2CityTax(Influence faction, Id region) {
  constexpr std::pair<Id, Id> offices[] = {
      {"A1"_id, "O198"_id},  {"A2"_id, "O199"_id},  {"A3"_id, "O200"_id}, {"A4"_id, "O201"_id}, {"A5"_id, "O202"_id},
      {"A6"_id, "O203"_id},  {"A7"_id, "O204"_id},  {"A8"_id, "O205"_id}, {"A9"_id, "O206"_id}, {"A10"_id, "O207"_id},
      {"A11"_id, "O208"_id}, {"A12"_id, "O209"_id}, {"A13"_id, "O210"_id}};
  for (const auto& [served, office] : offices)
    if (served == region) return getAddValue2Conferment(faction, office);
  return 1;
}

double getHeroValue2Corruption(Influence faction, Hero hero) {
  if (!hero) return 0;
  const double character =
      byTrait(hero->extra.quality, {30, -50, 0, 10, -100}) + byTrait(hero->extra.ambition, {-100, -60, -30, 10, 30});
  const double closeness = getMathSQRT(500 - getFriendlyDValue(hero, faction.Leader()) + getHeroGoodOpinion(hero));
  return character + closeness + getMathSQRT(hero->Honor) + (hero->Honor >= 100 ? 50 : 0);
}
