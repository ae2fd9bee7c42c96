/*
 * Makes one row after another for people drawn from the dials, with dice seeded by the city, the
 * kind and the number asked for. The constructor notes the names and affinities of the table
 * `hero`, so that new people are checked against them. add() then builds a Person, runs its draws
 * in a fixed order and appends the row to `made`. Later people search `made` for a husband or for
 * parents, so officials must be added before the women they may marry, and both before the
 * children.
 */
#include "builder/tables/person_maker.hpp"

#include <array>

#include "base/lists.hpp"
#include "base/text.hpp"
#include "builder/tables/text_dice.hpp"

namespace builder {
namespace {

constexpr int kYear = 36;  // rounds
constexpr int kAffinities = 999;
constexpr int kMinisterAge = 38, kMinisterBonus = 10;
constexpr const char* kExtra = "PhotoPath";  // the column that holds an officer's extra fields
const std::string kMale = "男", kFemale = "女", kHomeCulture = "C1";

bool isMale(const Value& row) { return row["Sex"].textOr(kMale) == kMale; }
bool isGrownMan(const Value& hero) { return isMale(hero) && hero["HealthyID"].text() == "H2"; }

// A place listed by its own name wins over its faction. The faction is asked only outside the home
// culture, and where neither gives a name the `usual_people` live there.
const Value& peopleOf(const Value& city, const Value& dials) {
  const bool foreign = city["CultureID"].text() != kHomeCulture;
  const std::string ofFaction = foreign ? dials.at("people_of_faction")[city["InfluenceID"].text()].text() : "";
  const std::string name = dials.at("people_of_place")[city["Name"].text()].textOr(ofFaction);
  return dials.at("peoples").at(name.empty() ? dials.at("usual_people").text() : name);
}

// A people with `families` of its own uses them wherever it lives. For the others the first region
// whose `areas` include the city's area decides, and `usual_region` stands in if none does.
const Value& familyNamesOf(const Value& city, const Value& people, const Value& dials) {
  if (people["families"].isGiven()) return people["families"];
  for (const auto& [name, region] : dials.at("regions").members())
    if (contains(split(region.at("areas").text(), ' '), city["AreaID"].text())) return region.at("surnames");
  return dials.at("regions").at(dials.at("usual_region").text()).at("surnames");
}

}  // namespace

// The order of the draws is part of the data: other tables and saved games know these people by their IDs.
class PersonMaker::Person {
 public:
  // IDs run on from `first_id` by the number already made: with 5 rows in `made` the next person
  // gets `first_id` + 5.
  Person(PersonMaker& maker, const Wanted& wanted)
      : maker(maker),
        dials(maker.dials),
        wanted(wanted),
        city(*wanted.city),
        kind(dials.at("kinds").at(wanted.kind)),
        people(peopleOf(city, dials)),
        culture(people.at("culture").text()),
        isChild(wanted.kind == "children"),
        faction(isChild || wanted.kind == "free" ? "" : city["InfluenceID"].text()),
        dice(fmt::format("{} {} {}", city["ID"].text(), wanted.kind, wanted.number)),
        row(Value::object(dials.where(),
                          {{"ID", fmt::format("H{}", dials.at("first_id").whole() + maker.made.size())}})) {}

  // The steps feed one another. The age decides who can be a father, the father gives the family
  // name, and drawName() may still drop both parents, so drawCharacter() must store their IDs
  // after it. drawLife() writes its text from the character and sets `born`, which drawStanding()
  // and marry() compare with others. The row is moved out, so a Person can be made once.
  Value made() && {
    drawSexAndAge();
    if (isChild) findParents();
    drawName();
    drawAttributes();
    drawCharacter();
    drawLife();
    drawStanding();
    if (!isChild) drawLooks();
    if (wanted.kind == "women" && !faction.empty() && dice.chance(dials.at("married_women").number())) marry();
    return std::move(row);
  }

