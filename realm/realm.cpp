#include "realm/realm.h"

#include <openssl/evp.h>
#include <zlib.h>

#include <fstream>
#include <sstream>

#include "core/json.h"
#include "core/table_reader.h"

namespace {

const std::string kUpdate = "update/";  // where the update host's files stand

std::string Base64(const std::string& bytes) {
  std::string text(bytes.size() * 4 / 3 + 4, 0);
  text.resize(EVP_EncodeBlock(reinterpret_cast<uint8_t*>(text.data()),
                              reinterpret_cast<const uint8_t*>(bytes.data()), int(bytes.size())));
  return text;
}

// The 32 bytes of the key that signs update scripts for this realm.
std::string SigningKey() {
  std::ifstream file(REALM_FOLDER "/settings.tbl");
  std::ostringstream text;
  text << file.rdbuf();
  std::string key = ReadTables(text.str(), "realm/settings.tbl")["update_key"].Str(), bytes(48, 0);
  if (key.size() == 44)
    EVP_DecodeBlock(reinterpret_cast<uint8_t*>(bytes.data()), reinterpret_cast<const uint8_t*>(key.data()),
                    44);
  return bytes.substr(0, 32);
}

std::string Sign(const std::string& text) {
  std::string key = SigningKey(), signature(64, 0);
  size_t size = signature.size();
  std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> secret(
      EVP_PKEY_new_raw_private_key(EVP_PKEY_ED25519, nullptr, reinterpret_cast<uint8_t*>(key.data()), 32),
      EVP_PKEY_free);
  std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> context(EVP_MD_CTX_new(), EVP_MD_CTX_free);
  EVP_DigestSignInit(context.get(), nullptr, nullptr, nullptr, secret.get());
  EVP_DigestSign(context.get(), reinterpret_cast<uint8_t*>(signature.data()), &size,
                 reinterpret_cast<const uint8_t*>(text.data()), text.size());
  return signature;
}

std::string Md5(const std::string& text) {
  uint8_t digest[16];
  EVP_Digest(text.data(), text.size(), digest, nullptr, EVP_md5(), nullptr);
  std::string hex;
  for (uint8_t byte : digest) hex += {"0123456789abcdef"[byte >> 4], "0123456789abcdef"[byte & 15]};
  return hex;
}

std::string Zip(const std::string& text) {
  uLongf size = compressBound(text.size());
  std::string zipped(size, 0);
  compress(reinterpret_cast<Bytef*>(zipped.data()), &size, reinterpret_cast<const Bytef*>(text.data()),
           text.size());
  zipped.resize(size);
  return zipped;
}

}  // namespace

Realm::Realm(int web_port) : web(web_port) {
  Value server = {{"id", 1}, {"name", "本地"}, {"ip", "127.0.0.1"}, {"port", game.Port()}};
  Value area = {{"areaName", "本地"}, {"list", Value::List({server})}};
  param_list = {{"client_ip", "127.0.0.1"},
                {"init_url", InitUrl()},
                {"update_url", web.Url(kUpdate)},
                {"server_list", Value::List({area})},
                {"switch_list", Value::NewTable()}};
}

void Realm::AddFile(const std::string& path, const std::string& content, bool zipped) {
  std::string sent = zipped ? Zip(content) : content;
  files_.Set(path, {{"t", zipped ? 3 : 1}, {"v", version + 1}, {"s", sent.size()}});
  web.Put(kUpdate + path, sent);
}

void Realm::Publish() {
  ++version;
  std::string list = "{\n";
  for (auto [path, file] : files_.Pairs())
    list += "[\"" + path.Str() + "\"] = {t=" + file["t"].Str() + ",v=" + file["v"].Str() +
            ",s=" + file["s"].Str() + "},\n";
  list = Zip(list + "}");
  web.Put(kUpdate + "file_list", list);
  Value file_list = {{"path", "file_list"}, {"md5", Md5(list)}, {"size", list.size()}};
  web.Put(kUpdate + "version.txt", WriteJson({{"version", version}, {"file_list", file_list}}));

  std::string signature = Sign(wrong_signature ? script + " " : script);
  Value version_info = {{"package_info", {{"version", 0}}},
                        {"assets_info", {{"version", version}}},
                        {"update_data", Base64(signature + script)}};
  web.Put(kInit, WriteJson({{"param_list", param_list}, {"version_info", version_info}}));
}
