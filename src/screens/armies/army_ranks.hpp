#pragma once
// A window that shows who is in an army: its layout includes armies/officers, and has the holder "units".
#include "stage/window.hpp"
#include "store/records.hpp"

class RanksWindow : public stage::Window {
 protected:
  explicit RanksWindow(Form form) : Window(std::move(form)) {}
  // Without an army it shows nothing.
  void putRanks(Army army);
};
