/*
 * Fetches lengths, texts and files from web addresses with libcurl, blocking the calling thread.
 * Each function builds a Request, whose constructor sets the rules common to all, adds its own
 * options and a receiver for the bytes, and calls Run. While it runs, curl calls back into the
 * Request: Receive passes the bytes on and GoOn decides whether to give up. Failures come back as
 * 0, nothing or false.
 */
#include "engine/platform/http.h"
#include "engine/core/log.h"
#include "engine/core/task.h"
#include <chrono>
#include <cstdio>
#include <curl/curl.h>

namespace ember::http {
namespace {

constexpr auto LongestWait = std::chrono::seconds(15), LongestSilence = std::chrono::seconds(5);
// In bytes, 67108864. A longer text makes the request fail instead of being cut.
constexpr size_t LongestText = 64 << 20;

// The library finds the host, so that it is the one that it will connect to.
bool IsThisMachine(const std::string& address) {
  const std::unique_ptr<CURLU, void (*)(CURLU*)> parts(curl_url(), curl_url_cleanup);
  char* found = nullptr;
  // An address that can't be taken apart counts as foreign, so that only https is left for it.
  if (curl_url_set(parts.get(), CURLUPART_URL, address.c_str(), 0) ||
      curl_url_get(parts.get(), CURLUPART_HOST, &found, 0))
    return false;
  const std::string host = found;
  curl_free(found);
  // The library leaves the brackets around an IPv6 host.
  return host == "localhost" || host == "127.0.0.1" || host == "[::1]";
}

class Request {
public:
  explicit Request(const std::string& address) : address_(address) {
    // As a static this runs once, at the first request, and other threads that come meanwhile wait
    // for it.
    static const CURLcode once = curl_global_init(CURL_GLOBAL_DEFAULT);
    curl_ = once == CURLE_OK ? curl_easy_init() : nullptr;
    // Without a handle no option can be set; Run then returns false.
    if (!curl_) return;
    Set(CURLOPT_URL, address.c_str());
    const bool local = IsThisMachine(address);
    Set(CURLOPT_PROTOCOLS_STR, local ? "http,https" : "https");
    if (local) Set(CURLOPT_PROXY, ""); // a proxy would carry it elsewhere
    Set(CURLOPT_REDIR_PROTOCOLS_STR, "https");
    Set(CURLOPT_FOLLOWLOCATION, 1L);
    Set(CURLOPT_MAXREDIRS, 5L);
    // A status of 400 or more fails the request, so the text of an error page doesn't end up in
    // the result or the file.
    Set(CURLOPT_FAILONERROR, 1L);
    Set(CURLOPT_NOSIGNAL, 1L); // other threads run
    Set(CURLOPT_CONNECTTIMEOUT, long(LongestWait.count()));
    // Progress is off by default, and GoOn would not be called.
    Set(CURLOPT_NOPROGRESS, 0L);
    Set(CURLOPT_XFERINFODATA, this);
    Set(CURLOPT_XFERINFOFUNCTION, &Request::GoOn);
    Set(CURLOPT_WRITEDATA, this);
    Set(CURLOPT_WRITEFUNCTION, &Request::Receive);
  }
  ~Request() { curl_easy_cleanup(curl_); }
  Request(const Request&) = delete;

  // The library reads the value by the type that the option demands: numbers must be long, hence
  // 1L and not 1. Texts are copied, so a temporary will do.
  template <class Value> void Set(CURLoption option, Value value) { curl_easy_setopt(curl_, option, value); }
  template <class Value> Value Fact(CURLINFO info) const {
    Value value{};
    curl_easy_getinfo(curl_, info, &value);
    return value;
  }

  // To be set before Run. False ends the request; without a receiver the bytes are dropped.
  std::function<bool(std::string_view)> receive;

