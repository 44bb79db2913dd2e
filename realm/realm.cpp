/*
 * Ties the web host and the game server together and describes them to the client. The constructor
 * fills the address list from the ports that both got; files are then added one by one, and
 * Publish puts out their list, the version and the signed init reply. Until the first Publish the
 * init address has no reply. Update runs the game and then hands posted payments to the roles they
 * are for.
 */
#include "realm/realm.h"

#include <openssl/evp.h>

#include <fstream>

#include "core/json.h"
#include "core/table_reader.h"
#include "engine/io/codec.h"
#include "engine/io/files.h"

namespace {

const std::string kUpdate = "update/";  // where the update host's files stand
const std::string kServers = "servers";
const std::string kPay = "pay";  // where the test channel pays
const std::string kSuggest = "game/msg";

// The secret half of the key that the client knows in development.
std::string SigningKey() {
  std::ifstream file(REALM_FOLDER "/settings.tbl");
  if (!file)
    throw std::runtime_error("no " REALM_FOLDER "/settings.tbl: the realm starts in the sources' folder");
  std::string text{std::istreambuf_iterator<char>(file), {}};
  auto key = Base64Decode(ReadTables(text, "realm/settings.tbl")["update_key"].Str());
  // An Ed25519 private key is exactly 32 raw bytes, which Sign passes on without a length check of
  // its own.
  if (!key || key->size() != 32) throw std::runtime_error("realm/settings.tbl has no update_key");
  return *key;
}

std::string Sign(const std::string& text) {
  std::string key = SigningKey(), signature(64, 0);
  size_t size = signature.size();
  std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> secret(
      EVP_PKEY_new_raw_private_key(EVP_PKEY_ED25519, nullptr, reinterpret_cast<uint8_t*>(key.data()), 32),
      EVP_PKEY_free);
  std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> context(EVP_MD_CTX_new(), EVP_MD_CTX_free);
  // No digest is named, since Ed25519 hashes by itself and OpenSSL wants null here. For the same
  // reason the text is signed in one call, without updates.
  EVP_DigestSignInit(context.get(), nullptr, nullptr, nullptr, secret.get());
  EVP_DigestSign(context.get(), reinterpret_cast<uint8_t*>(signature.data()), &size,
                 reinterpret_cast<const uint8_t*>(text.data()), text.size());
  return signature;
}

}  // namespace

// All servers of the list have the same address; the game server keeps their roles apart.
Value Realm::GetConfig(int game_port) {
  auto server = [=](int id, const char* name, int flag = 0) -> Value {
    return {{"id", id}, {"name", name}, {"ip", "127.0.0.1"}, {"port", game_port}, {"flag", flag}};
  };
  Value areas = Value::List(
      {{{"areaName", "本地"},
        {"list", Value::List({server(1, "1区 青云"), server(2, "2区 沧海"), server(3, "3区 龙吟", 1)})}}});
  const char* notice =
      "欢迎来到本地服务器！\n\n"
      "一、账号随意填写，密码不作检查。\n"
      "二、新角色带有钻石，方便试玩各项功能。\n"
      "三、出落霞镇北门，经传送点可前往落霞山谷。\n"
      "四、角色只在服务器运行时保存，关闭后清空。";
  return {{"param_list", {{"notice", notice}}}, {"server_info", {{"server_list", areas}}}};
}

Realm::Realm(int web_port) : web(web_port) {
  const Value config = GetConfig(game.Port());
  // Needs both ports, which `web` and `game` have by now as members. The suggestion address loses
  // its final slash.
  param_list = {{"client_ip", "127.0.0.1"},
                {"init_url", InitUrl()},
                {"update_url", web.Url(kUpdate)},
                {"voice_url", web.Url("voice/")},
                {"pay_url", web.Url(kPay)},
                {"suggest_base_url", web.Url("").substr(0, web.Url("").size() - 1)},
                {"server_list_url", web.Url(kServers)},
                {"notice", config["param_list"]["notice"]},
                {"switch_list", Value::NewTable()}};
  web.Put(kServers, WriteJson(config["server_info"]["server_list"]));
  web.Put(kPay, "");
  web.Put(kSuggest, "ok");
}

// The game goes first, so that a role that enters in this step can get its waiting payment at
// once.
void Realm::Update(int wait_ms) {
  game.Update(wait_ms);
  ConfirmPayments();
}

// Posted gives the whole list each time, and received_ is how far it was read: with 3 read and 5
// posted, the last two are added.
void Realm::ConfirmPayments() {
  const std::vector<std::string> paid = web.Posted(kPay);
  for (; received_ < paid.size(); ++received_) unserved_.push_back(ReadJson(paid[received_]));
  std::erase_if(unserved_, [this](const Value& payment) {
    // A payment stays in the list until its role is in the game, then it is paid and erased in the
    // same step, so it isn't paid twice.
    Player* player = game.FindRole(payment["role_id"].Int());
    if (player) player->Pay(int(payment["amount"].Int()), int(payment["type"].Int()));
    return player != nullptr;
  });
}

void Realm::AddFile(const std::string& path, const std::string& content, bool zipped) {
  std::string sent = zipped ? Zip(content) : content;
  // Marked with the version that the next Publish will reach. The size is that of the bytes sent,
  // so of the packed form for zipped files.
  files_.Set(path, {{"t", zipped ? 3 : 1}, {"v", version + 1}, {"s", sent.size()}});
  web.Put(kUpdate + path, sent);
}

// Raises the version first, to match what AddFile wrote. The list covers all files added so far,
// not just the new ones.
void Realm::Publish() {
  ++version;
  std::string list = "{\n";
  for (auto [path, file] : files_.Pairs())
    list += "[\"" + path.Str() + "\"] = {t=" + file["t"].Str() + ",v=" + file["v"].Str() +
            ",s=" + file["s"].Str() + "},\n";
  list = Zip(list + "}");
  web.Put(kUpdate + "file_list", list);
  // Both describe the zipped list, as it is downloaded.
  Value file_list = {{"path", "file_list"}, {"md5", UtilEx::md5Data(list)}, {"size", list.size()}};
  web.Put(kUpdate + "version.txt", WriteJson({{"version", version}, {"file_list", file_list}}));

  // With wrong_signature a longer text is signed than the one sent, so the check must fail.
  std::string signature = Sign(wrong_signature ? script + " " : script);
  Value version_info = {{"package_info", {{"version", 0}}},
                        {"assets_info", {{"version", version}}},
                        {"update_data", Base64Encode(signature + script)}};
  web.Put(kInit, WriteJson({{"param_list", param_list}, {"version_info", version_info}}));
}
