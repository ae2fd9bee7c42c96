#include "stage/multi_loader.hpp"

#include "base/files.hpp"
#include "base/folders.hpp"
#include "stage/layout.hpp"
#include "stage/pieces.hpp"
#include "stage/stage.hpp"

namespace stage {

namespace {

Ref makePicture(const std::string& url, const Placing& placing) {
  const Size natural = placing.width > 0 && placing.height > 0 ? Size{} : pictureSize(url);
  auto picture = std::make_shared<Picture>(url, placing.width > 0 ? placing.width : natural.w,
                                           placing.height > 0 ? placing.height : natural.h);
  picture->fit = placing.fit;
  return picture;
}

Ref makeLayout(std::string source, const std::string& file, const Placing& placing, Stage* stage) {
  try {
    const auto layout = parseLayout(std::move(source), file);
    if (placing.width > 0) layout->scaleX = placing.width / layout->designWidth;
    if (placing.height > 0) layout->scaleY = placing.height / layout->designHeight;
    return layout;
  } catch (const LayoutError& error) {
    if (stage) stage->fault(error.what());
    return std::make_shared<Node>();
  }
}

}  // namespace

Node& MultiLoader(const std::string& url, Node& container, Placing placing) {
  Stage* stage = container.stage();
  const std::string file = url + ".xml";
  auto source = url.starts_with("layouts/") ? readFile(getFilePath2(file)) : std::nullopt;
  const Ref made = source ? makeLayout(std::move(*source), file, placing, stage) : makePicture(url, placing);
  Node& content = container.add(made, placing.x, placing.y);
  content.alpha = stage && placing.fade > 0 ? 0 : placing.alpha;
  if (!stage || !(placing.fade > 0 || placing.done)) return content;
  auto arrived = [stage, &content, placing] {
    if (placing.fade <= 0) return placing.done();
    stage->clock.tween(content, &Node::alpha, placing.alpha, placing.fade, Ease::circIn, placing.done);
  };
  auto* picture = dynamic_cast<Picture*>(&content);
  picture ? picture->whenLoaded(arrived) : stage->clock.later(content, arrived);
  return content;
}

}  // namespace stage
