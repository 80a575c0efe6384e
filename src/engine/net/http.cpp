/*
 * Sends HTTP requests through one curl multi handle without blocking the frame for long. `Send`
 * makes a `Transfer` and then, frame by frame, lets `StepAll` move all transfers, until curl's
 * callbacks and `Finish` have filled the response. An answer gathers in memory or, when the
 * request names a file, in a part file that gets its real name only once it is whole. A download
 * that broke off is continued from that part; if the server refuses the range, `Send` begins again
 * from nothing.
 */
#include "engine/net/http.h"

#include <curl/curl.h>
#include <sys/stat.h>

#include <algorithm>
#include <cstdio>
#include <memory>

#include "engine/core/clock.h"
#include "engine/core/time.h"
#include "engine/net/network.h"
#include "engine/storage/files.h"

namespace Engine {
namespace {

constexpr std::int64_t LargestDownload = std::int64_t{1} << 30;
/// Bytes a second. What is slower would never arrive, and keeps others waiting.
constexpr long SlowestDownload = 64;

// The comma runs curl's global start before the handle is made, and the static makes both happen
// once.
CURLM* AllTransfers() {
  static CURLM* all = (curl_global_init(CURL_GLOBAL_DEFAULT), curl_multi_init());
  return all;
}

/// One request on its way. A download grows in "name.part"; "name.tag" holds the server's mark of what it is
/// a part of, without which it can't be continued.
class Transfer {
 public:
  explicit Transfer(const HttpRequest& request);
  Transfer(const Transfer&) = delete;
  ~Transfer();

  bool IsDone() const { return done; }
  void TellProgress();
  /// What was there already doesn't fit the server's file any more.
  bool MustStartAnew() const { return before > 0 && response.status == 416; }
  HttpResponse response;

  /// Lets all transfers take a step; once a frame, whoever asks.
  static void StepAll();

 private:
  template <class V>
  void Set(CURLoption option, V value) {
    curl_easy_setopt(easy, option, value);
  }
  void Start();
  void SetHeaders();
  void SetBody();
  void SetFile();
  // Curl passes a size of one byte and then a count, so the count alone is the length.
  static std::size_t TakeHeader(char* data, std::size_t, std::size_t size, Transfer* self) {
    self->OnHeader({data, size});
    return size;
  }
  // Any other number than `size` makes curl break the transfer off; `OnData` has noted the reason
  // by then.
  static std::size_t TakeData(char* data, std::size_t, std::size_t size, Transfer* self) {
    return self->OnData({data, size}) ? size : 0;
  }
  void OnHeader(std::string_view line);
  bool OnData(std::string_view data);
  bool OpenPart();
  void Finish(CURLcode code);
  void KeepFile();
  void Fail(HttpResult result, std::string_view error);
  bool FailToWrite();

