#pragma once
#include <filesystem>
#include <span>
#include <stdexcept>

#include "base/steps.hpp"
#include "store/check.hpp"
#include "store/database.hpp"

// Tables from and to a database file, plain or under a key: scenarios, saves, reference databases and lists alike.

// Why a file cannot be read or written. what() is for the error log.
struct FileError : std::runtime_error {
  FileError(std::string message, const std::string& detail) : runtime_error(detail), message(std::move(message)) {}
  std::string message;  // for the player
};

// What the player is told of a failure: a FileError's message, or else the general one.
std::string messageFor(const std::exception& failure, const char* general);

// Everything here throws FileError.
class TableReader {
 public:
  enum Extent { whole, little };
  // A plain file opens whatever the key. For a `little` of a large one it is not read whole.
  explicit TableReader(const std::filesystem::path& file, std::string_view key = "", Extent extent = whole);

  void check();  // goes through the whole file
  bool has(const AnyTable& table);
  // Adds its rows in the order in which they were written. Single values that do not fit are noted in `faults`.
  void read(AnyTable& table, std::vector<Fault>& faults);
  FileError damaged(const std::string& detail) const;

 private:
  std::string readWhole(const std::filesystem::path& file, std::string_view key) const;

  std::string name;
  std::unique_ptr<Database> database;
  std::size_t bytesRead = 0;
};

// Builds the database in memory; the file is not touched before finish(), and then replaced whole or not at all.
class TableWriter {
 public:
  TableWriter();
  // The table must not change until the steps are done. A failure here throws the engine's reason.
  Steps add(const AnyTable& table);
  void finish(const std::filesystem::path& file, std::string_view key = "");

 private:
  Database database;
};

// All of that at once: writeTables(file, story.reference.tables).
void writeTables(const std::filesystem::path& file, std::span<AnyTable* const> tables);

// What the player reads when a file could not be written, for whatever reason.
inline constexpr const char* savingFailed = "存档保存失败。";
