// A picture as a job of the builder.
#pragma once
#include <span>

#include "art/brush/picture.hpp"
#include "art/table.hpp"
#include "builder/frame/step.hpp"

namespace builder {

// Tells the painters where their tables and typefaces lie. Before any step runs.
void preparePainters(const fs::path& content);

// The code of the brush and of these folders of src/art.
Key paintersKey(std::initializer_list<std::string_view> folders);
// The words of lines, without their comments.
Key withRows(Key, std::span<const art::Row>);
Key withTablesIn(Key, const std::string& folder);

struct Painting {
  std::vector<std::string> paths;  // without their ending: the same picture lies at each
  Key key;
  std::function<art::Picture()> paint;
  double seconds = .1;
  int quality = 84;

  struct Offshoot {  // a smaller copy, a detail
    std::string path;
    std::function<art::Picture(const art::Picture&)> derive;
  };
  std::vector<Offshoot> offshoots;
};
void addPainting(Step&, Painting);

}  // namespace builder
