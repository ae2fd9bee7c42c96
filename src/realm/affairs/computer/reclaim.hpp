#pragma once
#include "store/records.hpp"

// Monthly: up to three strong district capitals of the player each take a nearly empty city of their district.
void refreshEmbodyCity2Area2(Influence faction);
