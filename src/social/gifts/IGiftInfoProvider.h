#pragma once
#include <vector>

#include "engine/async/task.h"
#include "shell/locator/IServiceLocator.h"
#include "social/models/Gift.h"

namespace Tessaro {

enum class ThemeType;

// All gifts. A task fails when there is no such gift.
struct IGiftInfoProvider : IDisposable {
    virtual engine::Task<Gift> GetGift(int id) = 0;
    virtual engine::Task<Gift> GetRandomGiftByTheme(ThemeType theme) = 0;    // a free one
    virtual engine::Task<std::vector<Gift>> GetGifts() = 0;                  // the cheapest first
};

}    // namespace Tessaro
