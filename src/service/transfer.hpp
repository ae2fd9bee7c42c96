#pragma once
// Fetching one address over HTTP or HTTPS without ever blocking: whoever wants it polls it.
#include <memory>
#include <string>

struct WebRequest {
  std::string url, userAgent, referer;
  long timeoutSeconds = 0;  // 0: none
};

class Transfer {
 public:
  enum State { running, done, failed };  // failed: also an answer of 400 or above

  explicit Transfer(const WebRequest& request);  // redirects are followed
  ~Transfer();                                   // abandons it
  Transfer(const Transfer&) = delete;

  // Goes on as far as it can, after waiting at most that long for something to arrive.
  State poll(int waitMs = 0);
  int percent() const;  // cut to a whole number; 0 while the length is unknown
  const std::string& bytes() const { return bytes_; }
  std::string error() const;

 private:
  struct Handles;
  std::unique_ptr<Handles> handles_;
  std::string bytes_;
  State state_ = running;
};