  // Only a reference: the request must outlive the transfer, and curl reads the body straight from
  // it.
  const HttpRequest& request;
  CURL* easy = nullptr;
  curl_slist* headers = nullptr;
  std::FILE* part = nullptr;
  // `before` is what the part file held at the start, `received` what came since. `told` begins at
  // -1 so that the first report goes out even at 0 bytes.
  std::int64_t before = 0, received = 0, told = -1;
  bool done = false;
};

// A failure here sets `done`, so `Send` returns without waiting for a frame.
Transfer::Transfer(const HttpRequest& request) : request(request) {
  if (!Network::IsReachable())
    Fail(HttpResult::ConnectionError, "There is no network.");
  else if (!request.file.empty() && !Files::IsName(request.file))
    Fail(HttpResult::DataProcessingError, "The file has no good name.");
  else
    Start();
}

void Transfer::Start() {
  easy = curl_easy_init();
  const bool isPlain = request.url.starts_with("http:");
  Set(CURLOPT_URL, request.url.c_str());
  Set(CURLOPT_PROTOCOLS_STR, "http,https");
  // A request that began with https may not be led on to plain http.
  Set(CURLOPT_REDIR_PROTOCOLS_STR, isPlain ? "http,https" : "https");
  Set(CURLOPT_SSL_VERIFYPEER, 1L);
  Set(CURLOPT_SSL_VERIFYHOST, 2L);
  Set(CURLOPT_FOLLOWLOCATION, 1L);
  Set(CURLOPT_MAXREDIRS, 5L);
  Set(CURLOPT_POSTREDIR, CURL_REDIR_POST_301 | CURL_REDIR_POST_302);  // else the body stays behind
  Set(CURLOPT_NOSIGNAL, 1L);
  // `StepAll` finds the transfer again by this pointer.
  Set(CURLOPT_PRIVATE, this);
  Set(CURLOPT_HEADERDATA, this);
  Set(CURLOPT_WRITEDATA, this);
  Set(CURLOPT_HEADERFUNCTION, &Transfer::TakeHeader);
  Set(CURLOPT_WRITEFUNCTION, &Transfer::TakeData);
  SetHeaders();
  SetBody();
  const long milliseconds = static_cast<long>(request.timeout * 1000);
  Set(CURLOPT_CONNECTTIMEOUT_MS, milliseconds);
  // An answer in memory must be complete within the timeout. A file may take as long as it needs,
  // so `SetFile` limits its slowness instead.
  if (request.file.empty()) {
    Set(CURLOPT_TIMEOUT_MS, milliseconds);
    Set(CURLOPT_ACCEPT_ENCODING, "");
  } else {
    SetFile();
  }
  // Stands after `SetFile`, which may still append to the list.
  Set(CURLOPT_HTTPHEADER, headers);
  curl_multi_add_handle(AllTransfers(), easy);
}

Transfer::~Transfer() {
  // The handle must leave the common one before it is cleaned up, and the headers are freed only
  // when it no longer uses them. The part file is closed but stays, to be continued.
  if (easy) curl_multi_remove_handle(AllTransfers(), easy);
  curl_easy_cleanup(easy);
  curl_slist_free_all(headers);
  if (part) std::fclose(part);
}

void Transfer::SetHeaders() {
  for (const auto& [name, value] : request.headers) {
    // Curl sends a header without a value only when it is written "name;". With a colon and
    // nothing behind it, it would leave the header out.
    std::string line = name + (value.empty() ? ";" : ": " + value);
    // A line break within a value would begin another header.
    std::erase_if(line, [](char c) { return c == '\r' || c == '\n'; });
    headers = curl_slist_append(headers, line.c_str());
  }
  // Keeps curl from asking for leave before it sends a large body, which can cost a wait.
  headers = curl_slist_append(headers, "Expect:");
}

void Transfer::SetBody() {
  if (request.method != "GET") Set(CURLOPT_CUSTOMREQUEST, request.method.c_str());
  // A POST goes on even when empty, so that its length of 0 is stated.
  if (request.body.empty() && request.method != "POST") return;
  Set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.body.size()));
  // Curl keeps this pointer and doesn't copy the text.
  Set(CURLOPT_POSTFIELDS, request.body.c_str());
}

void Transfer::SetFile() {
  Set(CURLOPT_LOW_SPEED_LIMIT, SlowestDownload);
  // At least 1, since 0 would switch the limit off: a timeout of 0.5 is cut to 0 and then raised.
  Set(CURLOPT_LOW_SPEED_TIME, std::max(1L, static_cast<long>(request.timeout)));
  const auto tag = Files::Read(request.file + ".tag");
  before = tag ? Files::Size(request.file + ".part") : 0;
  if (before == 0) return;
  // With 500 bytes there it asks for "500-", all from byte 500 on. `If-Range` makes the server
  // send the whole file instead if its mark has changed.
  Set(CURLOPT_RANGE, (std::to_string(before) + "-").c_str());
  headers = curl_slist_append(headers, ("If-Range: " + *tag).c_str());
}

void Transfer::OnHeader(std::string_view line) {
  while (!line.empty() && (line.back() == '\r' || line.back() == '\n')) line.remove_suffix(1);
  if (line.starts_with("HTTP/")) response.headers.clear();  // of the redirection before
  const auto colon = line.find(':');
  if (colon == std::string_view::npos) return;
  std::string name(line.substr(0, colon));
  // Names are kept in small letters, as `Header` compares them exactly.
  std::transform(name.begin(), name.end(), name.begin(), [](char c) { return c >= 'A' && c <= 'Z' ? c + 32 : c; });
  const auto start = line.find_first_not_of(' ', colon + 1);
  response.headers.emplace_back(std::move(name), start == std::string_view::npos ? "" : line.substr(start));
}

