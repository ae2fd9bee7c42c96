#include "realm/throne/rites/honours.hpp"

#include "base/lists.hpp"
#include "base/text.hpp"
#include "realm/world/faction/resources.hpp"
#include "realm/world/officer/character.hpp"
#include "realm/world/officer/opinion.hpp"
#include "store/story.hpp"

namespace {

constexpr double giftSize = 10;

auto listOf(const Honour& honour) { return honour.army ? &Meeting::armiesRewarded : &Meeting::governorsRewarded; }
Id keyOf(const Honour& honour) { return honour.army ? honour.army->ID : honour.receiver->ID; }

std::vector<Id> getFitGoods(Hero receiver, const Stock& stock) {
  return filtered(getSpeciality2Like(receiver), [&](Id good) { return stock.count(good) >= giftSize; });
}

// Tells what each has gained.
std::vector<std::string> bestow(Meeting& meeting, const NewYearGift& gift) {
  setInfluenceResource2Name(meeting.faction(), gift.good, -giftSize);
  addOnce(meeting.*listOf(gift.honour), keyOf(gift.honour));
  std::vector<std::string> gains;
  for (const Honour::Share& share : gift.honour.shares) {
    const double favour = std::ceil(getMathSQRT(share.merit));
    share.hero.edit().Credit += share.merit;
    setHeroGoodOpinion(share.hero, favour);
    gains.push_back(fmt::format("{}功绩{:+}，好感度+{}", gift.honour.army ? share.hero.FullName() : "",
                                toInt(share.merit), toInt(favour)));
  }
  return gains;
}

}  // namespace

Honour getHonour(const GovernorRecord& record) {
  const double growth = record.people + record.area + record.food + record.values + record.boom + record.economy;
  return {record.governor, {}, {{record.governor, std::ceil(record.years * growth * 100)}}};
}

Honour getHonour(Army army) {
  const ArmyExtra& deeds = army->extra;
  const double merit = getMathSQRT(deeds.kills) + deeds.annihilation * 50 + deeds.annihilation_city * 10;
  const std::vector<Honour::Share> shares{{army.Leader(), std::ceil(merit)},
                                          {army.Lieutenant(), std::ceil(merit * 0.8)},
                                          {army.Counsellor(), std::ceil(merit * 0.5)}};
  return {army.Leader(), army, filtered(shares, [](const Honour::Share& share) { return bool(share.hero); })};
}

bool isHonourDue(const Meeting& meeting, const Honour& honour) {
  return isMonthOfHonours(meeting.story()) && !contains(meeting.*listOf(honour), keyOf(honour));
}

NewYearGift chooseGift(const Meeting& meeting, const Honour& honour) {
  const std::vector<Id> goods = getFitGoods(honour.receiver, getInfluenceResource(meeting.faction()));
  return {honour, meeting.story().random.pickCentred(goods)};
}

std::string getGiftQuestion(const NewYearGift& gift) {
  const Army army = gift.honour.army;
  const std::string name = gift.honour.receiver.FullName();
  if (!gift.honour.receiver) return army->Name + "暂无主帅。";
  if (!gift.good) return (army ? "暂无合适且足够数量物品赏赐给" : "暂无合适或足够数量物品赏赐给") + name + "。";
  return "主公，是否赏赐10份【" + gift.good.text() + "】给予" + (army ? "【" + army->Name + "】主帅" : "") + name +
         "？";
}

std::string giveGift(Meeting& meeting, const NewYearGift& gift) {
  return "臣，不胜感激。（" + join(bestow(meeting, gift), "，") + "）";
}

GiftRound planGifts(const Meeting& meeting, const std::vector<Honour>& honours) {
  Stock stock = getInfluenceResource(meeting.faction());
  GiftRound round;
  std::vector<Hero> missed;
  for (const Honour& honour : honours) {
    if (!honour.receiver || !isHonourDue(meeting, honour)) continue;
    if (const Id good = meeting.story().random.pick(getFitGoods(honour.receiver, stock))) {
      stock.add(good, -giftSize);
      round.gifts.push_back({honour, good});
    } else {
      missed.push_back(honour.receiver);
    }
  }
  if (round.gifts.empty()) round.remark = "暂无合适的赏赐人员。";
  else if (!missed.empty())
    round.remark = fmt::format("主公，本轮可赏赐{}共{}人。但因无合适或足够数量物品赏赐给{}共{}人。",
                               round.gifts.front().honour.receiver.FullName(), round.gifts.size(),
                               missed.front().FullName(), missed.size());
  return round;
}

std::string giveGifts(Meeting& meeting, const GiftRound& round) {
  std::vector<std::string> lines;
  for (const NewYearGift& gift : round.gifts)
    lines.push_back("赏赐" + gift.honour.receiver.FullName() + "10份" + gift.good.text() + "，" +
                    join(bestow(meeting, gift), "。") + "。");
  return join(lines, "\n");
}
