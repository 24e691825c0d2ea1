#pragma once
#include "engine/motion/tween.h"
#include "engine/render/texture.h"
#include "engine/scene/node.h"
#include "engine/ui/rectangle.h"
#include "shell/screens/BaseView.h"
#include "table/screen/IBasicGame.h"

namespace Tessaro {

// The menu of a table's screen. It stays open until its icon or anything beside it is pressed.
class InGameMenu : public BaseView, public virtual IInGameMenuView {
public:
    void Show() override {}
    void Hide() override {}
    bool CloseMenu() override;
    void HideBuyButton() override { buyButton->SetActive(false); }
    void OnMenuPressed();
    void OnLeaveTablePressed();
    void OnFeedbackPressed();
    void OnSettingsPressed();
    void OnBuyPressed();

    void OnStart() override;
    void Describe(engine::Fields& fields) override;

protected:
    virtual engine::Ref<IGameListener> Listener() const = 0;

private:
    static constexpr int ScreenShotQuality = 10;
    void ShowInGameMenu();
    void HideInGameMenu();

    engine::Ref<engine::Rectangle> inGameMenuTm, menuIconTm;
    engine::Ref<engine::Node> buyButton;
    engine::Vec2 inGameClosePos, inGameOpenPos;        // of the panel
    engine::Vec3 menuRotateEuler, menuInitialEuler;    // the icon turns between them, and looks alike in both
    bool _isMenuOpen = false;
    std::shared_ptr<engine::Texture> _screenshotTexture;    // what the screen was like when the menu opened
    engine::OwnedTween _inGameTween, _menuIconTween;
};

// Base of the screens of all tables, each with its kind of listener.
template <class TListener> class BaseGameUIView : public InGameMenu {
protected:
    engine::Ref<IGameListener> Listener() const override { return GameListener; }
    engine::Ref<TListener> GameListener;
};

}    // namespace Tessaro
