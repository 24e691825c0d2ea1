#pragma once
#include <mutex>

#include "shell/utils/Encryption.h"

namespace Tessaro {

// Encodes messages as frames, and parses received ones. A frame ends with a zero byte. Thread-safe.
class IServerParser {
public:
    virtual ~IServerParser() = default;
    virtual engine::Bytes EncodeData(const std::string& message) = 0;
    // The messages that this chunk completes. A frame that can't be read is logged and left out.
    virtual std::vector<std::string> ParseData(const engine::Bytes& data) = 0;
    virtual void ClearBuffer() = 0;
    // A frame exceeded the size limit: nothing more is read until the buffer is cleared.
    virtual bool IsOverfull() const = 0;
};

// Frames without encryption.
class RawParser : public IServerParser {
public:
    static constexpr std::size_t LargestFrame = 8 << 20;

    explicit RawParser(int transportBufferSize);
    engine::Bytes EncodeData(const std::string& message) override;
    std::vector<std::string> ParseData(const engine::Bytes& data) override;
    void ClearBuffer() override;
    bool IsOverfull() const override;

private:
    virtual engine::Bytes Encode(engine::Bytes message) const;
    virtual std::string Decode(const engine::Bytes& frame) const;    // throws engine::FormatError

    mutable std::mutex _parseMessageLock;
    engine::Bytes _messageBuffer;    // the frame that isn't whole yet
    bool _isOverfull = false;
};

// The game server's frames.
class EncryptedParser : public RawParser {
public:
    EncryptedParser(int transportBufferSize, std::string_view key) : RawParser(transportBufferSize), _encryption(key) {}

private:
    engine::Bytes Encode(engine::Bytes message) const override;
    std::string Decode(const engine::Bytes& frame) const override;

    const Encryption _encryption;
};

}    // namespace Tessaro
