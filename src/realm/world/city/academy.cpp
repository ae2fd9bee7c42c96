#include "realm/world/city/academy.hpp"

#include <cmath>

#include "base/id_list.hpp"

const Map<std::vector<Id>>& DATA_LEARNING() {
  static const auto supplies = [] {
    Map<std::vector<Id>> groups;
    groups[Id("纸张")] = splitIds("纸张,竹简");
    groups[Id("墨锭")] = splitIds("墨锭,彩墨");
    groups[Id("儒家书籍")] = splitIds(
        "孟子,春秋,谷梁传,公羊传,尧问,尚书,大学,中庸,荀子,左传,周礼,"
        "大戴礼记,孝经,诗经,乐经,国语,论语");
    groups[Id("道家书籍")] = splitIds(
        "列子,奇门遁甲,周髀算经,易传,关尹子,周易,周训,淮南子,邹子,五星占,伊尹说,"
        "太初历,鬼谷子,归藏,庄子,卜算子,太平道,文子,连山,抱朴子,三坟,紫金册,"
        "参同契,神丹经,道德经,黄帝内经,金匮,扁鹊书,难经,青囊书,山海经");
    groups[Id("兵家书籍")] = splitIds(
        "三略,八卦阵,六韬,出塞图,司马法,吴子,国筮子,孙子兵法,孙膑兵法,尉缭子,巴蜀图,"
        "握奇经,武经法,苏子,阴符,阴谋");
    groups[Id("杂家书籍")] = splitIds(
        "黄帝铭,黄帝说,韩非子,邓析子,管子,穆天子传,秦律,禹迹图,申子,甘石星经,楚辞,"
        "晏子,战国策,张子,尸子,尔雅,大河图,商君书,周考,周书,吕氏春秋,列女传,"
        "公孙龙子,九辩,世本");
    groups[Id("灯油")] = splitIds("灯油");
    return groups;
  }();
  return supplies;
}

double getEducationFee(City city) { return std::ceil(getMathSQRT(city->People)); }
