#include "service/service_settings.hpp"

#include "base/files.hpp"
#include "base/folders.hpp"
#include "base/numbers.hpp"
#include "service/reply.hpp"

namespace {

void readAddress(const Reply& value, std::string& address) {
  if (!value) return;
  address = value.text();
  if (!address.empty() && !address.ends_with('/')) address += '/';
}

void read(const std::filesystem::path& path, ServiceSettings& settings) {
  const Reply file = Reply::parse(readFile(path).value_or(""));
  readAddress(file["service"], settings.service);
  readAddress(file["site"], settings.site);
  for (const Reply& host : file["storage_hosts"].list()) settings.storageHosts.push_back(host.text());
  if (const int seconds = toInt(file["patience_seconds"].number()); seconds > 0) settings.patienceSeconds = seconds;
  if (file["minors_check"]) settings.checksMinors = file["minors_check"].isTrue();
  if (file["reports"]) settings.sendsReports = file["reports"].isTrue();
  const Reply words = file["sign_words"];
  for (const std::string& request : words.names()) settings.signWords[request] = words[request.c_str()].text();
}

}  // namespace

ServiceSettings loadServiceSettings() {
  ServiceSettings settings;
  read(shippedAssetFolder() / "constants/service.json", settings);
  read(dataFolder() / "service.json", settings);
  return settings;
}
