// The edicts that help the issuer's own cities. Those that take their time run on in actions/edicts.cpp.
#include "base/id_list.hpp"
#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "realm/affairs/actions/edicts.hpp"
#include "realm/affairs/governing/city_events.hpp"
#include "realm/throne/decrees/catalogue.hpp"
#include "realm/world/city/codes.hpp"
#include "realm/world/city/granary.hpp"
#include "realm/world/city/region.hpp"
#include "realm/world/common/action_styles.hpp"
#include "realm/world/common/ledgers.hpp"
#include "realm/world/faction/codes.hpp"
#include "realm/world/faction/resources.hpp"
#include "realm/world/goods/stocks.hpp"
#include "store/actions.hpp"

namespace {

using Verdict = std::optional<DecreeOffer>;

constexpr double leanGranary = 3, poorSoil = 1.2, loadOfFertiliser = 30, loanPerHousehold = 50;

double termOf(const Motion& motion) { return motion.pick(edictChoice::time).value; }
std::string toCities(const Motion& motion) {
  return "主公，共向" + std::to_string(motion.chosen[edictChoice::area].size()) + "个";
}
double hundredthOfPeople(const Motion& motion) {
  return std::ceil(sumOf(getEdictCities(motion), [](City city) { return city->People; }) / 100);
}

MotionText pleaFor(std::string words) {
  return [words = std::move(words)](const Motion& m) { return "陛下，" + firstEdictTarget(m) + words; };
}

struct LastingRelief {
  Id process;
  std::string about;
  CityJudge judge;
  MotionText eachRound;
  std::string plea, aim, reply;  // the days stand between plea and aim
};

Decree describeRelief(const LastingRelief& relief) {
  return {
      .about = relief.about,
      .choices = {edictCities(relief.judge), edictDays({30, 60, 90, 120})},
      .question =
          [relief](const Motion& m) {
            return toCities(m) + "城市，每旬总" + relief.eachRound(m) + "，持续执行" + numberText(termOf(m)) +
                   "天，请问是否执行？";
          },
      .memorial =
          [relief](const Motion& m) { return pleaFor(relief.plea + namedIn(m, edictChoice::time) + relief.aim)(m); },
      .reply = fixedWords(relief.reply),
      .apply =
          [process = relief.process](const Motion& m) {
            addAction(m.story(), process, termOf(m), encode(CityEdict{m.faction()->ID, getEdictTargets(m)}));
            return Enactment();
          }};
}

Enactment sendFertiliser(const Motion& motion) {
  const std::vector<City> cities = getEdictCities(motion);
  const Stock held = getInfluenceResource(motion.faction());
  double total = 0;
  for (Id good : splitIds("粪壤,厩肥,草粪,灶灰")) {
    double left = std::min(held.count(good), loadOfFertiliser * static_cast<double>(cities.size()));
    if (left <= 0) continue;
    Stock bill;
    bill.add(good, left);
    useInfluenceResource2Names(motion.faction(), bill);
    total += left;
    for (City city : cities) {
      const double load = std::min(left, loadOfFertiliser);
      if (load > 0) setCitySpeciality2Name(city, good, load);
      left -= load;
    }
  }
  return {.notice = "臣，已往" + edictTargetNames(motion) + "输送" + numberText(total) + "份肥料。"};
}

struct Sowing {
  int month = 0, harvests = 0;  // no region has none
  double days = 0, rate = 0;
  double dueFor(double loan) const { return std::ceil(loan + loan * days * rate / 360); }
};
constexpr Sowing sowings[] = {{0, 3, 80, .03}, {1, 2, 160, .05}, {2, 1, 340, .1},
                              {4, 3, 80, .03}, {7, 3, 160, .05}, {10, 3, 80, .03}};

Sowing sowingNow(const StoryInfo& story) {
  for (const Sowing& sowing : sowings)
    if (sowing.month == story.date().month()) return sowing;
  return {};
}

double seedMoneyFor(const Motion& motion) {
  return loanPerHousehold * sumOf(getEdictCities(motion), [](City city) { return city.household(); });
}

Enactment lendSeedMoney(const Motion& motion) {
  const Sowing sowing = sowingNow(motion.story());
  SeedLoans loans{.influence = motion.faction()->ID, .rate = sowing.rate, .money = seedMoneyFor(motion)};
  for (City city : getEdictCities(motion)) {
    const double loan = loanPerHousehold * city.household();
    city.edit().extra.money += loan;
    loans.citys[city->ID] = sowing.dueFor(loan);
  }
  settleMoney(motion.faction(), moneyAccount::borrowing, -loans.money, {.name = "因《青苗诏》贷出"});
  addAction(motion.story(), actionStyle::seedLoanEdict, sowing.days, encode(loans));
  return {};
}

double rationOf(const Motion& motion, City city) { return std::ceil(city->People * termOf(motion)); }
double famineGrain(const Motion& motion) {
  return sumOf(getEdictCities(motion), [&](City city) { return rationOf(motion, city); });
}

Enactment feedTheStarving(const Motion& motion) {
  const double grain = famineGrain(motion);
  for (City city : getEdictCities(motion)) city.edit().extra.food += rationOf(motion, city);
  settleFood(motion.faction(), foodAccount::influenceSacrifice, -grain, {.name = "因《济民诏》支出"});
  return {.notice = "臣，已往" + edictTargetNames(motion) + "输送" + numberText(grain) + "石粮食。"};
}

}  // namespace

