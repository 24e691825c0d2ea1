#pragma once
#include "engine/motion/tween.h"
#include "engine/scene/node.h"
#include "engine/ui/group.h"
#include "shell/screens/ThemeApplierBase.h"

namespace Tessaro {

class WinterThemeApplier : public ThemeApplierBase {
public:
    Tessaro::ThemeType ThemeType() const override { return Tessaro::ThemeType::WinterTheme; }
    void Activate() override { winterUIContainer->SetActive(true); }
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Node> winterUIContainer;
};

// One in two lights is on, by turns.
class WinterThemeApplierWithLights : public WinterThemeApplier {
public:
    void StartAnimations() override;
    void Describe(engine::Fields& fields) override;

private:
    std::vector<engine::Ref<engine::Group>> lights;
    engine::OwnedTween _lightSequence;
};

class WinterThemeApplierButtonBackground : public ThemeApplierBase {
public:
    Tessaro::ThemeType ThemeType() const override { return Tessaro::ThemeType::WinterTheme; }
    void Activate() override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Node> defaultIcon, winterIcon;
};

// Names for view files, by what they dress.
using WinterThemeApplierBackground = WinterThemeApplierWithLights;
using WinterThemeApplierTableView = WinterThemeApplierWithLights;
using WinterThemeApplierTournamentMain = WinterThemeApplierWithLights;
using WinterThemeApplierButton = WinterThemeApplier;
using WinterThemeApplierHud = WinterThemeApplier;
using WinterThemeApplierIngameProfile = WinterThemeApplier;
using WinterThemeApplierLobby = WinterThemeApplier;
using WinterThemeApplierMenuCard = WinterThemeApplier;
using WinterThemeApplierRack = WinterThemeApplier;
using WinterThemeApplierTournamentJoin = WinterThemeApplier;

}    // namespace Tessaro
