#pragma once
// The windows of an audience.
#include <memory>

#include "realm/throne/audience/audience.hpp"
#include "toolkit/global/played_game.hpp"
#include "toolkit/halls/hall_scene.hpp"

// Paints the hall, and seats the emperor.
void stageThroneHall(HallScene& hall, Hero king);
inline constexpr HallSpot courtCarpet{870, 784, 250};

void openInfluenceMeeting2King(Audience audience, PlayedGame game);
// The envoys who wait, or the lords, if any do. `answered` runs once, as it closes after an answer; then `next`, if the
// player goes on instead of shutting it.
void openCourtHearing(std::shared_ptr<Audience> audience, bool envoys, std::function<void()> answered,
                      std::function<void()> next);
void openInfluenceMeeting2King2Map(const StoryInfo& story);
void openInfluenceMeeting2King2Data(const StoryInfo& story);
