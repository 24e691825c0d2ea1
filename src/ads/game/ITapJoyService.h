#pragma once
#include "engine/base/event.h"

namespace Tessaro {

// Walls of offers that pay chips or diamonds. The game's server says whether they are open.
struct ITapJoyService {
    virtual ~ITapJoyService() = default;
    engine::Event<bool> OnTapJoyServiceStatus;             // whether a wall is open
    virtual bool IsTapJoyObjectInitialized() const = 0;    // its object in the scene is active
    virtual void SetIsTapJoyObjectInitialized(bool value) = 0;
    virtual void OnTapJoyObjectCreated() = 0;    // connecting may start
};

}    // namespace Tessaro
