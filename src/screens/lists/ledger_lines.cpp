#include "screens/lists/ledger_lines.hpp"

#include <span>

#include "base/lists.hpp"
#include "store/news.hpp"
#include "store/story.hpp"

namespace {

// Each writer books in his own sense: what is spent is mostly a positive amount.
constexpr double gain = 1, cost = -1;

struct Category {
  const char *key, *name;
  double sense;
  const char* note = "";
  double LedgerEntry::*figure = nullptr;  // of a list whose entries keep what was received in another field
};

// "resourcepeople" is not among them: it counts workers, not money.
constexpr Category moneyCategories[] = {
    {"tax", "赋税", gain, "各城每月上缴的工商之税"},
    {"storeuse", "市易", gain, "百姓在市集购买物产"},
    {"food2tax", "田租", gain, "秋收时折钱缴纳的田租"},
    {"field2hire", "租田", gain, "公田出租所得"},
    {"resourcefull", "售粮售货", gain, "卖出粮食与多余的物产"},
    {"tradesell", "外销", gain, "向外邦输出物产"},
    {"tradegain", "采办", gain, "大宗采办的盈利"},
    {"tradingtax", "商号税", gain, "商号与航线缴纳的税"},
    {"makecoin", "铸币", gain, "新铸的钱币"},
    {"creditrate", "放贷利息", gain, "借给各城的钱所生之息"},
    {"scottare", "贡赋", gain, "附庸与外邦的进贡"},
    {"surrender", "缴获", gain, "破城歼敌所得"},
    {"influencebuilding", "边塞驰道", gain, "边市、驰道之税与长城的维护"},
    {"influencesacrifice", "朝政", gain, "宫廷、参知与诏令的收支"},
    {"officalincome", "俸禄", cost, "官员每月的俸禄"},
    {"resourceincome", "工钱", cost, "工匠每月的工钱"},
    {"armyuse", "军饷", cost, "战斗部队每旬的开销"},
    {"armysetup", "军龄加饷", cost, "部队成军越久，开销越大"},
    {"armydead", "抚恤", cost, "抚恤阵亡的将士"},
    {"autosolider", "征兵", cost, "太守自行征兵"},
    {"citydevelopment", "内政", cost, "太守治理城池"},
    {"engineering", "工程", cost, "大型工程的耗费"},
    {"businessbuy", "商队进货", cost, "商队出发时购入货物"},
    {"tradeimport", "外购", cost, "从外邦输入物产"},
    {"field2rob", "籴粮", cost, "向各城收购余粮"},
    {"debitrate", "借贷利息", cost, "向各城借钱所付之息"},
    {"loanmoney", "还贷", cost, "归还借款"},
    {"influencelevel", "晋爵", cost, "晋升爵位的花费"},
};

constexpr Category foodCategories[] = {
    {"tax", "田赋", gain, "收获时征收的粮食"},
    {"tax_add", "田赋加征", gain, "官员督办多征的粮食"},
    {"farm", "屯田", gain, "屯田所产"},
    {"field2employ", "雇农", gain, "雇人耕种公田所得"},
    {"business", "粮食买卖", gain, "商队运回，或与各城买卖"},
    {"resourcefull", "物产折粮", gain, "多余的物产折成粮食"},
    {"scottare", "贡粮", gain, "附庸的进贡"},
    {"surrender", "缴获", gain, "破城歼敌所得"},
    {"event", "丰歉赈济", gain, "城中时事与赈济"},
    {"influencesacrifice", "朝政", gain, "宫廷与诏令的收支"},
    {"armyuse", "军粮", cost, "部队与驻军的口粮"},
    {"engineering", "工程", cost, "大型工程的耗费"},
    {"loanfood", "还贷", cost, "归还借粮及其利息"},
};

constexpr Category moneyByCity[] = {{"city_tax", "赋税", gain},
                                    {"city_store", "市易", gain},
                                    {"city_development", "内政", cost},
                                    {"engineering_money", "工程", cost}};
constexpr Category foodByCity[] = {{"engineering_food", "工程", cost}};

constexpr Category budgets[] = {{"BorderCityTax", "边市税", gain},    {"ExpressWayTax", "驰道税", gain},
                                {"MaintenanceFee", "边塞维护", gain}, {"CC", "修筑长城", gain},
                                {"PostOfficeRevenue", "驿传", gain},  {"WaterTransportRevenue", "漕运", gain}};

constexpr Category moneyLists[] = {
    {"army_dead", "抚恤", cost},     {"business_army", "商队进货", cost},
    {"city_recruit", "征兵", cost},  {"filed_hire", "租田", gain, "", &LedgerEntry::use_money},
    {"trade_export", "外销", gain},  {"trade_import", "外购", cost},
    {"trading_tax", "商号税", gain}, {"influence_sacrifice", "朝政", gain}};
constexpr Category foodLists[] = {{"army_use_food", "军粮", cost}, {"influence_sacrifice_food", "朝政", gain}};

template <class T> const T& under(const Ledgers::ByKey<T>& ledger, std::string_view key) {
  static const T nothing{};
  const auto found = ledger.find(key);
  return found == ledger.end() ? nothing : found->second;
}

LedgerLines ordered(LedgerLines lines) {
  std::erase_if(lines, [](const LedgerLine& line) { return std::abs(line.amount) < 1; });
  std::ranges::stable_sort(lines, std::greater(),
                           [](const LedgerLine& line) { return std::pair(line.amount > 0, std::abs(line.amount)); });
  return lines;
}

LedgerLines linesOf(const Ledgers::ByKey<double>& ledger, std::span<const Category> categories) {
  LedgerLines lines;
  for (const Category& category : categories)
    lines.push_back({category.name, category.note, category.sense * under(ledger, category.key)});
  return ordered(std::move(lines));
}

LedgerLines itemsOf(const StoryInfo& story, std::span<const Category> byCity, std::span<const Category> lists,
                    double LedgerEntry::*amount) {
  LedgerLines items;
  for (const Category& category : byCity)
    for (const auto& [city, sum] : under(story.news.ledgers.objUseInfo, category.key))
      items.push_back({story.cities[Id(city)].Name(), category.name, category.sense * sum, Id(city)});
  for (const Category& category : lists)
    for (const LedgerEntry& entry : under(story.news.ledgers.objUseInfo2, category.key)) {
      const std::string& name = !entry.title.empty() ? entry.title : !entry.name.empty() ? entry.name : entry.area;
      const double figure = entry.*(category.figure ? category.figure : amount);
      items.push_back({name, category.name, category.sense * figure, entry.city ? entry.city : entry.id, entry.id});
    }
  return items;
}

}  // namespace

LedgerLines getMoneyLines(const StoryInfo& story) { return linesOf(story.news.ledgers.objUseMoney, moneyCategories); }
LedgerLines getFoodLines(const StoryInfo& story) { return linesOf(story.news.ledgers.objUseFood, foodCategories); }

LedgerLines getMoneyItems(const StoryInfo& story) {
  LedgerLines items = itemsOf(story, moneyByCity, moneyLists, &LedgerEntry::money);
  for (const Category& budget : budgets)
    items.push_back({budget.name, "边塞驰道", under(under(story.news.ledgers.objUseInfo, budget.key), "money")});
  return ordered(std::move(items));
}

LedgerLines getFoodItems(const StoryInfo& story) {
  return ordered(itemsOf(story, foodByCity, foodLists, &LedgerEntry::food));
}

double getBalance(const LedgerLines& lines) {
  return sumOf(lines, [](const LedgerLine& line) { return line.amount; });
}
