/*
 * Lays out one page of a city's orders: a picture of a room, a row of people who matter to that
 * page, and a grid of command cards under them. The table rooms ties each page to its picture and
 * to the function that chooses its sitters. Those functions return ordered lists which putSitters
 * cuts short, so their order decides who is seen. putCommandPage measures the grid from the bottom
 * edge upwards and sets the people above it, and a click on a card goes through giveCityCommand,
 * which checks the order once more.
 */
#include <map>

#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "realm/world/army/troops.hpp"
#include "realm/world/city/garrison.hpp"
#include "realm/world/city/neighbours.hpp"
#include "realm/world/city/residents.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/whereabouts.hpp"
#include "screens/city/pages.hpp"
#include "screens/city/sites.hpp"
#include "screens/officers/hero_details.hpp"
#include "stage/rich.hpp"
#include "stage/theme.hpp"
#include "stage/utf8.hpp"
#include "store/story.hpp"
#include "toolkit/dialogs/pop_help.hpp"
#include "toolkit/officers/presence.hpp"
#include "toolkit/tables/cells.hpp"

using namespace stage;

namespace {

// helpSpot is the side of the help corner that putExplainedCard lays over a card, and also the
// width that putCard keeps free of the caption, so the two stay in step.
constexpr double margin = 20, gap = 10, cardHeight = 88, helpSpot = 40;
// With the sizes in putSitters, five people take 4 * 228 + 168 = 1080 units of the page's width.
constexpr std::size_t mostSitters = 5;

// ---- who stands in the room

struct Sitter {
  Hero hero;
  std::string role;  // rich
};
using Sitters = std::vector<Sitter>;

// The best at each of five things, everybody once; the governor has his place on the overview.
Sitters leadingOfficials(City city) {
  using Measure = double (*)(Hero);
  // The lambdas capture nothing, so each converts to the plain pointer Measure. That type returns
  // double, which is why the last one names its return type. The order counts too: an earlier
  // merit has first choice of the officials.
  constexpr std::pair<const char*, Measure> merits[] = {{"学识", [](Hero hero) { return hero.Knowledge(); }},
                                                        {"统帅", [](Hero hero) { return hero.Control(); }},
                                                        {"武艺", [](Hero hero) { return hero.Power(); }},
                                                        {"智谋", [](Hero hero) { return hero.Intelligence(); }},
                                                        {"功绩", [](Hero hero) -> double { return hero->Credit; }}};
  auto candidates = filtered(getCityHero2Offical(city), [&](Hero hero) { return hero->ID != city->LeaderID; });
  Sitters sitters;
  for (const auto& [name, measure] : merits) {
    // Whoever is chosen leaves the candidates. If one official leads in both learning and command,
    // he sits for learning, and the command seat goes to the best of the rest. Among equals the
    // first in the list is taken.
    const auto best = std::ranges::max_element(candidates, {}, measure);
    // With fewer candidates than merits the list runs dry, and the remaining merits stay without a
    // sitter.
    if (best == candidates.end()) break;
    // The merit has to be read before the erase below, which makes best invalid.
    sitters.push_back({*best, fmt::format("{} {}", name, doNumber(measure(*best)))});
    candidates.erase(best);
  }
  return sitters;
}

// Strangers first, then those of its officials who might leave.
Sitters peopleToWin(City city) {
  Sitters sitters;
  for (Hero hero : getCityHero2Simple(city)) sitters.push_back({hero, coloured("在野", theme::friendly)});
  for (Hero hero : getCityHero2Prisoner(city)) sitters.push_back({hero, coloured("俘虏", theme::foe)});
  // Both groups are ranked together by getHeroTotal, highest first. The sort is stable, so on a
  // tie the free stay ahead of the prisoners, who were added after them.
  std::ranges::stable_sort(sitters, std::greater(), [](const Sitter& one) { return getHeroTotal(one.hero); });
  constexpr double steadfast = 80;
  // An Honor of 79 brings an official onto the list, 80 does not, and the ruler is left out
  // whatever his value. They are added after the sort above, least loyal first, so they get seats
  // only when there are fewer than five strangers.
  auto wavering = filtered(getCityHero2Offical(city),
                           [](Hero hero) { return hero->Honor < steadfast && !isLeader2Influence(hero); });
  std::ranges::stable_sort(wavering, {}, [](Hero hero) -> double { return hero->Honor; });
  for (Hero hero : wavering) sitters.push_back({hero, coloured("忠诚 " + doNumber(hero->Honor), theme::warning)});
  return sitters;
}

// This city's neighbours first, then the faction's.
Sitters neighbouringRulers(City city) {
  std::vector<City> own = getInfluenceCity(city.influence(), Look::mainCity);
  // The city may already be among its faction's own and then stands in the list twice. That adds
  // no sitter, since addOnce collects the factions; being in front only brings this city's
  // neighbours forward.
  own.insert(own.begin(), city);
  std::vector<Influence> factions;
  // A faction without a leader is passed over, for there would be nobody to seat for it below.
  for (City place : own)
    for (City other : getNearCity2(place))
      if (other.influence().Leader()) addOnce(factions, other.influence());
  Sitters sitters;
  for (Influence faction : factions) {
    const TableCell tie = tieCell(city.influence(), faction);
    sitters.push_back({faction.Leader(), faction->InfluenceName + " " + coloured(tie.text, tie.colour)});
  }
  return sitters;
}

// Those who lead an army here, then those who best could.
Sitters commanders(City city) {
  Sitters sitters;
  for (Army army : getCityArmy2Battle(city))
    if (army.Leader()) sitters.push_back({army.Leader(), "领兵 " + doNumber(getArmyCount(army))});
  // Officers who are already with an army are dropped, and the others follow by Control, highest
  // first. They come after all the army leaders, even those of lower Control.
  auto others = filtered(getCityHero2Offical(city), [](Hero hero) { return !isJoinArmy(hero); });
  std::ranges::stable_sort(others, std::greater(), &Hero::Control);
  for (Hero hero : others) sitters.push_back({hero, "统帅 " + doNumber(hero.Control())});
  return sitters;
}

// The ruler and the counsellor are seated wherever they are, and the counsellor's role says when
// he is away. Family must be alive and in this city, and anyone already seated as ruler or
// counsellor is not seated again. Without a ruler nobody is shown.
Sitters household(City city) {
  const Hero ruler = city.influence().Leader(), counsellor = city.influence().Counsellor();
  if (!ruler) return {};
  Sitters sitters{{ruler, coloured("君主", theme::own)}};
  if (counsellor) sitters.push_back({counsellor, counsellor->Position == city->ID ? "军师" : "军师 在外"});
  for (Hero kin : getLeaderFamily(city.influence()))
    if (isLive(kin) && kin != counsellor && kin != ruler && kin->Position == city->ID) sitters.push_back({kin, "家眷"});
  return sitters;
}

// The pointer stays null for a room without people, and putCommandPage tests it before the call.
struct Room {
  const char* picture;
  Sitters (*sitters)(City) = nullptr;
};

// A page needs an entry here before it can be shown, because putCommandPage looks it up with at,
// which throws for a missing key.
const std::map<CityPage, Room> rooms{{CityPage::affairs, {"B1-affairs", leadingOfficials}},
                                     {CityPage::people, {"B2-personnel", peopleToWin}},
                                     {CityPage::diplomacy, {"B3-diplomacy", neighbouringRulers}},
                                     {CityPage::learning, {"B4-exploration"}},
                                     {CityPage::building, {"B5-building"}},
                                     {CityPage::war, {"B6-military", commanders}},
                                     {CityPage::ruler, {"B7-ruler", household}}};

// Other peoples do all their business in one place.
std::string pictureOf(City city, const Room& room) {
  // The page's own picture is used only where the plan is Chinese. Elsewhere the land alone
  // decides, so every page of such a city has the same background, and any land but steppe and
  // desert gets the southern one.
  const art::places::Layout& plan = *getCityViewKind(city).layout;
  if (plan.chinese()) return room.picture;
  if (plan.land == art::places::Land::steppe) return "steppe";
  return plan.land == art::places::Land::desert ? "west" : "south";
}

// floor is the lower edge of the figures: portrait, name plate and role line together reach 196 +
// 44 + 38 = 278 units up from it. The list is taken by value because it is cut here.
void putSitters(const Put& on, double width, double floor, Sitters sitters) {
  constexpr double across = 168, high = 196, step = 228, plate = 44, role = 38;
  // The min keeps resize from lengthening a short list with empty sitters.
  sitters.resize(std::min(sitters.size(), mostSitters));
  std::vector<Hero> heroes;
  for (const Sitter& sitter : sitters) heroes.push_back(sitter.hero);
  const double top = floor - high - plate - role;
  for (std::size_t i = 0; i < sitters.size(); ++i) {
    // Spreads the row evenly about the middle. On a width of 1000 three sitters stand at 416 - 228
    // = 188, at 416 and at 644. The casts to double come before the subtraction, since i minus the
    // middle is negative on the left side and would wrap round as an unsigned number.
    const Box frame{(width - across) / 2 + (double(i) - double(sitters.size() - 1) / 2) * step, top, across, high};
    on.skin(frame, "sitter");
    putPortrait(on.on.add(std::make_shared<Holder>(across, high), frame.x, top), heroes[i], true);
    on.rect({frame.x, top + high, across, plate + role}, 0x1B0E0B, .9);
    on.text({frame.x, top + high + 2, across, plate}, heroes[i].FullName(), {.font = "name", .align = 'c', .size = 30});
    on.text({frame.x + 6, top + high + plate - 4, across - 12, role}, "", {.font = "note", .align = 'c'})
        .set(sitters[i].role, true);
    // The button spans portrait, plate and role line. Its closure has its own copy of all the
    // seated heroes, so the details open on the one clicked with the others at hand. The names
    // count from 1, so the first is offical_icon1.
    const Box whole{frame.x, top, across, high + plate + role};
    on.skin(whole, "frame");
    on.button(whole, "figure", "", [heroes, i] {
        openHeroDetails(heroes, i);
      }).rename(fmt::format("offical_icon{}", i + 1));
  }
}

// ---- cards

void putExplainedCard(const Put& on, Box box, const CityCommand& command, City city, PlayedGame game, char key) {
  Button& card = putCard(on, box, command, city);
  // The command is captured by reference. This holds because getCityCommands hands out pointers
  // into a list that lasts until the program ends; a command built on the spot must not be passed
  // here.
  card.action = [&command, city, game] { giveCityCommand(command.name, city, game); };
  card.key = std::string(1, key);
  explain(card, command.name);
  on.icon(box.x + box.w - 30, box.y + 12, 18, "help", theme::off);
  putHelpSpot(on, {box.x + box.w - helpSpot, box.y, helpSpot, helpSpot}, command.name);
}

}  // namespace

