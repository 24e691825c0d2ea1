#pragma once
#include "engine/ui/text.h"
#include "lobby/announcements/IRepublicDayAnnouncementPopup.h"
#include "shell/screens/BaseView.h"

namespace Tessaro {

class RepublicDayAnnouncementPopup : public BaseView, public IRepublicDayAnnouncementPopup {
public:
    void SetListener(engine::Ref<IRepublicDayAnnouncementListener> listener) override {
        _listener = std::move(listener);
    }
    void SetAmount(std::int64_t amount) override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Text> buttonText, descriptionText;
    engine::Ref<IRepublicDayAnnouncementListener> _listener;
};

}    // namespace Tessaro
