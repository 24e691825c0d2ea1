#pragma once
#include <memory>
#include <optional>

#include "ads/records/BrandedHudIcon.h"
#include "engine/scene/fields.h"
#include "engine/ui/raw_image.h"
#include "shell/ui/UiButton.h"

namespace Vantor::Ads::Engine::DebugMenu {

// Fetches and shows the advertiser's picture of a loaded ad, with its two lines where the view has room for them.
class BrandedHud : public engine::Component {
public:
    void Show(const std::optional<BrandedHudIcon>& icon);    // nothing without an address
    void DismissBrandedHUD();

    void OnCreated() override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Routine Fetch(BrandedHudIcon icon);

    engine::Ref<engine::RawImage> brandedHud;
    engine::Ref<engine::Text> brandedHudTitle, brandedHudSubtext;
    engine::Ref<Tessaro::UiButton> dismissHudButton;
    bool resamples = true;    // to the size that the icon names
    engine::Subscription _onDismiss;
};

std::shared_ptr<engine::Texture> ResizeTexture2D(const engine::Texture& source, int width, int height);

}    // namespace Vantor::Ads::Engine::DebugMenu
