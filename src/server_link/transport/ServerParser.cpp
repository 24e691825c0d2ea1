#include "server_link/transport/ServerParser.h"

#include <algorithm>

#include "engine/base/errors.h"
#include "engine/base/text.h"
#include "shell/logging/Logger.h"
#include "shell/utils/Constants.h"

namespace Tessaro {

using namespace Constants::Parser;

RawParser::RawParser(int transportBufferSize) { _messageBuffer.reserve(BufferSizeMultiplier * transportBufferSize); }

engine::Bytes RawParser::EncodeData(const std::string& message) {
    std::lock_guard lock(_parseMessageLock);
    return Encode(engine::ToBytes(message));
}

std::vector<std::string> RawParser::ParseData(const engine::Bytes& data) {
    std::lock_guard lock(_parseMessageLock);
    std::vector<std::string> messages;
    for (auto at = data.begin(); !_isOverfull;) {
        const auto end = std::find(at, data.end(), DecoderDelimiter);
        _messageBuffer.insert(_messageBuffer.end(), at, end);
        _isOverfull = _messageBuffer.size() > LargestFrame;
        if (end == data.end()) break;
        at = end + 1;
        if (_messageBuffer.empty() || _isOverfull) continue;
        try {
            messages.push_back(Decode(_messageBuffer));
        } catch (const engine::FormatError& error) {
            Logger::Error("[EncryptedParser]::ParseData Left out a frame of {0} bytes: {1}", _messageBuffer.size(),
                          error.what());
        }
        _messageBuffer.clear();
    }
    if (_isOverfull) _messageBuffer = {};
    return messages;
}

void RawParser::ClearBuffer() {
    std::lock_guard lock(_parseMessageLock);
    _messageBuffer.clear();
    _isOverfull = false;
}

bool RawParser::IsOverfull() const {
    std::lock_guard lock(_parseMessageLock);
    return _isOverfull;
}

engine::Bytes RawParser::Encode(engine::Bytes message) const {
    message.push_back(EncoderDelimiter);
    return message;
}

std::string RawParser::Decode(const engine::Bytes& frame) const { return engine::ToText(frame); }

engine::Bytes EncryptedParser::Encode(engine::Bytes message) const {
    return _encryption.Encrypt(message, EncoderDelimiter);
}

std::string EncryptedParser::Decode(const engine::Bytes& frame) const {
    return engine::RepairUtf8(engine::ToText(_encryption.Decrypt(frame)));
}

}    // namespace Tessaro
