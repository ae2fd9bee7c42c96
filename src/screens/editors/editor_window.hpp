#pragma once
// The frame of every editor. Its layout has the buttons "confirm" and "cancel", and "help" if there is a page.
#include <memory>

#include "realm/game/editing/draft.hpp"
#include "screens/editors/refresh.hpp"
#include "screens/games/leaving.hpp"
#include "stage/window.hpp"

class EditorWindow : public stage::Window, public UnsavedWork {
 public:
  std::string loss() const override;

 protected:
  // `applied` is called once, after the draft has been written; never when it is dropped.
  EditorWindow(std::string layout, std::shared_ptr<EditDraft> draft, int helpPage, Refresh applied);

  // Wires the frame and calls putFields(). An editor that shows more overrides it and calls it first.
  void fill() override;
  // A text that is named like a field shows it, and a button "select_" + name opens its picker:
  // <value name="tax" open="select_tax">. `within` is "page." for those in a clip of that name.
  void putFields(const std::string& within = "");

  // Opens the field's picker; the window shows the answer.
  void ask(const EditField& field);
  // Rich: the pending value, marked when it is not the record's.
  static std::string shown(const EditField& field);
  // Tells what has been written, calls the opener and closes.
  void finish(const ChangeLines& lines);

  template <class D> D& draft() const { return static_cast<D&>(*draft_); }

 private:
  void confirmDraft();
  void askToDrop();

  std::shared_ptr<EditDraft> draft_;
  int helpPage_;
  Refresh applied_;
  bool veilPressed_ = false;
};
