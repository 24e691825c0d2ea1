/*
 * Holds the two texts that SetAmount fills; Describe links them, so that has to happen before an
 * amount is set.
 */
#pragma once
#include "engine/ui/text.h"
#include "lobby/announcements/IRepublicDayAnnouncementPopup.h"
#include "shell/screens/BaseView.h"

namespace Tessaro {

class RepublicDayAnnouncementPopup : public BaseView, public IRepublicDayAnnouncementPopup {
public:
    void SetAmount(std::int64_t amount) override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Text> buttonText, descriptionText;
};

}    // namespace Tessaro
