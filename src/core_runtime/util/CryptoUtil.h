#pragma once
#include "engine/base/bytes.h"

namespace Vantor::Core::Util::CryptoUtil {

inline engine::Bytes ComputeHMACSHA256Hash(std::string_view key, std::string_view data) {
    return engine::HmacSha256Bytes(key, data);
}
inline engine::Bytes ComputeSHA1Hash(std::string_view data) { return engine::Sha1Bytes(data); }

}    // namespace Vantor::Core::Util::CryptoUtil
