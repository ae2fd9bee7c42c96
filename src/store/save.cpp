#include <fmt/format.h>

#include <future>

#include "base/clock.hpp"
#include "base/log.hpp"
#include "base/version.hpp"
#include "store/file.hpp"
#include "store/table_file.hpp"

namespace {

// What the error log calls a table, and how far the progress text stands when its turn comes.
struct Station {
  std::string_view table, label;
  int percent = 99;
};
constexpr Station stations[] = {
    {"config", "基本信息", 0},
    {"hero", "武将信息", 5},
    {"army", "部队信息", 15},
    {"city", "据点信息", 30},
    {"influence", "政权信息", 40},
    {"hero_icon", "武将头像信息", 50},
    {"influence_league", "政权结盟信息", 60},
    {"item", "宝物信息", 75},
    {"round_action", "回合行动信息", 80},
    {"information_statistics", "年度统计信息", 82},
    {"player_achievement", "玩家成就信息", 84},
    {"thumb_vicissitude", "兴亡路地图信息", 86},
    {"information_vicissitude", "兴亡路信息", 88},
    {"city_data", "城市统计信息", 95},
    {"map", "地图信息", 96},
    {"influence_development", "发展史信息", 99},
};

Station stationOf(const AnyTable& table) {
  for (const Station& station : stations)
    if (station.table == table.name) return station;
  return {};
}

}  // namespace

Steps saveStory(StoryInfo& story, std::filesystem::path file, std::string& error, std::string key) {
  error.clear();
  co_yield "正在保存...";
  story.config->SaveTime = timeText();
  story.config->Version = getGameVersion();
  Station station;
  std::string progress;
  try {
    if (story.reference.city_look.empty()) throw std::logic_error("only the summary of this game was loaded");
    TableWriter writer;
    for (const AnyTable* table : story.tables) {
      station = stationOf(*table);
      progress = fmt::format("正在保存...{}%", station.percent);
      co_yield progress;
      for (Steps rows = writer.add(*table); rows.next();) co_yield rest;
    }
    station = {};
    co_yield "正在保存...100%";
    // Checking, sealing and writing cannot be interrupted: a thread of their own does them.
    std::future<void> written = std::async(std::launch::async, [&] { writer.finish(file, key); });
    while (written.wait_for(std::chrono::milliseconds(1)) != std::future_status::ready) co_yield rest;
    written.get();
    co_yield "保存中...100%";
  } catch (const std::exception& failure) {
    error = messageFor(failure, savingFailed);
    Log(fmt::format("{}异常: {}", station.label, failure.what()));
  }
}

std::string saveData(StoryInfo& story, const std::filesystem::path& file, std::string key) {
  std::string error;
  saveStory(story, file, error, std::move(key)).finish();
  return error;
}
