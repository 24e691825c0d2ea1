#pragma once
#include <cstdint>

#include "engine/base/ref.h"
#include "shell/screens/IView.h"

namespace Tessaro {

struct IStartGamePopupListener {
    virtual ~IStartGamePopupListener() = default;
    virtual void OnClickLeaveTable() = 0;
};

struct IStartGamePopupView : virtual IView {
    using IView::Show;
    virtual void SetStartGamePopupListener(engine::Ref<IStartGamePopupListener> listener) = 0;
    virtual void Show(std::int64_t bet, std::int64_t safe, bool isPair, int remainingPlayers, bool isTableFull,
                      float totalTime, float timePassed = 0) = 0;    // of the countdown, in seconds
};

}    // namespace Tessaro
