#include "table/screen/BaseGameUIView.h"

#include "engine/render/surface.h"
#include "engine/scene/fields.h"
#include "shell/logging/Logger.h"

namespace Tessaro {

constexpr float SlideTime = 0.25f;

static engine::Motion Slide(engine::Rectangle& panel, engine::Vec2 from, engine::Vec2 to) {
    panel.SetAnchoredPosition(from);
    return engine::MoveAnchored(panel.GetNode(), to, SlideTime);
}

static engine::Motion Turn(engine::Node& icon, engine::Vec3 from, engine::Vec3 to) {
    icon.SetLocalAngles(from);
    return engine::TurnTo(icon, to, SlideTime, /*shortestWay=*/false);    // half a turn has none
}

void InGameMenu::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("inGameMenuTm", inGameMenuTm);
    fields.Link("menuIconTm", menuIconTm);
    fields.Link("buyButton", buyButton);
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

void InGameMenu::OnStart() { _screenshotTexture = engine::Texture::Blank(2, 2); }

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
    _inGameTween = Slide(*inGameMenuTm, inGameClosePos, inGameOpenPos).Start();
    _menuIconTween = Turn(menuIconTm->GetNode(), menuRotateEuler, menuInitialEuler).Start();
}

void InGameMenu::HideInGameMenu() {
    _isMenuOpen = false;
    _inGameTween = Slide(*inGameMenuTm, inGameOpenPos, inGameClosePos)
                       .OnDone([panel = inGameMenuTm] { panel->GetNode().SetActive(false); })
                       .Start();
    _menuIconTween = Turn(menuIconTm->GetNode(), menuInitialEuler, menuRotateEuler).Start();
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
