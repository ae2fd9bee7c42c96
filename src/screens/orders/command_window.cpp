// The one form for all commands: a row a field, then what it costs, then the answer.
#include <fmt/format.h>

#include <cmath>

#include "base/number_text.hpp"
#include "base/text.hpp"
#include "realm/faction/resources.hpp"
#include "realm/officer/identity.hpp"
#include "screens/dialogs/description.hpp"
#include "screens/dialogs/keypad.hpp"
#include "screens/global/global.hpp"
#include "screens/global/messages.hpp"
#include "screens/officers/speech.hpp"
#include "screens/orders/field_pickers.hpp"
#include "screens/tables/table_view.hpp"
#include "stage/theme.hpp"
#include "stage/window.hpp"
#include "store/story.hpp"

using namespace stage;

namespace {

// Where a row's controls begin, to the right of its label, and how high its buttons are.
constexpr double left = 170, controlHeight = 56;

// ---- what a field holds, in words

struct Summary {
  std::vector<TableCell> emblems;
  std::string name, note;  // no name: nothing is chosen
};

// Names the first three and counts the rest: four officers give three names and " 等", with the
// note "共 4人". A single choice brings its own note, and none leaves name and note empty.
Summary summaryOf(const std::vector<const Choice*>& chosen, const char* counted) {
  constexpr std::size_t mostShown = 3;
  Summary summary;
  std::vector<std::string> names;
  for (std::size_t i = 0; i < std::min(mostShown, chosen.size()); ++i) {
    names.push_back(chosen[i]->text);
    summary.emblems.push_back(chosen[i]->emblem);
  }
  summary.name = join(names, "、") + (chosen.size() > mostShown ? " 等" : "");
  if (!chosen.empty())
    summary.note = chosen.size() == 1 ? chosen.front()->note : fmt::format("共 {}{}", chosen.size(), counted);
  return summary;
}

// A city at the goal comes before an army there; with neither it is a bare route. A path of 7
// steps gives "路程 7格", an empty one no note.
Summary summaryOf(const StoryInfo& story, const PathChoice& goal) {
  const City city = story.cities[goal.city];
  const Army army = story.armies[goal.army];
  return {{{.sign = city   ? "city"
                    : army ? "army"
                           : "route"}},
          city   ? city.Name()
          : army ? army->Name
                 : "所指之处",
          goal.path.empty() ? "" : fmt::format("路程 {}格", goal.path.size())};
}

// Counts on a settled draft. find() gives null for what is missing or dead, and the pointers are
// followed without a test; settle() has already dropped such ids and goods.
Summary summaryOf(const OrderDraft& draft, std::size_t field) {
  const OrderDraft::Entry& entry = draft[field];
  const FieldValue& value = entry.value;
  const OrderField::Kind kind = draft.form().fields[field].kind;
  if (kind == OrderField::text) return {.name = value.text};
  if (value.goal) return summaryOf(draft.form().story(), *value.goal);
  std::vector<const Choice*> chosen;
  std::vector<std::string> counts;
  // The index may be used only when some choice is alive; otherwise it is a mere 0, perhaps into
  // an empty offer.
  if (kind == OrderField::option && draft.whyNothingOffered(field).empty())
    chosen.push_back(&entry.offer[value.option]);
  for (const Id id : value.ids) chosen.push_back(entry.find(id));
  for (const auto& [good, count] : value.goods) {
    chosen.push_back(entry.find(good));
    counts.push_back((value.goods.size() == 1 ? "数量" : good.text()) + " " + figureText(count));
  }
  Summary summary = summaryOf(chosen, kind == OrderField::officers ? "人" : "项");
  // Amounts take the place of the note only if every good has its emblem, which means three goods
  // at most. With four there are 4 counts but 3 emblems, and "共 4项" stays.
  if (!counts.empty() && counts.size() == summary.emblems.size()) summary.note = join(counts, " · ");
  return summary;
}

// Emblems run from the left and push the words along. In a row 88 high a portrait is 68 wide and
// takes 76 with its gap, so after two of them the words begin at 170 + 152 + 14 = 336.
void putSummary(const Put& on, const Box& row, const Summary& summary) {
  constexpr double air = 10, gap = 8, arrowRoom = 60;
  double x = left;
  for (const TableCell& emblem : summary.emblems) {
    const double side = row.h - 2 * air;
    if (!emblem.picture.empty()) {
      on.skin({x, air, side, side}, "sitter");
      on.picture({x, air, side, side}, emblem.picture).fit = Fit::cover;
      on.skin({x, air, side, side}, "frame");
      x += side + gap;
    } else if (x == left && (emblem.flag || !emblem.sign.empty())) {
      // Reached only while nothing has been drawn yet: of several signs or flags just the first is
      // shown.
      putCell(on, {x, 0, side, row.h}, {.colour = emblem.colour, .sign = emblem.sign, .flag = emblem.flag}, {});
      x += emblem.flag ? 44 : 32;
    }
  }
  if (x > left) x += 14;
  // Leaves the right end free for the arrow that putPicked draws there.
  const double width = row.w - arrowRoom - x;
  const double middle = row.h / 2;
  // Without a note the name is centred in the row; with one it moves up by 18 to make room below.
  on.text({x, summary.note.empty() ? middle - 24 : middle - 42, width, 48}, summary.name, {.font = "name", .size = 36});
  on.text({x, middle + 4, width, 36}, "", {.font = "note"}).set(summary.note, true);
}

// ---- the price

std::vector<TableCell> itemsOf(const Price& price, Influence payer) {
  std::vector<TableCell> items;
  // Exactly enough is enough: 500 asked of 500 owned is listed plainly, while 501 gets "（不足）" in
  // the foe's colour.
  const auto cost = [&](const char* sign, const std::string& words, double amount, double owned) {
    if (amount > owned) items.push_back({.text = words + "（不足）", .colour = theme::foe, .sign = sign});
    else if (amount > 0) items.push_back({.text = words, .sign = sign});
  };
  cost("money", doNumber(price.money, "两"), price.money, payer->Money);
  cost("food", doNumber(price.food, "石"), price.food, payer->Food);
  for (const auto& [good, count] : price.goods)
    cost("goods", good.text() + " " + doNumber(count), count, getInfluenceResource2Name(payer, good));
  if (price.days > 0) items.push_back({.text = fmt::format("{}天", price.days), .sign = "turn"});
  // Must stand before the prospects and the gain are added: it speaks of costs alone, and a free
  // command may still promise something.
  if (items.empty()) items.push_back({.text = "无需花费", .colour = theme::muted});
  for (const Prospect& figure : price.prospects)
    items.push_back({.text = figure.what + " " + doNumber(figure.now) + " → " + doNumber(figure.then), .sign = "good"});
  if (!price.gain.empty()) items.push_back({.text = price.gain, .colour = theme::friendly, .sign = "good"});
  return items;
}

/// Side by side, in as many lines as it takes. Gives their height.
double putPrice(const Put& on, double width, const std::vector<TableCell>& items) {
  constexpr double line = 56, gap = 44, signRoom = 42;
  const Lettering lettering{.font = "name", .size = 31};
  // A node that is never put on the stage, used only to measure the words before the cell gets its
  // place.
  Node unseen;
  double x = 0;
  double y = 0;
  for (const TableCell& item : items) {
    const double words = Put(unseen).text({0, 0, width, line}, type::plain(item.text), lettering).textWidth();
    // Never wider than the whole line, so a cell at x = 0 always fits and no line is left empty.
    const double wide = std::min(width, words + signRoom + 8);
    // In a width of 600, cells of 250 start at 0 and 294; a third would start at 588 and pass the
    // edge, so it opens a second line and the height becomes 112.
    if (x + wide > width) {
      x = 0;
      y += line;
    }
    putCell(on, {x + 4, y, wide, line}, item, lettering);
    x += wide + gap;
  }
  return y + line;
}

// ---- the window

class CommandWin : public Window {
 public:
  // The draft is shared because the pickers opened from a row are handed it as well.
  CommandWin(OrderForm form, Refresh refresh)
      : Window({.layout = "orders/command", .veil = .5, .closesAtVeil = false, .fit = .96, .place = small}),
        draft_(std::make_shared<OrderDraft>(std::move(form))),
        refresh_(std::move(refresh)) {
    // The window itself listens for these, not the slider, so a drag goes on when the pointer
    // leaves the track and when the rows are made anew beneath it.
    on(On::move, [this](Event& move) { slide(move); });
    on(On::release, [this](Event&) { sliding_.reset(); });
  }

