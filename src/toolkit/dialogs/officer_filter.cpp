/*
 * Lets the player set the conditions by which officers are filtered, and hands the filter over
 * when confirmed. The criteria functions describe each condition as chips whose functions read and
 * write a field of the filter directly. showPage() builds the pieces of one page from them and
 * collects in marks_ a function for each piece that must reflect the filter. A tap or an entry
 * changes filter_ and then calls mark(), which updates those pieces and the line that names the
 * conditions set. The caller's filter stays as it was, since the window works on its own copy.
 */
#include "toolkit/dialogs/officer_filter.hpp"

#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "base/text.hpp"
#include "realm/world/officer/skills.hpp"
#include "realm/world/officer/tags.hpp"
#include "stage/put.hpp"
#include "stage/rich.hpp"
#include "stage/theme.hpp"
#include "stage/window.hpp"
#include "store/story.hpp"
#include "toolkit/dialogs/list_picker.hpp"
#include "toolkit/global/global.hpp"

using namespace stage;

namespace {

using Filter = HeroFilter;
template <class T> using Options = std::vector<std::pair<T, std::string>>;

// ---- what can be asked for

struct Chip {
  // Both functions refer to a field of the filter they were built from, so a chip must not outlive
  // that filter.
  std::string label;
  std::function<bool()> isOn;
  std::function<void()> toggle;
};

struct Criterion {
  std::string label;
  std::vector<Chip> chips;
};
using Criteria = std::vector<Criterion>;

// Several values may be wanted at once; a tap adds one or takes it out again. T is deduced from
// `wanted` alone, which is what lets callers write the options as a plain braced list.
template <class T>
Criterion anyOf(std::string label, std::vector<T>& wanted, const std::type_identity_t<Options<T>>& options) {
  Criterion criterion{std::move(label)};
  for (const auto& option : options) {
    // Copied, because the chips live on after the options are gone.
    const T value = option.first;
    const auto toggle = [&wanted, value] {
      if (!removeFirst(wanted, value)) wanted.push_back(value);
    };
    criterion.chips.push_back({option.second, [&wanted, value] { return contains(wanted, value); }, toggle});
  }
  return criterion;
}

// At most one value is wanted. A tap on another chip replaces it, and a tap on the one that is on
// goes back to T{}. For a bool that is false, so in the skills' 要求 a second tap on 兼备 lights 任一
// again and one of the two is always on.
template <class T> Criterion oneOf(std::string label, T& wanted, const std::type_identity_t<Options<T>>& options) {
  Criterion criterion{std::move(label)};
  for (const auto& option : options) {
    const T value = option.first;
    criterion.chips.push_back({option.second, [&wanted, value] { return wanted == value; },
                               [&wanted, value] { wanted = wanted == value ? T{} : value; }});
  }
  return criterion;
}

// Pairs each row's key with its text. The column can be named for tables that keep the text
// elsewhere, as in Like or Style.
template <class Row> Options<Id> codesOf(const ::List<Row>& table, std::string Row::*name = &Row::Name) {
  Options<Id> options;
  for (const Row& row : table) options.emplace_back(row.key(), row.*name);
  return options;
}

Criteria standingCriteria(Filter& filter, const StoryInfo& story) {
  using enum Filter::Standing;
  using enum Filter::Place;
  Options<std::string> tags;
  for (const std::string_view tag : ARRAY_HERO_TAG) tags.emplace_back(tag, tag);
  Options<Origin> origins;
  // Starts at 1 and stops before firstDegree, so neither 0 nor the degrees are on offer.
  for (int way = 1; way < static_cast<int>(Origin::firstDegree); ++way)
    origins.emplace_back(Origin{way}, getOriginName(Origin{way}));
  return {anyOf("身份", filter.identity,
                {{inOffice, "在职"},
                 {commoner, "在野"},
                 {consort, "妻妾"},
                 {heldByOthers, "被俘"},
                 {jailedAtHome, "下狱"},
                 {heldByPlayer, "俘虏"},
                 {pastKing, "废帝"}}),
          oneOf("官职", filter.offical,
                {{Filter::Office::civil, "文职"},
                 {Filter::Office::military, "武职"},
                 {Filter::Office::fief, "爵位"},
                 {Filter::Office::none, "无官"}}),
          anyOf("出身", filter.origin, origins),
          anyOf("标签", filter.tag, tags),
          anyOf("所在", filter.position,
                {{city, "城市"},
                 {port, "港口"},
                 {town, "城镇"},
                 {village, "村落"},
                 {pass, "关隘"},
                 {facility, "设施"},
                 {academy, "学府"},
                 {landmark, "名胜"}}),
          anyOf("行踪", filter.out, {{Filter::Stay::inCity, "在城"}, {Filter::Stay::away, "在外"}}),
          anyOf("本旬", filter.action, {{Filter::Task::free, "待命"}, {Filter::Task::used, "已行动"}}),
          oneOf("状态", filter.status, codesOf(story.reference.hero_status)),
          anyOf("性别", filter.sex, {{"男", "男"}, {"女", "女"}}),
          oneOf("婚姻", filter.marriage,
                {{Filter::Marriage::single, "未婚"},
                 {Filter::Marriage::married, "已婚"},
                 {Filter::Marriage::parent, "有子女"}}),
          anyOf("家族", filter.family, {{Filter::Family::with, "有家族"}, {Filter::Family::without, "无家族"}})};
}

// Walks through all heroes to find the cultures in use, and does so again at each mark(), by way
// of labelsAskedFor().
Criteria natureCriteria(Filter& filter, const StoryInfo& story) {
  const Reference& tables = story.reference;
  std::vector<Id> lived;  // some cultures are only ways of building
  for (Hero hero : story.heroes.all()) addOnce(lived, hero->CultureID);
  const auto cultures =
      filtered(codesOf(tables.culture), [&](const auto& option) { return contains(lived, option.first); });
  return {anyOf("性格", filter.personality, codesOf(tables.hero_personality)),
          anyOf("志向", filter.ambition, codesOf(tables.hero_ambition)),
          anyOf("天赋", filter.gift, codesOf(tables.hero_gift)),
          anyOf("理义", filter.quality, codesOf(tables.hero_quality)),
          oneOf("文化", filter.culture, cultures),
          oneOf("喜好", filter.like, codesOf(tables.hero_like, &LikeRow::Like))};
}

Criteria skillCriteria(Filter& filter, const StoryInfo& story) {
  // Shared by the three families, so a skill that stands in more than one list gets a single chip,
  // in the first family that has it.
  std::vector<Id> listed;
  const auto family = [&](std::string label, const auto& skills) {
    Options<Id> options;
    for (const Id skill : skills)
      if (addOnce(listed, skill)) options.emplace_back(skill, getSkillName(story, skill));
    return anyOf(std::move(label), filter.skill, options);
  };
  // The families are evaluated from left to right, as a braced list guarantees; their order
  // decides where a shared skill appears. All three write to the same filter.skill.
  return {family("战法", HERO_SKILL_BATTLE), family("计略", HERO_SKILL_INTELLIGENCE), family("内政", HERO_SKILL_MANAGE),
          oneOf("要求", filter.match_skill, {{false, "任一"}, {true, "兼备"}})};
}

struct Bounds {
  const char* label;
  Filter::Range Filter::*range;
};
// The order is that on the page, three to a line, and also gives the fields their names: 统帅 has
// min1 and max1, 年龄 min2 and max2. Moving a line renames the fields after it.
constexpr Bounds allBounds[] = {{"统帅", &Filter::control},      {"年龄", &Filter::age},
                                {"忠诚", &Filter::honor},        {"武艺", &Filter::power},
                                {"功绩", &Filter::credit},       {"好感", &Filter::opinion},
                                {"智谋", &Filter::intelligence}, {"带兵", &Filter::armycount},
                                {"相性差", &Filter::friendly},   {"学识", &Filter::knowledge}};
constexpr double unbounded = 1e15;  // an upper bound that was left empty

// Takes a copy because the criteria need a filter they could write to, even though their chips are
// only asked here and never toggled.
std::vector<std::string> labelsAskedFor(Filter filter, const StoryInfo& story) {
  std::vector<std::string> labels;
  for (const Bounds& bounds : allBounds)
    if (filter.*bounds.range != Filter::Range{}) labels.push_back(bounds.label);
  // Skills are checked by hand instead of through skillCriteria(): one chip of 要求 is always on, so
  // that label would be listed even with no condition set.
  if (!filter.skill.empty()) labels.push_back("技能");
  if (filter.armystyle) labels.push_back("兵种");
  if (filter.solo) labels.push_back("单挑");
  for (const Criteria& page : {standingCriteria(filter, story), natureCriteria(filter, story)})
    for (const Criterion& criterion : page)
      if (std::ranges::any_of(criterion.chips, [](const Chip& chip) { return chip.isOn(); }))
        labels.push_back(criterion.label);
  return labels;
}

// ---- the window

class HeroFilterWin : public Window {
 public:
  HeroFilterWin(const StoryInfo& story, Filter filter, std::function<void(const Filter&)> confirmed)
      : Window({.layout = "dialogs/herofilter"}),
        story_(story),
        filter_(std::move(filter)),
        confirmed_(std::move(confirmed)) {}

