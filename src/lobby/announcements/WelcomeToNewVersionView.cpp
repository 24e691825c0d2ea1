/*
 * Fills the welcome popup, fits the message window to the height there is, and keeps the title's
 * light circling. The fit runs again when the size changes, and the light turns while the view is
 * enabled.
 */
#include "lobby/announcements/WelcomeToNewVersionView.h"

#include <algorithm>
#include <cmath>

#include "engine/base/clock.h"
#include "engine/scene/fields.h"
#include "engine/ui/rectangle.h"
#include "shell/utils/Util.h"

namespace Tessaro {

void WelcomeToNewVersionView::Fill(const std::string& message, std::int64_t amount) {
    const std::string title = Util::Localized("welcome_to_new_version_popup_title", Util::ChipFormat(amount));
    titleText->SetText(title);
    titleLight->SetText(title);
    descriptionText->SetText(message);
    // Comes last, since the height depends on the text just set.
    FitMessage();
}

void WelcomeToNewVersionView::FitMessage() {
    const float room = GetNode().Get<engine::Rectangle>()->Height() - heightWithoutMessage;
    // With 900 in all and 600 taken, a message 450 high gets 300 and one 200 high gets 200;
    // without room the window gets 0.
    messageWindow->SetHeight(std::clamp(room, 0.f, descriptionText->FitHeight()));
}

engine::Routine WelcomeToNewVersionView::TurnLight() {
    constexpr float radiansPerSecond = 2, fullTurn = 6.28f, edgeWidth = 1.5f;
    for (float angle = 0;;) {
        titleLight->GetRectangle().SetAnchoredPosition({edgeWidth * std::cos(angle), edgeWidth * std::sin(angle)});
        co_await engine::NextFrame{};
        // At 2 radians per second a turn takes about 3.14 seconds. The remainder keeps the angle
        // small, so it loses no float precision over time.
        angle = std::fmod(angle + radiansPerSecond * static_cast<float>(engine::clock.Delta()), fullTurn);
    }
}

void WelcomeToNewVersionView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("titleText", titleText);
    fields.Link("titleLight", titleLight);
    fields.Link("descriptionText", descriptionText);
    fields.Link("messageWindow", messageWindow);
    fields.Value("heightWithoutMessage", heightWithoutMessage);
    fields.Operation("OnClaimPressed", _listener, &IWelcomeToNewVersionListener::OnClaimButtonPressed);
}

}    // namespace Tessaro
