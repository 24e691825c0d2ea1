#include "engine/storage/folder_claim.h"

#include <fcntl.h>
#include <fmt/format.h>
#include <sys/file.h>
#include <sys/socket.h>
#include <sys/un.h>
#include <unistd.h>

#include <array>
#include <cerrno>
#include <cstring>
#include <utility>

#include "engine/base/console.h"

namespace engine {
namespace {

constexpr int LongestMessage = 8192;

sockaddr_un AddressOf(const std::string& path) {
    sockaddr_un address{.sun_family = AF_UNIX, .sun_path = {}};
    path.copy(address.sun_path, sizeof address.sun_path - 1);
    return address;
}

bool Send(const std::string& path, const std::string& message) {
    const int sender = ::socket(AF_UNIX, SOCK_DGRAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0);
    const sockaddr_un address = AddressOf(path);
    const ssize_t sent = ::sendto(sender, message.data(), message.size(), 0,
                                  reinterpret_cast<const sockaddr*>(&address), sizeof address);
    ::close(sender);
    return sent >= 0;
}

}    // namespace

FolderClaim::~FolderClaim() {
    StopListening();
    for (const int file : {_lock, _directory})
        if (file >= 0) ::close(file);
}

void FolderClaim::StopListening() {
    if (_messages < 0) return;
    ::unlink(_address.c_str());
    ::close(std::exchange(_messages, -1));
}

bool FolderClaim::Take(const std::string& folder, const std::string& message) {
    _lock = ::open((folder + "/client.lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    if (_lock < 0) {
        console.Error("No other client is looked for: " + std::string(std::strerror(errno)));
        return true;
    }
    // A socket's path must be short, so it goes by the folder's descriptor.
    _directory = ::open(folder.c_str(), O_PATH | O_DIRECTORY | O_CLOEXEC);
    _address = fmt::format("/proc/self/fd/{}/client.socket", _directory);
    // The other program may be about to begin, or to end.
    for (int tries = 0; ::flock(_lock, LOCK_EX | LOCK_NB) != 0; ++tries) {
        constexpr int mostTries = 250, pauseMicroseconds = 20'000;
        if (errno != EWOULDBLOCK && errno != EINTR) {    // some network drives know no locks
            console.Error("No other client is looked for: " + std::string(std::strerror(errno)));
            return true;
        }
        if (Send(_address, message.substr(0, LongestMessage))) return false;
        if (tries == mostTries) {
            console.Error("Another client has the profile, and doesn't answer");
            return false;
        }
        ::usleep(pauseMicroseconds);
    }
    ::unlink(_address.c_str());
    _messages = ::socket(AF_UNIX, SOCK_DGRAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0);
    const sockaddr_un address = AddressOf(_address);
    if (::bind(_messages, reinterpret_cast<const sockaddr*>(&address), sizeof address) != 0)
        console.Error("No other client can be heard: " + std::string(std::strerror(errno)));
    return true;
}

std::optional<std::string> FolderClaim::NextMessage() {
    std::array<char, LongestMessage> text;
    const ssize_t length = _messages < 0 ? -1 : ::recv(_messages, text.data(), text.size(), 0);
    if (length < 0) return {};
    return std::string(text.data(), static_cast<std::size_t>(length));
}

}    // namespace engine
