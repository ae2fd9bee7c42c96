#pragma once

// For developers, who open it from a script: the parts of the style on one sheet, and a way to every shared dialog.
void openStyleSheet();
