#pragma once
#include "engine/ui/text.h"
#include "shell/screens/BaseView.h"
#include "web_api/data_rights/IAccountNoticeViews.h"

namespace Tessaro {

// Only a chat ban can be closed; the others leave the data request.
class BanPopupView : public BaseView, public IBanPopupView {
public:
    void SetBanMessage(BanType type, const std::string& message) override;
    void SetListener(engine::Ref<IBanPopupListener> listener) override { _listener = listener; }
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Text> messageText;
    engine::Ref<engine::Node> closeButton, dataRequestButton;
    engine::Ref<IBanPopupListener> _listener;
};

// The id and the PIN with which the player is known on the privacy portal.
class GdprPopupView : public BaseView, public IGdprPopupView {
public:
    void Fill(const std::string& kesh, const std::string& pin) override;
    void SetListener(engine::Ref<IGdprPopupListener> listener) override { _listener = listener; }
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Text> keshText, pinText;
    engine::Ref<IGdprPopupListener> _listener;
};

class DeleteRequestPopupView : public BaseView, public IDeleteRequestPopupView {
public:
    void SetListener(engine::Ref<IDeleteRequestPopupListener> listener) override { _listener = listener; }
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<IDeleteRequestPopupListener> _listener;
};

class SuspendedPopupView : public BaseView, public ISuspendedPopupView {
public:
    void Fill(const std::string& kesh) override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Text> keshText;
};

}    // namespace Tessaro
