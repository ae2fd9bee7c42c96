#pragma once

/// For developers (F12): the parts of the style on one sheet, and a way to every shared dialog.
void openStyleSheet();
