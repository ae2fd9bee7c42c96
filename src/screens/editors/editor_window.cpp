#include "screens/editors/editor_window.hpp"

#include <algorithm>
#include <cmath>

#include "base/text.hpp"
#include "stage/rich.hpp"
#include "stage/theme.hpp"
#include "toolkit/dialogs/description.hpp"
#include "toolkit/dialogs/keypad.hpp"
#include "toolkit/dialogs/list_picker.hpp"
#include "toolkit/dialogs/text_entry.hpp"
#include "toolkit/global/messages.hpp"

using stage::Event;
using stage::On;

namespace {

void pick(const RefusedInput& input, const std::string&, const Refresh&) { alert(input.why); }

void pick(const AmountInput& input, const std::string& label, const Refresh& done) {
  // Confirming the figure that is shown keeps the value, also one with a fraction or beyond what can be typed.
  const double start = std::trunc(input.value);
  const AmountRequest request{std::max(input.max, start), std::min(input.min, start), start, label};
  askForAmount(request, [set = input.set, start, done](double amount) {
    if (amount != start) set(amount);
    done();
  });
}

void pick(const TextInput& input, const std::string&, const Refresh& done) {
  askForText({.title = input.title, .text = input.text, .longest = input.longest, .severalLines = input.severalLines},
             [input, done](const std::string& text) {
               input.set(text);
               done();
             });
}

void pick(const ChoiceInput& input, const std::string&, const Refresh& done) {
  ListEntries entries;
  for (const EditChoice& choice : input.choices)
    entries.push_back({.name = choice.name, .order = double(entries.size()), .id = choice.id, .value = choice.value});
  pickOne(input.title, std::move(entries), [set = input.set, done](const ListEntry& entry) {
    set({entry.name, entry.id, entry.value});
    done();
  });
}

}  // namespace

EditorWindow::EditorWindow(std::string layout, std::shared_ptr<EditDraft> draft, int helpPage, Refresh applied)
    : Window({.layout = std::move(layout), .veil = .8, .closesAtVeil = false, .closesAtBack = false, .place = small}),
      draft_(std::move(draft)),
      helpPage_(helpPage),
      applied_(std::move(applied)) {
  on(On::press, [this](Event& event) { veilPressed_ = event.target == this; });
  on(On::click, [this](Event& event) {
    if (veilPressed_ && event.target == this) askToDrop();
  });
}

std::string EditorWindow::loss() const { return draft_->isChanged() ? "编辑中的改动将会丢失。" : ""; }

void EditorWindow::fill() {
  button("confirm", [this] { confirmDraft(); });
  button("cancel", [this] { askToDrop(); });
  button("close", [this] { askToDrop(); });
  if (has("help")) button("help", [page = helpPage_] { openHelp(page); });
  putFields();
}

void EditorWindow::putFields(const std::string& within) {
  for (const EditField& field : draft_->fields()) {
    const std::string select = within + "select_" + field.name;
    if (field.text && has(within + field.name)) text(within + field.name, shown(field));
    if (field.input && has(select)) button(select, [this, &field] { ask(field); });
  }
}

void EditorWindow::ask(const EditField& field) {
  // The picker writes into the draft, and keeps it for as long as it is open itself.
  const Refresh done = [kept = draft_, show = whileOpen([this] { refill(); })] { show(); };
  std::visit([&](const auto& input) { pick(input, field.label, done); }, field.input());
}

std::string EditorWindow::shown(const EditField& field) {
  return field.isChanged() ? stage::coloured(field.text(), stage::theme::friendly) : field.text();
}

void EditorWindow::confirmDraft() {
  if (std::string why = draft_->why(); !why.empty()) return alert(std::move(why));
  finish(draft_->apply());
}

void EditorWindow::finish(const ChangeLines& lines) {
  const stage::Ref self = shared_from_this();
  if (!lines.empty()) openDescription({.title = "改动", .text = join(lines, "\n")});
  if (applied_) applied_();
  close();
}

void EditorWindow::askToDrop() {
  confirm("此操作将撤销所有改动，是否继续？", whileOpen([this] { close(); }));
}
