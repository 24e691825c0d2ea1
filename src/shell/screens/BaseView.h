#pragma once
#include <vector>

#include "engine/scene/component.h"
#include "shell/screens/IView.h"
#include "shell/screens/ThemeApplierBase.h"

namespace Tessaro {

// Base of views, and all they need to be shown, hidden and disposed: `class LobbyView : public BaseView, public
// ILobbyView`. A Describe of their own calls this one.
class BaseView : public engine::Component, public virtual IView {
public:
    void Show() override;
    void Hide() override;
    void Dispose() override;    // ends its node with this frame
    void ApplyTheme(ThemeType theme);

    void Describe(engine::Fields& fields) override;

private:
    std::vector<engine::Ref<ThemeApplierBase>> themeAppliers;
};

}    // namespace Tessaro
