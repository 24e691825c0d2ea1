/*
 * Writes 16 bytes, an MD5 sum or fresh random ones, as 32 lower-case hex digits.
 */
#include "standin/wire/digests.h"

#include <nettle/base16.h>
#include <nettle/md5.h>

#include <array>
#include <random>

namespace standin {
namespace {

using Digest = std::array<std::uint8_t, MD5_DIGEST_SIZE>;

std::string HexOf(const Digest& bytes) {
    // The encoder writes two digits per byte and no closing zero, so the string is sized exactly.
    std::string hex(BASE16_ENCODE_LENGTH(bytes.size()), '\0');
    base16_encode_update(hex.data(), bytes.size(), bytes.data());
    return hex;
}

}    // namespace

std::string Md5Hex(std::string_view text) {
    md5_ctx context;
    md5_init(&context);
    md5_update(&context, text.size(), reinterpret_cast<const std::uint8_t*>(text.data()));
    Digest digest;
    md5_digest(&context, digest.size(), digest.data());
    return HexOf(digest);
}

std::string NewSecret() {
    std::random_device system("/dev/urandom");
    Digest bytes;
    // Each draw gives more bits than a byte holds; only the low eight are kept.
    for (std::uint8_t& byte : bytes) byte = static_cast<std::uint8_t>(system());
    return HexOf(bytes);
}

}    // namespace standin
