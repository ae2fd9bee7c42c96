// A city's technologies: the branches at the left, a card each in the middle, the chosen one close up at the right.
#include <fmt/format.h>

#include "base/number_text.hpp"
#include "base/text.hpp"
#include "realm/affairs/technology/city_technology.hpp"
#include "realm/affairs/technology/requirements.hpp"
#include "realm/throne/city/research.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/city/value_names.hpp"
#include "realm/world/faction/resources.hpp"
#include "realm/world/goods/speciality.hpp"
#include "screens/commands/city_commands.hpp"
#include "screens/lists/goods.hpp"
#include "stage/rich.hpp"
#include "stage/theme.hpp"
#include "stage/window.hpp"
#include "store/story.hpp"
#include "toolkit/dialogs/description.hpp"
#include "toolkit/dialogs/officer_picker.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/tables/facts.hpp"
#include "toolkit/tables/officer_columns.hpp"
#include "toolkit/tables/table_view.hpp"

using namespace stage;

namespace {

constexpr int helpOnTechnology = 10;

enum class Standing { open, lacksGoods, lacksEarlier, learnt };

struct Entry {
  const TechnologyRow* row;
  CityValue branch;  // what it raises most
  Standing standing;
  std::string remark;  // what it brings most, or what is in its way
};

// `bonus`: what its scholar adds to the gains.
Entry entryOf(City city, const TechnologyRow& row, const Stock& goods, double bonus) {
  const std::vector<CultureGain> gains = getCultureGains(row, bonus);
  Entry entry{&row, gains.empty() ? &CityRow::KaiHua : gains.front().value, Standing::open};
  if (!gains.empty()) entry.remark = fmt::format("{} {:+}", getValueName(entry.branch), gains.front().gain);
  if (isHaveTechnology(city, row.ID)) {
    entry.standing = Standing::learnt;
  } else if (const std::vector<Id> missing = getMissingTechnologies(city, row.ID); !missing.empty()) {
    entry.standing = Standing::lacksEarlier;
    entry.remark = "先习" + city.story().reference.city_technology[missing.front()].Name;
  } else if (!checkResource2TechnologyCondition(city, row.ID, goods).empty()) {
    entry.standing = Standing::lacksGoods;
    const auto needs = filtered(getTechnologyRule(city.story(), row.ID).require,
                                [&](const TechnologyRule::Need& need) { return goods.count(need.good) < need.min; });
    entry.remark = needs.empty() ? "航海或等级不足" : "缺" + needs.front().good.text();
  }
  return entry;
}

TableCell standingCell(const Entry& entry) {
  switch (entry.standing) {
    case Standing::open: return {.text = entry.remark, .colour = theme::friendly, .sign = "good"};
    case Standing::lacksGoods: return {.text = entry.remark, .colour = theme::warning, .sign = "warning"};
    case Standing::lacksEarlier: return {.text = entry.remark, .colour = theme::muted, .sign = "lock"};
    case Standing::learnt: break;
  }
  return {.text = "已习得", .colour = theme::gold, .sign = "yes"};
}

// Its first character on silk, like the label of a scroll; once learnt, on a seal.
void putEmblem(const Put& on, const Box& box, const Entry& entry) {
  const bool isLearnt = entry.standing == Standing::learnt;
  on.skin(box, isLearnt ? "seal" : "silk").alpha = entry.standing == Standing::lacksEarlier ? .35 : 1;
  on.text(box, std::string(firstCharacters(entry.row->Name, 1)),
          {.font = isLearnt ? "brush.seal" : "brush.ink", .size = box.h * .7});
}

void putCard(const Put& on, const Box& box, const Entry& entry) {
  constexpr double air = 14;
  const double side = box.h - 2 * air;
  const double left = side + 2 * air + 4;
  putEmblem(on, {air + 4, air, side, side}, entry);
  on.text({left, air - 4, box.w - left - air, side / 2 + 8}, entry.row->Name,
          {.font = "name", .colour = entry.standing == Standing::lacksEarlier ? theme::muted : 0, .size = 34});
  putCell(on, {left, box.h / 2 + 2, box.w - left - air, side / 2}, standingCell(entry), {.font = "note"});
}

// ---- close up

TableCell goodCell(const StoryInfo& story, Id good, std::string words, unsigned colour = 0) {
  return {.text = std::move(words), .colour = colour, .picture = getSpeciality(story, good)->IconPath};
}

FactGroup needsOf(City city, const TechnologyRule& rule, const Stock& goods) {
  const auto against = [](double has, double needs) {
    return std::pair(doNumber(has) + " / " + doNumber(needs) + (has < needs ? " 不足" : ""),
                     has < needs ? theme::foe : 0);
  };
  FactGroup group{.heading = "所需", .columns = 1};
  for (const TechnologyRule::Need& need : rule.require) {
    auto [words, colour] = against(goods.count(need.good), need.min);
    if (const double taken = rule.consume.count(need.good); taken != need.min) words += "，耗" + doNumber(taken);
    group.facts.emplace_back(need.good.text(), goodCell(city.story(), need.good, words, colour),
                             [city, good = need.good] { openSpecialityDetails(city, good); });
  }
  if (rule.city.HangHai == 0) return group;
  const auto [words, colour] = against(city->HangHai, rule.city.HangHai);
  const auto& levels = city.story().reference.city_level;
  group.facts.emplace_back("航海", TableCell{.text = words, .colour = colour});
  group.facts.emplace_back("城市等级", getLevelName(city) + " / " + levels[Id("L" + numberText(rule.city.level))].Name);
  return group;
}

FactGroup grantsOf(const StoryInfo& story, const TechnologyRule& rule) {
  FactGroup group{.heading = "所得", .columns = 1};
  for (const Id style : rule.army) {
    const ArmyStyleRow& troops = story.reference.army_style[style];
    group.facts.emplace_back("可募兵种", TableCell{.text = troops.Style, .picture = troops.IconPath});
  }
  for (const Id boat : rule.boat) group.facts.emplace_back("可造战船", story.reference.army_boat[boat].Name);
  for (const Id good : rule.produces) group.facts.emplace_back("开始出产", goodCell(story, good, good.text()));
  for (const auto& [good, count] : rule.stock)
    group.facts.emplace_back(good.text(), goodCell(story, good, doNumber(count)));
  return group;
}

FactGroup gainsOf(const TechnologyRow& row, double bonus) {
  FactGroup group{.heading = "文明", .columns = 2};
  for (const CultureGain& one : getCultureGains(row, bonus))
    group.facts.emplace_back(getValueName(one.value),
                             TableCell{.text = fmt::format("{:+}", one.gain), .colour = theme::friendly});
  return group;
}

class CityTechnologyWin : public Window {
 public:
  CityTechnologyWin(City city, PlayedGame game)
      : Window({.layout = "commands/citytechnology"}), order_{city}, game_(game) {
    survey();
  }

