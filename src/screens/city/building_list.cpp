#include "screens/city/building_list.hpp"

#include "base/number_text.hpp"
#include "base/text.hpp"
#include "realm/affairs/governing/buildings.hpp"
#include "realm/affairs/treasury/income.hpp"
#include "realm/world/city/attached.hpp"
#include "realm/world/faction/resources.hpp"
#include "realm/world/goods/speciality.hpp"
#include "screens/city/building.hpp"
#include "screens/city/building_effects.hpp"
#include "screens/lists/goods.hpp"
#include "stage/painter.hpp"
#include "stage/put.hpp"
#include "stage/rich.hpp"
#include "stage/theme.hpp"
#include "stage/window.hpp"
#include "store/story.hpp"
#include "toolkit/global/announcement.hpp"
#include "toolkit/global/changes.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/officers/manners.hpp"
#include "toolkit/orders/makers.hpp"
#include "toolkit/pictures/album.hpp"
#include "toolkit/tables/cells.hpp"
#include "toolkit/tables/table_view.hpp"

using namespace stage;

namespace {

// Painted at the size at which it is seen, in the middle of its box.
class BuildingPicture : public Piece {
 public:
  BuildingPicture(double w, double h, const art::places::Building& building) : Piece(w, h), building_(building) {}

  void paint(Painter& painter, const View& view) override {
    constexpr double inked = .75;  // of its sheet's height, at most
    const Box sheet = getBuildingSheet(building_);
    const double scale = std::min(h / (inked * sheet.h), w / sheet.w) * view.scaleY;
    const auto draw = [&building = building_, scale] {
      art::Picture ink = art::cropped(art::places::paint(building, {}, false, art::places::Mark::none, scale));
      ink.foot = {std::round(ink.width() / 2.), std::round(ink.height() / 2.)};
      return release(std::move(ink));
    };
    const std::string key = fmt::format("building {} {:.3f}", building_.code, scale);
    if (painter.prepare(key, draw)) painter.kept(key, draw, view.moved(w / 2 * view.scaleX, h / 2 * view.scaleY));
  }

 private:
  const art::places::Building& building_;
};

TableCell stateCell(SiteState state) {
  const double order = static_cast<int>(state);
  switch (state) {
    case SiteState::ready: return {"可建", order, theme::friendly, "add"};
    case SiteState::wanting: return {"钱料不足", order, theme::warning, "warning"};
    case SiteState::standing: return {"已建成", order, theme::muted, "done"};
    case SiteState::locked: break;
  }
  return {"城池尚小", order, theme::off, "lock"};
}

FactGroup demandFacts(City city, Id look) {
  FactGroup group{.heading = "所需 / 现有", .columns = 2};
  for (const BuildingDemand& demand : getBuildingDemands(city, look)) {
    TableCell cell{demand.asked + coloured(" / " + demand.held, theme::muted), {}, demand.isMet ? 0 : theme::foe};
    std::function<void()> open;
    if (demand.good) {
      cell.picture = getSpeciality(city.story(), demand.good)->IconPath;
      open = [city, good = demand.good] { openSpecialityDetails(city, good); };
    }
    group.facts.emplace_back(demand.name, cell, open);
  }
  if (const double wages = getWagesToCome(city, {look}); wages > 0)
    group.facts.emplace_back("此后月工钱", doNumber(wages, "两"));
  group.prose = describeMakersOfLacking(city.influence(), getBuildingPrice(city.story(), {look}).goods);
  return group;
}

class BuildingListWin : public Window {
 public:
  // Without a plot it lists the city's sites.
  BuildingListWin(City city, City plot, PlayedGame game)
      : Window({.layout = "city/buildings"}), city_(city), plot_(plot), game_(game) {}

 private:
  TableView& table() { return tableIn(piece<Holder>("list"), {.rowHeight = 66, .hasFoot = false}); }
  bool takes(const std::string& key) override { return table().takes(key); }

  std::vector<CitySite> readSites() {
    held_ = getInfluenceResource(city_.influence());
    std::vector<CitySite> sites = plot_ ? std::vector<CitySite>() : getCitySites(city_);
    for (Id look : getPlotOffers(plot_)) sites.push_back({look});
    std::ranges::stable_sort(sites, {},
                             [this](const CitySite& site) { return std::pair(stateOf(site), bool(site.place)); });
    return sites;
  }
  SiteState stateOf(const CitySite& site) const { return getSiteState(city_, site, held_); }
  const LookContent& contentOf(const CitySite& site) const {
    return city_.story().reference.city_look[site.look].Content;
  }

