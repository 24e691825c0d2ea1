#include "engine/storage/folder_claim.h"

#include <fcntl.h>
#include <fmt/format.h>
#include <linux/sockios.h>
#include <sys/file.h>
#include <sys/ioctl.h>
#include <sys/socket.h>
#include <sys/un.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <cerrno>
#include <chrono>
#include <cstdlib>
#include <cstring>
#include <fstream>
#include <sstream>
#include <thread>

#include "engine/base/console.h"

namespace engine {
namespace {

constexpr int LongestMessage = 8192;

sockaddr_un AddressOf(const std::string& path) {
    sockaddr_un address{.sun_family = AF_UNIX, .sun_path = {}};
    path.copy(address.sun_path, sizeof address.sun_path - 1);
    return address;
}

class Delivery {
public:
    Delivery(const std::string& path, const std::string& message)
        : _address(AddressOf(path)), _message(message.substr(0, LongestMessage)) {}
    ~Delivery() { ::close(_socket); }
    Delivery(const Delivery&) = delete;

    // Sends the message as soon as somebody listens. True once it was read.
    bool IsDone() {
        _isSent = _isSent || ::sendto(_socket, _message.data(), _message.size(), 0,
                                      reinterpret_cast<const sockaddr*>(&_address), sizeof _address) >= 0;
        int unread = 0;
        return _isSent && ::ioctl(_socket, SIOCOUTQ, &unread) == 0 && unread == 0;
    }

private:
    const int _socket = ::socket(AF_UNIX, SOCK_DGRAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0);
    const sockaddr_un _address;
    const std::string _message;
    bool _isSent = false;
};

std::string Variable(const char* name) {
    const char* value = std::getenv(name);
    return value ? value : "";
}

// The lock's file says where the program is that has it.
ScreenPlace ReadPlace(int file) {
    std::array<char, 1024> text;
    const ssize_t length = ::pread(file, text.data(), text.size(), 0);
    std::istringstream lines(std::string(text.data(), static_cast<std::size_t>(std::max<ssize_t>(length, 0))));
    ScreenPlace place;
    for (std::string* name : {&place.computer, &place.display, &place.wayland}) std::getline(lines, *name);
    return place;
}

void WritePlace(int file, const ScreenPlace& place) {
    const std::string text = fmt::format("{}\n{}\n{}\n", place.computer, place.display, place.wayland);
    if (::ftruncate(file, 0) != 0 || ::pwrite(file, text.data(), text.size(), 0) < 0)
        console.Warning("No other client can tell where this one is: " + std::string(std::strerror(errno)));
}

}    // namespace

ScreenPlace ScreenPlace::Current() {
    ScreenPlace place{.computer = {}, .display = Variable("DISPLAY"), .wayland = Variable("WAYLAND_DISPLAY")};
    std::getline(std::ifstream("/proc/sys/kernel/random/boot_id"), place.computer);
    place.display = place.display.substr(0, place.display.find('.', place.display.rfind(':')));    // ":0.0" is ":0"
    return place;
}

bool ScreenPlace::IsSame(const ScreenPlace& other) const {
    const auto areBothThere = [](const std::string& a, const std::string& b) { return !a.empty() && !b.empty(); };
    if (areBothThere(computer, other.computer) && computer != other.computer) return false;
    if (areBothThere(display, other.display)) return display == other.display;
    if (areBothThere(wayland, other.wayland)) return wayland == other.wayland;
    return (display + wayland).empty() || (other.display + other.wayland).empty();
}

FolderClaim::~FolderClaim() {
    StopListening();
    for (const int file : {_lock, _messages, _directory})
        if (file >= 0) ::close(file);
}

void FolderClaim::StopListening() {
    if (_messages >= 0) ::unlink(_address.c_str());
}

FolderClaim::Outcome FolderClaim::Take(const std::string& folder, const std::string& message, double patience,
                                       const ScreenPlace& place) {
    const auto fail = [] {
        console.Error("No other client is looked for: " + std::string(std::strerror(errno)));
        return Outcome::Impossible;
    };
    _lock = ::open((folder + "/client.lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    if (_lock < 0) return fail();
    // A socket's path must be short, so it goes by the folder's descriptor.
    _directory = ::open(folder.c_str(), O_PATH | O_DIRECTORY | O_CLOEXEC);
    _address = fmt::format("/proc/self/fd/{}/client.socket", _directory);
    // Retries, as the other program may be just starting, or ending.
    constexpr double pause = 0.02;
    Delivery delivery(_address, message);
    for (double waited = 0;; waited += pause) {
        const bool isElsewhere = !place.IsSame(ReadPlace(_lock));
        // Read, or gone with a program that ended: then the lock is free.
        const bool isRead = !isElsewhere && delivery.IsDone();
        if (::flock(_lock, LOCK_EX | LOCK_NB) == 0) break;
        if (errno != EWOULDBLOCK && errno != EINTR) return fail();    // some network drives know no locks
        if (isRead) return Outcome::HandedOver;
        const bool isOver = waited >= patience;
        // At the first try the place may still be the last program's; and one without a socket is ending.
        const bool isSure = waited > 0 && ::access(_address.c_str(), F_OK) == 0;
        if (isElsewhere && (isSure || isOver)) return Outcome::Elsewhere;
        if (isOver) return Outcome::Unanswered;
        std::this_thread::sleep_for(std::chrono::duration<double>(pause));
    }
    ::unlink(_address.c_str());
    WritePlace(_lock, place);
    _messages = ::socket(AF_UNIX, SOCK_DGRAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0);
    const sockaddr_un address = AddressOf(_address);
    if (::bind(_messages, reinterpret_cast<const sockaddr*>(&address), sizeof address) != 0)
        console.Error("No other client can be heard: " + std::string(std::strerror(errno)));
    return Outcome::Taken;
}

bool FolderClaim::HasMessage() const {
    char start;
    return _messages >= 0 && ::recv(_messages, &start, sizeof start, MSG_PEEK) >= 0;
}

std::optional<std::string> FolderClaim::NextMessage() {
    std::array<char, LongestMessage> text;
    const ssize_t length = _messages < 0 ? -1 : ::recv(_messages, text.data(), text.size(), 0);
    if (length < 0) return {};
    return std::string(text.data(), static_cast<std::size_t>(length));
}

}    // namespace engine
