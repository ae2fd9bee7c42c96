#include "realm/world/city/building_style.hpp"

#include "base/lists.hpp"
#include "realm/world/city/codes.hpp"
#include "store/story.hpp"

std::span<const BuildingStyle> getAllCityBuildingStyle2Type() {
  static const BuildingStyle styles[] = {
      {buildingStyle::religion, &CityRow::ZongJiao, {108, 133, 206, 236, 237, 311, 312, 201, 153, 154, 171, 211}},
      {buildingStyle::farming, &CityRow::NongGeng, {116, 141, 197, 256}},
      {buildingStyle::seafaring, &CityRow::HangHai, {152, 183, 210, 248, 109, 134, 122, 147, 198}},
      {buildingStyle::weapons, &CityRow::WuQi, {173, 252, 159, 142, 169}},
      {buildingStyle::architecture,
       &CityRow::JianZhu,
       {170, 194, 137, 112, 262, 245, 244, 231, 230, 229, 228, 195, 135, 110}},
      {buildingStyle::medicine, &CityRow::YiXue, {113, 138, 115, 120, 140, 145, 158, 184}},
      {buildingStyle::herding, &CityRow::XuMu, {104, 129, 193, 106, 131}},
      {buildingStyle::arts,
       &CityRow::YiShu,
       {160, 192, 103, 101, 123, 124, 126, 128, 148, 149, 155, 172, 177, 212, 301, 302, 303}},
      {buildingStyle::armoury,
       &CityRow::WuQi,
       {105, 107, 118, 119, 130, 132, 143, 144, 180, 190, 214, 215, 216, 217, 218, 219, 250, 255}},
      {buildingStyle::military, &CityRow::JunShi, {159, 174, 176}},
      {buildingStyle::foodstuffs, &CityRow::NongGeng, {127, 162, 199, 208, 249, 242, 240, 241, 243, 257, 286, 287}},
      {buildingStyle::crafts, &CityRow::GongYi, {164, 189, 221, 203, 291, 292, 293, 220, 207, 185, 255, 188, 167, 251,
                                                 254, 294, 295, 296, 283, 297, 247, 260, 258, 168, 202, 284, 204, 151,
                                                 209, 157, 196, 165, 179, 288, 289, 290, 234, 150, 111, 136, 187, 299,
                                                 300, 125, 163, 186, 166, 178, 200, 121, 146, 259, 281}},
      {buildingStyle::learning, &CityRow::XueShu, {262, 194, 228, 229, 232, 233, 226, 227, 230, 231, 110,
                                                   135, 170, 195, 153, 313, 314, 156, 155, 224, 225}},
      {buildingStyle::entertainment, &CityRow::YiShu, {191, 301, 302, 303, 235}},
  };
  return styles;
}

const BuildingStyle* getCityBuildingStyle2Type(City building) {
  if (!building->LookID->text().starts_with('L')) return nullptr;
  const int look = building->LookID->number();
  for (const BuildingStyle& style : getAllCityBuildingStyle2Type())
    if (contains(style.looks, look)) return &style;
  return nullptr;
}