 private:
  // showPage() passes the last page to tabs() as the end of the range, so a new page must come
  // before it or take its place there.
  enum Page { talents = 1, standing, nature };
  static constexpr double labelWidth = 130, chipWidth = 156, chipHeight = 54, chipGap = 8, air = 7;

  void fill() override {}

  void opened() override {
    button("clear", [this] {
      // Assigned in place, so references into filter_ stay valid. The page is then built anew,
      // because the number fields have no entry in marks_ and would keep their old digits.
      filter_ = {};
      showPage(page_);
    });
    button("cancel", [this] { close(); });
    button("confirm", [this] { answer(confirmed_, filter_); });
    showPage(talents);
  }

  void showPage(int page) {
    page_ = page;
    tabs("tab", nature, page, [this](int chosen) { showPage(chosen); });
    auto& scroll = piece<EasingAction>("page");
    scroll.content().removeAll();
    // The marks refer to pieces that were just removed, so they must go before mark() runs again.
    marks_.clear();
    const Put on(scroll.content());
    const double width = scroll.w - 24;
    if (page == standing) putCriteria(on, width, standingCriteria(filter_, story_));
    if (page == nature) putCriteria(on, width, natureCriteria(filter_, story_));
    if (page == talents) {
      // The talents page is stacked from three parts, each starting where the one before it ends:
      // ranges, skills, then the two long lists.
      const double skillsTop = putBounds(on, width);
      putLongLists(on, width, putCriteria(on, width, skillCriteria(filter_, story_), skillsTop));
    }
    scroll.refreshScrollBar();
    scroll.scrollTo(0);
    mark();
  }

