// Stand-ins: whoever writes one of these windows takes its line out.
#include "screens/to_come.hpp"

#include "screens/officers/naming.hpp"

void openNaming(Hero child, std::function<void()> closed) {
  notYet("取名", "恭喜主公，" + child.Father().FullName() + "喜得麟儿，已取名【" + child.FullName() + "】。",
         std::move(closed));
}
