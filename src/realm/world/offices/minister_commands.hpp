#pragma once

enum class Ministry { war = 1, rites, people, taxes, officials, transport, weaving, food, markets, finance, works };

// What a minister can be told to see to. Saved games keep the number, and the texts under `AIDE.` explain it.
struct MinisterCommand {
  Ministry ministry;
  int number;
  bool operator==(const MinisterCommand&) const = default;
};

namespace ministerCommand {

inline constexpr MinisterCommand raiseLevies{Ministry::war, 1};
inline constexpr MinisterCommand forgeArms{Ministry::war, 3};
inline constexpr MinisterCommand healWounded{Ministry::war, 4};
inline constexpr MinisterCommand enlargeGranaries{Ministry::war, 5};
inline constexpr MinisterCommand levyMoreGrain{Ministry::war, 6};
inline constexpr MinisterCommand teachSkills{Ministry::war, 7};
inline constexpr MinisterCommand teachFormations{Ministry::war, 8};
inline constexpr MinisterCommand repairWalls{Ministry::war, 9};
inline constexpr MinisterCommand raiseMorale{Ministry::war, 10};
inline constexpr MinisterCommand fieldSurgeons{Ministry::war, 11};
inline constexpr MinisterCommand rewardGenerals{Ministry::war, 12};
inline constexpr MinisterCommand courtCorps{Ministry::war, 13};
inline constexpr MinisterCommand grantBadges{Ministry::war, 14};
inline constexpr MinisterCommand saveRations{Ministry::war, 15};

inline constexpr MinisterCommand gatherRitualGoods{Ministry::rites, 1};
inline constexpr MinisterCommand holdLateSacrifices{Ministry::rites, 2};
inline constexpr MinisterCommand enrichLandmarks{Ministry::rites, 3};
inline constexpr MinisterCommand tendLandmarks{Ministry::rites, 4};
inline constexpr MinisterCommand collectFromHalls{Ministry::rites, 5};
inline constexpr MinisterCommand courtAllies{Ministry::rites, 6};
inline constexpr MinisterCommand courtVassals{Ministry::rites, 7};
inline constexpr MinisterCommand courtOverlord{Ministry::rites, 8};
inline constexpr MinisterCommand estrangeOthers{Ministry::rites, 9};
inline constexpr MinisterCommand releaseVassals{Ministry::rites, 10};
inline constexpr MinisterCommand leaveLeagues{Ministry::rites, 11};
inline constexpr MinisterCommand arrangeMarriage{Ministry::rites, 12};

inline constexpr MinisterCommand raiseLivelihood{Ministry::people, 1};
inline constexpr MinisterCommand attractSettlers{Ministry::people, 2};
inline constexpr MinisterCommand foundClinics{Ministry::people, 3};
inline constexpr MinisterCommand fosterPainting{Ministry::people, 4};
inline constexpr MinisterCommand prolongLives{Ministry::people, 5};
inline constexpr MinisterCommand calmPeople{Ministry::people, 6};

inline constexpr MinisterCommand taxLandowners{Ministry::taxes, 1};
inline constexpr MinisterCommand taxMerchants{Ministry::taxes, 2};
inline constexpr MinisterCommand taxWorkshops{Ministry::taxes, 3};
inline constexpr MinisterCommand taxTheIdle{Ministry::taxes, 4};
inline constexpr MinisterCommand taxTreasuries{Ministry::taxes, 5};
inline constexpr MinisterCommand shareAbacuses{Ministry::taxes, 6};

inline constexpr MinisterCommand exposeCrime{Ministry::officials, 1};
inline constexpr MinisterCommand raiseLoyalty{Ministry::officials, 2};
inline constexpr MinisterCommand raiseOpinion{Ministry::officials, 3};
inline constexpr MinisterCommand raiseCloseness{Ministry::officials, 4};
inline constexpr MinisterCommand restoreHealth{Ministry::officials, 5};
inline constexpr MinisterCommand schoolChildren{Ministry::officials, 6};

inline constexpr MinisterCommand chargePostHouses{Ministry::transport, 1};
inline constexpr MinisterCommand chargeCanals{Ministry::transport, 2};
inline constexpr MinisterCommand relieveCities{Ministry::transport, 3};
inline constexpr MinisterCommand requisitionGrain{Ministry::transport, 4};
inline constexpr MinisterCommand stockPasses{Ministry::transport, 5};
inline constexpr MinisterCommand stockPorts{Ministry::transport, 6};
inline constexpr MinisterCommand buyGrain{Ministry::transport, 7};
inline constexpr MinisterCommand sellGrain{Ministry::transport, 8};

inline constexpr MinisterCommand moreOre{Ministry::weaving, 1};
inline constexpr MinisterCommand moreCrafts{Ministry::weaving, 2};
inline constexpr MinisterCommand moreClothing{Ministry::weaving, 3};
inline constexpr MinisterCommand moreJewels{Ministry::weaving, 4};
inline constexpr MinisterCommand moreWeapons{Ministry::weaving, 5};
inline constexpr MinisterCommand moreElixirs{Ministry::weaving, 6};
inline constexpr MinisterCommand importCrafts{Ministry::weaving, 7};
inline constexpr MinisterCommand importClothing{Ministry::weaving, 8};

inline constexpr MinisterCommand moreStaples{Ministry::food, 1};
inline constexpr MinisterCommand moreIncense{Ministry::food, 2};
inline constexpr MinisterCommand moreDelicacies{Ministry::food, 3};
inline constexpr MinisterCommand moreDrink{Ministry::food, 4};
inline constexpr MinisterCommand improveSoil{Ministry::food, 5};
inline constexpr MinisterCommand shareOxen{Ministry::food, 6};
inline constexpr MinisterCommand importDelicacies{Ministry::food, 7};
inline constexpr MinisterCommand importDrink{Ministry::food, 8};

inline constexpr MinisterCommand clearGlut{Ministry::markets, 1};
inline constexpr MinisterCommand supplyTowns{Ministry::markets, 2};
inline constexpr MinisterCommand supplyVillages{Ministry::markets, 3};
inline constexpr MinisterCommand supplyPorts{Ministry::markets, 4};
inline constexpr MinisterCommand supplyPasses{Ministry::markets, 5};
inline constexpr MinisterCommand adoptFromMarkets{Ministry::markets, 6};
inline constexpr MinisterCommand adoptFromLandmarks{Ministry::markets, 7};
inline constexpr MinisterCommand releaseOverflow{Ministry::markets, 8};
inline constexpr MinisterCommand offerOverflow{Ministry::markets, 9};

inline constexpr MinisterCommand drawFromTowns{Ministry::finance, 1};
inline constexpr MinisterCommand drawFromVillages{Ministry::finance, 2};
inline constexpr MinisterCommand drawFromPorts{Ministry::finance, 3};
inline constexpr MinisterCommand spreadFromCapitals{Ministry::finance, 4};
inline constexpr MinisterCommand shelveJewels{Ministry::finance, 5};
inline constexpr MinisterCommand shelveGroceries{Ministry::finance, 6};
inline constexpr MinisterCommand shelveElixirs{Ministry::finance, 7};
inline constexpr MinisterCommand buyFromThePenniless{Ministry::finance, 8};
inline constexpr MinisterCommand sellToTheRich{Ministry::finance, 9};

inline constexpr MinisterCommand hireLabourers{Ministry::works, 1};
inline constexpr MinisterCommand collectForWorks{Ministry::works, 2};
inline constexpr MinisterCommand collectForRoads{Ministry::works, 3};
inline constexpr MinisterCommand collectForTheWall{Ministry::works, 4};
inline constexpr MinisterCommand collectForSchools{Ministry::works, 5};
inline constexpr MinisterCommand collectForTemples{Ministry::works, 6};
inline constexpr MinisterCommand payGraduates{Ministry::works, 7};
inline constexpr MinisterCommand payTenants{Ministry::works, 8};
inline constexpr MinisterCommand payConscripts{Ministry::works, 9};
inline constexpr MinisterCommand payPassGuards{Ministry::works, 10};
inline constexpr MinisterCommand payExporters{Ministry::works, 11};

}  // namespace ministerCommand
