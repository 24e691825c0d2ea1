/*
 * Separates the popup, which is given only an amount to show, from the listener that acts on the
 * claim button.
 */
#pragma once
#include <cstdint>

#include "shell/screens/IListenedView.h"

namespace Tessaro {

struct IRepublicDayAnnouncementListener {
    virtual ~IRepublicDayAnnouncementListener() = default;
    virtual void OnClaimButtonPressed() = 0;
};

struct IRepublicDayAnnouncementPopup : IListenedView<IRepublicDayAnnouncementListener> {
    virtual void SetAmount(std::int64_t amount) = 0;
};

}    // namespace Tessaro
