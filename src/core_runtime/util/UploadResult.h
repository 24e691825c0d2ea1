/*
 * Pairs a success flag, which is false until set, with a message.
 */
#pragma once
#include <string>

namespace Vantor::Core::Util {

struct UploadResult {
    bool IsOk = false;
    std::string Message;
};

}    // namespace Vantor::Core::Util
