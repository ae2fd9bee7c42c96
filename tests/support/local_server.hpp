#pragma once
#include <functional>
#include <map>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

// A web server on this machine, which answers one request at a time.
class LocalServer {
 public:
  struct Request {
    std::string method, path, query, head, body;
  };
  struct Answer {
    enum Manner { whole, cutShort, silent };
    std::string body;
    int status = 200;
    Manner manner = whole;
  };
  explicit LocalServer(std::function<Answer(const Request&)> answer);
  // It knows a few pages, and answers 404 for any other.
  explicit LocalServer(std::map<std::string, std::string> pages);
  ~LocalServer();

  std::string url(const std::string& path) const;
  std::string heard();  // the heads of all requests

  std::mutex lock;  // held while it answers

 private:
  void serve(int client);

  std::function<Answer(const Request&)> answer_;
  int socket_ = -1, port_ = 0;
  std::vector<int> keptWaiting_;
  std::string heard_;
  std::thread thread_;
};
