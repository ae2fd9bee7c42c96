#pragma once
// What the pages of many kinds of place are made of.
#include "screens/places/place_window.hpp"
#include "toolkit/orders/asking.hpp"

namespace placeFigure {
KeyFigure people(City place);
KeyFigure produce(City place);  // warns while its work is stopped
KeyFigure garrison(City place);
KeyFigure walls(City place);
KeyFigure officials(City place);
KeyFigure land(City place);
}  // namespace placeFigure

// What it makes and holds. A building's goods lie in its city.
TableOf<Id> goodsTab(City place);
// Its level, hands and money, after what `first` gives.
FactsTab placeFacts(City place, std::function<FactGroup(City)> first = {});

// Those that change something are offered to the owner alone.
namespace placeCommand {
CityCommand armies();
CityCommand officers();
CityCommand level();
CityCommand funding();
CityCommand working();
CityCommand transferCity();
CityCommand exploring();
CityCommand walls();
CityCommand defences();
// tools
CityCommand details();
CityCommand goods();
CityCommand neighbours();
CityCommand editor();
CityCommand mark(City place);
CityCommand demolition();  // of what a build team has raised
}  // namespace placeCommand

// Armies, officers, level, funding, work and, where goods can be delivered, the transfer city: after a kind's own.
std::vector<CityCommand> usualCards(std::vector<CityCommand> own = {});
// Details, goods, neighbours, the editor, and demolition.
std::vector<CityCommand> usualTools();

// A card for the owner. `note` is rich; `dead` says why it is out of use.
CityCommand ownersCommand(std::string name, std::string caption, std::string sign,
                          std::function<void(City, PlayedGame)> open, CityCommand::Words note = {},
                          CityCommand::Words dead = {});

// A portrait of 168 x 280 with name and post, or the vacant post; in place of what the holder held.
void putPostHolder(stage::Holder& holder, Hero hero, const std::string& post, std::function<void()> change);
// The same of its governor. The owner's tap appoints or dismisses him.
void putCommander(stage::Holder& holder, City place, const std::string& post, PlayedGame game);
