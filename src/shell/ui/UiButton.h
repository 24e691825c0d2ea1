#pragma once
#include "engine/scene/listeners.h"
#include "shell/ui/ButtonBase.h"
#include "shell/ui/ButtonFaces.h"

namespace Tessaro {

// The button of nearly every screen.
class UiButton : public ImageFace<ButtonBase> {
public:
    using ClickEvent = engine::Listeners<>;
    ClickEvent onClick;

    [[nodiscard]] engine::Subscription AddOnClickListener(std::function<void()> action) { return onClick.Add(std::move(action)); }
    void RemoveAllListeners() { onClick.Clear(); }
    void OpenInteraction() { SetInteractable(true); }
    void CloseInteraction() { SetInteractable(false); }

    void OnEnabled() override { SetColor(IsInteractable() ? DefaultColor() : _disabledTint); }
    void Describe(engine::Fields& fields) override;

protected:
    void FillIn() override;
    void OnInteractChanged(bool interactable) override;
    void OnClicked() override { onClick.Raise(); }

private:
    bool clickSoundEnabled = true;    // every click sounds; nobody asks
    engine::Color _disabledTint{1, 1, 1, 1}, _defaultTint{1, 1, 1, 1};
};

}  // namespace Tessaro
