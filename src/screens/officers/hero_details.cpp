/*
 * Shows one officer of a list in a window with seven tabs, and lets the player walk through the
 * list and hand out or take back treasures. The state is the index, the tab and the chosen
 * treasure, and fill draws everything from it: the sitter, the foot, then the page. A change of
 * tab or officer runs through showTab, which drops the choice and refills, while putting on and
 * taking off refill and keep it. Pages with a table leave it in table_, to which takes passes
 * keys.
 */
#include "screens/officers/hero_details.hpp"

#include <fmt/format.h>

#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "base/text.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/item/equipment.hpp"
#include "realm/world/item/item.hpp"
#include "realm/world/officer/age.hpp"
#include "realm/world/officer/character.hpp"
#include "realm/world/officer/comments.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/salary.hpp"
#include "screens/editors/editors.hpp"
#include "screens/lists/treasures.hpp"
#include "screens/map/map.hpp"
#include "screens/officers/hero_overview.hpp"
#include "screens/officers/hero_pages.hpp"
#include "screens/officers/hero_tags.hpp"
#include "stage/rich.hpp"
#include "stage/theme.hpp"
#include "stage/window.hpp"
#include "store/story.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/officers/presence.hpp"
#include "toolkit/tables/cells.hpp"
#include "toolkit/tables/item_columns.hpp"
#include "toolkit/tables/table_view.hpp"

using namespace stage;

namespace {

std::string otherNames(Hero hero) {
  std::vector<std::string> names;
  if (!hero->Name2.empty()) names.push_back("字" + hero->Name2);
  if (!hero->Name3.empty()) names.push_back("号" + hero->Name3);
  return join(names, " · ");
}

// An empty text becomes a dash in the off colour, so a page can pass an empty cell for what does
// not apply. Colour 0 leaves the text without colour marks.
std::string richText(const TableCell& cell) {
  if (cell.text.empty()) return coloured("—", theme::off);
  return cell.colour ? coloured(cell.text, cell.colour) : cell.text;
}

std::string verdictOn(Hero hero) {
  return isChild(hero) ? "文才" + getChildIntelligence(hero) + "，武略" + getChildPower(hero) : getCommentInProse(hero);
}

// Decides whether the treasure page offers the store and its two buttons, or just the tales of
// what he has.
bool takesPlayersGifts(Hero hero) { return playedGame(hero.influence()) && isAdult(hero) && !isPrisoner(hero); }

class HeroDetailsWin : public Window {
 public:
  HeroDetailsWin(std::vector<Hero> heroes, std::size_t index)
      : Window({.layout = "officers/herodetails"}), heroes_(std::move(heroes)), index_(index) {}

 private:
  // Starts at 1 and ends with estates, which is also given to tabs as the number of tabs; a new
  // one at the end has to take its place there.
  enum Tab { overview = 1, arts, treasures, family, relations, life, estates };
  // Needs a list that is not empty and an index inside it; openHeroDetails and turn see to both.
  Hero hero() const { return heroes_[index_]; }

  void fill() override {
    tabs("tab", estates, tab_, [this](int tab) { showTab(tab); });
    fillSitter();
    fillFoot();
    // The former page's table must be forgotten before the new page is built. The overview and the
    // tales set none, and takes would otherwise pass keys to the old one.
    table_ = nullptr;
    // Arts, family, relations and estates share one frame. It is chosen before the page is filled,
    // as the pieces below it are looked up after that.
    piece<Clip>("page").gotoAndStop(tab_ == overview    ? "overview"
                                    : tab_ == treasures ? "treasures"
                                    : tab_ == life      ? "life"
                                                        : "table");
    switch (tab_) {
      case overview: return fillOverview();
      case arts: return showTable("page.table", artsTable(hero()));
      case treasures: return fillTreasures();
      case family: return showTable("page.table", kinTable(hero()));
      case relations: return showTable("page.table", acquaintanceTable(hero()));
      case life: return fillLife();
      case estates: return showTable("page.table", estateTable(hero()));
    }
  }

  // Left and right turn to another officer unless something on the stage has the focus. Other keys
  // go to the table of the page; without a table the answer is false.
  bool takes(const std::string& key) override {
    if ((key == "Left" || key == "Right") && !stage()->focused()) {
      turn(key == "Right" ? 1 : heroes_.size() - 1);
      return true;
    }
    // On the treasure page Return is not handled here and goes on to the table's own takes.
    if (key == "Return" && table_ && table_->hasCurrent() && tab_ != treasures && !stage()->focused()) {
      table_->openCurrent();
      return true;
    }
    return table_ && table_->takes(key);
  }

  void showTab(int tab) {
    tab_ = static_cast<Tab>(tab);
    // The choice belongs to the officer or page just left; kept on, it would be acted upon in the
    // wrong place.
    chosen_ = {};
    refill();
  }

