#include "screens/palace/palace_pages.hpp"

#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "base/text.hpp"
#include "realm/affairs/court/court.hpp"
#include "realm/affairs/court/halls.hpp"
#include "realm/affairs/court/supplies.hpp"
#include "realm/world/city/palace.hpp"
#include "realm/world/faction/resources.hpp"
#include "realm/world/goods/speciality.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/portrait.hpp"
#include "realm/world/officer/skills.hpp"
#include "screens/lists/goods.hpp"
#include "screens/officers/hero_details.hpp"
#include "stage/put.hpp"
#include "stage/theme.hpp"
#include "store/story.hpp"
#include "toolkit/tables/column.hpp"

using namespace stage;

namespace {

struct HallLook {
  const char *building, *blessing;
};
constexpr HallLook hallLooks[] = {
    {"L201", "五谷丰登，开垦耕地"}, {"L264", "经纶增多，学术昌明"},   {"L135", "教养皇族，增益学识"},
    {"L330", "诸侯修好，四夷来宾"}, {"L312", "群臣延寿，伤兵复原"},   {"L333", "工艺精进，新增物产"},
    {"L133", "君臣相得，天子欢心"}, {"L113", "医学精进，新增丹药"},   {"L494", "人丁兴旺；定后宫供奉"},
    {"L170", "民心归附，教化大行"}, {"L334", "天子嘉许；定后廷供奉"}, {"L472", "声誉日隆；定前廷供奉"}};
static_assert(std::size(hallLooks) == std::size(palaceHalls));

// The place of one of columns x rows cards that fill an area.
Box cardOf(Box area, int number, int columns, int rows, double gap = 12) {
  const double w = (area.w + gap) / columns, h = (area.h + gap) / rows;
  return {area.x + number % columns * w, area.y + number / columns * h, w - gap, h - gap};
}

// A card that answers a tap, and on which to put things.
Put tappable(const Put& on, Box at, const std::string& name, std::function<void()> action, bool isChosen = false) {
  Button& card = on.button(at, "item", "", std::move(action));
  card.rename(name);
  if (isChosen) Put(card).skin({0, 0, at.w, at.h}, "row.on");
  return Put(card);
}

void putHall(const Put& card, Box at, City palace, Hall hall) {
  constexpr double pictureWidth = 140, left = pictureWidth + 20;
  const double wide = at.w - left - 14;
  card.skin({8, 8, pictureWidth, at.h - 16}, "silk");
  card.picture({8, 8, pictureWidth, at.h - 16}, getHallPicture(hall)).fit = Fit::contain;
  card.text({left, 10, wide, 58}, std::string(palaceHalls[std::size_t(hall)].name), {.font = "brush", .size = 46});
  card.text({left, 16, wide, 50}, numberText(getHallLevel(palace, hall)) + "级",
            {.font = "value", .colour = theme::gold});
  card.text({left, 72, wide, 42}, getHallBlessing(hall), {.font = "note", .colour = theme::pale});
  std::vector<std::string> students;
  for (HallCourse course : {HallCourse::skills, HallCourse::formations})
    if (const Hero student = getHallStudent(palace, hall, course)) addOnce(students, student.FullName());
  card.text({left, 120, wide, 42}, students.empty() ? "无人研习" : join(students, "、") + " 研习",
            {.font = "note", .colour = students.empty() ? theme::gold : theme::friendly});
}

void putNeed(const Put& on, Box at, const std::string& name, double held, double needed) {
  const bool isShort = held < needed;
  on.text(at, name, {.font = "note", .colour = isShort ? theme::warning : theme::pale});
  on.text(at, isShort ? "缺" + figureText(needed - held) : figureText(needed),
          {"note", 'r', isShort ? theme::warning : 0});
}

void putSupply(const Put& on, Box at, const Supply& supply, Influence payer, const Stock& held) {
  constexpr const char* gains[] = {"供奉齐备，方可觐见天子", "供奉齐备，诸侯每月纳贡", "供奉齐备，天子欢心"};
  constexpr double margin = 18, between = 24, picture = 52;
  const Box inside{at.x + margin, at.y, at.w - 2 * margin, at.h};
  const double half = (inside.w - between) / 2;
  on.skin(at, "inset");
  on.text({inside.x, 10, 150, 64}, std::string(supply.name), {.font = "brush", .size = 52});
  on.text({inside.x, 10, inside.w, 64}, supply.isPaid ? "本月已供" : "本月未供",
          {"value", 'r', supply.isPaid ? theme::friendly : theme::warning});
  on.text({inside.x, 76, inside.w, 40}, gains[int(supply.part) - 1], {.font = "note"});
  on.skin({inside.x, 124, inside.w, 2}, "line");
  putNeed(on, {inside.x, 130, half, 42}, "金钱", payer->Money, supply.money);
  putNeed(on, {inside.x + half + between, 130, half, 42}, "粮食", payer->Food, supply.food);
  on.skin({inside.x, 178, inside.w, 2}, "line");
  int number = 0;
  for (const auto& [good, needed] : supply.goods) {
    const Box cell = cardOf({inside.x, 188, inside.w, at.h - 194}, number++, 4, 5, 4);
    const bool isShort = held.count(good) < needed;
    const auto tell = [payer, name = good] { openSpecialityDetails(payer, name); };
    const Put card = tappable(on, cell, good.text(), tell);
    card.picture({(cell.w - picture) / 2, 2, picture, picture}, getSpeciality(payer.story(), good)->IconPath);
    card.text({0, picture, cell.w, 30}, good.text(), {"note", 'c', theme::pale});
    card.text({0, picture + 26, cell.w, 30},
              isShort ? "缺" + figureText(needed - held.count(good)) : figureText(needed),
              {"note", 'c', isShort ? theme::warning : 0});
  }
}

void putSeat(const Put& on, Box at, std::string_view post, Hero holder) {
  const std::string title(post);
  const Box face{6, 6, at.w - 12, at.h - 84};
  const Put card =
      tappable(on, at, title, isLive(holder) ? [holder] { openHeroDetails({holder}); } : std::function<void()>());
  card.skin(face, "sitter");
  if (isLive(holder)) card.picture(face, getHeroIcon(holder, true)).fit = Fit::contain;
  card.text({0, at.h - 76, at.w, 34}, title, {"note", 'c', theme::gold});
  card.text({0, at.h - 44, at.w, 38}, isLive(holder) ? holder.FullName() : "出缺",
            {"small", 'c', isLive(holder) ? 0 : theme::muted});
  card.on.alpha = isLive(holder) ? 1 : .55;
}

}  // namespace

