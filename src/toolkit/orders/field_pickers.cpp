#include "toolkit/orders/field_pickers.hpp"

#include <cmath>
#include <unordered_map>

#include "base/lists.hpp"
#include "stage/theme.hpp"
#include "store/story.hpp"
#include "toolkit/dialogs/keypad.hpp"
#include "toolkit/dialogs/list_picker.hpp"
#include "toolkit/dialogs/officer_picker.hpp"
#include "toolkit/dialogs/text_entry.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/tables/table_window.hpp"

namespace {

using Entry = OrderDraft::Entry;

void choose(const OrderField& asked, const ChangeField& change, const std::vector<Id>& ids) {
  if (std::ssize(ids) > asked.most) alert("最多可选" + std::to_string(asked.most) + "项，已取先选者。");
  change([&](FieldValue& value) { value.ids = ids; });
}

// The table has columns for his attributes.
std::string withoutAttributes(std::string note, Hero hero) {
  const std::string known = " · " + attributesText(hero);
  if (note.ends_with(known)) note.resize(note.size() - known.size());
  return note;
}

void pickHeroes(const StoryInfo& story, const OrderField& asked, const Entry& entry, const ChangeField& change) {
  OfficerChoice choice{.several = asked.most > 1, .order = OfficerChoice::asGiven, .title = "选择" + asked.label};
  const auto offers = std::make_shared<std::unordered_map<Id, Choice>>();
  for (const Choice& offered : entry.offer) {
    choice.heroes.push_back(story.heroes[offered.id]);
    offers->emplace(offered.id, offered);
  }
  choice.dead = [offers](Hero hero) { return offers->at(hero->ID).dead; };
  if (!entry.offer.front().note.empty())
    choice.note = [offers](Hero hero) { return withoutAttributes(offers->at(hero->ID).note, hero); };
  for (const Id id : entry.value.ids) choice.chosen.push_back(story.heroes[id]);
  pickOfficers(choice, [asked, change](const std::vector<Hero>& heroes) {
    std::vector<Id> ids;
    for (Hero hero : heroes) ids.push_back(hero->ID);
    choose(asked, change, ids);
  });
}

ListEntries entriesOf(const Choices& offer) {
  ListEntries entries;
  for (const Choice& choice : offer)
    entries.push_back({.name = choice.text,
                       .order = double(entries.size()),
                       .id = choice.id,
                       .note = choice.note,
                       .emblem = choice.emblem,
                       .dead = choice.dead});
  return entries;
}

void pickTargets(const OrderField& asked, const Entry& entry, const ChangeField& change) {
  const std::string title = "选择" + asked.label;
  const ListEntries entries = entriesOf(entry.offer);
  if (asked.isFixed) return pickOne(asked.label, entries);
  if (asked.least == 1 && asked.most == 1)
    return pickOne(title, entries, [asked, change](const ListEntry& picked) { choose(asked, change, {picked.id}); });
  const auto isChosen = [&](const ListEntry& one) { return contains(entry.value.ids, one.id); };
  pickFromList({title, entries, filtered(entries, isChosen), asked.most > 1},
               [asked, change](const ListEntries& picked) {
                 std::vector<Id> ids;
                 for (const ListEntry& one : picked) ids.push_back(one.id);
                 choose(asked, change, ids);
               });
}

void pickGoods(const std::shared_ptr<const OrderDraft>& draft, std::size_t field, const ChangeField& change) {
  const OrderField& asked = draft->form().fields[field];
  const auto taken = [draft, field]() -> const Stock& { return (*draft)[field].value.goods; };
  const auto nameOf = [](const Choice& good) {
    TableCell cell = good.emblem;
    cell.text = good.text;
    return cell;
  };
  const auto countOf = [taken](const Choice& good) {
    const double count = taken().count(good.id);
    return TableCell{count > 0 ? figureText(count) : "—", count, count > 0 ? stage::theme::own : stage::theme::off};
  };
  const auto askForCount = [taken, change, most = asked.most](const Choice& good) {
    const double count = taken().count(good.id);
    if (count == 0 && std::ssize(taken()) >= most) return alert("最多可选" + std::to_string(most) + "种。");
    askForAmount({.max = std::floor(good.stock), .reset = count, .title = good.text},
                 [change, id = good.id, count](double wanted) {
                   change([&](FieldValue& value) { value.goods.add(id, wanted - count); });
                 });
  };
  const auto window = std::make_shared<std::weak_ptr<stage::Node>>();
  const auto finish = [window](const Choices&) { window->lock()->remove(); };
  const TableOf<Choice> table{
      .rows = [draft, field] { return (*draft)[field].offer; },
      .columns = {nameColumn<Choice>("物资", 300, nameOf), wordColumn<Choice>("", 300, &Choice::note),
                  figureColumn<Choice>("存量", 200, &Choice::stock),
                  figureColumn<Choice>("数量", 200, countOf).summed()},
      .counted = "种",
      .choosing = Choosing::atOnce,
      .open = askForCount,
      .openLabel = "填写数量",
      .actions = {{.label = "完成", .run = finish, .key = "Escape", .needsRow = false, .isMain = true}},
      .dead = &Choice::dead};
  *window = openTable({.title = "选择" + asked.label, .tabs = {table}, .narrow = true});
}

}  // namespace

void openPicker(const std::shared_ptr<const OrderDraft>& draft, std::size_t field, const ChangeField& change) {
  const OrderField& asked = draft->form().fields[field];
  const Entry& entry = (*draft)[field];
  const City city = draft->form().place;
  if (entry.offer.empty() && asked.offer)
    return alert(asked.least > 0 ? draft->refusal().text : draft->whyNothingOffered(field));
  switch (asked.kind) {
    case OrderField::officers: return pickHeroes(draft->form().story(), asked, entry, change);
    case OrderField::list: return pickTargets(asked, entry, change);
    case OrderField::goods: return pickGoods(draft, field, change);
    case OrderField::option:
      return pickOne("选择" + asked.label, entriesOf(entry.offer), [change](const ListEntry& picked) {
        change([&](FieldValue& value) { value.option = int(*picked.order); });
      });
    case OrderField::amount:
      return askForAmount(
          {.max = std::floor(std::max(0., entry.limits.most)), .reset = entry.amount(), .title = asked.label},
          [change](double amount) { change([&](FieldValue& value) { value.amount = amount; }); });
    case OrderField::toggle: return change([](FieldValue& value) { value.on = !value.on; });
    case OrderField::text:
      return askForText({.title = "请输入" + asked.label, .text = entry.value.text, .longest = std::size_t(asked.most)},
                        [change](const std::string& text) { change([&](FieldValue& value) { value.text = text; }); });
    case OrderField::map:
      return initMoveContainer({.start = city.point(),
                                .kinds = asked.targets,
                                .chosen =
                                    [change](const std::optional<PathChoice>& goal) {
                                      if (goal) change([&](FieldValue& value) { value.goal = goal; });
                                    },
                                .check = asked.decoratesEnd});
  }
}