  void mark() {
    for (const auto& one : marks_) one();
    const std::vector<std::string> asked = labelsAskedFor(filter_, story_);
    text("state", asked.empty() ? "未设条件" : "已设：" + coloured(join(asked, "、"), theme::gold));
  }

  static void putLabel(const Put& on, Box row, const std::string& label) {
    on.skin(row, "row");
    on.text({row.x + 8, row.y + air, labelWidth - 16, chipHeight}, label, {.font = "label", .size = 30});
  }

  // Gives where they end.
  double putCriteria(const Put& on, double width, const Criteria& criteria, double top = 0) {
    // A width of 1500 leaves 1370 beside the label, enough for 8 chips of 156.
    const int perLine = int((width - labelWidth) / chipWidth);
    for (const Criterion& criterion : criteria) {
      const int count = int(criterion.chips.size());
      // Ten chips at 8 to a line make two lines: 2 * 62 - 8 + 14 = 130. A criterion without chips
      // still keeps one line, 68, for its label.
      const double height = std::max(1, (count + perLine - 1) / perLine) * (chipHeight + chipGap) - chipGap + 2 * air;
      putLabel(on, {0, top, width, height}, criterion.label);
      for (int i = 0; i < count; ++i) {
        const Chip& chip = criterion.chips[i];
        const Box box{labelWidth + i % perLine * chipWidth, top + air + i / perLine * (chipHeight + chipGap),
                      chipWidth - chipGap, chipHeight};
        // The button keeps its own copy of toggle, since the criteria last no longer than this
        // call.
        Button& made = on.button(box, "choice", chip.label, [this, toggle = chip.toggle] {
          toggle();
          mark();
        });
        marks_.push_back([&made, isOn = chip.isOn] { made.choose(isOn()); });
      }
      top += height;
    }
    return top;
  }

  void putLongLists(const Put& on, double width, double top) {
    constexpr double height = chipHeight + 2 * air;
    putLongList(on, {0, top, width, height}, "兵种", filter_.armystyle,
                codesOf(story_.reference.army_style, &ArmyStyleRow::Style));
    putLongList(on, {0, top + height, width, height}, "单挑", filter_.solo, codesOf(story_.reference.hero_solo));
  }