 private:
  // The drag in progress. It keeps a field's number and a box instead of a node, since each change
  // throws away the row that was pressed.
  struct Slider {
    std::size_t field;
    Box track;  // in pixels
  };
  const OrderForm& form() const { return draft_->form(); }

  // Runs again after every change, so all that it puts into the holders must first be taken out of
  // them.
  void fill() override {
    const Influence payer = form().command.payer();
    text("title", form().title);
    text("where", (form().place ? form().place.Name() : payer->InfluenceName) +
                      (payer ? " · 库金 " + doNumber(payer->Money, "两") : ""));
    putFields();
    auto& price = piece<Holder>("price");
    price.removeAll();
    const Price asked = form().command.price();
    resize("price", putPrice(Put(price), price.w, itemsOf(asked, payer)));
    button("help", [this] { openHelp(form().help); }).visible = form().help > 0;
    button("cancel", [this] { close(); });
    button("confirm", [this] { ask(); });
  }

  void putFields() {
    constexpr double room = 700, lowestRow = 88, highestRow = 116;
    auto& fields = piece<Holder>("fields");
    // The name has to be read before removeAll, which takes the focused node away with its row.
    const Node* focused = stage()->focused();
    const std::string focusName = focused && fields.contains(*focused) ? focused->name() : "";
    fields.removeAll();
    std::vector<std::size_t> shown;
    for (std::size_t field = 0; field < form().fields.size(); ++field)
      if ((*draft_)[field].isShown) shown.push_back(field);
    const std::size_t count = shown.size();
    // Three rows would get 233 each and are held to 116; seven get 100; ten would get 70 and are
    // raised to 88, which makes the holder taller than the room. The 1 keeps an empty form from
    // dividing by zero.
    const double height = std::clamp(std::floor(room / std::max<double>(1, count)), lowestRow, highestRow);
    for (std::size_t line = 0; line < count; ++line) {
      Node& row = fields.add(std::make_shared<Node>(), 0, double(line) * height);
      putField(Put(row), {0, 0, fields.w, height}, shown[line]);
      if (Node* same = focusName.empty() ? nullptr : row.child(focusName)) stage()->focus(same);
    }
    resize("fields", std::max(1., double(count) * height));
  }

