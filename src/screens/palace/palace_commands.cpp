#include "screens/palace/palace_commands.hpp"

#include "realm/affairs/court/halls.hpp"
#include "realm/throne/city/palace.hpp"
#include "realm/world/city/palace.hpp"
#include "screens/palace/palace_pages.hpp"
#include "store/story.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/orders/order_form.hpp"

namespace {

std::string hallName(Hall hall) { return std::string(palaceHalls[std::size_t(hall)].name); }

}  // namespace

void openHallExtension(City palace, Hall hall, PlayedGame game) {
  OrderForm form("扩建" + hallName(hall));
  form.fills(HallExtension{palace, hall});
  form.about = getHallBlessing(hall) + "。等级越高，每月惠及越广，研习越快。先用内帑与太仓，不足由我方支付。";
  form.picture = "images/event/building";
  openCommand(form, game);
}

void openHallStudy(City palace, Hall hall, PlayedGame game) {
  const StoryInfo& story = palace.story();
  OrderForm form(hallName(hall) + "研习");
  auto& order = form.fills(HallStudy{palace, hall, getHallStudent(palace, hall, HallCourse::skills),
                                     getHallStudent(palace, hall, HallCourse::formations)});
  form.about = fmt::format("每季可学技能{}，阵法{}。研习者照常任事。", getHallSubjects(story, hall, HallCourse::skills),
                           getHallSubjects(story, hall, HallCourse::formations));
  form.picture = "images/event/scholars";
  form.choice("习技能", order.ofSkills, choicesOf(order.students())).optional();
  form.choice("习阵法", order.ofFormations, choicesOf(order.students())).optional();
  openCommand(form, game);
}

void openCourtAppointment(City palace, PlayedGame game) {
  OrderForm form("荐官入朝", "images/event/investiture",
                 "朝官越能干，宫室的恩泽越厚；他也会在天子面前替故主说话。入朝之后，不再是我方官员。");
  auto& order = form.fills(CourtAppointment{palace});
  form.choice("人选", order.officer, choicesOf(order.officers())).suggests(0);
  form.confirms = [&order] { return "荐【" + order.officer.FullName() + "】入朝"; };
  openCommand(form, game);
}

void openCourtRelocation(City palace, PlayedGame game) {
  OrderForm form("迁都", "images/event/new-capital", "天子、朝廷与宫中所藏，一并迁往新都。");
  auto& order = form.fills(CourtRelocation{palace});
  if (order.capitals().empty()) return alert(order.why());
  form.choice("新都", order.capital, choicesOf(order.capitals()));
  form.confirms = [&order] { return "迁都【" + order.capital.Name() + "】"; };
  openCommand(form, game);
}

void openMineSupervision(City palace, PlayedGame game) {
  OrderForm form("派遣矿监", "images/event/mine", "朝官出监一郡的矿山与工坊，为期一年。");
  auto& order = form.fills(MineSupervision{palace});
  Choices regions;
  for (Id region : order.regions()) regions.push_back({region, palace.story().reference.area2[region].Name});
  form.choice("矿监", order.official, choicesOf(order.officials()));
  form.choice("郡", order.region, regions).suggests(1);
  openCommand(form, game);
}

void openVolunteerCall(City palace, PlayedGame game) {
  OrderForm form("尊王攘夷", "images/event/uprising",
                 "以天子之名资助在野之士，招募义军，进讨外族或无主之城，得城则自立一方。先用内帑，不足由我方支付。");
  auto& order = form.fills(VolunteerCall{palace});
  Choices grades;
  for (const auto& grade : VolunteerCall::grades) grades.push_back({Id(grade.name), grade.name});
  form.choice("义士", order.leader, choicesOf(order.leaders()));
  form.choice("进讨", order.target, [&order] { return choicesOf(order.targets()); }).suggests(1);
  form.option("规模", order.grade, grades);
  openCommand(form, game);
}
