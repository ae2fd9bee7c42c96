#include "screens/city/city_titles.hpp"

#include "base/lists.hpp"
#include "realm/world/city/place.hpp"
#include "stage/put.hpp"
#include "stage/theme.hpp"
#include "toolkit/global/texts.hpp"
#include "toolkit/tables/cells.hpp"

namespace {

struct Title {
  int number = 0;
  std::string name, meaning;
  City holder;
};

std::string emblemOf(int title) { return fmt::format("images/citytitle/{}", title); }

// Those that a city has won, the player's first.
std::vector<Title> titlesOf(const StoryInfo& story) {
  auto meanings = readTexts("TITLE.");
  const auto holders = story.cities.where([](City city) { return !city->extra.city_title.empty(); });
  std::vector<Title> titles;
  int number = 0;
  for (const auto& row : story.reference.city_title) {
    ++number;
    const auto holder =
        std::ranges::find_if(holders, [number](City city) { return contains(city->extra.city_title, number); });
    if (holder != holders.end()) titles.push_back({number, row.Name, meanings[row.ID.text()].Content, *holder});
  }
  std::ranges::stable_sort(titles, std::greater(), [](const Title& title) { return isCity2Player(title.holder); });
  return titles;
}

TableCell nameCell(const Title& title) {
  return {.text = title.name,
          .key = 1. * title.number,
          .colour = isCity2Player(title.holder) ? stage::theme::own : 0,
          .picture = emblemOf(title.number)};
}

}  // namespace

void openCityTitles(const StoryInfo& story, std::function<void()> closed) {
  const TableOf<Title> table{
      .rows = [&story] { return titlesOf(story); },
      .columns = {nameColumn<Title>("称号", 290, nameCell),
                  wordColumn<City>("城池", 170, cityCell).of<Title>(&Title::holder),
                  wordColumn<Title>("势力", 210,
                                    [](const Title& title) { return factionCell(title.holder.influence()); }),
                  wordColumn<Title>("评定与恩赏", 1040, &Title::meaning)},
      .counted = "项"};
  openTable({.title = "城市称号",
             .tabs = {table},
             .note = "每年一月下旬评定，不得蝉联",
             .closed = std::move(closed),
             .rowHeight = 91});
}

void putCityTitles(stage::Holder& holder, City city) {
  holder.removeAll();
  const std::vector<int>& titles = city->extra.city_title;
  double x = (holder.w - double(titles.size()) * holder.h) / 2;
  for (int title : titles) {
    stage::Put(holder).picture({x, 0, holder.h, holder.h}, emblemOf(title));
    x += holder.h;
  }
}
