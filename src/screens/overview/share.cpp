#include "screens/overview/share.hpp"

#include "base/folders.hpp"
#include "stage/aside.hpp"
#include "stage/painter.hpp"
#include "stage/window.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"

using namespace stage;

namespace {

std::filesystem::path getFreshPictureFile() {
  const std::filesystem::path folder = dataFolder() / "pictures";
  std::error_code failure;  // shows when the picture is written
  std::filesystem::create_directories(folder, failure);
  for (int number = 1;; ++number)
    if (auto file = folder / ("realm-" + std::to_string(number) + ".png"); !std::filesystem::exists(file, failure))
      return file;
}

class Share2InfluenceMapWin : public Window {
 public:
  Share2InfluenceMapWin(Node& shown, std::function<void()> done)
      : Window({.layout = "overview/share", .veil = 0, .place = bottom}), shown_(shown.shared_from_this()) {
    closed = std::move(done);
  }

 private:
  void fill() override {
    button("cancel", [this] { close(); });
    button("confirm", [this] { save(); });
  }

  void save() {
    const int width = stage()->pixelsWide(), height = stage()->pixelsHigh();
    const Surface picture = stage::own(newSurface(CAIRO_FORMAT_RGB24, width, height));
    Painter& painter = stage()->painter;
    painter.complete(picture.get(), [&] { shown_->draw(painter, {.clip = {0, 0, 1. * width, 1. * height}}); });
    const std::string file = getFreshPictureFile().string();
    const auto isSaved = std::make_shared<bool>();
    aside(
        layer(),
        [picture, file, isSaved] {
          *isSaved = cairo_surface_write_to_png(picture.get(), file.c_str()) == CAIRO_STATUS_SUCCESS;
        },
        [file, isSaved] {
          addInformationWin({.content = *isSaved ? "舆图已保存：" + file : "保存失败。请检查磁盘空间和文件夹的权限。"});
        });
    close();
  }

  Ref shown_;
};

}  // namespace

void openShare(Node& shown, std::function<void()> closed) {
  open<Share2InfluenceMapWin>(global().winContainer, shown, std::move(closed));
}
