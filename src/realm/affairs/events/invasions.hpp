#pragma once

class StoryInfo;

// The wars that come by the calendar. Each is called every round.

// The scenario's scripted invasions that are due set out (the table attack_event).
void refreshAttackEvent(StoryInfo& story);
// At each new year after the third, one or two of the player's neighbours begin to mass troops against him.
void refreshAI2AttackPlayer(StoryInfo& story);
// At the start of winter, once the player has ruled two years, the steppe raids the northern cities; behind the great
// wall only its ends.
void refreshNomadThiefArmy(StoryInfo& story);
