#include "realm/world/city/value_names.hpp"

#include <algorithm>

constexpr CityValueName names[] = {{"minzhong", "民忠", &CityRow::MinZhong},   {"nongye", "农业", &CityRow::NongYe},
                                   {"gongye", "工业", &CityRow::GongYe},       {"shangye", "商业", &CityRow::ShangYe},
                                   {"chengfang", "城防", &CityRow::ChengFang}, {"zhian", "治安", &CityRow::ZhiAn},
                                   {"minsheng", "民生", &CityRow::MinSheng},   {"shengyu", "声誉", &CityRow::ShengYu},
                                   {"nonggeng", "农耕", &CityRow::NongGeng},   {"xumu", "畜牧", &CityRow::XuMu},
                                   {"gongyi", "工艺", &CityRow::GongYi},       {"junshi", "军事", &CityRow::JunShi},
                                   {"wuqi", "武器", &CityRow::WuQi},           {"yishu", "艺术", &CityRow::YiShu},
                                   {"jianzhu", "建筑", &CityRow::JianZhu},     {"xueshu", "学术", &CityRow::XueShu},
                                   {"zongjiao", "宗教", &CityRow::ZongJiao},   {"kaihua", "开化", &CityRow::KaiHua},
                                   {"hanghai", "航海", &CityRow::HangHai},     {"yixue", "医学", &CityRow::YiXue}};

std::span<const CityValueName> getValueNames() { return names; }
std::span<const CityValueName> getGovernanceNames() { return getValueNames().first(governanceValues.size()); }
std::span<const CityValueName> getCultureNames() { return getValueNames().last(cultureValues.size()); }

const char* getValueName(CityValue value) {
  const auto found = std::ranges::find(names, value, &CityValueName::value);
  return found == std::end(names) ? "" : found->label;
}
