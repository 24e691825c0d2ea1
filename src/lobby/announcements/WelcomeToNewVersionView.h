#pragma once
#include "engine/ui/text.h"
#include "lobby/announcements/IWelcomeToNewVersionView.h"
#include "shell/screens/BaseView.h"

namespace Tessaro {

// The gift that comes with a new version. It shows for as long as it exists.
class WelcomeToNewVersionView : public BaseView, public IWelcomeToNewVersionView {
public:
    void Fill(const std::string& message, std::int64_t amount) override;
    void Show() override {}
    void Hide() override {}

    void OnEnabled() override { StartRoutine(TurnLight()); }
    void OnDisabled() override { StopRoutines(); }
    void OnSizeChanged() override { FitMessage(); }
    void Describe(engine::Fields& fields) override;

private:
    engine::Routine TurnLight();
    void FitMessage();

    engine::Ref<engine::Text> titleText, descriptionText;
    engine::Ref<engine::Text> titleLight;    // the title again, behind it: its lit edge
    engine::Ref<engine::Rectangle>
        messageWindow;                 // as high as the message, which scrolls where the screen is too low
    float heightWithoutMessage = 0;    // of the popup, with the room it needs around it
};

}    // namespace Tessaro