  void turn(std::size_t by) {
    // A step back is a step of size - 1, which keeps the unsigned index from going below zero.
    // With 5 officers, 0 by 4 gives 4, and 3 by 4 gives 7 % 5 = 2.
    index_ = (index_ + by) % heroes_.size();
    showTab(tab_);
  }

  void showTable(const std::string& path, TableSource source, TableLook look = {}) {
    // Kept as a plain pointer for takes, until the next fill resets it.
    table_ = &tableIn(piece<Holder>(path), look);
    table_->show(std::move(source));
  }

  // ---- who he is
  void fillSitter() {
    const Hero shown = hero();
    const TableCell faction = factionCell(shown.influence());
    const std::string age = fmt::format("{}岁", getHeroAge(shown));
    // Used below just for an adult in a faction; for others an empty text takes its place and
    // turns into a dash.
    const std::string pay = doNumber(getTotalIncome(shown), "两/月");
    putPortrait(piece<Holder>("icon"), shown);
    show("seal", faction.flag.has_value());
    show("names", !otherNames(shown).empty());
    texts({{"heroname", shown.FullName()},
           {"seal.flag", faction.flag ? faction.flag->letter : ""},
           {"names.text", otherNames(shown)},
           {"position", richText({getOfficalFullName(shown)})},
           {"influence", shown.influence() ? faction.text : "在野"},
           {"place", getWhereaboutsText(shown)},
           {"age", isLive(shown) ? shown->Sex + " · " + age : "已故 · 享年" + age},
           {"income", richText({isAdult(shown) && shown.influence() ? pay : ""})}});
  }

  void fillFoot() {
    const bool hasOthers = heroes_.size() > 1;
    text("count", fmt::format("{} / {}", index_ + 1, heroes_.size()));
    button(
        "last", [this] { turn(heroes_.size() - 1); }, hasOthers);
    button(
        "next", [this] { turn(1); }, hasOthers);
    button(
        "show_place", [this] { showOnMap(hero()); }, isToBeFound(hero()));
    button("edit", [this] { openHeroExchange(hero(), whileOpen([this] { refill(); })); });
    button(
        "tags", [this] { openHeroTags(hero(), whileOpen([this] { refill(); })); }, bool(playedGame(hero().story())));
    text("tags", getTagsCaption(hero()));
    const bool equips = takesPlayersGifts(hero());
    text("comment", tab_ == treasures && equips ? "" : verdictOn(hero()));
    button("takeoff", [this] { takeOff(); }).visible = equips && tab_ == treasures;
    // On other pages this button is a way to the treasure page, seen while the store holds
    // something unworn. On the treasure page it puts the choice on.
    button("puton", [this] { tab_ == treasures ? putOn() : showTab(treasures); }).visible =
        equips && (tab_ == treasures || !unwornTreasures().empty());
    // Comes last, since it enables or disables the two buttons set up just above.
    markChoice();
  }

  // ---- pages
  void fillOverview() {
    const Hero shown = hero();
    putAttributes(piece<Holder>("page.attributes"), shown);
    putAptitudes(piece<Holder>("page.aptitude"), shown);
    putArts(piece<Holder>("page.skills"), shown, [this] { showTab(arts); });
    // Loyalty, closeness and opinion need a lord to refer to. The dead, the free and a ruler
    // himself have none, so they get dashes there.
    const bool serves = isLive(shown) && shown.influence();
    const bool hasLord = serves && !isLeader2Influence(shown);
    // The condition is tested before the cell is read, so a column is not asked about an officer
    // to whom it does not apply.
    const auto told = [shown](const Column<Hero>& column, bool applies = true) {
      return richText(applies ? column.cell(shown) : TableCell{});
    };
    using namespace heroColumn;
    texts({{"page.quality", told(quality())},
           {"page.personality", told(personality())},
           {"page.ambition", told(ambition())},
           {"page.gift", richText({getGift(shown)})},
           {"page.like", richText({getLike(shown)})},
           {"page.health", told(health(), isLive(shown))},
           {"page.honor", told(loyalty(), hasLord)},
           {"page.friendly", told(closeness(), hasLord)},
           {"page.credit", told(merit())},
           {"page.opinion", told(opinion(), hasLord)},
           {"page.army", told(commandSize(), isAdult(shown))},
           {"page.status", told(used(), serves && isAdult(shown))},
           {"page.story", shown->Introduction}});
  }

  void fillLife() {
    showTable("page.events", lifeTable(hero()));
    putFacts(piece<EasingAction>("page.facts"), lifeFacts(hero()));
  }

  // ---- treasures
  std::vector<Item> unwornTreasures() const {
    return filtered(getInfluenceItem(hero().influence()), [](Item item) { return !item.holder(); });
  }

