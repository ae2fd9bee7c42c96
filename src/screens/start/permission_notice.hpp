#pragma once

// On a phone or tablet: what the game may ask of the device, and why. It opens until the player has confirmed it.
void showPermissionNotice();
