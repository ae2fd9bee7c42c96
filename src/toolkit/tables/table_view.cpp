/*
 * Shows a TableModel as a head of column buttons, a list of rows and a foot of sums, and turns
 * taps and keys into choices on that model. The model holds order, search and choice; the view
 * keeps only the current row and whether keys led there. A row goes by two figures: its place
 * among the rows shown, which the list uses, and its number in the model, which current_ keeps so
 * that it outlasts sorting. Changes of choice, order or columns end in refresh(), which refills
 * the list, rebuilds the foot and then tells the owner through changed.
 */
#include "toolkit/tables/table_view.hpp"

#include <cmath>
#include <map>

#include "stage/rich.hpp"
#include "stage/stage.hpp"
#include "stage/theme.hpp"
#include "toolkit/dialogs/tip.hpp"
#include "toolkit/global/messages.hpp"

using namespace stage;

namespace {

constexpr double headHeight = 58, footHeight = 58, margin = 16, barWidth = 16, tickWidth = 48, arrowSize = 22;
constexpr unsigned quietWords = 0xD9C9A6, unitColour = 0x9A8460;

void putTick(const Put& on, double rowHeight, bool ticked) {
  constexpr double side = 30;
  // Centred in the row: at a height of 58 the square starts at 14. With margin it ends at 46,
  // within the 48 that placeColumns() keeps free.
  const double top = (rowHeight - side) / 2;
  on.rect({margin, top, side, side}, ticked ? theme::gold : theme::line, ticked ? 1 : .6).kind =
      ticked ? Shape::box : Shape::outline;
  if (ticked) on.icon(margin + 2, top + 2, side - 4, "yes", theme::ink);
}

// Where a portrait must lie for its head to fill the frame.
Box aroundFace(const Box& frame) {
  // Only the frame's width counts, so the frame should be square. For one of 50 at (0, 4) the
  // portrait is 68 wide and about 79 high and starts at (-9, -2.8); putEmblem() masks what hangs
  // over.
  constexpr double closer = 1.36, portraitShape = 7. / 6, cutAbove = .1;
  const double width = frame.w * closer;
  return {frame.middleX() - width / 2, frame.y - width * cutAbove, width, width * portraitShape};
}

// Gives the width that it took.
double putEmblem(const Put& on, const Box& box, const TableCell& cell) {
  constexpr double gap = 12, signSize = 28, flagSize = 38, air = 4;
  if (!cell.picture.empty()) {
    // In a row 58 high the frame is 50 square, and the words start 66 further right.
    const Box frame{box.x, box.y + air, box.h - 2 * air, box.h - 2 * air};
    on.skin(frame, "sitter");
    Picture& picture = on.picture(cell.isFace ? aroundFace(frame) : frame, cell.picture);
    picture.fit = Fit::cover;
    // Without the mask an enlarged portrait would spill over the neighbouring cells and rows.
    picture.mask = frame;
    if (cell.grey) picture.effect.kind = Effect::grey;
    return frame.w + gap + air;
  }
  if (cell.flag) {
    const Box cloth{box.x, box.middleY() - flagSize / 2, flagSize, flagSize};
    on.rect(cloth, cell.flag->cloth);
    on.rect(cloth, theme::line, .7).kind = Shape::outline;
    on.text(cloth, cell.flag->letter, {.font = "name", .align = 'c', .colour = cell.flag->ink, .size = 26});
    return flagSize + gap;
  }
  // Zero lets the words start at the left edge of the box.
  if (cell.sign.empty()) return 0;
  on.icon(box.x, box.middleY() - signSize / 2, signSize, cell.sign, cell.colour);
  return signSize + gap;
}

Lettering letteringOf(ColumnKind kind) {
  if (kind == ColumnKind::name) return {.font = "name", .size = 32};
  if (kind == ColumnKind::words) return {.colour = quietWords};
  return {.align = 'r'};
}

// A little lower or higher, if then the last row in sight is a whole one.
double rowHeightFor(double room, double wanted) {
  constexpr double mostChange = .08;
  // With room 600 and 58 wanted, 10.3 rows round to 10 and each becomes 60, a change of 3%. With
  // room 200, 3 rows would need 66.7, which is 15% more, so 58 stays. The lower limit of 1
  // prevents a division by zero when the room is less than half a row.
  const double fitted = room / std::max(1., std::round(room / wanted));
  return std::abs(fitted / wanted - 1) < mostChange ? fitted : wanted;
}

}  // namespace

void putCell(const Put& on, Box box, const TableCell& cell, Lettering lettering) {
  if (cell.share) on.gauge({box.x, box.y + box.h - 9, box.w, 3}, *cell.share, cell.colour);
  const double taken = putEmblem(on, box, cell);
  // A cell's own colour goes before that of its column; 0 means that it has none.
  if (cell.colour) lettering.colour = cell.colour;
  if (!cell.text.empty()) on.text({box.x + taken, box.y, box.w - taken, box.h}, "", lettering).set(cell.text, true);
}

