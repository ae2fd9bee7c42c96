#pragma once
// An area whose content scrolls up and down: by wheel and bar on a desktop, by dragging on a phone. Pulled beyond an
// end, it glides back.
#include "stage/pieces.hpp"

namespace stage {

class EasingAction : public Piece {
 public:
  explicit EasingAction(double w = 0, double h = 0);
  Node& content() const { return *content_; }  // named "content"

  void refreshScrollBar();  // measures anew: call it after the content has changed
  void scroll(double by);   // positive: towards the beginning; never beyond an end
  void scrollTo(double y);  // the content's y; 0 at the beginning
  double overflow() const { return overflow_; }
  bool scrolls() const { return overflow_ > 0; }

 protected:
  virtual double contentHeight() const;
  virtual void moved() {}  // the content has moved, or was measured
  bool onBar(const Node& node) const { return bar_->contains(node) || track_->contains(node); }

 private:
  void pull(double by);
  void settle();
  void follow();
  void dragBar();
  void dragContent();
  void step();
  double pointerY() const;
  double barTravel() const;

  Node* content_;
  Node* bar_;
  Node* track_;
  double overflow_ = 0, shownAt_ = 0;
  std::optional<double> fingerY_;  // while a finger is down
};

}  // namespace stage
