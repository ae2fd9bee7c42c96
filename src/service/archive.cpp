#include "service/archive.hpp"

#include <iconv.h>
#include <zip.h>

#include <algorithm>
#include <optional>
#include <utility>

#include "base/files.hpp"
#include "base/folders.hpp"

namespace fs = std::filesystem;

namespace {

std::optional<std::string> inUtf8(std::string text, const char* encoding) {
  const iconv_t converter = iconv_open("UTF-8", encoding);
  if (converter == iconv_t(-1)) return {};
  std::string converted(2 * text.size(), 0);
  char *from = text.data(), *to = converted.data();
  size_t left = text.size(), room = converted.size();
  const bool isWhole = iconv(converter, &from, &left, &to, &room) != size_t(-1);
  iconv_close(converter);
  converted.resize(converted.size() - room);
  return isWhole ? std::optional(converted) : std::nullopt;
}

bool staysInside(const std::string& name) {
  const fs::path path = name;
  const auto isOdd = [](unsigned char letter) { return letter < ' ' || letter == ':'; };
  return !name.empty() && path.is_relative() && std::ranges::none_of(name, isOdd) &&
         std::find(path.begin(), path.end(), "..") == path.end();
}

}  // namespace

Archive::Archive(std::string bytes, Limits limits) : bytes_(std::move(bytes)), limits_(limits) {
  if (bytes_.empty()) return;  // the library would take that for a new archive
  zip_source_t* source = zip_source_buffer_create(bytes_.data(), bytes_.size(), 0, nullptr);
  zip_ = zip_open_from_source(source, ZIP_RDONLY, nullptr);
  if (!zip_) zip_source_free(source);
  else if (!isHarmless()) zip_discard(std::exchange(zip_, nullptr));
}

Archive::~Archive() {
  if (zip_) zip_discard(zip_);
}

bool Archive::isHarmless() const {
  if (size() > limits_.entries) return false;
  for (size_t entry = 0; entry < size(); ++entry)
    if (!staysInside(name(entry))) return false;
  return true;
}

size_t Archive::size() const { return zip_ ? size_t(zip_get_num_entries(zip_, 0)) : 0; }

// Chinese systems write names in their own encoding, and do not say so.
std::string Archive::name(size_t entry) const {
  const char* raw = zip_get_name(zip_, entry, ZIP_FL_ENC_RAW);
  if (!raw) return "";
  std::optional<std::string> name = inUtf8(raw, "UTF-8");
  if (!name) name = inUtf8(raw, "GBK");
  if (name) std::ranges::replace(*name, '\\', '/');
  return name.value_or("");
}

bool Archive::unpack(size_t entry, const fs::path& folder) {
  if (fs::path(name(entry)).filename() == ".DS_Store") return true;
  const fs::path target = pathInside(folder, name(entry));
  if (target.empty()) return false;
  if (isFolder(entry)) {
    std::error_code error;
    fs::create_directories(target, error);
    return !error;
  }
  const std::unique_ptr<zip_file_t, decltype(&zip_fclose)> file(zip_fopen_index(zip_, entry, 0), zip_fclose);
  if (!file) return false;
  std::string content;
  char buffer[1 << 16];
  zip_int64_t read = 0;
  while ((read = zip_fread(file.get(), buffer, sizeof buffer)) > 0) {  // counted as it comes: the header may lie
    content.append(buffer, size_t(read));
    inflated_ += size_t(read);
    if (content.size() > limits_.entryBytes || inflated_ > limits_.allBytes) return false;
  }
  return read == 0 && !replaceFile(target, content);
}