 private:
  static constexpr int columns = 2;

  void survey() {
    const std::vector<Hero> scholars = order_.scholars();
    if (!::contains(scholars, order_.officer)) order_.officer = scholars.empty() ? Hero() : scholars.front();
    goods_ = getInfluenceResource(order_.city.influence());
    entries_.clear();
    for (const TechnologyRow* row : getTechnologies(order_.city))
      entries_.push_back(entryOf(order_.city, *row, goods_, order_.bonus()));
    showBranch(branch_);
  }

  // No branch: all that the city is ready for.
  std::vector<const Entry*> entriesOf(CityValue branch) const {
    std::vector<const Entry*> some;
    for (const Entry& entry : entries_)
      if (branch ? entry.branch == branch : entry.standing <= Standing::lacksGoods) some.push_back(&entry);
    std::ranges::stable_sort(some, {}, &Entry::standing);
    return some;
  }

  void showBranch(CityValue branch) {
    isNewList_ = branch != branch_ || shown_.empty();
    branch_ = branch;
    shown_ = entriesOf(branch);
    chosen_ = 0;
  }

  void fill() override {
    const auto learnt = std::ranges::count(entries_, Standing::learnt, &Entry::standing);
    text("where", fmt::format("{} · 已习得 {} / {}", order_.city.Name(), learnt, entries_.size()));
    order_.technology = shown_.empty() ? Id() : shown_[chosen_]->row->ID;
    putBranches();
    putCards();
    putCloseUp();
    putScholar();
    button("help", [] { openHelp(helpOnTechnology); });
    const bool isLearnt = !shown_.empty() && shown_[chosen_]->standing == Standing::learnt;
    const std::string refusal = shown_.empty() || isLearnt ? "" : whyRefused(order_);
    offer(
        "confirm", [this] { learn(); }, refusal)
        .visible = !shown_.empty() && !isLearnt;
    if (!learned_.empty()) text("obstacle", coloured(std::exchange(learned_, ""), theme::friendly));
  }

  bool takes(const std::string& key) override {
    const int step = key == "Left" ? -1 : key == "Right" ? 1 : key == "Up" ? -columns : key == "Down" ? columns : 0;
    if (step == 0 || shown_.empty() || stage()->focused()) return false;
    chosen_ = std::clamp(chosen_ + step, 0, int(shown_.size()) - 1);
    piece<List>("cards").reveal(chosen_ / columns);
    refill();
    return true;
  }

