#include "realm/game/editing/faction_draft.hpp"

#include <algorithm>

#include "realm/affairs/map/fog.hpp"
#include "realm/world/common/ledgers.hpp"
#include "realm/world/faction/names.hpp"

namespace {

constexpr double mostByHand = 999999999;
constexpr std::size_t longestStateName = 6;

std::string InfluenceRow::*columnOf(FactionDraft::FlagPart part) {
  return part == FactionDraft::FlagPart::cloth ? &InfluenceRow::Color : &InfluenceRow::TextColor;
}

}  // namespace

FactionDraft::FactionDraft(Influence faction) : RecordDraft(faction) {
  addGift("money", "增加金钱", live->Money, money_,
          [this](double amount) { settleMoney(live, moneyAccount::event, amount, {.name = "增加金钱"}); });
  addGift("food", "增加粮食", live->Food, food_,
          [this](double amount) { settleFood(live, foodAccount::event, amount, {.name = "增加粮食"}); });

  const auto addLook = [this](const char* name, const std::string& label, std::string InfluenceRow::*member,
                              const TextInput& asking) {
    const auto tell = [label, isTyped = asking.longest > 0](const std::string& now) {
      return "修改" + label + (isTyped ? "为“" + now + "”。" : "。");
    };
    addText(name, label, member, asking, tell).marker = EditMarker::preference;
  };
  addLook("influence_name", "国号", &InfluenceRow::InfluenceName,
          {.title = "请输入势力名称", .longest = longestStateName});
  addLook("flag_name", "旗号", &InfluenceRow::FlagName, {.title = "请输入势力旗号", .longest = 1});
  addLook("cloth", "旗色", &InfluenceRow::Color, {});
  addLook("letter", "字色", &InfluenceRow::TextColor, {});

  add({.name = "fog",
       .label = "迷雾",
       .marker = EditMarker::preference,
       .differs = [this] { return clearsFog && countFog() > 0; },
       .write =
           [this](ChangeLines& lines) {
             lines.push_back("清除迷雾" + numberText(countFog()) + "片。");
             clearAllMask(story);
           }});
}

void FactionDraft::addGift(const char* name, const char* label, double held, double& amount,
                           std::function<void(double)> give) {
  const double room = std::max(0.0, std::floor(mostByHand - held));
  add({.name = name,
       .label = label,
       .text = [&amount] { return numberText(amount); },
       .input = [&amount, room]() -> EditInput {
         return AmountInput{0, room, amount, [&amount](double value) { amount = value; }};
       },
       .differs = [&amount] { return amount > 0; },
       .write =
           [&amount, label, give](ChangeLines& lines) {
             lines.push_back(label + numberText(amount) + "。");
             give(amount);
           }});
}

std::string FactionDraft::why() const {
  for (const char* name : {"influence_name", "flag_name", "letter", "cloth"})
    if (live && field(name).text().empty()) return field(name).label + "不能为空。";
  return RecordDraft::why();
}

std::vector<std::string> FactionDraft::palette(FlagPart part) {
  const auto& colours = part == FlagPart::cloth ? COLOR_FLAG : COLOR_TEXT;
  return {colours.begin(), colours.end()};
}

const std::string& FactionDraft::colour(FlagPart part) const { return (*copy).*columnOf(part); }

std::string FactionDraft::paint(FlagPart part, const std::string& chosen) {
  const FlagPart other = part == FlagPart::cloth ? FlagPart::letter : FlagPart::cloth;
  if (chosen == colour(other)) return "旗色和字色不能选择同一种颜色。";
  copy.edit().*columnOf(part) = chosen;
  return "";
}

int FactionDraft::countFog() const {
  const std::vector<bool> hidden = getMaskArea(story);
  return static_cast<int>(std::count(hidden.begin(), hidden.end(), true));
}
