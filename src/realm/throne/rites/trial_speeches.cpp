// What is said at a trial.
#include "realm/throne/rites/evidence.hpp"
#include "realm/throne/rites/trial.hpp"
#include "realm/world/officer/affinity.hpp"
#include "realm/world/officer/character.hpp"
#include "realm/world/officer/estates.hpp"
#include "realm/world/offices/offices.hpp"

namespace {

constexpr const char* opinions[] = {
    "臣已详察，罪证确凿，请主公论罪定夺。",
    "臣已悉心察之，罪证昭然，伏请主公按律定罪。",
    "此贼辜负主公信重，虽诛之，亦不足惜。",
    "此人恶贯满盈，杀之无憾。",
    "此贼罪大恶极，诛之固不冤也。",
    "此獠恶行累累，诛之当大快人心。",
    "应重罚此人，以正风气。",
    "臣以为犯证未备，请暂囚之，复加察验。",
    "臣以为，证不足据，未足以定罪，窃以为可小惩大诫，施以抄家流徙之刑。",
    "臣以为此人无罪，释之亦无妨。",
    "臣以为此人必遭污蔑诬告，应追查检举人。",
    "臣已详察，此人早年敛财蓄奴，罪证确凿，请主公论罪定夺。",
    "臣已悉心察之，虽已收敛，但罪证昭然，伏请主公按律定罪。",
    "此贼辜负主公信重，曾在主公创业初期敛财，虽诛之，亦不足惜。",
    "此人城府深沉，心机难测，欲加措置而无从下手。或诛或释，二者皆可，悉凭主公决断。",
    "臣唯可言，其近年以来，未犯分毫之罪。此事如何处置，请主公定夺。",
    "主公，臣以为此事已历久远，当既往不咎，不必再追其过。",
    "主公，臣窃以为，主公或有屈待于他。",
    "主公，此人实乃无辜，当严惩诬告之人，以正视听。",
    "主公，此人素无劣迹可查，万不可枉加杀戮啊！",
    "主公，此人之忠，可昭日月，纵有过失，亦断不可处以极刑。",
};

// The first band holds in which the adviser's integrity and his distance from the prisoner lie above the two figures.
struct Band {
  Evidence evidence;
  double integrity, distance;
  std::size_t firstLine, lines = 1;  // counted from 1
};
constexpr double any = -std::numeric_limits<double>::infinity();
using enum Evidence;
// clang-format off
constexpr Band bands[] = {
    {proven, 100, any, 1, 7},
    {proven, 50, 50, 4, 4},   {proven, 50, 30, 8},    {proven, 50, 10, 9},    {proven, 50, any, 10},
    {proven, 0, 100, 4, 4},   {proven, 0, 60, 8},     {proven, 0, 30, 9},     {proven, any, any, 11},
    {wealthy, 120, any, 12, 3},
    {wealthy, any, 100, 15},  {wealthy, 30, 60, 16},  {wealthy, 30, 30, 17},  {wealthy, 30, any, 18},
    {wealthy, any, 60, 19},   {wealthy, any, 30, 20}, {wealthy, any, any, 21},
    {clean, 0, any, 20},      {clean, any, any, 15},
};
// clang-format on

}  // namespace

std::string getPlea(Hero prisoner) {
  constexpr const char *framed = "臣遭人诬陷下狱，望请主公主持公道！", *defiant = "臣敢做敢当！要杀要刮，臣无怨无悔！",
                       *wronged = "臣一直忠于主公，今无故下狱，苍天无道也！",
                       *innocent = "主公，臣无罪！肯请主公明察秋毫！";
  using Pleas = std::array<std::string_view, 3>;
  const Pleas pleas = byTrait<Pleas>(
      prisoner->extra.quality,
      {Pleas{"臣有愧于主公，今无话可说，请主公速斩我！", defiant, framed},
       Pleas{framed, wronged, "臣家徒四壁！绝无贪赃枉法！"},
       Pleas{"主公，罪臣愿将家财充公，肯请主公饶我一命。", innocent, "臣为官清廉，未曾做过伤天害理之事！"},
       Pleas{defiant, "臣或曾有过，然业已痛改前非！", wronged}, Pleas{wronged, framed, innocent}});
  return std::string(
      pleas[static_cast<std::size_t>(getEvidence(prisoner, getHeroMoney(prisoner) > tooMuchMoney::toHimself))]);
}

std::span<const Id> getJudicialOffices() {
  static constexpr Id offices[] = {"O17"_id,  "O270"_id, "O374"_id, "O326"_id, "O221"_id,
                                   "O271"_id, "O285"_id, "O302"_id, "O257"_id};
  return offices;
}

std::span<const char* const> getOpinions(Hero prisoner, Hero adviser) {
  const Evidence evidence = getEvidence(prisoner, getHeroMoney(prisoner) > tooMuchMoney::toAdvisers);
  const double integrity = getHeroValue2Corruption(prisoner.influence(), adviser);
  const double distance = getFriendlyDValue(prisoner, adviser);
  const Band& band = *std::ranges::find_if(bands, [&](const Band& one) {
    return one.evidence == evidence && integrity > one.integrity && distance > one.distance;
  });
  return std::span(opinions).subspan(band.firstLine - 1, band.lines);
}
