#include "base/calendar.hpp"

#include <cmath>
#include <iterator>

#include "base/number_text.hpp"

namespace {

constexpr const char* months[] = {"一月", "二月", "三月", "四月", "五月",   "六月",
                                  "七月", "八月", "九月", "十月", "十一月", "十二月"};
constexpr const char* monthParts[] = {"上旬", "中旬", "下旬"};
constexpr const char* animals[] = {"猴", "鸡", "狗", "猪", "鼠", "牛", "虎", "兔", "龙", "蛇", "马", "羊"};

constexpr struct {
  int firstYear;
  const char* name;
} eras[] = {{-600, "春秋"}, {-476, "战国"}, {-211, "秦汉"}, {220, "三国"}, {265, "两晋"},  {420, "南朝"},
            {500, "北朝"},  {589, "隋唐"},  {907, "五代"},  {960, "两宋"}, {1275, "蒙元"}, {1368, "明朝"}};
constexpr int lastYearOfEras = 1600;

std::string yearDigits(int year) { return year < 0 ? "前" + std::to_string(year).substr(1) : std::to_string(year); }

}  // namespace

std::string getYearFormation(int year) { return yearDigits(year) + "年"; }
std::string getChineseYear(int year) { return (year < 0 ? "前" : "") + getChineseNumber2(year); }
std::string getYeartoString(int rounds) { return yearDigits(getYear(rounds)); }
std::string getMonthtoString(int rounds) { return months[getMonth(rounds)]; }
std::string getRoundtoString(int rounds) { return monthParts[getGameRound(rounds)]; }
std::string getYearAndMonth2String(int rounds) { return getYearFormation(getYear(rounds)) + getMonthtoString(rounds); }
std::string dateText(int rounds) { return getYearAndMonth2String(rounds) + getRoundtoString(rounds); }

std::string getYear2Animal(int rounds) {
  const int year = getYear(rounds);
  return animals[modulo(year < 0 ? year + 1 : year, std::size(animals))];
}

std::string spanText(double days) {
  constexpr double aYear = daysPerRound * roundsPerYear, countedInDays = 3 * aYear;
  return days < countedInDays ? numberText(days) + "天" : numberText(std::floor(days / aYear)) + "年";
}

int getStoryTime(int year) {
  if (year > lastYearOfEras) return 0;
  int begun = 0;
  for (const auto& era : eras) begun += era.firstYear <= year;
  return begun;
}

std::string getStoryTime2(int year) {
  const int era = getStoryTime(year);
  return era ? eras[era - 1].name : "";
}
