#pragma once
// The commands that find, place and reward officers. Each says itself why it cannot be given.
#include "store/records.hpp"
#include "toolkit/global/played_game.hpp"

struct MoveHero;

void openCityAppointment(City city, PlayedGame game);
void openMoveHero(City place, PlayedGame game);
void openCallHero(City place, PlayedGame game);
void openCallGeneral(City place, PlayedGame game);
void openHeroSelection(City city, PlayedGame game);
void openExaminationPreparation(City city, PlayedGame game);
void openHeroParty(City city, PlayedGame game);
void openHeroReward(City city, PlayedGame game);
// `target` and `envoy` stand chosen at first; either may be nobody.
void openEmployHero(City city, Hero target, Hero envoy, PlayedGame game);
void openHeroConferment(City city, PlayedGame game);
void openRemoveHeroConferment(City city, PlayedGame game);
void openHeroFire(City city, PlayedGame game);

// To the ruler's side, or to the army that keeps him.
void openCallCounsellor(PlayedGame game);

// The same from a row of a list.
void openConfermentOf(Id office, PlayedGame game);
void openRemovalOf(Id office, PlayedGame game);
void openRewardOf(Hero officer, PlayedGame game);
void openPartyFor(Hero guest, PlayedGame game);
void openDismissalOf(Hero official, PlayedGame game);
void openRewardWith(Item treasure, PlayedGame game);
void openRecallOf(Item treasure, PlayedGame game);
