#include "realm/affairs/trade/sea_charts.hpp"

#include "base/id_list.hpp"
#include "base/lists.hpp"
#include "realm/world/faction/faction.hpp"
#include "store/story.hpp"

namespace {

// The routes "m1" to "m40", and the coastal cities that keep their charts.
constexpr struct {
  int first, last;
  std::array<Id, 3> cities;
} OCEAN_CITY[] = {
    {1, 1, {"C2852"_id}},
    {2, 4, {"C3129"_id}},
    {5, 7, {"C2866"_id}},
    {8, 8, {"C796"_id}},
    {9, 9, {"C2333"_id}},
    {10, 10, {"C5083"_id}},
    {11, 16, {"C3131"_id}},
    {17, 17, {"C998"_id}},
    {18, 18, {"C001"_id, "C061"_id}},
    {19, 19, {"C2095"_id, "C2109"_id, "C2222"_id}},
    {20, 20, {"C2825"_id}},
    {21, 26, {"C2985"_id}},
    {27, 27, {"C2930"_id}},
    {28, 28, {"C1962"_id}},
    {29, 29, {"C3070"_id}},
    {30, 30, {"C4808"_id}},
    {31, 40, {"C3060"_id}},
};

}  // namespace

std::span<const OceanDestination> OCEAN_BLOCK_CITY() {
  static const OceanDestination destinations[] = {
      {Id("m1"), "毛人国", 100000, 240, 3, splitIds("红宝石,蓝宝石,硝石,兽皮,降真香,紫檀木,赤铁木,霞光木")},
      {Id("m4"), "冰岛邦", 99590, 360, 6, splitIds("羊毛,牛角杯,灵芝,玉矿石,天麻,芝麻,玛瑙,油脂")},
      {Id("m5"), "维京人", 364580, 380, 12, splitIds("碧玺,白玉壁,黄腊石,琼脂球,鱼肉,裘皮,彩墨,虎皮,人参")},
      {Id("m10"), "楚科奇人", 68550, 150, 4, splitIds("雪莲花,羚羊角,鹿茸,青稞,琥珀,玛瑙,青梅,鹿肉,兔肉")},
      {Id("m11"), "墨西加人", 128900, 220, 10, splitIds("玉矿石,桂枝,芝麻,孜然,生姜,香葱,大蒜,芳草,鸭肉,鹅肉")},
      {Id("m12"), "玛雅人", 369590, 320, 16, splitIds("红宝石,蓝宝石,金矿石,铁矿石,紫晶石,黄腊石,银矿石")},
      {Id("m13"), "因努人", 48900, 340, 5, splitIds("莲藕,雄黄,莲子,芒果,香蕉,椰子,荔枝,龙眼,杨梅,橄榄")},
      {Id("m14"), "休达", 898500, 280, 25, splitIds("冬瓜,洋葱,菠菜,萝卜,绿豆,扁豆,无花果,鹰嘴豆,葫芦,香米")},
      {Id("m15"), "地中海", 56952000, 190, 36,
       splitIds("葡萄干,果干,香肉干,蜂蜜酱,料粉,料酱,银杯,金杯,彩釉陶,玻璃碗,珠宝")},
      {Id("m16"), "中东", 36598820, 150, 39, splitIds("玻璃杯,玻璃瓶,棉花,棉布,毛布,地毯,葡萄酒,蜜酒,谷酒")},
      {Id("m22"), "印加帝国", 1256000, 280, 17, splitIds("南瓜,茄子,冬瓜,洋葱,菠菜,萝卜,绿豆,扁豆")},
      {Id("m23"), "图皮人", 145850, 260, 11, splitIds("绿豆,扁豆,鹰嘴豆,葫芦,香米,土豆,芋头,豆蔻")},
      {Id("m24"), "曼德人", 398990, 240, 8, splitIds("桐油,生漆,象牙,甘蔗,虎鞭,果露,水银")},
      {Id("m25"), "尼日人", 1985000, 220, 18, splitIds("兽皮,独活,薄荷,藿香,紫檀木,赤铁木,火山泥,霞光木")},
      {Id("m26"), "摩加迪沙", 568000, 180, 15, splitIds("油脂,竹料,象牙,甘蔗,铁矿石,紫晶石,水晶,铜矿石,金矿石,珊瑚")},
      {Id("m29"), "巴布亚人", 256000, 160, 3, splitIds("杏仁,蜂蜜,牛黄,郁金,牛角,佩兰,巴豆,芫荽,山楂,柑橘")},
      {Id("m33"), "查鲁亚人", 189850, 320, 2,
       splitIds("鸡蛋,海鲜,螃蟹,松茸,南瓜,洋葱,土豆,豆蔻,豌豆,莲子,芒果,香蕉,椰子")},
      {Id("m35"), "科伊桑人", 369520, 200, 12, splitIds("食油,花椒,香葱,豆芽,大蒜,芝麻,孜然,生姜,木耳")},
      {Id("m38"), "南岛人", 56980, 180, 5, splitIds("铜矿石,金矿石,燧石,银矿石,绿松石,红宝石")},
      {Id("m39"), "波利尼人", 39890, 230, 3, splitIds("硝石,猫眼石,青金石,银石砂,黑炭石,青晶石,长石,玉矿石")},
      {Id("m40"), "毛利人", 28990, 260, 2, splitIds("牛肉,鱼肉,羊肉,鸡肉,猪肉,鸭肉,鹅肉,鹿肉,兔肉")},
  };
  return destinations;
}

void addOceanCity(Influence faction, City city) {
  if (!city || !isInfluence2Player(faction) || city->InfluenceID != faction->ID) return;
  for (const auto& routes : OCEAN_CITY) {
    if (!contains(routes.cities, city->ID)) continue;
    for (int number = routes.first; number <= routes.last; ++number)
      if (addOnce(faction.edit().extra.ocean_block, Id("m" + std::to_string(number)))) return;
  }
}
