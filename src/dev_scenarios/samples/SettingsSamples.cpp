#include "dev_scenarios/samples/Samples.h"
#include "engine/texts/texts.h"
#include "lobby/announcements/LevelUpView.h"
#include "lobby/announcements/RepublicDayAnnouncementPopup.h"
#include "lobby/announcements/WelcomeToNewVersionView.h"
#include "lobby/feedback/FeedbackPopupView.h"
#include "lobby/feedback/RateUsView.h"
#include "lobby/models/SettingsModel.h"
#include "lobby/notifications/NotificationConsentPopupView.h"
#include "lobby/settings/SettingsView.h"

namespace Tessaro {

static void FillSettingsSample(engine::Node& node) {
    SettingsModel settings;
    settings.SetIsSoundActive(true);
    settings.SetIsLoyaltyVisibilityActive(true);
    settings.IsChatActive = true;
    settings.IsFriendRequestActive = true;
    settings.IsInvitationActive = true;
    auto& view = *node.Get<SettingsView>();
    const engine::Texts& texts = engine::texts;
    view.FillView(settings, /*isFbUser=*/false, texts.Text(texts.Language()), {texts.Text("tr"), texts.Text("en")});
    view.SetCcpaButtonStatus(CcpaState::OptedIn);
    view.ConfigureBadges(/*ppUpdated=*/false, /*tosUpdated=*/true);
}

void AddSettingsSamples(engine::ViewSamples& samples) {
    using engine::Node;
    samples.Add("SettingsView", FillSettingsSample);
    samples.Add("FeedbackView", [](Node& node) { node.Get<FeedbackPopupView>()->SetContent("oguz@example.com"); });
    samples.Add("RateUs", [](Node& node) { node.Get<RateUsView>()->OnClickedStar(4); });
    samples.Add("LevelUp", [](Node& node) { node.Get<LevelUpView>()->Show(24, 25'000); });
    samples.Add("RepublicDay", [](Node& node) { node.Get<RepublicDayAnnouncementPopup>()->SetAmount(100'000); });
    samples.Add("NotificationConsentView",
                [](Node& node) { node.Get<NotificationConsentPopupView>()->SetUsernameText("Oğuz Demir"); });
    samples.Add("WelcomeToNewVersionView", [](Node& node) {
        node.Get<WelcomeToNewVersionView>()->Fill(
            InEither("Masalar yenilendi, çaylar tazelendi.\nİlk elin bizden olsun!",
                     "New tables, fresh tea.\nThe first game is on us!"),
            1'500'000);
    });
}

}    // namespace Tessaro
