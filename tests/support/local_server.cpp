/*
 * Serves HTTP on the loopback interface from a thread of its own, so that tests can talk to a real
 * socket. The constructor binds, learns its port and starts the accept loop; each connection
 * carries one request, which is parsed, recorded and passed to the answer function under the lock.
 * The destructor ends the loop before it releases the sockets.
 */
#include "support/local_server.hpp"

#include <arpa/inet.h>
#include <fmt/format.h>
#include <unistd.h>

#include <sstream>

LocalServer::LocalServer(std::function<Answer(const Request&)> answer)
    : answer_(std::move(answer)), socket_(socket(AF_INET, SOCK_STREAM, 0)) {
  sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
  socklen_t size = sizeof address;
  auto* any = reinterpret_cast<sockaddr*>(&address);
  // The port was left at 0, so the system picks a free one, and getsockname reads it back for
  // url().
  if (bind(socket_, any, size) || listen(socket_, 8) || getsockname(socket_, any, &size))
    throw std::runtime_error("no local server");
  port_ = ntohs(address.sin_port);
  setenv("no_proxy", "127.0.0.1", 1);
  thread_ = std::thread([this] {
    for (int client; (client = accept(socket_, nullptr, nullptr)) >= 0;) serve(client);
  });
}

LocalServer::LocalServer(std::map<std::string, std::string> pages)
    : LocalServer([pages](const Request& request) {
        return pages.contains(request.path) ? Answer{pages.at(request.path)} : Answer{"", 404};
      }) {}

LocalServer::~LocalServer() {
  // Shutting down makes the waiting accept fail, which ends the loop. Only after the join may the
  // sockets be closed and keptWaiting_ be read without the lock.
  shutdown(socket_, SHUT_RDWR);
  thread_.join();
  close(socket_);
  for (int client : keptWaiting_) close(client);
}

std::string LocalServer::url(const std::string& path) const {
  return fmt::format("http://127.0.0.1:{}{}", port_, path);
}

std::string LocalServer::heard() {
  // The mutex is not recursive: calling this from the answer function, or while holding the lock,
  // would deadlock.
  const std::lock_guard guard(lock);
  return heard_;
}

void LocalServer::serve(int client) {
  constexpr std::string_view lengthIs = "Content-Length: ";
  Request request;
  // Reading byte by byte stops exactly after the blank line and leaves the body in the socket.
  for (char letter; !request.head.ends_with("\r\n\r\n") && read(client, &letter, 1) == 1;) request.head += letter;
  std::istringstream(request.head) >> request.method >> request.path;
  if (const auto mark = request.path.find('?'); mark != request.path.npos) {
    request.query = request.path.substr(mark + 1);
    request.path.resize(mark);
  }
  if (const auto length = request.head.find(lengthIs); length != request.head.npos) {
    request.body.resize(std::stoul(request.head.substr(length + lengthIs.size())));
    if (!request.body.empty()) recv(client, request.body.data(), request.body.size(), MSG_WAITALL);
  }

  const std::lock_guard guard(lock);
  heard_ += request.head;
  const Answer answer = answer_(request);
  if (answer.manner == Answer::silent) return keptWaiting_.push_back(client);
  const std::string reply =
      fmt::format("HTTP/1.0 {} -\r\nContent-Length: {}\r\n\r\n{}", answer.status, answer.body.size(), answer.body);
  // For cutShort the header still promises the full length, but one byte is held back.
  // MSG_NOSIGNAL keeps a client that has hung up from killing the process.
  send(client, reply.data(), reply.size() - (answer.manner == Answer::cutShort), MSG_NOSIGNAL);
  close(client);
}
