#pragma once
#include <arpa/inet.h>
#include <fmt/format.h>
#include <unistd.h>

#include <map>
#include <mutex>
#include <string>
#include <thread>

/// A web server on this machine that knows a few pages, and answers 404 for any other.
class LocalServer {
 public:
  explicit LocalServer(std::map<std::string, std::string> pages) : pages_(std::move(pages)) {
    sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof address;
    auto* any = reinterpret_cast<sockaddr*>(&address);
    if (bind(socket_, any, size) || listen(socket_, 4) || getsockname(socket_, any, &size))
      throw std::runtime_error("no local server");
    port_ = ntohs(address.sin_port);
    setenv("no_proxy", "127.0.0.1", 1);
    thread_ = std::thread([this] {
      for (int client; (client = accept(socket_, nullptr, nullptr)) >= 0; close(client)) answer(client);
    });
  }
  ~LocalServer() {
    shutdown(socket_, SHUT_RDWR);
    thread_.join();
    close(socket_);
  }

  std::string url(const std::string& path) const { return fmt::format("http://127.0.0.1:{}{}", port_, path); }
  std::string heard() {  // all requests, with their heads
    std::lock_guard guard(lock_);
    return heard_;
  }

 private:
  void answer(int client) {
    std::string request;
    for (char letter; !request.ends_with("\r\n\r\n") && read(client, &letter, 1) == 1;) request += letter;
    if (!request.starts_with("GET ")) return;
    std::lock_guard guard(lock_);
    heard_ += request;
    const auto page = pages_.find(request.substr(4, request.find(' ', 4) - 4));
    const bool known = page != pages_.end();
    const std::string body = known ? page->second : "";
    const std::string reply = fmt::format("HTTP/1.0 {}\r\nContent-Length: {}\r\n\r\n{}",
                                          known ? "200 OK" : "404 Not Found", body.size(), body);
    send(client, reply.data(), reply.size(), MSG_NOSIGNAL);
  }

  std::map<std::string, std::string> pages_;
  int socket_ = socket(AF_INET, SOCK_STREAM, 0);
  int port_ = 0;
  std::mutex lock_;
  std::string heard_;
  std::thread thread_;
};
