#include "realm/affairs/works/first_goods.hpp"

#include <algorithm>

#include "base/id_list.hpp"
#include "realm/world/city/codes.hpp"
#include "realm/world/goods/lines.hpp"
#include "store/story.hpp"

namespace {

struct FirstGoods {
  Id look;
  std::string_view goods;
  std::size_t drawn = 0;  // so many of them by chance; 0: all, in their order
};

constexpr FirstGoods firstGoods[] = {
    {placeLook::siegeCamp, "投石车,弩车,冲车"},
    {placeLook::martialAltar, "大刀,长枪,长刀,盾牌"},
    {placeLook::militaryFarm, "鱼肉,牛肉,羊肉,小麦,稻米"},
    {placeLook::militaryCamp, "重甲,重枪,重盾,重甲盔"},
    {placeLook::farm, "鱼肉,牛肉,羊肉,小麦,稻米"},
    {placeLook::craftWorkshop, "丝绸,瓷器,玉石,漆器,玉玺,纸张,墨锭,竹雕,金器,银饰,汉筝,琵琶,算盘,展柜,折扇,灯台"},
    {placeLook::imperialAcademy, "儒生,博士,乐师,论语,国语,诗经,道德经,神农,论语,乐经"},
    {placeLook::royalTemple, ""},
    {placeLook::brickworks, "砖块,砖块,砖块,砖块"},
    {placeLook::imperialTomb, ""},
    {placeLook::clayworks, "粘土,粘土,粘土,陶瓷"},
    {placeLook::drillPond, "重弓,弩,连弩"},
    {placeLook::builtPort, "鱼肉,海鲜,海珍珠,鳖甲,龟甲,鱼油,香料,玳瑁,鱼翅,食盐,珊瑚,南洋货,天竺货", 6},
    {placeLook::canalStation, ""},
    {placeLook::builtPass, "连弩,弩,重弓,重甲,轻甲,头盔", 4},
};

// What towns make, by how many lots each good has in the draw.
constexpr std::pair<int, std::string_view> townGoods[] = {
    {4, "铠甲,铁盾,鳞片甲,将军盔,大斧,重盾"},
    {3, "麻绳,玄甲,轻甲,虎鞭,铜器,陶瓷,染料,关刀,轻弓,重马甲,战马,连弩"},
    {2,
     "铜葫芦,陶瓿,铁铲,靛金砂,丹砂,木桶,竹皿,铁锤,大秦货,漠北货,八卦镜,铅白,铜料,晶砂,釉料,磁石,霹雳车,水银,"
     "皮壶,生铁,紫晶砂,铜皿,盾牌,云母砂,东夷货,独轮车,铜兽,长戈,青瓷壶,金料,铁镐,玉镯,东胡货,铁锄,灯笼,重甲盔,"
     "乌金砂,竹雕,匕首,藤甲,轻马甲,铁甲,褐膏泥,陶罐,砖块,棋盘,白瓷,镰刀,南洋货,铜镜,裹首,玉雕,陶缸,蚕丝,"
     "玉佩,投石车,头盔,金砂,扁青,燧石,大食货,石绿,木炭,双戟,大戟,马鞍,护心镜,乌甲,重枪"},
    {1,
     "波斯货,狼钩,方天戟,宫灯,冲车,长石,陶尊,弩车,铜像,铜铃,竹萧,灯台,白马,瓷器,大刀,重戟,瓷壶,重甲,"
     "三簧锁,开山刀,白坟砂,陶瓶,重弓,折扇,蛇矛,长枪,天竺货,长剑,银饰,流星锤,灯油,赭石,弯刀,瓷瓶,皮甲,铜甂,"
     "长刀,弩,马叉,银料,团扇,西域货"},
};
constexpr std::size_t goodsOfTown = 6;
constexpr std::size_t goodsOfOtherSite = 4;

std::vector<Id> townLots() {
  std::vector<Id> lots;
  for (const auto& [count, goods] : townGoods)
    for (Id good : splitIds(goods)) lots.insert(lots.end(), count, good);
  return lots;
}

std::vector<Id> draw(Random& random, std::vector<Id> lots, std::size_t count) {
  lots = random.randomSort(std::move(lots));
  lots.resize(std::min(count, lots.size()));
  return lots;
}

std::vector<Id> chooseFirstGoods(City site) {
  StoryInfo& story = site.story();
  if (site->LookID == placeLook::town) return draw(story.random, townLots(), goodsOfTown);
  for (const FirstGoods& first : firstGoods) {
    if (first.look != site->LookID) continue;
    const std::vector<Id> goods = splitIds(first.goods);
    return first.drawn > 0 ? draw(story.random, goods, first.drawn) : goods;
  }
  std::vector<Id> everything;
  for (const SpecialityRow& good : story.reference.city_speciality) everything.push_back(good.Name);
  return draw(story.random, std::move(everything), goodsOfOtherSite);
}

}  // namespace

void setNewCitySpeciality(City site) {
  for (Id good : chooseFirstGoods(site)) setNewSpeciality2City(site, good);
}
