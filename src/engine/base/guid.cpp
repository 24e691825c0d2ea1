#include "engine/base/guid.h"

#include <sys/random.h>

#include <stdexcept>

#include "engine/base/bytes.h"

namespace engine {

Guid Guid::Random() {
    Guid guid;
    if (getrandom(guid.bytes.data(), guid.bytes.size(), 0) != static_cast<ssize_t>(guid.bytes.size()))
        throw std::runtime_error("the system gives no random numbers");
    guid.bytes[6] = (guid.bytes[6] & 0x0f) | 0x40;    // version 4
    guid.bytes[8] = (guid.bytes[8] & 0x3f) | 0x80;
    return guid;
}

std::string Guid::ToText() const {
    std::string text = ToHex({bytes.begin(), bytes.end()});
    for (const std::size_t at : {8, 13, 18, 23}) text.insert(at, 1, '-');
    return text;
}

std::int64_t Guid::LastEight() const {
    std::uint64_t number = 0;
    for (std::size_t i = 8; i < bytes.size(); ++i) number = number << 8 | bytes[i];
    return static_cast<std::int64_t>(number);
}

}    // namespace engine
