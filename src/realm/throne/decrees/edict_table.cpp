#include "base/number_text.hpp"
#include "realm/affairs/court/halls.hpp"
#include "realm/throne/decrees/catalogue.hpp"
#include "realm/world/city/palace.hpp"
#include "realm/world/common/action_styles.hpp"
#include "store/actions.hpp"

namespace {

struct EdictRow {
  const char *name, *gist;
  double hallLevel;  // of 承明殿
  Id process;        // while one runs, anybody's, the edict cannot be issued again
  Decree (*describe)(const Motion&);
};
template <Decree (*describe)()> Decree always(const Motion&) { return describe(); }

constexpr EdictRow edicts[] = {{"恤民诏", "拨款赈灾", 1, actionStyle::reliefEdict, always<disasterReliefEdict>},
                               {"平粮诏", "输粮入市", 1, actionStyle::grainPriceEdict, always<cheapGrainEdict>},
                               {"实仓诏", "输货入市", 1, actionStyle::granaryEdict, always<fullMarketsEdict>},
                               {"膏腴诏", "施肥瘠土", 1, {}, always<fertiliserEdict>},
                               {"青苗诏", "贷钱于农", 2, actionStyle::seedLoanEdict, seedMoneyEdict},
                               {"济民诏", "军粮济荒", 2, {}, always<famineEdict>},
                               {"募役诏", "输钱代役", 3, {}, always<exemptionEdict>},
                               {"大市诏", "开市通商", 3, actionStyle::greatMarketEdict, always<greatFairEdict>},
                               {"滋兵诏", "供粮结盟", 4, actionStyle::provisionEdict, always<armySupplyEdict>},
                               {"养兵诏", "征粮诸侯", 3, actionStyle::restEdict, always<grainLevyEdict>},
                               {"诛贼诏", "共讨国贼", 4, actionStyle::punishmentEdict, always<outlawryEdict>},
                               {"勤王诏", "征兵入京", 4, actionStyle::summonsEdict, always<callToArmsEdict>}};

DecreeOffers offerEdicts(const Motion& motion) {
  const double hallLevel = std::max(1.0, getHallLevel(getPalace(motion.sitting.city), Hall::chengming));
  DecreeOffers offers;
  for (const EdictRow& edict : edicts) {
    const double place = static_cast<double>(offers.size());
    DecreeOffer offer{.name = edict.name, .value = place, .order = place, .note = edict.gist};
    if (hallLevel < edict.hallLevel) {
      offer.note = "承明殿须" + numberText(edict.hallLevel) + "级";
      offer.unfit = offer.name + "实施条件不足。（" + offer.note + "以上）";
    } else if (edict.process && !getAction2Style(motion.story(), edict.process).empty()) {
      offer.note = "正在实施";
      offer.unfit = offer.name + "正在实施中，不能重复颁布。";
    }
    offers.push_back(offer);
  }
  return offers;
}

}  // namespace

Decree describeEdict(const Motion& motion) {
  Decree decree{.title = "颁行新法", .about = "以天子名义颁行诏令；承明殿等级越高，可颁的诏令越多"};
  if (motion.has(edictChoice::law)) {
    const EdictRow& edict = edicts[toInt(motion.pick(edictChoice::law).value)];
    decree = edict.describe(motion);
    decree.title = edict.name;
  }
  decree.help = 163;
  for (DecreeChoice& choice : decree.choices) choice.follows = edictChoice::law;
  decree.choices.insert(
      decree.choices.begin(),
      {.label = "律令", .title = "选择律令", .missing = "请选择律令。", .offers = offerEdicts, .suggests = 0});
  return decree;
}
