#pragma once
#include <atomic>
#include <mutex>
#include <thread>
#include <vector>

#include "core_runtime/logging/LogMessage.h"
#include "engine/scene/component.h"

namespace Vantor::Core::Sorvel {

// Writes lines to the platform's console from the main thread: those of other threads in the next frame, in order.
class SorvelDispatcherScript : public engine::Component {
public:
    void AddLogMessage(LogMessage message);    // any thread
    void ProcessLoggedMessages();              // writes what waits, when called on the main thread
    void WriteAllMessages();

    // Consoles cut long lines. So one of MaxLength or more goes out in pieces: each line of its message by itself, cut
    // at MaxLength.
    static constexpr std::size_t MaxLength = 900;    // 16-bit units
    static void WriteMessage(const LogMessage& message);

    bool IsMainThread() const { return _mainThread.load() == std::this_thread::get_id(); }
    void SetIsMainThread(bool isMainThread) {
        _mainThread = isMainThread ? std::this_thread::get_id() : std::thread::id();
    }

    void OnCreated() override { SetIsMainThread(true); }
    void OnUpdate(float) override { WriteAllMessages(); }

private:
    std::atomic<std::thread::id> _mainThread;
    std::mutex _mutex;
    std::vector<LogMessage> _waiting;
};

}    // namespace Vantor::Core::Sorvel