void putCommandPage(Holder& page, CityPage which, City city, PlayedGame game) {
  // With four columns the first three rows of cards follow the rows of the keyboard: QWER, ASDF,
  // ZXCV. There are 16 letters, and a seventeenth card would begin again at Q.
  constexpr std::string_view keys = "QWERASDFZXCVTGBY";
  const Put on(page);
  const Room& room = rooms.at(which);
  const std::vector<const CityCommand*> commands = getCityCommands(city, which);
  // Six cards make two rows of three, seven make two rows of four. The rows are rounded up: (7 + 4
  // - 1) / 4 = 2.
  const std::size_t columns = commands.size() > 6 ? 4 : 3, rows = (commands.size() + columns - 1) / columns;
  // The last column has no gap after it, so one gap is added before dividing. On a page 1000 wide
  // with four columns a card is 970 / 4 - 10 = 232.5, and four cards with three gaps fill the 960
  // between the margins.
  const double width = (page.w - 2 * margin + gap) / double(columns) - gap;
  // Counted from the bottom in the same way. On a page 800 high with two rows top is 790 - 196 =
  // 594, and the last card ends at 594 + 98 + 88 = 780, just at the margin.
  const double top = page.h - margin + gap - double(rows) * (cardHeight + gap);

  on.picture({0, 0, page.w, page.h}, "images/city/" + pictureOf(city, room)).fit = Fit::cover;
  on.skin({0, 0, page.w, page.h}, "frame");
  // The people stand 28 above the cards, so each further row of commands moves them up.
  if (room.sitters) putSitters(on, page.w, top - 28, room.sitters(city));
  for (std::size_t i = 0; i < commands.size(); ++i) {
    const Box box{margin + double(i % columns) * (width + gap), top + double(i / columns) * (cardHeight + gap), width,
                  cardHeight};
    putExplainedCard(on, box, *commands[i], city, game, keys[i % keys.size()]);
  }
}

