#pragma once
// The commands that send people out to build or to explore. `refresh` runs whenever one of them has changed something.
#include <functional>

#include "store/records.hpp"

void openArmy2Build(City city, std::function<void()> refresh = {});
/// These two tell of an unmet condition instead of opening.
void openNewPort(City city, std::function<void()> refresh = {});
void openNewPass(City city, std::function<void()> refresh = {});
void openInfluenceExplore(City city, std::function<void()> refresh = {});

void openFrontierFortressMap(Influence faction, std::function<void()> refresh = {});
