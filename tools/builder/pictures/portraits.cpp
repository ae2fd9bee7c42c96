/*
 * Plans a large portrait and a small one, at two fifths of its size, for each row of the people
 * tables. People from people/pool.txt get a second such pair that shows them as elders.
 */
#include "art/likeness/likeness.hpp"
#include "art/people/portrait.hpp"
#include "builder/pictures/painting.hpp"
#include "builder/pictures/pictures.hpp"

namespace builder {

void planPortraits(Step& step) {
  // The scale of the small copies is set in this file, outside the painters' folders, so this code
  // belongs in the key as well.
  const Key painters = paintersKey({"people"}).code("tools/builder/pictures/portraits");
  const auto shrink = [](const art::Picture& large) { return art::scaled(large, .4); };
  for (const std::string& table : art::tablesIn("people"))
    for (const art::Row& row : art::readTable(table)) {
      const art::people::Person person = art::people::readPerson(row);
      const std::string path = "images/role/promote/" + person.name;
      Painting painting{{path}, painters.text(row.text()), [person] { return art::people::paint(person); }};
      if (person.name == "waiter") painting.paths.push_back("images/waiter");
      painting.offshoots = {{path + "s", shrink}};
      addPainting(step, std::move(painting));
      if (table != "people/pool.txt") continue;
      art::people::Person elder = person;
      elder.elder = true;
      const std::string later = "images/role/elder/" + person.name;
      // The elder comes from the same row as the younger portrait, so kElder is added to the words
      // to mark the difference in the key.
      addPainting(step, {.paths = {later},
                         .key = painters.text(row.text() + art::likeness::kElder),
                         .paint = [elder] { return art::people::paint(elder); },
                         .offshoots = {{later + "s", shrink}}});
    }
}

}  // namespace builder
