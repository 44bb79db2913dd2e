// Encodings for the network: Base64, zlib, URLs, signatures.
#pragma once
#include <optional>
#include <string>
#include <string_view>

std::string Base64Encode(std::string_view bytes);
std::optional<std::string> Base64Decode(std::string_view text);  // none if any of it is invalid

// One zlib stream; Unzip reads gzip too. It gives nothing when the input is broken or unpacks to more than
// `max`.
std::string Zip(std::string_view text);
std::optional<std::string> Unzip(std::string_view zipped, size_t max = 64 << 20);

// Safe inside an address: everything but letters, digits and -._~ becomes %XX.
std::string UrlEncode(std::string_view text);

// Ed25519: the signature has 64 bytes, the public key 32.
bool IsSignedBy(std::string_view public_key, std::string_view text, std::string_view signature);
