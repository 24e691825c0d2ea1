/*
 * Turns messages into DES ciphertext written as Base64, and back, with one key that is fixed at
 * construction.
 */
#include "shell/utils/Encryption.h"

#include <stdexcept>

#include "engine/base/errors.h"

namespace Tessaro {

Encryption::Encryption(std::string_view key) : _key(engine::ToBytes(key)) {
    if (_key.size() != 8) throw std::invalid_argument("the key of the message cipher has 8 bytes");
}

engine::Bytes Encryption::Encrypt(const engine::Bytes& data) const {
    return engine::ToBytes(engine::ToBase64(engine::EncryptDes(data, _key)));
}

engine::Bytes Encryption::Encrypt(const engine::Bytes& data, char terminator) const {
    engine::Bytes frame = Encrypt(data);
    // Added after the encoding, so it travels as a plain byte behind the Base64 text.
    frame.push_back(static_cast<std::uint8_t>(terminator));
    return frame;
}

engine::Bytes Encryption::Decrypt(const engine::Bytes& data) const {
    const auto secret = engine::FromBase64(engine::ToText(data));
    // Broken Base64 and a failed decipherment both leave this empty, and so end in the same
    // exception.
    auto plain = secret ? engine::DecryptDes(*secret, _key) : std::nullopt;
    if (!plain) throw engine::FormatError("this is no message of the game server");
    return *std::move(plain);
}

}    // namespace Tessaro
