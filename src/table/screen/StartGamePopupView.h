#pragma once
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "shell/screens/BaseView.h"
#include "shell/ui/UiButton.h"
#include "table/screen/IStartGamePopup.h"

namespace Tessaro {

// Who is missing, or how long it takes. The server deals by its own clock.
class StartGamePopupView : public BaseView, public IStartGamePopupView {
public:
    void SetStartGamePopupListener(engine::Ref<IStartGamePopupListener> listener) override { _listener = listener; }
    void Show(std::int64_t bet, std::int64_t safe, bool isPair, int remainingPlayers, bool isTableFull,
              float totalTime) override;
    void Show() override;
    void Hide() override;
    void OnClickLeaveTable();

    void OnUpdate(float seconds) override;
    void Describe(engine::Fields& fields) override;

private:
    void ResetTime();

    engine::Ref<IStartGamePopupListener> _listener;
    engine::Ref<engine::Text> titleText, infoText, betText, safeText, typeText;
    engine::Ref<engine::Image> pair, single;
    engine::Ref<UiButton> leaveButton;
    float _updatedTime = 0;    // seconds counted so far
    int _remainingTime = 0, _totalTime = 0;
    bool _isStartedTime = false;
};

}    // namespace Tessaro