 private:
  void drawSexAndAge() {
    const double women = kind["women"].number();
    // A share of 0 or of 1 settles the sex without a roll. Changing it to something between adds a
    // roll and so shifts all later draws of that person.
    male = women == 0 || (women < 1 && !dice.chance(women));
    row.edit("Sex") = male ? kMale : kFemale;
    const int youngest = wanted.isMinister ? kMinisterAge : kind.at("age").at(size_t{0}).whole();
    // Both ends of the range can come up: from 20 to 30 the dice choose among 11 ages. A minister
    // starts at 38, so the upper age of his kind must not be lower.
    age = youngest + dice.below(kind.at("age").at(1).whole() - youngest + 1);
  }

  // Looks only among those made so far in the same city who are grown men with a faction. Without
  // a candidate it rolls nothing and returns null. The pointer leads into `made`, so it holds only
  // until the next row is appended.
  template <class Test> Value* pickOfficial(Test fits) {
    std::vector<Value*> men;
    for (Value& other : maker.made)
      if (other["Place"].text() == city["ID"].text() && isGrownMan(other) && !other["InfluenceID"].text().empty() &&
          fits(other))
        men.push_back(&other);
    return men.empty() ? nullptr : men[dice.below(int(men.size()))];
  }

  // Rounds count upwards, so the older person has the smaller number: with a start at round 0,
  // older than 20 years means born before round -720.
  bool isOlderThan(const Value& other, int years) const {
    return other["BirthRound"].number() < maker.startRound - kYear * years;
  }

  void findParents() {
    // `born` is not drawn yet, so the child's age has to serve: a child of 5 needs a father of
    // more than 27 years and a mother of more than 25. As drawLife() moves the birth back by 35
    // rounds at most, the father is still over 21 years older.
    father = pickOfficial([&](const Value& man) { return isOlderThan(man, age + 22); });
    if (!father) return;
    const std::vector<std::string> wives = (*father)[kExtra]["couple"].texts();
    for (const Value& other : maker.made)
      if (contains(wives, other["ID"].text()) && isOlderThan(other, age + 20)) mother = &other;
  }

  void drawName() {
    constexpr int kMostTries = 10000;
    for (int tries = 0; tries < kMostTries; tries++) {
      const std::string family =
          father ? (*father)["FamilyName"].text() : dice.oneOf(familyNamesOf(city, people, dials));
      const std::string given = dice.oneOf(people.at(male ? "male" : "female"));
      if (maker.fullNames.insert(family + given).second) {
        row.edit("FamilyName") = family;
        row.edit("Name") = given;
        return;
      }
      // Both parents go together, since the next try draws a family name that need not be theirs;
      // the child then has no parents in its row.
      if (dice.chance(.2)) father = mother = nullptr;  // a small people runs out of names within a family
    }
    dials.fail("the people of " + city["Name"].text() + " need more names");
  }

  void drawAttributes() {
    enum { control, power, intelligence, knowledge };
    std::array<double, 4> values;
    for (size_t i = 0; i < values.size(); i++) {
      const double mean = kind.at("mean").at(i).number() + (wanted.isMinister ? kMinisterBonus : 0);
      values[i] = std::max(4., std::round(dice.near(mean, kind.at("spread").at(i).number())));
    }
    // The list is read in full before it is assigned, so the pairs can change places: 30, 20, 60,
    // 70 become 74, 70, 38, 28, and drawLooks() then treats her as a fighter.
    if (wanted.kind == "women" && dice.chance(dials.at("warrior_women").number()))
      values = {values[knowledge] + 4, values[intelligence] + 10, values[control] + 8, values[power] + 8};
    const Value& talent = dials.at("talent");
    // The dice come before the test for a child, so children use up this roll too; swapping the
    // two would change the rest of their draws.
    if (dice.chance(talent.at("share").number()) && !isChild)
      *std::ranges::max_element(values) += talent.at("bonus").number();
    for (double& value : values) value = std::min(value, talent.at("highest").number());
    row.edit("Control") = values[control];
    row.edit("Power") = values[power];
    row.edit("Intelligence") = values[intelligence];
    row.edit("Knowledge") = values[knowledge];
    isFighter = values[control] + values[power] > values[intelligence] + values[knowledge];
  }

