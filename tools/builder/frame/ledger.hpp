// What one step has put into an asset folder: for each job its key and its files. Safe to use from several threads.
#pragma once
#include <map>
#include <mutex>
#include <set>

#include "builder/frame/disk.hpp"

namespace builder {

class Ledger {
 public:
  Ledger(const fs::path& assets, const std::string& step);

  // Whether the job's files are all there and were made under this key. If so, they stay.
  bool keep(const std::string& job, const std::string& key);
  void note(const std::string& job, const std::string& key, std::vector<std::string> files);
  // For a run that did not see all jobs through: nothing is known to be out of use.
  void keepTheRest();
  // The files of the jobs kept or noted, and those that the step had when the run began.
  std::set<std::string> filesNow() const { return filesOf(now); }
  std::set<std::string> filesBefore() const { return filesOf(before); }
  void save() const;

 private:
  struct Line {
    std::string key;
    std::vector<std::string> files;
  };
  using Lines = std::map<std::string, Line>;
  static std::set<std::string> filesOf(const Lines&);

  fs::path assets, file;
  Lines before, now;
  std::mutex mutex;
};

}  // namespace builder
