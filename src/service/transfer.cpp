#include "service/transfer.hpp"

#include <curl/curl.h>

struct Transfer::Handles {
  CURL* easy = curl_easy_init();
  CURLM* multi = curl_multi_init();
  CURLcode result = CURLE_OK;
};

namespace {

size_t append(char* data, size_t, size_t size, void* bytes) {
  static_cast<std::string*>(bytes)->append(data, size);
  return size;
}

}  // namespace

Transfer::Transfer(const WebRequest& request) : handles_(std::make_unique<Handles>()) {
  constexpr long mostRedirects = 10;
  CURL* easy = handles_->easy;
  curl_easy_setopt(easy, CURLOPT_URL, request.url.c_str());
  curl_easy_setopt(easy, CURLOPT_PROTOCOLS_STR, "http,https");
  if (request.url.starts_with("https:")) curl_easy_setopt(easy, CURLOPT_REDIR_PROTOCOLS_STR, "https");
  curl_easy_setopt(easy, CURLOPT_USERAGENT, request.userAgent.c_str());
  if (!request.referer.empty()) curl_easy_setopt(easy, CURLOPT_REFERER, request.referer.c_str());
  curl_easy_setopt(easy, CURLOPT_TIMEOUT, request.timeoutSeconds);
  curl_easy_setopt(easy, CURLOPT_FOLLOWLOCATION, 1L);
  curl_easy_setopt(easy, CURLOPT_MAXREDIRS, mostRedirects);
  curl_easy_setopt(easy, CURLOPT_FAILONERROR, 1L);
  curl_easy_setopt(easy, CURLOPT_NOSIGNAL, 1L);
  curl_easy_setopt(easy, CURLOPT_WRITEFUNCTION, append);
  curl_easy_setopt(easy, CURLOPT_WRITEDATA, &bytes_);
  if (curl_multi_add_handle(handles_->multi, easy)) state_ = failed;
}

Transfer::~Transfer() {
  curl_multi_remove_handle(handles_->multi, handles_->easy);
  curl_easy_cleanup(handles_->easy);
  curl_multi_cleanup(handles_->multi);
}

Transfer::State Transfer::poll(int waitMs) {
  if (state_ != running) return state_;
  if (waitMs) curl_multi_poll(handles_->multi, nullptr, 0, waitMs, nullptr);
  int count = 0;
  if (curl_multi_perform(handles_->multi, &count)) return state_ = failed;
  const CURLMsg* end = curl_multi_info_read(handles_->multi, &count);
  if (!end) return running;
  handles_->result = end->data.result;
  return state_ = handles_->result == CURLE_OK ? done : failed;
}

int Transfer::percent() const {
  curl_off_t expected = 0;
  curl_easy_getinfo(handles_->easy, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &expected);
  return expected > 0 ? int(std::min<curl_off_t>(100, std::ssize(bytes_) * 100 / expected)) : 0;
}

std::string Transfer::error() const { return curl_easy_strerror(handles_->result); }
