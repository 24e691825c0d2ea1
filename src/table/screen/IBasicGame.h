#pragma once
#include <cstdint>
#include <functional>

#include "engine/base/bytes.h"
#include "engine/base/math.h"
#include "engine/base/ref.h"
#include "shell/screens/IView.h"

namespace Tessaro {

// What a table's screen tells its controller.
struct IGameListener {
    virtual ~IGameListener() = default;
    virtual void OnBuyPressed() = 0;
    virtual void OnLeaveTablePressed() = 0;
    virtual void OnFeedbackPressed(engine::Bytes screenshotBytes) = 0;
    virtual void OnSettingsPressed() = 0;
};

struct IBasicGameListener : virtual IGameListener {
    virtual void OnChatPressed() = 0;
    virtual void OnChipPurchaseAnimationCompleted(std::int64_t amount) = 0;
};

struct IInGameMenuView : virtual IView {
    virtual bool CloseMenu() = 0;    // false: it wasn't open
    virtual void HideBuyButton() = 0;
};

struct IBasicGameUiView : virtual IInGameMenuView {
    virtual void SetListener(engine::Ref<IBasicGameListener> listener) = 0;
    virtual void SetGameData(std::int64_t bet, std::int64_t cash, bool isPair, bool isSpectator) = 0;
    virtual void StartChipPurchaseAnimation(engine::Vec2 target, std::int64_t amount) = 0;    // a point of the world
};

struct IBasicGameBaseUIView : virtual IView {};    // what lies behind the table

// What the context tells the table's screen. Positions are those of the bottom seat in the world.
struct IBasicGameController {
    virtual ~IBasicGameController() = default;
    virtual void SetBottomControllerForChipPurchase(engine::Vec3 bottomPosition,
                                                    std::function<void(std::int64_t)> animationEndCallback) = 0;
    virtual void SetBottomControllerPosition(engine::Vec3 bottomPosition) = 0;
};

// Opens and closes the table's popups as the game goes on.
struct IInGamePopupManager : IDisposable {
    virtual void Initialize() = 0;
};

}    // namespace Tessaro
