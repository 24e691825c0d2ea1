#pragma once
#include <optional>
#include <string>

namespace engine {

// One program at a time uses a folder. A second one hands the first a message instead, and ends. The claim goes with
// the process, however that ends. Main thread only.
class FolderClaim {
public:
    FolderClaim() = default;
    FolderClaim(const FolderClaim&) = delete;
    FolderClaim& operator=(const FolderClaim&) = delete;
    ~FolderClaim();

    // False when another program has the folder: it gets the message, which may be empty. Where no claim can be made,
    // as in a folder that can't be written, the program goes on without one.
    bool Take(const std::string& folder, const std::string& message);
    std::optional<std::string> NextMessage();    // of a program that came later
    // For a program that ends: one that comes now waits for the folder, as its message would be lost.
    void StopListening();

private:
    int _directory = -1, _lock = -1, _messages = -1;
    std::string _address;    // of the messages' socket
};

}    // namespace engine