  void fillTreasures() {
    fillWorn();
    const bool equips = takesPlayersGifts(hero());
    piece<Clip>("page.lower").gotoAndStop(equips ? "store" : "tales");
    // Returns without a table, so table_ stays null on this page.
    if (!equips) return fillTales();
    // Redraws the slots and the buttons alone; a refill would rebuild the very table that is
    // reporting the choice.
    const auto chose = [this](const std::vector<Item>& chosen) {
      chosen_ = chosen.empty() ? Item() : chosen.front();
      fillWorn();
      markChoice();
    };
    // The rows are read through a function, and the choice is handed over again with each fill, so
    // it outlasts a refill.
    showTable("page.lower.store",
              TableOf<Item>{.rows = [this] { return unwornTreasures(); },
                            .columns = {itemColumn::name(), itemColumn::kind(), itemColumn::effect()},
                            .empty = "府库中没有闲置的宝物",
                            .chosen = {chosen_},
                            .chose = chose,
                            .open = openShowItem},
              {.rowHeight = 72, .hasHead = false, .hasFoot = false});
  }

  void fillTales() {
    std::vector<FactGroup> tales;
    for (Item item : getHeroItems(hero())) tales.push_back({.heading = item->Name, .prose = item->Introduction});
    putFacts(piece<EasingAction>("page.lower.tales"), tales);
  }

  // Lays out one slot for every kind in the reference data, three to a row, whether he wears
  // something of that kind or not.
  void fillWorn() {
    constexpr int columns = 3;
    constexpr double width = 413, height = 104, across = 431, down = 114;
    Holder& slots = piece<Holder>("page.worn");
    slots.removeAll();
    int place = 0;
    for (const auto& kind : hero().story().reference.item_style) {
      // Whole-number division picks the row: place 4 lies in column 1 of row 1, which is 431
      // across and 114 down.
      const Put on(slots.add(std::make_shared<Node>(), place % columns * across, place / columns * down));
      const Item item = getItem2Style(hero(), kind.ID);
      ++place;
      // Without the first test an empty slot would equal an empty choice and light up.
      on.skin({0, 0, width, height}, item && item == chosen_ ? "item.on" : "item");
      if (!item) {
        on.text({0, 0, width, height}, kind.Name, {.font = "label", .align = 'c'});
        continue;
      }
      on.button({0, 0, width, height}, "figure", "", [this, item] { tapWorn(item); });
      // The picture lies over the button, so it must not catch the mouse.
      on.picture({8, 8, 88, 88}, item->IconPath).mouseEnabled = false;
      on.text({108, 6, 220, 50}, item->Name, {.font = "name", .size = 32});
      on.text({328, 8, 73, 46}, kind.Name, {.font = "note", .align = 'r'});
      on.text({108, 56, 296, 40}, getGainsText(item, 2), {.font = "note", .colour = theme::friendly});
    }
  }

  // The first tap chooses, the second opens the item. Where he takes no gifts there is nothing to
  // choose for, and the first tap opens it.
  void tapWorn(Item item) {
    if (item == chosen_ || !takesPlayersGifts(hero())) return openShowItem(item);
    chosen_ = item;
    refill();
  }

  void markChoice() {
    // A choice is either worn or not, so on the treasure page at most one of the two buttons is
    // enabled. Elsewhere the second stays enabled, as it merely changes the page.
    const bool isWorn = isHaveItem(hero(), chosen_);
    piece<Button>("takeoff").enable(isWorn);
    piece<Button>("puton").enable(tab_ != treasures || (chosen_ && !isWorn));
  }

  void putOn() {
    // addItem both tries and reports. After a refusal the window and the choice stay as they are.
    if (!addItem(hero(), chosen_)) return alert(hero().FullName() + "无法佩戴" + chosen_->Name + "。");
    refill();
  }

  void takeOff() {
    // Asked beforehand, because nothing is learnt from removeItem itself.
    if (!isOffItem(hero(), chosen_)) return alert(hero().FullName() + "无法卸下" + chosen_->Name + "。");
    removeItem(hero(), chosen_);
    refill();
  }

  // Fixed for the life of the window, so an index once below its size stays good.
  const std::vector<Hero> heroes_;
  std::size_t index_;
  Tab tab_ = overview;
  TableView* table_ = nullptr;  // of the page shown
  Item chosen_;                 // worn, or in the store
};

}  // namespace

void openHeroDetails(std::vector<Hero> heroes, std::size_t index) {
  // Must come first: with no officers, size - 1 would wrap round to a huge number.
  if (heroes.empty()) return;
  // An index past the end opens the last officer: 7 in a list of 3 gives 2. The size is read here,
  // before the list is moved away.
  index = std::min(index, heroes.size() - 1);
  open<HeroDetailsWin>(global().winContainer, std::move(heroes), index);
}