bool Transfer::OnData(std::string_view data) {
  long status = 0;
  curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &status);
  // The text of an error goes into the body, so it never gets into the part file.
  const bool toFile = !request.file.empty() && status < 400;
  // The server sent the whole file, not the rest. With `before` at 0, `OpenPart` starts the file
  // over instead of appending.
  if (status < 300 && status != 206) before = 0;
  received += static_cast<std::int64_t>(data.size());
  if (before + received > request.maxBytes) {
    Fail(HttpResult::DataProcessingError, "The answer is too large.");
    return false;
  }
  if (!toFile) {
    response.body += data;
    return true;
  }
  if (!part && !OpenPart()) return false;
  if (std::fwrite(data.data(), 1, data.size(), part) == data.size()) return true;
  return FailToWrite();
}

bool Transfer::OpenPart() {
  if (before == 0) {
    // A weak mark may stand for several files.
    std::string_view tag = response.Header("etag");
    if (tag.empty() || tag.starts_with("W/")) tag = response.Header("last-modified");
    // The old mark goes first: if the server gives none this time, the new part mustn't be taken
    // for a piece of the old file.
    Files::Remove(request.file + ".tag");
    if (!tag.empty() && !Files::Write(request.file + ".tag", tag)) return FailToWrite();
  } else if (!response.Header("content-range").starts_with("bytes " + std::to_string(before) + "-")) {
    Fail(HttpResult::DataProcessingError, "The server sent another part than it was asked for.");
    return false;
  }
  // Appends to what is there, or starts empty.
  part = std::fopen(Files::Path(request.file + ".part").c_str(), before ? "ab" : "wb");
  if (part) ::fchmod(::fileno(part), 0600);
  return part || FailToWrite();
}

void Transfer::TellProgress() {
  if (!request.progress || told == received) return;
  told = received;
  curl_off_t length = -1;
  if (easy) curl_easy_getinfo(easy, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
  // Curl knows only the length of this answer. With 500 bytes from before, 200 received and 1500
  // announced, it tells 700 of 2000; an unknown length is told as 0.
  request.progress(before + received, length < 0 ? 0 : before + length);
}

void Transfer::Fail(HttpResult result, std::string_view error) {
  response.result = result;
  response.error = error;
  done = true;
}

/// The room is given back: on a full disk the player's progress needs it more.
bool Transfer::FailToWrite() {
  if (part) std::fclose(std::exchange(part, nullptr));
  for (const char* ending : {".part", ".tag"}) Files::Remove(request.file + ending);
  Fail(HttpResult::DataProcessingError, "The file can't be written.");
  return false;
}

void Transfer::Finish(CURLcode code) {
  long status = 0;
  curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &status);
  // Set even after a failure from inside, whose own reason is kept by the next check.
  response.status = static_cast<int>(status);
  if (done) return;  // failed from inside
  done = true;
  if (code == CURLE_OK && status >= 400)
    Fail(HttpResult::ProtocolError, "The server answered " + std::to_string(status) + ".");
  else if (code == CURLE_OK)
    KeepFile();
  else if (code == CURLE_PARTIAL_FILE || code == CURLE_BAD_CONTENT_ENCODING)
    Fail(HttpResult::DataProcessingError, curl_easy_strerror(code));
  else if (code == CURLE_URL_MALFORMAT || code == CURLE_UNSUPPORTED_PROTOCOL)
    Fail(HttpResult::Unknown, curl_easy_strerror(code));
  else
    Fail(HttpResult::ConnectionError, curl_easy_strerror(code));
}

void Transfer::KeepFile() {
  response.result = HttpResult::Success;
  if (request.file.empty()) return;
  // No data ever came, so `OnData` didn't open the file.
  if (!part) {  // it is empty
    before = 0;
    if (!OpenPart()) return;
  }
  // Closing writes out what is still buffered and may fail, so its result counts before the file
  // gets its name.
  const bool closed = std::fclose(std::exchange(part, nullptr)) == 0;
  if (closed && Files::Rename(request.file + ".part", request.file))
    Files::Remove(request.file + ".tag");
  else
    FailToWrite();
}

