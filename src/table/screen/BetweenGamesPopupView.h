#pragma once
#include <string>

#include "engine/ui/text.h"
#include "shell/screens/BaseView.h"
#include "shell/ui/UiButton.h"

namespace Tessaro {

// Base of both popups' views. It counts the seconds until the next game, though the server deals by its own clock. With
// one second left it is too late to leave.
class BetweenGamesPopupView : public BaseView {
public:
    void Hide() override;    // the next countdown begins anew
    void OnClickLeaveTable();

    void OnUpdate(float seconds) override;
    void Describe(engine::Fields& fields) override;

protected:
    virtual std::string CountdownText(int secondsLeft) const = 0;
    virtual void OnCountdownOver() {}
    virtual void LeaveTable() = 0;

    engine::Ref<engine::Text> infoText;
    int _totalTime = 0;        // seconds of the countdown
    float _updatedTime = 0;    // seconds counted so far; below 0 while more than _totalTime are left
    bool _isStartedTime = false;

private:
    engine::Ref<UiButton> leaveButton;
};

}    // namespace Tessaro
