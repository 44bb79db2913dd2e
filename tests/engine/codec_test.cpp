/*
 * Checks the coders against known texts and then against damaged input. Decoders return an
 * optional, so empty data and a failure stay distinct: "" decodes to "" while broken Base64 gives
 * nothing.
 */
#include "engine/io/codec.h"

#include <gtest/gtest.h>

namespace {

// Expects two digits for each byte, such as "1f" for 31.
std::string FromHex(std::string_view hex) {
  std::string bytes;
  for (size_t i = 0; i < hex.size(); i += 2)
    bytes += char(std::stoi(std::string(hex.substr(i, 2)), nullptr, 16));
  return bytes;
}

TEST(Codec, Base64BothWays) {
  for (auto [bytes, text] :
       {std::pair{"", ""}, {"M", "TQ=="}, {"Ma", "TWE="}, {"Man", "TWFu"}, {"神", "56We"}}) {
    EXPECT_EQ(Base64Encode(bytes), text);
    EXPECT_EQ(Base64Decode(text), bytes);
  }
  std::string zeros(5, 0);
  EXPECT_EQ(Base64Decode(Base64Encode(zeros)), zeros);
  // Wrong lengths, padding in the wrong place, spaces, line ends, the URL alphabet and letters
  // beyond ASCII are all refused rather than skipped.
  for (auto broken : {"T", "TWFuT", "TQ==TWFu", "T===", "====", "TW u", " TWF", "TWF\n", "TW_-", "神神"})
    EXPECT_FALSE(Base64Decode(broken)) << broken;
}

TEST(Codec, UnzipsOnlyCompleteData) {
  std::string text;
  for (int i = 0; i < 5000; ++i) text += "[\"data/" + std::to_string(i * i) + "\"] = {t=1},";
  std::string zipped = Zip(text);
  EXPECT_EQ(Unzip(zipped), text);
  EXPECT_EQ(Unzip(Zip("")), "");
  std::string gzip = FromHex("1f8b0800000000000203cb48cdc9c9070086a6103605000000");
  EXPECT_EQ(Unzip(gzip), "hello");
  gzip[16] ^= 1;  // in its checksum
  EXPECT_FALSE(Unzip(gzip));
  // A single missing byte at the end is enough to fail, although nearly all of the text could be
  // unpacked.
  EXPECT_FALSE(Unzip(zipped.substr(0, zipped.size() - 1)));
  EXPECT_FALSE(Unzip(text));
  EXPECT_FALSE(Unzip(""));
}

TEST(Codec, UnzipEndsWhenTheTextGrowsTooLarge) {
  std::string zipped = Zip(std::string(100000, ' '));
  // The limit itself is still allowed; one byte less is not.
  EXPECT_TRUE(Unzip(zipped, 100000));
  EXPECT_FALSE(Unzip(zipped, 99999));
}

TEST(Codec, UrlEncodes) {
  EXPECT_EQ(UrlEncode("a b&c=神/~_"), "a%20b%26c%3D%E7%A5%9E%2F~_");
  // A zero byte is encoded like others and doesn't end the text.
  EXPECT_EQ(UrlEncode(std::string("a\0b", 3)), "a%00b");
  EXPECT_EQ(UrlEncode(""), "");
}

// The first test vectors of the signature's standard.
TEST(Codec, ChecksSignatures) {
  std::string key = FromHex("3d4017c3e843895a92b70aa74d1b7ebc9c982ccf2ec4968cc0cd55f12af4660c");
  std::string signature = FromHex(
      "92a009a9f0d4cab8720e820b5f642540a2b27b5416503f8fb3762223ebdb69da"
      "085ac1e43e15996e458f3613d0f11d8c387b2eaeb4302aeeb00d291612bb0c00");
  EXPECT_TRUE(IsSignedBy(key, "r", signature));
  EXPECT_FALSE(IsSignedBy(key, "s", signature));
  // Keys and signatures of a wrong length are refused, not read past their end.
  EXPECT_FALSE(IsSignedBy(key, "r", signature.substr(1)));
  EXPECT_FALSE(IsSignedBy(key, "r", ""));
  EXPECT_FALSE(IsSignedBy("", "r", signature));
}

}  // namespace