  // One or two codes, each as often as the level at which he knows it.
  std::vector<std::string> drawKnown(const Value& codes, int highestLevel) {
    if (codes.text().empty()) return {};
    std::vector<std::string> different{dice.oneOf(codes)}, known;
    addOnce(different, dice.oneOf(codes));
    for (const std::string& code : different) known.insert(known.end(), 1 + dice.below(highestLevel), code);
    std::ranges::sort(known);
    return known;
  }

  void drawCharacter() {
    Value& extra = row.edit(kExtra);
    for (const auto& [trait, weights] : dials.at("share").members()) extra.edit(trait) = dice.byWeight(weights);
    const Rows& likes = maker.tables["hero_like"];
    extra.edit("like") = likes.at(dice.below(int(likes.size())))["ID"];
    extra.edit("skill") = drawKnown(kind.at("skills"), 3);
    extra.edit("formation") = drawKnown(kind.at("formations"), 2);
    if (father) extra.edit("father") = (*father)["ID"];
    if (mother) extra.edit("mother") = (*mother)["ID"];
  }

  std::string wayOfLife() const {
    if (culture == kHomeCulture || isChild || wanted.kind == "women") return wanted.kind;
    return wanted.kind == "scholars" ? "elders" : culture == "C2" ? "steppe" : "abroad";
  }

  void drawLife() {
    born = maker.startRound - kYear * age - dice.below(kYear);
    if (people["courtesy1"].isGiven() && male && !isChild && dice.chance(.4)) {
      const std::string first = dice.oneOf(people["courtesy1"]);
      row.edit("Name2") = first + dice.oneOf(people.at("courtesy2"));
    }
    const int span = 56 + dice.below(26);
    const int leastLeft = 3 + dice.below(9);
    row.edit("BirthRound") = born;
    // The span is 56 to 81 years, but everybody has at least 3 to 11 years left. A man of 70 with
    // a span of 60 and 4 years left dies 144 rounds after the start, not before it.
    row.edit("DeathRound") = std::max(born + kYear * span, maker.startRound + kYear * leastLeft);
    row.edit("HealthyID") = isChild ? "H1" : "H2";
    row.edit("Place") = city["ID"];
    row.edit("CultureID") = culture;

    const Value& lives = dials.at("lives");
    std::string life = city["Name"].text() + "人，" + dice.oneOf(lives.at(wayOfLife())) + "。";
    if (!isChild) life += dice.oneOf(lives.at("manner").at(row[kExtra]["personality"].text())) + "，";
    if (!isChild) life += dice.oneOf(lives.at("heart").at(row[kExtra]["quality"].text())) + "。";
    row.edit("Introduction") = life;
  }

  void drawStanding() {
    // The columns of the dials go in first, so that the ones set below win over them.
    for (const auto& [column, value] : dials.at(faction.empty() ? "commoner" : "official").members())
      row.edit(column) = value;
    row.edit("InfluenceID") = faction;
    row.edit("Position") = city["ID"];
    row.edit("isShow") = isChild ? 0 : 1;
    if (!faction.empty()) {
      row.edit("Credit") = dice.below(6 * std::max(0, age - 18) + 1);
      row.edit("Honor") = 68 + dice.below(25);
    }
    const int affinity = drawAffinity();
    row.edit("Friendly") = affinity;
    // Noted only after his own draw, or he would count as his own peer.
    if (maySwear()) maker.birthsByAffinity[affinity].push_back(born);
  }

