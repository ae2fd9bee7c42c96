#include <fmt/format.h>

#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "realm/diplomacy/relations.hpp"
#include "realm/envoys/petitions.hpp"
#include "realm/faction/codes.hpp"
#include "realm/faction/faction.hpp"
#include "screens/dialogs/description.hpp"
#include "screens/dialogs/list_picker.hpp"
#include "screens/dialogs/text_entry.hpp"
#include "screens/diplomacy/audiences.hpp"
#include "screens/diplomacy/hall.hpp"
#include "screens/factions/faction_information.hpp"
#include "screens/factions/faction_summary.hpp"
#include "screens/global/global.hpp"
#include "screens/global/messages.hpp"
#include "screens/lists/cells.hpp"
#include "stage/rich.hpp"
#include "stage/theme.hpp"
#include "store/story.hpp"

using namespace stage;

namespace {

constexpr int helpOnEnvoys = 171;
constexpr EnvoyRequest petitions[] = {EnvoyRequest::prisoners, EnvoyRequest::loan,   EnvoyRequest::troops,
                                      EnvoyRequest::battle,    EnvoyRequest::breach, EnvoyRequest::title};

// What the envoy knows before he speaks.
std::string noteOn(const Embassy& embassy, EnvoyRequest petition) {
  const bool isOpen = whyNoPetition(embassy, petition).empty();
  switch (petition) {
    case EnvoyRequest::prisoners: {
      const std::size_t held = getPrisonersOf(embassy).size();
      return held ? coloured(fmt::format("我方{}人在押", held), theme::warning) : "我方无人在押";
    }
    case EnvoyRequest::loan:
      if (!isOpen) return isInDebtTo(embassy.sender, embassy.host) ? "旧债未清" : "敌国不借";
      return borrowsFood(embassy.sender) ? "借粮，年底归还" : "借钱，年底归还";
    case EnvoyRequest::troops: return "以宝物换一支精兵";
    case EnvoyRequest::battle: return "各以一城为注";
    case EnvoyRequest::breach: return isOpen ? "恐招报复" : "两家并无盟约";
    case EnvoyRequest::title: break;
  }
  return isOpen ? "献印劝进" : "没有合适的印玺";
}

class ServeMission2InfluenceWin : public HallWin {
 public:
  ServeMission2InfluenceWin(const Embassy& embassy, Id home, std::function<void()> done)
      : HallWin("diplomacy/servemission2influence"), embassy_(embassy) {
    // However it closes, he goes home: unless the game has ended with it.
    closed = [this, home, game = std::weak_ptr(global().dataStoryInfo), done = std::move(done)] {
      if (!game.expired()) endMission(embassy_, home, ruling_.value_or(Ruling()));
      done();
    };
  }

 private:
  void opened() override {
    for (const char* ground : {"scene", "band", "content", "left", "right"})
      piece(ground).on(On::click, [this](Event&) {
        if (!request_.empty()) proceed();
      });
  }

  void fill() override {
    spread();
    const auto& [envoy, sender, host] = embassy_;
    const std::string hall = host->CultureID == cultureCode::nomad ? "images/hall/steppe" : "images/hall/reception";
    setScene(ruling_ && ruling_->temper == Ruling::wrathful ? hall + "-wrath" : hall);
    seat(left, envoy);
    seat(right, host.Leader());
    texts({{"head.title", sender->InfluenceName + "出使" + host->InfluenceName},
           {"head.standing", fmt::format("{}　　与我方 {}　　友好 {}", getNameLine(host), tieCell(sender, host).text,
                                         numberText(getInfluenceFriendly2League(sender, host->ID)))}});
    piece("head").y = 24 - layout().y / layout().scaleY;
    show("choices", request_.empty());
    show("proceed", !request_.empty());
    if (ruling_) say(right, ruling_->words);
    else say(left, request_);

    for (int i = 0; EnvoyRequest petition : petitions) {
      const std::string number = std::to_string(++i);
      button("choices.option" + number, [this, petition] { choose(petition); }).alpha =
          whyNoPetition(embassy_, petition).empty() ? 1 : .5;
      text("choices.note" + number, noteOn(embassy_, petition));
    }
    button("choices.help", [] { openHelp(helpOnEnvoys); });
    button("choices.details", [this] { openInfluenceInformation(embassy_.host, false); });
    button("choices.leave", [this] { close(); });
    button("proceed", [this] { proceed(); });
  }

  void choose(EnvoyRequest petition) {
    if (const std::string why = whyNoPetition(embassy_, petition); !why.empty()) return alert(why);
    if (petition != EnvoyRequest::title) return put(petition, {});
    ListEntries seals;
    for (Item seal : getInvestitures(embassy_))
      seals.push_back({.name = seal->Name, .id = seal->ID, .emblem = {.picture = seal->IconPath}});
    pickOne("选择宝物", seals, whileOpen([this](const ListEntry& seal) {
              put(EnvoyRequest::title, embassy_.sender.story().items[seal.id]);
            }));
  }

  void put(EnvoyRequest petition, Item treasure) {
    if (!request_.empty()) return;
    petition_ = petition;
    treasure_ = treasure;
    request_ = getRequest(embassy_, petition, treasure);
    refill();
  }

  void proceed() {
    if (ruling_) return close();
    ruling_ = hearPetition(embassy_, petition_, treasure_);
    refill();
  }

  const Embassy embassy_;
  EnvoyRequest petition_{};
  Item treasure_;
  std::string request_;  // empty until one is put
  std::optional<Ruling> ruling_;
};

}  // namespace

void openEnvoyMission(StoryInfo& story, const news::EnvoyMission& mission, std::function<void()> closed) {
  const Embassy embassy{story.heroes[mission.hero], story.influences[mission.influence],
                        story.influences[mission.target_influence]};
  if (embassy.isReceived()) {
    open<ServeMission2InfluenceWin>(global().winContainer, embassy, mission.city, std::move(closed));
  } else {
    endMission(embassy, mission.city);
    closed();
  }
}

void openArmyNaming(Army army, std::function<void()> closed) {
  constexpr std::size_t longestName = 8;
  askForText({.title = "请输入部队名称", .text = army->Name, .longest = longestName, .closed = std::move(closed)},
             [army](const std::string& name) {
               if (name.empty()) return;
               army.edit().Name = name;
               alert("主公，部队已被命名为【" + name + "】。");
             });
}
