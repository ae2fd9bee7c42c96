#pragma once
// A change by hand that is not applied yet. One table of fields serves showing, asking, comparing, telling and writing.
#include <functional>
#include <string>
#include <variant>
#include <vector>

#include "base/number_text.hpp"
#include "store/records.hpp"

// ---- how a field asks for its value; `set` writes the draft alone

struct AmountInput {
  double min = 0, max = 0, value = 0;
  std::function<void(double)> set;
};
struct TextInput {
  std::string title, text;
  std::size_t longest = 0;
  bool severalLines = false;
  std::function<void(const std::string&)> set;
};
struct EditChoice {
  std::string name;
  Id id;
  double value = 0;
};
struct ChoiceInput {
  std::string title;
  std::vector<EditChoice> choices;  // in the order shown
  std::function<void(const EditChoice&)> set;
};
// Every row of a reference table, in its order.
template <class Rows, class Name> std::vector<EditChoice> everyRowOf(const Rows& rows, Name name) {
  std::vector<EditChoice> choices;
  for (const auto& row : rows) choices.push_back({std::invoke(name, row), row.ID});
  return choices;
}
struct RefusedInput {
  std::string why;
};
using EditInput = std::variant<RefusedInput, AmountInput, TextInput, ChoiceInput>;

// ---- the table

// A change of `data` ends the achievements for good; names, colours and the like are `preference`.
enum class EditMarker { data, preference };
using ChangeLines = std::vector<std::string>;

struct EditField {
  std::string name;  // also of its piece in the window
  std::string label;
  EditMarker marker = EditMarker::data;
  std::function<std::string()> text;  // the pending value, plain; none: the window draws it in its own way
  std::function<EditInput()> input;   // none: likewise
  std::function<bool()> differs;      // none: it only shows
  std::function<void(ChangeLines&)> write;

  bool isChanged() const { return differs && differs(); }
};

// "增加" or "减少".
const char* riseOrFall(double change);

class EditDraft {
 public:
  explicit EditDraft(StoryInfo& story) : story(story) {}
  EditDraft(const EditDraft&) = delete;  // its fields point into it
  virtual ~EditDraft() = default;

  // In the order in which they are written and told.
  const std::vector<EditField>& fields() const { return fields_; }
  // Throws when there is none of that name.
  const EditField& field(std::string_view name) const;
  bool isChanged() const;

  // What forbids applying it; empty when nothing does. Here: that nothing has changed.
  virtual std::string why() const;
  // Raises the markers of what differs and writes it.
  ChangeLines apply();

  StoryInfo& story;

 protected:
  // The reference lasts until the next field is added.
  EditField& add(EditField field) { return fields_.emplace_back(std::move(field)); }
  // Of what differs, which it gives.
  std::vector<const EditField*> raiseMarkers() const;

 private:
  std::vector<EditField> fields_;
};

// The draft of one record: `copy` lies in no table and no index, so its setters keep their bounds and touch nothing else.
template <class Rec, class RowOf> class RecordDraft : public EditDraft {
  RowOf row_;

 public:
  explicit RecordDraft(Rec record) : EditDraft(record.story()), row_(*record), live(record), copy(&row_) {
    row_.place = 0;
  }

  std::string why() const override { return live ? EditDraft::why() : "数据异常。"; }

  const Rec live, copy;

 protected:
  // A value that is compared and carried over as a whole: get(record), set(record, value), and tell(before, after)
  // for its line, which may be empty. The caller adds `text` and `input`.
  template <class Get, class Set, class Tell>
  EditField& addValue(std::string name, std::string label, Get get, Set set, Tell tell) {
    return add({.name = std::move(name),
                .label = std::move(label),
                .differs = [this, get] { return get(live) != get(copy); },
                .write =
                    [this, get, set, tell](ChangeLines& lines) {
                      const auto before = get(live);
                      set(live, get(copy));
                      if (std::string line = tell(before, get(live)); !line.empty()) lines.push_back(std::move(line));
                    }});
  }

  struct Number {
    std::function<double(Rec)> get;
    std::function<void(Rec, double)> set;
  };
  template <class T> static Number column(T RowOf::*member) {
    return {[member](Rec record) -> double { return (*record).*member; },
            [member](Rec record, double value) { record.edit().*member = static_cast<T>(value); }};
  }
  // A number for the keypad, shown in plain digits; `tell` gets the change, which is never 0.
  EditField& addNumber(std::string name, std::string label, Number number, double min, double max,
                       std::function<std::string(double change)> tell) {
    EditField& added =
        addValue(std::move(name), std::move(label), number.get, number.set,
                 [tell](double before, double after) { return before == after ? "" : tell(after - before); });
    added.text = [this, number] { return numberText(number.get(copy)); };
    added.input = [this, number, min, max]() -> EditInput {
      return AmountInput{min, max, number.get(copy), [this, number](double value) { number.set(copy, value); }};
    };
    return added;
  }

  // One of a list of codes. `nameOf` calls a code by its name, which `tell` gets.
  EditField& addCode(std::string name, std::string label, std::function<Id&(RowOf&)> code,
                     std::function<std::string(Id)> nameOf, ChoiceInput asking,
                     std::function<std::string(const std::string&)> tell) {
    const auto get = [code](Rec record) { return code(record.edit()); };
    const auto set = [code](Rec record, Id id) { code(record.edit()) = id; };
    EditField& added = addValue(std::move(name), std::move(label), get, set,
                                [nameOf, tell](Id, Id after) { return tell(nameOf(after)); });
    added.text = [this, get, nameOf] { return nameOf(get(copy)); };
    asking.set = [this, set](const EditChoice& choice) { set(copy, choice.id); };
    added.input = [asking]() -> EditInput { return asking; };
    return added;
  }

  // A column of text; of `asking`, the title and the limits count. `tell` gets the new text.
  EditField& addText(std::string name, std::string label, std::string RowOf::*member, TextInput asking,
                     std::function<std::string(const std::string&)> tell) {
    const auto get = [member](Rec record) { return (*record).*member; };
    const auto set = [member](Rec record, const std::string& text) { record.edit().*member = text; };
    EditField& added = addValue(std::move(name), std::move(label), get, set,
                                [tell](const std::string&, const std::string& after) { return tell(after); });
    added.text = [this, get] { return get(copy); };
    added.input = [this, get, set, asking]() -> EditInput {
      TextInput input = asking;
      input.text = get(copy);
      input.set = [this, set](const std::string& text) { set(copy, text); };
      return input;
    };
    return added;
  }
};