  bool Run() {
    if (!curl_) return false;
    heard_ = std::chrono::steady_clock::now();
    const CURLcode result = curl_easy_perform(curl_);
    if (result == CURLE_OK) return true;
    // A request that was told to stop is no error.
    if (!WorkMustStop()) LogError(address_ + ": " + curl_easy_strerror(result));
    return false;
  }

private:
  // Called about once a second, and more often while bytes come.
  static int GoOn(void* self, curl_off_t, curl_off_t received, curl_off_t, curl_off_t) {
    auto& request = *static_cast<Request*>(self);
    const auto now = std::chrono::steady_clock::now();
    if (received != request.received_) {
      request.received_ = received;
      request.heard_ = now;
    }
    return WorkMustStop() || now - request.heard_ > (received ? LongestSilence : LongestWait);
  }
  // The first of the two sizes is 1 by definition. A result other than the size that came makes
  // the library give up.
  static size_t Receive(char* bytes, size_t, size_t size, void* self) {
    auto& request = *static_cast<Request*>(self);
    return !request.receive || request.receive({bytes, size}) ? size : 0;
  }

  std::string address_;
  CURL* curl_ = nullptr;
  curl_off_t received_ = 0;
  std::chrono::steady_clock::time_point heard_;
};

} // namespace

int64_t GetLength(const std::string& address) {
  Request request(address);
  // Asks for the headers alone. An unknown length comes as -1 and becomes 0.
  request.Set(CURLOPT_NOBODY, 1L);
  return request.Run() ? std::max<int64_t>(0, request.Fact<curl_off_t>(CURLINFO_CONTENT_LENGTH_DOWNLOAD_T)) : 0;
}

std::optional<std::string> GetText(const std::string& address) {
  std::string text;
  Request request(address);
  request.receive = [&](std::string_view bytes) {
    text += bytes;
    return text.size() <= LongestText;
  };
  return request.Run() ? std::optional(std::move(text)) : std::nullopt;
}

bool GetFile(const std::string& address, const Path& file, int64_t length) {
  const std::unique_ptr<std::FILE, int (*)(std::FILE*)> out(std::fopen(file.c_str(), "ab"), std::fclose);
  if (!out) {
    LogError("Can't write " + file.string() + ".");
    return false;
  }
  // Where a file opened for appending stands at first is up to the system; ftell needs the end.
  std::fseek(out.get(), 0, SEEK_END);
  int64_t present = std::ftell(out.get());
  Request request(address);
  // With 1000 bytes present it asks for "1000-", from the byte with index 1000 on.
  if (present > 0) request.Set(CURLOPT_RANGE, (std::to_string(present) + "-").c_str());
  bool first = true, room = true;
  request.receive = [&](std::string_view bytes) {
    // A server that knows no ranges sends everything again.
    if (std::exchange(first, false) && present > 0 && request.Fact<long>(CURLINFO_RESPONSE_CODE) != 206) {
      std::error_code error;
      // The stream appends, so the next write goes to the new end, which is 0. Nothing has been
      // written through it yet that could still be buffered.
      std::filesystem::resize_file(file, 0, error);
      if (error) return false;
      present = 0;
    }
    // With 900 of 1000 bytes present and 300 coming, 100 are written. The receiver then returns
    // false, which ends the transfer.
    const int64_t wanted = std::clamp<int64_t>(length - present, 0, std::ssize(bytes));
    present += wanted;
    room = std::fwrite(bytes.data(), 1, size_t(wanted), out.get()) == size_t(wanted);
    return room && wanted == std::ssize(bytes);
  };
  const bool received = request.Run();
  // Buffered bytes may meet the full disk only now. The flush stands first so that it happens in
  // any case.
  room = std::fflush(out.get()) == 0 && room;
  // A transfer ended because the file was full counts as failed in Run, and so does a range past
  // the end of a complete file; the length tells that all is there.
  if (room) return received || present == length;
  LogError("There is no room for " + file.string() + ".");
  std::error_code ignored;
  std::filesystem::remove(file, ignored);
  return false;
}

} // namespace ember::http
