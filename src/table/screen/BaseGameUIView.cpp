#include "table/screen/BaseGameUIView.h"

#include "engine/render/surface.h"
#include "engine/scene/fields.h"
#include "shell/logging/Logger.h"

namespace Tessaro {

constexpr float SlideTime = 0.25f;

void InGameMenu::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("inGameMenuTm", inGameMenuTm);
    fields.Link("menuIconTm", menuIconTm);
    fields.Value("inGameClosePos", inGameClosePos);
    fields.Value("inGameOpenPos", inGameOpenPos);
    fields.Value("menuRotateEuler", menuRotateEuler);
    fields.Value("menuInitialEuler", menuInitialEuler);
    fields.Operation("OnMenuPressed", this, &InGameMenu::OnMenuPressed);
    fields.Operation("OnOutsideMenuPressed", this, &InGameMenu::CloseMenu);
    fields.Operation("OnLeaveTablePressed", this, &InGameMenu::OnLeaveTablePressed);
    fields.Operation("OnFeedbackPressed", this, &InGameMenu::OnFeedbackPressed);
    fields.Operation("OnSettingsPressed", this, &InGameMenu::OnSettingsPressed);
    fields.Operation("OnBuyPressed", this, &InGameMenu::OnBuyPressed);
}

void InGameMenu::OnStart() {
    _screenshotTexture = engine::Texture::Blank(2, 2);
    _inGameTween = engine::MoveAnchored(inGameMenuTm->GetNode(), inGameClosePos, SlideTime).Kept().Start();
    _menuIconTween = engine::TurnTo(menuIconTm->GetNode(), menuInitialEuler, SlideTime).Kept().Start();
}

void InGameMenu::OnMenuPressed() {
    if (_isMenuOpen) return HideInGameMenu();
    StartRoutine(engine::CaptureScreen(_screenshotTexture));
    ShowInGameMenu();
}

bool InGameMenu::CloseMenu() {
    if (!_isMenuOpen) return false;
    HideInGameMenu();
    return true;
}

void InGameMenu::ShowInGameMenu() {
    _isMenuOpen = true;
    inGameMenuTm->GetNode().SetActive(true);
    _inGameTween->OnDone(nullptr);
    _inGameTween->Replay(inGameClosePos, inGameOpenPos);
    _menuIconTween->Replay(menuRotateEuler, menuInitialEuler);
}

void InGameMenu::HideInGameMenu() {
    _isMenuOpen = false;
    _inGameTween->OnDone([panel = inGameMenuTm] { panel->GetNode().SetActive(false); });
    _inGameTween->Replay(inGameOpenPos, inGameClosePos);
    _menuIconTween->Replay(menuInitialEuler, menuRotateEuler);
}

void InGameMenu::OnLeaveTablePressed() {
    Logger::Info("OnLeaveTablePressed");
    if (const auto listener = Listener()) listener->OnLeaveTablePressed();
}

void InGameMenu::OnFeedbackPressed() {
    Logger::Info("OnFeedbackPressed");
    engine::Bytes screenshot;
    if (_screenshotTexture) screenshot = _screenshotTexture->ToJpeg(ScreenShotQuality);
    if (const auto listener = Listener()) listener->OnFeedbackPressed(std::move(screenshot));
}

void InGameMenu::OnSettingsPressed() {
    Logger::Info("OnSettingsPressed");
    if (const auto listener = Listener()) listener->OnSettingsPressed();
}

void InGameMenu::OnBuyPressed() {
    if (const auto listener = Listener()) listener->OnBuyPressed();
}

}    // namespace Tessaro
