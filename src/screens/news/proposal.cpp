/*
 * Shows a faction's proposal in a small window and turns the player's choice into a single yes or
 * no. The text, the ruler and the faction's key figures are filled in first. Both answer buttons
 * go through decide, which stores the answer and closes the window. The answer is handed over from
 * the closing callback alone, so a close by other means reports the stored default, a no.
 */
#include "screens/news/proposal.hpp"

#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/relations.hpp"
#include "realm/world/faction/scores.hpp"
#include "screens/factions/faction_information.hpp"
#include "screens/factions/faction_summary.hpp"
#include "stage/window.hpp"
#include "store/story.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/officers/manners.hpp"
#include "toolkit/officers/presence.hpp"
#include "toolkit/tables/cells.hpp"
#include "toolkit/tables/key_figures.hpp"

using namespace stage;

namespace {

class ShowLeague2ReadyWin : public Window {
 public:
  ShowLeague2ReadyWin(Influence faction, std::string content, std::function<void(bool)> answered)
      : Window({.layout = "news/showleague2ready",
                .veil = .8,
                .closesAtVeil = false,
                .closesAtBack = false,
                .place = small}),
        faction_(faction),
        content_(std::move(content)) {
    // Set in the constructor, so that it is in place before the window can close. It reads
    // isAccepted_ at the time of closing, not now.
    closed = [this, answered = std::move(answered)] { answered(isAccepted_); };
  }

 private:
  void fill() override {
    text("content", saidToPlayer(content_));
    button("confirm", [this] { decide(true); });
    button("cancel", [this] { decide(false); });
    button(
        "map", [this] { openInfluenceInformation(faction_, false); }, bool(faction_));
    show("ruler", bool(faction_.Leader()));
    // Everything in describe reads through the faction, so an empty one must not get there.
    if (faction_) describe();
  }

  void describe() {
    if (const Hero ruler = faction_.Leader()) {
      putPortrait(piece<Holder>("hero_icon"), ruler);
      texts({{"ruler.hero_name", ruler.FullName()}, {"ruler.flag", faction_->FlagName}});
    }
    texts({{"title", getNameLine(faction_)}, {"city", getHoldingsText(faction_)}});
    // The tie and the friendliness are both taken from the player's faction towards the proposing
    // one.
    const Influence player = faction_.story().player();
    texts({{"tie", tieCell(player, faction_).text},
           {"friendly", numberText(getInfluenceFriendly2League(player, faction_->ID))}});
    putKeyFigures(piece<Holder>("figures"),
                  {{"people", "人口", getPeopleCount(faction_)},
                   {"officer", "官员", static_cast<double>(getInfluenceHero(faction_).size())},
                   {"men", "兵力", getArmyCount(faction_)},
                   {"money", "金钱", faction_->Money, "两"},
                   {"food", "粮食", faction_->Food, "石"}});
  }

  void decide(bool yes) {
    // Must come before close, whose callback reads it.
    isAccepted_ = yes;
    close();
  }

  Influence faction_;
  std::string content_;
  bool isAccepted_ = false;
};

}  // namespace

void openProposal(Influence faction, std::string content, std::function<void(bool)> answered) {
  open<ShowLeague2ReadyWin>(global().winContainer, faction, std::move(content), std::move(answered));
}