void putHalls(Holder& page, City palace, Hall chosen, const std::function<void(Hall)>& choose) {
  for (int number = 0; number < std::ssize(palaceHalls); ++number) {
    const Box at = cardOf({0, 0, page.w, page.h}, number, 3, 4);
    const auto hall = Hall(number);
    putHall(tappable(
                Put(page), at, std::string(palaceHalls[number].key), [choose, hall] { choose(hall); }, hall == chosen),
            at, palace, hall);
  }
}

void putSupplies(Holder& page, City palace) {
  const Stock held = getInfluenceResource(palace.influence());
  int number = 0;
  for (const Supply& supply : getSupplies(palace))
    putSupply(Put(page), cardOf({0, 0, page.w, page.h}, number++, 3, 1), supply, palace.influence(), held);
}

void putCourt(Holder& page, Hero king) {
  const StoryInfo& story = king.story();
  const PastKing& court = king->extra.past_king;
  const Put on(page);
  const Box officials{0, 0, page.w, 500}, women{0, 526, page.w, page.h - 526};
  for (int seat = 0; seat < std::ssize(courtPosts); ++seat)
    putSeat(on, cardOf(officials, seat, 6, 2), courtPosts[seat], story.heroes[court.king_offical[seat]]);
  on.skin({0, 512, page.w, 2}, "line");
  putSeat(on, cardOf(women, 0, 8, 1), "太后", story.heroes[court.king_mother]);
  for (int seat = 0; seat < std::ssize(haremRanks); ++seat)
    putSeat(on, cardOf(women, seat + 1, 8, 1), haremRanks[seat], story.heroes[court.king_queen[seat]]);
}

std::string getHallBlessing(Hall hall) { return hallLooks[std::size_t(hall)].blessing; }
std::string getHallPicture(Hall hall) {
  return std::string("layouts/attached/") + hallLooks[std::size_t(hall)].building;
}

std::string getHallSubjects(const StoryInfo& story, Hall hall, HallCourse course) {
  std::vector<std::string> names;
  if (course == HallCourse::skills)
    for (Id skill : getHallTeaching(hall).skills) names.push_back(getSkillName(story, skill));
  else
    for (Id formation : getHallTeaching(hall).formations) names.push_back(getFormationName(story, formation));
  return join(names, "、");
}
