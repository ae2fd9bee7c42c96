#pragma once
// The way to the account service for one operation. It runs on a thread of its own, so its calls simply block. Each
// either succeeds or throws a ServiceFailure.
#include <atomic>
#include <chrono>
#include <mutex>
#include <stdexcept>
#include <stop_token>

#include "service/reply.hpp"
#include "service/service_settings.hpp"
#include "service/transfer.hpp"

// what() is for the player, and holds no secret.
struct ServiceFailure : std::runtime_error {
  using runtime_error::runtime_error;
};

// Who asks.
struct Caller {
  std::string account, device;  // the two serials
  std::string version, userAgent;
  std::string system, platform;  // the operating system at length, and in a word
};

// What all signed requests share for nine minutes.
struct RequestToken {
  using Clock = std::chrono::steady_clock;
  static constexpr std::chrono::minutes lifetime{9};
  std::mutex lock;
  std::string text;
  Clock::time_point arrived;
};

// What the screen may read while the operation runs.
struct TransferProgress {
  std::atomic<WebRequest::Method> method = WebRequest::post;
  std::atomic<int> percent = 0;
};

using FormFields = std::vector<std::pair<std::string, std::string>>;

class Connection {
 public:
  Connection(ServiceSettings settings, Caller caller, RequestToken& token, TransferProgress& progress,
             std::stop_token stop);

  const ServiceSettings settings;
  Caller caller;

  // A file of the service's interface. `signs` names the fields that the signature covers after the account, in order.
  Reply post(const std::string& file, const FormFields& fields);
  Reply postSigned(const std::string& file, FormFields fields = {}, const std::vector<std::string>& signs = {});
  // The same with the fields in the address, all of them signed; the bytes go up, or come down.
  Reply putSigned(const std::string& file, FormFields fields, std::string bytes);
  std::string getSigned(const std::string& file, FormFields fields);
  // Any page that answers as the interface does. Its root is the service or the site.
  Reply postTo(const std::string& root, const std::string& page, const FormFields& fields = {}, long seconds = 0);

  // Sends the bytes where a reply says, and fetches from an address that one has named; both only for known hosts.
  void store(const Reply& place, std::string bytes);
  std::string download(const std::string& url);

 private:
  std::string exchange(WebRequest request);
  Reply put(const std::string& url, std::string bytes, std::vector<std::string> headers = {});
  FormFields sign(const std::string& file, FormFields fields, const std::vector<std::string>& signs);
  std::string signedAddress(const std::string& file, FormFields fields);
  std::string getToken();
  bool isKnown(const std::string& url) const;

  RequestToken& token_;
  TransferProgress& progress_;
  std::stop_token stop_;
};
