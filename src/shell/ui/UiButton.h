#pragma once
#include "engine/scene/listeners.h"
#include "engine/ui/text.h"
#include "shell/ui/ButtonBase.h"
#include "shell/ui/ButtonFaces.h"

namespace Tessaro {

// The button of nearly every screen.
class UiButton : public ImageFace<ButtonBase> {
public:
    using ClickEvent = engine::Listeners<>;
    ClickEvent onClick;

    [[nodiscard]] engine::Subscription AddOnClickListener(std::function<void()> action) {
        return onClick.Add(std::move(action));
    }
    void RemoveAllListeners() { onClick.Clear(); }
    void OpenInteraction() { SetInteractable(true); }
    void CloseInteraction() { SetInteractable(false); }

    void OnEnabled() override { ShowTint(); }
    void Describe(engine::Fields& fields) override;

protected:
    void OnInteractChanged(bool interactable) override;
    void OnClicked() override { onClick.Raise(); }

private:
    void ShowLabel();
    void ShowTint() { SetColor(IsInteractable() ? *defaultColor : disabledTint.value_or(*defaultColor)); }

    bool clickSoundEnabled = true;                // unused: every click sounds
    std::optional<engine::Color> disabledTint;    // left out, the default colour
    engine::Ref<engine::Text> label;
    std::optional<engine::Color> disabledLabelColor;
    std::optional<std::pair<engine::Color, engine::Color>> _labelColors;    // letters and shadow, while it is disabled
};

}    // namespace Tessaro
