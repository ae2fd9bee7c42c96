#pragma once
// One request over HTTP or HTTPS that never blocks: whoever wants it polls it. Certificates are checked.
#include <memory>
#include <string>
#include <vector>

struct WebRequest {
  enum Method { get, post, put };
  std::string url, userAgent, referer;
  long timeoutSeconds = 0;  // for all of it; 0: none
  Method method = get;      // only this one follows redirects
  std::string body;
  std::vector<std::string> headers;   // "Name: value"
  long stallSeconds = 30;             // without a single byte
  std::size_t mostBytes = 512 << 20;  // of the answer
};

class Transfer {
 public:
  enum State { running, done, failed };  // failed: also any status outside 200 to 299

  explicit Transfer(WebRequest request);
  ~Transfer();  // abandons it
  Transfer(const Transfer&) = delete;

  // Goes on as far as it can, after waiting at most that long for something to arrive.
  State poll(int waitMs = 0);
  int percent() const;  // of an upload, or else of the answer; 0 while the length is unknown
  const std::string& bytes() const { return bytes_; }
  bool hasTimedOut() const;
  std::string error() const;  // never names the address, which may hold a secret

 private:
  struct Handles;
  static std::size_t append(char* data, std::size_t, std::size_t size, void* transfer);
  long status() const;

  const WebRequest request_;
  std::unique_ptr<Handles> handles_;
  std::string bytes_;
  State state_ = running;
};

// The host of an address that may be trusted with a secret: HTTPS, or plain HTTP on this very computer. Else "".
std::string getSafeHost(const std::string& url);
