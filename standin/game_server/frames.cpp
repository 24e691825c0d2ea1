/*
 * Turns texts into frames and back: the text is encrypted with DES, written as Base64 and closed
 * by a zero byte. Base64 never contains a zero byte, so FrameReader can split the stream at zeros
 * before it decodes anything.
 */
#include "standin/game_server/frames.h"

#include <openssl/evp.h>

#include <memory>

namespace standin {
namespace {

// DES of a text, in whole blocks. Triple DES with one key gives the same; OpenSSL has single DES only in its legacy
// provider.
std::optional<std::string> Cipher(std::string_view text, const std::string& key, bool encrypt) {
    // A key of another length gives no result, which makes ToFrame throw std::bad_optional_access,
    // while FromFrame reports a broken frame.
    if (key.size() != 8) return {};
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> cipher(EVP_CIPHER_CTX_new(),
                                                                                 EVP_CIPHER_CTX_free);
    const std::string keys = key + key + key;
    const auto bytes = [](const auto& from) { return reinterpret_cast<const unsigned char*>(from.data()); };
    // Padding adds 1 to 8 bytes, so a text of 16 bytes becomes 24.
    std::string result(text.size() + 8, 0);
    const auto out = reinterpret_cast<unsigned char*>(result.data());
    int count = 0, last = 0;
    if (!EVP_CipherInit_ex(cipher.get(), EVP_des_ede3_ecb(), nullptr, bytes(keys), nullptr, encrypt) ||
        !EVP_CipherUpdate(cipher.get(), out, &count, bytes(text), static_cast<int>(text.size())) ||
        !EVP_CipherFinal_ex(cipher.get(), out + count, &last))
        return {};
    result.resize(count + last);
    return result;
}

}    // namespace

std::string ToFrame(std::string_view text, const std::string& key) {
    const std::string secret = Cipher(text, key, /*encrypt=*/true).value();
    // Leaves room for the zero that EVP_EncodeBlock writes after its output. For 8 bytes the
    // buffer has 13 characters: 12 of Base64 and that zero, which the resize then cuts off.
    std::string frame(secret.size() / 3 * 4 + 5, 0);
    frame.resize(EVP_EncodeBlock(reinterpret_cast<unsigned char*>(frame.data()),
                                 reinterpret_cast<const unsigned char*>(secret.data()),
                                 static_cast<int>(secret.size())));
    return frame += '\0';
}

std::optional<std::string> FromFrame(std::string_view frame, const std::string& key) {
    if (frame.empty() || frame.size() % 4) return {};
    std::string secret(frame.size() / 4 * 3, 0);
    const int size =
        EVP_DecodeBlock(reinterpret_cast<unsigned char*>(secret.data()),
                        reinterpret_cast<const unsigned char*>(frame.data()), static_cast<int>(frame.size()));
    const std::size_t filling = frame.size() - (frame.find_last_not_of('=') + 1);
    if (size < 0 || filling > 2) return {};
    // Twelve characters ending in one "=" decode to 9 bytes, of which 8 are kept.
    secret.resize(size - filling);    // EVP_DecodeBlock counts the padding too
    return Cipher(secret, key, /*encrypt=*/false);
}

std::vector<std::optional<std::string>> FrameReader::Read(std::string_view bytes) {
    std::vector<std::optional<std::string>> texts;
    // Frames may be split anywhere between calls. "AB" followed by "C\0D" completes the frame
    // "ABC" and keeps "D" for the next call. Empty frames are skipped.
    for (std::size_t end; (end = bytes.find('\0')) != std::string_view::npos; bytes.remove_prefix(end + 1)) {
        _rest += bytes.substr(0, end);
        if (!_rest.empty()) texts.push_back(FromFrame(_rest, _key));
        _rest.clear();
    }
    _rest += bytes;
    return texts;
}

}    // namespace standin
