/*
 * Copies a text from left to right and puts the replacement wherever a listed word begins. What
 * has been written is not looked at again.
 */
#include "toolkit/dialogs/word_filter.hpp"

#include <algorithm>

namespace {

// Letter case counts. Nothing may stand here that a name or a story of the period could hold.
constexpr std::string_view TEXT_FILTER[] = {
    "&",      "肏",     "屄",       "屌",     "操你妈", "操你", "草你妈",  "草泥马",   "日你妈", "干你娘",
    "去你妈", "他妈的", "你妈的",   "妈的",   "妈逼",   "妈蛋", "尼玛",    "我操",     "卧槽",   "傻逼",
    "傻比",   "傻B",    "傻b",      "煞笔",   "沙比",   "二逼", "装逼",    "脑残",     "智障",   "弱智",
    "狗日的", "狗娘养", "王八蛋",   "龟儿子", "杂种",   "婊子", "贱货",    "骚货",     "荡妇",   "鸡巴",
    "阴茎",   "阴道",   "性交",     "做爱",   "口交",   "肛交", "手淫",    "强奸",     "轮奸",   "嫖娼",
    "卖淫",   "色情",   "海洛因",   "冰毒",   "摇头丸", "贩毒", "洗钱",    "纳粹",     "法西斯", "fuck",
    "Fuck",   "FUCK",   "ｆｕｃｋ", "shit",   "Shit",   "SHIT", "bitch",   "Bitch",    "BITCH",  "asshole",
    "cunt",   "porn",   "nmsl",     "NMSL",   "cnm",    "CNM",  "http://", "https://", "www."};

}  // namespace

std::string useTextFilter(std::string_view text, std::string_view replacement) {
  std::string clean;
  while (!text.empty()) {
    // A longer word must stand in the list before its own beginning: were 操你 ahead of 操你妈, the
    // last character would be left over.
    const auto word =
        std::ranges::find_if(TEXT_FILTER, [&](std::string_view entry) { return text.starts_with(entry); });
    const bool isListed = word != std::end(TEXT_FILTER);
    // Going on by single bytes keeps UTF-8 whole: no listed word starts with a byte from the
    // middle of a character, and the bytes are copied in order.
    clean += isListed ? replacement : text.substr(0, 1);
    text.remove_prefix(isListed ? word->size() : 1);
  }
  return clean;
}
