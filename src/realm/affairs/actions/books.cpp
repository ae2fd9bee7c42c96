#include "realm/affairs/actions/books.hpp"

#include "base/lists.hpp"
#include "realm/affairs/actions/process.hpp"
#include "realm/world/common/reports.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/officer/affinity.hpp"
#include "realm/world/officer/whereabouts.hpp"
#include "store/kinds.hpp"
#include "store/officers.hpp"

void Compilation::fields(Fields& f) {
  using Self = Compilation;
  F(influence, "influence"), F(book), F(days);
}

void BookCondition::fields(Fields& f) {
  using Self = BookCondition;
  F(city), F(xueshu), F(buildings), F(technology), F(boshi), F(offical_power), F(days);
}

void BookEffect::fields(Fields& f) {
  using Self = BookEffect;
  F(shengyu_add), F(famous_add), F(birth_area);
}

namespace {

void winOverNatives(Hero ruler, const std::vector<Id>& areas) {
  for (Hero hero : getAllHero(ruler.story())) {
    const City birthplace = getCity2Place(hero);
    if (!birthplace || !contains(areas, birthplace->AreaID)) continue;
    const double step = ruler.story().random.whole(30, 49);
    setCloseFriendly2Hero(hero, ruler, step);
  }
}

}  // namespace

void refreshInfluenceBook(Action action) {
  StoryInfo& story = action.story();
  const auto work = decode<Compilation>(action->Content);
  const Influence faction = story.influences[work.influence];
  if (!faction || !work.book) return;
  faction.edit().extra.influence_book.push_back(work.book);
  const BookRow* book = story.reference.influence_book.find(work.book);
  if (!book) return;

  const auto condition = decode<BookCondition>(book->Condition);
  const auto effect = decode<BookEffect>(book->Effect);
  for (Id id : condition.city)
    if (const City city = cityOfFaction(story, id, faction->ID)) city.edit().ShengYu += effect.shengyu_add;
  if (const Hero ruler = faction.Leader()) winOverNatives(ruler, effect.birth_area);

  if (!isInfluence2Player(faction)) return;
  const std::string message = "已完成修书【" + book->Name + "】。";
  addMutingInfo(story, {.content = message, .info_type = noteTopic::stateAffairs});
  addAlert(story, message);
}
