#pragma once
#include "engine/motion/tween.h"
#include "shell/screens/BackgroundView.h"
#include "shell/screens/ThemeApplierBase.h"

namespace Tessaro {

// Lanterns that bob up and down, at least eight of them.
class RamazanThemeApplier : public ThemeApplierBase {
public:
    Tessaro::ThemeType ThemeType() const override { return Tessaro::ThemeType::Ramazan; }
    void Activate() override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Node> element;
    std::vector<engine::Ref<engine::Rectangle>> elements;
    engine::OwnedTween _ramazanSequence;
};

class RamazanThemeApplierLogin : public RamazanThemeApplier {
public:
    void Activate() override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Image> logo;
    engine::SpritePtr ramazanLogo;
};

class RamazanThemeApplierBackground : public ThemeApplierBase {
public:
    Tessaro::ThemeType ThemeType() const override { return Tessaro::ThemeType::Ramazan; }
    void Activate() override { backgroundView->SetOptionalBackgroundTheme(ramazanBackgroundDefault); }
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<BackgroundView> backgroundView;
    engine::SpritePtr ramazanBackgroundDefault;
};

}    // namespace Tessaro
