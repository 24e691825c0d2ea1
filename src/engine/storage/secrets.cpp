/*
 * Encrypts short texts into a printable form and back, and derives ids, all with one key for each
 * data directory. SealingKey is the centre: it hands out the key from the file, or creates one and
 * tries to store it, and keeps a copy in memory for when the file can't be used. Seal and Unseal
 * run the same cipher setup over a buffer of nonce, encrypted text and tag, so their offsets must
 * stay in step.
 */
#include "engine/storage/secrets.h"

#include <nettle/gcm.h>
#include <nettle/memops.h>
#include <unistd.h>

#include <cerrno>
#include <filesystem>
#include <system_error>
#include <utility>

#include "engine/base/console.h"
#include "engine/storage/files.h"

namespace engine::secrets {
namespace {

// Behind this prefix, in Base64: the nonce, the text under AES-256 in GCM mode, and the tag.
constexpr std::string_view SealedPrefix = "sealed1:";

// One getentropy call gives at most 256 bytes; the callers here ask for a key or a nonce, far
// below that. A failure throws, so no half-filled bytes get used.
Bytes SystemRandomBytes(std::size_t count) {
    Bytes bytes(count);
    if (::getentropy(bytes.data(), count) != 0) throw std::system_error(errno, std::generic_category(), "getentropy");
    return bytes;
}

// A stick's file system may know no access rights: what is copied from there is open to everybody.
void MakePrivate(const std::string& path) {
    std::error_code isOfAnother;
    std::filesystem::permissions(path, std::filesystem::perms(0600), isOfAnother);
}

// The key is kept in memory, too, as the profile's folder may vanish while the program runs.
Bytes SealingKey() {
    static struct {
        std::string folder;
        Bytes key;
        bool isReported = false;    // that the file can't be used
    } latest;
    const std::string folder = files::DataDirectory(), path = folder + "/secrets.key";
    // Another data directory means another key, so the one in memory is dropped with its folder.
    if (latest.key.empty() || latest.folder != folder) latest = {folder, SystemRandomBytes(AES256_KEY_SIZE)};
    if (folder.empty()) return latest.key;
    try {
        if (files::FileExists(path)) {
            Bytes key = files::ReadBytes(path);
            if (key.size() == AES256_KEY_SIZE) {
                // A key equal to the one in memory was already adopted or written, so the rights
                // are set only when a new one is taken over.
                if (key != latest.key) MakePrivate(path);
                latest = {folder, std::move(key)};
                return latest.key;
            }
            // Reported, and a new key drawn, only once: later calls keep the key in memory, so
            // what was sealed under it can still be opened.
            if (!std::exchange(latest.isReported, true)) {
                console.Error("The profile's key is damaged; what was sealed under it is lost");
                latest.key = SystemRandomBytes(AES256_KEY_SIZE);
            }
        }
        files::Replace(path, ToText(latest.key), files::Flushing::Now);    // before anything is saved under it
        latest.isReported = false;
    } catch (const FileError& error) {
        if (!std::exchange(latest.isReported, true)) console.Error(error.what());
    }
    return latest.key;
}

// Nettle wants the key before the nonce, and both before any data. The nonce must point to
// GCM_IV_SIZE readable bytes.
gcm_aes256_ctx StartCipher(const std::uint8_t* nonce) {
    gcm_aes256_ctx cipher;
    gcm_aes256_set_key(&cipher, SealingKey().data());
    gcm_aes256_set_iv(&cipher, GCM_IV_SIZE, nonce);
    return cipher;
}

}    // namespace

std::string Seal(std::string_view text) {
    // GCM needs a fresh nonce for each text under one key, so the same text sealed twice gives two
    // results. A text of 5 bytes takes 12 + 5 + 16 = 33 bytes, 44 characters in Base64 behind the
    // prefix.
    Bytes sealed = SystemRandomBytes(GCM_IV_SIZE);
    sealed.resize(GCM_IV_SIZE + text.size() + GCM_DIGEST_SIZE);
    gcm_aes256_ctx cipher = StartCipher(sealed.data());
    std::uint8_t* const body = sealed.data() + GCM_IV_SIZE;
    gcm_aes256_encrypt(&cipher, text.size(), body, ToBytes(text).data());
    gcm_aes256_digest(&cipher, GCM_DIGEST_SIZE, body + text.size());
    return std::string(SealedPrefix) + ToBase64(sealed);
}

std::optional<std::string> Unseal(std::string_view stored) {
    if (!stored.starts_with(SealedPrefix)) return std::string(stored);
    const std::optional<Bytes> sealed = FromBase64(stored.substr(SealedPrefix.size()));
    // Also guards the subtraction below, which would wrap around for shorter input. An empty text
    // has exactly this size.
    if (!sealed || sealed->size() < GCM_IV_SIZE + GCM_DIGEST_SIZE) return {};
    Bytes text(sealed->size() - GCM_IV_SIZE - GCM_DIGEST_SIZE), tag(GCM_DIGEST_SIZE);
    gcm_aes256_ctx cipher = StartCipher(sealed->data());
    const std::uint8_t* const body = sealed->data() + GCM_IV_SIZE;
    gcm_aes256_decrypt(&cipher, text.size(), text.data(), body);
    gcm_aes256_digest(&cipher, tag.size(), tag.data());
    // The decrypted text is given out only when the tag matches. memeql_sec takes the same time
    // wherever the bytes differ.
    if (!memeql_sec(tag.data(), body + text.size(), tag.size())) return {};
    return ToText(text);
}

// The id depends on the sealing key, so it changes when that key is replaced.
std::string DeriveId(std::string_view purpose) { return HmacSha256(ToText(SealingKey()), purpose); }

}    // namespace engine::secrets
