#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

using Bytes = std::vector<std::uint8_t>;

Bytes ToBytes(std::string_view text);
std::string ToText(const Bytes& bytes);

std::string ToHex(const Bytes& bytes);                     // lower case
std::string ToBase64(const Bytes& bytes);                  // with padding, no line breaks
std::optional<Bytes> FromBase64(std::string_view text);    // null for invalid Base64, and for blanks
std::string ToAscii(std::string_view text);                // "?" for what ASCII lacks

// Lower-case hex.
std::string Md5(std::string_view bytes);
std::string Sha1(std::string_view bytes);
std::string HmacSha256(std::string_view key, std::string_view bytes);
Bytes Sha1Bytes(std::string_view bytes);
Bytes HmacSha256Bytes(std::string_view key, std::string_view bytes);

// Single DES, ECB, PKCS #7: what the game server speaks. The key has 8 bytes.
Bytes EncryptDes(const Bytes& plain, const Bytes& key);
std::optional<Bytes> DecryptDes(const Bytes& secret, const Bytes& key);    // null when its length or padding is wrong

Bytes Gzip(const Bytes& bytes);

}    // namespace engine
