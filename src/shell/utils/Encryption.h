#pragma once
#include <string_view>

#include "engine/base/bytes.h"

namespace Tessaro {

// Messages as the game server wants them: enciphered, then written as Base64 text. From any thread.
class Encryption {
public:
    explicit Encryption(std::string_view key);    // 8 bytes; throws std::invalid_argument for any other length

    engine::Bytes Encrypt(const engine::Bytes& data) const;
    engine::Bytes Encrypt(const engine::Bytes& data, char terminator) const;    // with the terminator at the end
    // Without the terminator; throws engine::FormatError when it is broken.
    engine::Bytes Decrypt(const engine::Bytes& data) const;

private:
    const engine::Bytes _key;
};

}    // namespace Tessaro