  // The way by which pickers, options and amounts alter the draft: the edit is applied, all fields
  // are settled, then the window is drawn again, because one change can alter the offers of later
  // fields.
  ChangeField changer(std::size_t field) {
    return whileOpen([this, field](const std::function<void(FieldValue&)>& edit) {
      draft_->change(field, edit);
      refill();
    });
  }

  /// Named "field3", "field3_more": the focus finds it again when the rows are made anew.
  static Button& named(Button& button, std::size_t field, const std::string& suffix = "") {
    button.rename("field" + std::to_string(field + 1) + suffix);
    return button;
  }

  // The key follows the field's place in the form, not its row: if the second field is hidden, the
  // rows shown answer to 1 and 3. From the tenth field on there is no key.
  Button& putOpener(const Put& on, Box box, const char* style, std::size_t field) {
    constexpr std::size_t numberKeys = 9;
    Button& opener =
        named(on.button(box, style, "", [this, field] { openPicker(draft_, field, changer(field)); }), field);
    if (field < numberKeys) opener.key = std::to_string(field + 1);
    return opener;
  }

  void putField(const Put& on, const Box& row, std::size_t field) {
    constexpr std::size_t mostOpen = 5;
    const OrderField& asked = form().fields[field];
    // Dead choices count too. Up to five options lie open side by side; six go behind a picker,
    // and so does an empty offer, because putPicked can say why there is nothing.
    const std::size_t offered = (*draft_)[field].offer.size();
    on.skin(row, "row");
    if (asked.kind == OrderField::amount) putAmount(on, row, field);
    else if (asked.kind == OrderField::toggle) putSwitch(on, row, field);
    else if (asked.kind == OrderField::option && offered > 0 && offered <= mostOpen) putOptions(on, row, field);
    else putPicked(on, row, field);
    on.text({8, 0, left - 24, row.h}, asked.label, {.font = "label", .size = 30});
  }

