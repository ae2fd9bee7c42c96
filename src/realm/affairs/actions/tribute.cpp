#include "realm/affairs/actions/tribute.hpp"

#include <algorithm>
#include <cmath>

#include "base/list_text.hpp"
#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "realm/affairs/actions/process.hpp"
#include "realm/world/common/reports.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/relations.hpp"
#include "realm/world/faction/resources.hpp"
#include "realm/world/goods/lines.hpp"
#include "realm/world/goods/speciality.hpp"
#include "store/kinds.hpp"
#include "store/story.hpp"

void VassalTribute::fields(Fields& f) {
  using Self = VassalTribute;
  F(influence, "influence"), F(target_influence, "influence"), F(days);
}

namespace {

constexpr double tributeInterval = daysPerRound * roundsPerYear;
constexpr std::size_t mostKinds = 10;
constexpr double tributePerFriendliness = 10, giftsPerFriendliness = 12;
constexpr double courtesy = 5;
constexpr int tributePicture = 213;

struct Presents {
  std::vector<Id> goods;
  double each = 0, worth = 0;
};

// The receiver gets the full count even of what the giver has less of.
Presents present(Influence giver, Influence receiver, const std::vector<Id>& choice, double each) {
  StoryInfo& story = giver.story();
  Presents presents{story.random.randomSort(choice), each};
  presents.goods.resize(std::min(presents.goods.size(), mostKinds));
  for (Id good : presents.goods) {
    presents.worth += getSpeciality(story, good)->Buy * each;
    setInfluenceResource2Name(receiver, good, each);
    setInfluenceResource2Name(giver, good, -each);
  }
  return presents;
}

std::vector<Id> getPlentifulGoods(Influence faction, double moreThan) {
  std::vector<Id> goods;
  for (const auto& [good, count] : getInfluenceResource(faction))
    if (count > moreThan) goods.push_back(good);
  return goods;
}

std::vector<Id> getWares(Influence faction) {
  std::vector<Id> goods;
  for (City city : getInfluenceCity(faction))
    for (Speciality good : getCitySpeciality2Produce(city)) addOnce(goods, good->Name);
  return goods;
}

std::string describePresents(const Presents& presents) {
  return listText(presents.goods, [](Id good) { return "【" + good.text() + "】"; }) + "共" +
         std::to_string(presents.goods.size()) + "款，每款【" + numberText(presents.each) + "】件";
}

void exchangePresents(Influence overlord, Influence vassal) {
  StoryInfo& story = overlord.story();
  const double friendliness = std::max(1.0, getInfluenceFriendly2League(overlord, vassal->ID));
  const double giftCount = std::ceil(friendliness * giftsPerFriendliness);
  const Presents gifts = present(overlord, vassal, getPlentifulGoods(overlord, giftCount), giftCount);
  const Presents tribute =
      present(vassal, overlord, getWares(vassal), std::ceil(friendliness * tributePerFriendliness));
  if (isInfluence2Player(overlord))
    addEvent(story, {.title = "附庸朝贡",
                     .content = vassal->InfluenceName + "向我国进贡其国特产" + describePresents(tribute) +
                                "，我国任其挑选回赠特产" + describePresents(gifts) + "。",
                     .mode = tributePicture,
                     .isRoutine = true});

  const double change = gifts.worth > tribute.worth ? courtesy : -courtesy;
  const Id kind("朝贡");
  setInfluenceFriendly(overlord, vassal->ID, change);
  setInfluenceLeagueRecord(overlord, vassal->ID,
                           {.r = story.round(), .t = kind, .m = tribute.worth, .f = change, .c = "接受贡品"});
  setInfluenceLeagueRecord(overlord, vassal->ID, {.r = story.round(), .t = kind, .m = -gifts.worth, .c = "回赠礼品"});
}

}  // namespace

void refreshInfluenceLeagueAction2ChaoGong(Action action) {
  const auto tribute = decode<VassalTribute>(action->Content);
  const Influence overlord = action.story().influences[tribute.influence];
  const Influence vassal = action.story().influences[tribute.target_influence];
  if (!overlord || !vassal || !isAttached2Influence(vassal, overlord->ID)) return;
  exchangePresents(overlord, vassal);
  runAgain(action, std::max<double>(1, tribute.days));
}

void startTribute(Influence vassal, Influence overlord) {
  if (!isInfluence2Player(overlord)) return;
  StoryInfo& story = overlord.story();
  for (Action running : story.styleActions.view(actionStyle::tribute))
    if (running->influence == overlord->ID && decode<VassalTribute>(running->Content).target_influence == vassal->ID)
      return;
  addAction(story, actionStyle::tribute, tributeInterval,
            encode(VassalTribute{overlord->ID, vassal->ID, tributeInterval}));
}
