#pragma once
#include "engine/async/task.h"

namespace Tessaro {

struct IMainController {
    virtual ~IMainController() = default;
    virtual engine::Task<> Show() = 0;    // ends when the view is there
};

}    // namespace Tessaro
