#pragma once
#include "store/records.hpp"

// The lands beyond the map with which a realm may trade. No scenario brings any yet, and a save does not keep them.

struct TradeCountryRow : Row {
  using Size = Whole<0, 999999999>;
  using Stores = Real<0, 999999999>;
  using Value = Whole<0, 999>;

  Id ID;
  std::string Name, LeaderName, LeaderThumb;
  Size People, ArmyCount, Area, Friendly;
  std::vector<Id> SpecialityNeed, SpecialitySell;
  Stores Money, Food;
  Id CultureID;
  Value NongGeng, XuMu, GongYi, JunShi, WuQi, YiShu, JianZhu, XueShu, ZongJiao, KaiHua, HangHai, YiXue;  // culture
  Value MinZhong, NongYe, GongYe, ShangYe, ChengFang, ZhiAn, MinSheng, ShengYu;                          // government
  std::string LandLine, WaterLine, NeedCountry;
  int LandDays = 0, WaterDays = 0;
  int isFriendly = 0, isLandTrade = 0, isWaterTrade = 0;
  std::vector<Id> Events;
  Id EventID;
  std::string AutoLandBusiness, AutoWaterBusiness;
};

class TradeCountry : public Record<TradeCountryRow> {
 public:
  using Record::Record;
};

struct TradeCountryRecord {
  Id ID;
  int GameRounds = 0;
  double Gain = 0;
};

// Adding a country moves the others: keep IDs, not records.
struct TradeCountries {
  std::vector<TradeCountryRow> trade_country;
  std::vector<TradeCountryRecord> trade_country_record;

  TradeCountry getTradeCountry(Id id);
  // What the trade with all of them has gained in that year.
  double getTradeGain2Year(int year) const;
};
