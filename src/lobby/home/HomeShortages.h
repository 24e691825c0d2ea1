#pragma once
#include <string>

#include "store/Shortage.h"

namespace Tessaro {

class HomeScreen;

// Tells the player that chips or diamonds are missing. The reason is for analytics.
class HomeShortages {
public:
    explicit HomeShortages(HomeScreen& screen);

    void ShowNotEnough(PaymentType currency, const std::string& reason) const;
    void ShowOutOfChipsAtTable(const std::string& message, const std::string& reason) const;

private:
    const HomeScreen& _screen;
    const ShortagePopups _popups;
};

}    // namespace Tessaro