  void opened() override {
    const auto name = [this](const CitySite& site) { return getSiteName(city_, site); };
    const auto money = [this](const CitySite& site) {
      return countCell(site.place ? 0 : contentOf(site).condition.money);
    };
    const auto state = [this](const CitySite& site) { return stateCell(stateOf(site)); };
    table().show(TableOf<CitySite>{
        .rows = [this] { return readSites(); },
        .columns = {nameColumn<CitySite>("建筑", 250, name), figureColumn<CitySite>("金钱", 170, money),
                    wordColumn<CitySite>("状况", 230, state)},
        .empty = "此地没有可建之物",
        .chose =
            [this](const std::vector<CitySite>& chosen) {
              chosen_ = chosen.empty() ? std::nullopt : std::optional(chosen.front());
              refill();
            },
        .open = [this](const CitySite& site) { take(site); }});
    table().goTo(0);
    whenChanged(*this, [this] { readAnew(); });
  }

  void fill() override {
    texts({{"title", plot_ ? getSiteName(city_, {plot_->LookID}) : "营建"},
           {"note", city_.Name() + "　金钱 " + doNumber(city_.influence()->Money)}});
    show("details", chosen_.has_value());
    Button& main = button(
        "confirm", [this] { take(*chosen_); }, chosen_.has_value());
    if (!chosen_) return;
    const CitySite& site = *chosen_;
    const std::string refusal = site.place ? "" : whyNotBuild(city_, site.look, held_);
    main.enable(refusal.empty());
    texts({{"confirm", site.isBuilt() ? "进入"
                       : site.place   ? "选择建筑"
                                      : "动工"},
           {"refusal", refusal.empty() ? coloured(saidToPlayer(built_), theme::friendly) : refusal},
           {"details.name", getSiteName(city_, site)},
           {"details.story", contentOf(site).effect.text},
           {"details.benefits", join(getBuildingBenefits(city_.story(), site.look), "，")}});
    fillPicture(site);
    putFacts(piece<EasingAction>("details.demands"),
             {site.place ? offerFacts(site.place) : demandFacts(city_, site.look)});
  }

  FactGroup offerFacts(City place) const {
    std::vector<std::string> names;
    for (Id look : getPlotOffers(place)) {
      const CitySite offer{look};
      const std::string name = unbroken(getSiteName(city_, offer));
      names.push_back(coloured(name, stateOf(offer) == SiteState::ready ? theme::friendly : theme::muted));
    }
    return {.heading = "此地可建", .prose = join(names, "　")};
  }

  void fillPicture(const CitySite& site) {
    Holder& frame = piece<Holder>("details.picture");
    frame.removeAll();
    const art::places::Building* building = art::places::findBuilding(site.look.text());
    show("details.vacant", !building);
    if (building) frame.make<BuildingPicture>(frame.w, frame.h, *building);
  }

  void take(const CitySite& site) {
    if (!site.place) return build(site.look);
    built_.clear();
    openCitySite(city_, site, game_);
  }

  // What it takes stands beside it, so there is no question.
  void build(Id look) {
    if (const std::string refusal = whyNotBuild(city_, look); !refusal.empty()) return alert(refusal);
    plot_ ? buildOnPlot(plot_, look) : buildInCity(city_, look);
    built_ = "主公，" + getSiteName(city_, {look}) + "已建成。";
    game_.changed();
    if (!plot_) return;
    close();
    announce(built_);
  }

  void readAnew() {
    table().reload();
    if (!table().hasCurrent()) table().goTo(0);
    refill();
  }

  City city_, plot_;
  std::string built_;  // the last one, in words
  const PlayedGame game_;
  Stock held_;
  std::optional<CitySite> chosen_;
};

}  // namespace

void openCitySites(City city, PlayedGame game) { open<BuildingListWin>(global().winContainer, city, City(), game); }

void openEmptyPlot(City plot, PlayedGame game) {
  open<BuildingListWin>(global().winContainer, isAttachedCity(plot), plot, game);
}

void putBuildingPicture(Holder& holder, Id look) {
  holder.removeAll();
  Put(holder).skin({0, 0, holder.w, holder.h}, "silk");
  const art::places::Building* building = art::places::findBuilding(look.text());
  holder.make<BuildingPicture>(holder.w, holder.h, building ? *building : *art::places::findBuilding(plainHall));
}