  void putPicked(const Put& on, const Box& row, std::size_t field) {
    const OrderField& asked = form().fields[field];
    Button& opener = putOpener(on, row, "figure", field);
    const Put inside(opener);
    inside.icon(row.w - 36, row.h / 2 - 13, 26, "next");
    // Anything chosen is shown in place of the hint, so what follows deals only with an empty
    // field.
    if (const Summary summary = summaryOf(*draft_, field); !summary.name.empty())
      return putSummary(inside, row, summary);
    const std::string lack = draft_->whyNothingOffered(field);
    const char* plea = asked.kind == OrderField::text  ? "请输入"
                       : asked.kind == OrderField::map ? "请在地图上选择"
                                                       : "请选择";
    // A field whose least is 0 may stay empty. Its hint is therefore dim, and even a lack of
    // choices is not coloured as a warning.
    const bool isNeeded = asked.least > 0;
    TableCell hint{.text = isNeeded ? plea : "可不选", .colour = isNeeded ? theme::gold : theme::off, .sign = "add"};
    if (!lack.empty()) hint = {.text = lack, .colour = isNeeded ? theme::warning : theme::off, .sign = "warning"};
    putCell(inside, {left, 0, row.w / 2, row.h}, hint, {});
  }

  void putOptions(const Put& on, const Box& row, std::size_t field) {
    constexpr double width = 146;
    const OrderDraft::Entry& entry = (*draft_)[field];
    const int count = int(entry.offer.size());
    for (int i = 0; i < count; ++i) {
      // The reason is copied, because the offer it comes from is made anew whenever the draft
      // settles. Pressing a dead option tells that reason and leaves the draft as it was.
      const auto choose = [change = changer(field), i, dead = entry.offer[i].dead] {
        dead.empty() ? change([i](FieldValue& value) { value.option = i; }) : alert(dead);
      };
      Button& option = on.button({left + i * width, (row.h - controlHeight) / 2, width, controlHeight}, "choice",
                                 entry.offer[i].text, choose);
      named(option, field, "_" + std::to_string(i + 1)).choose(i == entry.value.option);
      if (!entry.offer[i].dead.empty()) option.alpha = .4;
    }
    // The index is good even if every option is dead: keepOffered falls back to 0, and putField
    // comes here only with at least one option.
    putNote(on, row, left + count * width + 16, entry.offer[entry.value.option].note);
  }

  void putSwitch(const Put& on, const Box& row, std::size_t field) {
    constexpr double width = 104, height = 52, ownMargin = 16;
    putOpener(on, {left - ownMargin, (row.h - height) / 2, width, height}, "switch", field)
        .choose((*draft_)[field].value.on);
    putNote(on, row, left + width + 16, form().fields[field].note);
  }

  static void putNote(const Put& on, const Box& row, double from, const std::string& note) {
    on.text({from, 0, row.w - 12 - from, row.h}, "", {.font = "note", .align = 'r'}).set(note, true);
  }

  void putAmount(const Put& on, const Box& row, std::size_t field) {
    constexpr double figureWidth = 224, trackLeft = 540, trackWidth = 300, knob = 22;
    const OrderDraft::Entry& entry = (*draft_)[field];
    // The limit may be a fraction or below zero; what is shown and what the step is reckoned from
    // is a whole number, at least 0.
    const double most = std::floor(std::max(0., entry.limits.most));
    const double top = (row.h - controlHeight) / 2;
    // Reads the amount when pressed and may overshoot either end; setAmount brings it back.
    const auto step = [this, field, by = amountStep(most)](int direction) {
      setAmount(field, (*draft_)[field].amount() + direction * by);
    };
    named(on.button({left, top, controlHeight, controlHeight}, "choice", "－", [step] { step(-1); }), field, "_less");
    Button& figure = putOpener(on, {left + controlHeight, top - 8, figureWidth, controlHeight + 16}, "figure", field);
    Put(figure).text({8, 0, figureWidth - 16, figure.h}, numberText(entry.amount()),
                     {.font = "great", .align = 'c', .size = 50});
    named(on.button({left + controlHeight + figureWidth, top, controlHeight, controlHeight}, "choice", "＋",
                    [step] { step(1); }),
          field, "_more");
    on.on.on(On::wheel, [step](Event& turn) { step(turn.wheel > 0 ? 1 : -1); });

    // With most at 1000, an amount of 250 gives .25 and puts the middle of the knob at 75 of the
    // track's 300. Where nothing can be given the share is 0 rather than a division by zero.
    const double share = most > 0 ? entry.amount() / most : 0;
    Node& slider = on.on.add(std::make_shared<Node>(), trackLeft, top);
    slider.rename("field" + std::to_string(field + 1) + "_slider");
    Put(slider).rect({-knob, 0, trackWidth + 2 * knob, controlHeight}, 0, 0);
    Put(slider).gauge({0, controlHeight / 2 - 2, trackWidth, 5}, share);
    Put(slider).icon(share * trackWidth - knob / 2, (controlHeight - knob) / 2, knob, "done", theme::gold);
    slider.on(On::press, [this, field, &slider](Event& press) {
      // The track is measured before slide(), whose change makes the rows anew. The box leaves out
      // the margin of 22 at both ends, so a press there gives a share below 0 or above 1.
      sliding_ = Slider{field, slider.toStage(Box{0, 0, trackWidth, controlHeight})};
      slide(press);
    });
    putNote(on, row, trackLeft + trackWidth + knob, "至多 " + doNumber(most, form().fields[field].note));
  }

