/*
 * Tests web requests and downloads against a local server, whose pages and faults a test sets
 * beforehand. Answers reach the callbacks through work posted to the engine, so they wait until
 * the fixture runs it; several tests use this gap to look at the state between question and
 * answer. Log lines are kept as text, because their number and their wording both matter.
 */
#include "engine/io/http.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <thread>

#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/io/files.h"
#include "realm/web.h"

namespace {

struct HttpTest : testing::Test {
  Engine engine{{.gpu = false, .sound = false}};
  Web web;
  std::string data = UtilEx::getDataPath();
  std::vector<std::string> warnings;
  LogSink old = SetLogSink([this](const std::string& line, bool) { warnings.push_back(line); });
  ~HttpTest() override { SetLogSink(old); }

  template <class F>
  bool Until(F done, double seconds = 10) {
    auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(seconds);
    while (!done() && std::chrono::steady_clock::now() < end) {
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
      engine.RunPosted();
    }
    return done();
  }
  std::string Ask(const std::string& url, const std::string& body = "", double timeout = 5) {
    auto requester = Make<HttpRequester>();
    std::optional<std::string> answer;
    requester->setCallback([&](const std::string& text) { answer = text; });
    requester->addRequest(url, body, timeout);
    // Even a request that fails at once must not answer from within addRequest.
    EXPECT_FALSE(answer);
    EXPECT_TRUE(Until([&] { return answer.has_value(); }));
    return answer.value_or("");
  }
};

TEST_F(HttpTest, AsksAndPosts) {
  web.Put("page", "你好");
  EXPECT_EQ(Ask(web.Url("page?x=1")), "你好");
  EXPECT_EQ(Ask(web.Url("page"), "posted"), "你好");
  // Only the request with a body is recorded as posted, so an empty body means a plain question.
  EXPECT_EQ(web.Posted("page"), std::vector<std::string>{"posted"});
  EXPECT_TRUE(warnings.empty());
}

TEST_F(HttpTest, EveryFailureIsAnEmptyAnswerAndOneLine) {
  web.Put("cut", std::string(1000, 'x'));
  web.SetFault("cut", {.cut = true});
  web.Put("slow", "late");
  web.SetFault("slow", {.wait = 5});
  // One byte more than 16 MiB, that is 16777217, which already has to count as a failure.
  web.Put("endless", std::string((16 << 20) + 1, 'x'));
  // Taken while the server still runs; after Stop nobody listens at this address.
  std::string nobody = web.Url("x");
  for (std::string url : {web.Url("none?key=secret"), web.Url("cut"), web.Url("slow"), web.Url("endless"),
                          std::string("file:///etc/passwd"), std::string("")})
    EXPECT_TRUE(Ask(url, "", url == web.Url("slow") ? 0.1 : 5).empty()) << url;
  web.Stop();
  EXPECT_EQ(Ask(nobody), "");
  // Six from the loop and one from the stopped server.
  EXPECT_EQ(warnings.size(), 7u);
  // The first line belongs to the page with the key, and the query must stay out of the log.
  EXPECT_EQ(warnings[0].find("secret"), std::string::npos);
}

TEST_F(HttpTest, KnowsTheTimeFromAServerThatIsAhead) {
  web.Put("page", "x");
  for (const char* date : {"Fri, 01 Jan 2100 00:00:00 GMT", "Fri, 01 Jan 1999 00:00:00 GMT"}) {
    web.SetFault("page", {.date = date});
    Ask(web.Url("page"));
    // The first date puts the clock ahead to the start of 2100, which is 4102444800 in seconds
    // since 1970. The second is earlier and must not turn it back.
    EXPECT_NEAR(Engine::Get<Http>().GetTime(), 4102444800, 5) << date;
  }
}

TEST_F(HttpTest, AFileIsThereWholeOrNotAtAll) {
  auto downloader = Make<HttpDownloader>();
  std::map<std::string, int> results;
  downloader->setCallback(
      [&](const std::string& path, int result) { results[path.substr(data.size())] = result; });
  auto fetch = [&](const std::string& page, const std::string& path) {
    results.clear();
    downloader->addRequest(web.Url(page), data + path, 5);
    EXPECT_TRUE(Until([&] { return !results.empty(); }));
    // A path that was never reported reads as 0 here and so counts as failed.
    return results[path] > 0;
  };
  web.Put("file", "new");
  web.Put("empty", "");
  UtilEx::writeText(data + "temp/file", "old");
  web.SetFault("file", {.cut = true});
  EXPECT_FALSE(fetch("file", "temp/file"));
  EXPECT_FALSE(fetch("none", "temp/file"));
  EXPECT_EQ(UtilEx::readText(data + "temp/file"), "old");
  // The fault applied to one request only, so this one gets the whole page and replaces the old
  // file.
  EXPECT_TRUE(fetch("file", "temp/file"));
  EXPECT_EQ(UtilEx::readText(data + "temp/file"), "new");
  // An empty page is a success and leaves an empty file.
  EXPECT_TRUE(fetch("empty", "other/empty"));
  EXPECT_FALSE(fetch("file", "temp/file/below"));
  size_t files = 0;
  for (auto& entry : std::filesystem::recursive_directory_iterator(data)) files += entry.is_regular_file();
  // These are temp/file and other/empty; the failed transfers leave no partial file behind.
  EXPECT_EQ(files, 2u);
}

TEST_F(HttpTest, FiveFilesAtOnceAndTheOthersLater) {
  auto downloader = Make<HttpDownloader>();
  int arrived = 0;
  // Relies on a result of 1 for a file that arrived, so that the sum counts files.
  downloader->setCallback([&](const std::string&, int result) { arrived += result; });
  auto asked = [&] {
    int count = 0;
    for (int i = 0; i < 8; ++i) count += web.CountRequests(std::to_string(i));
    return count;
  };
  for (int i = 0; i < 8; ++i) {
    web.Put(std::to_string(i), "x");
    // The first five hold their places for 0.3 seconds, while the others would be answered at once
    // if they were asked for.
    web.SetFault(std::to_string(i), {.wait = i < 5 ? 0.3 : 0});
    downloader->addRequest(web.Url(std::to_string(i)), data + std::to_string(i), 5);
  }
  EXPECT_TRUE(Until([&] { return asked() >= 5; }));
  EXPECT_EQ(arrived, 0);
  // Waits well within these 0.3 seconds, so a sixth request sent too early would show in the
  // count.
  Until([] { return false; }, 0.05);
  EXPECT_EQ(asked(), 5);
  EXPECT_TRUE(Until([&] { return arrived == 8; }));
}

TEST_F(HttpTest, NothingComesAfterTheRelease) {
  web.Put("page", "text");
  int calls = 0;
  auto count = [&](const std::string&) { ++calls; };
  {
    auto requester = Make<HttpRequester>();
    requester->setCallback(count);
    requester->addRequest(web.Url("page"), "", 5);
    std::this_thread::sleep_for(std::chrono::milliseconds(50));  // the answer waits for the next frame
  }
  Until([] { return false; }, 0.05);
  EXPECT_EQ(calls, 0);

  auto requester = Make<HttpRequester>();
  requester->setCallback([&](const std::string&) {
    // Drops the last reference while the callback runs. The function has to outlive that, since it
    // still uses its captures in the next line, and the two other answers must not come.
    requester = nullptr;  // within its own callback
    ++calls;
  });
  for (int i = 0; i < 3; ++i) requester->addRequest(web.Url("page"), "", 5);
  EXPECT_TRUE(Until([&] { return calls > 0; }));
  Until([] { return false; }, 0.05);
  EXPECT_EQ(calls, 1);
}

// A restart doesn't wait for servers.
TEST_F(HttpTest, EndsAtOnceWithTransfersUnderWay) {
  web.Put("slow", "x");
  web.SetFault("slow", {.times = 9, .wait = 5});
  auto start = std::chrono::steady_clock::now();
  {
    Engine second{{.gpu = false, .sound = false}};
    for (int i = 0; i < 9; ++i)
      Engine::Get<Http>().Send({web.Url("slow"), "", i % 2 ? data + "x" : ""}, nullptr);
    Until([&] { return web.CountRequests("slow") > 0; });
  }
  // Each answer is held back for 5 seconds, so waiting for even one would exceed this.
  EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(1));
  // The second engine is gone, so the one of the fixture has to be the current one again before
  // its own end.
  Engine::Instance = &engine;
}

}  // namespace
