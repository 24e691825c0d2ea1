#pragma once
#include "engine/scene/listeners.h"
#include "engine/ui/image.h"
#include "shell/ui/ButtonBase.h"

namespace Tessaro {

// The button of nearly every screen.
class UiButton : public ButtonBase {
public:
    using ClickEvent = engine::Listeners<>;
    ClickEvent onClick;

    UiButton() : ButtonBase({0, -6}) {}
    [[nodiscard]] engine::Subscription AddOnClickListener(std::function<void()> action) { return onClick.Add(std::move(action)); }
    void RemoveAllListeners() { onClick.Clear(); }
    void OpenInteraction() { SetInteractable(true); }
    void CloseInteraction() { SetInteractable(false); }

    void Describe(engine::Fields& fields) override;

protected:
    void TakeShown() override;
    void OnInteractChanged(bool interactable) override;
    void SetSprite(const engine::SpritePtr& sprite) override { if (image) image->SetSprite(sprite); }
    void SetColor(engine::Color color) override { if (image) image->SetColor(color); }
    void OnClicked() override { onClick.Raise(); }

private:
    engine::Ref<engine::Image> image;    // left out, that of its node
    bool clickSoundEnabled = true;       // every click sounds; nobody asks
    engine::Color _disabledTint{1, 1, 1, 1}, _defaultTint{1, 1, 1, 1};
};

}  // namespace Tessaro
