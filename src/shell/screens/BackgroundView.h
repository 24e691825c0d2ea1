#pragma once
#include "engine/ui/image.h"
#include "shell/screens/BaseView.h"

namespace Tessaro {

// What lies behind a whole screen, in up to three kinds.
class BackgroundView : public BaseView {
public:
    void ShowSpecialView();
    void HideSpecialView();
    void ShowOptionalView();    // instead of both others
    void SetDefaultBackgroundTheme(const engine::SpritePtr& sprite);
    void SetSpecialBackgroundTheme(const engine::SpritePtr& sprite);
    void SetOptionalBackgroundTheme(const engine::SpritePtr& sprite);
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Node> defaultView, specialView, optionalView;
    engine::Ref<engine::Image> defaultBackground, specialBackground, optionalBackground;
};

}    // namespace Tessaro
