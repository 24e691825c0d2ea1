#pragma once
#include <cstdint>
#include <memory>

#include "engine/base/event.h"
#include "engine/json/json.h"

namespace Tessaro {

// When players are invited to tables with a full pot. Shown once for each time that the server sends it.
class NoEmptySafe {
public:
    std::int64_t StartTime = 0, EndTime = 0;    // Unix milliseconds
    bool isActive = false;

    bool IsAvailableForShow() const;
    std::int64_t GetRemainingTime() const;    // seconds, below 0 once it is over
    void IncrementShowCount() { ++_showCount; }
    void Describe(engine::JsonFields& fields);

private:
    int _showCount = 0;
};

// What the game server has set for its tables.
class ServerConfigModel {
public:
    engine::Event<> OnConfigChanged;
    engine::Event<> OnSafeGameRequested;    // the player wants to sit at a table with a full pot

    std::shared_ptr<NoEmptySafe> SafeData;
    float GameStartTime = 5;    // seconds from a full table to the deal

    void Fill(std::shared_ptr<NoEmptySafe> safeData, float startTime) {
        GameStartTime = startTime;
        SafeData = std::move(safeData);
        OnConfigChanged.Raise();
    }
    void TriggerPlayGame() { OnSafeGameRequested.Raise(); }
};

}    // namespace Tessaro
