#pragma once
#include <vector>

#include "engine/motion/tween.h"
#include "engine/ui/group.h"
#include "shell/screens/BaseView.h"
#include "store/screen/IStoreView.h"
#include "store/screen/InGameStoreButton.h"

namespace Tessaro {

// The store at the table: a panel that slides in from the right, with the largest packages of chips.
class InGameStoreUiView : public BaseView, public IStoreView {
public:
    static constexpr float AnimationDuration = 0.25f;

    void Show() override;
    void Hide() override;    // it stays active until it has left the screen
    void SetProducts(const std::vector<StoreContentModel>& pages) override;
    void SetSectionActive(EStoreSection) override {}
    void SetPartnerStatus(EStoreSection, bool) override {}
    void EnableInteraction();
    void DisableInteraction();

    void Describe(engine::Fields& fields) override;

private:
    float HiddenPosition() const;
    engine::Motion SlideTo(float position) const;

    engine::Ref<engine::Rectangle> content;
    engine::Ref<engine::Group> contentGroup;
    std::vector<engine::Ref<InGameStoreButton>> buttons;    // from the top

    std::vector<engine::Subscription> _clicks;
    engine::OwnedTween _slide;
};

}    // namespace Tessaro