TableView& tableIn(Holder& holder, TableLook look) {
  // The first table among the children is taken as it is, so look counts only for the call that
  // makes one.
  for (const Ref& child : holder.children())
    if (auto* view = dynamic_cast<TableView*>(child.get())) return *view;
  return holder.make<TableView>(holder.w, holder.h, look);
}

TableView::TableView(double w, double h, TableLook look)
    : Holder(w, h), look_(look), head_(make<Node>()), foot_(make<Node>()) {
  const double top = look.hasHead ? headHeight : 0;
  foot_.y = h - (look.hasFoot ? footHeight : 0);
  // This must come before the list is made: list, rows and paging all use the fitted height. With
  // h 700, head and foot leave 584, and ten rows of 58.4 fill that exactly.
  look_.rowHeight = rowHeightFor(foot_.y - top, look.rowHeight);
  list_ = &add(std::make_shared<stage::List>(w, foot_.y - top, look_.rowHeight), 0, top);
  list_->rename("rows");
  list_->tapped = [this](int place) { tap(place); };
  const double middle = top + list_->h / 2;
  empty_ = &Put(*this).text({0, middle - 52, w, 80}, "",
                            {.font = "brush", .align = 'c', .colour = theme::muted, .size = 48});
  hint_ = &Put(*this).text({0, middle + 32, w, 48}, "", {.font = "label", .align = 'c', .colour = theme::off});
  // An empty source gives the view a model from the start, so the other methods can use model_
  // without asking whether there is one.
  show(TableSource());
}

void TableView::show(std::shared_ptr<TableModel> model) {
  model_ = std::move(model);
  const TableSource& source = model_->source();
  // Cleared first, or the last model's action would stay on a list whose new source opens nothing.
  // Tables that open at once need no second way, as a tap already does it. The action holds its
  // own share of the model, so the model lives until the action is replaced.
  list_->held = nullptr;
  if (source.open && source.choosing != Choosing::atOnce)
    list_->held = [model = model_](int place) { model->source().open(model->shown(), place); };
  page_ = 1;
  current_.reset();
  // A model that its owner kept may come with a choice; the row chosen last becomes current again.
  if (!model_->chosen().empty()) current_ = model_->chosen().back();
  placeColumns();
  restart();
  // Only after restart(), which puts the list back to the top.
  if (const auto place = currentPlace()) list_->reveal(*place);
}

void TableView::reload() {
  // Taken before the model reads anew, because afterwards the old number may belong to another row
  // or to none. With a single choice the current row then follows what the model has chosen.
  // Otherwise the place is kept: whoever was on the fifth row is on the fifth again, or on none if
  // fewer are left.
  const auto place = currentPlace();
  model_->reload();
  current_.reset();
  if (model_->source().choosing == Choosing::one && !model_->chosen().empty()) current_ = model_->chosen().front();
  if (model_->source().choosing != Choosing::one && place && *place < std::ssize(model_->shown()))
    current_ = model_->shown()[*place];
  refresh();
}

void TableView::restart() {
  list_->fill(0, {});  // back to the top without making rows: the list's count is not the model's any more
  const Choosing choosing = model_->source().choosing;
  const bool isFound = model_->isSearched() && model_->shown().size() == 1;  // Return then opens it
  if (choosing == Choosing::one && model_->chosen().empty()) current_.reset();
  // Both ways refresh, since moveTo() ends with it. Where several can be chosen, a single find is
  // not made current.
  isFound && (choosing == Choosing::one || choosing == Choosing::atOnce) ? moveTo(0) : refresh();
}

void TableView::showPage(int page) {
  page_ = page;
  // Before refresh(), because rows, sort marks and sums are all laid out by places_.
  placeColumns();
  refresh();
}

void TableView::refresh() {
  // The list calls back with a place, and makeRow() looks up which row is there now.
  list_->refill(int(model_->shown().size()), [this](Node& row, int place) { makeRow(row, place); });
  const TableSource& source = model_->source();
  // An empty list has two meanings: a search or filter left nothing, or there is nothing at all.
  // Only the second shows the source's own words and its hint.
  const bool isNarrowed = model_->isSearched() || (source.isFiltered && source.isFiltered());
  empty_->visible = model_->shown().empty();
  empty_->set(isNarrowed ? "没有相符的结果" : source.empty);
  hint_->visible = empty_->visible && !isNarrowed;
  hint_->set(source.hint);
  markSorted();
  makeFoot();
  // Last, so that the listener finds the view already up to date.
  if (changed) changed();
}