Button& putCard(const Put& on, Box box, const CityCommand& command, City city) {
  constexpr double inset = 12, signSize = 40, words = 62;
  // An empty string means that the command can be given. Any other text both disables the button
  // and is shown as its reason.
  const std::string dead = command.dead ? command.dead(city) : "";
  Button& card = on.button(box, "order", "");
  card.rename(command.name);
  card.enable(dead.empty());
  // The button's own caption is centred over the whole card, so it gives way to one that is set
  // left, beside the sign, and ends before the help corner.
  card.caption->remove();
  card.caption = std::make_shared<stage::Text>(box.w - words - helpSpot, 44, theme::text("caption"), command.caption);
  card.caption->look.align = 'l';
  card.caption->middle = true;
  card.add(card.caption, words, 6);
  card.icon = std::make_shared<Icon>(command.sign, signSize, 0);
  card.add(card.icon, inset, (box.h - signSize) / 2);
  // The reason for being out of use takes the place of the note. A usable command without a note
  // gets an empty line, because dead is then empty itself.
  Put(card)
      .text({words, 46, box.w - words - 4, 36}, "", {.font = "note"})
      .set(dead.empty() && command.note ? command.note(city) : dead, true);
  return card;
}

Button& putTool(const Put& on, Box box, const std::string& sign, const std::string& words,
                std::function<void()> action) {
  constexpr double signSize = 26, air = 10;
  Button& tool = on.button(box, "quiet", words, std::move(action));
  // Sign and words are centred as one piece, each character counted as wide as the font is high,
  // which fits Chinese script. In a box of 200 with two characters of size 24, wide is 26 + 10 +
  // 48 = 84 and the sign stands at 58. The caption moves right by 18, so a centred one begins at
  // 94, just past the air.
  const double wide = signSize + air + double(utf8::length(words)) * tool.caption->look.size;
  tool.caption->x = (signSize + air) / 2;
  tool.icon = std::make_shared<Icon>(sign, signSize, 0);
  tool.add(tool.icon, (box.w - wide) / 2, (box.h - signSize) / 2);
  return tool;
}
