/*
 * Runs the HTTP client against a small local server and checks results, bodies and downloaded
 * files. The server answers by method and path, and the tests run frames of a world until a
 * request's task is done. The download test lets the server break off, change its file and meet a
 * full disk, and follows what stays on disk in between.
 */
#include "engine/net/http.h"

#include <gtest/gtest.h>

#include <chrono>

#include "engine/core/world.h"
#include "engine/net/network.h"
#include "support/full_disk.h"
#include "support/own_folder.h"
#include "support/web_server.h"

namespace Engine {
namespace {

using namespace std::chrono_literals;

std::string Reply(std::string_view status, std::string_view body, std::string_view headers = "") {
  // Content-Length is taken from the whole body, so cutting the finished reply later looks like a
  // broken connection.
  return "HTTP/1.1 " + std::string(status) + "\r\n" + std::string(headers) +
         "Content-Length: " + std::to_string(body.size()) + "\r\nConnection: close\r\n\r\n" + std::string(body);
}

std::string Answer(const std::string& request) {
  const std::string path = request.substr(0, request.find(" HTTP/"));
  if (path == "GET /hello") return Reply("200 OK", "hello", "X-Mark: 7\r\n");
  // Sends the whole request back as the body, so a test can see what was really sent.
  if (path == "POST /echo") return Reply("503 Busy", request);
  if (path == "POST /moved") return Reply("301 Moved", "", "Location: /echo\r\n");
  if (path == "GET /moved") return Reply("302 Found", "", "Location: /hello\r\n");
  if (path == "GET /inside") return Reply("302 Found", "", "Location: file:///etc/passwd\r\n");
  // The headers take 57 bytes, so 60 leave 3 of the 5 announced.
  if (path == "GET /short") return Reply("200 OK", "whole").substr(0, 60);
  if (path == "GET /slow") std::this_thread::sleep_for(400ms);
  return Reply("200 OK", "late");
}

/// Runs frames until it is done.
template <class T>
T Finish(const Task<T>& task) {
  // Real time, not frame time: a request that never ends fails its test after 5 s instead of
  // hanging it.
  const auto end = std::chrono::steady_clock::now() + 5s;
  while (!task.IsDone() && std::chrono::steady_clock::now() < end) {
    World::Current().RunFrame(0.001f);
    std::this_thread::sleep_for(1ms);
  }
  // A task without a result gives an empty value, which the expectations then reject.
  return task.Result().value_or(T{});
}

TEST(Http, TellsWhatCameOfARequest) {
  World world;
  const WebServer server(Answer);
  const HttpResponse hello = Finish(Http::Get(server.url + "/hello"));
  EXPECT_TRUE(hello.Ok());
  EXPECT_EQ(hello.body, "hello");
  EXPECT_EQ(hello.Header("x-mark"), "7");
  EXPECT_EQ(Finish(Http::Get(server.url + "/moved")).body, "hello");

  const HttpResponse echo = Finish(Http::Post(server.url + "/echo", "a body", {{"X-Key", "one\r\nX-Bad: two"}}));
  // An error status is a ProtocolError, yet status and body stay readable.
  EXPECT_EQ(echo.result, HttpResult::ProtocolError);
  EXPECT_EQ(echo.status, 503);
  // Line breaks are taken out of header values, otherwise the second half would become a header of
  // its own.
  EXPECT_NE(echo.body.find("X-Key: oneX-Bad: two"), std::string::npos);
  EXPECT_TRUE(echo.body.ends_with("\r\n\r\na body"));
  // The redirect keeps the method and the body. Turned into a GET, the request would be answered
  // with "late".
  EXPECT_TRUE(Finish(Http::Post(server.url + "/moved", "a body")).body.ends_with("\r\n\r\na body"));

  HttpRequest limited;
  limited.url = server.url + "/hello";
  limited.maxBytes = 4;
  // "hello" has 5 bytes, one more than allowed.
  EXPECT_EQ(Finish(Http::Send(limited)).result, HttpResult::DataProcessingError);
  EXPECT_EQ(Finish(Http::Get(server.url + "/short")).result, HttpResult::DataProcessingError);
  // A redirect may not lead from the web to a local file.
  EXPECT_FALSE(Finish(Http::Get(server.url + "/inside")).Ok());
  EXPECT_EQ(Finish(Http::Get("file:///etc/passwd")).result, HttpResult::Unknown);
  EXPECT_EQ(Finish(Http::Get(server.url + "/slow", {}, 0.1f)).result, HttpResult::ConnectionError);

  Network::SetReachability(NetworkReachability::NotReachable);
  // Without a network the answer is there at once, with no frame run.
  EXPECT_EQ(Http::Get(server.url + "/hello").Result()->result, HttpResult::ConnectionError);
  // Reachability isn't part of the world, so it is set back for later tests.
  Network::SetReachability(NetworkReachability::LocalNetwork);
}

TEST(Http, RunsManyRequestsAndForgetsStoppedOnes) {
  World world;
  const WebServer server(Answer);
  const auto start = std::chrono::steady_clock::now();
  std::vector<Task<HttpResponse>> slow;
  for (int i = 0; i < 8; ++i) slow.push_back(Http::Get(server.url + "/slow"));
  Task<HttpResponse> stopped = Http::Get(server.url + "/slow");
  world.RunFrame(0.1f);
  stopped.Stop();
  EXPECT_TRUE(stopped.IsDone());
  // A stopped task is done but has no result.
  EXPECT_FALSE(stopped.Result());
  for (const auto& task : slow) EXPECT_EQ(Finish(task).body, "late");
  // One after another, eight waits of 0.4 s would take 3.2 s, so they must overlap.
  EXPECT_LT(std::chrono::steady_clock::now() - start, 2s);
}

TEST(Http, ContinuesABrokenDownload) {
  World world;
  const OwnFolder folder;
  std::string content(100000, 'a'), tag = "\"1\"";
  // The letter changes every 1000 bytes, so a part joined at the wrong place shows.
  for (std::size_t i = 0; i < content.size(); ++i) content[i] = static_cast<char>('a' + i / 1000 % 26);
  std::atomic<int> sent = 0;
  std::atomic<bool> breaks = true;
  const WebServer server([&](const std::string& request) {
    const auto range = request.find("Range: bytes=");
    std::size_t from = 0;
    // A part is sent only if the caller's tag still fits; otherwise the whole file goes out from
    // 0.
    if (range != std::string::npos && request.find("If-Range: " + tag) != std::string::npos)
      from = std::stoul(request.substr(range + 13));
    const std::string span = std::to_string(from) + "-" + std::to_string(content.size() - 1) + "/100000";
    std::string reply = from ? Reply("206 Partial", content.substr(from), "Content-Range: bytes " + span + "\r\n")
                             : Reply("200 OK", content, "ETag: " + tag + "\r\n");
    // Of 100000 bytes 60000 arrive.
    if (breaks) reply.resize(reply.size() - 40000);
    sent += static_cast<int>(reply.size());
    return reply;
  });
  std::int64_t had = 0, all = 0;
  const auto download = [&] {
    return Finish(Http::Download(server.url, "levels/1.zip", [&](std::int64_t so, std::int64_t total) {
      had = so;
      all = total;
    }));
  };

  EXPECT_EQ(download().result, HttpResult::DataProcessingError);
  EXPECT_FALSE(Files::Exists("levels/1.zip"));
  sent = 0;
  breaks = false;
  EXPECT_TRUE(download().Ok());
  EXPECT_EQ(Files::Read("levels/1.zip"), content);
  // Only the missing 40000 bytes and some headers were sent, while the progress below counts the
  // whole file.
  EXPECT_LT(sent, 41000);
  EXPECT_EQ(had, 100000);
  EXPECT_EQ(all, 100000);

  // Meanwhile the server has another file.
  breaks = true;
  EXPECT_FALSE(download().Ok());
  // A failed download leaves the finished file of the earlier one untouched.
  EXPECT_EQ(Files::Read("levels/1.zip"), content);
  breaks = false;
  tag = "\"2\"";
  std::reverse(content.begin(), content.end());
  EXPECT_TRUE(download().Ok());
  EXPECT_EQ(Files::Read("levels/1.zip"), content);
  // No partial file is left beside the finished one.
  EXPECT_EQ(Files::List("levels").size(), 1u);

  // The disk is full: what has come of a new file makes room again.
  tag = "\"3\"";
  {
    const FullDisk full(50000);
    // The limit is half of what the file needs.
    EXPECT_EQ(download().result, HttpResult::DataProcessingError);
  }
  EXPECT_EQ(Files::List("levels").size(), 1u);
  EXPECT_TRUE(download().Ok());
}

}  // namespace
}  // namespace Engine
