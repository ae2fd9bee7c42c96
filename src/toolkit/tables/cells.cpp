/*
 * Turns words, figures and ties between factions into table cells whose key sorts them apart from
 * the text shown. Dashes keep a key of their own, an empty string or 0, so they do not sort by the
 * dash.
 */
#include "toolkit/tables/cells.hpp"

#include "realm/world/faction/relations.hpp"
#include "stage/theme.hpp"
#include "store/story.hpp"

namespace theme = stage::theme;

TableCell wordCell(std::string words) {
  if (words.empty()) return {.text = "—", .key = std::string(), .colour = theme::off};
  return {.text = std::move(words)};
}

TableCell countCell(double count) {
  // Rounded before the test, so .4 shows as a dash as well.
  const double whole = roundHalfUp(count);
  return whole == 0 ? TableCell{"—", 0., theme::off} : TableCell{figureText(whole), whole};
}

TableCell changeCell(double change) {
  TableCell cell = countCell(change);
  // countCell() always sets a number as key, so this get cannot throw.
  if (std::get<double>(cell.key) == 0) return cell;
  cell.colour = change > 0 ? theme::friendly : theme::foe;
  if (change > 0) cell.text = fmt::format("+{}", cell.text);
  return cell;
}

TableCell cityCell(City city) { return wordCell(city ? city.Name() : ""); }

TableCell tieCell(Influence faction, Influence other) {
  if (faction == other) return {"本国", 0., theme::own, "own"};
  const bool serves = isMain2Influence(faction, other->ID);
  // The keys order the column: own, foes, allies, vassals, corps, neutrals. War is looked at only
  // where there is no tie.
  switch (getLeague2Influence(faction, other->ID)) {
    case Tie::enemy: return {"敌对", 1., theme::foe, "foe"};
    case Tie::league: return {"同盟", 2., theme::friendly, "friend"};
    case Tie::vassal: return {serves ? "附庸" : "宗主", 3., theme::friendly, "friend"};
    case Tie::corps: return {serves ? "军团" : "宗主", 4., theme::friendly, "friend"};
    case Tie::none: break;
  }
  if (isAtWar2Influence(faction, other->ID)) return {"交战", 1., theme::foe, "foe"};
  return {"中立", 5., theme::muted, "neutral"};
}

std::string ownerNote(const Realm& realm) { return realm.faction ? realm.faction->InfluenceName : "天下"; }
