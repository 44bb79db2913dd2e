/*
 * Wraps OpenSSL, zlib and curl in functions that take and return strings. They share no state and
 * can be called in any order. Base64Encode and Zip make room for the largest result and then cut
 * it to the real size, while Unzip has to grow its buffer as it goes.
 */
#include "engine/io/codec.h"

#include <curl/curl.h>
#include <openssl/evp.h>
#include <zlib.h>

namespace {

const uint8_t* Bytes(std::string_view text) { return reinterpret_cast<const uint8_t*>(text.data()); }
uint8_t* Bytes(std::string& text) { return reinterpret_cast<uint8_t*>(text.data()); }

}  // namespace

std::string Base64Encode(std::string_view bytes) {
  // Each started group of 3 bytes becomes 4 characters: 4 bytes need (4 + 2) / 3 * 4 = 8.
  std::string text((bytes.size() + 2) / 3 * 4 + 1, 0);  // the encoder adds a zero
  text.resize(EVP_EncodeBlock(Bytes(text), Bytes(bytes), int(bytes.size())));
  return text;
}

std::optional<std::string> Base64Decode(std::string_view text) {
  // For "QQ==" the last other character is at 1, so the padding is 4 - 2 = 2, and 1 of the 3
  // decoded bytes is kept.
  size_t padding = text.size() - std::min(text.size(), text.find_last_not_of('=') + 1);
  std::string bytes(text.size() / 4 * 3, 0);
  // EVP_DecodeBlock skips white space at the ends and counts padding as zero bytes, so both are
  // checked here.
  if (text.size() % 4 || padding > 2 || text.find('=') < text.size() - padding ||
      text.find_first_of(" \t\r\n") != text.npos ||
      EVP_DecodeBlock(Bytes(bytes), Bytes(text), int(text.size())) != int(bytes.size()))
    return {};
  bytes.resize(bytes.size() - padding);
  return bytes;
}

std::string Zip(std::string_view text) {
  uLongf size = compressBound(text.size());
  std::string zipped(size, 0);
  compress(Bytes(zipped), &size, Bytes(text), text.size());
  zipped.resize(size);
  return zipped;
}

std::optional<std::string> Unzip(std::string_view zipped, size_t max) {
  z_stream stream{.next_in = const_cast<Bytef*>(Bytes(zipped)), .avail_in = uInt(zipped.size())};
  constexpr int kAnyHead = 32 + MAX_WBITS;  // zlib's or gzip's
  if (inflateInit2(&stream, kAnyHead) != Z_OK) return {};
  std::string text;
  int state = Z_OK;
  while (state == Z_OK && stream.total_out <= max) {
    // 100 zipped bytes get room for 400, then 800, and so on. The one byte above `max` shows that
    // the text is too long.
    text.resize(std::min(max + 1, std::max(text.size() * 2, zipped.size() * 4)));
    stream.next_out = Bytes(text) + stream.total_out;
    stream.avail_out = uInt(text.size() - stream.total_out);
    state = inflate(&stream, Z_NO_FLUSH);
  }
  text.resize(stream.total_out);
  inflateEnd(&stream);
  // Input that is cut off ends the loop with Z_BUF_ERROR, so it's refused too.
  if (state != Z_STREAM_END || text.size() > max) return {};
  return text;
}

std::string UrlEncode(std::string_view text) {
  // curl takes a length of 0 as a request to measure the text with strlen.
  if (text.empty()) return {};
  std::unique_ptr<char, decltype(&curl_free)> encoded(
      curl_easy_escape(nullptr, text.data(), int(text.size())), curl_free);
  return encoded ? encoded.get() : "";
}

bool IsSignedBy(std::string_view public_key, std::string_view text, std::string_view signature) {
  std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key(
      EVP_PKEY_new_raw_public_key(EVP_PKEY_ED25519, nullptr, Bytes(public_key), public_key.size()),
      EVP_PKEY_free);
  std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> check(EVP_MD_CTX_new(), EVP_MD_CTX_free);
  // Ed25519 does its own hashing, so no digest is named. Only 1 means a match; errors may be
  // negative.
  return key && EVP_DigestVerifyInit(check.get(), nullptr, nullptr, nullptr, key.get()) == 1 &&
         EVP_DigestVerify(check.get(), Bytes(signature), signature.size(), Bytes(text), text.size()) == 1;
}
