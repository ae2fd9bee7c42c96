#include "realm/world/offices/ministers.hpp"

#include <fmt/format.h>

#include "screens/officers/hero_details.hpp"
#include "screens/steward/steward.hpp"
#include "stage/put.hpp"
#include "stage/rich.hpp"
#include "stage/theme.hpp"
#include "stage/window.hpp"
#include "store/story.hpp"
#include "toolkit/dialogs/officer_picker.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/texts.hpp"
#include "toolkit/officers/presence.hpp"
#include "toolkit/tables/choice_list.hpp"
#include "toolkit/tables/key_figures.hpp"
#include "toolkit/tables/officer_columns.hpp"
#include "toolkit/tables/table_view.hpp"

using namespace stage;

namespace {

class InfluenceAssistantWin : public Window {
 public:
  InfluenceAssistantWin(Influence faction, Ministry first)
      : Window({.layout = "steward/ministers", .veil = .8}), faction_(faction) {
    posts_.chooseNext(int(first) - 1);
  }

 private:
  Ministry slot() const { return Ministry(posts_.chosen() + 1); }
  bool takes(const std::string& key) override { return !stage()->focused() && posts_.takes(key); }

  void fill() override {
    posts_.fill(piece<List>("posts"), ministryCount,
                [this](const Put& on, int i, unsigned quiet) { putPost(on, Ministry(i + 1), quiet); });
    const Hero minister = getInfluenceAssistant(faction_, slot());
    const std::vector<Hero> candidates = getMinisterCandidates(faction_, slot());
    const Hero shown = minister || candidates.empty() ? minister : candidates.front();
    fillMinister(shown, bool(minister));
    putCommands();
    button("replace", [this] { chooseMinister(); }).visible = bool(minister);
    minister ? offerNextPost() : offerPost(shown);
    text("dismiss", minister ? "撤任" : "另选");
    button(
        "dismiss", [=, this] { minister ? appoint({}) : chooseMinister(); }, bool(shown));
    button(
        "details", [shown] { openHeroDetails({shown}); }, bool(shown));
  }

  void offerPost(Hero hero) {
    text("appoint", "任命");
    button(
        "appoint", [=, this] { appoint(hero); }, bool(hero));
  }

  // Once this minister has something to do.
  void offerNextPost() {
    const std::vector<Ministry> vacant = getVacantMinistries(faction_);
    const auto goOn = [=, this] { vacant.empty() ? close() : posts_.choose(int(vacant.front()) - 1); };
    text("appoint", vacant.empty() ? "确定" : "下一虚位");
    button("appoint", goOn, vacant.empty() || getCommands2InflluenceAssistant(faction_, slot()) > 0);
  }

  void putPost(const Put& on, Ministry post, unsigned quiet) const {
    constexpr double height = 60;
    const Hero minister = getInfluenceAssistant(faction_, post);
    const int commands = getCommands2InflluenceAssistant(faction_, post);
    on.text({18, 0, 140, height}, std::string(getMinisterTitle(post)), {.font = "name", .size = 32});
    if (minister)
      putCell(on, {166, 2, 176, height - 4}, heroCell(minister), {"label", 'l', quiet ? quiet : theme::pale});
    else on.text({226, 0, 104, height}, "虚位", {"label", 'l', quiet ? quiet : theme::off});
    if (commands > 0)
      on.text({330, 0, 80, height}, fmt::format("{}项", commands), {.font = "note", .align = 'r', .colour = quiet});
  }

  std::string hintFor(bool isAppointed, double spirit, int commands) const {
    if (!isAppointed) return "任命大臣之后，所选政令才会施行。";
    if (commands == 0) return coloured("尚未选定政令，他无事可办：请点选上面的条目。", theme::warning);
    return fmt::format("政令越多，效力越低：再加一项，效力为{}。", getMinisterPower(spirit, commands + 1));
  }

