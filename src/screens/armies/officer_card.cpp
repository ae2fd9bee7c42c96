#include "screens/armies/officer_card.hpp"

#include "stage/put.hpp"
#include "stage/theme.hpp"
#include "toolkit/officers/presence.hpp"
#include "toolkit/tables/officer_columns.hpp"

using namespace stage;

const char* getPostName(ArmyPost post) {
  return post == ArmyPost::leader ? "主将" : post == ArmyPost::lieutenant ? "副将" : "参军";
}

void putOfficerCard(Holder& holder, ArmyPost post, Hero hero, const std::string& vacancy,
                    std::function<void()> tapped) {
  constexpr double foot = 54, nameHeight = 84, sign = 56;
  const Box picture{0, 0, holder.w, holder.h - foot};
  holder.removeAll();
  Button& card = Put(holder).button({0, 0, holder.w, holder.h}, "figure", "", tapped);
  card.rename("card");
  const Put on(card);
  on.skin(picture, "sitter");
  if (hero) {
    putPortrait(card.make<Holder>(picture.w, picture.h), hero);
    on.skin({0, picture.h - nameHeight, picture.w, nameHeight}, "fade.up");
    on.text({8, picture.h - 62, picture.w - 16, 56}, hero.FullName(), {.font = "name", .align = 'c'});
    const Column<Hero> gift = heroColumn::attribute(getPostAttribute(post));
    const TableCell value = gift.cell(hero);
    on.text({holder.w - 150, picture.h, 76, foot}, gift.head.label, {.font = "note", .align = 'r'});
    on.text({holder.w - 74, picture.h, 68, foot}, value.text, {"great", 'r', value.colour, 38});
  } else {
    if (tapped) on.icon((picture.w - sign) / 2, picture.h / 2 - sign, sign, "add", theme::off);
    on.text({0, picture.h / 2 + (tapped ? 12 : -24), picture.w, 48}, vacancy, {.font = "label", .align = 'c'});
  }
  on.skin(picture, "frame");
  on.text({6, picture.h, 90, foot}, getPostName(post), {.font = "section"});
}
