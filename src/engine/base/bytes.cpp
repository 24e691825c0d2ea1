#include "engine/base/bytes.h"

#include <nettle/base16.h>
#include <nettle/base64.h>
#include <nettle/des.h>
#include <nettle/hmac.h>
#include <nettle/md5.h>
#include <nettle/sha1.h>
#include <zlib.h>

#include <algorithm>
#include <stdexcept>

namespace engine {

namespace {

const std::uint8_t* Data(std::string_view text) { return reinterpret_cast<const std::uint8_t*>(text.data()); }

std::uint8_t* ZlibInput(const Bytes& bytes) { return const_cast<std::uint8_t*>(bytes.data()); }    // zlib only reads it

des_ctx DesKey(const Bytes& key) {
    if (key.size() != DES_KEY_SIZE) throw std::invalid_argument("a DES key has 8 bytes");
    des_ctx context;
    des_set_key(&context, key.data());
    return context;
}

}    // namespace

Bytes ToBytes(std::string_view text) { return Bytes(text.begin(), text.end()); }
std::string ToText(const Bytes& bytes) { return std::string(bytes.begin(), bytes.end()); }

std::string ToHex(const Bytes& bytes) {
    std::string text(BASE16_ENCODE_LENGTH(bytes.size()), '\0');
    base16_encode_update(text.data(), bytes.size(), bytes.data());
    return text;
}

std::string ToBase64(const Bytes& bytes) {
    std::string text(BASE64_ENCODE_RAW_LENGTH(bytes.size()), '\0');
    base64_encode_raw(text.data(), bytes.size(), bytes.data());
    return text;
}

std::optional<Bytes> FromBase64(std::string_view text) {
    const auto isBlank = [](unsigned char character) { return character <= ' '; };    // nettle skips them
    if (text.size() % 4 != 0 || std::ranges::any_of(text, isBlank)) return {};
    base64_decode_ctx context;
    base64_decode_init(&context);
    Bytes bytes(BASE64_DECODE_LENGTH(text.size()));
    std::size_t length = bytes.size();
    if (!base64_decode_update(&context, &length, bytes.data(), text.size(), text.data()) ||
        !base64_decode_final(&context))
        return {};
    bytes.resize(length);
    return bytes;
}

std::string ToAscii(std::string_view text) {
    std::string ascii;
    for (const char character : text) {
        const auto byte = static_cast<std::uint8_t>(character);
        if (byte < 0x80) ascii += character;
        else if (byte >= 0xf0) ascii += "??";    // two UTF-16 units
        else if (byte >= 0xc0) ascii += '?';
    }
    return ascii;
}

std::string Md5(std::string_view bytes) {
    md5_ctx context;
    md5_init(&context);
    md5_update(&context, bytes.size(), Data(bytes));
    Bytes digest(MD5_DIGEST_SIZE);
    md5_digest(&context, digest.size(), digest.data());
    return ToHex(digest);
}

std::string Sha1(std::string_view bytes) { return ToHex(Sha1Bytes(bytes)); }

Bytes Sha1Bytes(std::string_view bytes) {
    sha1_ctx context;
    sha1_init(&context);
    sha1_update(&context, bytes.size(), Data(bytes));
    Bytes digest(SHA1_DIGEST_SIZE);
    sha1_digest(&context, digest.size(), digest.data());
    return digest;
}

std::string HmacSha256(std::string_view key, std::string_view bytes) { return ToHex(HmacSha256Bytes(key, bytes)); }

Bytes HmacSha256Bytes(std::string_view key, std::string_view bytes) {
    hmac_sha256_ctx context;
    hmac_sha256_set_key(&context, key.size(), Data(key));
    hmac_sha256_update(&context, bytes.size(), Data(bytes));
    Bytes digest(SHA256_DIGEST_SIZE);
    hmac_sha256_digest(&context, digest.size(), digest.data());
    return digest;
}

Bytes EncryptDes(const Bytes& plain, const Bytes& key) {
    const des_ctx context = DesKey(key);
    Bytes padded = plain;
    const std::size_t padding = DES_BLOCK_SIZE - plain.size() % DES_BLOCK_SIZE;
    padded.insert(padded.end(), padding, static_cast<std::uint8_t>(padding));
    des_encrypt(&context, padded.size(), padded.data(), padded.data());
    return padded;
}

std::optional<Bytes> DecryptDes(const Bytes& secret, const Bytes& key) {
    const des_ctx context = DesKey(key);
    if (secret.empty() || secret.size() % DES_BLOCK_SIZE != 0) return {};
    Bytes plain(secret.size());
    des_decrypt(&context, plain.size(), plain.data(), secret.data());
    const std::uint8_t padding = plain.back();
    if (padding == 0 || padding > DES_BLOCK_SIZE || std::count(plain.end() - padding, plain.end(), padding) != padding)
        return {};
    plain.resize(plain.size() - padding);
    return plain;
}

Bytes Gzip(const Bytes& bytes) {
    z_stream stream{};
    if (deflateInit2(&stream, Z_BEST_SPEED, Z_DEFLATED, 16 + MAX_WBITS, 8, Z_DEFAULT_STRATEGY) != Z_OK)
        throw std::bad_alloc();
    Bytes packed(deflateBound(&stream, bytes.size()));
    stream.next_in = ZlibInput(bytes);
    stream.avail_in = static_cast<uInt>(bytes.size());
    stream.next_out = packed.data();
    stream.avail_out = static_cast<uInt>(packed.size());
    deflate(&stream, Z_FINISH);
    packed.resize(stream.total_out);
    deflateEnd(&stream);
    return packed;
}

}    // namespace engine
