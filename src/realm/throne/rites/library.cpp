#include "realm/throne/rites/library.hpp"

#include "base/lists.hpp"
#include "base/text.hpp"
#include "realm/affairs/actions/books.hpp"
#include "realm/world/common/action_styles.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/resources.hpp"
#include "realm/world/officer/skills.hpp"
#include "realm/world/offices/offices.hpp"
#include "store/actions.hpp"
#include "store/story.hpp"

namespace {

constexpr Id schoolLooks[] = {"L170"_id, "L194"_id, "L137"_id, "L112"_id, "L262"_id, "L245"_id, "L244"_id,
                              "L231"_id, "L230"_id, "L229"_id, "L228"_id, "L195"_id, "L135"_id, "L110"_id};
constexpr Id bookTechnologies[] = {"T64"_id, "T68"_id, "T70"_id, "T87"_id, "T88"_id};

// What a faction has to write with. The first three are spread over its books.
struct Learning {
  double schools = 0, technologies = 0, officials = 0, doctors = 0;
};

double getOfficialsPower(Influence faction) {
  double holders = 0, wit = 0;
  for (Id office : getOfficesServing(faction.story(), "修书"))
    if (const Hero holder = getHero2InfluenceConferment(faction, office)) {
      ++holders;
      wit += holder.Intelligence() + holder.Knowledge() + 10 * isHaveSkill(holder, heroSkill::exploration);
    }
  return 100 * holders + getMathSQRT(wit);
}

Learning getLearning(Influence faction, std::size_t books) {
  const double divisor = std::max(1.0, std::sqrt(static_cast<double>(books)));
  double schools = 0, technologies = 0;
  for (City city : getInfluenceCity(faction)) {
    schools += contains(schoolLooks, city->LookID);
    technologies += sumOf(bookTechnologies, [&](Id one) { return contains(city->TechnologyID, one); });
  }
  return {schools / divisor, technologies / divisor, getOfficialsPower(faction) / divisor,
          getInfluenceResource2Name(faction, Id("博士"))};
}

Requirements getRequirements(Influence faction, const BookCondition& condition, const Learning& learning) {
  std::vector<std::string> named, held;
  double people = 0, scholarship = 0;
  for (Id id : condition.city) {
    const City city = faction.story().cities[id];
    if (city) named.push_back(city.Name());
    if (!city || city->InfluenceID != faction->ID) continue;
    held.push_back(city.Name());
    people += city->People;
    scholarship += city->XueShu * city->People;
  }
  const Requirements all{{"城池", static_cast<double>(named.size()), static_cast<double>(held.size()),
                          join(named, "、"), held.empty() ? "—" : join(held, "、")},
                         {"其地学术", condition.xueshu, ratio(scholarship, people)},
                         {"学术建筑", condition.buildings, learning.schools},
                         {"文书技术", condition.technology, learning.technologies},
                         {"博士", condition.boshi, learning.doctors},
                         {"文官之力", condition.offical_power, learning.officials}};
  return filtered(all, [](const Requirement& one) { return one.needed > 0; });
}

}  // namespace

std::vector<BookProject> getBookProjects(Influence faction) {
  Map<double> daysLeft;
  for (Action work : getAction2Style(faction.story(), actionStyle::book))
    if (work->influence == faction->ID) daysLeft[decode<Compilation>(work->Content).book] = work->Days;
  const std::vector<Id>& finished = faction->extra.influence_book;
  const Learning learning = getLearning(faction, finished.size() + daysLeft.size());

  std::vector<BookProject> projects;
  for (const BookRow& book : faction.story().reference.influence_book) {
    const auto condition = decode<BookCondition>(book.Condition);
    const auto effect = decode<BookEffect>(book.Effect);
    const Requirements requirements = getRequirements(faction, condition, learning);
    const double* left = daysLeft.find(book.ID);
    BookProject::State state = areAllMet(requirements) ? BookProject::ready : BookProject::barred;
    if (left) state = BookProject::running;
    if (contains(finished, book.ID)) state = BookProject::finished;
    projects.push_back(
        {&book, state, requirements, condition.days, left ? *left : 0, effect.famous_add, effect.shengyu_add});
  }
  return projects;
}

bool beginBook(Influence faction, Id book) {
  for (const BookProject& project : getBookProjects(faction))
    if (project.book->ID == book && project.state == BookProject::ready) {
      addAction(faction.story(), actionStyle::book, project.days, encode(Compilation{faction->ID, book, project.days}));
      return true;
    }
  return false;
}