  // An official's is near his lord's. Men of an age who agree to the point swear brotherhood, and the player hears of
  // each oath: where a great court leaves no number free, the circle widens, but not so far that he resents his lord.
  int drawAffinity() {
    constexpr int kMostTries = 400, kNearLord = 45, kFarthestFromLord = 99, kOneGeneration = 13 * kYear;
    const int lords = maker.named[maker.factions[faction]["LeaderID"]]["Friendly"].whole();
    const auto isPeer = [&](int birth) { return std::abs(birth - born) < kOneGeneration; };
    int affinity = 0;
    for (int tries = 0; tries < kMostTries; tries++) {
      const int reach = std::min(kFarthestFromLord, kNearLord + tries);
      // Affinities form a ring from 0 to 998. With a lord at 990 a step of +20 gives 2009 % 999 =
      // 11. Adding kAffinities first keeps a step below 0 from leaving a negative remainder.
      affinity = faction.empty() ? dice.below(kAffinities)
                                 : (kAffinities + lords + dice.below(2 * reach + 1) - reach) % kAffinities;
      // Whoever may not swear keeps his first number. For the others the last draw stands if all
      // 400 tries meet a peer.
      if (!maySwear() || std::ranges::none_of(maker.birthsByAffinity[affinity], isPeer)) break;
    }
    return affinity;
  }

  bool maySwear() const { return male && culture == kHomeCulture; }

  // The least used portrait that fits, and of those one of about his age.
  void drawLooks() {
    const Value* best = nullptr;
    std::tuple<int, int, double> bestRank;
    for (const Value& icon : maker.tables["hero_icon"]) {
      const bool ofFighter = isOneOf(icon["Type"].text(), {"T1", "T2"});
      if (ofFighter != isFighter || isMale(icon) != male || icon["CultureID"].textOr(kHomeCulture) != culture) continue;
      // The lowest rank wins: fewest uses, then distance in age in steps of 8 years, so that a
      // `Count` of 30 suits 23 to 37 equally well, then chance. The dice roll for each portrait
      // that fits, so a new one in the table shifts the draw of the figure below.
      const std::tuple rank(maker.portraitUses[icon["ID"].text()], std::abs(icon["Count"].whole() - age) / 8,
                            dice.next());
      if (best && rank >= bestRank) continue;
      best = &icon;
      bestRank = rank;
    }
    if (!best) dials.fail("hero_icon has no portrait for somebody of " + city["Name"].text());
    maker.portraitUses[(*best)["ID"].text()]++;
    row.edit("ThumbPath") = (*best)["ThumbPath"];
    row.edit("SoloID") = dice.oneOf(dials.at("figures").at(culture).at(row["Sex"].text()).at(size_t{!isFighter}));
  }

  // He must be over 18, without a `couple`, of another family name, and between 2 years younger
  // and 18 years older than she is. The bond is written into his row alone, and there
  // findParents() looks for the mother of his children.
  void marry() {
    Value* husband = pickOfficial([&](const Value& man) {
      const int olderBy = born - man["BirthRound"].whole();
      return !man[kExtra]["couple"].isGiven() && man["FamilyName"].text() != row["FamilyName"].text() &&
             olderBy >= -2 * kYear && olderBy <= 18 * kYear && isOlderThan(man, 18);
    });
    if (husband) husband->edit(kExtra).edit("couple") = std::vector{row["ID"]};
  }

  // Members are initialised in this order, and later ones read earlier ones: `faction` needs
  // `isChild` and `city`, and `row` needs `maker` and `dials`.
  PersonMaker& maker;
  const Value& dials;
  const Wanted& wanted;
  const Value &city, &kind, &people;
  const std::string culture;
  const bool isChild;
  const std::string faction;
  TextDice dice;
  Value row;
  bool male = true, isFighter = false;
  int age = 0, born = 0;
  const Value *father = nullptr, *mother = nullptr;
};

PersonMaker::PersonMaker(const Value& dials, const Tables& tables)
    : dials(dials),
      tables(tables),
      named(tables["hero"]),
      factions(tables["influence"]),
      startRound(tables["config"].at(0).at("GameRound").whole()) {
  for (const Value& hero : tables["hero"]) {
    fullNames.insert(hero["FamilyName"].text() + hero["Name"].text());
    if (isMale(hero) && hero["HealthyID"].text() != "H3" && hero["CultureID"].textOr(kHomeCulture) == kHomeCulture)
      birthsByAffinity[hero["Friendly"].whole()].push_back(hero["BirthRound"].whole());
  }
}

void PersonMaker::add(const Wanted& wanted) { made.push_back(Person(*this, wanted).made()); }

}  // namespace builder