  void putBranches() {
    auto& holder = piece<Holder>("branches");
    holder.removeAll();
    const double height = holder.h / (cultureValues.size() + 1);
    for (std::size_t i = 0; i <= cultureValues.size(); ++i) {
      const CityValue branch = i > 0 ? cultureValues[i - 1] : nullptr;
      const std::vector<const Entry*> its = entriesOf(branch);
      const auto open = std::ranges::count(its, Standing::open, &Entry::standing);
      const Box box{0, double(i) * height, holder.w, height};
      Put(holder).skin(box, branch == branch_ ? "row.on" : "row");
      Button& row = Put(holder).button(box, "figure", "", [this, branch] {
        showBranch(branch);
        refill();
      });
      row.rename("branch" + std::to_string(i));
      const Put inside(row);
      inside.text({20, 0, 150, height}, branch ? getValueName(branch) : "眼下可学",
                  {.colour = its.empty() ? theme::off : 0});
      if (branch)
        inside.text({0, 0, box.w - 76, height}, figureText((*order_.city).*branch), {.font = "note", .align = 'r'});
      if (open > 0) inside.text({0, 0, box.w - 16, height}, fmt::format("{}项", open), {"note", 'r', theme::friendly});
    }
  }

  void putCards() {
    constexpr double gap = 12, barRoom = 24;
    auto& list = piece<List>("cards");
    const Box card{0, 0, (list.w - barRoom + gap) / columns - gap, list.rowHeight - gap};
    const auto make = [this, card](Node& line, int number) {
      for (int i = number * columns; i < std::min((number + 1) * columns, int(shown_.size())); ++i) {
        const Put on(line.add(std::make_shared<Node>(), i % columns * (card.w + gap), 0));
        on.skin(card, i == chosen_ ? "item.on" : "item");
        Button& face = on.button(card, "figure", "", [this, i] {
          chosen_ = i;
          refill();
        });
        putCard(Put(face), card, *shown_[i]);
      }
    };
    const int lines = (int(shown_.size()) + columns - 1) / columns;
    std::exchange(isNewList_, false) ? list.fill(lines, make) : list.refill(lines, make);
    show("nothing", shown_.empty());
  }

  void putCloseUp() {
    auto& emblem = piece<Holder>("emblem");
    emblem.removeAll();
    if (shown_.empty()) {
      text("name", "");
      return putFacts(piece<EasingAction>("facts"), {});
    }
    const Entry& entry = *shown_[chosen_];
    const TechnologyRule rule = getTechnologyRule(order_.city.story(), entry.row->ID);
    const bool isLearnt = entry.standing == Standing::learnt;
    putEmblem(Put(emblem), {0, 0, emblem.w, emblem.h}, entry);
    text("name", entry.row->Name);
    putFacts(piece<EasingAction>("facts"), {{.prose = entry.row->Intro},
                                            gainsOf(*entry.row, isLearnt ? 0 : order_.bonus()),
                                            isLearnt ? FactGroup() : needsOf(order_.city, rule, goods_),
                                            grantsOf(order_.city.story(), rule)});
  }

  void putScholar() {
    auto& holder = piece<Holder>("scholar");
    holder.removeAll();
    TableCell cell{.text = "本城没有闲着的官员", .colour = theme::warning, .sign = "warning"};
    if (order_.officer) {
      cell = heroCell(order_.officer);
      cell.text += fmt::format("　学识 {}，所得文明 +{}%", order_.officer.Knowledge(), numberText(order_.bonus()));
    }
    putCell(Put(holder), {0, 0, holder.w, holder.h}, cell, {.size = 28});
    holder.mouseEnabled = false;
    button(
        "select_hero", [this] { chooseScholar(); }, bool(order_.officer));
  }

  void chooseScholar() {
    pickOfficers(
        {.heroes = order_.scholars(), .chosen = {order_.officer}, .order = OfficerChoice::asGiven, .title = "选择主事"},
        whileOpen([this](const std::vector<Hero>& chosen) {
          if (!chosen.empty()) order_.officer = chosen.front();
          const int shown = chosen_;
          survey();
          chosen_ = shown;
          refill();
        }));
  }

  void learn() {
    const Outcome outcome = game_.carryOut(order_);
    if (!outcome.done) return alert(outcome.text);
    learned_ = outcome.text;
    survey();
    refill();
  }

  CityTechnology order_;
  const PlayedGame game_;
  Stock goods_;  // the faction's, summed once
  std::vector<Entry> entries_;
  CityValue branch_ = nullptr;
  std::vector<const Entry*> shown_;
  int chosen_ = 0;
  std::string learned_;  // what has just been learnt, in words: told once, beside the button
  bool isNewList_ = true;
};

}  // namespace

void openCityTechnology(City city, PlayedGame game) { open<CityTechnologyWin>(global().winContainer, city, game); }
