#pragma once
#include "engine/ui/text.h"
#include "shell/screens/BaseView.h"
#include "web_api/data_rights/IAccountNoticeViews.h"

namespace Tessaro {

// The popup of a chat ban has a close button; other bans have one for the data request instead.
class BanPopupView : public BaseView, public IBanPopupView {
public:
    void SetBanMessage(BanType type, const std::string& message) override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Text> messageText;
    engine::Ref<engine::Node> closeButton, dataRequestButton;
};

// The id and the PIN with which the player is known on the privacy portal.
class GdprPopupView : public BaseView, public IGdprPopupView {
public:
    void SetPrivacyPage(const std::string& address) override;
    void Fill(const std::string& kesh, const std::string& pin) override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Text> messageText, keshText, pinText;
};

class DeleteRequestPopupView : public BaseView, public IDeleteRequestPopupView {
public:
    void Describe(engine::Fields& fields) override;
};

class SuspendedPopupView : public BaseView, public ISuspendedPopupView {
public:
    void Fill(const std::string& kesh, const std::string& customerServiceUrl) override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Text> messageText, keshText;
};

}    // namespace Tessaro
