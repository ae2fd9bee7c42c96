#pragma once
#include <map>
#include <string>
#include <vector>

// Where the account service is, and how requests to it are signed: docs/account.md.
struct ServiceSettings {
  std::string service, site;              // "": there is none, and nothing is ever sent
  std::vector<std::string> storageHosts;  // to and from which files may go besides those two
  long patienceSeconds = 30;
  bool checksMinors = false;
  bool sendsReports = false;                     // new games and achievements go up unasked only for who has said yes
  std::map<std::string, std::string> signWords;  // by the file that a request goes to
};

// The shipped ones, and over them what the player's service.json in the data folder says.
ServiceSettings loadServiceSettings();
