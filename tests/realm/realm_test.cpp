/*
 * Runs the simulated server over real local connections: its web side is asked through libcurl,
 * its game side through a plain socket. The tests cover the signed init reply, network faults made
 * on demand, a payment that arrives before its role, and the exchange of framed messages. The game
 * side works only inside Update, so each test has to call it between writing and checking.
 */
#include "realm/realm.h"

#include <arpa/inet.h>
#include <curl/curl.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>

#include <fstream>

#include "core/json.h"
#include "core/table_reader.h"
#include "engine/engine.h"
#include "engine/io/codec.h"
#include "net/messages/system_0.h"
#include "realm/charge.h"

namespace {

// The reply to an ordinary client; "failed" if the connection is refused or cut.
std::string Get(const std::string& url, const std::string& posted = "") {
  std::string body;
  CURL* curl = curl_easy_init();
  curl_easy_setopt(curl, CURLOPT_URL, url.c_str());
  // Without this, an HTTP error status would count as success and its error page as the reply.
  curl_easy_setopt(curl, CURLOPT_FAILONERROR, 1L);
  // Turns the request into a POST. libcurl keeps only the pointer, so the text must live until the
  // transfer is done.
  if (!posted.empty()) curl_easy_setopt(curl, CURLOPT_POSTFIELDS, posted.c_str());
  curl_easy_setopt(curl, CURLOPT_WRITEDATA, &body);
  // The plus sign makes the lambda a plain function pointer, which a variadic function such as
  // curl_easy_setopt needs. Returning less than the size received would abort the transfer.
  curl_easy_setopt(
      curl, CURLOPT_WRITEFUNCTION, +[](char* data, size_t size, size_t count, std::string* out) {
        out->append(data, size * count);
        return size * count;
      });
  CURLcode result = curl_easy_perform(curl);
  curl_easy_cleanup(curl);
  return result ? "failed" : body;
}

// With the client's key.
bool Verifies(const std::string& script) {
  std::ifstream file(SOURCE_FOLDER "/data/settings.tbl");
  std::string settings{std::istreambuf_iterator<char>(file), {}};
  std::string key = *Base64Decode(ReadTables(settings, "settings")["update_key"].Str());
  // The first 64 bytes are the signature, and the rest is the script that it signs.
  return IsSignedBy(key, script.substr(64), script.substr(0, 64));
}

TEST(Realm, SignsItsInitReply) {
  Realm realm;
  for (bool wrong : {false, true}) {
    // The flag has to be set before Publish. A wrong signature leaves the script itself unchanged,
    // so only the verification may differ.
    realm.wrong_signature = wrong;
    realm.Publish();
    Value reply = ReadJson(Get(realm.InitUrl() + "?spid=x"));
    std::string script = *Base64Decode(reply["version_info"]["update_data"].Str());
    EXPECT_EQ(script.substr(64), realm.script);
    EXPECT_EQ(Verifies(script), !wrong);
    EXPECT_EQ(reply["version_info"]["assets_info"]["version"].Int(), realm.version);
  }
}

TEST(Realm, SimulatesNetworkErrors) {
  Realm realm;
  realm.AddFile("data/notice.txt", "abcdef");
  std::string url = realm.web.Url("update/data/notice.txt");
  // The fault wears off after two requests, so the third one gets the file.
  realm.web.SetFault("update/data/notice.txt", {.times = 2, .cut = true});
  for (const char* expected : {"failed", "failed", "abcdef"}) EXPECT_EQ(Get(url), expected);
  // A garbled reply succeeds as a transfer but brings its bytes in reverse order.
  realm.web.SetFault("update/data/notice.txt", {.garbled = true});
  EXPECT_EQ(Get(url), "fedcba");
  realm.web.Stop();
  EXPECT_EQ(Get(url), "failed");
  realm.web.Start();
  EXPECT_EQ(Get(url), "abcdef");
  // Three requests, one garbled and one after the restart make 5. The one sent while the server
  // was stopped isn't counted, and stopping doesn't clear the count.
  EXPECT_EQ(realm.web.CountRequests("update/data/notice.txt"), 5);
}

const Answers echo = Answers().On(FromClient<Str>{201, 1}, [](Player& player, const std::string& text) {
  player.Send(FromServer<Str>{201, 2}, text);
});

// The kernel completes the connection for a listening socket, so this returns before the server's
// next Update. The caller closes the socket.
int Connect(const GameServer& server) {
  const int client = socket(AF_INET, SOCK_STREAM, 0);
  const sockaddr_in address{.sin_family = AF_INET,
                            .sin_port = htons(uint16_t(server.Port())),
                            .sin_addr = {htonl(INADDR_LOOPBACK)}};
  EXPECT_EQ(connect(client, reinterpret_cast<const sockaddr*>(&address), sizeof address), 0);
  return client;
}

// The link may be lost during a payment.
TEST(Realm, DeliversAPaymentOnceTheRoleIsBack) {
  Engine engine({.package_path = MERGED_DATA, .gpu = false, .sound = false});
  Realm realm;
  const int64_t role = 1 << 20 | 1;
  // Nobody has logged in yet, so the server must keep this payment until the role enters.
  Get(realm.param_list["pay_url"].Str(), WriteJson({{"role_id", role}, {"amount", 6}, {"type", 0}}));
  realm.Update();

  CSLoginRoleReq enter;
  enter.role_id = role;
  std::string sent;
  AppendFrame(sent, MsgType(ProtocolIDConst::Login, 1), Body(Str("li"), Int(1)).Bytes());
  AppendFrame(sent, MsgType(ProtocolIDConst::Login, 2), Body(Str("风"), UChar(0), UChar(1), Str("")).Bytes());
  AppendFrame(sent, enter.msg_type, enter.Encode().Bytes());
  const int client = Connect(realm.game);
  // All three frames go out in one write, so the server must take them apart and handle them in
  // order, the entry last.
  ASSERT_EQ(write(client, sent.data(), sent.size()), ssize_t(sent.size()));
  for (int i = 0; i < 5; ++i) realm.Update(100);
  ASSERT_TRUE(realm.game.FindRole(role));
  // The total is in diamonds, not money: a payment of 6 counts as 600.
  EXPECT_EQ(realm.game.FindRole(role)->Get<Charge>().total, 600);
  close(client);
}

TEST(Realm, AnswersMessages) {
  GameServer server;
  const int client = Connect(server);
  std::string request, expected, got(100, 0);
  AppendFrame(request, MsgType(201, 1), Body(Str("你好")).Bytes());
  AppendFrame(expected, MsgType(201, 2), Body(Str("你好")).Bytes());
  ASSERT_EQ(write(client, request.data(), request.size()), ssize_t(request.size()));
  server.Update(1000);
  // Cuts the buffer to the bytes that arrived, so that the comparison covers the whole reply and
  // nothing else.
  got.resize(size_t(read(client, got.data(), got.size())));
  EXPECT_EQ(got, expected);
  close(client);
  // The server notices the closed link during an Update, and then drops the connection from its
  // count.
  server.Update(1000);
  EXPECT_EQ(server.Count(), 0u);
}

}  // namespace
