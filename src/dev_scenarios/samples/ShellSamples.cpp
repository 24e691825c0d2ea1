#include "dev_scenarios/samples/Samples.h"
#include "engine/texts/texts.h"
#include "shell/screens/IBasicPopupView.h"

namespace Tessaro {

void AddShellSamples(engine::ViewSamples& samples) {
    samples.Add("BasicPopupView", [](engine::Node& node) {
        auto& view = *node.Get<IBasicPopupView>();
        view.SetMessage(engine::texts.Text("client_second_connection_message"), "Okey");
        view.AddLeftButton(PopupButtonType::Close, "");
        view.AddRightButton(PopupButtonType::Check, "");
    });
}

}    // namespace Tessaro
