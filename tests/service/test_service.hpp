#pragma once
#include "support/local_server.hpp"

// An account service in memory. It checks every form and signature, and misbehaves when told to.
class TestService {
 public:
  using Answer = LocalServer::Answer;
  using Form = std::map<std::string, std::string>;
  static constexpr const char *token = "0123456789abcdef0123456789abcdef", *device = "dev0000000000001", *code = "8888";

  // From now on a request whose path has this word in it gets that answer.
  void misbehave(std::string word, Answer answer);
  // The last form that was sent to a file; the bytes that were put under a path.
  Form lastForm(const std::string& file);
  std::string stored(const std::string& path);

 private:
  Answer answer(const LocalServer::Request& request);
  Answer answerAccount(const std::string& file, Form& form);
  Answer answerSlots(const std::string& file, Form& form);
  Answer placeFor(const std::string& path, const std::string& size);
  std::string listOf(const std::string& kind, const std::string& account);

  std::string fault_;
  Answer faultyAnswer_;
  std::map<std::string, Form> heard_;
  Form passwords_, serials_, files_, announcedSizes_;
  std::map<std::string, Form> announced_, slots_;  // by the path of their file

 public:
  LocalServer server{[this](const LocalServer::Request& request) { return answer(request); }};  // last: it goes first
};
