#include "service/transfer.hpp"

#include <curl/curl.h>

#include <algorithm>

struct Transfer::Handles {
  CURL* easy = curl_easy_init();
  CURLM* multi = curl_multi_init();
  curl_slist* headers = nullptr;
  CURLcode result = CURLE_OK;
};

std::size_t Transfer::append(char* data, std::size_t, std::size_t size, void* transfer) {
  auto& self = *static_cast<Transfer*>(transfer);
  if (self.bytes_.size() + size > self.request_.mostBytes) return 0;
  self.bytes_.append(data, size);
  return size;
}

Transfer::Transfer(WebRequest request) : request_(std::move(request)), handles_(std::make_unique<Handles>()) {
  constexpr long mostRedirects = 5;
  CURL* easy = handles_->easy;
  curl_easy_setopt(easy, CURLOPT_URL, request_.url.c_str());
  curl_easy_setopt(easy, CURLOPT_PROTOCOLS_STR, "http,https");
  if (!request_.url.starts_with("http:")) curl_easy_setopt(easy, CURLOPT_REDIR_PROTOCOLS_STR, "https");
  curl_easy_setopt(easy, CURLOPT_USERAGENT, request_.userAgent.c_str());
  if (!request_.referer.empty()) curl_easy_setopt(easy, CURLOPT_REFERER, request_.referer.c_str());
  curl_easy_setopt(easy, CURLOPT_TIMEOUT, request_.timeoutSeconds);
  curl_easy_setopt(easy, CURLOPT_CONNECTTIMEOUT, request_.stallSeconds);
  curl_easy_setopt(easy, CURLOPT_LOW_SPEED_LIMIT, 1L);
  curl_easy_setopt(easy, CURLOPT_LOW_SPEED_TIME, request_.stallSeconds);
  curl_easy_setopt(easy, CURLOPT_FOLLOWLOCATION, long(request_.method == WebRequest::get));
  curl_easy_setopt(easy, CURLOPT_MAXREDIRS, mostRedirects);
  curl_easy_setopt(easy, CURLOPT_NOSIGNAL, 1L);
  curl_easy_setopt(easy, CURLOPT_QUICK_EXIT, 1L);  // a cancel does not wait for a name server
  curl_easy_setopt(easy, CURLOPT_WRITEFUNCTION, append);
  curl_easy_setopt(easy, CURLOPT_WRITEDATA, this);
  const auto addHeader = [&](const char* line) { handles_->headers = curl_slist_append(handles_->headers, line); };
  if (request_.method != WebRequest::get) {
    curl_easy_setopt(easy, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(request_.body.size()));
    curl_easy_setopt(easy, CURLOPT_POSTFIELDS, request_.body.data());
    addHeader("Expect:");
  }
  if (request_.method == WebRequest::put) {
    curl_easy_setopt(easy, CURLOPT_CUSTOMREQUEST, "PUT");
    addHeader("Content-Type:");  // it is no form
  }
  for (const std::string& header : request_.headers) addHeader(header.c_str());
  curl_easy_setopt(easy, CURLOPT_HTTPHEADER, handles_->headers);
  if (curl_multi_add_handle(handles_->multi, easy)) state_ = failed;
}

Transfer::~Transfer() {
  curl_multi_remove_handle(handles_->multi, handles_->easy);
  curl_easy_cleanup(handles_->easy);
  curl_multi_cleanup(handles_->multi);
  curl_slist_free_all(handles_->headers);
}

Transfer::State Transfer::poll(int waitMs) {
  if (state_ != running) return state_;
  if (waitMs) curl_multi_poll(handles_->multi, nullptr, 0, waitMs, nullptr);
  int count = 0;
  if (curl_multi_perform(handles_->multi, &count)) return state_ = failed;
  const CURLMsg* end = curl_multi_info_read(handles_->multi, &count);
  if (!end) return running;
  handles_->result = end->data.result;
  return state_ = handles_->result == CURLE_OK && status() / 100 == 2 ? done : failed;
}

long Transfer::status() const {
  long code = 0;
  curl_easy_getinfo(handles_->easy, CURLINFO_RESPONSE_CODE, &code);
  return code;
}

int Transfer::percent() const {
  curl_off_t moved = std::ssize(bytes_), expected = std::ssize(request_.body);
  if (request_.method == WebRequest::put) curl_easy_getinfo(handles_->easy, CURLINFO_SIZE_UPLOAD_T, &moved);
  else curl_easy_getinfo(handles_->easy, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &expected);
  return expected > 0 ? int(std::min<curl_off_t>(100, moved * 100 / expected)) : 0;
}

bool Transfer::hasTimedOut() const { return handles_->result == CURLE_OPERATION_TIMEDOUT; }

std::string Transfer::error() const {
  if (handles_->result == CURLE_WRITE_ERROR) return "The answer is too large";
  return handles_->result == CURLE_OK ? "HTTP " + std::to_string(status()) : curl_easy_strerror(handles_->result);
}

std::string getSafeHost(const std::string& url) {
  const std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> parsed(curl_url(), curl_url_cleanup);
  if (url.find('\0') != url.npos || curl_url_set(parsed.get(), CURLUPART_URL, url.c_str(), 0)) return "";
  const auto part = [&](CURLUPart which) {
    char* text = nullptr;
    curl_url_get(parsed.get(), which, &text, 0);
    const std::string copy = text ? text : "";
    curl_free(text);
    return copy;
  };
  const std::string scheme = part(CURLUPART_SCHEME), host = part(CURLUPART_HOST);
  return scheme == "https" || (scheme == "http" && (host == "127.0.0.1" || host == "[::1]")) ? host : "";
}