Decree disasterReliefEdict() {
  const auto stricken = [](City city) -> Verdict {
    using namespace cityEvent;
    if (!isOneOf(city->EventID, {flood, earthquake, locusts, storm, plague, riot})) return {};
    return DecreeOffer{.order = city->People, .note = doNumber(city->People, "人") + "·" + getCityEvent(city)};
  };
  return describeRelief({actionStyle::reliefEdict, "每旬拨款，赈济遭灾的城池", stricken,
                         [](const Motion& m) { return "拨款" + numberText(hundredthOfPeople(m)); },
                         "诸地连遭灾眚，臣请速颁《恤民诏》，行赈济之政", "，以纾黎元之困，使百姓得渡凶年。",
                         "准奏。朕心忧灾区黎庶，速往施行！"});
}

Decree cheapGrainEdict() {
  const auto lean = [](City city) -> Verdict {
    const double perHead = city->extra.food / std::max<double>(1, city->People);
    if (perHead >= leanGranary) return {};
    return DecreeOffer{.order = perHead, .note = doNumber(city->People, "人") + "·" + fixedText(perHead, 2) + "石"};
  };
  return describeRelief({actionStyle::grainPriceEdict, "每旬以官仓谷物输入人均存粮不足三石的城池", lean,
                         [](const Motion& m) {
                           return "输送" + numberText(hundredthOfPeople(m)) + "份粮食商品【稻米、小麦、粟米、高粱】";
                         },
                         "诸地田狭人稠，米价腾踊，生民饥馁不果腹。臣请速颁《平粮诏》，令诸州输粮入市，平抑市价，行之",
                         "，以济百姓度过凶年。", "准奏。朕心忧百姓温饱，速往施行！"});
}

Decree fullMarketsEdict() {
  const auto bare = [](City city) -> Verdict {
    if (!getCityStore(city).empty()) return {};
    return DecreeOffer{.order = city->extra.money, .note = "（城市财富）" + doNumber(city->extra.money)};
  };
  const auto goods = [](const Motion& m) {
    const double count = sumOf(getEdictCities(m), [](City city) { return std::ceil(getMathPow(city->People, 0.3)); });
    return "输送粮食、衣裳和工艺类" + numberText(count) + "件商品";
  };
  return describeRelief({actionStyle::granaryEdict, "每旬以官仓百货输入市集空空的城池", bare, goods,
                         "诸地市仓空匮，货贿乏绝。臣请速颁《实仓诏》，令诸道输运百货，平抑物价，行之",
                         "，以纾百姓衣食之困。", "准奏。朕心忧百姓衣食用度，速往施行！"});
}

