#pragma once

// The maker's logo, which leads on to the hints and then to the front cover.
void openCompanyLogo();
// The same once the running game has ended.
void gotoBeginning();