// ---- columns

void TableView::placeColumns() {
  places_.clear();
  double shares = 0;
  const auto& columns = model_->source().columns;
  for (int i = 0; i < std::ssize(columns); ++i) {
    // A column of page 0 stands on every page.
    if (columns[i].head.page != 0 && columns[i].head.page != page_) continue;
    places_.push_back({i, shares, columns[i].head.width});
    shares += columns[i].head.width;
  }
  const double left = model_->source().choosing == Choosing::several ? tickWidth : 0;
  for (Place& place : places_) {
    // Widths are shares of the room, not lengths. With w 1016 and no ticks, columns of 250, 150
    // and 100 share 1000 and become 500, 300 and 200 wide, at 0, 500 and 800. Without columns the
    // loop does not run, so shares is never a zero divisor.
    place.x = left + place.x * (w - barWidth - left) / shares;
    place.width *= (w - barWidth - left) / shares;
  }
  makeHead();
}

Box TableView::inside(const Place& place, double height) const {
  const auto holdsFigures = [this](const Place& one) {
    return model_->source().columns[one.column].head.kind == ColumnKind::figures;
  };
  // Looks at the neighbour by address, so place must be an element of places_ itself, not a copy.
  // Figures end 24 before the column's edge to leave room for the arrow; words after them start 32
  // in rather than 16, or the two would nearly touch.
  const bool followsFigures = &place != &places_.front() && holdsFigures(*(&place - 1));  // which end at the right
  const double before = holdsFigures(place) ? 0 : followsFigures ? 2 * margin : margin;
  const double after = holdsFigures(place) ? arrowSize + 2 : 0;
  return {place.x + before, 0, place.width - before - after, height};
}

void TableView::makeHead() {
  head_.removeAll();
  // The places then keep a null head, which markSorted() passes over.
  if (!look_.hasHead) return;
  Put(head_).skin({0, headHeight - 2, w, 2}, "line");
  for (Place& place : places_) {
    const ColumnHead& head = model_->source().columns[place.column].head;
    // The action keeps the column's number, not the Place, as places_ is built anew with every
    // change of page.
    place.head =
        &Put(head_).button({place.x, 0, place.width, headHeight - 2}, "column", "", [this, column = place.column] {
          sorts ? sorts(column) : model_->sort(column);
          restart();
        });
    if (sorts) addTip(*place.head, [] { return Tip{"排序", "每点一次列名，升降便颠倒一次。"}; });
    stage::Text& words = *place.head->caption;
    const Box room = inside(place, headHeight);
    // The caption lies within the button, so the column's own x is taken off again.
    words.x = room.x - place.x;
    words.w = room.w;
    words.look.align = head.kind == ColumnKind::figures ? 'r' : 'l';
    words.set(head.unit.empty() ? head.label : head.label + " " + coloured(head.unit, unitColour), true);
    // Needs the words set above, as it measures them. Beside figures the arrow stands at the end
    // of the room; beside words it follows them closely, but no further than the room goes.
    const double end = head.kind == ColumnKind::figures ? words.w : std::min(words.w, words.textWidth());
    place.arrow =
        &Put(*place.head).icon(words.x + end + 2, (headHeight - arrowSize) / 2, arrowSize, "down", theme::pale);
  }
}

void TableView::markSorted() {
  for (const Place& place : places_) {
    if (!place.head) continue;
    place.head->choose(place.column == model_->sorted());
    place.arrow->visible = place.column == model_->sorted();
    place.arrow->sign = model_->descending() ? "down" : "up";
  }
}

void TableView::makeFoot() {
  foot_.removeAll();
  // Without rows the foot stays blank, with neither line nor total.
  if (!look_.hasFoot || model_->shown().empty()) return;
  const Put on(foot_);
  const TableSource& source = model_->source();
  on.skin({0, 0, w, 2}, "line");
  // The total may reach as far as the leftmost sum: if that column starts at 500, it gets 484
  // after the margin. Without sums it has the whole width.
  double firstSum = w;
  for (const Place& place : places_) {
    if (!source.columns[place.column].head.hasSum) continue;
    firstSum = std::min(firstSum, place.x);
    on.text(inside(place, footHeight), figureText(model_->sum(place.column)), {.font = "value", .colour = theme::gold});
  }
  std::string total = "合计 " + std::to_string(model_->shown().size()) + source.counted;
  if (source.choosing == Choosing::several)
    total += " · " + coloured("已选 " + std::to_string(model_->chosen().size()) + source.counted, theme::gold);
  on.text({margin, 0, firstSum - margin, footHeight}, "", {.font = "label"}).set(total, true);
}

// ---- rows