  // The upper limit is applied first and zero last, so a limit below zero still gives 0. With a
  // limit of 730, asking for 800 gives 730.
  void setAmount(std::size_t field, double amount) {
    const double most = (*draft_)[field].limits.most;
    changer(field)([&](FieldValue& value) { value.amount = std::max(0., std::min(amount, most)); });
  }

  void slide(const Event& pointer) {
    if (!sliding_) return;
    const double most = (*draft_)[sliding_->field].limits.most;
    const double share = (pointer.x - sliding_->track.x) / sliding_->track.w;
    // Rounds to whole steps, except at the right end. With a limit of 730 and a step of 100,
    // rounding would stop at 700, so a share of 1 or more takes the limit itself. A share below 0
    // ends as 0 in setAmount.
    setAmount(sliding_->field, share >= 1 ? most : std::round(share * most / amountStep(most)) * amountStep(most));
  }

  // ---- giving the order
  bool isAllowed() {
    // Asks for offers and limits afresh, as they may have changed while the window or the question
    // stood open. After a refusal the rows are drawn again to show what settling has left.
    draft_->settle();
    const std::string refusal = draft_->refusal();
    if (refusal.empty()) return true;
    alert(refusal);
    refill();
    return false;
  }

  void ask() {
    if (!isAllowed()) return;
    if (!form().confirms) return give();
    // The answer comes later, so the order is checked a second time before it is given.
    confirm("主公，即将" + form().title + "【" + form().confirms() + "】，是否执行？", whileOpen([this] {
              if (isAllowed()) give();
            }));
  }

  void give() {
    const Ref self = shared_from_this();  // the refresh may close all windows
    // Gathered before the command runs, but sifted after it: an officer who has died or been
    // captured by then does not answer.
    const std::vector<Hero> heroes = draft_->officers();
    const Outcome outcome = carryOut(form().command);
    // A failed command leaves the window open and skips the refresh, so the player can alter the
    // order.
    if (!outcome.done) return alert(outcome.text);
    if (refresh_) refresh_();
    close();
    // A form with a report of its own takes over from here, and no officer speaks.
    if (form().reports) return form().reports(outcome.text);
    const auto first = std::ranges::find_if(
        heroes, [](Hero hero) { return isLive(hero) && !isPrisoner(hero) && isHero2Player(hero); });
    // With nobody to speak, the outcome is told plainly, or not at all if it has no words.
    if (first == heroes.end()) return outcome.text.empty() ? void() : alert(outcome.text);
    const std::string line = getHeroDialog(*first, form().answer, form().plainAnswer);
    addInformationWin(
        {.content = line + (outcome.text.empty() ? "" : "<br>" + outcome.text), .html = true, .hero = *first});
  }

  std::shared_ptr<OrderDraft> draft_;
  Refresh refresh_;
  // Set from the press on a slider until the release; empty otherwise, and then slide() ignores
  // the pointer.
  std::optional<Slider> sliding_;
};

}  // namespace

void openCommand(OrderForm form, Refresh refresh) {
  open<CommandWin>(global().winContainer, std::move(form), std::move(refresh));
}

// Carries a command out at once, without form or question. The refresh runs only on success and
// before the message; the outcome's words are shown either way.
void giveCommand(const Command& command, const Refresh& refresh) {
  const Outcome outcome = carryOut(command);
  if (outcome.done && refresh) refresh();
  if (!outcome.text.empty()) alert(outcome.text);
}
