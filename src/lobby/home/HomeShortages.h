#pragma once
#include <functional>
#include <memory>
#include <string>

#include "shell/utils/EStoreSection.h"

namespace Tessaro {

class HomeScreen;
class StoreData;

// Tells the player that chips or diamonds are missing, and offers the way to the store. The reason is for analytics.
class HomeShortages {
public:
    explicit HomeShortages(HomeScreen& screen);

    void ShowNotEnough(EStoreSection currency, const std::string& reason) const;
    void ShowOutOfChipsAtTable(const std::string& winnerName, const std::string& reason) const;

private:
    std::function<void()> WayToStore(EStoreSection section, const std::string& reason) const;

    const HomeScreen& _screen;
    const std::shared_ptr<StoreData> _storeData;
};

}    // namespace Tessaro