  // Too many to stand open: a picker shows them.
  void putLongList(const Put& on, Box row, const std::string& label, Id& wanted, const Options<Id>& options) {
    putLabel(on, row, label);
    // The first entry carries an empty ID, so picking it lifts the condition. The others get the
    // orders 1, 2, 3 and so on, which keeps the table's own sequence; without them the picker
    // would sort by name.
    ListEntries entries{{"不限", 0}};
    for (const auto& [id, name] : options) entries.push_back({name, double(entries.size()), id});
    // The picker is a window of its own, and its answer writes into this one, which therefore has
    // to be still open.
    const auto picked = whileOpen([this, &wanted](const ListEntry& entry) {
      wanted = entry.id;
      mark();
    });
    Button& made = on.button({labelWidth, row.y + air, 2 * chipWidth - chipGap, chipHeight}, "choice", "",
                             [=] { pickOne("选择" + label, entries, picked); });
    marks_.push_back([&made, &wanted, entries] {
      const auto found = std::ranges::find(entries, wanted, &ListEntry::id);
      // An ID that is not in the table shows as its own text.
      made.caption->set(found == entries.end() ? wanted.text() : found->name);
      made.choose(bool(wanted));
    });
  }

  // Gives where they end.
  double putBounds(const Put& on, double width) {
    constexpr int columns = 3, count = std::size(allBounds);
    constexpr double gap = 48, height = chipHeight + 2 * air;
    // Three cells and the two gaps between them fill the width: for 1488 a cell gets 1536 / 3 - 48
    // = 464, and 3 * 464 + 2 * 48 is 1488 again.
    const double cell = (width + gap) / columns - gap;
    for (int i = 0; i < count; ++i) {
      const Box row{i % columns * (cell + gap), i / columns * height, cell, height};
      putLabel(on, row, allBounds[i].label);
      putRange(on, {row.x + labelWidth, row.y + air, cell - labelWidth, chipHeight}, filter_.*allBounds[i].range,
               i + 1);
    }
    // Lines rounded up: ten ranges take (10 + 2) / 3 = 4 lines of 68, so the next part starts at
    // 272.
    return (count + columns - 1) / columns * height;
  }

  void putRange(const Put& on, Box box, Filter::Range& range, int number) {
    constexpr double between = 56;
    const double width = (box.w - between) / 2;
    Field& least = putNumber(on, {box.x, box.y, width, box.h}, range.min);
    on.text({box.x + width, box.y, between, box.h}, "至", {.font = "label", .align = 'c'});
    Field& most = putNumber(on, {box.x + width + between, box.y, width, box.h}, range.max);
    least.rename("min" + std::to_string(number));
    most.rename("max" + std::to_string(number));
    // Both fields are read at a change in either, because the meaning of an empty upper one
    // depends on the lower: 50 and empty give 50 to 1e15, empty and 30 give 0 to 30, and both
    // empty give 0 to 0.
    const auto read = [this, &range, &least, &most](Event&) {
      const double openEnd = least.text().empty() ? 0 : unbounded;
      range.min = least.text().empty() ? 0 : parseNumber(least.text());
      range.max = most.text().empty() ? openEnd : parseNumber(most.text());
      mark();
    };
    // Attached after putNumber() has set the first values, so filling the fields does not write
    // back to the filter.
    least.on(On::change, read);
    most.on(On::change, read);
  }

  // The reverse of what putRange() reads: 0 and the open end are shown as an empty field. Nine
  // digits stay far below 1e15, so no number typed in can be taken for the open end.
  static Field& putNumber(const Put& on, Box box, double value) {
    Field& field = on.field(box, "不限");
    field.allowed = "0123456789";
    field.longest = 9;
    if (value != 0 && value != unbounded) field.set(numberText(value));
    return field;
  }

  // Held by reference, so the story must outlive the window.
  const StoryInfo& story_;
  // Chips, number fields and marks_ refer to its members while a page stands.
  Filter filter_;
  std::function<void(const Filter&)> confirmed_;
  std::vector<std::function<void()>> marks_;  // each shows the filter on one piece of the page
  int page_ = talents;
};

}  // namespace

// match_skill says how the wanted skills combine and is no condition by itself. Comparing with an
// empty filter of the same match_skill leaves it out, so a filter with nothing but 兼备 set gives
// false.
bool hasConditions(const HeroFilter& filter) { return filter != HeroFilter{.match_skill = filter.match_skill}; }

void openHeroFilter(const StoryInfo& story, HeroFilter filter, std::function<void(const HeroFilter&)> confirmed) {
  open<HeroFilterWin>(global().winContainer, story, std::move(filter), std::move(confirmed));
}
