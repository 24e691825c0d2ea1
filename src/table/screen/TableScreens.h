#pragma once
#include "engine/async/task.h"

// The table's screens, by the types that they are opened and registered under, and what they ask of their context.
namespace Tessaro {

struct IChatController {
    virtual ~IChatController() = default;
};
struct IGoingDoublePopupController {
    virtual ~IGoingDoublePopupController() = default;
};
struct IStartGamePopupController {
    virtual ~IStartGamePopupController() = default;
};

// The context that builds the table.
struct IGameContext {
    virtual ~IGameContext() = default;
    virtual engine::Task<> ReArrangeAllGameItemConnections() = 0;    // when somebody who watched takes a seat
};

}    // namespace Tessaro