  // Of a vacant post, the fittest candidate.
  void fillMinister(Hero minister, bool isAppointed) {
    const double spirit = minister ? getMinisterSpirit(faction_, minister) : 0;
    const int commands = getCommands2InflluenceAssistant(faction_, slot());
    putPortrait(piece<Holder>("portrait"), minister);
    piece("portrait").alpha = isAppointed ? 1 : .5;
    show("vacant", !minister);
    const std::string name = minister ? minister.FullName() : "虚位以待";
    texts({{"post", std::string(getMinisterTitle(slot())) + (isAppointed ? "" : " · 虚位")},
           {"name", isAppointed || !minister ? name : "可任 " + name},
           {"charge", texts_[std::to_string(int(slot()))].Content},
           {"hint", hintFor(isAppointed, spirit, commands)}});
    putKeyFigures(piece<Holder>("figures"), {{"officer", "精神", spirit},
                                             {"task", "政令", double(commands), "项"},
                                             {"star", "效力", getMinisterPower(spirit, commands)}});
  }

  void putCommands() {
    constexpr double gap = 8;
    auto& cards = piece<Holder>("commands");
    cards.removeAll();
    const std::vector<MinisterCommand> commands = getMinisterCommands(slot());
    const double across = (cards.w + gap) / 2, down = (cards.h + gap) / std::ceil(double(commands.size()) / 2);
    for (std::size_t i = 0; i < commands.size(); ++i)
      putCommand(Put(cards), {double(i % 2) * across, double(i / 2) * down, across - gap, down - gap}, commands[i]);
  }

  // Its text says when it acts, and after a colon what it does.
  void putCommand(const Put& on, Box box, MinisterCommand command) {
    constexpr std::string_view colon = "：";
    constexpr double indent = 64;
    const bool isOn = getInfluenceAssistantCommand(faction_, command);
    const GameText& words = texts_[fmt::format("{}:{}", int(command.ministry), command.number)];
    const std::size_t split = words.Content.find(colon);
    const bool isDated = split != std::string::npos;
    on.skin(box, isOn ? "item.on" : "item");
    Button& card = on.button(box, "figure", "", [this, command, isOn] {
      setInfluenceAssistantCommand(faction_, command, !isOn);
      refill();
    });
    card.rename("command" + std::to_string(command.number));
    const Put face(card);
    const unsigned quiet = isOn ? theme::onVermilion : 0;
    const double width = box.w - indent - 16, line = std::min(54., box.h * .46);
    const Box head{indent, box.h / 2 - line, width, line};
    face.icon(18, box.h / 2 - 15, 30, isOn ? "yes" : "add", isOn ? theme::gold : theme::off);
    face.text(head, words.Title, {.font = "name", .size = line > 40 ? 36. : 30.});
    if (isDated) face.text(head, words.Content.substr(0, split), {.font = "note", .align = 'r', .colour = quiet});
    face.text({indent, head.y + line, width, line}, words.Content.substr(isDated ? split + colon.size() : 0),
              {.font = "note", .colour = isOn ? theme::onVermilion : theme::pale});
  }

  void chooseMinister() {
    const auto spirit = [faction = faction_](Hero hero) {
      return fmt::format("精神 {}", getMinisterSpirit(faction, hero));
    };
    const OfficerChoice choice{.heroes = getMinisterCandidates(faction_, slot()),
                               .order = OfficerChoice::asGiven,
                               .title = fmt::format("任命{}", getMinisterTitle(slot())),
                               .note = spirit};
    pickOfficers(choice, whileOpen([this](const std::vector<Hero>& chosen) {
                   if (!chosen.empty()) appoint(chosen.front());
                 }));
  }

  void appoint(Hero hero) {
    setInfluenceAssistant(faction_, slot(), hero->ID);
    refill();
  }

  const Influence faction_;
  std::map<std::string, GameText> texts_ = readTexts("AIDE.");
  ChoiceList posts_{[this] { refill(); }};
};

}  // namespace

void openMinisters(PlayedGame game) {
  const std::vector<Ministry> vacant = getVacantMinistries(game.player());
  openMinistry(vacant.empty() ? Ministry::war : vacant.front(), game);
}
void openMinistry(Ministry post, PlayedGame game) {
  open<InfluenceAssistantWin>(global().winContainer, game.player(), post);
}
