#include "realm/realm.h"

#include <arpa/inet.h>
#include <curl/curl.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>

#include <fstream>

#include "core/json.h"
#include "core/table_reader.h"
#include "engine/io/codec.h"

namespace {

// What an ordinary client gets, "failed" when the connection is refused or cut.
std::string Get(const std::string& url) {
  std::string body;
  CURL* curl = curl_easy_init();
  curl_easy_setopt(curl, CURLOPT_URL, url.c_str());
  curl_easy_setopt(curl, CURLOPT_FAILONERROR, 1L);
  curl_easy_setopt(curl, CURLOPT_WRITEDATA, &body);
  curl_easy_setopt(
      curl, CURLOPT_WRITEFUNCTION, +[](char* data, size_t size, size_t count, std::string* out) {
        out->append(data, size * count);
        return size * count;
      });
  CURLcode result = curl_easy_perform(curl);
  curl_easy_cleanup(curl);
  return result ? "failed" : body;
}

// By the key that the client has.
bool Verifies(const std::string& script) {
  std::ifstream file(SOURCE_FOLDER "/data/settings.tbl");
  std::string settings{std::istreambuf_iterator<char>(file), {}};
  std::string key = *Base64Decode(ReadTables(settings, "settings")["update_key"].Str());
  return IsSignedBy(key, script.substr(64), script.substr(0, 64));
}

TEST(Realm, SignsItsInitReply) {
  Realm realm;
  for (bool wrong : {false, true}) {
    realm.wrong_signature = wrong;
    realm.Publish();
    Value reply = ReadJson(Get(realm.InitUrl() + "?spid=x"));
    std::string script = *Base64Decode(reply["version_info"]["update_data"].Str());
    EXPECT_EQ(script.substr(64), realm.script);
    EXPECT_EQ(Verifies(script), !wrong);
    EXPECT_EQ(reply["version_info"]["assets_info"]["version"].Int(), realm.version);
  }
}

TEST(Realm, HasTheTroublesOfNetworks) {
  Realm realm;
  realm.AddFile("data/notice.txt", "abcdef");
  std::string url = realm.web.Url("update/data/notice.txt");
  realm.web.Give("update/data/notice.txt", {.times = 2, .cut = true});
  for (const char* expected : {"failed", "failed", "abcdef"}) EXPECT_EQ(Get(url), expected);
  realm.web.Give("update/data/notice.txt", {.garbled = true});
  EXPECT_EQ(Get(url), "fedcba");
  realm.web.Stop();
  EXPECT_EQ(Get(url), "failed");
  realm.web.Start();
  EXPECT_EQ(Get(url), "abcdef");
  EXPECT_EQ(realm.web.Asked("update/data/notice.txt"), 5);
}

const Answers echo = Answers(201).On(1, [](Player& player, MsgReader& in) { player.Send(2, Str(in.Str())); });

TEST(Realm, AnswersMessages) {
  GameServer server;
  int client = socket(AF_INET, SOCK_STREAM, 0);
  sockaddr_in address{.sin_family = AF_INET,
                      .sin_port = htons(uint16_t(server.Port())),
                      .sin_addr = {htonl(INADDR_LOOPBACK)}};
  ASSERT_EQ(connect(client, reinterpret_cast<sockaddr*>(&address), sizeof address), 0);
  std::string request, expected, got(100, 0);
  AppendFrame(request, MsgType(201, 1), Body(Str("你好")).Bytes());
  AppendFrame(expected, MsgType(201, 2), Body(Str("你好")).Bytes());
  ASSERT_EQ(write(client, request.data(), request.size()), ssize_t(request.size()));
  server.Update(1000);
  got.resize(size_t(read(client, got.data(), got.size())));
  EXPECT_EQ(got, expected);
  close(client);
  server.Update(1000);
  EXPECT_EQ(server.Count(), 0u);
}

}  // namespace
