#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace standin {

// The server's own way from a text to its bytes on the line and back. It shares no code with the client's.
std::string ToFrame(std::string_view text, const std::string& key);    // with the closing zero byte
std::optional<std::string> FromFrame(std::string_view frame,
                                     const std::string& key);    // without that byte; none when the frame is broken

// Collects what arrives until frames are whole.
class FrameReader {
public:
    static constexpr std::size_t LongestFrame = 1 << 20;

    explicit FrameReader(std::string key) : _key(std::move(key)) {}

    // The texts that these bytes complete; none in place of a broken frame.
    std::vector<std::optional<std::string>> Read(std::string_view bytes);
    bool IsEndless() const { return _rest.size() > LongestFrame; }

private:
    const std::string _key;
    std::string _rest;
};

}    // namespace standin
