#pragma once
// The overlay over long work. Only setLoadingText() and closeLoading() of toolkit/global/messages.hpp use it.
#include "stage/window.hpp"

class LoadingMC : public stage::Window {
 public:
  LoadingMC();
  void setLoadingText(std::string text);

 private:
  void fill() override;
  void opened() override;
  std::string nInformation;
};
