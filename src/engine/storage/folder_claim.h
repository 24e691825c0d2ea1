#pragma once
#include <optional>
#include <string>

namespace engine {

// The screen that a program shows its window on, as its environment names it.
struct ScreenPlace {
    static ScreenPlace Current();
    bool IsSame(const ScreenPlace& other) const;    // also when one of them names none

    std::string computer;            // has another name after each of its starts
    std::string display, wayland;    // an X server, which a Wayland session usually has too
};

// One program at a time uses a folder. A second one hands the first a message instead, and ends. The claim goes with
// the process, however that ends. Main thread only.
class FolderClaim {
public:
    FolderClaim() = default;
    FolderClaim(const FolderClaim&) = delete;
    FolderClaim& operator=(const FolderClaim&) = delete;
    ~FolderClaim();

    enum class Outcome {
        Taken,
        Impossible,    // as in a folder that can't be written: the program goes on without a claim
        HandedOver,    // another program has the folder, and has read the message
        Elsewhere,     // another program has it, on another screen, and wasn't told
        Unanswered     // another program has it, and doesn't read
    };
    // The message may be empty. The other program is given so many seconds to read it, or to end.
    Outcome Take(const std::string& folder, const std::string& message, double patience = 10,
                 const ScreenPlace& place = ScreenPlace::Current());
    bool HasMessage() const;                     // of a program that came later, and waits until it is read
    std::optional<std::string> NextMessage();    // reads it
    // For a program that is about to end, and reads no more messages: one that starts now waits for the folder instead.
    void StopListening();

private:
    int _directory = -1, _lock = -1, _messages = -1;
    std::string _address;    // of the messages' socket
};

}    // namespace engine
