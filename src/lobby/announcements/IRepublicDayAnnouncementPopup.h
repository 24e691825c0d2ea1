#pragma once
#include <cstdint>

#include "engine/base/ref.h"
#include "shell/screens/IView.h"

namespace Tessaro {

struct IRepublicDayAnnouncementListener {
    virtual ~IRepublicDayAnnouncementListener() = default;
    virtual void OnClaimButtonPressed() = 0;
};

struct IRepublicDayAnnouncementPopup : virtual IView {
    virtual void SetListener(engine::Ref<IRepublicDayAnnouncementListener> listener) = 0;
    virtual void SetAmount(std::int64_t amount) = 0;
};

}    // namespace Tessaro