void TableView::makeRow(Node& row, int place) {
  const Put on(row);
  const std::size_t number = model_->shown()[place];
  const Choosing choosing = model_->source().choosing;
  const bool chosen = model_->isChosen(number);
  const Box whole{0, 0, w - barWidth, look_.rowHeight};
  on.skin(whole, chosen ? "row.on" : "row");
  if (!model_->whyDead(number).empty()) row.alpha = .45;
  // Marks where the keys are. With a single choice the chosen row's skin shows that already; with
  // several, a ticked row still needs the outline, as ticks don't tell where the keys stand.
  if (byKeys_ && current_ == number && (!chosen || choosing == Choosing::several))
    on.rect(whole, theme::gold).kind = Shape::outline;
  if (choosing == Choosing::several) putTick(on, look_.rowHeight, chosen);
  for (const Place& at : places_) {
    const auto& column = model_->source().columns[at.column];
    putCell(on, inside(at, look_.rowHeight), model_->cell(number, at.column), letteringOf(column.head.kind));
  }
}

std::optional<int> TableView::currentPlace() const {
  const auto& shown = model_->shown();
  // A current row that a search has hidden counts as none, though current_ still holds its number.
  const auto found = current_ ? std::ranges::find(shown, *current_) : shown.end();
  if (found == shown.end()) return {};
  return int(found - shown.begin());
}

void TableView::openCurrent() {
  const auto model = model_;  // what it opens may close this table
  const auto place = currentPlace();
  // refuses() comes last because it puts up a message: without a place or anything to open, none
  // should appear.
  if (place && model->source().open && !refuses(*current_)) model->source().open(model->shown(), *place);
}

bool TableView::refuses(std::size_t row) const {
  const std::string why = model_->whyDead(row);
  if (!why.empty()) alert(why);
  return !why.empty();
}

void TableView::toggleCurrent() {
  // A chosen row can be given up even if it is dead; only choosing one is refused, with the
  // reason. current_ must be set.
  if (model_->isChosen(*current_) || !refuses(*current_)) model_->toggle(*current_);
}

void TableView::tap(int place) {
  // Opening may close the window, so the view holds on to itself until the tap is done.
  const Ref self = shared_from_this();
  current_ = model_->shown()[place];
  byKeys_ = false;
  const Choosing choosing = model_->source().choosing;
  // With a single choice the first tap chooses a row and a second on the same row opens it.
  if (choosing == Choosing::atOnce || (choosing == Choosing::one && model_->isChosen(*current_))) return openCurrent();
  toggleCurrent();
  refresh();
}

void TableView::moveTo(int place) {
  // Needs at least one row, since with none the upper limit would lie below the lower. Callers see
  // to that; any step beyond the ends is cut to the first or last row.
  place = std::clamp(place, 0, int(model_->shown().size()) - 1);
  current_ = model_->shown()[place];
  byKeys_ = true;
  // Keys may stand on a dead row, so that they can get past it, but the choice is then emptied.
  if (model_->source().choosing != Choosing::several)
    model_->choose(model_->whyDead(*current_).empty() ? TableModel::Numbers{*current_} : TableModel::Numbers{});
  // Return is the window's main action again, not that of a button that Tab had reached.
  if (stage() && dynamic_cast<Button*>(stage()->focused())) stage()->focus(nullptr);
  list_->reveal(place);
  refresh();
}

void TableView::goTo(std::size_t row) {
  const auto& shown = model_->shown();
  if (const auto found = std::ranges::find(shown, row); found != shown.end()) moveTo(int(found - shown.begin()));
}

bool TableView::takes(const std::string& key) {
  const Ref self = shared_from_this();
  const int count = int(model_->shown().size());
  if (count == 0) return false;
  // One row less than fits, so that a row stays in sight as a guide: a list of 580 with rows of 58
  // moves by 9.
  const int page = std::max(1, int(list_->h / look_.rowHeight) - 1);
  const std::map<std::string, int> steps{{"Up", -1},         {"Down", 1},      {"PageUp", -page},
                                         {"PageDown", page}, {"Home", -count}, {"End", count}};
  const auto place = currentPlace();
  const Choosing choosing = model_->source().choosing;
  if (const auto step = steps.find(key); step != steps.end()) {
    // Without a current row the count starts before the first: Down leads to place 0, End to the
    // last, and Up is cut to 0.
    moveTo(place.value_or(-1) + step->second);
    return true;
  }
  // Space needs a current row, which toggleCurrent() reads unasked, and leaves the key to whatever
  // has the focus. With a single choice it does nothing, as moving there already chooses.
  if (key == "Ctrl+A" && choosing == Choosing::several) model_->toggleAll();
  else if (key == "Space" && place && choosing != Choosing::one && !(stage() && stage()->focused())) toggleCurrent();
  else return false;
  refresh();
  return true;
}
