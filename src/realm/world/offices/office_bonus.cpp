#include "realm/world/offices/office_bonus.hpp"

#include "realm/world/faction/faction.hpp"
#include "realm/world/offices/offices.hpp"
#include "store/story.hpp"
#include "store/turn_state.hpp"

namespace {

// What the offices that serve a slot have in their column `Serves`.
constexpr std::pair<OfficeSlot, std::string_view> services[] = {
    {OfficeSlot::conscripts, "征兵"},
    {OfficeSlot::recruits, "募兵"},
    {OfficeSlot::agriculture, "农业"},
    {OfficeSlot::industry, "工业"},
    {OfficeSlot::commerce, "商业"},
    {OfficeSlot::livelihood, "民生"},
    {OfficeSlot::loyalty, "民心"},
    {OfficeSlot::walls, "城防"},
    {OfficeSlot::order, "治安"},
    {OfficeSlot::harvest, "入仓之粮"},
    {OfficeSlot::wounded, "伤兵复原"},
    {OfficeSlot::growth, "人口"},
    {OfficeSlot::fodder, "牧草"},
    {OfficeSlot::horses, "战马"},
    {OfficeSlot::saltAndIron, "盐铁"},
    {OfficeSlot::cloth, "布帛"},
    {OfficeSlot::foreignGoods, "远国奇货"},
    {OfficeSlot::music, "乐人"},
    {OfficeSlot::scholars, "儒士"},
    {OfficeSlot::magicians, "方士"},
    {OfficeSlot::mohists, "墨者"},
    {OfficeSlot::strategists, "兵家"},
    {OfficeSlot::grain, "五谷"},
    {OfficeSlot::teaAndWine, "茶酒"},
    {OfficeSlot::buildingGoods, "砖瓦木石"},
    {OfficeSlot::coins, "铸钱"},
    {OfficeSlot::farmland, "垦田"},
    {OfficeSlot::mines, "矿藏"},
    {OfficeSlot::weapons, "军械"},
    {OfficeSlot::lifespan, "臣僚寿数"},
    {OfficeSlot::friendliness, "邦交"},
    {OfficeSlot::goodOpinion, "臣僚归心"},
    {OfficeSlot::prosperity, "城邑繁荣"},
};

// When several of the offices are held, any of them may serve, not the best.
OfficeBonus drawOffice(Influence faction, std::string_view service, Random& chance) {
  std::vector<OfficeBonus> held;
  for (Id office : getOfficesServing(faction.story(), service))
    if (const double value = getAddValue2Conferment(faction, office); value != 1)
      held.push_back({value, office, getHero2InfluenceConferment(faction, office)->ID});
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
    for (const auto& [slot, service] : services)
      story.turn.objConferment2Influence[static_cast<std::size_t>(slot)] = drawOffice(player, service, chance);
}
