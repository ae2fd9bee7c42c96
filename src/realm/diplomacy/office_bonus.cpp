#include "realm/diplomacy/office_bonus.hpp"

#include "realm/diplomacy/offices.hpp"
#include "realm/faction/faction.hpp"
#include "store/story.hpp"
#include "store/turn_state.hpp"

namespace {

struct ServingOffices {
  OfficeSlot slot;
  std::vector<int> offices;  // 115 for "O115"
};

const ServingOffices servingOffices[] = {
    {OfficeSlot::conscripts, {115, 116, 117, 120, 2, 218, 247, 266, 3, 35, 6}},
    {OfficeSlot::recruits, {134, 235, 260, 261, 262, 314, 315, 316, 318, 319, 320, 321, 322, 323, 325, 269}},
    {OfficeSlot::agriculture, {130, 211, 213, 219, 227, 273, 288}},
    {OfficeSlot::industry, {21, 290, 291, 312, 335, 372}},
    {OfficeSlot::commerce, {234, 276}},
    {OfficeSlot::livelihood, {174, 175, 176, 177, 178, 179, 180, 181, 245, 330}},
    {OfficeSlot::loyalty, {130, 140, 151, 157, 160, 161, 162, 163, 167, 172, 173, 222, 227, 230, 339, 292}},
    {OfficeSlot::walls, {267, 287, 298, 372, 5}},
    {OfficeSlot::order,
     {251, 258, 260, 261, 262, 314, 315, 316, 318, 319, 320, 321, 322, 323, 270, 301, 374, 127, 237}},
    {OfficeSlot::harvest, {211, 216, 241, 130, 213, 227, 273, 295, 306}},
    {OfficeSlot::wounded, {174, 175, 176, 177, 178, 179, 180, 181, 245, 330}},
    {OfficeSlot::growth, {130, 227, 278, 330, 245, 175, 174}},
    {OfficeSlot::fodder, {16, 193, 194, 275, 342, 238, 294, 296, 377}},
    {OfficeSlot::horses, {193, 194, 275}},
    {OfficeSlot::saltAndIron, {135, 214, 233, 274}},
    {OfficeSlot::cloth, {337}},
    {OfficeSlot::foreignGoods, {263}},
    {OfficeSlot::music, {157, 158, 159, 160, 161, 162, 163, 329}},
    {OfficeSlot::scholars, {310, 243}},
    {OfficeSlot::magicians, {130, 140, 151, 167, 172, 173, 222, 227, 230, 339, 292}},
    {OfficeSlot::mohists, {5, 267, 287, 372, 290, 291}},
    {OfficeSlot::strategists, {115, 116, 117, 120, 216, 266, 368, 371, 134, 235, 269}},
    {OfficeSlot::grain, {213, 219, 273, 344}},
    {OfficeSlot::teaAndWine, {338}},
    {OfficeSlot::buildingGoods, {312, 335, 290}},
    {OfficeSlot::coins, {135, 215, 233}},
    {OfficeSlot::farmland, {5, 229, 267, 288, 372, 273}},
    {OfficeSlot::mines, {5, 21, 312, 335, 267, 291, 308, 372}},
    {OfficeSlot::weapons, {2, 115, 116, 117, 120, 134, 196, 216, 235, 266, 269, 27, 325, 35, 368, 371}},
    {OfficeSlot::lifespan, {174, 175, 176, 177, 178, 179, 180, 181, 245, 330}},
    {OfficeSlot::friendliness, {18, 265, 277, 367, 343}},
    {OfficeSlot::goodOpinion, {36, 268, 373, 271, 286, 221, 311}},
    {OfficeSlot::prosperity, {234, 276, 308, 309, 259, 317, 212, 213, 223, 241, 288}},
};

// When several of the offices are held, any of them may serve, not the best.
OfficeBonus drawOffice(Influence faction, const std::vector<int>& offices, Random& chance) {
  std::vector<OfficeBonus> held;
  for (int number : offices) {
    const Id office("O" + std::to_string(number));
    if (const double value = getAddValue2Conferment(faction, office); value != 1)
      held.push_back({value, office, getHero2InfluenceConferment(faction, office)->ID});
  }
  return chance.pick(held);
}

OfficeBonus bonusOf(Influence faction, OfficeSlot slot) {
  if (!isInfluence2Player(faction)) return {};
  return faction.story().turn.objConferment2Influence[static_cast<std::size_t>(slot)];
}

}  // namespace

double getValue2Conferment2Influence(Influence faction, OfficeSlot slot) { return bonusOf(faction, slot).value; }
Id getConferment2Influence(Influence faction, OfficeSlot slot) { return bonusOf(faction, slot).conferment; }

Hero getHero2Conferment2Influence(Influence faction, OfficeSlot slot) {
  return faction.story().heroes[bonusOf(faction, slot).offical];
}

void refreshConferment2Influence(StoryInfo& story) {
  story.turn.objConferment2Influence = {};
  // They serve until the next round has been planned. Chance hangs on that round alone, so that a game loaded then finds
  // the same ones at work.
  const int planned = story.turn.running ? skipYearZero(story.round() + 1) : story.round();
  Random chance{static_cast<std::uint64_t>(planned)};
  if (const Influence player = story.player())
    for (const auto& [slot, offices] : servingOffices)
      story.turn.objConferment2Influence[static_cast<std::size_t>(slot)] = drawOffice(player, offices, chance);
}
