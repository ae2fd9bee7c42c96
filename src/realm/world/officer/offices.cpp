#include "realm/world/officer/offices.hpp"

#include "base/lists.hpp"
#include "base/text.hpp"
#include "realm/world/faction/names.hpp"
#include "realm/world/officer/attributes.hpp"
#include "realm/world/officer/command_size.hpp"
#include "realm/world/officer/estates.hpp"
#include "realm/world/officer/history.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/whereabouts.hpp"
#include "store/story.hpp"

namespace {

constexpr OfficeKind byPrecedence[] = {OfficeKind::fief, OfficeKind::military, OfficeKind::civil};

const OfficeRow& rowOf(Hero hero, Id office) { return hero.story().reference.influence_offical[office]; }

OfficeKind kindOf(const OfficeRow& office) { return static_cast<OfficeKind>(office.Type); }

bool isBarredByDegree(Hero hero, OfficeKind kind) {
  switch (originOf(hero)) {
    case Origin::provincialGraduate:
    case Origin::tributeStudent: return true;
    case Origin::classics:
    case Origin::law:
    case Origin::strategy: return kind == OfficeKind::military;
    case Origin::martial: return kind == OfficeKind::civil;
    default: return false;
  }
}

void grant(Hero hero, const OfficeRow& office) {
  addAttributes(hero, office.Control, office.Power, office.Intelligence, office.Knowledge);
  HeroRow& row = hero.edit();
  row.Honor += office.Honor;
  for (Id skill : office.Content.skill) row.extra.skill.push_back(skill);
  for (Id formation : office.Content.formation) row.extra.formation.push_back(formation);
}

void takeBack(Hero hero, const OfficeRow& office) {
  addAttributes(hero, -office.Control, -office.Power, -office.Intelligence, -office.Knowledge);
  HeroRow& row = hero.edit();
  row.Honor -= office.Honor;
  for (Id skill : office.Content.skill) removeFirst(row.extra.skill, skill);
  for (Id formation : office.Content.formation) removeFirst(row.extra.formation, formation);
}

// An office brings a household of a size to match its pay.
void settleHousehold(Hero hero, const OfficeRow& office) {
  const City city = getCity2Position(hero);
  if (office.Income > 0 && city && city->InfluenceID == hero->InfluenceID)
    addHero2CityExtraContent(hero, &Estate::people, hero->Position, std::ceil(getMathSQRT(office.Income)));
}

std::string inHisTongue(Hero hero, const std::string& names) {
  return hero.influence() ? nameIn(hero.influence(), names) : "";
}

// Death takes him out of his faction, but not his title from him.
std::string posthumousTitle(Hero hero) {
  return hero.influence() ? inHisTongue(hero, hero->extra.dead_title) : partAt(hero->extra.dead_title, 0);
}

}  // namespace

bool isHaveOffical(Hero hero, Id office) { return office && contains(hero->OfficalID, office); }

std::vector<const OfficeRow*> getOffical(Hero hero) {
  std::vector<const OfficeRow*> offices;
  for (Id id : hero->OfficalID)
    if (const OfficeRow& office = rowOf(hero, id); office.ID) offices.push_back(&office);
  return offices;
}

const OfficeRow* getOffical(Hero hero, OfficeKind kind) {
  for (Id id : hero->OfficalID)
    if (const OfficeRow& office = rowOf(hero, id); office.ID && kindOf(office) == kind) return &office;
  return nullptr;
}

double sumOverOffices(Hero hero, double OfficeRow::*column) {
  return sumOf(hero->OfficalID, [&](Id office) { return rowOf(hero, office).*column; });
}

bool isMatchOffical(Hero hero, Id id) {
  const OfficeRow& office = rowOf(hero, id);
  if (!office.ID) return true;
  return !isBarredByDegree(hero, kindOf(office)) && hero->Credit >= office.MinCredit &&
         hero.Control() >= office.MinControl && hero.Power() >= office.MinPower &&
         hero.Intelligence() >= office.MinIntelligence && hero.Knowledge() >= office.MinKnowledge;
}

void addOffical(Hero hero, Id id) {
  if (!hero || !id || isHaveOffical(hero, id)) return;
  const OfficeRow& office = rowOf(hero, id);
  std::vector<Id> kept;
  for (const OfficeRow* held : getOffical(hero)) {
    if (office.ID && held->Type == office.Type) takeBack(hero, *held);
    else kept.push_back(held->ID);
  }
  kept.push_back(id);
  hero.OfficalID(std::move(kept));
  if (hero->IdentityID == HeroIdentity::commoner) hero.edit().IdentityID = HeroIdentity::official;
  grant(hero, office);
  settleHousehold(hero, office);
  if (isHero2Player(hero))
    setHistory2Offical(hero, hero.story().round(), hero.influence()->InfluenceName, getOfficalName2(hero, id));
  refreshArmyCount(hero);
}

void clearOffical(Hero hero, Id id) {
  std::vector<Id> kept = hero->OfficalID;
  if (!removeFirst(kept, id)) return;
  hero.OfficalID(std::move(kept));
  takeBack(hero, rowOf(hero, id));
  refreshArmyCount(hero);
}

void clearAllOffical(Hero hero) {
  for (const OfficeRow* office : getOffical(hero)) takeBack(hero, *office);
  hero.OfficalID({});
  refreshArmyCount(hero);
}

std::string getOfficalName(Hero hero, OfficeKind kind) {
  if (!isLive(hero)) return posthumousTitle(hero);
  const OfficeRow* office = getOffical(hero, kind);
  return office ? inHisTongue(hero, office->Offical) : "";
}

std::string getOfficalName2(Hero hero, Id office) { return inHisTongue(hero, rowOf(hero, office).Offical); }

std::string getOfficalFullName2(Hero hero) {
  for (OfficeKind kind : byPrecedence)
    if (std::string name = getOfficalName(hero, kind); !name.empty()) return name;
  return "";
}

std::string getOfficalFullName(Hero hero) {
  if (hero->IdentityID == HeroIdentity::ruler) return "君主";
  if (isPrisoner(hero)) return "囚犯";
  std::vector<std::string> names;
  for (OfficeKind kind : byPrecedence)
    if (const std::string name = getOfficalName(hero, kind); !name.empty())
      addOnce(names, name);  // the dead have one title for all three kinds
  return names.empty() ? getHeroIdentity(hero) : join(names, "·");
}

std::string FullName2Offical(Hero hero) {
  const std::string title = getOfficalFullName2(hero);
  return title.empty() ? hero.FullName() : title + "·" + hero.FullName();
}