Decree fertiliserEdict() {
  const auto poor = [](City city) -> Verdict {
    if (city->extra.earth >= poorSoil) return {};
    return DecreeOffer{.order = city->extra.earth, .note = "地力 " + fixedText(city->extra.earth, 2)};
  };
  return {.about = "以官仓肥料输往土壤瘠薄的城池",
          .choices = {edictCities(poor), fixedChoice("时长", "即时·单次")},
          .question =
              [](const Motion& m) {
                const double loads = 4 * loadOfFertiliser * static_cast<double>(getEdictTargets(m).size());
                return toCities(m) + "城市，总输送粪壤、厩肥、草粪、灶灰肥料共" + numberText(loads) +
                       "份，请问是否执行？";
              },
          .memorial = pleaFor(
              "诸地土壤瘠薄，地力衰耗。臣请速颁《膏腴诏》，令诸州输运粪壤、绿肥等农肥入京畿，以培地力，冀增稼穑之获。"),
          .reply = fixedWords("准奏。朕心忧百姓农耕仓廪，速往施行！"),
          .apply = sendFertiliser};
}

Decree seedMoneyEdict(const Motion& motion) {
  const Sowing sowing = sowingNow(motion.story());
  const auto sows = [sowing](City city) -> Verdict {
    if (city->CultureID != cultureCode::heartland || getCityRipe(city) != sowing.harvests) return {};
    return DecreeOffer{.order = city.household(), .note = doNumber(city.household(), "户")};
  };
  return {.about = "于播种之月贷钱给自耕农，收获后连本带息收回",
          .choices = {edictCities(sows), fixedChoice("时节", getMonthtoString(motion.story().round()))},
          .why =
              [](const Motion& m) {
                return m.faction()->Money < seedMoneyFor(m) ? "金钱不足。（需" + numberText(seedMoneyFor(m)) + "两）"
                                                            : "";
              },
          .question =
              [sowing](const Motion& m) {
                const double lent = seedMoneyFor(m);
                return toCities(m) + "城市的" + numberText(lent / loanPerHousehold) + "户自耕农，贷出金钱" +
                       numberText(lent) + "两，在" + numberText(sowing.days) + "天后收回金钱" +
                       numberText(sowing.dueFor(lent)) + "两，帮助农民渡过难关，请问是否执行？";
              },
          .memorial = pleaFor("诸地自耕农困于谷种之资，艰于农事。臣请速颁《青苗诏》，敕由朝廷出内帑之资，贷予农人购种，"
                              "俟秋收毕，依数奉偿，保农时不辍。"),
          .reply = fixedWords("准奏。朕心忧百姓农耕仓廪，速往施行！"),
          .apply = lendSeedMoney};
}

Decree famineEdict() {
  const auto starving = [](City city) -> Verdict {
    const double days = getCityFoodDays(city);
    if (days >= hungryBelowDays) return {};  // what comes in month by month leaves no granary quite empty
    return DecreeOffer{.order = city->People, .note = doNumber(city->People, "人") + "·余粮" + numberText(days) + "日"};
  };
  return {.about = "以军粮赈济存粮濒危的城池",
          .choices = {edictCities(starving),
                      edictTerm({{.5, "单次·每人半石"}, {1, "单次·每人壹石"}, {2, "单次·每人两石"}})},
          .why =
              [](const Motion& m) {
                return m.faction()->Food < famineGrain(m) ? "粮食不足。（需" + numberText(famineGrain(m)) + "石）" : "";
              },
          .question =
              [](const Motion& m) {
                return toCities(m) + "粮仓空虚的城市，从军粮中拨出" + numberText(famineGrain(m)) +
                       "石粮食，缓解饥荒，请问是否执行？";
              },
          .memorial = pleaFor("诸地民粮告罄，饿殍载道，生民困于饥馑。臣请速颁《济民诏》，敕自朝廷军储中调拨粮米，赈济黎"
                              "庶，分文不取，以解倒悬之急。"),
          .reply = fixedWords("准奏。朕心忧百姓衣食仓廪，速往施行！"),
          .apply = feedTheStarving};
}
