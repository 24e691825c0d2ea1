#include "dev_scenarios/samples/Samples.h"
#include "engine/texts/texts.h"
#include "web_api/age_gate/AgeGateView.h"
#include "web_api/data_rights/IAccountNoticeViews.h"
#include "web_api/login/screen/ILoginView.h"
#include "web_api/terms/ILegalPopupView.h"

namespace Tessaro {

void AddLoginSamples(engine::ViewSamples& samples) {
    samples.Add("LoginView", [](engine::Node& node) { node.Get<ILoginView>()->SetState(LoginViewState::Idle); });
    samples.Add("LegalView", [](engine::Node& node) {
        auto& view = *node.Get<ILegalPopupView>();
        view.SetMessage(engine::texts.Text("legal_text_title_newuser"), engine::texts.Text("legal_text_intro_newuser"));
        view.SetTosAndPpLinks("https://example.com/terms", "https://example.com/privacy");
    });
    samples.Add("AgeGatePopup", [](engine::Node& node) {
        auto& view = *node.Get<AgeGateView>();
        view.SetAgeGateState(AgeGateState::ApproveRequired);
        view.SetAgeRanges({{.RangeText = "0-12"}, {.RangeText = "13-17"}, {.RangeText = "18+"}});
        view.OnRangeSelected(2);
    });
    samples.Add("BanPopup", [](engine::Node& node) {
        UserBannedData ban;
        ban.SetData("temporary_ban", "", "31.12.2030 18:00");
        node.Get<IBanPopupView>()->SetBanMessage(BanType::Temporary, ban.GetBanMessage());
    });
    samples.Add("GdprView", [](engine::Node& node) {
        const auto view = node.Get<IGdprPopupView>();
        view->SetPrivacyPage("https://example.com/privacy");
        view->Fill("48151623", "4242");
    });
    samples.Add("SuspendedView", [](engine::Node& node) {
        node.Get<ISuspendedPopupView>()->Fill("48151623", "https://example.com/help");
    });
}

}    // namespace Tessaro