void Transfer::StepAll() {
  static std::uint64_t stepped = 0;
  // Every waiting `Send` calls this, but only the first call in a frame gets through.
  if (std::exchange(stepped, Time::Frame()) == Time::Frame()) return;
  int running = 0;
  // A game on its own clock runs ahead of the network, so its frames wait a little for it.
  if (Clock::IsSet()) curl_multi_poll(AllTransfers(), nullptr, 0, 10, nullptr);
  curl_multi_perform(AllTransfers(), &running);
  while (const CURLMsg* message = curl_multi_info_read(AllTransfers(), &running)) {
    Transfer* transfer = nullptr;
    curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
    transfer->Finish(message->data.result);
  }
}

}  // namespace

// Takes the name in small letters. The view points into this response and holds only as long as it
// does.
std::string_view HttpResponse::Header(std::string_view name) const {
  for (const auto& [header, value] : headers)
    if (header == name) return value;
  return {};
}

// The request is taken by value and lives in the coroutine, so the reference in each `Transfer`
// holds across the waits.
Task<HttpResponse> Http::Send(HttpRequest request) {
  while (true) {
    Transfer transfer(request);
    while (!transfer.IsDone()) {
      co_await NextFrame();
      Transfer::StepAll();
      transfer.TellProgress();
    }
    if (!transfer.MustStartAnew()) co_return std::move(transfer.response);
    // Without its mark the part isn't continued, so the next round has `before` at 0 and can't end
    // up here again.
    Files::Remove(request.file + ".tag");
  }
}

Task<HttpResponse> Http::Get(std::string url, HttpRequest::Headers headers, float timeout) {
  HttpRequest request;
  request.url = std::move(url);
  request.headers = std::move(headers);
  request.timeout = timeout;
  return Send(std::move(request));
}

Task<HttpResponse> Http::Post(std::string url, std::string body, HttpRequest::Headers headers, float timeout) {
  HttpRequest request;
  request.url = std::move(url);
  request.method = "POST";
  request.body = std::move(body);
  request.headers = std::move(headers);
  request.timeout = timeout;
  return Send(std::move(request));
}

Task<HttpResponse> Http::Download(std::string url, std::string file,
                                  std::function<void(std::int64_t, std::int64_t)> progress) {
  HttpRequest request;
  request.url = std::move(url);
  request.file = std::move(file);
  request.progress = std::move(progress);
  request.maxBytes = LargestDownload;
  return Send(std::move(request));
}

std::optional<WebAddress> Http::TakeApart(const std::string& url) {
  const std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> parts(curl_url(), &curl_url_cleanup);
  if (!parts || curl_url_set(parts.get(), CURLUPART_URL, url.c_str(), 0) != CURLUE_OK) return {};
  // A piece that the address doesn't have reads as empty. Curl allocates the text, so it goes back
  // through `curl_free`.
  const auto read = [&](CURLUPart part) {
    char* text = nullptr;
    if (curl_url_get(parts.get(), part, &text, 0) != CURLUE_OK) return std::string();
    const std::unique_ptr<char, decltype(&curl_free)> owned(text, &curl_free);
    return std::string(text);
  };
  // The last value says whether the address carries a user name or a password.
  return WebAddress{read(CURLUPART_SCHEME), read(CURLUPART_HOST),
                    !(read(CURLUPART_USER) + read(CURLUPART_PASSWORD)).empty()};
}

// Works byte by byte, so a letter of several bytes becomes several codes: a space gives "%20", an
// "é" in UTF-8 "%C3%A9".
std::string Http::Escape(std::string_view text) {
  std::string escaped;
  for (const char c : text) {
    const bool plain = (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') ||
                       std::string_view("-._~").find(c) != std::string_view::npos;
    char code[4];
    // Without the cast a byte above 127 could be negative and print as eight digits, where `code`
    // has room for two.
    std::snprintf(code, sizeof code, "%%%02X", static_cast<unsigned char>(c));
    escaped += plain ? std::string(1, c) : code;
  }
  return escaped;
}

}  // namespace Engine
